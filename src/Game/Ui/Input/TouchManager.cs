using System.Numerics;

namespace Hedgerow;

/// <param name="touchedPos">In pixels of the screen from its lower left corner.</param>
/// <param name="twoMvDis">How far two fingers moved apart, or how far the wheel turned; 0 for one finger.</param>
public delegate void TouchEventHandler(Vector2 touchedPos, float twoMvDis);

/// <summary>Tells the board of presses, moves and releases. It knows nothing of pages, so whoever opens one switches it off.</summary>
public sealed class TouchManager : Component
{
    Vector2 touchStartPos;
    bool isMouseDown, hasMouseWheeled;

    /// <summary>The one of the scene; none where there is no board.</summary>
    public static TouchManager? instance { get; private set; }

    /// <summary>Whether anything is told.</summary>
    public bool EnableTouch { get; set; } = true;

    public event TouchEventHandler? OneTouchBeginHandler;

    /// <summary>The pointer moved on while it was pressed.</summary>
    public event TouchEventHandler? OneTouchMovedHandler;
    public event TouchEventHandler? OneTouchEndedHandler;

    /// <summary>The wheel turned, as if two fingers moved apart or together.</summary>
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
            // A press that began on the board goes on with it; the next one does not belong to it.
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
        // The quickest swipe is released before any step has seen it move.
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
