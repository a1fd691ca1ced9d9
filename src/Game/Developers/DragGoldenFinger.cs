using System.Numerics;

namespace Hedgerow;

/// <summary>Lets a floating button be dragged. Let go, it glides to the nearer side of the screen.</summary>
public sealed class DragGoldenFinger : Component, IDragHandler
{
    /// <summary>Share of the way that it glides in a step.</summary>
    const float Pace = 0.5f;

    /// <summary>From the pointer to the button.</summary>
    Vector2 grip;
    bool isDragged;

    /// <summary>Where it would rest now.</summary>
    Vector2 Rest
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
        if (!isDragged) Node.Position = Vector2.Lerp(Node.Position, Rest, Pace);
    }
}
