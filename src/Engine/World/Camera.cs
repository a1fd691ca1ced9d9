using System.Numerics;

namespace Engine;

/// <summary>The view of the world. Its node can be moved and shaken, and the children of that node move with the view.</summary>
public sealed class Camera
{
    /// <summary>The size of the design in canvas units. Taller screens show more height.</summary>
    public static readonly Vector2 DesignSize = new(1080, 1920);

    public Node Node { get; } = new("MainCamera");

    /// <summary>Half the height of its view, in world units.</summary>
    public float HalfHeight { get; set; } = DesignSize.Y / 200;

    /// <summary>The colour where nothing is drawn.</summary>
    public Color Background { get; set; } = new(0.07f, 0.04f, 0.14f);
}
