using System.Numerics;

namespace Hedgerow;

/// <summary>Shakes the camera when something explodes: one push, then it swings back. A message sets the strength, from 1 to 3.</summary>
sealed class ShakeCameraRect : Component
{
    const float Length = 0.36f;

    /// <summary>Number of swings during a shake.</summary>
    const float Swings = 2.5f;

    /// <summary>Seconds before the shake starts, so that the burst is seen first.</summary>
    const float Hold = 2 * World.StepTime;

    /// <summary>Largest sideways part of the push. A push downwards feels heavy; a random slant makes each one look different.</summary>
    const float Lean = 0.35f;

    static readonly float[] Amounts = [0.03f, 0.05f, 0.07f];

    Vector2 rest, shaken, push;
    float time = Length;

    protected override void Created() => this.Subscribe<int>(DispatcherName.BATTLE_SHAKE_CAMERA, Push);

    protected override void LateUpdate()
    {
        if (time >= Length) return;
        time = MathF.Min(time + World.StepTime, Length);
        Node view = Node.World.Camera.Node;
        // On large boards, the camera can move during a shake.
        if (view.Position != shaken) rest = view.Position;
        float share = MathF.Max(time, 0) / Length, left = time < 0 ? 0 : (1 - share) * (1 - share);
        view.Position = shaken = rest + push * left * MathF.Cos(share * Swings * MathF.Tau);
    }

    void Push(int strength)
    {
        if (time >= Length) rest = shaken = Node.World.Camera.Node.Position;
        time = -Hold;
        push = Vector2.Normalize(new Vector2(Util.RandomInCircle().X * Lean, -1)) * Amounts[Math.Clamp(strength, 1, Amounts.Length) - 1];
    }
}
