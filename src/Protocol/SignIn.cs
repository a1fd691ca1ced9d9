namespace Hedgerow;

/// <summary>Requests the state of the daily sign-in, or signs in.</summary>
public sealed class Proto_SignInReq() : ProtoReqBase<Proto_SignInResp>("checkin")
{
    public const string Info = "getinfo", SignIn = "checkin";

    public string action = Info;

    /// <summary>The day whose cards the player saw, in days since 1970. 0 means the server's current day.</summary>
    public long day;
}

public sealed class Proto_SignInResp : ProtoResponseBase
{
    /// <summary>The awards of the day's cards, each in the format of <see cref="AwardText"/>.</summary>
    public List<string> awards = [];

    /// <summary>The start of the day whose sign-in is due or comes next, in milliseconds since 1970.</summary>
    public long next_time;

    /// <summary>Milliseconds until the next sign-in; 0 if one is due now.</summary>
    public long left_time;

    /// <summary>The level that a player must have reached to sign in.</summary>
    public int limit_level;
}
