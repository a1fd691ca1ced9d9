namespace Hedgerow;

/// <summary>How texts of others are shown: as they stand, whatever they contain, without bad words.
/// What the server itself says comes in the player's language.</summary>
public static class PlayerWords
{
    /// <summary>Shows a text of somebody else.</summary>
    public static void SetPlayerStr(this Label label, string? text)
    {
        label.HasTags = false;
        if (PlayerText.KeyOf(text) is { } key) label.SetStr(key);
        else label.SetSimpleStr(DirtyWordsManager.instance.Filter(text ?? ""));
    }

    /// <summary>The same for a text that becomes part of another one, which may have tags.</summary>
    public static string Plain(string? text) =>
        PlayerText.KeyOf(text) is { } key
            ? GameManager.instance.Localize.GetLocalizeValue(key)
            : DirtyWordsManager.instance.Filter(text ?? "").Replace('<', '‹');

    /// <summary>Takes no more text than there is room for: what goes beyond is undone.</summary>
    public static void TakeAtMost(this TextInput input, int length, Action<string>? onChanged = null)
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
