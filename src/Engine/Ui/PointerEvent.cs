using System.Numerics;

namespace Engine;

/// <summary>Where the pointer is and how it came there. The same object serves every call: read it, don't keep it.</summary>
public sealed class PointerEvent
{
    /// <summary>Its place in the world.</summary>
    public Vector2 Place { get; internal set; }

    /// <summary>Its place in the window, in pixels from the upper left.</summary>
    public Vector2 Pixel { get; internal set; }

    /// <summary>How far it moved in the world since the last call.</summary>
    public Vector2 Move { get; internal set; }

    /// <summary>How far it moved in pixels since the last call.</summary>
    public Vector2 PixelMove { get; internal set; }

    /// <summary>Where the press began in the world.</summary>
    public Vector2 Start { get; internal set; }

    /// <summary>Where the press began in the window.</summary>
    public Vector2 StartPixel { get; internal set; }

    /// <summary>Steps of the wheel, positive away from the player.</summary>
    public float Wheel { get; internal set; }

    /// <summary>The nearest thing under the pointer when the press began, or none.</summary>
    public Node? Target { get; internal set; }

    /// <summary>Whether the press ended without counting: it became a drag, or input was switched off.</summary>
    public bool IsCancelled { get; internal set; }
}

/// <summary>A component that answers when it is pressed and let go.</summary>
public interface IPressHandler
{
    void PointerDown(PointerEvent e);
    void PointerUp(PointerEvent e);
}

/// <summary>A component that answers to a press and a release on the same thing.</summary>
public interface IClickHandler
{
    void PointerClick(PointerEvent e);
}

/// <summary>A component that follows the pointer while it is held.</summary>
public interface IDragHandler
{
    /// <summary>A press began that may become a drag.</summary>
    void DragReady(PointerEvent e) { }
    void DragBegin(PointerEvent e);
    void Drag(PointerEvent e);
    void DragEnd(PointerEvent e);
}

/// <summary>A component that answers to the wheel.</summary>
public interface IWheelHandler
{
    void PointerWheel(PointerEvent e);
}

/// <summary>A component that answers when a pointer without a press comes and goes.</summary>
public interface IHoverHandler
{
    void PointerEnter();
    void PointerLeave();
}

/// <summary>An invisible area that catches presses in the rectangle of its node.</summary>
public sealed class HitArea : Visual
{
    public HitArea() => CatchesPointer = true;

    /// <summary>A button that gives way under the pointer is still hit where it stands at rest: its edges are pressed like its middle.</summary>
    public override bool IsHit(Vector2 local) => base.IsHit(Node.Pose is { } pose ? local * pose.Press + new Vector2(0, pose.Sink) : local);

    protected internal override void Draw(Batch batch) { }
}
