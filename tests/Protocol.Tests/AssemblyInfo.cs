// All records of a process share one log.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
