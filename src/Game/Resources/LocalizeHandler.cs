namespace Hedgerow;

/// <summary>Shows texts in the player's language.</summary>
public class LocalizeHandler : Component
{
    /// <summary>Shows the words of a key with values put in, or a plain text where there is no key.</summary>
    public virtual void LoadLanguage(Label text, string key, string value, params object?[] args) =>
        text.Text = key.Length > 0 ? GetLocalizeValue(key, args) : value;

    public virtual string GetLocalizeValue(string key, params object?[] args) => GString.Format(Node.World.Assets.FindText(key) ?? key, args);

    public virtual void LogOut() { }
}
