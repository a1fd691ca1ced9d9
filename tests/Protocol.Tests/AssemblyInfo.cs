// All tests in a process share one log.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
