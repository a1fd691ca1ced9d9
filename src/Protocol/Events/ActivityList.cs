namespace Hedgerow;

/// <summary>Asks which events run now.</summary>
public sealed class Proto_ActivityListReq() : ProtoReqBase<Proto_ActivityListResp>("get_valid_activity")
{
    /// <summary>By the number of an event: the run of it that the player has not settled. It stays in the list after its end.</summary>
    public Dictionary<string, ActivityUserData> user_data = [];

    /// <summary>Whether events come along that players do not see yet.</summary>
    public bool drafts;
}

/// <summary>The run of an event that a request is about.</summary>
public class ActivityUserData
{
    public int cycling;
}

public sealed class Proto_ActivityListResp : ProtoResponseBase
{
    public List<ActivityInfo> valid_list = [];
}
