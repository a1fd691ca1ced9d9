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

/// <summary>Marks a camera that moves over a large board. It has no behaviour of its own: <see cref="BattleManager"/> moves the camera.</summary>
public sealed class CameraMoveHandler : Component;

/// <summary>Makes its node tremble, less with every frame. Starts with <see cref="StartShake"/> or the key S.</summary>
public sealed class ChessBoardShake : Component
{
    const float Fading = 1.1f, MinShake = 0.05f;

    float setShake;
    bool shakeSwitch;
    Vector2 originalPos;

    /// <summary>Width of the area in which the node moves, in world units.</summary>
    public float shake { get; set; } = 1;

    public void StartShake()
    {
        shakeSwitch = true;
        shake = setShake;
    }

    protected override void Started() => (setShake, originalPos) = (shake, Node.WorldPosition);

    protected override void Update()
    {
        if (Node.World.Input.WasPressed(Key.S)) StartShake();
        if (shakeSwitch) Shake();
    }

    /// <summary>Moves the node once, and ends the shake when it has become too weak to see.</summary>
    public void Shake()
    {
        Node.WorldPosition = originalPos + new Vector2(Util.Random.NextSingle() - 0.5f, Util.Random.NextSingle() - 0.5f) * shake;
        shake /= Fading;
        if (shake >= MinShake) return;
        shake = 0;
        shakeSwitch = false;
        Node.WorldPosition = originalPos;
    }
}
