namespace Hedgerow;

/// <summary>Says that a column names something authored, like a text or a sprite: the build checks that it is there.</summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class NamesAttribute(string kind) : Attribute
{
    public string Kind => kind;
}

/// <summary>Says that a column holds awards, like "Gold=100+Prop_5=1": the build reads each of them.</summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class AwardsAttribute : Attribute;

/// <summary>How soon a sound may start again.</summary>
public sealed class ConfigAudio
{
    public string Id = "";

    /// <summary>Seconds as a decimal number.</summary>
    public string Value = "";
}

/// <summary>The order in which pages open by themselves.</summary>
public sealed class ConfigAutoPopupWindow
{
    public string Id = "";
    public int Order, IsOpen;
}

/// <summary>A chapter: its levels, the last one included, and its pictures.</summary>
public sealed class ConfigChapter
{
    public int Id;
    [Names("text")] public string ChapterName = "";
    public int StartLevel, EndLevel;
    [Names("sprite")] public string Icon = "", CityBgName = "", BattleBgName = "";
    public int TriggerStoryLevelId;
}

/// <summary>Something that the home page does by itself, in its order.</summary>
public sealed class ConfigCityAction
{
    public string Id = "";
    public int Order, IsOpen, IsInvitation;

    /// <summary>Days for which its page does not open by itself again.</summary>
    public int RestDays;
}

/// <summary>What an event of the game is called in the reports.</summary>
public sealed class ConfigGameAnalytics
{
    public int Id;
    public string EventId = "", EventType = "", TriggerParameters = "";
}

/// <summary>A setting of the whole game. Whoever reads it converts the text.</summary>
public sealed class ConfigGlobal
{
    public string Id = "", Value = "";
}

/// <summary>A step of the guide for new players. Switches are on when they are 1.</summary>
public sealed class ConfigGuide
{
    public int Id, TriggerLevelId;
    public string TriggerTag = "", GuideType = "";
    public int IsOpen, Order;
    public string Character1 = "", Character1Action = "", Character1In = "", Character1Pos = "", Character1Rotation = "", Character1Out = "";
    public string Character2 = "", Character2Action = "", Character2In = "", Character2Pos = "", Character2Rotation = "", Character2Out = "";
    public string DialogPos = "", DialogIn = "", DialogOut = "";
    public int ShowSkip, ShowOkBtn, CanClickShade, IsGuideOnce;
    public string SelectPos = "", DoubleClickPos = "", SwapPos = "", PropUsePos = "", PropID = "";
    [Awards] public string AwardProp = "";
    [Names("text")] public string GuidDes = "";
    public string StepDes = "", SelectedGameObject = "";
}

/// <summary>The types of items, by their numbers in the table.</summary>
public static class ItemType
{
    /// <summary>Helpers before a level and in it; those that last for a time are among them.</summary>
    public const int BeforeLevel = 1, InLevel = 2;

    public const int Lives = 3, UnlimitedLives = 4, Gold = 5, Head = 7, DoubleBonus = 9;
}

/// <summary>Ids of items that code asks for. The table says what each of them is.</summary>
public static class ItemId
{
    public const string Gold = "Gold", Lives = "Energy", UnlimitedLives = "InfiniteEnergy", DoubleBonus = "InfiniteDoubleBuff";

    /// <summary>Helpers before a level.</summary>
    public const string Rainbow = "Prop_1", BombAndLine = "Prop_3", Goldfish = "Prop_fly";

    /// <summary>Helpers in a level.</summary>
    public const string Glove = "Prop_4", Hammer = "Prop_5", Shuffle = "Prop_6", Rakes = "Prop_7", Rockets = "Prop_14", Bomb = "Prop_15";

    /// <summary>More moves. Those that are bought come along into the next level by themselves.</summary>
    public const string ThreeMoves = "Prop_8", FiveMoves = "Prop_2";

    const string ForATime = "Infinite";

    /// <summary>The twin of a helper that lasts for a time.</summary>
    public static string Timed(string counted) => ForATime + counted;

    /// <summary>The twin of a helper that is counted; a counted one is its own.</summary>
    public static string Counted(string id) => id.Replace(ForATime, "");
}

/// <summary>Everything that a player can own or be given.</summary>
public sealed class ConfigItem
{
    public string Id = "";
    public int Type, SubType;
    [Names("text")] public string Name = "";
    [Names("sprite")] public string Icon = "";

    /// <summary>1 for props that last for a time instead of being counted.</summary>
    public int IsInfiniteProp;
    [Names("text")] public string Desc = "";

    /// <summary>The level that must be passed before it is there.</summary>
    public int LevelLimit;
    public int Order;

    /// <summary>Its picture when it flies up; its icon where this is empty.</summary>
    [Names("sprite")] public string FloatSpriteName = "";
    public string BattlePropConfigId = "", HeadConfigId = "";
}

/// <summary>A text in all languages.</summary>
public sealed class ConfigLanguage
{
    public string StringID = "";
    public string zhcn = "", en = "", es = "", ja = "", tr = "", fr = "", de = "", it = "", ko = "", pt = "", nl = "", ru = "", zhtw = "";
}

/// <summary>What the game knows of a level before it is played.</summary>
public sealed class ConfigLevel
{
    public int Id, Score_star1, Score_star2, Score_star3;

    /// <summary>0 normal, 1 difficult, 10 bonus, 11 endless.</summary>
    public int LevelType;

    /// <summary>The helper that pieces of one kind call; 0 for none.</summary>
    public int SkillType;
    public int CollectPiecesType, CollectPiecesAmount;

    /// <summary>Cells where props may be put, and cells that fish leave alone.</summary>
    public string ReleasePropInfo = "", FishExceptPos = "";
}

/// <summary>What the boxes for passed levels hold, one after the other.</summary>
public sealed class ConfigLevelBoxAward
{
    public int Id;
    [Awards] public string Award = "";
}

/// <summary>How likely a prop is given for a film before a level.</summary>
public sealed class ConfigPreLevelAdsAward
{
    public string Id = "";
    public int Weight;
}

/// <summary>An offer of props for coins.</summary>
public sealed class ConfigPropStore
{
    public int Id;
    public string PropID = "";
    public int Price, BuyCount;
}

/// <summary>What it costs to go on in a lost level, and what comes with it. The key counts how often the player has gone on.</summary>
public sealed class ConfigReborn
{
    public int Id, SpendGold;
    [Awards] public string AwardItem = "", AdAwardItem = "";
}

/// <summary>What the box for collected stars holds, one after the other.</summary>
public sealed class ConfigStarAward
{
    public int Id, StarCount;
    [Awards] public string Award = "";
}

/// <summary>The level that opens a page or feature, and how that is told.</summary>
public sealed class ConfigSystemUnlock
{
    public string Id = "";
    public int UnlockLevelId;
    [Names("text")] public string SystemName = "", LockTips = "", UnlockTips = "";
    [Names("sprite")] public string Icon = "";
    public string OpenWindow = "";
    public int IsShowPage;
}
