using System.Numerics;

namespace Engine;

/// <summary>A picture by name: a part of a texture, with its empty margins cut off.</summary>
public sealed class Sprite
{
    public required string Name { get; init; }
    public required Texture Texture { get; init; }

    /// <summary>Its whole size in canvas units, margins included.</summary>
    public required Vector2 Size { get; init; }

    /// <summary>Lower left corner of what is drawn, as a share of its size.</summary>
    public Vector2 DrawnMin { get; init; } = Vector2.Zero;

    /// <summary>Upper right corner of what is drawn, as a share of its size.</summary>
    public Vector2 DrawnMax { get; init; } = Vector2.One;

    /// <summary>Lower left corner in the texture, from 0 to 1; v runs down.</summary>
    public Vector2 UvMin { get; init; } = new(0, 1);

    /// <summary>Upper right corner in the texture.</summary>
    public Vector2 UvMax { get; init; } = new(1, 0);

    /// <summary>Point that it turns around, as a share of its size.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f, 0.5f);

    /// <summary>Nine-slice: widths of the edges that keep their shape when it is stretched: left, bottom, right, top.</summary>
    public Vector4 Border { get; init; }

    public bool IsSliced => Border != Vector4.Zero;

    public override string ToString() => Name;
}
