// The rules hold their tuning, random generator and board size for the whole process, so boards are tested one after another.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
