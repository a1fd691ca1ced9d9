namespace Hedgerow;

/// <summary>Asks for the letters that wait and for the news.</summary>
public sealed class Proto_GetEmailReq() : ProtoReqBase<Proto_GetEmailResp>("get_email")
{
    public string language = "";
}

public sealed class Proto_GetEmailResp : ProtoResponseBase
{
    public List<EmailInfo> emails = [];
    public List<AnnounceInfo> announces = [];
}

/// <summary>A letter. Its words are keys of the game's texts where there are such, else they are shown as they stand.</summary>
public sealed class EmailInfo
{
    public const int LifeGift = 1, Letter = 2, News = 3, FirstTeam = 5;

    public string id = "";

    /// <summary>One of the four above.</summary>
    public int type;
    public string title = "", content = "";

    /// <summary>Seconds since 1970.</summary>
    public long created_at;

    /// <summary>Awards as text; empty for a letter that brings none.</summary>
    public string awards = "";

    /// <summary>Who sends a life.</summary>
    public string from_name = "";
}

/// <summary>News of the garden for everybody, as the server sends it.</summary>
public sealed class AnnounceInfo
{
    public string? title, content;

    /// <summary>Whether the home page shows it by itself, once a day.</summary>
    public bool is_auto_popup;
    public string? id;
}

/// <summary>Takes letters out of the box, with what they bring.</summary>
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
