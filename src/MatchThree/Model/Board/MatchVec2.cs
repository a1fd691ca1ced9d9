/*
 * Adds and subtracts per axis and measures straight-line distance; X and Y only read the writable
 * fields x and y.
 */
namespace MatchThree;

/// <summary>A point or vector in board space, in the unit of <see cref="MatchConfig.Cof_TileWidth"/>. The y axis points up.</summary>
public struct MatchVec2
{
    const float Tolerance = 0.00001f;

    public float x;
    public float y;

    public MatchVec2(float xx, float yy)
    {
        x = xx;
        y = yy;
    }

    public readonly float X => x;
    public readonly float Y => y;

    public readonly float distance(MatchVec2 v)
    {
        // The sign of the differences vanishes when squared: (0, 0) and (3, 4) are 5 apart in
        // either direction.
        float dx = v.x - x;
        float dy = v.y - y;
        return MathF.Sqrt(dx * dx + dy * dy);
    }

    public static MatchVec2 operator +(MatchVec2 a, MatchVec2 b) => new(a.x + b.x, a.y + b.y);
    public static MatchVec2 operator -(MatchVec2 a, MatchVec2 b) => new(a.x - b.x, a.y - b.y);

    /// <summary>
    /// Each axis is compared separately: x values of 1 and 1.000005 count as equal, 1 and 1.00002
    /// don't.
    /// </summary>
    public override readonly bool Equals(object? obj) =>
        obj is MatchVec2 other && MathF.Abs(x - other.x) < Tolerance && MathF.Abs(y - other.y) < Tolerance;

    public override readonly int GetHashCode() => x.GetHashCode() ^ y.GetHashCode();
    public override readonly string ToString() => $"({x}, {y})";
}
