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
