namespace Hedgerow;

/// <summary>Shows an image of a page in the player's language. Not needed for texts, because markup contains their keys.</summary>
public sealed class LocalizationSprite : Component
{
    /// <summary>The name of the sprite without the language suffix.</summary>
    public string LocalizationKey { get; set; } = "";

    public bool SetNativeSize { get; set; } = true;

    protected override void Enabled()
    {
        if (LocalizationKey.Length > 0 && Node.Get<Image>() is { } image && GameManager.instance.Exists())
            GameManager.instance.Localize.SetImgByLanguage(image, LocalizationKey, SetNativeSize);
    }
}
