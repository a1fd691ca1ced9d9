using System.Numerics;

namespace Hedgerow;

/// <summary>The way of a fish in a swarm: into a ring, round it for a while, and out towards its target.</summary>
public static class FishRing
{
    public const float Radius = 1.7f;

    const float LeastSweep = 45;
    const int WayInPoints = 10, RingPoints = 36, WayOutPoints = 20;

    /// <summary>Keeps the way out real for a target next to the start.</summary>
    const float LeastRoot = 0.5f;

    /// <summary>The point of the ring, seen from its middle, where a fish leaves: away from the target, so that it swings round.</summary>
    public static Vector2 GetOutCirclePos(Vector2 way) => way == Vector2.Zero ? new Vector2(0, Radius) : -Radius * Vector2.Normalize(way);

    /// <summary>Length of the handle that bends the way out.</summary>
    public static float XLen(float distance) => (distance + Radius) * Radius / MathF.Sqrt(MathF.Max(distance * distance - Radius, LeastRoot));

    /// <summary>Degrees at which a fish enters the ring, and how far it goes round.</summary>
    public static (float Entry, float Sweep) Round(int index, int count, Vector2 way)
    {
        Vector2 leave = GetOutCirclePos(way);
        float entry = index * 360f / count, exit = MathF.Atan2(leave.Y, leave.X) * 180 / MathF.PI;
        while (exit <= entry) exit += 360;
        float sweep = exit - entry;
        return (entry, sweep < LeastSweep ? sweep + 360 : sweep);
    }

    /// <summary>The whole way as points.</summary>
    public static Vector2[] Path(Vector2 start, Vector2 target, int index, int count)
    {
        Vector2 way = target - start, leave = GetOutCirclePos(way);
        float distance = way.Length();
        Vector2 bend = XLen(distance) * Aside(leave), handle = leave + 1.1f * bend;
        (float entry, float sweep) = Round(index, count, way);
        Vector2 enter = Radius * Direction(entry), aside = Aside(enter);

        Vector2[] wayIn = [start, start - 0.8f * aside, start + enter - 0.8f * aside, start + enter];
        Vector2[] wayOut = [start + leave, start + handle, target + distance * Vector2.Normalize(handle + bend - way), target];
        var path = new Vector2[WayInPoints + RingPoints + WayOutPoints + 1];
        int next = 0;
        for (int i = 0; i < WayInPoints; i++) path[next++] = BezierHelper.GetBezierPoint(wayIn, i / (float)WayInPoints);
        for (int i = 1; i <= RingPoints; i++) path[next++] = start + Radius * Direction(entry + i * sweep / RingPoints);
        for (int i = 0; i <= WayOutPoints; i++) path[next++] = BezierHelper.GetBezierPoint(wayOut, i / (float)WayOutPoints);
        return path;
    }

    static Vector2 Direction(float degrees)
    {
        (float sin, float cos) = MathF.SinCos(degrees * MathF.PI / 180);
        return new Vector2(cos, sin);
    }

    /// <summary>Along the ring at a point of it, the way that fish go round.</summary>
    static Vector2 Aside(Vector2 point) => Vector2.Normalize(new Vector2(-point.Y, point.X));
}
