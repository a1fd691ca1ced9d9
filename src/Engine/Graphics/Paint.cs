namespace Engine;

/// <summary>The tint and effects with which a picture is drawn.</summary>
public record struct Paint(Color Tint)
{
    public const int DefaultShineAngle = 60;

    public static readonly Paint Plain = new(Color.White);

    /// <summary>Desaturation, from 0 (full colour) to 1 (grey).</summary>
    public float Grey { get; set; }

    /// <summary>Additive blending, from 0 (covers the background) to 1 (adds light to it).</summary>
    public float Glow { get; set; }

    /// <summary>How far the tint replaces the picture's own colours, from 0 to 1, for flashes and silhouettes.</summary>
    public float Flash { get; set; }

    /// <summary>The position of a slanted band of light, from 0 (left of the picture) to 1 (right of it). 0 shows none.</summary>
    public float Shine { get; set; }

    /// <summary>The angle of the band of light in degrees: 90 is upright. 0 means <see cref="DefaultShineAngle"/>.</summary>
    public float ShineAngle { get; set; }

    /// <summary>Combines this paint with another: tints are multiplied, and the stronger value of each effect counts.</summary>
    public readonly Paint Over(in Paint other) => new(Tint * other.Tint)
    {
        Grey = MathF.Max(Grey, other.Grey),
        Glow = MathF.Max(Glow, other.Glow),
        Flash = MathF.Max(Flash, other.Flash),
        Shine = MathF.Max(Shine, other.Shine),
        ShineAngle = MathF.Max(ShineAngle, other.ShineAngle),
    };
}
