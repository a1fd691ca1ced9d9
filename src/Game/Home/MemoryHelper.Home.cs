namespace Hedgerow;

/// <summary>Flags that tell the home page what to show or open next.</summary>
public static partial class MemoryHelper
{
    public static bool GetCityLevelBtnAniTag() => GetBool("CityLevelBtnAniTag");

    public static void SetCityLevelBtnAniTag(bool isTrue) => SetValue("CityLevelBtnAniTag", isTrue);

    public static void DeleteCityLevelBtnAniTag() => DeleteKey("CityLevelBtnAniTag");

    public static bool GetOpenLevelDetailTag() => GetBool("OpenLevelDetailTag");

    public static void SetOpenLevelDetailTag(bool isTrue) => SetValue("OpenLevelDetailTag", isTrue);

    public static bool GetAllLevelPassedTag() => GetBool("AllLevelPassedTag");

    public static void SetAllLevelPassedTag(bool isTrue) => SetValue("AllLevelPassedTag", isTrue);

    public static bool GetUnlockNewChapterTag() => GetBool("UnlockNewChapterTag");

    public static void SetUnlockNewChapterTag(bool isTrue) => SetValue("UnlockNewChapterTag", isTrue);

    public static bool GetChangeCityBgTag() => GetBool("ChangeCityBgTag");

    public static void SetChangeCityBgTag(bool isTrue) => SetValue("ChangeCityBgTag", isTrue);

    public static bool GetLevelBoxTag() => GetBool("LevelBoxTag");

    public static void SetLevelBoxTag(bool isTrue) => SetValue("LevelBoxTag", isTrue);

    public static bool GetOpenStarBoxTag() => GetBool("OpenStarBoxTag");

    public static void SetOpenStarBoxTag(bool isTrue) => SetValue("OpenStarBoxTag", isTrue);

    /// <summary>Whether the album has new pieces.</summary>
    public static bool GetNewStarIncreaseTag() => GetBool("NewStarIncreaseTag");

    public static void SetNewStarIncreaseTag(bool isTrue) => SetValue("NewStarIncreaseTag", isTrue);

    public static int GetStoryFlag() => GetInt("StoryFlag", otherwise: -1);

    public static void SetStoryFlag(int value) => SetValue("StoryFlag", value);

    /// <summary>Number of stars that have to fly into the star box.</summary>
    public static int GetFlyStarTag() => GetInt("FlyStarTag");

    public static void SetFlyStarTag(int stars) => SetValue("FlyStarTag", stars);

    /// <summary>The page or feature that has just been unlocked.</summary>
    public static string GetSystemUnlockTag() => GetString("SystemUnlockTag");

    public static void SetSystemUnlockTag(string value) => SetValue("SystemUnlockTag", value);

    public static void DeleteSystemUnlockTag() => DeleteKey("SystemUnlockTag");

    public static bool GetShowRateUs() => GetBool("ShowRateUs");

    public static void SetShowRateUs(bool isTrue) => SetValue("ShowRateUs", isTrue);

    /// <summary>Whether the player has responded to the request for a rating.</summary>
    public static bool GetRateUsInfo() => GetBool("RateUsInfo");

    public static void SetRateUsInfo(bool isTrue) => SetValue("RateUsInfo", isTrue);

    public static bool GetShowNotificationWindow() => GetBool("ShowNotificationWindow");

    public static void SetShowNotificationWindow(bool isTrue) => SetValue("ShowNotificationWindow", isTrue);

    /// <summary>Whether the player gets coins for allowing notifications.</summary>
    public static bool GetGiveNotificationAwardTag() => GetBool("GiveNotificationAwardTag");

    public static void SetGiveNotificationAwardTag(bool isTrue) => SetValue("GiveNotificationAwardTag", isTrue);

    /// <summary>Whether the button of an activity has a red dot. The key is the name of the activity.</summary>
    public static bool GetCityRedDot(string key) => GetBool("CityRedDot_" + key);

    public static void SetCityRedDot(string key, bool value) => SetValue("CityRedDot_" + key, value);

    /// <summary>The first day on which an action may open its page again, counted like <see cref="GetDay"/>.</summary>
    public static int GetRestEnd(ECityActionId action) => GetInt($"RestEnd_{action}");

    public static void SetRestEnd(ECityActionId action, int day) => SetValue($"RestEnd_{action}", day);

    /// <summary>The amount of news that the player has already seen on the button of a page.</summary>
    public static int GetSeenNews(string page) => GetInt($"SeenNews_{page}");

    public static void SetSeenNews(string page, int count) => SetValue($"SeenNews_{page}", count);

    public static bool GetNoAdsFlag() => GetBool("ShowNoAds");

    public static void SetNoAdsFlag(bool isTrue) => SetValue("ShowNoAds", isTrue);

    /// <summary>Whether the VIP page has to open by itself.</summary>
    public static bool GetOpenVipWindowFlag() => GetBool("OpenVipWindowFlag");

    public static void SetOpenVipWindowFlag(bool isTrue) => SetValue("OpenVipWindowFlag", isTrue);
}
