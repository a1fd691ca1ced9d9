using System.Numerics;

namespace Engine;

/// <summary>The event system: brings presses, drags, the wheel and keys to what
/// lies under the pointer, or to the nearest parent that answers to them.</summary>
public sealed class UiEvents
{
    /// <summary>A press that moves further than this is a drag, in units of the world.</summary>
    const float DragDistance = 0.12f;

    /// <summary>Who clicks twice means both for what the first click hit, not for what has come up there since.</summary>
    public const float DoubleClickTime = 0.35f;

    /// <summary>What a click has uncovered is not meant by those that follow it at once. Nobody is kept waiting for longer than this.</summary>
    const float LongestSeries = 1.2f;

    /// <summary>A hand that clicks on and on stays within this.</summary>
    const float Steadiness = 0.4f;

    readonly World world;
    readonly PointerEvent now = new();
    bool isOn = true;
    bool isDown;
    Node? pressed, clicked, dragged, hovered;
    bool isDragging;
    Click? lastClick;

    internal UiEvents(World world) => this.world = world;

    /// <summary>Switch for all input of the user interface. Switched off, it ends what is under way.</summary>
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

    /// <summary>Whether the press that is under way began on something of the user interface.</summary>
    public bool HasPress => isDown && now.Target is not null;

    /// <summary>Whether the press that is under way has moved too far for a click.</summary>
    public bool HasMoved => isDown && Vector2.Distance(now.Place, now.Start) > DragDistance;

    /// <summary>Whether the pointer is still where the last click was: who goes on clicking there may not have seen what has come since.</summary>
    public bool IsWhereLastClicked => lastClick is { } last && Vector2.Distance(now.Place, last.Place) < Steadiness;

    /// <summary>The field that takes all keys, or none.</summary>
    public TextInput? Focus { get; internal set; }

    /// <summary>Heard when a press meets nothing of the user interface: it belongs to what lies behind.</summary>
    public event Action<PointerEvent>? Missed;

    /// <summary>Heard for every press on the screen, whoever takes it, even while input is switched off.</summary>
    public event Action<PointerEvent>? ScreenPressed;

    /// <summary>Heard for every movement with the button held.</summary>
    public event Action<PointerEvent>? ScreenDragged;

    /// <summary>Heard for every release.</summary>
    public event Action<PointerEvent>? ScreenReleased;

    /// <summary>Asked whether a thing takes presses right now. What does not still covers what lies behind it.</summary>
    public Func<Node, bool>? Accepts { get; set; }

    /// <summary>Asked since when a thing is in sight. What has come after a click may be meant by the next.</summary>
    public Func<Node, double>? SeenSince { get; set; }

    /// <summary>Called with the name of the sound of a widget that was touched.</summary>
    public Action<string>? PlaySound { get; set; }

    /// <summary>Sends an event to the nearest node, from one upwards, with a component that answers to it. Returns that node.</summary>
    public static Node? Send<T>(Node? node, PointerEvent e, Action<T, PointerEvent> call) where T : class
    {
        Node? handler = Handler<T>(node);
        Tell(handler, e, call);
        return handler;
    }

    /// <summary>Calls every component of one node that answers to an event.</summary>
    public static void Tell<T>(Node? node, PointerEvent e, Action<T, PointerEvent> call) where T : class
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
                Log.Error($"{answering.GetType().Name} on '{node.Path}' failed to answer the pointer", error);
            }
        }
    }

    /// <summary>The nearest node, from one upwards, with a live component of a kind.</summary>
    public static Node? Handler<T>(Node? node) where T : class
    {
        for (; node is not null; node = node.Parent)
            for (int i = 0; i < node.Components.Count; i++)
                if (node.Components[i] is T && node.Components[i].IsLive) return node;
        return null;
    }

    /// <summary>Whether a press in the middle of a thing would be answered by it now.</summary>
    public bool Reaches(Node node) => isOn && Accepts?.Invoke(node) != false
        && Handler<IClickHandler>(world.Renderer.Under(node.WorldPosition - PressedAtRest.WayOf(node)).FirstOrDefault()?.Node) == node;

    internal void Step()
    {
        InputFrame frame = world.Input.Now;
        if (Focus is not null) Focus.TakeKeys(frame, isOn);
        bool moved = frame.Pointer != now.Pixel;
        if (!moved && !frame.WentDown && !frame.WentUp && frame.Wheel == 0) return;

        Vector2 place = world.Renderer.ToWorld(frame.Pointer);
        (now.Move, now.PixelMove) = (place - now.Place, frame.Pointer - now.Pixel);
        (now.Place, now.Pixel, now.Wheel) = (place, frame.Pointer, frame.Wheel);
        if (moved && isDown) Move();
        if (frame.WentDown) Press();
        if (frame.WentUp && isDown) Release();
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
        if (now.Target is null)
        {
            Missed?.Invoke(now);
            return;
        }
        clicked = Handler<IClickHandler>(now.Target);
        dragged = Handler<IDragHandler>(now.Target);
        Tell<IDragHandler>(dragged, now, static (handler, e) => handler.DragReady(e));
        pressed = Send<IPressHandler>(now.Target, now, static (handler, e) => handler.PointerDown(e));
    }

    /// <summary>Whether a press belongs to a double click on something else.</summary>
    bool IsMeantForAnother(Node target)
    {
        if (lastClick is not { } last || Handler<IClickHandler>(target) == last.Node) return false;
        bool isUncovered = SeenSince?.Invoke(target) <= last.First;
        return isUncovered ? IsSoonAfter(last.Latest) && world.RealTime - last.First < LongestSeries : IsSoonAfter(last.First);
    }

    /// <summary>Whether a press belongs to a click of that time, in the same place.</summary>
    bool IsSoonAfter(double click) => world.RealTime - click < DoubleClickTime && Vector2.Distance(now.Place, lastClick!.Place) < DragDistance;

    void Move()
    {
        ScreenDragged?.Invoke(now);
        if (!isDragging && dragged is not null && HasMoved)
        {
            isDragging = true;
            if (pressed != dragged) EndPress(cancelled: true);
            clicked = null;
            Tell<IDragHandler>(dragged, now, static (handler, e) => handler.DragBegin(e));
        }
        if (isDragging) Tell<IDragHandler>(dragged, now, static (handler, e) => handler.Drag(e));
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
            Tell<IClickHandler>(click, now, static (handler, e) => handler.PointerClick(e));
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
        Tell<IPressHandler>(node, now, static (handler, e) => handler.PointerUp(e));
        now.IsCancelled = false;
    }

    void EndDrag()
    {
        Node? node = dragged;
        dragged = null;
        if (isDragging) Tell<IDragHandler>(node, now, static (handler, e) => handler.DragEnd(e));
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
        Tell<IHoverHandler>(last, now, static (handler, _) => handler.PointerLeave());
        Tell<IHoverHandler>(next, now, static (handler, _) => handler.PointerEnter());
    }

    Node? Nearest()
    {
        foreach (Visual visual in world.Renderer.Under(now.Place)) return visual.Node;
        return null;
    }

    /// <summary>A click that counted, and the latest press that followed it without counting.</summary>
    sealed record Click(Node Node, Vector2 Place, double First, double Latest);
}
