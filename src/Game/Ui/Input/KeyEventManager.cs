using System.Numerics;

namespace Hedgerow;

/// <summary>Tells of clicks and drags anywhere on the screen and of the back key (Escape). It never takes input from anybody.
/// Enter presses what leads on.</summary>
public sealed class KeyEventManager : SingletonBehaviour<KeyEventManager>
{
    /// <summary>The longest time between two releases that count as one series.</summary>
    const double CLICK_TIME_INTERVAL = 0.2;

    const string Listener = "A listener to clicks and keys";

    double _lastClickTime = double.NegativeInfinity;
    int _continuousClickCount;
    Vector2 _lastTouchPos;
    bool _isDragging;

    /// <summary>The pointer was released, wherever.</summary>
    public event Action? HandleOnScreenClick;
    public event Action? HandleOnDoubleClick;
    public event Action? HandleOnQuadraClick;
    public event Action? HandleSystemBack;

    /// <summary>A drag began: tells what lies under the pointer in the current window, or none.</summary>
    public event Action<Node?>? HandleOnBeginDrag;

    /// <summary>A drag went on: tells the last position minus the new one, in pixels of the screen.</summary>
    public event Action<Vector2>? HandleOnDrag;
    public event Action<Node?>? HandleOnEndDrag;

    /// <summary>The nearest thing of the current window under the pointer, or none.</summary>
    public Node? GetRaycastResult()
    {
        if (!GameManager.instance.Exists() || GameManager.instance.Window?.CurrentWindow?.WindowObj is not { } page) return null;
        foreach (Visual visual in Node.World.Renderer.Under(Node.World.Input.Pointer))
            if (visual.Node == page || page.IsParentOf(visual.Node)) return visual.Node;
        return null;
    }

    protected override void Update()
    {
        InputFrame input = Node.World.Input.Now;
        Vector2 pointer = ScreenPosHelper.Pointer;
        if (input.WentDown) _lastTouchPos = pointer;
        if (input.IsDown) Move(pointer);
        if (input.WentUp) Release();
        if (Node.World.Input.WasPressed(Key.Escape) || Node.World.Input.WasPressed(Key.Backspace)) World.Tell(HandleSystemBack, Listener);
        if (Node.World.Input.WasPressed(Key.Enter) || Node.World.Input.WasPressed(Key.Space)) GoOn();
    }

    /// <summary>Presses the button that leads on, unless there are several. Without any it is a tap anywhere.</summary>
    void GoOn()
    {
        UiEvents ui = Node.World.Ui;
        MyButton[] ways = [.. Node.World.Root.GetAll<MyButton>()
            .Where(button => button is { IsWayOn: true, IsLive: true, IsInteractable: true } && ui.Reaches(button.Node))];
        if (ways is []) World.Tell(HandleOnScreenClick, Listener);
        if (ways is not [var way]) return;
        ui.PlaySound?.Invoke(way.Sound);
        way.Click();
    }

    void Move(Vector2 pointer)
    {
        Vector2 offset = _lastTouchPos - pointer;
        // A hand is never quite still: a click is no drag.
        if (offset == Vector2.Zero || (!_isDragging && !Node.World.Ui.HasMoved)) return;
        _lastTouchPos = pointer;
        if (!_isDragging)
        {
            _isDragging = true;
            World.Tell(HandleOnBeginDrag, GetRaycastResult(), Listener);
        }
        World.Tell(HandleOnDrag, offset, Listener);
    }

    void Release()
    {
        double now = Node.World.RealTime;
        _continuousClickCount = now - _lastClickTime <= CLICK_TIME_INTERVAL ? _continuousClickCount + 1 : 1;
        _lastClickTime = now;
        if (_continuousClickCount == 2) World.Tell(HandleOnDoubleClick, Listener);
        if (_continuousClickCount == 4) World.Tell(HandleOnQuadraClick, Listener);
        if (_isDragging)
        {
            _isDragging = false;
            World.Tell(HandleOnEndDrag, GetRaycastResult(), Listener);
        }
        World.Tell(HandleOnScreenClick, Listener);
    }
}
