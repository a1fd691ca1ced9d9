using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>The medal cup event: players in a room compete for medals, which they win in levels.</summary>
public sealed class Activity_Medal : ActivityInfo
{
    public ActivityNewMedalAwardConfig new_medal_award_config = new();

    /// <summary>The player's room; null if there is none yet.</summary>
    public Proto_MedalActivityResp? new_medal_room_data;

    public bool IsHasRoom() => new_medal_room_data is { member_list.Count: > 0, id.Length: > 0 };
}

public sealed class ActivityNewMedalAwardConfig
{
    /// <summary>Awards by rank. The key is the number of a run, or "default" for all other runs.</summary>
    public Dictionary<string, List<ActivityNewMedalAwardConfigItem>> final_awards = [];

    /// <summary>Seconds after the end of the event until awards can no longer be claimed, and until the ranking is final.</summary>
    public int max_claim_time, award_time;
}

public sealed class ActivityNewMedalAwardConfigItem : AwardBoxBaseData
{
    public int rank;
}

/// <summary>The player's room, as stored on the server.</summary>
public sealed class Proto_MedalActivityResp : ProtoResponseBase
{
    /// <summary>Status: the cup no longer accepts medals.</summary>
    public const int Over = 4;

    public string action = "";
    public int room_cycling, medal_count;

    /// <summary>1 until the ranking is final, then 0.</summary>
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

    [JsonIgnore]
    public bool IsSelf => is_self;
}

/// <summary>Requests the player's room, or reports how many medals the player has.</summary>
public sealed class Proto_MedalActivityReq() : ProtoReqBase<Proto_MedalActivityResp>("new_medal_game")
{
    public const string Status = "status", Update = "update_score";

    public string action = Status;
    public MedalActivityUserData user_data = new();

    /// <summary>Only used with <see cref="Update"/>: the run, the player's medals, and the highest level that the player has unlocked.</summary>
    public int cycling, medal_count, level;
}
