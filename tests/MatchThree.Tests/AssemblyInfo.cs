// Tuning, random generator and board size of the rules are shared by the whole process, so tests can't run in parallel.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
