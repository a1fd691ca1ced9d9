namespace Hedgerow;

/// <summary>The player's account, the server and required updates. Anything that can be used to sign in is never logged.</summary>
public static partial class MemoryHelper
{
    public static string GetSocialId() => GetString("SocialId");

    /// <summary>The name of the account; empty if unknown.</summary>
    public static string GetSocialName() => GetString("SocialName");

    public static void SetSocialName(string? name) => SetValue("SocialName", name ?? "");

    public static ESocialType GetSocialType() => GetEnum("SocialType", ESocialType.none);

    public static string GetSocialTypeStr() => GetSocialType() is var type and not ESocialType.none ? type.ToString() : "";

    public static bool IsBindFB() => GetSocialType() == ESocialType.facebook;

    /// <summary>The token that proves to the game's server that the account is the player's; empty for accounts of other services.</summary>
    public static string GetSocialToken() => GetString("SocialToken");

    /// <summary>The server that has issued the token. No other server may see it.</summary>
    public static string GetSocialServer() => GetString("SocialServer");

    public static void SetSocialToken(string? token)
    {
        SetValue("SocialToken", token ?? "");
        SetValue("SocialServer", HttpWrapper.instance?.Server?.Name ?? "");
    }

    public static void BindFB(string id) => Bind(ESocialType.facebook, id);

    public static void BindApple(string id) => Bind(ESocialType.apple, id);

    public static void UnbindSocialId()
    {
        SetValue("SocialType", ESocialType.none);
        SetValue("SocialId", "");
        SetSocialName(null);
        SetSocialToken(null);
    }

    /// <summary>The id of the player who returns on this machine whenever an account is signed out; empty before the first time.</summary>
    public static string GetOwnPlayerId() => GetString("OwnGarden");

    public static void SetOwnPlayerId(string player) => SetValue("OwnGarden", player);

    /// <summary>The device id that a developer uses instead of the machine's own; empty for none.</summary>
    public static string GetTempDeviceId() => GetString("TempDeviceId");

    public static void SetTempDeviceId(string? id) => SetValue("TempDeviceId", id ?? "");

    public static bool ExistTempDeviceId() => HasKey("TempDeviceId");

    public static void DeleteTempDeviceId() => DeleteKey("TempDeviceId");

    /// <summary>The address of the last server that knew the player, not counting the game's own.</summary>
    public static string GetServerURL() => GetString("ServerURL");

    public static void SetServerURL(string value) => SetValue("ServerURL", value);

    /// <summary>The name of the last server that knew the player, which stays the same if its address changes; empty if that was only the game's own.</summary>
    public static string GetServerName() => GetString("ServerName");

    public static void SetServerName(string value) => SetValue("ServerName", value);

    /// <summary>Whether the player has accepted where this build stores their data.</summary>
    public static bool CheckWhetherAcceptPrivacyInfo() => HasKey("AcceptPrivacyInfo") && (GetBool("AcceptPrivacyInfo") || !GameConfig.Current.HasServer);

    /// <param name="includesServer">Whether the player was told about a server. If not, a build that uses one has to ask again.</param>
    public static void SetAcceptPrivacyInfo(bool includesServer = true) => SetValue("AcceptPrivacyInfo", includesServer);

    public static string GetResVersion() => GetString("ResVersion", otherwise: "0");

    public static void SetResVersion(string value) => SetValue("ResVersion", value);

    /// <summary>Whether the server requires an update of the game.</summary>
    public static bool GetForceUpdate() => GetBool("ForceUpdate");

    public static void SetForceUpdate(bool isTrue) => SetValue("ForceUpdate", isTrue);

    /// <summary>The version of the game that was too old.</summary>
    public static string GetForceUpdateAppVersion() => GetString("ForceUpdateAppVersion");

    public static void SetForceUpdateAppVersion(string value) => SetValue("ForceUpdateAppVersion", value);

    static void Bind(ESocialType type, string id)
    {
        SetValue("SocialType", type);
        SetValue("SocialId", id);
    }
}
