using System.Numerics;

namespace Hedgerow;

/// <param name="touchedPos">Position in screen pixels from the lower left corner.</param>
/// <param name="twoMvDis">How far two fingers moved apart, or how far the mouse wheel turned. 0 for one finger.</param>
public delegate void TouchEventHandler(Vector2 touchedPos, float twoMvDis);

/// <summary>The events of <see cref="TouchManager"/>.</summary>
public enum TouchType { OneTouchBegin, OneTouchMove, OneTouchEnd, TwoTouchBegin, TwoTouchMoved, TwoTouchEnd, MultiTouchBegin }

/// <summary>Reports touches to the board, from the fingers on a touchscreen or from the mouse.
/// It ignores pages, so disable it whenever a page covers the board.</summary>
public sealed class TouchManager : Component
{
    readonly TouchEventHandler?[] handlers = new TouchEventHandler?[Enum.GetValues<TouchType>().Length];
    Vector2 touchStartPos, twoTouchMidPos;
    bool isMouseDown, hasMouseWheeled;

    /// <summary>Whether two fingers are on the screen. The rest of their touch never counts as the touch of one finger.</summary>
    bool getTwoTouch;

    /// <summary>The distance between two fingers in the last frame, in fractions of the screen.</summary>
    float disBtwTouch;

    /// <summary>The finger that started the current touch.</summary>
    Touch? currentOneTouch;

    /// <summary>The instance of the current scene, or null if the scene has no board.</summary>
    public static TouchManager? instance { get; private set; }

    /// <summary>Whether there is an instance that has started.</summary>
    public static bool IsInited { get; private set; }

    /// <summary>Whether the last touch was cancelled, for example because the window lost the focus. Its end isn't a tap.</summary>
    public bool IsCancelled { get; private set; }

    /// <summary>Whether events are raised.</summary>
    public bool EnableTouch { get; set; } = true;

    public event TouchEventHandler? OneTouchBeginHandler { add => Add(TouchType.OneTouchBegin, value); remove => Remove(TouchType.OneTouchBegin, value); }

    /// <summary>Raised when the pointer moves while it is pressed.</summary>
    public event TouchEventHandler? OneTouchMovedHandler { add => Add(TouchType.OneTouchMove, value); remove => Remove(TouchType.OneTouchMove, value); }
    public event TouchEventHandler? OneTouchEndedHandler { add => Add(TouchType.OneTouchEnd, value); remove => Remove(TouchType.OneTouchEnd, value); }
    public event TouchEventHandler? TwoTouchBeginHandler { add => Add(TouchType.TwoTouchBegin, value); remove => Remove(TouchType.TwoTouchBegin, value); }

    /// <summary>Raised when two fingers move apart or together, and when the mouse wheel turns.</summary>
    public event TouchEventHandler? TwoTouchMovedHandler { add => Add(TouchType.TwoTouchMoved, value); remove => Remove(TouchType.TwoTouchMoved, value); }
    public event TouchEventHandler? TwoTouchEndHandler { add => Add(TouchType.TwoTouchEnd, value); remove => Remove(TouchType.TwoTouchEnd, value); }

    /// <summary>Raised in each frame in which one of several fingers is put down or rests.</summary>
    public event TouchEventHandler? MultiTouchBeginHandler { add => Add(TouchType.MultiTouchBegin, value); remove => Remove(TouchType.MultiTouchBegin, value); }

    public static TouchManager? GetInstance() => instance;

    public void RaiseEvent(TouchType touchType, Vector2 touchedPos = default, float twoMvDis = 0) => handlers[(int)touchType]?.Invoke(touchedPos, twoMvDis);

    /// <summary>The point between two fingers when they touched the screen, or the pointer's position when the wheel turned.</summary>
    public Vector2 GetMidPointOfTwoTouch() => twoTouchMidPos;

    /// <summary>The number of fingers on the screen.</summary>
    public int GetTouchCount() => Node.World.Input.Now.Touches.Count;

    /// <summary>The position of a second finger that the mouse emulates while Alt is held; otherwise the centre of the screen.</summary>
    public Vector2 GetSecondFingerPosition()
    {
        InputFrame input = Node.World.Input.Now;
        if (!input.Alt || !input.IsDown) return new Vector2(MathF.Floor(ScreenPosHelper.Size.X / 2), MathF.Floor(ScreenPosHelper.Size.Y / 2));
        if (input.WentDown) disBtwTouch = 0;
        return ScreenPosHelper.Pointer;
    }

    protected override void Created() => instance = this;

