/*
 * Keeps settings as text in Preferences: booleans as "True" or "False", the language by the name
 * of its enum member. Nothing is cached here, so a getter reads the store on each call. What a
 * missing entry means is decided by the comparison in the getter, not by a stored default.
 */
namespace Hedgerow;

/// <summary>The settings of this machine, each under a name of its own.</summary>
public static class MemoryHelper
{
    public static string GetServerURL() => Preferences.GetString("ServerURL");

    public static void SetServerURL(string value)
    {
        LogUtil.Log($"SetServerURL,value = {value}");
        Preferences.SetString("ServerURL", value);
    }

    public static string GetLogLevel() => Preferences.GetString("LogLevel");

    public static bool IsSetLanguageType() => Preferences.HasKey("LanguageType");

    /// <summary>
    /// Text that doesn't parse gives English, so renaming an enum member loses a saved choice of
    /// it. IsSetLanguageType tells a chosen English from this fallback.
    /// </summary>
    public static ELanguageType GetLanguageType() => Enum.TryParse(Preferences.GetString("LanguageType"), out ELanguageType language) ? language : ELanguageType.English;

    public static void SetLanguageType(ELanguageType language) => Preferences.SetString("LanguageType", language.ToString());

    /// <summary>
    /// Only the exact text "False" turns the music off, so it is on until something else is stored.
    /// </summary>
    public static bool GetBgMusicState() => Preferences.GetString("BgMusicState") != bool.FalseString;

    public static void SetBgMusicState(bool isTrue) => Preferences.SetString("BgMusicState", isTrue.ToString());

    public static bool GetEffectMusicState() => Preferences.GetString("EffectMusicState") != bool.FalseString;

    public static void SetEffectMusicState(bool isTrue) => Preferences.SetString("EffectMusicState", isTrue.ToString());

    /// <summary>
    /// The test is the reverse of the music settings: only "True" counts, so a missing entry means
    /// false.
    /// </summary>
    public static bool GetForceUpdate() => Preferences.GetString("ForceUpdate") == bool.TrueString;

    public static void SetForceUpdate(bool isTrue)
    {
        LogUtil.LogFormat("SetForceUpdate,isTrue = {0}", isTrue);
        Preferences.SetString("ForceUpdate", isTrue.ToString());
    }

    public static string GetForceUpdateAppVersion() => Preferences.GetString("ForceUpdateAppVersion");

    public static void SetForceUpdateAppVersion(string value)
    {
        LogUtil.Log($"SetForceUpdateAppVersion,value = {value}");
        Preferences.SetString("ForceUpdateAppVersion", value);
    }

    public static string GetTempDeviceId() => Preferences.GetString("TempDeviceId");

    public static bool CheckWhetherAcceptPrivacyInfo() => Preferences.HasKey("AcceptPrivacyInfo");

    public static void DeleteAll() => Preferences.DeleteAll();
}
