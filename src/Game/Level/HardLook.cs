namespace Hedgerow;

/// <summary>How a picture or a text looks on the page of a hard level, or that it is there on hard levels only:
/// a template says <c>with="HardLook"</c> and <c>hardSprite</c> or <c>hardStyle</c>.</summary>
public sealed class HardLook : Component
{
    public Sprite? HardSprite { get; set; }

    public TextStyle? HardStyle { get; set; }

    /// <summary>For what is hidden everywhere else.</summary>
    public bool ShowsWhenHard { get; set; }

    /// <summary>Dresses a page for a hard level.</summary>
    public static void Apply(Node page)
    {
        foreach (HardLook look in page.GetAll<HardLook>())
        {
            if (look.HardSprite is { } sprite && look.Node.Get<SpriteVisual>() is { } picture) picture.Sprite = sprite;
            if (look.HardStyle is { } style && look.Node.Get<Label>() is { } text) text.Style = style;
            if (look.ShowsWhenHard) look.Node.IsActive = true;
        }
    }
}
