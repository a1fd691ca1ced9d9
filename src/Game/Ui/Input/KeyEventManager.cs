using System.Numerics;

namespace Hedgerow;

/// <summary>Reports clicks and drags anywhere on the screen, and the back key (Escape), without consuming the input.
/// Enter presses the default button, see <see cref="MyButton.IsDefaultButton"/>.</summary>
[AutoCreateOnGameStart(Priority = 90)]
public sealed class KeyEventManager : SingletonBehaviour<KeyEventManager>
{
    /// <summary>Longest time between the clicks of a double or quadruple click, in seconds.</summary>
    const double CLICK_TIME_INTERVAL = 0.2;

    const string Listener = "A subscriber to clicks and keys";

    double _lastClickTime = double.NegativeInfinity;
    int _continuousClickCount;
    Vector2 _lastTouchPos;
    bool _isDragging;

    /// <summary>Raised when the pointer is released anywhere on the screen.</summary>
    public event Action? HandleOnScreenClick;
    public event Action? HandleOnDoubleClick;
    public event Action? HandleOnQuadraClick;
    public event Action? HandleSystemBack;

    /// <summary>Raised when a drag starts, with the node of the current page under the pointer, or null.</summary>
    public event Action<Node?>? HandleOnBeginDrag;

    /// <summary>Raised during a drag, with the last position minus the new one, in screen pixels.</summary>
    public event Action<Vector2>? HandleOnDrag;
    public event Action<Node?>? HandleOnEndDrag;

    /// <summary>The topmost node of the current page under the pointer, or null.</summary>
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
        else if (input.WentUp) Release();
        else EndDrag();
        if (Node.World.Input.WasPressed(Key.Escape) || Node.World.Input.WasPressed(Key.Backspace)) World.Notify(HandleSystemBack, Listener);
        if (Node.World.Input.WasPressed(Key.Enter) || Node.World.Input.WasPressed(Key.Space)) GoOn();
    }

    /// <summary>Presses the default button, unless there are several. If there is none, acts like a click anywhere on the screen.</summary>
    void GoOn()
    {
        UiEvents ui = Node.World.Ui;
        MyButton[] defaults = [.. Node.World.Root.GetAll<MyButton>()
            .Where(button => button is { IsDefaultButton: true, IsLive: true, IsInteractable: true } && ui.Reaches(button.Node))];
        if (defaults is []) World.Notify(HandleOnScreenClick, Listener);
        if (defaults is not [var only]) return;
        ui.PlaySound?.Invoke(only.Sound);
        only.Click();
    }

    void Move(Vector2 pointer)
    {
        Vector2 offset = _lastTouchPos - pointer;
        // The pointer always moves a little during a click. That isn't a drag.
        if (offset == Vector2.Zero || (!_isDragging && !Node.World.Ui.HasMoved)) return;
        _lastTouchPos = pointer;
        if (!_isDragging)
        {
            _isDragging = true;
            World.Notify(HandleOnBeginDrag, GetRaycastResult(), Listener);
        }
        World.Notify(HandleOnDrag, offset, Listener);
    }

    void Release()
    {
        double now = Node.World.RealTime;
        _continuousClickCount = now - _lastClickTime <= CLICK_TIME_INTERVAL ? _continuousClickCount + 1 : 1;
        _lastClickTime = now;
        if (_continuousClickCount == 2) World.Notify(HandleOnDoubleClick, Listener);
        if (_continuousClickCount == 4) World.Notify(HandleOnQuadraClick, Listener);
        EndDrag();
        World.Notify(HandleOnScreenClick, Listener);
    }

    void EndDrag()
    {
        if (!_isDragging) return;
        _isDragging = false;
        World.Notify(HandleOnEndDrag, GetRaycastResult(), Listener);
    }
}
