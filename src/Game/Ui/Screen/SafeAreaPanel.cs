using System.Numerics;

namespace Hedgerow;

/// <summary>Keeps a panel on the part of the screen that nothing covers, and a little above the lower edge of very tall screens.</summary>
public sealed class SafeAreaPanel : Component
{
    /// <summary>From this many times its width a screen counts as very tall.</summary>
    const int TallShare = 2;

    Vector2 shownSize;

    /// <summary>How far the panel stays above the lower edge of a very tall screen, in pixels.</summary>
    public float CustomBottomFixedOffsetY { get; set; } = 30;

    /// <summary>Fits it to the screen as it is now.</summary>
    public void ApplySafeArea()
    {
        Viewport screen = Node.World.Renderer.Viewport;
        shownSize = new Vector2(screen.Width, screen.Height);
        float lift = screen.Height >= TallShare * screen.Width ? CustomBottomFixedOffsetY / screen.Height : 0;
        // The window's own frame keeps everything else off the game.
        Vector4 covered = SafeArea.Covered;
        Vector2 canvas = Node.GetAbove<RootCanvas>()?.Size ?? Camera.DesignSize;
        Box box = Node.AddBox();
        (box.AnchorMin, box.AnchorMax) = (new Vector2(0, lift), new Vector2(1 - covered.Z / canvas.X, 1 - covered.W / canvas.Y));
        (box.Extra, box.Offset) = (Vector2.Zero, Vector2.Zero);
    }

    protected override void Enabled() => ApplySafeArea();

    protected override void Update()
    {
        Viewport screen = Node.World.Renderer.Viewport;
        if (shownSize != new Vector2(screen.Width, screen.Height)) ApplySafeArea();
    }
}
