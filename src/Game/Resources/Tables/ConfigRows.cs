namespace Hedgerow;

/// <summary>Marks a column that contains the name of an asset, a text or an item. The build checks that it exists.</summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class NamesAttribute(string kind) : Attribute
{
    public string Kind => kind;
}

/// <summary>Marks a column that contains awards, such as "Gold=100+Prop_5=1". The build checks the format.</summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class AwardsAttribute : Attribute;

/// <summary>Marks a column that contains the name of an enumeration's member. The build checks that it exists.</summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class MemberOfAttribute(Type type) : Attribute
{
    public Type Type => type;
}

/// <summary>The minimum time between two starts of the same sound.</summary>
public sealed class ConfigAudio
{
    public string Id = "";

    /// <summary>Seconds, as a decimal number.</summary>
    public string Value = "";
}

/// <summary>The order in which pages open automatically.</summary>
public sealed class ConfigAutoPopupWindow
{
    public string Id = "";
    public int Order, IsOpen;
}

/// <summary>A chapter: its levels, including the last one, and its images.</summary>
public sealed class ConfigChapter
{
    public int Id;
    [Names("text")] public string ChapterName = "";
    public int StartLevel, EndLevel;
    [Names("sprite")] public string Icon = "", CityBgName = "", BattleBgName = "";
    public int TriggerStoryLevelId;
}

/// <summary>An automatic action of the home page, and its order.</summary>
public sealed class ConfigCityAction
{
    public string Id = "";
    public int Order, IsOpen, IsInvitation;

    /// <summary>Days before its page opens automatically again.</summary>
    public int RestDays;
}

/// <summary>The analytics name of an event in the game.</summary>
public sealed class ConfigGameAnalytics
{
    public int Id;
    public string EventId = "", EventType = "", TriggerParameters = "";
}

/// <summary>A global setting. The code that uses it converts the text.</summary>
public sealed class ConfigGlobal
{
    public string Id = "", Value = "";
}

/// <summary>A step of the tutorial. Switches are on if they are 1.</summary>
public sealed class ConfigGuide
{
    public int Id, TriggerLevelId;
    public string TriggerTag = "";
    [MemberOf(typeof(EGuideType))] public string GuideType = "";
    public int IsOpen, Order;
    public string Character1 = "", Character1Action = "", Character1In = "", Character1Pos = "", Character1Rotation = "", Character1Out = "";
    public string Character2 = "", Character2Action = "", Character2In = "", Character2Pos = "", Character2Rotation = "", Character2Out = "";
    public string DialogPos = "", DialogIn = "", DialogOut = "";
    public int ShowSkip, ShowOkBtn, CanClickShade, IsGuideOnce;
    public string SelectPos = "", DoubleClickPos = "", SwapPos = "", PropUsePos = "";
    [Names("item")] public string PropID = "";
    [Awards] public string AwardProp = "";
    [Names("text")] public string GuidDes = "";
    public string StepDes = "", SelectedGameObject = "";
}

/// <summary>The item types, as numbered in the table.</summary>
public static class ItemType
{
    /// <summary>Props chosen before a level or used in it, including those with a time limit.</summary>
    public const int BeforeLevel = 1, InLevel = 2;

    public const int Lives = 3, UnlimitedLives = 4, Gold = 5, Head = 7, DoubleBonus = 9;
}

/// <summary>The ids of items that the code refers to. The table describes each of them.</summary>
public static class ItemId
{
    public const string Gold = "Gold", Lives = "Energy", UnlimitedLives = "InfiniteEnergy", DoubleBonus = "InfiniteDoubleBuff";

    /// <summary>Props chosen before a level.</summary>
    public const string Rainbow = "Prop_1", BombAndLine = "Prop_3", Goldfish = "Prop_fly";

    /// <summary>Props used in a level.</summary>
    public const string Glove = "Prop_4", Hammer = "Prop_5", Shuffle = "Prop_6", Rakes = "Prop_7", Rockets = "Prop_14", Bomb = "Prop_15";

