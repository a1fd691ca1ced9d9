namespace Hedgerow;

/// <summary>The daily tasks and their awards, as the server sends them.</summary>
public sealed class TaskInfo
{
    public List<TaskData> tasks = [];
    public Dictionary<string, List<TaskAwardData>> awards = [];
    public TaskLeftTimeInfo? left_time;
    public PlayerGetInfo? player_get;
    public long cur_day;
}

public sealed class TaskData
{
    public string? task_id;
    public string? task_type;
    public int activeness;
    public int target;
    public int count;
    public string? icon;
    public string? des;
    public bool isShowTips;
    public string? show_goto;
}

public sealed class TaskAwardData
{
    public int award_id;

    /// <summary>Awards in the format of <see cref="AwardText"/>.</summary>
    public string? award;
    public int activeness_require;
    public bool is_claim;
}

public sealed class TaskLeftTimeInfo
{
    public int day;
    public int week;
}

public sealed class PlayerGetInfo;

/// <summary>Reports the player's progress in the daily tasks.</summary>
public sealed class Proto_UpdateTaskReq() : ProtoReqBase<Proto_UpdateTaskResp>("everyday_task_update_task")
{
    /// <summary>The day of the tasks, as in <see cref="TaskInfo"/>.</summary>
    public long cur_day;
    public List<UpdateTaskData>? tasks;
}

public sealed class Proto_UpdateTaskResp : ProtoResponseBase
{
    public List<UpdateTaskResp> tasks = [];
}

/// <summary>How often the player has done a task.</summary>
public sealed class UpdateTaskData
{
    public string? id;
    public int count;
}

/// <summary>A task's progress on the server.</summary>
public sealed class UpdateTaskResp
{
    public string? id;
    public int count, target, activeness;
}

/// <summary>Claims the activity points of a completed task.</summary>
public sealed class Proto_ClaimActivenessReq() : ProtoReqBase<Proto_ClaimActivenessResp>("everyday_task_activeness_claim")
{
    public long cur_day;
    public string? task_id;
    public int count;
}

/// <summary>The activity points of the day, of the week and of the task.</summary>
public sealed class Proto_ClaimActivenessResp : ProtoResponseBase
{
    public int day_activeness, week_activeness, activeness;
}

/// <summary>Claims the award for a number of activity points.</summary>
public sealed class Proto_ClaimAwardReq() : ProtoReqBase<Proto_ClaimAwardResp>("everyday_task_awards_claim")
{
    public long cur_day;
    public string? award_id;
    public int activeness;
    public List<UpdateTaskData>? tasks;
}

public sealed class Proto_ClaimAwardResp : ProtoResponseBase
{
    /// <summary>Awards in the format of <see cref="AwardText"/>, and the id with which the game confirms that they were given.</summary>
    public string? awards, ap_id;
}
