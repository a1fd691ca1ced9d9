/*
 * Turns a press or drag on the track into a value through Follow, and places the optional knob at
 * that value in Show.
 */
using System.Numerics;

namespace Engine;

/// <summary>A value from 0 to 1 that is dragged along a track.</summary>
public sealed class Slider : ProgressBar, IPressHandler, IDragHandler
{
    public bool IsInteractable { get; set; } = true;

    /// <summary>The part that stands at the value.</summary>
    public Node? Knob
    {
        get;
        set
        {
            field = value;
            // A knob assigned late moves to the current value at once.
            Show();
        }
    }

    protected override void Created() => Node.GetOrAdd<HitArea>();

    protected override void Show()
    {
        base.Show();
        if (Knob is null) return;
        Box box = Knob.AddBox();
        var anchor = new Vector2(Value, 0.5f);
        (box.AnchorMin, box.AnchorMax) = (anchor, anchor);
    }

    void IPressHandler.PointerDown(PointerEvent e) => Follow(e);

    void IPressHandler.PointerUp(PointerEvent e) { }

    void IDragHandler.DragBegin(PointerEvent e) { }

    void IDragHandler.Drag(PointerEvent e) => Follow(e);

    void IDragHandler.DragEnd(PointerEvent e) { }

    void Follow(PointerEvent e)
    {
        // The width check also prevents a division by zero below.
        if (!IsInteractable || Node.Box is not { } box || box.Width <= 0) return;
        // With a box from -2 to 2, a pointer at local X 1 gives (1 + 2) / 4 = 0.75. Beyond the
        // ends, the result lies outside 0 to 1.
        Value = (Node.ToLocal(e.Place).X - box.Min.X) / box.Width;
    }
}
