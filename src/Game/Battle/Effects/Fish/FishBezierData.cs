using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>A predefined flight curve between two cells, with its two control points.</summary>
public sealed class FishBezierData
{
    public int StartX, StartY, ToX, ToY;
    public float Point1X, Point1Y, Point2X, Point2Y;

    /// <summary>Identifies a curve by the distance between its cells. Their position doesn't matter.</summary>
    [JsonIgnore]
    public int Key => (ToX - StartX) * 1000 + (ToY - StartY) + 10010;
}
