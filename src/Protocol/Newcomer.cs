namespace Hedgerow;

/// <summary>Asks when a new player can open the next box of presents.</summary>
public sealed class Proto_NoobBoxLevelReq() : ProtoReqBase<Proto_NoobBoxLevelResp>("noob_awards")
{
    public string? action;
}

public sealed class Proto_NoobBoxLevelResp : ProtoResponseBase
{
    /// <summary>The time until the box can be opened.</summary>
    public long get_award_left_time;
}

/// <summary>Opens a box of presents for new players.</summary>
public sealed class Proto_NoobBoxGetAwardReq() : ProtoReqBase<Proto_NoobBoxGetAwardResp>("noob_awards")
{
    public string? action;
}

public sealed class Proto_NoobBoxGetAwardResp : ProtoResponseBase
{
    /// <summary>Awards in the format of <see cref="AwardText"/>, and the id with which the game confirms that they were given.</summary>
    public string? awards, ap_id;
}

/// <summary>Requests a new player's current task.</summary>
public sealed class Proto_NoobTaskLevelReq() : ProtoReqBase<Proto_NoobTaskLevelResp>("noob_task")
{
    public string? action;
}

public class Proto_NoobTaskLevelResp : ProtoResponseBase
{
    public int task_level;

    /// <summary>The time until the task's award can be claimed.</summary>
    public long allowed_claim_left_time;
}

/// <summary>Claims the award for a new player's task.</summary>
public sealed class Proto_NoobTaskGetAwardReq() : ProtoReqBase<Proto_NoobTaskGetAwardResp>("noob_task")
{
    public string? action;
}

/// <summary>The award, and the next task.</summary>
public sealed class Proto_NoobTaskGetAwardResp : Proto_NoobTaskLevelResp
{
    /// <summary>Awards in the format of <see cref="AwardText"/>, and the id with which the game confirms that they were given.</summary>
    public string? awards, ap_id;
}
