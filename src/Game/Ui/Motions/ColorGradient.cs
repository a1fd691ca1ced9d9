/*
 * Each update moves a timer between 0 and 1, turning at either end, and blends the image's colour
 * from it.
 */
namespace Hedgerow;

/// <summary>Makes an image flash between two colours continuously.</summary>
public sealed class ColorGradient : Component
{
    float timer;
    bool _forward;

    public Color From { get; set; } = Color.White;
    public Color To { get; set; } = new(0.5f, 0.5f, 0.5f);

    /// <summary>Colour changes per second.</summary>
    public float Speed { get; set; } = 10;

    protected override void Update()
    {
        if (timer <= 0) _forward = true;
        else if (timer >= 1) _forward = false;
        // A step can overshoot 0 or 1, so the value is clamped for the blend.
        timer += Node.World.Delta * (_forward ? Speed : -Speed);
        if (Node.Get<Image>() is { } image) image.Color = Color.Lerp(From, To, Math.Clamp(timer, 0, 1));
    }
}
