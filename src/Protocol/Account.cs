namespace Hedgerow;

/// <summary>Asks where all other requests go, and who it is that will answer them.</summary>
public sealed class Proto_GetRouterReq() : ProtoReqBase<Proto_GetRouterResp>("get_router")
{
    public const int LongestQuestion = 100;

    /// <summary>A text that nobody has seen before. The server signs it.</summary>
    public string? question;
}

public sealed class Proto_GetRouterResp : ProtoResponseBase
{
    public List<RouterData> router_list = [];

    /// <summary>The server's name, and its signature below the question.</summary>
    public string? server, proof;

    /// <summary>The addresses by the names of the requests.</summary>
    public Dictionary<string, string> GetProtoId2UrlDic()
    {
        var addresses = new Dictionary<string, string>();
        foreach (RouterData entry in router_list) addresses[entry.key] = entry.url;
        return addresses;
    }
}

public sealed record RouterData(string key = "", string url = "");

/// <summary>Signs in, and shows the player's progress.</summary>
public sealed class Proto_LoginReq() : ProtoReqBase<Proto_LoginResp>("login")
{
    /// <summary>The player's record as it is saved.</summary>
    public string? archive;

    /// <summary>The id under which this server knew the machine when that was called the same everywhere.</summary>
    public string? former_device_id;
}

public sealed class Proto_LoginResp : ProtoResponseBase
{
    /// <summary>The status of a server that wants the player's data deleted on this machine.</summary>
    public const int DeleteArchive = 500;

    public string? user_id;

    /// <summary>The server's copy of the player's record; empty for none.</summary>
    public string? archive;

    /// <summary>The machine that the player used last.</summary>
    public string? openudid;

    /// <summary>A new token for the account that the player is signed in with.</summary>
    public string? social_token;

    /// <summary>What the player has bought, as flags.</summary>
    public int user_tag;

    /// <summary>Letters from before this time name their awards in the old way.</summary>
    public long first_ge_av_2;
    public int shop_max_level;

    /// <summary>Identifiers of all that the player has bought, and what it cost.</summary>
    public List<string> paid_list = [];
    public float total_paid;
}

/// <summary>Tells which of two players goes on here.</summary>
public sealed class Proto_ResolveConflictReq() : ProtoReqBase<ProtoResponseBase>("fix_archive_conflict")
{
    public string? select_user_id;
}

/// <summary>Gives the server the newest copy of the player's record.</summary>
public sealed class Proto_UploadArchiveReq() : ProtoReqBase<ProtoResponseBase>("upload_archive")
{
    public string? archive;
}

/// <summary>Tells how the player is called and looks.</summary>
public sealed class Proto_UpdateUserInfoReq() : ProtoReqBase<ProtoResponseBase>("update_user_info")
{
    public string? name, avatar;
}

public sealed class Proto_ServerTimeReq() : ProtoReqBase<Proto_ServerTimeResp>("get_server_timestamp");

public sealed class Proto_ServerTimeResp : ProtoResponseBase
{
    /// <summary>Milliseconds since 1970.</summary>
    public long server_timestamp;
}

/// <summary>Asks whether this build is still good enough.</summary>
public sealed class Proto_UpdateABReq() : ProtoReqBase<Proto_UpdateABResp>("hot_update_check");

public sealed class Proto_UpdateABResp : ProtoResponseBase
{
    public bool is_force_update;
}
