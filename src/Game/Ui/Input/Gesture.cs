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

    /// <summary>Whether the current press started on a page, which then handles it.</summary>
    public bool IsTouchUI { get; private set; }

    /// <summary>Whether gestures currently come from a finger on a touchscreen.</summary>
    public bool useTouch => Node.World.Input.Now.Touches.Count > 0;

    /// <summary>Whether gestures currently come from the mouse.</summary>
    public bool useMouse => !useTouch;

    public event Action? OnGestureBegin;
    public event Action? OnGestureEnd;

    /// <summary>Raised after a tap, with the distance between press and release.</summary>
    public event Action<float>? OnGestureTap;

    /// <summary>Raised in every frame of the gesture, with the movement since the last frame.</summary>
    public event Action<Vector2>? OnGestureMove;

    /// <summary>Raised in every frame of the gesture, with the position and the movement since the press.</summary>
    public event Action<Vector2, Vector2>? OnGestureDrag;

    /// <summary>Would report the angle and distance of a swipe, but swipes aren't recognised: use <see cref="OnGestureDrag"/>.</summary>
    public event Action<double, float>? OnGestureSwipe { add { } remove { } }

    public Vector2 BeginPoint => beginPoint;
    public Vector2 LastPoint => lastPoint;

    /// <summary>Seconds since the press.</summary>
    public float GetGestureDuration() => (float)(Node.World.RealTime - timeBegin);

    /// <summary>Whether the pointer presses something on a page.</summary>
    public bool CheckTouchUI() => Node.World.Ui.HasPress;

    /// <summary>Whether the pointer is over the area that closes a second row of tabs.</summary>
    public bool CheckIsIgnoreTargetUI() =>
        Node.World.Renderer.Under(Node.World.Input.Pointer).FirstOrDefault()?.Node.Name == "Img_CloseSecondClassBar";

    protected override void Update()
    {
        InputFrame input = Node.World.Input.Now;
        Vector2 pointer = ScreenPosHelper.Pointer;
        if (input.WentDown)
        {
            IsTouchUI = CheckTouchUI();
            isUnderWay = !IsTouchUI;
            if (!isUnderWay) return;
            beginPoint = lastPoint = pointer;
            timeBegin = Node.World.RealTime;
            OnGestureBegin?.Invoke();
        }
        if (input.WentUp) IsTouchUI = false;
        if (!isUnderWay) return;
        OnGestureMove?.Invoke(pointer - lastPoint);
        OnGestureDrag?.Invoke(pointer, pointer - beginPoint);
        lastPoint = pointer;
        if (input.IsDown) return;
        isUnderWay = false;
        float distance = Vector2.Distance(pointer, beginPoint);
        if (distance < TapDistance) OnGestureTap?.Invoke(distance);
        OnGestureEnd?.Invoke();
    }
}
