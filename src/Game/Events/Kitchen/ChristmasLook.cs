namespace Hedgerow;

/// <summary>The Christmas look of a part of the dessert kitchen. A part without a Christmas sprite or skin is visible only at Christmas.</summary>
public sealed class ChristmasLook : Component
{
    Sprite? usual;

    public Sprite? ChristmasSprite { get; set; }

    /// <summary>The Christmas skin of a <see cref="Figure"/>.</summary>
    public string? ChristmasSkin { get; set; }

    /// <summary>Applies the kitchen's current theme to a node and everything below it.</summary>
    public static void Apply(Node node)
    {
        bool isChristmas = TimedEvents.instance.DessertKitchen.Book.Theme == EDessertActivityTheme.Christmas;
        foreach (ChristmasLook look in node.GetAll<ChristmasLook>()) look.Show(isChristmas);
    }

    void Show(bool isChristmas)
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
