using System.Numerics;

namespace Engine;

/// <summary>The rectangle that contains all pages: as wide as the design, and as high as the window's aspect ratio allows. It moves with the camera.</summary>
public sealed class RootCanvas : Component
{
    /// <summary>The number of canvas units in a world unit.</summary>
    public const float UnitsPerWorld = 100;

    float height;

    /// <summary>The size in canvas units.</summary>
    public Vector2 Size => Node.Box!.Size;

    /// <summary>The size of a canvas unit in pixels.</summary>
    public float PixelsPerUnit => Node.World.Renderer.Viewport.Width / Camera.DesignSize.X;

    /// <summary>Creates the root of a world's pages.</summary>
    public static RootCanvas Create(World world) => new Node("RootCanvas", world.Camera.Node).Add<RootCanvas>();

    protected override void Created()
    {
        Node.AddBox();
        Fit();
    }

    protected override void Update() => Fit();

    void Fit()
    {
        Camera camera = Node.World.Camera;
        float now = Node.World.Renderer.Viewport.CanvasHeight;
        if (now != height)
        {
            height = now;
            Node.Box!.Size = new Vector2(Camera.DesignSize.X, height);
            camera.HalfHeight = height / 2 / UnitsPerWorld;
        }
        // Scale the pages with the camera's zoom, so that they keep their size on the screen.
        var scale = new Vector2(camera.HalfHeight * 2 / height);
        if (Node.Scale != scale) Node.Scale = scale;
    }
}

/// <summary>Limits its rectangle to the part of the screen that isn't covered by a notch or rounded corners.</summary>
public sealed class SafeArea : Component
{
    /// <summary>How far each edge of the screen is covered, in canvas units: left, bottom, right, top. All 0 in a desktop window.</summary>
    public static Vector4 Covered { get; set; }

    Vector4? applied;

    protected override void Enabled() => Fit();

    protected override void Update() => Fit();

    void Fit()
    {
        if (applied == Covered) return;
        applied = Covered;
        Node.AddBox().Stretch(Covered.X, Covered.Y, Covered.Z, Covered.W);
    }
}
