using System.Numerics;

namespace Engine;

/// <summary>The event system: sends presses, drags, the mouse wheel and keys to the node
/// under the pointer, or to the nearest parent that handles them.</summary>
public sealed class UiEvents
{
    /// <summary>The distance in world units beyond which a press becomes a drag.</summary>
    const float DragDistance = 0.12f;

    /// <summary>The maximum seconds between the clicks of a double click. The second one must not hit something that has appeared after the first.</summary>
    public const float DoubleClickTime = 0.35f;

    /// <summary>The maximum seconds for which something that a click has uncovered ignores further quick clicks.</summary>
    const float MaxComboGap = 1.2f;

    /// <summary>Seconds after a click in which a costly button that has appeared in its place ignores further clicks.</summary>
    const float CostlyIgnoreTime = 1.5f;

    /// <summary>The distance in world units within which repeated clicks count as being at the same position.</summary>
    const float SamePlaceDistance = 0.4f;

    readonly World world;
    readonly PointerEvent now = new();
    bool isOn = true;
    bool isDown;
    Node? pressed, clicked, dragged, hovered, selected;
    bool isDragging;
    Click? lastClick;

    internal UiEvents(World world) => this.world = world;

    /// <summary>Whether the user interface accepts input. Setting this to false cancels the current press or drag.</summary>
    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value) return;
            isOn = value;
            if (!value) Cancel();
        }
    }

    /// <summary>Whether the current press started on the user interface.</summary>
    public bool HasPress => isDown && now.Target is not null;

    /// <summary>Whether the current press has moved too far for a click.</summary>
    public bool HasMoved => isDown && Vector2.Distance(now.Place, now.Start) > DragDistance;

    /// <summary>Whether the pointer is still where the last click was. A player who keeps clicking there may not have seen what has appeared since.</summary>
    public bool IsWhereLastClicked => lastClick is { } last && Vector2.Distance(now.Place, last.Place) < SamePlaceDistance;

    /// <summary>The text field that has the keyboard focus, if any.</summary>
    public TextInput? Focus { get; internal set; }

    /// <summary>Raised when a press hits no part of the user interface. It is then meant for the game behind it.</summary>
    public event Action<PointerEvent>? Missed;

    /// <summary>Raised for every press on the screen, no matter what handles it, even while input is disabled.</summary>
    public event Action<PointerEvent>? ScreenPressed;

    /// <summary>Raised for every movement while the button is held.</summary>
    public event Action<PointerEvent>? ScreenDragged;

    /// <summary>Raised at the end of every press, even if it was cancelled.</summary>
    public event Action<PointerEvent>? ScreenReleased;

    /// <summary>Returns whether a node accepts presses right now. If not, it still blocks presses on whatever is behind it.</summary>
    public Func<Node, bool>? Accepts { get; set; }

    /// <summary>Returns since when a node has been visible. Something that appeared after a click accepts presses sooner than something it uncovered.</summary>
    public Func<Node, double>? SeenSince { get; set; }

    /// <summary>Called with the name of the sound of a widget that is pressed.</summary>
    public Action<string>? PlaySound { get; set; }

    /// <summary>Sends an event to the nearest node, from the given one upwards, with a component that handles it. Returns that node.</summary>
    public static Node? Send<T>(Node? node, PointerEvent e, Action<T, PointerEvent> call) where T : class
    {
        Node? handler = Handler<T>(node);
        Notify(handler, e, call);
        return handler;
    }

    /// <summary>Calls every component of a node that handles an event.</summary>
    public static void Notify<T>(Node? node, PointerEvent e, Action<T, PointerEvent> call) where T : class
    {
        for (int i = 0; node.Exists() && i < node.Components.Count; i++)
        {
            if (node.Components[i] is not T answering || !node.Components[i].IsLive) continue;
            try
            {
                call(answering, e);
            }
            catch (Exception error)
            {
                Log.Error($"{answering.GetType().Name} on '{node.Path}' failed to handle a pointer event", error);
            }
        }
    }

    /// <summary>Finds the nearest node, from the given one upwards, with a live component of a type.</summary>
    public static Node? Handler<T>(Node? node) where T : class
    {
        for (; node is not null; node = node.Parent)
            for (int i = 0; i < node.Components.Count; i++)
                if (node.Components[i] is T && node.Components[i].IsLive) return node;
        return null;
    }

    /// <summary>Whether a click in the middle of a node would reach it now.</summary>
    public bool Reaches(Node node) => isOn && Accepts?.Invoke(node) != false
        && Handler<IClickHandler>(world.Renderer.Under(node.WorldPosition - PressedAtRest.WayOf(node)).FirstOrDefault()?.Node) == node;

    /// <summary>Forgets destroyed nodes. Each would keep its whole page in memory until the player moves the pointer or clicks.</summary>
    internal void ForgetDestroyed()
    {
        if (!hovered.Exists()) hovered = null;
        if (!selected.Exists()) selected = null;
        if (lastClick is { Node.IsGone: true }) lastClick = lastClick with { Node = null };
    }

    internal void Step()
    {
        InputFrame frame = world.Input.Now;
        if (Focus is not null) Focus.TakeKeys(frame, isOn);
        if (selected is not null && isOn) NotifySelected(frame);
        bool moved = frame.Pointer != now.Pixel;
        if (!moved && !frame.WentDown && frame.IsDown == isDown && frame.Wheel == 0) return;

        Vector2 place = world.Renderer.ToWorld(frame.Pointer);
        (now.Move, now.PixelMove) = (place - now.Place, frame.Pointer - now.Pixel);
        (now.Place, now.Pixel, now.Wheel) = (place, frame.Pointer, frame.Wheel);
        if (moved && isDown) Move();
        if (frame.WentDown) Press();
        if (isDown && !frame.IsDown)
        {
            if (!frame.WentUp) Cancel();
            Release();
        }
        if (isDown) return;
        Node? under = isOn ? Nearest() : null;
        if (frame.Wheel != 0) Send<IWheelHandler>(under, now, static (handler, e) => handler.PointerWheel(e));
        Hover(under);
    }

    void Press()
    {
        isDown = true;
        isDragging = false;
        (now.Start, now.StartPixel) = (now.Place, now.Pixel);
        now.IsCancelled = false;
        now.Target = isOn ? Nearest() : null;
        ScreenPressed?.Invoke(now);
        if (!isOn || (now.Target is not null && (Accepts?.Invoke(now.Target) == false || IsMeantForAnother(now.Target))))
        {
            if (lastClick is { } last && IsSoonAfter(last.Latest)) lastClick = last with { Latest = world.RealTime };
            return;
        }
        Focus?.PressedOn(now.Target);
        Select(Handler<ISelectHandler>(now.Target));
        if (now.Target is null)
        {
            Missed?.Invoke(now);
            return;
        }
        clicked = Handler<IClickHandler>(now.Target);
        dragged = Handler<IDragHandler>(now.Target);
        Notify<IDragHandler>(dragged, now, static (handler, e) => handler.DragReady(e));
        pressed = Send<IPressHandler>(now.Target, now, static (handler, e) => handler.PointerDown(e));
    }

    /// <summary>Whether a press follows a click on another node so quickly that it was meant for that node.</summary>
    bool IsMeantForAnother(Node target)
    {
        Node? node = Handler<IClickHandler>(target);
        if (lastClick is not { } last || node == last.Node) return false;
        if (IsWhereLastClicked && world.RealTime - last.First < CostlyIgnoreTime && node?.Get<Button>() is { IsCostly: true }) return true;
        bool isUncovered = SeenSince?.Invoke(target) <= last.First;
        return isUncovered ? IsSoonAfter(last.Latest) && world.RealTime - last.First < MaxComboGap : IsSoonAfter(last.First);
    }

    /// <summary>Whether a press follows a click at the given time so quickly, and at the same position, that they belong together.</summary>
    bool IsSoonAfter(double click) => world.RealTime - click < DoubleClickTime && Vector2.Distance(now.Place, lastClick!.Place) < DragDistance;

    void Move()
    {
        ScreenDragged?.Invoke(now);
        if (!isDragging && dragged is not null && HasMoved)
        {
            isDragging = true;
            if (pressed != dragged) EndPress(cancelled: true);
            clicked = null;
            Notify<IDragHandler>(dragged, now, static (handler, e) => handler.DragBegin(e));
        }
        if (isDragging) Notify<IDragHandler>(dragged, now, static (handler, e) => handler.Drag(e));
    }

    void Release()
    {
        isDown = false;
        Node? click = clicked;
        bool hits = click.Exists() && Handler<IClickHandler>(Nearest()) == click && Accepts?.Invoke(click) != false;
        EndPress(cancelled: false);
        if (hits)
        {
            lastClick = new Click(click!, now.Place, world.RealTime, world.RealTime);
            Notify<IClickHandler>(click, now, static (handler, e) => handler.PointerClick(e));
        }
        EndDrag();
        ScreenReleased?.Invoke(now);
        now.Target = null;
    }

    void EndPress(bool cancelled)
    {
        now.IsCancelled = cancelled;
        Node? node = pressed;
        pressed = clicked = null;
        Notify<IPressHandler>(node, now, static (handler, e) => handler.PointerUp(e));
        now.IsCancelled = false;
    }

    void EndDrag()
    {
        Node? node = dragged;
        dragged = null;
        if (isDragging && !isDown && isOn) Send<IDropHandler>(Nearest(), now, static (handler, e) => handler.Drop(e));
        if (isDragging) Notify<IDragHandler>(node, now, static (handler, e) => handler.DragEnd(e));
        isDragging = false;
    }

    void Cancel()
    {
        EndPress(cancelled: true);
        EndDrag();
        Hover(null);
    }

    void Hover(Node? under)
    {
        Node? next = Handler<IHoverHandler>(under);
        if (next == hovered) return;
        Node? last = hovered;
        hovered = next;
        Notify<IHoverHandler>(last, now, static (handler, _) => handler.PointerLeave());
        Notify<IHoverHandler>(next, now, static (handler, _) => handler.PointerEnter());
    }

    void Select(Node? next)
    {
        if (next == selected) return;
        Node? last = selected;
        selected = next;
        Notify<ISelectHandler>(last, now, static (handler, _) => handler.Deselect());
        Notify<ISelectHandler>(next, now, static (handler, _) => handler.Select());
    }

    void NotifySelected(InputFrame frame)
    {
        Notify<ISelectHandler>(selected, now, static (handler, _) => handler.UpdateSelected());
        foreach (Key key in frame.Keys)
        {
            Action<ISelectHandler, PointerEvent>? call = key switch
            {
                Key.Left => static (handler, _) => handler.Move(-Vector2.UnitX),
                Key.Right => static (handler, _) => handler.Move(Vector2.UnitX),
                Key.Up => static (handler, _) => handler.Move(Vector2.UnitY),
                Key.Down => static (handler, _) => handler.Move(-Vector2.UnitY),
                Key.Enter => static (handler, _) => handler.Submit(),
                Key.Escape => static (handler, _) => handler.Cancel(),
                _ => null,
            };
            if (call is not null) Notify(selected, now, call);
        }
    }

    Node? Nearest()
    {
        foreach (Visual visual in world.Renderer.Under(now.Place)) return visual.Node;
        return null;
    }

    /// <summary>An accepted click, and the time of the latest ignored press after it. The node is null once it has been destroyed.</summary>
    sealed record Click(Node? Node, Vector2 Place, double First, double Latest);
}
