namespace Hedgerow;

/// <summary>News of the garden for everybody, as the server sends it.</summary>
public sealed class AnnounceInfo
{
    public string? start_time, end_time;
    public string? title, content;
    public string? jump_button_text, jump_url, jump_button_icon;

    /// <summary>Whether the home page shows it by itself, once a day.</summary>
    public bool is_auto_popup;
    public int auto_popup_level;
    public string? id;
}
