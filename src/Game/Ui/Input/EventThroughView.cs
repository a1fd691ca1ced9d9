using System.Numerics;

namespace Hedgerow;

/// <summary>May stop an event that is on its way to a node by answering false.</summary>
public delegate bool ThroughEvent(Node? target, PointerEvent eventData);

/// <summary>Lies over other things and hands what it catches to the first below that is no such layer. Who got the press gets its end too.</summary>
public sealed class EventThroughView : Component, IPressHandler, IClickHandler, IDragHandler
{
    /// <summary>Whether anything is handed on. One that is off keeps all.</summary>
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

    /// <summary>Who answers to an event below all such layers; the thing itself where nobody does.</summary>
    Node? Target<T>(PointerEvent e) where T : class
    {
        foreach (Visual visual in Node.World.Renderer.Under(e.Place))
            if (visual.Node.Get<EventThroughView>() is null) return UiEvents.Handler<T>(visual.Node) ?? visual.Node;
        return null;
    }
}

/// <summary>A mask with holes: presses in a hole reach what lies below, all others end here.</summary>
public sealed class EventDispatch : Component, IPressHandler, IClickHandler
{
    /// <summary>The rectangles of all active nodes below this are the holes.</summary>
    public Node? StencilNode { get; set; }

    /// <summary>Whether a place in the world lies in a hole.</summary>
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
