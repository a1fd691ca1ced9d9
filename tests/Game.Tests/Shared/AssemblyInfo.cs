// Only one world can run at a time, as in the game.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
