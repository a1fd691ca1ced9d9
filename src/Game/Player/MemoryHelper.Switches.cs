namespace Hedgerow;

/// <summary>Settings that the player or a developer can switch on and off.</summary>
public static partial class MemoryHelper
{
    public static bool GetBgMusicState() => GetBool("BgMusicState", otherwise: true);

    public static void SetBgMusicState(bool isTrue) => SetValue("BgMusicState", isTrue);

    public static bool GetEffectMusicState() => GetBool("EffectMusicState", otherwise: true);

    public static void SetEffectMusicState(bool isTrue) => SetValue("EffectMusicState", isTrue);

    /// <summary>Sound settings by name. Neither names nor values may contain "=" or "&amp;".</summary>
    public static Dictionary<string, string> GetAudioConfig() => GetString("AudioConfig").Split('&')
        .Select(static pair => pair.Split('=')).Where(static pair => pair.Length == 2).DistinctBy(static pair => pair[0])
        .ToDictionary(static pair => pair[0], static pair => pair[1]);

    public static void SetAudioConfig(Dictionary<string, string> config) =>
        SetValue("AudioConfig", string.Join('&', config.Select(static pair => $"{pair.Key}={pair.Value}")));

    public static bool IsSetLanguageType() => HasKey("LanguageType");

    public static ELanguageType GetLanguageType() => GetEnum("LanguageType", ELanguageType.English);

    public static void SetLanguageType(ELanguageType language) => SetValue("LanguageType", language);

    /// <summary>Whether the game was in full-screen mode when it last ended.</summary>
    public static bool IsFullScreen() => GetBool("FullScreen");

    public static void SetFullScreen(bool isTrue) => SetValue("FullScreen", isTrue);

    /// <summary>Whether the window was maximised when the game last ended.</summary>
    public static bool IsMaximized() => GetBool("Maximized");

    public static void SetMaximized(bool isTrue) => SetValue("Maximized", isTrue);

    /// <summary>The size that the player has given the window; 0 until a window has been closed for the first time.</summary>
    public static (int Width, int Height) GetWindowSize() => (GetInt("WindowWidth"), GetInt("WindowHeight"));

    public static void SetWindowSize((int Width, int Height) size)
    {
        SetValue("WindowWidth", size.Width);
        SetValue("WindowHeight", size.Height);
    }

    /// <summary>Whether the game hints at possible moves.</summary>
    public static bool IsHintOpen() => GetBool("HintState", otherwise: true);

    public static void SetHintState(bool open) => SetValue("HintState", open);

    /// <summary>The name of the log level; empty to use that of the build.</summary>
    public static string GetLogLevel() => GetString("LogLevel");

    public static void SetLogLevel(string value) => SetValue("LogLevel", value);

    public static float GetTimeScale() => GetFloat("myTimeScale") is > 0 and float scale ? scale : 1;

    public static void SetTimeScale(float scale) => SetValue("myTimeScale", scale);

    public static string GetBattleBgm() => GetString("BattleBgm", otherwise: "bgm_battle");

    public static void SetBattleBgm(string value) => SetValue("BattleBgm", value);

    public static bool GetAdsState() => GetBool("AdsState", otherwise: true);

    public static void SetAdsState(bool isTrue) => SetValue("AdsState", isTrue);

    /// <summary>Whether the game requests events from the server.</summary>
    public static bool GetActivityState() => GetBool("ActivityState", otherwise: true);

    public static void SetActivityState(bool isTrue) => SetValue("ActivityState", isTrue);

    /// <summary>Whether an event may run, by its name.</summary>
    public static bool GetActivityOpenState(string name) => GetBool(name + "_OpenState", otherwise: true);

    public static void SetActivityOpenState(string name, bool isOpen) => SetValue(name + "_OpenState", isOpen);

    /// <summary>Whether won levels are not recorded, so that a developer can play the same one repeatedly.</summary>
    public static bool GetDontChangeLevelState() => GetBool("DontChangeLevelState");

    public static void SetDontChangeLevelState(bool isTrue) => SetValue("DontChangeLevelState", isTrue);

    /// <summary>Whether continuing a lost level gives props instead of moves.</summary>
    public static bool GetResurgencePropState() => GetBool("ResurgencePropState", otherwise: true);

    public static void SetResurgencePropState(bool isTrue) => SetValue("ResurgencePropState", isTrue);

    public static bool GetMissionCompleteScoreInfoState() => GetBool("MissionCompleteScoreInfoState");

    public static void SetMissionCompleteScoreInfoState(bool isTrue) => SetValue("MissionCompleteScoreInfoState", isTrue);

    /// <summary>Seconds until a life is restored; 0 for the default.</summary>
    public static int GetEnergyCD() => GetInt("EnergyCD");

    public static void SetEnergyCD(int seconds) => SetValue("EnergyCD", seconds);
}
