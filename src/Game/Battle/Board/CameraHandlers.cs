using System.Numerics;

namespace Hedgerow;

/// <summary>Shakes a node for a given time.</summary>
public sealed class CameraShakeHandler : Component
{
    Vector2 originalPos;

    /// <summary>The node that shakes. By default, the node of this component.</summary>
    public Node? CamTransform { get; set; }

    /// <summary>Seconds left.</summary>
    public float ShakeTime { get; set; }

    public float ShakeAmount { get; set; } = 0.15f;
    public float DecreaseFactor { get; set; } = 1;

    protected override void Enabled() => originalPos = (CamTransform ??= Node).Position;

    protected override void Update()
    {
        if (ShakeTime <= 0) return;
        ShakeTime = MathF.Max(ShakeTime - Node.World.Delta * DecreaseFactor, 0);
        CamTransform!.Position = ShakeTime > 0 ? originalPos + Util.RandomInCircle() * ShakeAmount : originalPos;
    }
}

/// <summary>Keeps its node at the position of a target.</summary>
public sealed class CameraFollower : Component
{
    Node? target;

    public void StartFollow(Node node) => target = node;

    public void StopFollow() => target = null;

    protected override void LateUpdate()
    {
        if (target.Exists()) Node.WorldPosition = target.WorldPosition;
    }
}
