using System.Numerics;

namespace Engine;

/// <summary>The portrait area of the window in which the game is drawn, in pixels from the upper left.</summary>
public readonly record struct Viewport(float X, float Y, float Width, float Height)
{
    /// <summary>The widest and the tallest aspect ratio that the game supports.</summary>
    const float Widest = 9f / 16, Tallest = 9f / 21;

    /// <summary>Finds the largest area that fits into a window, centred.</summary>
    public static Viewport In(Vector2 window)
    {
        float width = MathF.Min(window.X, MathF.Round(window.Y * Widest));
        float height = MathF.Min(window.Y, MathF.Round(width / Tallest));
        return new Viewport(MathF.Floor((window.X - width) / 2), MathF.Floor((window.Y - height) / 2), MathF.Max(width, 1), MathF.Max(height, 1));
    }

    /// <summary>The height in canvas units if the width is that of the design.</summary>
    public float CanvasHeight => Camera.DesignSize.X * Height / Width;
}
