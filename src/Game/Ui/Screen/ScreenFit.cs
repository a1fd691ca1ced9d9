namespace Hedgerow;

/// <summary>How the portrait design of 1080 x 1920 units fits a screen: it fills the tighter dimension and is extended in the other.</summary>
/// <param name="Width">Width of the canvas in design units.</param>
/// <param name="Height">Height of the canvas in design units.</param>
/// <param name="Canvas">Pixels per design unit.</param>
/// <param name="Background">The scale at which a background of the design's size fills the screen.</param>
public readonly record struct ScreenFit(float Width, float Height, float Canvas, float Background)
{
    public const float BaseScreenWidth = 1080, BaseScreenHeight = 1920;

    /// <summary>Calculates the fit for a screen size in pixels.</summary>
    public static ScreenFit Of(float width, float height)
    {
        float wide = width / BaseScreenWidth, high = height / BaseScreenHeight;
        return wide < high
            ? new ScreenFit(BaseScreenWidth, height / wide, wide, high / wide)
            : new ScreenFit(width / high, BaseScreenHeight, high, wide / high);
    }
}
