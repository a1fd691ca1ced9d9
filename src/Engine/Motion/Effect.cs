using System.Numerics;

namespace Engine;

/// <summary>A burst or stream of small pictures, as authored: one or more emitters that start together.</summary>
public sealed class Effect(string name)
{
    public string Name => name;
    public List<Emitter> Emitters { get; } = [];

    /// <summary>Seconds until the last particle is gone; -1 when it never ends by itself.</summary>
    public float Duration => Emitters.Exists(emitter => emitter.Loops)
        ? -1
        : Emitters.Count == 0 ? 0 : Emitters.Max(emitter => emitter.Delay + emitter.Time + emitter.Life.High);
}

/// <summary>A value drawn anew for each particle.</summary>
public readonly record struct Spread(float Low, float High)
{
    public float Pick(Random random) => Low + (High - Low) * random.NextSingle();
}

public enum EmitterShape { Point, Circle, Ring, Box }

/// <summary>Where, how many and which particles appear, and how they fly. Lengths are in world units.</summary>
public sealed record Emitter
{
    public required string[] Sprites { get; init; }

    /// <summary>Particles that appear at once.</summary>
    public int Count { get; set; }

    /// <summary>Particles a second after that.</summary>
    public float Rate { get; set; }

    /// <summary>How long the rate holds.</summary>
    public float Time { get; set; }

    public bool Loops { get; set; }
    public float Delay { get; set; }
    public Spread Life { get; set; } = new(0.5f, 0.5f);
    public EmitterShape Shape { get; set; }
    public Vector2 Extent { get; set; }
    public Spread Speed { get; set; }

    /// <summary>Where its middle is, seen from the node.</summary>
    public Vector2 Place { get; set; }

    /// <summary>How fast the place where particles appear travels, in units a second.</summary>
    public Vector2 Travel { get; set; }

    /// <summary>Direction in degrees; none flies outwards from the middle.</summary>
    public Spread? Angle { get; set; }

    public Vector2 Gravity { get; set; }

    /// <summary>Share of the speed that is lost in a second.</summary>
    public float Drag { get; set; }

    /// <summary>Size against that of the sprite.</summary>
    public Spread Size { get; set; } = new(1, 1);

    /// <summary>First angle in degrees.</summary>
    public Spread Turn { get; set; }

    /// <summary>Degrees a second.</summary>
    public Spread Spin { get; set; }

    public Color[] Colors { get; set; } = [Color.White];
    public float Glow { get; set; }

    /// <summary>Whether its particles move along with the node, or stay where they appeared.</summary>
    public bool Follows { get; set; }

    /// <summary>Whether pictures point where they fly.</summary>
    public bool Points { get; set; }

    /// <summary>Size and opacity over a particle's life: pairs of share and value.</summary>
    public Vector2[] Grow { get; set; } = [new(0, 1)];

    public Vector2[] Fade { get; set; } = [new(0, 1), new(0.6f, 1), new(1, 0)];

    /// <summary>Its width alone over a particle's life, and its height alone.</summary>
    public Vector2[]? Widen { get; set; }

    public Vector2[]? Heighten { get; set; }

    /// <summary>The value of such a curve at a share of life.</summary>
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
