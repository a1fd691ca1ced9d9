using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>The season pass: keys from levels lead along a road of awards, with a second row for those who have the pass.</summary>
public sealed class Activity_BattlePass : ActivityInfo
{
    public ActivityBattlePassAwardConfig battlepass_config = new();
    public int final_award;

    /// <summary>Whether the player has the pass.</summary>
    public bool is_pass;
}

public sealed class ActivityBattlePassAwardConfig
{
    /// <summary>The levels of both rows, from level 0 on and equally many.</summary>
    public List<ActivityBattlePassAwardConfigData> battlepass_award_free = [], battlepass_award_battlepass = [];

    /// <summary>The safe behind the last level, which goes on filling with coins.</summary>
    public ActivityBattlePassAwardConfigData final_award = new();

    public float price;
}

public sealed class ActivityBattlePassAwardConfigData : AwardBoxBaseData
{
    /// <summary>The level, and the keys that it takes.</summary>
    public int level, count;

    /// <summary>Of the safe: the coins that fit in, the keys for a step, and the coins that a step brings.</summary>
    public int max_gold, cost_key, get_gold;

    /// <summary>Worked out by the game: the keys up to this level, the steps of the safe, and where it begins.</summary>
    [JsonIgnore] public int count_total, max_time, FinalAwardStartLevel;

    [JsonIgnore] public bool isClaimed;
}

/// <summary>What the server keeps of a player's season.</summary>
public sealed class ActivityBattlePassData
{
    public int cycling, final_award;
    public bool is_pass;
}

/// <summary>Asks for the player's season, or tells the server that the player has the pass now.</summary>
public sealed class Proto_BattlePassActivityReq() : ProtoReqBase<Proto_BattlePassActivityResp>("battlepass")
{
    public const string Status = "status", Update = "update_data";

    public string action = Status;
    public ActivityUserData user_data = new();

    /// <summary>Only with an update.</summary>
    public ActivityBattlePassData? player_data;
}

public sealed class Proto_BattlePassActivityResp : ProtoResponseBase
{
    public string action = "";

    /// <summary>1 while the season runs, then 0.</summary>
    public int final_award;
    public bool is_pass;
}
