namespace Hedgerow;

/// <summary>The medal cup: players of a room compete for medals that levels bring.</summary>
public sealed class Activity_Medal : ActivityInfo
{
    public ActivityNewMedalAwardConfig new_medal_award_config = new();

    /// <summary>The player's room, once there is one.</summary>
    public Proto_MedalActivityResp? new_medal_room_data;

    public bool IsHasRoom() => new_medal_room_data is { member_list.Count: > 0, id.Length: > 0 };
}

public sealed class ActivityNewMedalAwardConfig
{
    /// <summary>Awards by rank: under the number of a run, or "default" for all others.</summary>
    public Dictionary<string, List<ActivityNewMedalAwardConfigItem>> final_awards = [];

    /// <summary>Seconds after the end in which the award can be claimed, and until the ranking is settled.</summary>
    public int max_claim_time, award_time;
}

public sealed class ActivityNewMedalAwardConfigItem : AwardBoxBaseData
{
    public int rank;
}

/// <summary>The room as the server knows it.</summary>
public sealed class Proto_MedalActivityResp : ProtoResponseBase
{
    /// <summary>The status of a cup that takes no more medals.</summary>
    public const int Over = 4;

    public string action = "";
    public int room_cycling, medal_count;

    /// <summary>1 until the ranking is settled, then 0.</summary>
    public int final_award;
    public int rank;
    public string id = "";
    public List<NewMedalActivityPlayerData> member_list = [];
}

/// <summary>A player in the ranking.</summary>
public sealed class NewMedalActivityPlayerData
{
    public int rank;
    public string avatar = "", head_frame = "", name = "", team = "";
    public int badge;
    public string team_id = "";
    public int user_tag, score;
    public bool is_self;
}

/// <summary>Asks for the player's room, or tells how many medals the player has.</summary>
public sealed class Proto_MedalActivityReq() : ProtoReqBase<Proto_MedalActivityResp>("new_medal_game")
{
    public const string Status = "status", Update = "update_score";

    public string action = Status;
    public ActivityUserData user_data = new();

    /// <summary>Only with an update.</summary>
    public int medal_count;
}
