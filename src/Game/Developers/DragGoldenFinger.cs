using System.Numerics;

namespace Hedgerow;

/// <summary>Makes a floating button draggable. When released, it slides to the nearer side of the screen.</summary>
public sealed class DragGoldenFinger : Component, IDragHandler
{
    /// <summary>The share of the remaining distance that the button slides in each step.</summary>
    const float SlideShare = 0.5f;

    /// <summary>The offset from the pointer to the button.</summary>
    Vector2 grip;
    bool isDragged;

    /// <summary>The position at the side of the screen that the button slides to.</summary>
    Vector2 RestPosition
    {
        get
        {
            Vector2 room = Vector2.Max(Node.Parent!.Box!.Size - Node.Box!.Size, Vector2.Zero) / 2;
            return new Vector2(Node.Position.X <= 0 ? -room.X : room.X, Math.Clamp(Node.Position.Y, -room.Y, room.Y));
        }
    }

    void IDragHandler.DragBegin(PointerEvent e)
    {
        isDragged = true;
        grip = Node.Position - Node.Parent!.ToLocal(e.Start);
    }

    void IDragHandler.Drag(PointerEvent e) => Node.Position = Node.Parent!.ToLocal(e.Place) + grip;

    void IDragHandler.DragEnd(PointerEvent e) => isDragged = false;

    protected override void Update()
    {
        if (!isDragged) Node.Position = Vector2.Lerp(Node.Position, RestPosition, SlideShare);
    }
}
