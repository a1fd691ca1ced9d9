using System.Numerics;

namespace Hedgerow;

/// <summary>Calculates the flight curves of collected pieces: they dip down, then shoot up to their counter.</summary>
public static class CollectFlight
{
    /// <summary>Smallest distance at which two pieces count as side by side, or as one above the other.</summary>
    const float Apart = 0.5f;

    const float CurtainDip = 6.96f;

    static readonly ControlPointConfig sideBySide = new(-2.32f, 4.64f, -1.48f, 4.35f, -5.13f, new Vector2(-0.32f, -0.9f));
    static readonly ControlPointConfig otherwise = new(-4.64f, 4.64f, -3.46f, 3.93f, -7.66f, Vector2.Zero);

    /// <summary>Finds out whether the pieces are side by side, and whether the last of them must leave first.</summary>
    public static (bool IsHorizontal, bool IsReversed) Arrange(Vector2 first, Vector2 second)
    {
        if (MathF.Abs(first.X - second.X) > Apart) return (true, first.X < second.X);
        return (false, first.Y - second.Y > Apart);
    }

    /// <summary>Gets the control point of a piece's curve to its counter. <paramref name="index"/> is its number in the starting order.</summary>
    public static Vector2 ControlPoint(Vector2 first, int index, bool isHorizontal)
    {
        ControlPointConfig config = isHorizontal ? sideBySide : otherwise;
        float share = (first.X - config.PiecesMinX) / (config.PiecesMaxX - config.PiecesMinX);
        var bend = new Vector2(share * (config.ControlMaxX - config.ControlMinX) + config.ControlMinX, first.Y + config.OffsetY);
        return bend + config.Step * index;
    }

    /// <summary>Same as <see cref="ControlPoint"/>, for pieces that fly into a curtain.</summary>
    public static Vector2 CurtainControlPoint(Vector2 first, Vector2 target, int index, bool isHorizontal) =>
        new Vector2((first.X + target.X) / 2, MathF.Min(first.Y, target.Y) - CurtainDip) + (isHorizontal ? sideBySide : otherwise).Step * index;

    /// <summary>Maps the position of the first piece to its control point. For each further piece, the control point moves by one step.</summary>
    readonly record struct ControlPointConfig(float PiecesMinX, float PiecesMaxX, float ControlMinX, float ControlMaxX, float OffsetY, Vector2 Step);
}
