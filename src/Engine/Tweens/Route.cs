/*
 * Stores a path as points joined by straight pieces, with the distance from the start to each
 * point. Curves are first sampled into such points, so one lookup by distance serves all routes
 * and keeps the speed even where samples lie unevenly.
 */
using System.Numerics;

namespace Engine;

/// <summary>A path through points, followed at constant speed.</summary>
public sealed class Route
{
    const int PiecesPerPart = 10;

    readonly Vector2[] points;
    readonly float[] lengths;

    Route(Vector2[] points)
    {
        // The array is kept, not copied, so callers hand over one that nothing else changes.
        this.points = points;
        lengths = new float[points.Length];
        for (int i = 1; i < points.Length; i++) lengths[i] = lengths[i - 1] + Vector2.Distance(points[i - 1], points[i]);
    }

    public float Length => lengths[^1];

    /// <summary>Creates a route of straight lines between the points.</summary>
    public static Route Straight(params ReadOnlySpan<Vector2> points) => new(points.ToArray());

    /// <summary>Creates a smooth curve through all points.</summary>
    public static Route Smooth(params ReadOnlySpan<Vector2> points)
    {
        if (points.Length < 3) return Straight(points);
        // Three points give 2 * 10 + 1 = 21 samples, as neighbouring parts share a point.
        var way = new Vector2[(points.Length - 1) * PiecesPerPart + 1];
        way[0] = points[0];
        for (int i = 0, n = 1; i < points.Length - 1; i++)
        {
            Vector2 a = points[i], b = points[i + 1];
            // The ends lack a neighbour, so one is made by extending the first or last part
            // straight on.
            Vector2 before = i > 0 ? points[i - 1] : a - (b - a);
            Vector2 after = i + 2 < points.Length ? points[i + 2] : b + (b - a);
            for (int piece = 1; piece <= PiecesPerPart; piece++) way[n++] = CatmullRom(before, a, b, after, piece / (float)PiecesPerPart);
        }
        return new Route(way);
    }

    /// <summary>Creates a Bézier curve that leaves towards one control point and arrives from another.</summary>
    public static Route Bezier(Vector2 from, Vector2 leave, Vector2 arrive, Vector2 to)
    {
        var way = new Vector2[PiecesPerPart * 3 + 1];
        for (int i = 0; i < way.Length; i++)
        {
            float t = i / (float)(way.Length - 1), u = 1 - t;
            way[i] = u * u * u * from + 3 * u * u * t * leave + 3 * u * t * t * arrive + t * t * t * to;
        }
        return new Route(way);
    }

    /// <summary>The point at a fraction of the length.</summary>
    public Vector2 At(float share)
    {
        // For points at distances 0, 30 and 40, a share of 0.8 is 32, which lies 0.2 into the
        // second piece. Shares outside 0 to 1 run straight on beyond the first or last piece, as
        // Lerp doesn't clamp.
        float length = share * Length;
        int part = 0;
        while (part < points.Length - 2 && lengths[part + 1] < length) part++;
        float span = lengths[part + 1] - lengths[part];
        // Coinciding points give a span of 0, which must not be divided by.
        return Vector2.Lerp(points[part], points[part + 1], span <= 0 ? 1 : (length - lengths[part]) / span);
    }

    /// <summary>
    /// Gives b at 0 and c at 1. The direction at b follows c - a, so adjoining parts meet without a
    /// corner.
    /// </summary>
    static Vector2 CatmullRom(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float t) =>
        0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
}
