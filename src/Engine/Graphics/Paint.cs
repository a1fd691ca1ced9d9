namespace Engine;

/// <summary>How a picture is coloured when it is drawn.</summary>
public record struct Paint(Color Tint)
{
    public static readonly Paint Plain = new(Color.White);

    /// <summary>Desaturation, from 0 (full colour) to 1 (grey).</summary>
    public float Grey { get; set; }

    /// <summary>Additive blending, from 0 (covers what lies behind) to 1 (adds light to it).</summary>
    public float Glow { get; set; }

    /// <summary>From 0 (its own colours) to 1 (the plain tint), for flashes and silhouettes.</summary>
    public float Flash { get; set; }

    /// <summary>Where a slanted band of light stands, from 0 (left of it) to 1 (right of it). 0 shows none.</summary>
    public float Shine { get; set; }

    /// <summary>This paint on top of another: tints multiply, effects add up.</summary>
    public readonly Paint Over(in Paint other) => new(Tint * other.Tint)
    {
        Grey = MathF.Max(Grey, other.Grey),
        Glow = MathF.Max(Glow, other.Glow),
        Flash = MathF.Max(Flash, other.Flash),
        Shine = MathF.Max(Shine, other.Shine),
    };
}
