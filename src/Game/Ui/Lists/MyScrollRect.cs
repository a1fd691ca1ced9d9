using System.Numerics;

namespace Hedgerow;

public enum EScrollRectDirection { Horizontal, Vertical }

/// <summary>A scroll view that may stand in another one: a drag across its own direction belongs to the one around it, from its beginning to its end.</summary>
public class MyScrollRect : CustomScrollRect
{
    EScrollRectDirection _beginDragDirection;

    /// <summary>Heard for every drag that this view handles itself.</summary>
    public event Action<PointerEvent>? OnBeginDragEvent;
    public event Action<PointerEvent>? OnDragEvent;
    public event Action<PointerEvent>? OnEndDragEvent;

    MyScrollRect? _parentScrollRect => Node.Parent?.GetAbove<MyScrollRect>();

    EScrollRectDirection _direction => IsHorizontal ? EScrollRectDirection.Horizontal : EScrollRectDirection.Vertical;

    /// <summary>A press ends the swing of all that lies under it.</summary>
    public override void DragReady(PointerEvent e)
    {
        base.DragReady(e);
        _parentScrollRect?.DragReady(e);
    }

    public override void DragBegin(PointerEvent e)
    {
        Vector2 way = Vector2.Abs(e.Place - e.Start);
        _beginDragDirection = _parentScrollRect is null ? _direction : way.X > way.Y ? EScrollRectDirection.Horizontal : EScrollRectDirection.Vertical;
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

    /// <summary>The wheel turns up and down: a view that lies leaves it to the one around it.</summary>
    public override void PointerWheel(PointerEvent e)
    {
        if (_direction == EScrollRectDirection.Horizontal && _parentScrollRect is { } outer) outer.PointerWheel(e);
        else base.PointerWheel(e);
    }

    protected virtual void HandleOnDragBegin(PointerEvent e) { }

    protected virtual void HandleOnDrag(PointerEvent e) { }

    protected virtual void HandleOnDragEnd(PointerEvent e) { }

    /// <summary>Gives a drag across its own direction to the view around this one.</summary>
    bool PassOn(PointerEvent e, Action<MyScrollRect, PointerEvent> pass)
    {
        if (_beginDragDirection == _direction || _parentScrollRect is not { } outer) return false;
        pass(outer, e);
        return true;
    }
}
