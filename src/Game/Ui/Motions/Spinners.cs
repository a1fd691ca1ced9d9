namespace Hedgerow;

/// <summary>Spins its node around the vertical axis, like a coin.</summary>
public sealed class Rotate : Component
{
    const float DegreesPerSecond = 100;

    float angle, width;

    protected override void Started() => width = Node.Scale.X;

    protected override void Update()
    {
        angle += DegreesPerSecond * Node.World.Delta;
        Node.Scale = Node.Scale with { X = width * MathF.Cos(angle * MathF.PI / 180) };
    }
}

/// <summary>Rotates its node at a constant speed, which the template sets.</summary>
public sealed class RotateBgEff : Component
{
    /// <summary>Degrees per second, counter-clockwise.</summary>
    public float RotateSpeed { get; set; }

    protected override void Update() => Node.Rotation += RotateSpeed * Node.World.Delta;
}

/// <summary>Rotates its node slowly, for example the light behind an award. A new one continues at the angle where the last one stopped.</summary>
public sealed class SelfRotation : Component
{
    static float lastAngle;

    /// <summary>Degrees per second, counter-clockwise.</summary>
    public float Speed { get; set; } = -30;

    protected override void Enabled() => Node.Rotation = lastAngle;

    protected override void Disabled() => lastAngle = Node.Rotation;

    protected override void Update() => Node.Rotation += Speed * Node.World.Delta;
}