    /// <summary>Extra moves. Those that are bought are taken into the next level automatically.</summary>
    public const string ThreeMoves = "Prop_8", FiveMoves = "Prop_2";

    const string TimedPrefix = "Infinite";

    /// <summary>The id of the time-limited variant of a counted prop.</summary>
    public static string Timed(string counted) => TimedPrefix + counted;

    /// <summary>The id of the counted variant of a time-limited prop. A counted prop's id is returned unchanged.</summary>
    public static string Counted(string id) => id.Replace(TimedPrefix, "");
}

/// <summary>An item: anything that a player can own or receive.</summary>
public sealed class ConfigItem
{
    public string Id = "";
    public int Type, SubType;
    [Names("text")] public string Name = "";
    [Names("sprite")] public string Icon = "";

    /// <summary>1 for props that are unlimited for a time instead of counted.</summary>
    public int IsInfiniteProp;
    [Names("text")] public string Desc = "";

    /// <summary>The level that must be passed to unlock it.</summary>
    public int LevelLimit;
    public int Order;

    /// <summary>The image shown when it floats up; if empty, the icon is used.</summary>
    [Names("sprite")] public string FloatSpriteName = "";
    public string BattlePropConfigId = "", HeadConfigId = "";
}

/// <summary>A text in all languages.</summary>
public sealed class ConfigLanguage
{
    public string StringID = "";
    public string zhcn = "", en = "", es = "", ja = "", tr = "", fr = "", de = "", it = "", ko = "", pt = "", nl = "", ru = "", zhtw = "";
}

/// <summary>The data of a level that is needed before it is loaded.</summary>
public sealed class ConfigLevel
{
    public int Id, Score_star1, Score_star2, Score_star3;

    /// <summary>0 normal, 1 difficult, 10 bonus, 11 endless.</summary>
    public int LevelType;

    /// <summary>The helper that is called by collecting pieces of one kind; 0 for none.</summary>
    public int SkillType;
    public int CollectPiecesType, CollectPiecesAmount;

    /// <summary>Cells where props may be placed, and cells that fish never target.</summary>
    public string ReleasePropInfo = "", FishExceptPos = "";
}

/// <summary>The successive rewards of the level box, which the player gets for passing levels.</summary>
public sealed class ConfigLevelBoxAward
{
    public int Id;
    [Awards] public string Award = "";
}

/// <summary>The probability weight of a prop as the gift for watching a film before a level.</summary>
public sealed class ConfigPreLevelAdsAward
{
    [Names("item")] public string Id = "";
    public int Weight;
}

/// <summary>An offer of props for coins.</summary>
public sealed class ConfigPropStore
{
    public int Id;
    [Names("item")] public string PropID = "";
    public int Price, BuyCount;
}

/// <summary>An offer of coins and props for money.</summary>
public sealed class ConfigGoldStore
{
    public int Id;
    public string Sort = "", Identifier = "";
    [Awards] public string Awards = "";
    public string Tag = "", Price = "", PriceTag = "";
    public int Buy_some_get_one_free;
    public string Prop_id = "", Tag_des = "", Logo = "", Title = "";
}

/// <summary>The price of continuing a lost level, and the items that come with it. The id counts how often the player continues the level, from 1.</summary>
public sealed class ConfigReborn
{
    public int Id, SpendGold;
    [Awards] public string AwardItem = "", AdAwardItem = "";
}

/// <summary>The successive rewards of the star box, which fills with collected stars.</summary>
public sealed class ConfigStarAward
{
    public int Id, StarCount;
    [Awards] public string Award = "";
}

/// <summary>The level that unlocks a page or feature, and the texts that announce it.</summary>
public sealed class ConfigSystemUnlock
{
    public string Id = "";
    [Names("text")] public string SystemName = "";
    public int UnlockLevelId;
    public string ParentSystem = "";
    [Names("text")] public string LockTips = "", UnlockTips = "";
    public string OpenWindow = "";
    [Names("sprite")] public string Icon = "";
    public int IsShowPage;

    /// <summary>A picture with the feature's name in each language, shown instead of <see cref="SystemName"/>.</summary>
    public string WordsImage = "";
}
