using System.Numerics;

namespace Hedgerow;

public enum EScrollRectDirection { Horizontal, Vertical }

public delegate void ScrollDragEvent(PointerEvent e);

/// <summary>A scroll view that can be nested in another one. The outer view handles all drags across this view's scroll direction.</summary>
public class MyScrollRect : CustomScrollRect
{
    EScrollRectDirection _beginDragDirection;

    /// <summary>Space before the first row of a list. Rows scroll through it, for example below leaves that hang over the list.</summary>
    public float SpaceBefore { get; set; }

    /// <summary>Raised only for drags that this view handles itself.</summary>
    public event ScrollDragEvent? OnBeginDragEvent;
    public event ScrollDragEvent? OnDragEvent;
    public event ScrollDragEvent? OnEndDragEvent;

    MyScrollRect? _parentScrollRect => Node.Parent?.GetAbove<MyScrollRect>();

    EScrollRectDirection _direction => IsHorizontal ? EScrollRectDirection.Horizontal : EScrollRectDirection.Vertical;

    /// <summary>A press stops the movement of this view and of all views around it.</summary>
    public override void DragReady(PointerEvent e)
    {
        base.DragReady(e);
        _parentScrollRect?.DragReady(e);
    }

    public override void DragBegin(PointerEvent e)
    {
        Vector2 moved = Vector2.Abs(e.Place - e.Start);
        _beginDragDirection = _parentScrollRect is null ? _direction : moved.X > moved.Y ? EScrollRectDirection.Horizontal : EScrollRectDirection.Vertical;
        if (PassOn(e, static (outer, e) => outer.DragBegin(e))) return;
        base.DragBegin(e);
        OnBeginDragEvent?.Invoke(e);
        HandleOnDragBegin(e);
    }

    public override void Drag(PointerEvent e)
    {
        if (PassOn(e, static (outer, e) => outer.Drag(e))) return;
        base.Drag(e);
        OnDragEvent?.Invoke(e);
        HandleOnDrag(e);
    }

    public override void DragEnd(PointerEvent e)
    {
        if (PassOn(e, static (outer, e) => outer.DragEnd(e))) return;
        base.DragEnd(e);
        OnEndDragEvent?.Invoke(e);
        HandleOnDragEnd(e);
    }

    /// <summary>The mouse wheel scrolls vertically, so a horizontal view forwards it to the outer view.</summary>
    public override void PointerWheel(PointerEvent e)
    {
        if (_direction == EScrollRectDirection.Horizontal && _parentScrollRect is { } outer) outer.PointerWheel(e);
        else base.PointerWheel(e);
    }

    protected virtual void HandleOnDragBegin(PointerEvent e) { }

    protected virtual void HandleOnDrag(PointerEvent e) { }

    protected virtual void HandleOnDragEnd(PointerEvent e) { }

    /// <summary>Forwards a drag across this view's scroll direction to the outer view. Returns false if this view has to handle the drag itself.</summary>
    bool PassOn(PointerEvent e, Action<MyScrollRect, PointerEvent> pass)
    {
        if (_beginDragDirection == _direction || _parentScrollRect is not { } outer) return false;
        pass(outer, e);
        return true;
    }
}
