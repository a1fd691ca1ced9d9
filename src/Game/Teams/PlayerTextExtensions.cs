namespace Hedgerow;

/// <summary>Shows texts written by other players: literally, without interpreting markup, and without forbidden words.
/// Texts from the server itself are shown in the player's language.</summary>
public static class PlayerTextExtensions
{
    /// <summary>Shows a text written by another player.</summary>
    public static void SetPlayerStr(this Label label, string? text)
    {
        label.HasTags = false;
        if (PlayerText.LocalisationKeyOf(text) is { } key) label.SetStr(key);
        else label.SetSimpleStr(DirtyWordsManager.instance.Filter(text ?? ""));
    }

    /// <summary>Prepares a text written by another player for insertion into a text with markup.</summary>
    public static string Plain(string? text) =>
        PlayerText.LocalisationKeyOf(text) is { } key
            ? GameManager.instance.Localize.GetLocalizeValue(key)
            : DirtyWordsManager.instance.Filter(text ?? "").Replace('<', '‹');

    /// <summary>Limits the length of an input. Changes that exceed it are undone.</summary>
    public static void LimitLength(this TextInput input, int length, Action<string>? onChanged = null)
    {
        string accepted = input.Text;
        input.Changed = text =>
        {
            if (PlayerText.Length(text) > length)
            {
                input.Text = accepted;
                return;
            }
            accepted = text;
            onChanged?.Invoke(text);
        };
    }
}