    protected override void Started() => IsInited = true;

    protected override void Destroyed()
    {
        Array.Clear(handlers);
        if (instance == this) (instance, IsInited) = (null, false);
    }

    protected override void Update()
    {
        InputFrame input = Node.World.Input.Now;
        if (!EnableTouch)
        {
            // Keep a press that started on the board, in case touch is enabled again before its release. Forget it when a new press starts.
            isMouseDown &= input.IsDown && !input.WentDown;
            if (input.Touches.Exists(static touch => touch.Phase == TouchPhase.Began)) currentOneTouch = null;
        }
        // The system reports the first finger as a mouse too.
        else if (input.Touches.Count > 0 || getTwoTouch) TakeTouches(input.Touches);
        else TakeMouse(input);
    }

    void TakeTouches(List<Touch> touches)
    {
        if (touches.Count < 2 && getTwoTouch)
        {
            getTwoTouch = false;
            twoTouchMidPos = Vector2.Zero;
            RaiseEvent(TouchType.TwoTouchEnd);
            return;
        }
        if (touches.Count == 1) TakeOne(touches[0]);
        else if (touches.Exists(static touch => touch.Phase is TouchPhase.Began or TouchPhase.Stationary)) RaiseEvent(TouchType.MultiTouchBegin);
        if (touches.Count == 2) TakeTwo(touches[0], touches[1]);
    }

    void TakeOne(Touch touch)
    {
        if (touch.Phase == TouchPhase.Stationary || (touch.Phase != TouchPhase.Began && touch.Id != currentOneTouch?.Id)) return;
        Vector2 place = ScreenPosHelper.FromWindow(touch.Place);
        if (touch.Phase == TouchPhase.Began) RaiseEvent(TouchType.OneTouchBegin, place);
        // As with the mouse, a very fast swipe may only move when it ends.
        else if (touch.Place != currentOneTouch?.Place) RaiseEvent(TouchType.OneTouchMove, place);
        currentOneTouch = touch;
        if (touch.IsDown) return;
        IsCancelled = touch.Phase == TouchPhase.Canceled;
        RaiseEvent(TouchType.OneTouchEnd, place);
    }

    void TakeTwo(Touch first, Touch second)
    {
        if (first.Phase == TouchPhase.Began || second.Phase == TouchPhase.Began)
        {
            getTwoTouch = false;
            RaiseEvent(TouchType.TwoTouchBegin);
        }
        Vector2 a = ScreenPosHelper.FromWindow(first.Place), b = ScreenPosHelper.FromWindow(second.Place);
        float distance = ScreenPosHelper.GetGenScreenDis(a, b), moved = distance - disBtwTouch;
        disBtwTouch = distance;
        if (!first.IsDown && !second.IsDown)
        {
            getTwoTouch = false;
            RaiseEvent(TouchType.TwoTouchEnd);
        }
        else if (!getTwoTouch)
        {
            getTwoTouch = true;
            twoTouchMidPos = (a + b) / 2;
        }
        else if (moved != 0) RaiseEvent(TouchType.TwoTouchMoved, twoMvDis: moved);
    }

    void TakeMouse(InputFrame input)
    {
        Vector2 pointer = ScreenPosHelper.Pointer;
        if (input.Wheel != 0)
        {
            hasMouseWheeled = true;
            twoTouchMidPos = pointer;
            RaiseEvent(TouchType.TwoTouchMoved, twoMvDis: input.Wheel);
        }
        else if (isMouseDown && hasMouseWheeled)
        {
            hasMouseWheeled = false;
            RaiseEvent(TouchType.TwoTouchEnd);
        }

        if (input.WentDown)
        {
            isMouseDown = true;
            touchStartPos = pointer;
            RaiseEvent(TouchType.OneTouchBegin, pointer);
        }
        // A very fast swipe may be released in the same frame in which its movement is first seen.
        else if ((input.IsDown || input.WentUp) && isMouseDown && pointer != touchStartPos)
        {
            touchStartPos = pointer;
            RaiseEvent(TouchType.OneTouchMove, pointer);
        }
        if (input.IsDown || !isMouseDown) return;
        isMouseDown = false;
        IsCancelled = !input.WentUp;
        touchStartPos = pointer;
        RaiseEvent(TouchType.OneTouchEnd, pointer);
    }

    void Add(TouchType type, TouchEventHandler? handler) => handlers[(int)type] += handler;

    void Remove(TouchType type, TouchEventHandler? handler) => handlers[(int)type] -= handler;
}
