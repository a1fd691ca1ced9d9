using System.Numerics;

namespace Engine;

/// <summary>Shows a value from 0 to 1 as a bar that fills up.</summary>
public sealed class ProgressBar : Component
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

    /// <summary>The node that grows with the value: an image that fills up, or any rectangle, which gets wider.</summary>
    public Node? Fill
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>Animates the value over some seconds.</summary>
    public Tween GlideTo(float target, float seconds)
    {
        glide?.Kill();
        return glide = Tween.Value(Node, value, target, seconds, now => Value = now);
    }

    void Show()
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
