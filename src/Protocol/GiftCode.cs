namespace Hedgerow;

/// <summary>Redeems a gift code.</summary>
public sealed class Proto_ExchangeCDKeyReq() : ProtoReqBase<Proto_ExchangeCDKeyResp>("cdkey")
{
    public string key = "";

    /// <summary>The highest level that the player has passed.</summary>
    public int level;
}

/// <summary>The gift, or the reason for a refusal.</summary>
public sealed class Proto_ExchangeCDKeyResp : ProtoResponseBase
{
    /// <summary>The statuses of a refused code.</summary>
    public const int Unknown = 2, Expired = 3, UsedByPlayer = 4, UsedUp = 5, TooEarly = 6, LevelTooLow = 7, HadOneOfItsKind = 8;

    /// <summary>Awards in the format of <see cref="AwardText"/>.</summary>
    public string award = "";

    /// <summary>The id with which the game confirms that the gift was given.</summary>
    public string ap_id = "";

    /// <summary>The level that a player must have passed to use the code.</summary>
    public int level;
}
