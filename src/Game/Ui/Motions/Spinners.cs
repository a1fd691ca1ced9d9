namespace Hedgerow;

/// <summary>Turns its node around an upright axis, like a coin on its edge.</summary>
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

/// <summary>Turns its node at a speed that its template gives.</summary>
public sealed class RotateBgEff : Component
{
    /// <summary>Degrees a second, counter-clockwise.</summary>
    public float RotateSpeed { get; set; }

    protected override void Update() => Node.Rotation += RotateSpeed * Node.World.Delta;
}

/// <summary>Turns its node slowly, like light behind an award. One that appears goes on where the last one stopped.</summary>
public sealed class SelfRotation : Component
{
    static float lastAngle;

    /// <summary>Degrees a second, counter-clockwise.</summary>
    public float Speed { get; set; } = -30;

    protected override void Enabled() => Node.Rotation = lastAngle;

    protected override void Disabled() => lastAngle = Node.Rotation;

    protected override void Update() => Node.Rotation += Speed * Node.World.Delta;
}
