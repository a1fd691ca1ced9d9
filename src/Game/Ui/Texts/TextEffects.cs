namespace Hedgerow;

/// <summary>Colours the letters of its node from the top to the foot.</summary>
public sealed class GradientTwoColor : Component
{
    public Color ColorTop { get; set; } = new(1, 0, 0);
    public Color ColorBottom { get; set; } = new(0, 1, 0);

    protected override void Started()
    {
        if (Node.Get<Label>() is not { } text) return;
        text.Color = Color.White;
        text.Gradient = [ColorTop, ColorBottom];
    }
}

/// <summary>Colours the letters of its node from the top over the middle to the foot.</summary>
public sealed class GradientThreeColor : Component
{
    public Color ColorTop { get; set; } = new(1, 0, 0);
    public Color ColorCenter { get; set; } = new(0, 0, 1);
    public Color ColorBottom { get; set; } = new(0, 1, 0);

    /// <summary>Whether the text's own colour shows through, or only these.</summary>
    public bool MultiplyTextColor { get; set; }

    protected override void Started()
    {
        if (Node.Get<Label>() is not { } text) return;
        if (!MultiplyTextColor) text.Color = Color.White;
        text.Gradient = [ColorTop, ColorCenter, ColorBottom];
    }
}

/// <summary>Gives the letters of its node an outline, deeper below than at the other sides.</summary>
public sealed class CustomOutline : Component
{
    /// <summary>Width for texts whose style has none, as a share of the letters.</summary>
    const float UsualWidth = 0.0625f;

    public Color OutlineColor { get; set; } = Color.White;

    public void SetColor(Color color)
    {
        OutlineColor = color;
        if (Node.Get<Label>() is not { } text) return;
        if (text.Style.Outline == 0) text.Style = text.Style with { Outline = UsualWidth };
        Util.EnableOutLine(text, true);
        Util.SetTextOutLineColor(text, color);
    }

    protected override void Started() => SetColor(OutlineColor);
}
