using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>Reports something that happened in the game. All reports have the same URL and differ in their id.</summary>
public abstract class ProtoRecordBaseReq(string id) : ProtoReqBase<ProtoResponseBase>("background_log")
{
    /// <summary>The kind of report.</summary>
    public string id { get; } = id;
}

/// <summary>A report of any kind, as the server reads it.</summary>
public sealed class Proto_RecordReq() : ProtoReqBase<ProtoResponseBase>("background_log")
{
    public string id = "";

    /// <summary>The members that only this kind of report has.</summary>
    [JsonExtensionData]
    public Dictionary<string, object?>? More { get; set; }
}

/// <summary>A report about a level.</summary>
public abstract class ProtoLevelRecordReq(string id) : ProtoRecordBaseReq(id)
{
    public int level_id, level_type;

    /// <summary>The version of the levels, and the variant of the level that the player gets. There is only one.</summary>
    public string level_ver = "", level_ab = "a";
}

/// <summary>A report about a level that wasn't won. Its goals are counted up to 3; the fourth is always 0.</summary>
public abstract class ProtoLevelGoalsRecordReq(string id) : ProtoLevelRecordReq(id)
{
    /// <summary>Seconds that the level took.</summary>
    public int use_time;
    public int target1_complete, target1_total, target2_complete, target2_total, target3_complete, target3_total, target4_complete, target4_total;

    /// <summary>How often the player has continued after running out of moves.</summary>
    public int reborn_time;
}

/// <summary>The daily sign-in.</summary>
public sealed class Proto_RecordSignInReq() : ProtoRecordBaseReq("checkin")
{
    /// <summary>The day of the sign-in cycle.</summary>
    public int day;
}

public sealed class Proto_RecordLevelStartReq() : ProtoLevelRecordReq("level_start")
{
    /// <summary>The player's lives, and the time for which they are unlimited.</summary>
    public int remain_energy, remain_infinit_time;
}

public sealed class Proto_RecordLevelVictoryReq() : ProtoLevelRecordReq("level_victory")
{
    public int star, score;

    /// <summary>Seconds that the level took, and how often the player has continued after running out of moves.</summary>
    public int use_time, reborn_time;

    /// <summary>The moves used and left, and the number of helpers used.</summary>
    public int use_step, remain_step, used_helper_count;
}

public sealed class Proto_RecordLevelDefeatReq() : ProtoLevelGoalsRecordReq("level_defeat");

public sealed class Proto_RecordLevelQuitReq() : ProtoLevelGoalsRecordReq("level_quit")
{
    /// <summary>The moves used and left.</summary>
    public int use_step, remain_step;
}

/// <summary>The player continues a level after running out of moves.</summary>
public sealed class Proto_RecordLevelRebornReq() : ProtoLevelRecordReq("level_reborn")
{
    public int reborn_time;

    /// <summary>How the player has paid to continue.</summary>
    public string reborn_mode = "";
}

/// <summary>A level was won without a star.</summary>
public sealed class Proto_RecordOneStarErrorReq() : ProtoLevelRecordReq("one_star_score_error")
{
    /// <summary>The score for the first star, and the score that the player has reached.</summary>
    public int target, result;
}

public sealed class Proto_RecordGameUsePropReq() : ProtoLevelRecordReq("game_use_item")
{
    public string item_type = "";
    public int remain, count;
}

public sealed class Proto_RecordGainGoldReq() : ProtoRecordBaseReq("gain_gold")
{
    public string from = "";

    /// <summary>The coins received, and those that the player has now.</summary>
    public int count, remain;
}

public sealed class Proto_RecordConsumeGoldReq() : ProtoRecordBaseReq("consume_gold")
{
    public string use_type = "";
    public int count, remain;
}

public sealed class Proto_RecordGainPropReq() : ProtoRecordBaseReq("gain_prop")
{
    public string prop_type = "", from = "";
    public int count, remain;
}

public sealed class Proto_RecordGainPetTicketReq() : ProtoRecordBaseReq("gain_petticket")
{
    public string from = "";
    public int count, remain;
}

public sealed class Proto_RecordConsumePetTicketReq() : ProtoRecordBaseReq("consume_petticket")
{
    public string use_type = "";
    public int count, remain;
}

/// <summary>A step of an offered film, from the click on its button to its end.</summary>
public sealed class Proto_RecordPlayAdsReq() : ProtoRecordBaseReq("ad_tj")
{
    /// <summary>"video" for films that bring a reward, "x_video" for others.</summary>
    public string video_type = "";

    /// <summary>The place in the game, and what happened there.</summary>
    public string video_pt = "", video_action = "";
    public int continue_play_count = 1;
}
