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

    void IPressHandler.PointerDown(PointerEvent e)
    {
        if (!Active) return;
        CurDownGo = Target<IPressHandler>(e);
        UiEvents.Tell<IPressHandler>(CurDownGo, e, static (handler, e) => handler.PointerDown(e));
    }

    void IPressHandler.PointerUp(PointerEvent e)
    {
        if (Active) UiEvents.Tell<IPressHandler>(CurDownGo, e, static (handler, e) => handler.PointerUp(e));
    }

    void IClickHandler.PointerClick(PointerEvent e)
    {
        Node? target = Target<IClickHandler>(e);
        if (PointerClickBefore?.Invoke(target, e) == false) return;
        if (Active && CurDownGo == target && !IsDraging) UiEvents.Tell<IClickHandler>(target, e, static (handler, e) => handler.PointerClick(e));
        CurDownGo = null;
        PointerClickAfter?.Invoke(target, e);
    }

    void IDragHandler.DragReady(PointerEvent e)
    {
        if (Active) UiEvents.Tell<IDragHandler>(Target<IDragHandler>(e), e, static (handler, e) => handler.DragReady(e));
    }

    void IDragHandler.DragBegin(PointerEvent e)
    {
        if (!Active || IsDraging) return;
        DragGo = Target<IDragHandler>(e);
        UiEvents.Tell<IDragHandler>(DragGo, e, static (handler, e) => handler.DragBegin(e));
    }

    void IDragHandler.Drag(PointerEvent e)
    {
        if (Active) UiEvents.Tell<IDragHandler>(DragGo, e, static (handler, e) => handler.Drag(e));
    }

    void IDragHandler.DragEnd(PointerEvent e)
    {
        if (PointerDragEndBefore?.Invoke(DragGo, e) == false) return;
        if (Active) UiEvents.Tell<IDragHandler>(DragGo, e, static (handler, e) => handler.DragEnd(e));
        PointerDragEndAfter?.Invoke(DragGo, e);
        DragGo = null;
    }

    /// <summary>Finds the node below all such overlays that handles the event. If there is no handler, returns the node under the pointer.</summary>
    Node? Target<T>(PointerEvent e) where T : class
    {
        foreach (Visual visual in Node.World.Renderer.Under(e.Place))
            if (visual.Node.Get<EventThroughView>() is null) return UiEvents.Handler<T>(visual.Node) ?? visual.Node;
        return null;
    }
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
