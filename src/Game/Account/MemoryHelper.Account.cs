namespace Hedgerow;

/// <summary>Who plays, on which build, against which server. What a player could sign in with is never logged.</summary>
public static partial class MemoryHelper
{
    public static string GetSocialId() => GetString("SocialId");

    public static ESocialType GetSocialType() => GetEnum("SocialType", ESocialType.none);

    public static string GetSocialTypeStr() => GetSocialType() is var type and not ESocialType.none ? type.ToString() : "";

    public static bool IsBindFB() => GetSocialType() == ESocialType.facebook;

    /// <summary>What proves to the game's server that the account is the player's; empty for accounts of others.</summary>
    public static string GetSocialToken() => GetString("SocialToken");

    /// <summary>The server that has made it: no other one may see it. Earlier builds did not note that.</summary>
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
        SetSocialToken(null);
    }

    /// <summary>The player whose garden comes back on this machine whenever an account is left; empty until one was.</summary>
    public static string GetOwnGarden() => GetString("OwnGarden");

    public static void SetOwnGarden(string player) => SetValue("OwnGarden", player);

    /// <summary>The id that a developer plays under instead of the machine's own; empty without one.</summary>
    public static string GetTempDeviceId() => GetString("TempDeviceId");

    public static void SetTempDeviceId(string? id) => SetValue("TempDeviceId", id ?? "");

    public static bool ExistTempDeviceId() => HasKey("TempDeviceId");

    public static void DeleteTempDeviceId() => DeleteKey("TempDeviceId");

    /// <summary>Where the server was that knew the player last, beside the game's own.</summary>
    public static string GetServerURL() => GetString("ServerURL");

    public static void SetServerURL(string value) => SetValue("ServerURL", value);

    /// <summary>What that server is called wherever it moves; empty while there is none but the game's own.</summary>
    public static string GetServerName() => GetString("ServerName");

    public static void SetServerName(string value) => SetValue("ServerName", value);

    /// <summary>Whether this build, or one that knew the names of servers too, has signed in before.</summary>
    public static bool HasServerName() => HasKey("ServerName");

    public static bool CheckWhetherAcceptPrivacyInfo() => HasKey("AcceptPrivacyInfo");

    public static void SetAcceptPrivacyInfo() => SetValue("AcceptPrivacyInfo", true);

    public static string GetResVersion() => GetString("ResVersion", otherwise: "0");

    public static void SetResVersion(string value) => SetValue("ResVersion", value);

    /// <summary>Whether the server demands a newer game.</summary>
    public static bool GetForceUpdate() => GetBool("ForceUpdate");

    public static void SetForceUpdate(bool isTrue) => SetValue("ForceUpdate", isTrue);

    /// <summary>The version that was too old.</summary>
    public static string GetForceUpdateAppVersion() => GetString("ForceUpdateAppVersion");

    public static void SetForceUpdateAppVersion(string value) => SetValue("ForceUpdateAppVersion", value);

    static void Bind(ESocialType type, string id)
    {
        SetValue("SocialType", type);
        SetValue("SocialId", id);
    }
}
