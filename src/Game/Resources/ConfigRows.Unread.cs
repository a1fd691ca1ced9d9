/*
 * Holds plain data rows, one class for each kind of row, with public fields and no methods. A
 * field that nothing sets keeps its initial value, an empty string for text and 0 for numbers, so
 * a new row contains no null. Id is text in some classes and an int in others, and a dictionary
 * keyed by it needs the matching key type. The classes don't refer to each other: a value such as
 * RoomId is a bare number that the reader has to look up. Since no class defines its own equality,
 * two rows with the same values still compare as different.
 */
namespace Hedgerow;

// Rows of tables that the game can load and that no feature reads yet.

public sealed class ConfigAccount
{
    public string Id = "", Name = "";
    public int AccountLevel;
    public string PhoneNumber = "", Password = "";
}

public sealed class ConfigAccountLevel
{
    public int Id, InitGold, MaxPassedLevelId;
}

public sealed class ConfigActivityBtnOrder
{
    public int Id;
    public string BtnName = "";
    /// <summary>
    /// A dictionary guarantees no order when it is enumerated, so code that needs the rows by this
    /// number has to sort them by it.
    /// </summary>
    public int Order;
}

public sealed class ConfigAds
{
    public int Id, EventId, min_level, max_level, max_count, cd_level;
    public string award_video_get_gold = "";
    public int limit_gift_package;
    public string gift_package_content = "";
}

public sealed class ConfigAlbum
{
    /// <summary>
    /// LevelId has the key type of ConfigUtil.ConfigLevelData, and StoryId the type of
    /// ConfigStory.Id, so both can be looked up without conversion.
    /// </summary>
    public int Id, LevelId, StoryId;
    public string Awards = "", Icon = "";
}

public sealed class ConfigBattleProp
{
    public string Id = "";
    /// <summary>
    /// IsInfiniteProp is an int, as in ConfigItem, so a condition has to compare it with a number.
    /// </summary>
    public int IsInfiniteProp, LevelLimit;
}

public sealed class ConfigGameBtnOrder
{
    public int Id;
    public string BtnName = "";
    public int Order;
}

public sealed class ConfigGoldStore
{
    public int Id;
    /// <summary>
    /// Price is text here but an int in ConfigPetPieces. Parse it before calculating: with the text
    /// "5", Price + 1 gives "51", not 6.
    /// </summary>
    public string Sort = "", Identifier = "", Awards = "", Tag = "", Price = "", PriceTag = "";
    public int Buy_some_get_one_free;
    public string Prop_id = "", Tag_des = "", Logo = "", Title = "";
}

public sealed class ConfigHead
{
    public string Id = "";
    public int Type;
}

public sealed class ConfigLanguageOrder
{
    public int Id;
    public string LanguageName = "";
    public int Order;
    public string Word = "";
}

public sealed class ConfigNewbieGuide
{
    public int Id, TriggerLevelId;
    public string TriggerTag = "";
    public int Order, IsOpen, ShowContinue;
    public string Character1 = "", Character1Pos = "", Character1Rotation = "", Character1InAni = "", Character1OutAni = "", Character1Action = "", Character2 = "";
    public string Character2Pos = "", Character2Rotation = "", Character2InAni = "", Character2OutAni = "", Character2Action = "", DialogPos = "", DialogInAni = "";
    public string DialogOutAni = "", Dialog = "";
    public int DirPosX;
    public string DirRotation = "", StepDes = "", AudioName = "";
}

public sealed class ConfigPetAchievement
{
    public int Id;
    public string DecorateList = "", Award = "", Desc = "", ArtWord = "";
    public int UnlockChapterId, RoomId;
}

public sealed class ConfigPetAuto
{
    public int Id;
    public string PetName = "";
    public int MoodStart, MoodEnd;
    public string AutoTime = "", Award = "", SpecialAward = "", Desc = "";
}

public sealed class ConfigPetAutoProp
{
    /// <summary>
    /// MoodValue is text, while MoodStart and MoodEnd in ConfigPetAuto are ints, so it has to be
    /// parsed before it is compared with them.
    /// </summary>
    public string Id = "", MoodValue = "";
    public int Order;
    public string ExclusiveRoleId = "";
}

public sealed class ConfigPetAutoTips
{
    public int Id, AutoEndTimeMin, AutoEndTimeMax;
    public string BubbleTips = "", BoardTips = "", NoadsBoardTips = "", Desc = "";
}

public sealed class ConfigPetGuide
{
    public int Id, TriggerLevelId;
    public string TriggerTag = "", TriggerCondition = "";
    public int Order, IsOpen, ShowContinue, ShowShade, IsTransmitEvent;
    public string AnimationTime = "", DialogFrameInfo = "", DialogDirectionInfo = "", SelectedGameObject = "", ClickTarget = "", HandInfo = "", ClickEffectInfo = "";
    public string MascotInfo = "", SceneMascotInfo = "", ConsumeInfo = "", FreeProp = "", Dialog = "", StepDes = "", AudioName = "";
}

public sealed class ConfigPetPieces
{
    public string Id = "";
    public int RoomId, UnlockChapterId, Order, Price;
    public string Name = "", Icon = "", SceneIcon = "", IntoAniName = "", Desc = "";
}

public sealed class ConfigPetRole
{
    public string Id = "", Name = "", ScenePrefab = "", UIIcon = "", Desc = "", OutsideAutoBtnIcon = "", OutsideAutoTxtPrefix = "", PetAutoImg = "", PetAutoRockTail = "";
}

public sealed class ConfigPetRoom
{
    /// <summary>
    /// StartChapterId and EndChapterId have the key type of ConfigUtil.ConfigChapterData.
    /// </summary>
    public int Id, StartChapterId, EndChapterId;
    public string Name = "", Icon = "", Desc = "", Awards = "", AlbumIcon = "", TitleIcon = "", EmptyIcon = "", CompleteIcon = "";
    public int DownloadLevel;
    public string DownloadFile = "", DecorateTitleIcon = "";
}

public sealed class ConfigStory
{
    public int Id;
    public string TriggerId = "";
    public int Order, IsOpen, ShowSkip;
    public string LeftCharactorInfo = "", RightCharactorInfo = "", Dialog = "", SpeekPos = "";
}

public sealed class ConfigTask
{
    public int Id;
    public string Flag = "";
    public int Count, Type, Score;
    public string Icon = "", Des = "";
    public int ShowGoto;
}

public sealed class ConfigTaskAward
{
    public int Id, Score;
    public string Award = "";
}
