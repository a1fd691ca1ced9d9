using System.Numerics;

namespace Hedgerow;

/// <summary>Called before and after an event is forwarded to a node. If the first call returns false, the event is not forwarded.</summary>
public delegate bool ThroughEvent(Node? target, PointerEvent eventData);

/// <summary>An overlay that forwards pointer events to the topmost node below it that isn't such an overlay.
/// The node that received a press also receives its release.</summary>
public sealed class EventThroughView : Component, IPressHandler, IClickHandler, IDragHandler
{
    /// <summary>Whether events are forwarded. If not, the overlay swallows them.</summary>
    public bool Active { get; set; } = true;

    public Node? CurDownGo { get; private set; }

    public Node? DragGo { get; private set; }

    public bool IsDraging => DragGo is not null;

    public ThroughEvent? PointerClickBefore { get; set; }
    public ThroughEvent? PointerClickAfter { get; set; }
    public ThroughEvent? PointerDragEndBefore { get; set; }
    public ThroughEvent? PointerDragEndAfter { get; set; }

    protected override void Created() => Node.GetOrAdd<HitArea>();

    void IPressHandler.PointerDown(PointerEvent e) =>
        PassEvent<IPressHandler>(e, static (handler, e) => handler.PointerDown(e), GetEventTarget<IPressHandler>(e), EventType.OnPointerDown);

    void IPressHandler.PointerUp(PointerEvent e) =>
        PassEvent<IPressHandler>(e, static (handler, e) => handler.PointerUp(e), CurDownGo, EventType.OnPointerUp);

    void IClickHandler.PointerClick(PointerEvent e)
    {
        Node? target = GetEventTarget<IClickHandler>(e);
        if (PointerClickBefore?.Invoke(target, e) == false) return;
        PassEvent<IClickHandler>(e, static (handler, e) => handler.PointerClick(e), target, EventType.OnPointerClick);
        CurDownGo = null;
        PointerClickAfter?.Invoke(target, e);
    }

    void IDragHandler.DragReady(PointerEvent e) =>
        PassEvent<IDragHandler>(e, static (handler, e) => handler.DragReady(e), GetEventTarget<IDragHandler>(e), EventType.OnInitializePotentialDrag);

    void IDragHandler.DragBegin(PointerEvent e) =>
        PassEvent<IDragHandler>(e, static (handler, e) => handler.DragBegin(e), GetEventTarget<IDragHandler>(e), EventType.OnBeginDrag);

    void IDragHandler.Drag(PointerEvent e) => PassEvent<IDragHandler>(e, static (handler, e) => handler.Drag(e), DragGo, EventType.OnDrag);

    void IDragHandler.DragEnd(PointerEvent e)
    {
        if (PointerDragEndBefore?.Invoke(DragGo, e) == false) return;
        PassEvent<IDragHandler>(e, static (handler, e) => handler.DragEnd(e), DragGo, EventType.OnEndDrag);
        PointerDragEndAfter?.Invoke(DragGo, e);
        DragGo = null;
    }

    /// <summary>Finds the node below all such overlays that handles the event. If there is no handler, returns the node under the pointer.</summary>
    Node? GetEventTarget<T>(PointerEvent e) where T : class
    {
        foreach (Visual visual in Node.World.Renderer.Under(e.Place))
            if (visual.Node.Get<EventThroughView>() is null) return GetParentEventHandler<T>(visual.Node);
        return null;
    }

    static Node GetParentEventHandler<T>(Node node) where T : class => UiEvents.Handler<T>(node) ?? node;

    /// <summary>Forwards an event, unless it doesn't belong to the press or drag that the target has received.</summary>
    void PassEvent<T>(PointerEvent e, Action<T, PointerEvent> call, Node? target, EventType type) where T : class
    {
        if (!Active) return;
        if (type == EventType.OnPointerClick && (target != CurDownGo || IsDraging)) return;
        if (type == EventType.OnBeginDrag && IsDraging) return;
        if (type == EventType.OnPointerDown) CurDownGo = target;
        if (type == EventType.OnBeginDrag) DragGo = target;
        UiEvents.Notify(target, e, call);
    }

    /// <summary>The kinds of pointer events.</summary>
    public enum EventType { OnPointerDown, OnPointerUp, OnPointerClick, OnScroll, OnInitializePotentialDrag, OnBeginDrag, OnDrag, OnEndDrag, OnDrop }
}

/// <summary>A mask with holes. Presses inside a hole reach the node below; all others are swallowed.</summary>
public sealed class EventDispatch : Component, IPressHandler, IClickHandler
{
    /// <summary>The parent of the holes: every active node below it is a hole of the size of its rectangle.</summary>
    public Node? StencilNode { get; set; }

    /// <summary>Whether a world position lies in a hole.</summary>
    public bool checkPosInStencilNode(Vector2 place) => StencilNode.Exists() && StencilNode.Children.Any(hole => IsIn(hole, place));

    protected override void Created() => Node.GetOrAdd<HitArea>();

    void IPressHandler.PointerDown(PointerEvent e) => PassEvent<IPressHandler>(e, static (handler, e) => handler.PointerDown(e));

    void IPressHandler.PointerUp(PointerEvent e) => PassEvent<IPressHandler>(e, static (handler, e) => handler.PointerUp(e));

    void IClickHandler.PointerClick(PointerEvent e) => PassEvent<IClickHandler>(e, static (handler, e) => handler.PointerClick(e));

    static bool IsIn(Node hole, Vector2 place)
    {
        if (!hole.IsActive) return false;
        Vector2 point = hole.ToLocal(place);
        if (hole.Box is { } box && point.X > box.Min.X && point.Y > box.Min.Y && point.X < box.Max.X && point.Y < box.Max.Y) return true;
        return hole.Children.Any(inner => IsIn(inner, place));
    }

    void PassEvent<T>(PointerEvent e, Action<T, PointerEvent> call) where T : class
    {
        if (checkPosInStencilNode(e.Place) && Node.World.Renderer.Under(e.Place).FirstOrDefault(visual => visual.Node != Node) is { } below)
            UiEvents.Send(below.Node, e, call);
    }
}
