namespace Hedgerow;

/// <summary>What a part of the dessert kitchen turns into for Christmas. One that names neither a picture nor a skin is there only then.</summary>
public sealed class ChristmasLook : Component
{
    Sprite? usual;

    public Sprite? ChristmasSprite { get; set; }

    /// <summary>For figures.</summary>
    public string? ChristmasSkin { get; set; }

    /// <summary>Dresses all below a node as the kitchen is dressed now.</summary>
    public static void Apply(Node node)
    {
        bool isChristmas = TimedEvents.instance.DessertKitchen.Book.Theme == EDessertActivityTheme.Christmas;
        foreach (ChristmasLook look in node.GetAll<ChristmasLook>()) look.Dress(isChristmas);
    }

    void Dress(bool isChristmas)
    {
        if (ChristmasSprite is { } sprite)
        {
            Image picture = Node.Get<Image>()!;
            usual ??= picture.Sprite;
            picture.Sprite = isChristmas ? sprite : usual;
        }
        else if (ChristmasSkin is { } skin) Node.Get<Figure>()!.Skin = isChristmas ? skin : null;
        else Node.IsActive = isChristmas;
    }
}
