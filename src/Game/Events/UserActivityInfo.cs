using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>The player's progress in each event.</summary>
public sealed class UserActivityInfos
{
    /// <summary>Progress by event id. The record of the previous run is stored under the negative id.</summary>
    [JsonConverter(typeof(UserDataActivityInfoConverter))]
    public Dictionary<int, UserActivityInfo> ActivityInfoDic = [];
}

/// <summary>The player's progress in one event. Events that store more have their own class.</summary>
public class UserActivityInfo
{
    /// <summary>The run that this record belongs to.</summary>
    public int cycling;
    public int event_id;

    public UserActivityInfo() { }

    protected UserActivityInfo(EActivityType type) => event_id = (int)type;
}

/// <summary>The win streak of a run that is not running now. <see cref="MemoryHelper"/> stores the current one.</summary>
public sealed class UserActivityInfo_ContinueVictory() : UserActivityInfo(EActivityType.ContinueVictory)
{
    public int Wins;
}

public sealed class UserActivityInfo_Medal() : UserActivityInfo(EActivityType.Medal)
{
    public bool IsShowOpenPage;
    public int MedalCount;

    /// <summary>The player's last known rank in the room.</summary>
    public int Rank;
    public bool IsClaimEnergyAward, IsShowRedRot, IsClaimedFinalAward;
    public string? RoomId;
}

public sealed class UserActivityInfo_BattlePass() : UserActivityInfo(EActivityType.BattlePass)
{
    public bool IsClaimedFinalAward;

    /// <summary>Whether the player owns the pass.</summary>
    public bool is_pass;

    /// <summary>The count last shown to the player, and the actual count.</summary>
    public int LastCount, CurCount;

    /// <summary>The count last shown on the home page button.</summary>
    public int HomeCount;
    public bool IsShowBattlePassBuyAwardAni, IsShowedBattlePassGuide;

    /// <summary>Whether the opening of the second row's locks is still to be shown to the player.</summary>
    public bool IsNeedShowBattlePassUnlockAni;

    /// <summary>Levels of the season whose award has been claimed.</summary>
    public List<int> ClaimedFreeAward = [], ClaimedBattlePassAward = [];
}

public sealed class UserActivityInfo_ChristmasGift() : UserActivityInfo(EActivityType.ChristmasGift)
{
    public bool IsClaimedFinalAward;
    public int ChristmasGiftFreeClaimIndex;
}

public sealed class UserActivityInfo_TeamCollection : UserActivityInfo
{
    public bool IsShowOpenPage;

    /// <summary>Required scores of the team boxes that the player has opened.</summary>
    public List<int> TeamAwards = [];
    public bool IsClaimedPersonalAward, IsShowRedRot;
    public int Score, LastTeamScore;

    /// <summary>The team that the score belongs to.</summary>
    public string TeamID = "";

    /// <summary>Whether the player's score is excluded from team scores in this run.</summary>
    public bool IsBlack;
    public bool IsCompleteOver, IsShowedTimeOverRedRot, IsShowedActivityPage;

    public UserActivityInfo_TeamCollection() : base(EActivityType.TeamCollection) => cycling = -1;
}

public sealed class UserActivityInfo_Dessert() : UserActivityInfo(EActivityType.Dessert)
{
    public DessertActivityData player_data = new();

    /// <summary>New pieces that the home page button hasn't shown yet.</summary>
    public int NewPieces;
}

public sealed class UserActivityInfo_EndlessTreasure() : UserActivityInfo(EActivityType.EndlessTreasure)
{
    public int Progress;
    public bool IsShowRedRot;

    /// <summary>The offer that is being purchased for the current step.</summary>
    public string? CurrentIapId;
    public bool IsOpenedPage;
}

public class UserActivityInfo_CollectionBase : UserActivityInfo
{
    public int CollectionCount;

    /// <summary>Items collected since the home page last showed the count.</summary>
    public int CollectionAdd;

    public UserActivityInfo_CollectionBase() { }

    protected UserActivityInfo_CollectionBase(EActivityType type) : base(type) { }
}

public sealed class UserActivityInfo_CollectionA() : UserActivityInfo_CollectionBase(EActivityType.CollectionA);

public sealed class UserActivityInfo_CollectionB() : UserActivityInfo_CollectionBase(EActivityType.CollectionB);
