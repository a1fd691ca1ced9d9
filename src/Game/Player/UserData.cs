namespace Hedgerow;

/// <summary>All that the player has and has done: one record, saved as a whole. Times are seconds since 1970 by the network's clock.</summary>
public sealed partial class UserData
{
    /// <summary>Coins.</summary>
    public SafeInt Gold;

    /// <summary>Lives held; those that came back since <see cref="EnergyRecoverStartTimestamp"/> come on top.</summary>
    public SafeInt Energy;
    public long EnergyRecoverStartTimestamp;

    /// <summary>Between these times lives cost nothing.</summary>
    public long InfiniteEnergyStart, InfiniteEnergyEnd;

    /// <summary>The highest level that was passed; 0 for none.</summary>
    public SafeInt MaxPassLevelId;

    /// <summary>Levels that were won again since the last one was passed.</summary>
    public int LevelsAgain;

    /// <summary>The player's id on the server; empty until it has given one.</summary>
    public string? UserId;
    public string? UserName;
    public GuideInfo Guide = new();
    public PropData PropData = new();

    /// <summary>The result of every passed level, by its id.</summary>
    public Dictionary<int, LevelData> LevelDatas = [];
    public StarBoxData StarBox = new();
    public HeadInfo Head = new();

    /// <summary>The next reward for passed levels.</summary>
    public int CurrentLevelBoxAwardId = 1;
    public RecordData Record = new();

    /// <summary>Whether the player has opened the page of the season pass.</summary>
    public bool IsJoinedBattlePassActivity;
    public UserActivityInfos ActivityInfos = new();
    public WheelData WheelData = new();

    /// <summary>The days before, the last one at the end.</summary>
    public List<WheelData> OtherWheelDays = [];

    /// <summary>A number of the server's: where its copy has another one, that copy is newer.</summary>
    public int ORRD;
    public LoginDateData LoginDateData = new();
    public TeamArchieveData TeamData = new();
    public int Shop_Max_Level;
    public int ArchiveVersion;

    /// <summary>Money spent so far, in the shop's currency.</summary>
    public float Total_Paid;

    /// <summary>Whether the player ever bought something for money.</summary>
    public bool HasCharged;

    /// <summary>Settings that belong to the player, see <see cref="MemoryHelper"/>. Empty only in records from before they lay here.</summary>
    public Dictionary<string, string> Settings = [];

    /// <summary>What counted on the days before, the last one at the end.</summary>
    public List<PastDay> PastDays = [];

    /// <summary>Ends of what the player has to wait for, by the names of the countdowns.</summary>
    public Dictionary<string, long> Pauses = [];

    /// <summary>What the player has bought and not been given yet.</summary>
    public List<Purchase> OpenPurchases = [];

    /// <summary>Films for free gifts that the player has seen and not been given yet.</summary>
    public List<SeenFilm> SeenFilms = [];

    /// <summary>The highest level that may be played.</summary>
    public int MaxUnlockLevelId => Math.Min(MaxPassLevelId + 1, ChapterHelper.MaxLevelId);

    /// <summary>Gives the record what every new player has.</summary>
    public void SetDefaultData()
    {
        UserId = "";
        UserName = ConfigUtil.ConfigGlobalData["UserDefaultName"].Value;
        Energy = ConfigUtil.GetGlobalInt("MaxEnergyCount");
        Gold = ConfigUtil.GetGlobalInt("InitGoldCount");
        AddProps("InitProp");
        MaxPassLevelId = 0;
        SetDefaultHeadInfo();
    }

    /// <summary>Sees to it that the player has a head. Saves from before there were any get the first ones.</summary>
    public void SetDefaultHeadInfo()
    {
        if (!string.IsNullOrEmpty(Head.CurrentHead)) return;
        AddProps("InitHeadList");
        Head.CurrentHead = ConfigUtil.ConfigGlobalData["InitHead"].Value;
    }

    void AddProps(string setting)
    {
        foreach (Award award in CommonHelper.ConvertAwards(ConfigUtil.ConfigGlobalData[setting].Value))
            PropData.Props.TryAdd(award.Id, new Prop { Id = award.Id, Count = (int)award.Count });
    }
}

/// <summary>Every item that the player holds, by its id. Coins and lives are none of them.</summary>
public sealed class PropData
{
    public Dictionary<string, Prop> Props = [];
}

/// <summary>One item of the player's.</summary>
public sealed class Prop
{
    /// <summary>A key of the item table.</summary>
    public string Id = "";

    /// <summary>How many there are. Of an item that lasts for a time: seconds that wait until the player may use it.</summary>
    public SafeInt Count;

    /// <summary>Whether the item is new to the player.</summary>
    public bool IsFirstGet;
    public bool IsPlayUnlockAnimation;

    /// <summary>Between these times an item that lasts for a time may be used as often as the player likes.</summary>
    public long InfinitePropStartTime, InfinitePropEndTime;
}

/// <summary>How a level was passed for the first time.</summary>
public sealed class LevelData
{
    public int Id, StarCount, Score;
}

/// <summary>Steps of the guide for new players, by their ids.</summary>
public sealed class GuideInfo
{
    /// <summary>Those that were completed.</summary>
    public List<int> Guides = [];

    /// <summary>Those that were shown and reported.</summary>
    public List<int> RealTimeGuides = [];
    public List<int> NewbieGuides = [], Sotries = [];
}

/// <summary>The box that fills with stars.</summary>
public sealed class StarBoxData
{
    /// <summary>Its next reward.</summary>
    public int Id = 1;
    public SafeInt OwnStar;
}

/// <summary>The picture that stands for the player.</summary>
public sealed class HeadInfo
{
    public string? CurrentHead, CurrentHeadFrame;
}

/// <summary>What happened over all the player's time.</summary>
public sealed class RecordData
{
    public int BindFBTimes, BindAppleTimes;
    public bool IsChangedUserName;

    /// <summary>Films watched to their end.</summary>
    public int PlayedRewardAdsTimes;

    /// <summary>Whether the reward for allowing notices was given.</summary>
    public bool IsOpendNotificationPermission;
    public long FirstLaunchedGameTime;
}

public sealed class LoginDateData
{
    public long FirstLoginTimeStamp, LastLoginTimeStamp;
}

public sealed class TeamArchieveData
{
    public int JoinTeamTimes, JoinTeamTimesTest;
}

/// <summary>A day of the player, with the settings that counted on it only.</summary>
public sealed class PastDay
{
    /// <summary>Days since the year 1.</summary>
    public int Day;
    public Dictionary<string, string> Settings = [];
}
