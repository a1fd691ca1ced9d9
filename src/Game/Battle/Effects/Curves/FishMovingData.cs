namespace Hedgerow;

/// <summary>The flight paths of fish to all cells around them.</summary>
public sealed class FishMovingData
{
    /// <summary>Size of the largest board that the paths cover, in cells.</summary>
    public int width = 9, height = 9;

    public List<FishMovingLane> lanes = [];
}

/// <summary>The path of a fish to a cell some columns and rows away.</summary>
public sealed class FishMovingLane : MovingLane;
