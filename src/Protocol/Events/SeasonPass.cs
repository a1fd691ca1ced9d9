using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>The season pass event: keys from levels unlock a series of awards, with a second row for players who own the pass.</summary>
public sealed class Activity_BattlePass : ActivityInfo
{
    public ActivityBattlePassAwardConfig battlepass_config = new();
    public int final_award;

    /// <summary>Whether the player owns the pass.</summary>
    public bool is_pass;

    /// <summary>The player's season as stored on the server.</summary>
    public ActivityBattlePassData? battlepass_data;

    List<ActivityBattlePassAwardConfigData> Free => battlepass_config.battlepass_award_free;

    List<ActivityBattlePassAwardConfigData> Pass => battlepass_config.battlepass_award_battlepass;

    public override string? FindError() =>
        Free.Count == 0 ? "battlepass_award_free is empty"
        : Pass.Count < Free.Count ? $"battlepass_award_battlepass has only {Pass.Count} of the {Free.Count} levels in battlepass_award_free"
        : null;

    /// <summary>Claimed awards are stored by their level. If a level occurs twice in a row, players get only one of its awards.</summary>
    public override string? FindWarning() =>
        !IsRising(Free.Select(static row => row.level)) ? "the levels in battlepass_award_free don't rise"
        : !IsRising(Pass.Select(static row => row.level)) ? "the levels in battlepass_award_battlepass don't rise"
        : null;
}

public sealed class ActivityBattlePassAwardConfig
{
    /// <summary>The levels of both rows, starting at level 0. Levels that only the second row has are ignored.</summary>
    public List<ActivityBattlePassAwardConfigData> battlepass_award_free = [], battlepass_award_battlepass = [];

    /// <summary>The safe after the last level, which keeps filling with coins.</summary>
    public ActivityBattlePassAwardConfigData final_award = new();

    public float price;
}

public sealed class ActivityBattlePassAwardConfigData : AwardBoxBaseData
{
    /// <summary>The level, and how many keys it needs.</summary>
    public int level, count;

    /// <summary>For the safe only: its capacity in coins, the keys for one step, and the coins that a step adds.</summary>
    public int max_gold, cost_key, get_gold;

    /// <summary>Computed by the game: the total of keys up to this level, the steps of the safe, and the level at which the safe starts.</summary>
    [JsonIgnore] public int count_total, max_time, FinalAwardStartLevel;

    [JsonIgnore] public bool isClaimed;
}

/// <summary>The data that the server stores about a player's season.</summary>
public sealed class ActivityBattlePassData
{
    public int cycling, final_award;
    public bool is_pass;
}

/// <summary>Requests the player's season, or reports that the player now owns the pass.</summary>
public sealed class Proto_BattlePassActivityReq() : ProtoReqBase<Proto_BattlePassActivityResp>("battlepass")
{
    public const string Status = "status", Update = "update_data";

    public string action = Status;
    public BattlePassActivityUserData user_data = new();

    /// <summary>Only used with <see cref="Update"/>.</summary>
    public int cycling;
    public ActivityBattlePassData? player_data;
}

public sealed class Proto_BattlePassActivityResp : ProtoResponseBase
{
    public string action = "";

    /// <summary>1 while the season runs, then 0.</summary>
    public int final_award;
    public bool is_pass;
    public ActivityBattlePassData? player_data;
}
