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

/// <summary>Gives the text of its node an outline that is three times as thick at the bottom.</summary>
public sealed class CustomOutline : BaseMaterialMeshEffects
{
    /// <summary>The width of the outline as a fraction of the text size, and its maximum in canvas units.</summary>
    const float Width = 0.0625f, MaxWidth = 6;

    public Color OutlineColor { get; set; } = Color.White;

    public void SetColor(Color color)
    {
        OutlineColor = color;
        if (Node.Get<Label>() is not { } text) return;
        float width = MathF.Min(Width, MaxWidth / text.Size);
        text.Style = text.Style with { Outline = width, Depth = width * 2 };
        Util.EnableOutLine(text, true);
        Util.SetTextOutLineColor(text, color);
    }

    public override void CheckAndSetMaterial() => SetColor(OutlineColor);

    public override void CleanMaterial()
    {
        if (Node.Get<Label>() is { } text) Util.EnableOutLine(text, false);
    }
}
