using System.Numerics;

namespace Hedgerow;

/// <summary>The ways on which random props fly to their cells.</summary>
public sealed class RandomPropMovingData
{
    public Vector2 startOffset;
    public int width = 9;
    public int height = 9;
    public List<RandomPropMovingLane> lanes = [];
}

/// <summary>The curve to the cell that lies some columns and rows away.</summary>
public sealed class RandomPropMovingLane
{
    public int ToX;
    public int ToY;
    public Vector2 point1;
    public Vector2 point2;
    public Vector2 point3;
}
