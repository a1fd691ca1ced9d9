using System.Numerics;

namespace Hedgerow;

/// <summary>The numbers behind the flights of collected pieces: they dip down in a curve and shoot up to where they are counted.</summary>
public static class CollectFlight
{
    /// <summary>How far apart two pieces must be to stand beside or above one another.</summary>
    const float Apart = 0.5f;

    const float CurtainDip = 6.96f;

    static readonly ControlPointConfig sideBySide = new(-2.32f, 4.64f, -1.48f, 4.35f, -5.13f, new Vector2(-0.32f, -0.9f));
    static readonly ControlPointConfig otherwise = new(-4.64f, 4.64f, -3.46f, 3.93f, -7.66f, Vector2.Zero);

    /// <summary>Whether the pieces stand side by side, and whether the last of them leaves first.</summary>
    public static (bool IsHorizontal, bool IsReversed) Arrange(Vector2 first, Vector2 second)
    {
        if (MathF.Abs(first.X - second.X) > Apart) return (true, first.X < second.X);
        return (false, first.Y - second.Y > Apart);
    }

    /// <summary>Where the way of a piece to its counter bends, for the piece that leaves as number <paramref name="index"/>.</summary>
    public static Vector2 ControlPoint(Vector2 first, int index, bool isHorizontal)
    {
        ControlPointConfig config = isHorizontal ? sideBySide : otherwise;
        float share = (first.X - config.PiecesMinX) / (config.PiecesMaxX - config.PiecesMinX);
        var bend = new Vector2(share * (config.ControlMaxX - config.ControlMinX) + config.ControlMinX, first.Y + config.OffsetY);
        return bend + config.Step * index;
    }

    /// <summary>The same on the way into a curtain.</summary>
    public static Vector2 CurtainControlPoint(Vector2 first, Vector2 target, int index, bool isHorizontal) =>
        new Vector2((first.X + target.X) / 2, MathF.Min(first.Y, target.Y) - CurtainDip) + (isHorizontal ? sideBySide : otherwise).Step * index;

    /// <summary>Maps the place of the first piece to that of the bend; each further piece bends a step on.</summary>
    readonly record struct ControlPointConfig(float PiecesMinX, float PiecesMaxX, float ControlMinX, float ControlMaxX, float OffsetY, Vector2 Step);
}
