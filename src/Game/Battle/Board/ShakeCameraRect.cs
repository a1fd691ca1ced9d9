using System.Numerics;

namespace Hedgerow;

/// <summary>Shakes the view when something heavy goes off: a message says how hard, from 1 to 3.</summary>
sealed class ShakeCameraRect : Component
{
    const float Length = 0.8f;
    static readonly float[] Amounts = [0.03f, 0.05f, 0.07f];

    Vector2 rest, shaken;
    float left, start;

    protected override void Created() => MessageDispatcher.AddListener(DispatcherName.BATTLE_SHAKE_CAMERA, OnShake);

    protected override void Destroyed() => MessageDispatcher.RemoveListener(DispatcherName.BATTLE_SHAKE_CAMERA, OnShake);

    protected override void LateUpdate()
    {
        if (left <= 0) return;
        left -= World.StepTime;
        Node view = Node.World.Camera.Node;
        // Large boards move the view meanwhile.
        if (view.Position != shaken) rest = view.Position;
        view.Position = shaken = rest + Util.RandomInCircle() * start * MathF.Max(left, 0) / Length;
    }

    void OnShake(IMessage message)
    {
        if (left <= 0) rest = shaken = Node.World.Camera.Node.Position;
        left = Length;
        if (message.Data is int level and >= 1 and <= 3) start = Amounts[level - 1];
    }
}
