using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>How far the player has come in each activity.</summary>
public sealed class UserActivityInfos
{
    /// <summary>By the number of the activity's event; under its negative the run before.</summary>
    [JsonConverter(typeof(UserDataActivityInfoConverter))]
    public Dictionary<int, UserActivityInfo> ActivityInfoDic = [];
}

/// <summary>The player's progress in one activity. Those with more to keep have a class of their own.</summary>
public class UserActivityInfo
{
    /// <summary>The run of the activity that this belongs to.</summary>
    public int cycling;
    public int event_id;

    public UserActivityInfo() { }

    protected UserActivityInfo(EActivityType type) => event_id = (int)type;
}

public sealed class UserActivityInfo_Medal() : UserActivityInfo(EActivityType.Medal)
{
    public bool IsShowOpenPage;
    public int MedalCount;

    /// <summary>The last place known in the room.</summary>
    public int Rank;
    public bool IsClaimEnergyAward, IsShowRedRot, IsClaimedFinalAward;
    public string? RoomId;
}

public sealed class UserActivityInfo_BattlePass() : UserActivityInfo(EActivityType.BattlePass)
{
    public bool IsClaimedFinalAward;

    /// <summary>Whether the player has the pass.</summary>
    public bool is_pass;

    /// <summary>The count that the player has seen, and the true one.</summary>
    public int LastCount, CurCount;

    /// <summary>The count that has dropped into the button of the home page.</summary>
    public int HomeCount;
    public bool IsShowBattlePassBuyAwardAni, IsShowedBattlePassGuide;

    /// <summary>Steps whose award was taken.</summary>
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

    /// <summary>Steps of the team's box whose award was taken.</summary>
    public List<int> TeamAwards = [];
    public bool IsClaimedPersonalAward, IsShowRedRot;
    public int Score, LastTeamScore;

    /// <summary>The team that the score belongs to.</summary>
    public string TeamID = "";

    /// <summary>Whether the player's score counts for no team in this run.</summary>
    public bool IsBlack;
    public bool IsCompleteOver, IsShowedTimeOverRedRot, IsShowedActivityPage;

    public UserActivityInfo_TeamCollection() : base(EActivityType.TeamCollection) => cycling = -1;
}

public sealed class UserActivityInfo_Dessert() : UserActivityInfo(EActivityType.Dessert)
{
    public DessertActivityData player_data = new();

    /// <summary>Pieces that have yet to drop into the button of the home page.</summary>
    public int NewPieces;
}

public sealed class UserActivityInfo_EndlessTreasure() : UserActivityInfo(EActivityType.EndlessTreasure)
{
    public int Progress;
    public bool IsShowRedRot;

    /// <summary>The offer of the step that is being bought.</summary>
    public string? CurrentIapId;
    public bool IsOpenedPage;
}

public class UserActivityInfo_CollectionBase : UserActivityInfo
{
    public int CollectionCount;

    /// <summary>Collected since the home page counted last.</summary>
    public int CollectionAdd;

    public UserActivityInfo_CollectionBase() { }

    protected UserActivityInfo_CollectionBase(EActivityType type) : base(type) { }
}

public sealed class UserActivityInfo_CollectionA() : UserActivityInfo_CollectionBase(EActivityType.CollectionA);

public sealed class UserActivityInfo_CollectionB() : UserActivityInfo_CollectionBase(EActivityType.CollectionB);
