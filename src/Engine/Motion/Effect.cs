using System.Numerics;

namespace Engine;

/// <summary>The definition of a particle effect: one or more emitters that start together.</summary>
public sealed class Effect(string name)
{
    public string Name => name;
    public List<Emitter> Emitters { get; } = [];

    /// <summary>Seconds until the last particle is gone, or -1 if the effect loops.</summary>
    public float Duration => Emitters.Exists(emitter => emitter.Loops)
        ? -1
        : Emitters.Count == 0 ? 0 : Emitters.Max(emitter => emitter.Delay + emitter.Time + emitter.Life.High);
}

/// <summary>A range from which each particle gets a random value.</summary>
public readonly record struct RandomRange(float Low, float High)
{
    public float Pick(Random random) => Low + (High - Low) * random.NextSingle();
}

public enum EmitterShape { Point, Circle, Ring, Box }

/// <summary>Defines which particles appear, how many and where, and how they move. Lengths are in world units.</summary>
public sealed record Emitter
{
    public required string[] Sprites { get; init; }

    /// <summary>The number of particles that appear at the start.</summary>
    public int Count { get; set; }

    /// <summary>The number of particles per second after that.</summary>
    public float Rate { get; set; }

    /// <summary>How long <see cref="Rate"/> applies, in seconds.</summary>
    public float Time { get; set; }

    public bool Loops { get; set; }
    public float Delay { get; set; }
    public RandomRange Life { get; set; } = new(0.5f, 0.5f);
    public EmitterShape Shape { get; set; }
    public Vector2 Extent { get; set; }
    public RandomRange Speed { get; set; }

    /// <summary>The centre of the emitter, relative to the node.</summary>
    public Vector2 Place { get; set; }

    /// <summary>The velocity of the emitter's centre, in units per second.</summary>
    public Vector2 Travel { get; set; }

    /// <summary>The direction in degrees. Null means outwards from the centre.</summary>
    public RandomRange? Angle { get; set; }

    public Vector2 Gravity { get; set; }

    /// <summary>The fraction of the speed that is lost per second.</summary>
    public float Drag { get; set; }

    /// <summary>The scale relative to the size of the sprite.</summary>
    public RandomRange Size { get; set; } = new(1, 1);

    /// <summary>The initial rotation in degrees.</summary>
    public RandomRange Turn { get; set; }

    /// <summary>The rotation speed in degrees per second.</summary>
    public RandomRange Spin { get; set; }

    public Color[] Colors { get; set; } = [Color.White];
    public float Glow { get; set; }

    /// <summary>Whether particles move with the node instead of staying where they appeared.</summary>
    public bool Follows { get; set; }

    /// <summary>Whether sprites are rotated into the direction of flight.</summary>
    public bool Points { get; set; }

    /// <summary>The scale over a particle's life, as pairs of time (from 0 to 1) and value.</summary>
    public Vector2[] Grow { get; set; } = [new(0, 1)];

    /// <summary>The opacity over a particle's life, in the same form.</summary>
    public Vector2[] Fade { get; set; } = [new(0, 1), new(0.6f, 1), new(1, 0)];

    /// <summary>The scale of the width only, in the same form.</summary>
    public Vector2[]? Widen { get; set; }

    /// <summary>The scale of the height only, in the same form.</summary>
    public Vector2[]? Heighten { get; set; }

    /// <summary>Evaluates such a curve at a time from 0 to 1.</summary>
    public static float At(Vector2[] curve, float share)
    {
        int next = 0;
        while (next < curve.Length && curve[next].X <= share) next++;
        if (next == 0) return curve[0].Y;
        if (next == curve.Length) return curve[^1].Y;
        Vector2 a = curve[next - 1], b = curve[next];
        return a.Y + (b.Y - a.Y) * (share - a.X) / (b.X - a.X);
    }
}
