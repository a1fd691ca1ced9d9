using System.Numerics;

namespace Hedgerow;

/// <summary>Fits a panel into the part of the screen that nothing covers, and keeps it a little above the lower edge of very tall screens.</summary>
public sealed class SafeAreaPanel : Component
{
    /// <summary>The ratio of height to width from which a screen counts as very tall.</summary>
    const int TallShare = 2;

    Vector2 shownSize;

    /// <summary>How far the panel stays above the lower edge of a very tall screen, in pixels.</summary>
    public float CustomBottomFixedOffsetY { get; set; } = 30;

    /// <summary>Fits the panel to the current size of the screen.</summary>
    public void ApplySafeArea()
    {
        Viewport screen = Node.World.Renderer.Viewport;
        shownSize = new Vector2(screen.Width, screen.Height);
        float lift = screen.Height >= TallShare * screen.Width ? CustomBottomFixedOffsetY / screen.Height : 0;
        // Only the right and upper edges make room for covered areas. A desktop window has none.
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
