using System.Numerics;

namespace Hedgerow;

/// <summary>Tells a press anywhere on the screen as a gesture: its begin, its way, whether it was a tap, and its end.</summary>
public sealed class Gesture : Component
{
    /// <summary>The longest way of a tap, in pixels.</summary>
    const float TapDistance = 50;

    Vector2 beginPoint, lastPoint;
    double timeBegin;
    bool isUnderWay;

    public event Action? OnGestureBegin;
    public event Action? OnGestureEnd;

    /// <summary>Tells how far the pointer moved between press and release.</summary>
    public event Action<float>? OnGestureTap;

    /// <summary>Tells the way since the last call.</summary>
    public event Action<Vector2>? OnGestureMove;

    /// <summary>Tells the place, and the way since the press.</summary>
    public event Action<Vector2, Vector2>? OnGestureDrag;

    public Vector2 BeginPoint => beginPoint;
    public Vector2 LastPoint => lastPoint;

    /// <summary>Seconds since the press.</summary>
    public float GetGestureDuration() => (float)(Node.World.RealTime - timeBegin);

    protected override void Update()
    {
        InputFrame input = Node.World.Input.Now;
        Vector2 pointer = ScreenPosHelper.Pointer;
        if (input.WentDown)
        {
            // One that begins on a page belongs to the page.
            isUnderWay = !Node.World.Ui.HasPress;
            if (!isUnderWay) return;
            beginPoint = lastPoint = pointer;
            timeBegin = Node.World.RealTime;
            OnGestureBegin?.Invoke();
        }
        if (!isUnderWay) return;
        OnGestureMove?.Invoke(pointer - lastPoint);
        OnGestureDrag?.Invoke(pointer, pointer - beginPoint);
        lastPoint = pointer;
        if (!input.WentUp) return;
        isUnderWay = false;
        float distance = Vector2.Distance(pointer, beginPoint);
        if (distance < TapDistance) OnGestureTap?.Invoke(distance);
        OnGestureEnd?.Invoke();
    }
}
