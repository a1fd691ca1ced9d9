using System.Numerics;

namespace Hedgerow;

/// <summary>Curves through the air, given by their control points.</summary>
public static class BezierHelper
{
    /// <summary>More control points than any curve of the game has.</summary>
    const int MostPoints = 16;

    /// <summary>The point at a share of a curve: neighbours are joined again and again until one point is left.</summary>
    public static Vector2 GetBezierPoint(ReadOnlySpan<Vector2> points, float share)
    {
        Span<Vector2> joined = points.Length <= MostPoints ? stackalloc Vector2[points.Length] : new Vector2[points.Length];
        points.CopyTo(joined);
        for (int left = points.Length - 1; left > 0; left--)
            for (int i = 0; i < left; i++) joined[i] = Vector2.Lerp(joined[i], joined[i + 1], share);
        return joined[0];
    }

    /// <summary>Moves a node along a curve that bends by chance, and returns the points between its ends.</summary>
    public static List<Vector2> RandomBezier(Node node, Vector2 start, Vector2 end, float seconds, int randomCount, Ease ease, Action? onComplete, float range)
    {
        Vector2 way = end - start, step = way / (randomCount + 1);
        bool isWide = MathF.Abs(way.Y) < MathF.Abs(way.X);
        var points = new Vector2[randomCount + 2];
        (points[0], points[^1]) = (start, end);
        for (int i = 1; i <= randomCount; i++)
        {
            float bend = (Util.Random.NextSingle() * 2 - 1) * range;
            points[i] = start + step * i + (isWide ? new Vector2(0, bend) : new Vector2(bend, 0));
        }
        Tween move = Tween.Value(node, 0, 1, seconds, share => node.WorldPosition = GetBezierPoint(points, share)).Ease(ease);
        if (onComplete is not null) move.OnDone(onComplete);
        return [.. points[1..^1]];
    }
}

/// <summary>Curves with a single control point.</summary>
public static class BezierUtils
{
    public static Vector2 CalculateCubicBezierPoint(float share, Vector2 from, Vector2 control, Vector2 to)
    {
        float rest = 1 - share;
        return rest * rest * from + 2 * rest * share * control + share * share * to;
    }

    /// <summary>Points along a curve, without its start and with its end.</summary>
    public static Vector2[] GetCubicBeizerList(Vector2 from, Vector2 control, Vector2 to, int count)
    {
        var points = new Vector2[Math.Max(count, 0)];
        for (int i = 0; i < points.Length; i++) points[i] = CalculateCubicBezierPoint((i + 1) / (float)count, from, control, to);
        return points;
    }
}
