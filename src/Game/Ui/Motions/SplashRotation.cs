/*
 * Turns the node over RotateTime seconds from its first update, and again whenever StartRotate
 * rewinds the timer.
 */
namespace Hedgerow;

/// <summary>Rotates its node once from one angle to another.</summary>
public sealed class SplashRotation : Component
{
    float _timer;

    /// <summary>Degrees, counter-clockwise.</summary>
    public float StartRotation { get; set; }
    public float TargetRotation { get; set; }
    public float RotateTime { get; set; }

    public void StartRotate()
    {
        Node.Rotation = StartRotation;
        _timer = 0;
    }

    protected override void Update()
    {
        if (_timer > 1) return;
        // Without a positive duration, adding 2 passes 1 at once, so the node jumps to the target.
        _timer += RotateTime > 0 ? Node.World.Delta / RotateTime : 2;
        Node.Rotation = float.Lerp(StartRotation, TargetRotation, MathF.Min(_timer, 1));
    }
}
