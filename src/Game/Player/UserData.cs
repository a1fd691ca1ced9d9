namespace Hedgerow;

/// <summary>The player's save data: everything they own and have done. Saved as a whole. Times are in seconds since 1970, in network time.</summary>
public sealed partial class UserData
{
    /// <summary>Coins.</summary>
    public SafeInt Gold;

    /// <summary>The number of lives, without those restored since <see cref="EnergyRecoverStartTimestamp"/>.</summary>
    public SafeInt Energy;
    public long EnergyRecoverStartTimestamp;

    /// <summary>The period of unlimited lives.</summary>
    public long InfiniteEnergyStart, InfiniteEnergyEnd;

    /// <summary>The highest level that was passed; 0 for none.</summary>
    public SafeInt MaxPassLevelId;

    /// <summary>The number of levels won again after the last level was passed.</summary>
    public int LevelsAgain;

    /// <summary>The player's id on the server; empty until the server has assigned one.</summary>
    public string? UserId;
    public string? UserName;
    public GuideInfo Guide = new();
    public PropData PropData = new();

    /// <summary>The results of all passed levels, by level id.</summary>
    public Dictionary<int, LevelData> LevelDatas = [];
    public StarBoxData StarBox = new();
    public HeadInfo Head = new();

    /// <summary>The id of the next reward for passed levels.</summary>
    public int CurrentLevelBoxAwardId = 1;
    public RecordData Record = new();

    /// <summary>Whether the player has opened the page of the season pass.</summary>
    public bool IsJoinedBattlePassActivity;
    public UserActivityInfos ActivityInfos = new();
    public WheelData WheelData = new();

    /// <summary>The wheel's data from previous days, the latest last.</summary>
    public List<WheelData> OtherWheelDays = [];

    /// <summary>A number that the server sets. If the server's copy has a different one, that copy is newer.</summary>
    public int ORRD;
    public LoginDateData LoginDateData = new();
    public TeamArchieveData TeamData = new();
    public int Shop_Max_Level;
    public int ArchiveVersion;

    /// <summary>The total amount spent, in the shop's currency.</summary>
    public float Total_Paid;

    /// <summary>Whether the player has ever bought anything with real money.</summary>
    public bool HasCharged;

    /// <summary>The player's settings, see <see cref="MemoryHelper"/>.</summary>
    public Dictionary<string, string> Settings = [];

    /// <summary>The daily settings of previous days, the latest last.</summary>
    public List<PastDay> PastDays = [];

    /// <summary>The end times of the player's cooldowns, by countdown name.</summary>
    public Dictionary<string, long> Pauses = [];

    /// <summary>Purchases that the player has paid for but not received yet.</summary>
    public List<Purchase> OpenPurchases = [];

    /// <summary>Films that the player has watched for free gifts but not received the gifts for yet.</summary>
    public List<SeenFilm> SeenFilms = [];

    /// <summary>The highest level that the player may play.</summary>
    public int MaxUnlockLevelId => Math.Min(MaxPassLevelId + 1, ChapterHelper.MaxLevelId);

    /// <summary>Sets the initial values for a new player.</summary>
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

    /// <summary>Gives the player the default avatar if they have none. Needed for save data from before avatars existed.</summary>
    public void SetDefaultHeadInfo()
    {
        if (!string.IsNullOrEmpty(Head.CurrentHead)) return;
        AddProps("InitHeadList");
        Head.CurrentHead = ConfigUtil.ConfigGlobalData["InitHead"].Value;
    }

    /// <summary>Adds what save data from earlier builds lacks.</summary>
    public void DoUserNewDataCheck() => SetDefaultHeadInfo();

    void AddProps(string setting)
    {
        foreach (Award award in CommonHelper.ConvertAwards(ConfigUtil.ConfigGlobalData[setting].Value))
            PropData.Props.TryAdd(award.Id, new Prop { Id = award.Id, Count = (int)award.Count });
    }
}

/// <summary>All items that the player owns, by id, except coins and lives.</summary>
public sealed class PropData
{
    public Dictionary<string, Prop> Props = [];
}

/// <summary>An item that the player owns.</summary>
public sealed class Prop
{
    /// <summary>The item's key in the item table.</summary>
    public string Id = "";

    /// <summary>The number owned. For time-limited items, the seconds that are saved up until the player unlocks the item.</summary>
    public SafeInt Count;

    /// <summary>Whether the item is new to the player.</summary>
    public bool IsFirstGet;
    public bool IsPlayUnlockAnimation;

    /// <summary>The period in which a time-limited item can be used without limit.</summary>
    public long InfinitePropStartTime, InfinitePropEndTime;
}

/// <summary>The result of the first win in a level.</summary>
public sealed class LevelData
{
    public int Id, StarCount, Score;
}

/// <summary>Tutorial steps, by their ids.</summary>
public sealed class GuideInfo
{
    /// <summary>Completed steps.</summary>
    public List<int> Guides = [];

    /// <summary>Steps that were shown and reported.</summary>
    public List<int> RealTimeGuides = [];
    public List<int> NewbieGuides = [], Sotries = [];
}

/// <summary>The star box, which fills with collected stars.</summary>
public sealed class StarBoxData
{
    /// <summary>The id of the next reward.</summary>
    public int Id = 1;
    public SafeInt OwnStar;
}

/// <summary>The player's avatar.</summary>
public sealed class HeadInfo
{
    public string? CurrentHead, CurrentHeadFrame;
}

/// <summary>Statistics for the player's whole time in the game.</summary>
public sealed class RecordData
{
    public int BindFBTimes, BindAppleTimes;
    public bool IsChangedUserName;

    /// <summary>The number of films watched to the end.</summary>
    public int PlayedRewardAdsTimes;

    /// <summary>Whether the player has received the reward for allowing notifications.</summary>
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

/// <summary>A past day of the player, with its daily settings.</summary>
public sealed class PastDay
{
    /// <summary>Days since the year 1.</summary>
    public int Day;
    public Dictionary<string, string> Settings = [];
}
