// One world runs at a time, as in the game.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
