using System.Numerics;

namespace Engine;

/// <summary>Shows a value from 0 to 1 as a filled part of itself.</summary>
public class ProgressBar : Component
{
    float value;
    Tween? glide;

    /// <summary>Called with the new value when it changes.</summary>
    public Action<float>? Changed { get; set; }

    public float Value
    {
        get => value;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (value == this.value) return;
            this.value = value;
            Show();
            Changed?.Invoke(value);
        }
    }

    /// <summary>The part that grows with the value: a picture that fills up, or any rectangle, which gets wider.</summary>
    public Node? Fill
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>Runs to a value over some seconds.</summary>
    public Tween GlideTo(float target, float seconds)
    {
        glide?.Kill();
        return glide = Tween.Value(Node, value, target, seconds, now => Value = now);
    }

    protected virtual void Show()
    {
        if (Fill is null) return;
        if (Fill.Get<Image>() is { Fit: ImageFit.FillRight or ImageFit.FillUp or ImageFit.FillRound } image)
        {
            image.Amount = value;
            return;
        }
        Box box = Fill.AddBox();
        box.AnchorMax = new Vector2(box.AnchorMin.X + (1 - box.AnchorMin.X) * value, box.AnchorMax.Y);
    }
}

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
        if (!IsInteractable || Node.Box is not { } box || box.Width <= 0) return;
        Value = (Node.ToLocal(e.Place).X - box.Min.X) / box.Width;
    }
}
