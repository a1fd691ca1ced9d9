namespace Hedgerow;

/// <summary>Requests the unopened letters and the news.</summary>
public sealed class Proto_GetEmailReq() : ProtoReqBase<Proto_GetEmailResp>("get_email")
{
    public string language = "";
}

public sealed class Proto_GetEmailResp : ProtoResponseBase
{
    public List<EmailInfo> emails = [];
    public List<AnnounceInfo> announces = [];
}

/// <summary>A letter. Title and content are localisation keys; where no such key exists, they are shown as they are.</summary>
public sealed class EmailInfo
{
    public const int LifeGift = 1, Letter = 2, News = 3, FirstTeam = 5;

    public string id = "";

    /// <summary>One of the constants above.</summary>
    public int type;
    public string title = "", content = "";

    /// <summary>Seconds since 1970.</summary>
    public long created_at;

    /// <summary>Awards in the format of <see cref="AwardText"/>; empty if there are none.</summary>
    public string awards = "";

    /// <summary>The sender of a life.</summary>
    public string from_name = "";

    /// <summary>The date on which the letter was sent, the badge of the sender's team, and the game version for which the letter was written.</summary>
    public string? send_date;
    public int badge = 1;
    public string? appversion;
}

/// <summary>An announcement to all players.</summary>
public sealed class AnnounceInfo
{
    public string? title, content;

    /// <summary>Whether the home page opens it automatically, once a day.</summary>
    public bool is_auto_popup;

    /// <summary>The level from which it should open automatically. The game ignores it.</summary>
    public int auto_popup_level;

    /// <summary>The period in which it is shown. The game shows it for as long as the server sends it.</summary>
    public string? start_time, end_time;

    /// <summary>A button that opens a web page. The game doesn't display one.</summary>
    public string? jump_button_text, jump_url, jump_button_icon;
    public string? id;
}

/// <summary>Opens letters and takes their awards.</summary>
public sealed class Proto_OpenemailReq() : ProtoReqBase<Proto_OpenemailResp>("open_email")
{
    public List<OpenEmailInfo> open_list = [];
}

public sealed class OpenEmailInfo
{
    public string? id;
}

public sealed class Proto_OpenemailResp : ProtoResponseBase
{
    public List<AwardInfo> award_list = [];
}
