namespace Hedgerow;

/// <summary>Gives the text of its node a gradient from top to bottom.</summary>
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

/// <summary>Gives the text of its node a gradient from top to bottom, with a third colour in the middle.</summary>
public sealed class GradientThreeColor : Component
{
    public Color ColorTop { get; set; } = new(1, 0, 0);
    public Color ColorCenter { get; set; } = new(0, 0, 1);
    public Color ColorBottom { get; set; } = new(0, 1, 0);

    /// <summary>Whether the gradient is multiplied by the text's own colour.</summary>
    public bool MultiplyTextColor { get; set; }

    protected override void Started()
    {
        if (Node.Get<Label>() is not { } text) return;
        if (!MultiplyTextColor) text.Color = Color.White;
        text.Gradient = [ColorTop, ColorCenter, ColorBottom];
    }
}

/// <summary>Gives the text of its node an outline that is thicker at the bottom.</summary>
public sealed class CustomOutline : Component
{
    /// <summary>Outline width for texts whose style has none, as a fraction of the text size.</summary>
    const float DefaultWidth = 0.0625f;

    public Color OutlineColor { get; set; } = Color.White;

    public void SetColor(Color color)
    {
        OutlineColor = color;
        if (Node.Get<Label>() is not { } text) return;
        if (text.Style.Outline == 0) text.Style = text.Style with { Outline = DefaultWidth };
        Util.EnableOutLine(text, true);
        Util.SetTextOutLineColor(text, color);
    }

    protected override void Started() => SetColor(OutlineColor);
}
