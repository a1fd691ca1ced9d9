using System.Numerics;

namespace Hedgerow;

/// <summary>The flight paths of small rockets to all cells of a board.</summary>
public sealed class RandomPropMovingData
{
    /// <summary>The usual start of the rockets, measured from the lower left cell. The paths were drawn from there.</summary>
    public Vector2 startOffset;

    /// <summary>Size of the board, in cells.</summary>
    public int width = 9, height = 9;

    public List<RandomPropMovingLane> lanes = [];
}

/// <summary>The path of a rocket to a cell.</summary>
public sealed class RandomPropMovingLane : MovingLane;
