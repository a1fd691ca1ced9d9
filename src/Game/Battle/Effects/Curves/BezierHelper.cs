using System.Numerics;

namespace Hedgerow;

/// <summary>Bezier curves with any number of control points.</summary>
public static class BezierHelper
{
    /// <summary>Largest number of control points that is calculated on the stack. No curve in the game has more.</summary>
    const int MaxPoints = 16;

    /// <summary>Gets the point at a fraction of a curve, with De Casteljau's algorithm.</summary>
    public static Vector2 GetBezierPoint(ReadOnlySpan<Vector2> points, float share)
    {
        Span<Vector2> joined = points.Length <= MaxPoints ? stackalloc Vector2[points.Length] : new Vector2[points.Length];
        points.CopyTo(joined);
        for (int left = points.Length - 1; left > 0; left--)
            for (int i = 0; i < left; i++) joined[i] = Vector2.Lerp(joined[i], joined[i + 1], share);
        return joined[0];
    }

    /// <summary>Same as above, for a curve whose control points are nodes.</summary>
    public static Vector2 GetBezierPoint(ReadOnlySpan<Node> nodes, float share)
    {
        Span<Vector2> points = nodes.Length <= MaxPoints ? stackalloc Vector2[nodes.Length] : new Vector2[nodes.Length];
        for (int i = 0; i < points.Length; i++) points[i] = nodes[i].WorldPosition;
        return GetBezierPoint(points, share);
    }

    /// <summary>Moves a node along a curve with random control points, and returns these points.</summary>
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

/// <summary>Bezier curves with a single control point.</summary>
public static class BezierUtils
{
    public static Vector2 CalculateCubicBezierPoint(float share, Vector2 from, Vector2 control, Vector2 to)
    {
        float rest = 1 - share;
        return rest * rest * from + 2 * rest * share * control + share * share * to;
    }

    /// <summary>Gets points along a curve, excluding its start and including its end.</summary>
    public static Vector2[] GetCubicBeizerList(Vector2 from, Vector2 control, Vector2 to, int count)
    {
        var points = new Vector2[Math.Max(count, 0)];
        for (int i = 0; i < points.Length; i++) points[i] = CalculateCubicBezierPoint((i + 1) / (float)count, from, control, to);
        return points;
    }
}
