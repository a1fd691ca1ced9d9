using System.Numerics;

namespace Hedgerow;

/// <summary>Reports presses outside of pages as gestures: their start, movement and end, and whether they were taps.</summary>
public sealed class Gesture : Component
{
    /// <summary>A tap moves less than this, in pixels.</summary>
    const float TapDistance = 50;

    Vector2 beginPoint, lastPoint;
    double timeBegin;
    bool isUnderWay;

    public event Action? OnGestureBegin;
    public event Action? OnGestureEnd;

    /// <summary>Raised after a tap, with the distance between press and release.</summary>
    public event Action<float>? OnGestureTap;

    /// <summary>Raised in every frame of the gesture, with the movement since the last frame.</summary>
    public event Action<Vector2>? OnGestureMove;

    /// <summary>Raised in every frame of the gesture, with the position and the movement since the press.</summary>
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
            // Presses on a page are handled by that page.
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
