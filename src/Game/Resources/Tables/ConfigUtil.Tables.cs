namespace Hedgerow;

/// <summary>A property for each table.</summary>
public static partial class ConfigUtil
{
    /// <summary>All tables: the class of their rows by file name.</summary>
    internal static readonly Dictionary<string, Type> Tables = typeof(ConfigUtil).GetProperties()
        .Select(static table => table.PropertyType.GenericTypeArguments[1])
        .ToDictionary(static row => row.Name + PathTool.TableDataPosFix, static row => typeof(TableData<>).MakeGenericType(row));

    public static Dictionary<string, ConfigAccount> ConfigAccountData => Rows(ref field, static row => row.Id);
    public static Dictionary<int, ConfigAccountLevel> ConfigAccountLevelData => Rows(ref field, static row => row.Id);
    public static Dictionary<int, ConfigActivityBtnOrder> ConfigActivityBtnOrderData => Rows(ref field, static row => row.Id);
    public static Dictionary<int, ConfigAds> ConfigAdsData => Rows(ref field, static row => row.Id);
    public static Dictionary<int, ConfigAlbum> ConfigAlbumData => Rows(ref field, static row => row.Id);
    public static Dictionary<string, ConfigAudio> ConfigAudioData => Rows(ref field, static row => row.Id);
    public static Dictionary<string, ConfigAutoPopupWindow> ConfigAutoPopupWindowData => Rows(ref field, static row => row.Id);
    public static Dictionary<string, ConfigBattleProp> ConfigBattlePropData => Rows(ref field, static row => row.Id);
    public static Dictionary<int, ConfigChapter> ConfigChapterData => Rows(ref field, static row => row.Id);
    public static Dictionary<string, ConfigCityAction> ConfigCityActionData => Rows(ref field, static row => row.Id);
    public static Dictionary<int, ConfigGameAnalytics> ConfigGameAnalyticsData => Rows(ref field, static row => row.Id);
    public static Dictionary<int, ConfigGameBtnOrder> ConfigGameBtnOrderData => Rows(ref field, static row => row.Id);
    public static Dictionary<string, ConfigGlobal> ConfigGlobalData => Rows(ref field, static row => row.Id);
    public static Dictionary<int, ConfigGoldStore> ConfigGoldStoreData => Rows(ref field, static row => row.Id);
    public static Dictionary<int, ConfigGuide> ConfigGuideData => Rows(ref field, static row => row.Id);
    public static Dictionary<string, ConfigHead> ConfigHeadData => Rows(ref field, static row => row.Id);
    public static Dictionary<string, ConfigItem> ConfigItemData => Rows(ref field, static row => row.Id);
    public static Dictionary<string, ConfigLanguage> ConfigLanguageData => Rows(ref field, static row => row.StringID);
    public static Dictionary<int, ConfigLanguageOrder> ConfigLanguageOrderData => Rows(ref field, static row => row.Id);
    public static Dictionary<int, ConfigLevel> ConfigLevelData => Rows(ref field, static row => row.Id);
    public static Dictionary<int, ConfigLevelBoxAward> ConfigLevelBoxAwardData => Rows(ref field, static row => row.Id);
    public static Dictionary<int, ConfigNewbieGuide> ConfigNewbieGuideData => Rows(ref field, static row => row.Id);
    public static Dictionary<int, ConfigPetAchievement> ConfigPetAchievementData => Rows(ref field, static row => row.Id);
    public static Dictionary<int, ConfigPetAuto> ConfigPetAutoData => Rows(ref field, static row => row.Id);
    public static Dictionary<string, ConfigPetAutoProp> ConfigPetAutoPropData => Rows(ref field, static row => row.Id);
    public static Dictionary<int, ConfigPetAutoTips> ConfigPetAutoTipsData => Rows(ref field, static row => row.Id);
    public static Dictionary<int, ConfigPetGuide> ConfigPetGuideData => Rows(ref field, static row => row.Id);
    public static Dictionary<string, ConfigPetPieces> ConfigPetPiecesData => Rows(ref field, static row => row.Id);
    public static Dictionary<string, ConfigPetRole> ConfigPetRoleData => Rows(ref field, static row => row.Id);
    public static Dictionary<int, ConfigPetRoom> ConfigPetRoomData => Rows(ref field, static row => row.Id);
    public static Dictionary<string, ConfigPreLevelAdsAward> ConfigPreLevelAdsAwardData => Rows(ref field, static row => row.Id);
    public static Dictionary<int, ConfigPropStore> ConfigPropStoreData => Rows(ref field, static row => row.Id);
    public static Dictionary<int, ConfigReborn> ConfigRebornData => Rows(ref field, static row => row.Id);
    public static Dictionary<int, ConfigStarAward> ConfigStarAwardData => Rows(ref field, static row => row.Id);
    public static Dictionary<int, ConfigStory> ConfigStoryData => Rows(ref field, static row => row.Id);
    public static Dictionary<string, ConfigSystemUnlock> ConfigSystemUnlockData => Rows(ref field, static row => row.Id);
    public static Dictionary<int, ConfigTask> ConfigTaskData => Rows(ref field, static row => row.Id);
    public static Dictionary<int, ConfigTaskAward> ConfigTaskAwardData => Rows(ref field, static row => row.Id);
}
