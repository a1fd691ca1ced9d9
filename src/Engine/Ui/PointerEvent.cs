using System.Numerics;

namespace Engine;

/// <summary>The position and movement of the pointer. The same object is reused for every call, so don't store it.</summary>
public sealed class PointerEvent
{
    /// <summary>The position in the world.</summary>
    public Vector2 Place { get; internal set; }

    /// <summary>The position in the window, in pixels from the upper left.</summary>
    public Vector2 Pixel { get; internal set; }

    /// <summary>The movement in the world since the last call.</summary>
    public Vector2 Move { get; internal set; }

    /// <summary>The movement in pixels since the last call.</summary>
    public Vector2 PixelMove { get; internal set; }

    /// <summary>The position in the world where the press started.</summary>
    public Vector2 Start { get; internal set; }

    /// <summary>The position in the window where the press started.</summary>
    public Vector2 StartPixel { get; internal set; }

    /// <summary>The steps of the mouse wheel, positive if it is turned away from the player.</summary>
    public float Wheel { get; internal set; }

    /// <summary>The frontmost node under the pointer when the press started, if any.</summary>
    public Node? Target { get; internal set; }

    /// <summary>Whether the press was cancelled, because it became a drag or because input was disabled.</summary>
    public bool IsCancelled { get; internal set; }
}

/// <summary>A component that handles presses and releases.</summary>
public interface IPressHandler
{
    void PointerDown(PointerEvent e);
    void PointerUp(PointerEvent e);
}

/// <summary>A component that handles clicks: a press and a release on the same node.</summary>
public interface IClickHandler
{
    void PointerClick(PointerEvent e);
}

/// <summary>A component that handles drags.</summary>
public interface IDragHandler
{
    /// <summary>Called at the start of a press that may become a drag.</summary>
    void DragReady(PointerEvent e) { }
    void DragBegin(PointerEvent e);
    void Drag(PointerEvent e);
    void DragEnd(PointerEvent e);
}

/// <summary>A component that is notified when something dragged is dropped on it.</summary>
public interface IDropHandler
{
    void Drop(PointerEvent e);
}

/// <summary>A component that is selected by a press, until the next press elsewhere, and receives keys meanwhile.</summary>
public interface ISelectHandler
{
    void Select();
    void Deselect();

    /// <summary>Called in each step while it is selected.</summary>
    void UpdateSelected();

    /// <summary>Called for an arrow key, with its direction.</summary>
    void Move(Vector2 direction);

    /// <summary>Called for Enter.</summary>
    void Submit();

    /// <summary>Called for Escape.</summary>
    void Cancel();
}

/// <summary>A component that handles the mouse wheel.</summary>
public interface IWheelHandler
{
    void PointerWheel(PointerEvent e);
}

/// <summary>A component that is notified when the pointer enters and leaves it without a press.</summary>
public interface IHoverHandler
{
    void PointerEnter();
    void PointerLeave();
}

/// <summary>An invisible area that catches presses in the rectangle of its node.</summary>
public sealed class HitArea : Visual
{
    public HitArea() => CatchesPointer = true;

    /// <summary>Tests against the rectangle of the released button. Otherwise a button that shrinks when pressed would lose presses near its edges.</summary>
    public override bool IsHit(Vector2 local) => base.IsHit(Node.Pose is { } pose ? local * pose.Press + new Vector2(0, pose.Sink) : local);

    protected internal override void Draw(Batch batch) { }
}
