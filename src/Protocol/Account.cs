namespace Hedgerow;

/// <summary>Requests the URLs of all other requests, and proof of which server is answering.</summary>
public sealed class Proto_GetRouterReq() : ProtoReqBase<Proto_GetRouterResp>(PROTO_ID_ROUTER)
{
    public const string PROTO_ID_ROUTER = "get_router";
    public const int MaxQuestionLength = 100;

    /// <summary>A new random text, which the server signs to prove its identity.</summary>
    public string? question;
}

public sealed class Proto_GetRouterResp : ProtoResponseBase
{
    public List<RouterData> router_list = [];

    /// <summary>The server's name, which is its public key, and its signature of the question.</summary>
    public string? server, proof;

    /// <summary>The URLs by request name.</summary>
    /// <param name="prefix">A part of the URLs that is replaced by <paramref name="replacement"/>, such as the IP address and port
    /// of a development server by its host name. If it is empty, the URLs stay as they are.</param>
    public Dictionary<string, string> GetProtoId2UrlDic(string prefix = "", string replacement = "")
    {
        var addresses = new Dictionary<string, string>();
        foreach (RouterData entry in router_list) addresses[entry.key] = prefix.Length == 0 ? entry.url : entry.url.Replace(prefix, replacement);
        return addresses;
    }
}

public sealed record RouterData(string key = "", string url = "");

/// <summary>Signs in, and sends the player's save data.</summary>
public sealed class Proto_LoginReq() : ProtoReqBase<Proto_LoginResp>("login")
{
    /// <summary>The player's save data as JSON.</summary>
    public string? archive;
}

public sealed class Proto_LoginResp : ProtoResponseBase
{
    /// <summary>Status: the game must delete the player's data on this device.</summary>
    public const int DeleteArchive = 500;

    public string? user_id;

    /// <summary>The server's copy of the player's save data; empty if there is none.</summary>
    public string? archive;

    /// <summary>The id of the device that the player used last; empty if that was another device than this one.</summary>
    public string? openudid;

    /// <summary>A new token for the account that the player is signed in with.</summary>
    public string? social_token;

    /// <summary>The player's <see cref="UserTag"/> flags.</summary>
    public int user_tag;

    /// <summary>Mail from before this time uses the old award format.</summary>
    public long first_ge_av_2;
    public int shop_max_level;

    /// <summary>The player's name on the server.</summary>
    public string? name;

    /// <summary>Whether this is the first sign-in with an account.</summary>
    public bool first_bind_social;

    /// <summary>The player's test group, server data for the game, and a message for the log. The game doesn't use them.</summary>
    public object? ab, client_data;
    public string? log;

    /// <summary>The identifiers of everything that the player has bought, and the total price.</summary>
    public List<string> paid_list = [];
    public float total_paid;
}

/// <summary>Tells the server which of two players this device continues with.</summary>
public sealed class Proto_ResolveConflictReq() : ProtoReqBase<Proto_ResolveConflictResp>("fix_archive_conflict")
{
    public string? select_user_id;
}

public sealed class Proto_ResolveConflictResp : ProtoResponseBase;

/// <summary>Uploads the player's latest save data.</summary>
public sealed class Proto_UploadArchiveReq() : ProtoReqBase<Proto_UploadArchiveResp>("upload_archive")
{
    /// <summary>The maximum size of the save data in bytes. With every level passed, it takes a third of that.</summary>
    public const int MaxSize = 1 << 16;

    public string? archive;
}

public sealed class Proto_UploadArchiveResp : ProtoResponseBase;

/// <summary>Updates the player's name and avatar.</summary>
public sealed class Proto_UpdateUserInfoReq() : ProtoReqBase<Proto_UpdateUserInfoResp>("update_user_info")
{
    public string? name, avatar;
}

public sealed class Proto_UpdateUserInfoResp : ProtoResponseBase
{
    /// <summary>The player's data on the server. The game doesn't use it.</summary>
    public object? user_info;
}

/// <summary>Changes only the player's name.</summary>
public sealed class Proto_SetNameReq() : ProtoReqBase<Proto_SetNameResp>("set_name")
{
    public string? name;
}

public sealed class Proto_SetNameResp : ProtoResponseBase;

public sealed class Proto_ServerTimeReq() : ProtoReqBase<Proto_ServerTimeResp>("get_server_timestamp");

public sealed class Proto_ServerTimeResp : ProtoResponseBase
{
    /// <summary>Milliseconds since 1970.</summary>
    public long server_timestamp;
}

/// <summary>Asks whether this build must be updated.</summary>
public sealed class Proto_UpdateABReq() : ProtoReqBase<Proto_UpdateABResp>("hot_update_check");

public sealed class Proto_UpdateABResp : ProtoResponseBase
{
    public bool is_force_update;

    /// <summary>The latest version of the resources, their URL, and an error message. The game only uses the version.</summary>
    public string? res_version, url, errlog;
}

/// <summary>Requests the list of additional content that can be downloaded.</summary>
public sealed class Proto_UpdateDLCReq() : ProtoReqBase<Proto_UpdateDLCResp>("get_dlc_info");

public sealed class Proto_UpdateDLCResp : ProtoResponseBase
{
    public List<Proto_UpdateDLCRespDlcInfo> valid_dlc = [];

    /// <summary>The URL below which the content is stored.</summary>
    public string? base_url;
}

public sealed class Proto_UpdateDLCRespDlcInfo
{
    public string? dlc_name, dlc_version;
}
