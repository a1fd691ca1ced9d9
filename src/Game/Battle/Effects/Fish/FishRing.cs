using System.Numerics;

namespace Hedgerow;

/// <summary>The path of a fish in a swarm: into a ring, around it, and out to its target.</summary>
public static class FishRing
{
    public const float Radius = 1.7f;

    const float MinSweep = 45;
    const int WayInPoints = 10, RingPoints = 36, WayOutPoints = 20;

    /// <summary>Smallest value under the root in <see cref="XLen"/>, for targets next to the start.</summary>
    const float MinRoot = 0.5f;

    /// <summary>Gets the point where a fish leaves the ring, relative to its centre. It faces away from the target, so that the fish swings around.</summary>
    public static Vector2 GetOutCirclePos(Vector2 way) => way == Vector2.Zero ? new Vector2(0, Radius) : -Radius * Vector2.Normalize(way);

    /// <summary>Gets the length of the handle that bends the path out of the ring.</summary>
    public static float XLen(float distance) => (distance + Radius) * Radius / MathF.Sqrt(MathF.Max(distance * distance - Radius, MinRoot));

    /// <summary>Gets the angle at which a fish enters the ring, and how far it goes around, in degrees.</summary>
    public static (float Entry, float Sweep) Round(int index, int count, Vector2 way)
    {
        Vector2 leave = GetOutCirclePos(way);
        float entry = index * 360f / count, exit = Util.AngleOf(leave);
        while (exit <= entry) exit += 360;
        float sweep = exit - entry;
        return (entry, sweep < MinSweep ? sweep + 360 : sweep);
    }

    /// <summary>Gets the points of the whole path.</summary>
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

    /// <summary>Gets the direction in which fish move at a point of the ring.</summary>
    static Vector2 Aside(Vector2 point) => Vector2.Normalize(new Vector2(-point.Y, point.X));
}
