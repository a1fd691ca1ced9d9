namespace Hedgerow;

/// <summary>Shows the picture of a page that belongs to the player's language. Texts need no such thing: markup names their keys.</summary>
public sealed class LocalizationSprite : Component
{
    /// <summary>The name of the sprite without the language.</summary>
    public string LocalizationKey { get; set; } = "";

    public bool SetNativeSize { get; set; } = true;

    protected override void Enabled()
    {
        if (LocalizationKey.Length > 0 && Node.Get<Image>() is { } image && GameManager.instance.Exists())
            GameManager.instance.Localize.SetImgByLanguage(image, LocalizationKey, SetNativeSize);
    }
}
