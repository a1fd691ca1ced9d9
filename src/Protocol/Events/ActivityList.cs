namespace Hedgerow;

/// <summary>Requests the list of running events.</summary>
public sealed class Proto_ActivityListReq() : ProtoReqBase<Proto_ActivityListResp>("get_valid_activity")
{
    /// <summary>The run that the player has not settled yet, by event id. It stays in the list after its end.</summary>
    public Dictionary<string, ActivityUserData> user_data = [];

    /// <summary>Whether to include events that players can't see yet.</summary>
    public bool drafts;
}

/// <summary>The run of an event that a request refers to.</summary>
public class ActivityUserData
{
    public int cycling;
}

public sealed class BattlePassActivityUserData : ActivityUserData;

public sealed class MedalActivityUserData : ActivityUserData
{
    /// <summary>The player's room, if the game has its id.</summary>
    public string? room_id;
}

public sealed class TeamCollectionActivityUserData : ActivityUserData
{
    /// <summary>The team for which the player collects.</summary>
    public string? team_id;
}

public sealed class Proto_ActivityListResp : ProtoResponseBase
{
    public List<ActivityInfo> valid_list = [];
}
