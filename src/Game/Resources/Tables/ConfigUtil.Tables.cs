/*
 * Gives typed access to the configuration tables, with a dictionary of rows by key for each. The
 * properties also define which tables exist: Tables reads them by reflection and takes the second
 * type argument as the row class. ReadOnlyDictionary<int, ConfigLevel>, for example, yields the
 * file name "ConfigLevel" plus the suffix, and the type TableData<ConfigLevel>. A new property
 * therefore registers its table by itself. Each public property of this class must be such a
 * dictionary with a row class of its own, since a repeated one would be a duplicate key and make
 * the initialisation of the class fail.
 */
namespace Hedgerow;

/// <summary>A property for each table.</summary>
public static partial class ConfigUtil
{
    /// <summary>All tables: the class of their rows by file name.</summary>
    internal static readonly Dictionary<string, Type> Tables = typeof(ConfigUtil).GetProperties()
        .Select(static table => table.PropertyType.GenericTypeArguments[1])
        .ToDictionary(static row => row.Name + PathTool.TableDataPosFix, static row => typeof(TableData<>).MakeGenericType(row));

    /// <summary>
    /// Here, field is the storage that belongs to this property alone. It is passed by reference so
    /// that Rows can assign it, and the lambda selects the column that serves as the key.
    /// </summary>
    public static ReadOnlyDictionary<string, ConfigAccount> ConfigAccountData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<int, ConfigAccountLevel> ConfigAccountLevelData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<int, ConfigActivityBtnOrder> ConfigActivityBtnOrderData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<int, ConfigAds> ConfigAdsData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<int, ConfigAlbum> ConfigAlbumData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<string, ConfigAudio> ConfigAudioData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<string, ConfigAutoPopupWindow> ConfigAutoPopupWindowData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<string, ConfigBattleProp> ConfigBattlePropData => Rows(ref field, static row => row.Id);
    /// <summary>
    /// The key is the chapter, not a level. To find the chapter of a level, compare it with
    /// StartLevel and EndLevel, both inclusive.
    /// </summary>
    public static ReadOnlyDictionary<int, ConfigChapter> ConfigChapterData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<string, ConfigCityAction> ConfigCityActionData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<int, ConfigGameAnalytics> ConfigGameAnalyticsData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<int, ConfigGameBtnOrder> ConfigGameBtnOrderData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<string, ConfigGlobal> ConfigGlobalData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<int, ConfigGoldStore> ConfigGoldStoreData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<int, ConfigGuide> ConfigGuideData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<string, ConfigHead> ConfigHeadData => Rows(ref field, static row => row.Id);
    /// <summary>
    /// A time-limited prop has a different key from its counted variant: ItemId.Timed turns
    /// "Prop_1" into "InfiniteProp_1".
    /// </summary>
    public static ReadOnlyDictionary<string, ConfigItem> ConfigItemData => Rows(ref field, static row => row.Id);
    /// <summary>
    /// The key column is StringID here, as these rows have no Id.
    /// </summary>
    public static ReadOnlyDictionary<string, ConfigLanguage> ConfigLanguageData => Rows(ref field, static row => row.StringID);
    public static ReadOnlyDictionary<int, ConfigLanguageOrder> ConfigLanguageOrderData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<int, ConfigLevel> ConfigLevelData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<int, ConfigLevelBoxAward> ConfigLevelBoxAwardData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<int, ConfigNewbieGuide> ConfigNewbieGuideData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<int, ConfigPetAchievement> ConfigPetAchievementData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<int, ConfigPetAuto> ConfigPetAutoData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<string, ConfigPetAutoProp> ConfigPetAutoPropData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<int, ConfigPetAutoTips> ConfigPetAutoTipsData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<int, ConfigPetGuide> ConfigPetGuideData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<string, ConfigPetPieces> ConfigPetPiecesData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<string, ConfigPetRole> ConfigPetRoleData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<int, ConfigPetRoom> ConfigPetRoomData => Rows(ref field, static row => row.Id);
    /// <summary>
    /// The key is itself the id of an item, so it also finds the row in ConfigItemData.
    /// </summary>
    public static ReadOnlyDictionary<string, ConfigPreLevelAdsAward> ConfigPreLevelAdsAwardData => Rows(ref field, static row => row.Id);
    /// <summary>
    /// The key is the number of the offer; the item that it sells is in PropID.
    /// </summary>
    public static ReadOnlyDictionary<int, ConfigPropStore> ConfigPropStoreData => Rows(ref field, static row => row.Id);
    /// <summary>
    /// The key is the count of continues, so the first one in a level uses row 1.
    /// </summary>
    public static ReadOnlyDictionary<int, ConfigReborn> ConfigRebornData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<int, ConfigStarAward> ConfigStarAwardData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<int, ConfigStory> ConfigStoryData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<string, ConfigSystemUnlock> ConfigSystemUnlockData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<int, ConfigTask> ConfigTaskData => Rows(ref field, static row => row.Id);
    public static ReadOnlyDictionary<int, ConfigTaskAward> ConfigTaskAwardData => Rows(ref field, static row => row.Id);
}
