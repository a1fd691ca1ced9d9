namespace Hedgerow;

/// <summary>Asks for the gift of a code.</summary>
public sealed class Proto_ExchangeCDKeyReq() : ProtoReqBase<Proto_ExchangeCDKeyResp>("cdkey")
{
    public string key = "";

    /// <summary>The highest level that the player has passed.</summary>
    public int level;
}

/// <summary>The gift, or why there is none.</summary>
public sealed class Proto_ExchangeCDKeyResp : ProtoResponseBase
{
    /// <summary>Other values of the status.</summary>
    public const int Unknown = 2, Expired = 3, UsedByPlayer = 4, UsedUp = 5, TooEarly = 6, LevelTooLow = 7, HadOneOfItsKind = 8;

    /// <summary>Awards as text.</summary>
    public string award = "";

    /// <summary>What the server is told once the gift is given.</summary>
    public string ap_id = "";

    /// <summary>The level from which on the code works.</summary>
    public int level;
}
