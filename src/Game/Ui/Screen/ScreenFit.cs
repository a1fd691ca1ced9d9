namespace Hedgerow;

/// <summary>How a screen and the upright design of 1080 x 1920 fit together: the design keeps its size on the scarcer side and grows on the other.</summary>
/// <param name="Width">Width of the canvas in units of the design.</param>
/// <param name="Height">Height of the canvas in units of the design.</param>
/// <param name="Canvas">Pixels that a unit takes.</param>
/// <param name="Background">How much a background of the design's size must grow to fill the screen.</param>
public readonly record struct ScreenFit(float Width, float Height, float Canvas, float Background)
{
    public const float BaseScreenWidth = 1080, BaseScreenHeight = 1920;

    /// <summary>The fit of a screen of some pixels.</summary>
    public static ScreenFit Of(float width, float height)
    {
        float wide = width / BaseScreenWidth, high = height / BaseScreenHeight;
        return wide < high
            ? new ScreenFit(BaseScreenWidth, height / wide, wide, high / wide)
            : new ScreenFit(width / high, BaseScreenHeight, high, wide / high);
    }
}
