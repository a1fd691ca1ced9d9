namespace Hedgerow;

/// <summary>An authored curve for fish between two cells: its two control points.</summary>
public sealed class FishBezierData
{
    public int StartX, StartY, ToX, ToY;
    public float Point1X, Point1Y, Point2X, Point2Y;

    /// <summary>Curves of the same distance are the same curve.</summary>
    public int Key => (ToX - StartX) * 1000 + (ToY - StartY) + 10010;
}
