using System.Numerics;

namespace Engine;

/// <summary>The window into the world. Its node can be moved and shaken, and can carry what stays with the view.</summary>
public sealed class Camera
{
    /// <summary>The design's size in canvas units; taller screens gain height.</summary>
    public static readonly Vector2 DesignSize = new(1080, 1920);

    public Node Node { get; } = new("MainCamera");

    /// <summary>Half the height of what it shows, in units of the world.</summary>
    public float HalfHeight { get; set; } = DesignSize.Y / 200;

    /// <summary>Its colour where nothing is drawn.</summary>
    public Color Background { get; set; } = new(0.07f, 0.04f, 0.14f);
}
