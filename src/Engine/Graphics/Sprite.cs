using System.Numerics;

namespace Engine;

/// <summary>A named picture: a part of a texture, stored without its empty margins.</summary>
public sealed class Sprite
{
    public required string Name { get; init; }
    public required Texture Texture { get; init; }

    /// <summary>The full size in canvas units, including the margins.</summary>
    public required Vector2 Size { get; init; }

    /// <summary>The lower left corner of the drawn part, as a fraction of the size.</summary>
    public Vector2 DrawnMin { get; init; } = Vector2.Zero;

    /// <summary>The upper right corner of the drawn part, as a fraction of the size.</summary>
    public Vector2 DrawnMax { get; init; } = Vector2.One;

    /// <summary>The texture coordinates of the lower left corner, from 0 to 1. V points down.</summary>
    public Vector2 UvMin { get; init; } = new(0, 1);

    /// <summary>The texture coordinates of the upper right corner.</summary>
    public Vector2 UvMax { get; init; } = new(1, 0);

    /// <summary>The centre of rotation, as a fraction of the size.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f, 0.5f);

    /// <summary>The widths of the nine-slice edges, which keep their shape when the sprite is stretched: left, bottom, right, top.</summary>
    public Vector4 Border { get; init; }

    public bool IsSliced => Border != Vector4.Zero;

    public override string ToString() => Name;
}
