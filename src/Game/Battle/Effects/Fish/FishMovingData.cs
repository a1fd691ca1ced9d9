using System.Numerics;

namespace Hedgerow;

/// <summary>The ways on which fish swim to cells around them, as authored.</summary>
public sealed class FishMovingData
{
    public int width = 9;
    public int height = 9;
    public List<FishMovingLane> lanes = [];
}

/// <summary>The curve to the cell that lies some columns and rows away: three points between its ends, seen from the start.</summary>
public sealed class FishMovingLane
{
    public int ToX;
    public int ToY;
    public Vector2 point1;
    public Vector2 point2;
    public Vector2 point3;
}
