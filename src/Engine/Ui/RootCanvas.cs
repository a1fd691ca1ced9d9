using System.Numerics;

namespace Engine;

/// <summary>The rectangle that all pages stand in: as wide as the design, as high as the window's shape allows. It stays before the camera.</summary>
public sealed class RootCanvas : Component
{
    /// <summary>Canvas units in a unit of the world.</summary>
    public const float UnitsPerWorld = 100;

    float height;

    /// <summary>Its size in canvas units.</summary>
    public Vector2 Size => Node.Box!.Size;

    /// <summary>Pixels that a canvas unit takes.</summary>
    public float PixelsPerUnit => Node.World.Renderer.Viewport.Width / Camera.DesignSize.X;

    /// <summary>Makes the root of a world's pages.</summary>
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
        // A camera that zooms takes its pages along.
        var scale = new Vector2(camera.HalfHeight * 2 / height);
        if (Node.Scale != scale) Node.Scale = scale;
    }
}

/// <summary>Keeps its rectangle on the part of the screen that no notch or rounded corner covers.</summary>
public sealed class SafeArea : Component
{
    /// <summary>What is covered at the edges of the screen, in canvas units: left, bottom, right, top. A desktop window covers nothing.</summary>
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
