using System.Numerics;

namespace Hedgerow;

/// <summary>Reports all pointer and selection events to its callbacks.
/// Forwards the pointer events to the node below, and to the scroll view around that node.</summary>
public sealed class EventTriggerHandler : Component, IPressHandler, IClickHandler, IDragHandler, IDropHandler, IWheelHandler, IHoverHandler, ISelectHandler
{
    /// <summary>The scroll view under the current press. A drag goes only to it.</summary>
    ScrollView? dragScrollRect;
    bool isDragging;

    /// <summary>The node below that has received the current press.</summary>
    Node? pressed;

    /// <summary>The button below that the pointer has entered.</summary>
    IHoverHandler? hovered;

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
    public Action<PointerEvent>? HandleOnDrop { get; set; }
    public Action<PointerEvent>? HandleOnScroll { get; set; }
    public Action? HandleOnSelect { get; set; }
    public Action? HandleOnDeselect { get; set; }
    public Action? HandleOnUpdateSelected { get; set; }

    /// <summary>Called for an arrow key while it is selected, with the direction.</summary>
    public Action<Vector2>? HandleOnMove { get; set; }
    public Action? HandleOnSubmit { get; set; }
    public Action? HandleOnCancel { get; set; }

    protected override void Created() => Node.GetOrAdd<HitArea>();

    void IHoverHandler.PointerEnter()
    {
        HandleOnPointerEnter?.Invoke();
        hovered = UiEvents.Handler<IHoverHandler>(NodeBelow(Node.World.Input.Pointer))?.Get<IHoverHandler>();
        hovered?.PointerEnter();
    }

    void IHoverHandler.PointerLeave()
    {
        HandleOnPointerExit?.Invoke();
        Unhover();
    }

    void IPressHandler.PointerDown(PointerEvent e)
    {
        HandleOnPointerDown?.Invoke(e);
        dragScrollRect = NodeBelow(e.Place)?.GetAbove<ScrollView>();
        pressed = Forward<IPressHandler>(e, static (handler, e) => handler.PointerDown(e));
    }

    void IPressHandler.PointerUp(PointerEvent e)
    {
        HandleOnPointerUp?.Invoke(e);
        // A node that has received a press always receives its end, even if the pointer has left it.
        UiEvents.Notify<IPressHandler>(pressed, e, static (handler, e) => handler.PointerUp(e));
        pressed = null;
    }

    void IClickHandler.PointerClick(PointerEvent e)
    {
        HandleOnPointerClick?.Invoke(e);
        HandleOnScreenClick?.Invoke(e);
        Forward<IClickHandler>(e, static (handler, e) => handler.PointerClick(e));
    }

    void IWheelHandler.PointerWheel(PointerEvent e)
    {
        HandleOnScroll?.Invoke(e);
        Forward<IWheelHandler>(e, static (handler, e) => handler.PointerWheel(e));
    }

    void IDragHandler.DragReady(PointerEvent e)
    {
        HandleOnInitializePotentialDrag?.Invoke(e);
        Forward<IDragHandler>(e, static (handler, e) => handler.DragReady(e));
    }

    void IDragHandler.DragBegin(PointerEvent e)
    {
        HandleOnBeginDrag?.Invoke(e);
        isDragging = dragScrollRect.Exists();
        if (isDragging)
        {
            // The press has become a drag of the scroll view, so the button below must not stay pressed.
            UiEvents.Notify<IPressHandler>(pressed, e, static (handler, e) => handler.PointerUp(e));
            pressed = null;
            Unhover();
        }
        Forward<IDragHandler>(e, static (handler, e) => handler.DragBegin(e));
    }

    void IDragHandler.Drag(PointerEvent e)
    {
        HandleOnDrag?.Invoke(e);
        Forward<IDragHandler>(e, static (handler, e) => handler.Drag(e));
    }

    void IDragHandler.DragEnd(PointerEvent e)
    {
        HandleOnEndDrag?.Invoke(e);
        Forward<IDragHandler>(e, static (handler, e) => handler.DragEnd(e));
        isDragging = false;
    }

    void IDropHandler.Drop(PointerEvent e)
    {
        HandleOnDrop?.Invoke(e);
        Forward<IDropHandler>(e, static (handler, e) => handler.Drop(e));
    }

    void ISelectHandler.Select() => HandleOnSelect?.Invoke();

    void ISelectHandler.Deselect() => HandleOnDeselect?.Invoke();

    void ISelectHandler.UpdateSelected() => HandleOnUpdateSelected?.Invoke();

    void ISelectHandler.Move(Vector2 direction) => HandleOnMove?.Invoke(direction);

    void ISelectHandler.Submit() => HandleOnSubmit?.Invoke();

    void ISelectHandler.Cancel() => HandleOnCancel?.Invoke();

    void Unhover()
    {
        hovered?.PointerLeave();
        hovered = null;
    }

    Node? NodeBelow(Vector2 place) => Node.World.Renderer.Under(place).FirstOrDefault(visual => visual.Node != Node)?.Node;

    /// <summary>Forwards an event once to the node below and once to the scroll view around it. Returns the node that has handled it.
    /// Drags that started in a scroll view only go to that view.</summary>
    Node? Forward<T>(PointerEvent e, Action<T, PointerEvent> call) where T : class
    {
        if (isDragging)
        {
            if (dragScrollRect.Exists()) UiEvents.Notify(dragScrollRect.Node, e, call);
            return null;
        }
        if (NodeBelow(e.Place) is not { } below) return null;
        Node? receiver = UiEvents.Send(below, e, call);
        if (below.GetAbove<ScrollView>() is { } list && list.Node != receiver) UiEvents.Notify(list.Node, e, call);
        return receiver;
    }
}
