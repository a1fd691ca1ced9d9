namespace Hedgerow;

/// <summary>Takes a picture of what the camera shows in the next frame after it is enabled, and keeps it until it is disabled.</summary>
public sealed class ScreenGrab : Component
{
    /// <summary>The captured camera; null until the component is enabled.</summary>
    public Camera? cam { get; private set; }

    /// <summary>The picture; null until the frame is shown, and without a window.</summary>
    public Texture? screenCopyRT { get; private set; }

    protected override void Enabled()
    {
        cam = Node.World.Camera;
        // Create the texture in the next step, because the graphics card is still drawing.
        if (Node.World.Backend is GameWindow window)
            window.Capture += (width, height, pixels) => Node.World.Post(() =>
            {
                if (!Node.Exists() || !Node.IsActiveInTree || !IsEnabled) return;
                screenCopyRT?.Dispose();
                screenCopyRT = new Texture(window, pixels, width, height, mipmaps: false);
            });
    }

    protected override void Disabled()
    {
        screenCopyRT?.Dispose();
        screenCopyRT = null;
    }
}
