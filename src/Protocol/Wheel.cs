namespace Hedgerow;

/// <summary>Requests the wheel's awards and the time of the next spin, for servers that run the wheel themselves.</summary>
public sealed class Proto_WheelInfoReq() : ProtoReqBase<Proto_WheelInfoResp>("spin_info2");

public sealed class Proto_WheelInfoResp : ProtoResponseBase
{
    /// <summary>The time until the next free spin.</summary>
    public long left_time;
    public List<WheelAward>? awards_list;

    /// <summary>The price of a spin.</summary>
    public string? gold_cost;

    /// <summary>The level from which the wheel is available.</summary>
    public int level_limit;
    public int spin_status;
}

/// <summary>Spins the wheel.</summary>
public sealed class Proto_GetWheelAwardReq() : ProtoReqBase<Proto_GetWheelAwardResp>("spin2")
{
    public int spin_type;
}

public sealed class Proto_GetWheelAwardResp : ProtoResponseBase
{
    /// <summary>The number of the spin.</summary>
    public int cur_turn;

    /// <summary>Awards in the format of <see cref="AwardText"/>, and the id with which the game confirms that they were given.</summary>
    public string? get_awards, ap_id;

    /// <summary>The time until the next free spin.</summary>
    public long left_time;
}

/// <summary>Awards of one kind on the lucky wheel.</summary>
public sealed class WheelAward
{
    public int type;

    /// <summary>The awards, each in the format of <see cref="AwardText"/>.</summary>
    public string[]? awards;
    public int[]? first_price_index;
}
