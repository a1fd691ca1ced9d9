namespace Hedgerow;

/// <summary>Requests the state of the daily sign-in.</summary>
public sealed class Proto_GetSignInInfoReq() : ProtoReqBase<Proto_GetSignInInfoResp>("checkin")
{
    public string action = "getinfo";
}

/// <summary>Signs in for a day. The server reads both requests as this class.</summary>
public sealed class Proto_GetSignInReq() : ProtoReqBase<Proto_GetSignInResp>("checkin")
{
    public const string SignIn = "checkin";

    public string action = SignIn;

    /// <summary>The day whose cards the player saw, in days since 1970. 0 means the server's current day.</summary>
    public long day;
}

public class Proto_GetSignInResp : ProtoResponseBase
{
    /// <summary>The awards of the day's cards, each in the format of <see cref="AwardText"/>.</summary>
    public List<string> awards = [];

    /// <summary>Milliseconds between two sign-ins.</summary>
    public long cd;

    /// <summary>The server's time, in milliseconds since 1970.</summary>
    public long current_time;

    /// <summary>The start of the last day with a sign-in, in milliseconds since 1970; 0 if there is none.</summary>
    public long checked_time;

    /// <summary>The start of the day whose sign-in is due or comes next, in milliseconds since 1970.</summary>
    public long next_time;

    /// <summary>Milliseconds until the next sign-in; 0 if one is due now.</summary>
    public long left_time;
}

public sealed class Proto_GetSignInInfoResp : Proto_GetSignInResp
{
    /// <summary>The level that a player must have reached to sign in.</summary>
    public int limit_level;
}

/// <summary>Requests the award for signing in on consecutive days.</summary>
public sealed class Proto_GetDailySignReq() : ProtoReqBase<Proto_GetDailySignResp>("daily_award_get_info")
{
    /// <summary>The game's time, and the number of consecutive days.</summary>
    public long client_timestamp;
    public int continue_days;
}

public sealed class Proto_GetDailySignResp : ProtoResponseBase
{
    /// <summary>Awards in the format of <see cref="AwardText"/>.</summary>
    public string? awards;
    public int continue_days;
    public long client_timestamp;

    /// <summary>The time from which the next award can be claimed.</summary>
    public long next_time;
}

/// <summary>Claims the award for signing in on consecutive days.</summary>
public sealed class Proto_GetDailySignAwardReq() : ProtoReqBase<Proto_GetDailySignAwardResp>("daily_award_claim")
{
    public long client_timestamp;
    public int continue_days;
}

public sealed class Proto_GetDailySignAwardResp : ProtoResponseBase
{
    public long next_time;
}
