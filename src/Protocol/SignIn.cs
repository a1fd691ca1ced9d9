namespace Hedgerow;

/// <summary>Asks how today's sign-in stands, or signs in.</summary>
public sealed class Proto_SignInReq() : ProtoReqBase<Proto_SignInResp>("checkin")
{
    public const string Info = "getinfo", SignIn = "checkin";

    public string action = Info;

    /// <summary>The day whose cards lay on the table, since 1970. None stands for the server's today.</summary>
    public long day;
}

public sealed class Proto_SignInResp : ProtoResponseBase
{
    /// <summary>Award texts, one for each card of the day.</summary>
    public List<string> awards = [];

    /// <summary>Milliseconds since 1970 of the sign-in that is due, or will be next. It is the same for the whole of a day.</summary>
    public long next_time;

    /// <summary>Milliseconds until it is due; 0 when it is.</summary>
    public long left_time;

    /// <summary>The level from which on there are cards.</summary>
    public int limit_level;
}
