namespace Hedgerow;

/// <summary>What a part of the dessert kitchen's pages turns into for Christmas. One that names neither a picture nor a skin is there only then.</summary>
public sealed class ChristmasLook : Component
{
    public Sprite? ChristmasSprite { get; set; }

    /// <summary>For figures.</summary>
    public string? ChristmasSkin { get; set; }

    /// <summary>Dresses a page if the kitchen is.</summary>
    public static void Apply(Node page)
    {
        if (TimedEvents.instance.DessertKitchen.Book.Theme != EDessertActivityTheme.Christmas) return;
        foreach (ChristmasLook look in page.GetAll<ChristmasLook>())
        {
            if (look.ChristmasSprite is { } sprite) look.Node.Get<Image>()!.Sprite = sprite;
            else if (look.ChristmasSkin is { } skin) look.Node.Get<Figure>()!.Skin = skin;
            else look.Node.IsActive = true;
        }
    }
}
