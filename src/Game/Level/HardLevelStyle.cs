namespace Hedgerow;

/// <summary>Changes a picture or a text on the page of a hard level, or shows a node on hard levels only. Templates add it as
/// <c>with="HardLevelStyle"</c>, with <c>hardSprite</c> or <c>hardStyle</c>.</summary>
public sealed class HardLevelStyle : Component
{
    public Sprite? HardSprite { get; set; }

    public TextStyle? HardStyle { get; set; }

    /// <summary>Whether the node is hidden on all other levels.</summary>
    public bool ShowsWhenHard { get; set; }

    /// <summary>Applies the look of hard levels to a page.</summary>
    public static void Apply(Node page)
    {
        foreach (HardLevelStyle look in page.GetAll<HardLevelStyle>())
        {
            if (look.HardSprite is { } sprite && look.Node.Get<SpriteVisual>() is { } picture) picture.Sprite = sprite;
            if (look.HardStyle is { } style && look.Node.Get<Label>() is { } text) text.Style = style;
            if (look.ShowsWhenHard) look.Node.IsActive = true;
        }
    }
}
