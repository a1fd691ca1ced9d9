namespace Hedgerow;

/// <summary>Reports all pointer events to its callbacks and forwards them to the node below, and to the button or scroll view around that node.</summary>
public sealed class EventTriggerHandler : Component, IPressHandler, IClickHandler, IDragHandler, IWheelHandler, IHoverHandler
{
    ScrollView? dragScrollRect;
    bool isDragging;

    public Action? HandleOnPointerEnter { get; set; }
    public Action? HandleOnPointerExit { get; set; }
    public Action<PointerEvent>? HandleOnPointerDown { get; set; }
    public Action<PointerEvent>? HandleOnPointerUp { get; set; }
    public Action<PointerEvent>? HandleOnPointerClick { get; set; }
    public Action<PointerEvent>? HandleOnScreenClick { get; set; }
    public Action<PointerEvent>? HandleOnInitializePotentialDrag { get; set; }
    public Action<PointerEvent>? HandleOnBeginDrag { get; set; }
    public Action<PointerEvent>? HandleOnDrag { get; set; }
    public Action<PointerEvent>? HandleOnEndDrag { get; set; }
    public Action<PointerEvent>? HandleOnScroll { get; set; }

    protected override void Created() => Node.GetOrAdd<HitArea>();

    void IHoverHandler.PointerEnter() => HandleOnPointerEnter?.Invoke();

    void IHoverHandler.PointerLeave() => HandleOnPointerExit?.Invoke();

    void IPressHandler.PointerDown(PointerEvent e)
    {
        // Forget the scroll view of the previous press.
        dragScrollRect = null;
        HandleOnPointerDown?.Invoke(e);
        Pass<IPressHandler>(e, static (handler, e) => handler.PointerDown(e));
    }

    void IPressHandler.PointerUp(PointerEvent e)
    {
        HandleOnPointerUp?.Invoke(e);
        Pass<IPressHandler>(e, static (handler, e) => handler.PointerUp(e));
    }

    void IClickHandler.PointerClick(PointerEvent e)
    {
        HandleOnPointerClick?.Invoke(e);
        HandleOnScreenClick?.Invoke(e);
        Pass<IClickHandler>(e, static (handler, e) => handler.PointerClick(e));
    }

    void IWheelHandler.PointerWheel(PointerEvent e)
    {
        HandleOnScroll?.Invoke(e);
        Pass<IWheelHandler>(e, static (handler, e) => handler.PointerWheel(e));
    }

    void IDragHandler.DragReady(PointerEvent e)
    {
        HandleOnInitializePotentialDrag?.Invoke(e);
        Pass<IDragHandler>(e, static (handler, e) => handler.DragReady(e));
    }

    void IDragHandler.DragBegin(PointerEvent e)
    {
        HandleOnBeginDrag?.Invoke(e);
        isDragging = dragScrollRect is not null;
        Pass<IDragHandler>(e, static (handler, e) => handler.DragBegin(e));
    }

    void IDragHandler.Drag(PointerEvent e)
    {
        HandleOnDrag?.Invoke(e);
        Pass<IDragHandler>(e, static (handler, e) => handler.Drag(e));
    }

    void IDragHandler.DragEnd(PointerEvent e)
    {
        HandleOnEndDrag?.Invoke(e);
        Pass<IDragHandler>(e, static (handler, e) => handler.DragEnd(e));
        (dragScrollRect, isDragging) = (null, false);
    }

    /// <summary>Forwards an event to the node below and to the scroll view around it. Drags that started in a scroll view only go to that view.</summary>
    void Pass<T>(PointerEvent e, Action<T, PointerEvent> call) where T : class
    {
        if (dragScrollRect.Exists()) UiEvents.Tell(dragScrollRect.Node, e, call);
        if (isDragging || Node.World.Renderer.Under(e.Place).FirstOrDefault(visual => visual.Node != Node) is not { } below) return;
        Node? receiver = UiEvents.Send(below.Node, e, call);
        if (dragScrollRect is not null) return;
        dragScrollRect = below.Node.GetAbove<ScrollView>();
        if (dragScrollRect is not null && dragScrollRect.Node != receiver) UiEvents.Tell(dragScrollRect.Node, e, call);
    }
}
