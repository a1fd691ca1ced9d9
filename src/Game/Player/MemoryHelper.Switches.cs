namespace Hedgerow;

/// <summary>What the player, or a developer, has switched on and off.</summary>
public static partial class MemoryHelper
{
    public static bool GetBgMusicState() => GetBool("BgMusicState", otherwise: true);

    public static void SetBgMusicState(bool isTrue) => SetValue("BgMusicState", isTrue);

    public static bool GetEffectMusicState() => GetBool("EffectMusicState", otherwise: true);

    public static void SetEffectMusicState(bool isTrue) => SetValue("EffectMusicState", isTrue);

    public static bool IsSetLanguageType() => HasKey("LanguageType");

    public static ELanguageType GetLanguageType() => GetEnum("LanguageType", ELanguageType.English);

    public static void SetLanguageType(ELanguageType language) => SetValue("LanguageType", language);

    /// <summary>Whether the game filled the screen when it ended last.</summary>
    public static bool IsFullScreen() => GetBool("FullScreen");

    public static void SetFullScreen(bool isTrue) => SetValue("FullScreen", isTrue);

    /// <summary>How large the player has made the window; 0 until one has been closed.</summary>
    public static (int Width, int Height) GetWindowSize() => (GetInt("WindowWidth"), GetInt("WindowHeight"));

    public static void SetWindowSize((int Width, int Height) size)
    {
        SetValue("WindowWidth", size.Width);
        SetValue("WindowHeight", size.Height);
    }

    /// <summary>Whether the game shows a possible move.</summary>
    public static bool IsHintOpen() => GetBool("HintState", otherwise: true);

    public static void SetHintState(bool open) => SetValue("HintState", open);

    /// <summary>The name of the log's level; empty while the build's own counts.</summary>
    public static string GetLogLevel() => GetString("LogLevel");

    public static void SetLogLevel(string value) => SetValue("LogLevel", value);

    public static float GetTimeScale() => GetFloat("myTimeScale") is > 0 and float scale ? scale : 1;

    public static void SetTimeScale(float scale) => SetValue("myTimeScale", scale);

    public static string GetBattleBgm() => GetString("BattleBgm", otherwise: "bgm_battle");

    public static void SetBattleBgm(string value) => SetValue("BattleBgm", value);

    public static bool GetAdsState() => GetBool("AdsState", otherwise: true);

    public static void SetAdsState(bool isTrue) => SetValue("AdsState", isTrue);

    /// <summary>Whether the server is asked for activities.</summary>
    public static bool GetActivityState() => GetBool("ActivityState", otherwise: true);

    public static void SetActivityState(bool isTrue) => SetValue("ActivityState", isTrue);

    /// <summary>Whether an activity, by its name, may run.</summary>
    public static bool GetActivityOpenState(string name) => GetBool(name + "_OpenState", otherwise: true);

    public static void SetActivityOpenState(string name, bool isOpen) => SetValue(name + "_OpenState", isOpen);

    /// <summary>Whether won levels stay unrecorded, so that a developer can play one again and again.</summary>
    public static bool GetDontChangeLevelState() => GetBool("DontChangeLevelState");

    public static void SetDontChangeLevelState(bool isTrue) => SetValue("DontChangeLevelState", isTrue);

    /// <summary>Whether going on in a lost level brings props instead of moves.</summary>
    public static bool GetResurgencePropState() => GetBool("ResurgencePropState", otherwise: true);

    public static void SetResurgencePropState(bool isTrue) => SetValue("ResurgencePropState", isTrue);

    public static bool GetMissionCompleteScoreInfoState() => GetBool("MissionCompleteScoreInfoState");

    public static void SetMissionCompleteScoreInfoState(bool isTrue) => SetValue("MissionCompleteScoreInfoState", isTrue);

    /// <summary>Seconds until a life comes back; 0 while the usual time counts.</summary>
    public static int GetEnergyCD() => GetInt("EnergyCD");

    public static void SetEnergyCD(int seconds) => SetValue("EnergyCD", seconds);
}
