using System.Numerics;

namespace Hedgerow;

/// <param name="touchedPos">Position in screen pixels from the lower left corner.</param>
/// <param name="twoMvDis">How far two fingers moved apart, or how far the mouse wheel turned. 0 for one finger.</param>
public delegate void TouchEventHandler(Vector2 touchedPos, float twoMvDis);

/// <summary>Reports presses, moves and releases to the board. It ignores pages, so disable it whenever a page covers the board.</summary>
public sealed class TouchManager : Component
{
    Vector2 touchStartPos;
    bool isMouseDown, hasMouseWheeled;

    /// <summary>The instance of the current scene, or null if the scene has no board.</summary>
    public static TouchManager? instance { get; private set; }

    /// <summary>Whether events are raised.</summary>
    public bool EnableTouch { get; set; } = true;

    public event TouchEventHandler? OneTouchBeginHandler;

    /// <summary>Raised when the pointer moves while it is pressed.</summary>
    public event TouchEventHandler? OneTouchMovedHandler;
    public event TouchEventHandler? OneTouchEndedHandler;

    /// <summary>Raised when the mouse wheel turns, which acts like a pinch with two fingers.</summary>
    public event TouchEventHandler? TwoTouchMovedHandler;
    public event TouchEventHandler? TwoTouchEndHandler;

    protected override void Created() => instance = this;

    protected override void Destroyed()
    {
        if (instance == this) instance = null;
    }

    protected override void Update()
    {
        InputFrame input = Node.World.Input.Now;
        if (!EnableTouch)
        {
            // Keep a press that started on the board, in case touch is enabled again before its release. Forget it when a new press starts.
            isMouseDown &= input.IsDown && !input.WentDown;
            return;
        }
        Vector2 pointer = ScreenPosHelper.Pointer;
        if (input.Wheel != 0)
        {
            hasMouseWheeled = true;
            TwoTouchMovedHandler?.Invoke(Vector2.Zero, input.Wheel);
        }
        else if (isMouseDown && hasMouseWheeled)
        {
            hasMouseWheeled = false;
            TwoTouchEndHandler?.Invoke(Vector2.Zero, 0);
        }

        if (input.WentDown)
        {
            isMouseDown = true;
            touchStartPos = pointer;
            OneTouchBeginHandler?.Invoke(pointer, 0);
        }
        // A very fast swipe may be released in the same frame in which its movement is first seen.
        else if ((input.IsDown || input.WentUp) && isMouseDown && pointer != touchStartPos)
        {
            touchStartPos = pointer;
            OneTouchMovedHandler?.Invoke(pointer, 0);
        }
        if (!input.WentUp || !isMouseDown) return;
        isMouseDown = false;
        touchStartPos = pointer;
        OneTouchEndedHandler?.Invoke(pointer, 0);
    }
}
