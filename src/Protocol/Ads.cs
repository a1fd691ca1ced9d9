namespace Hedgerow;

/// <summary>Reports that the player has watched a film (a rewarded video), and requests the gift for it.</summary>
public sealed class Proto_AdsAwardReq() : ProtoReqBase<Proto_AdsAwardResp>("video_award")
{
    public const string Energy = "get_energy", Gold = "get_gold";

    /// <summary>Which gift: one of the constants above.</summary>
    public string action = "";

    /// <summary>The highest level that the player has passed.</summary>
    public int cur_level;

    /// <summary>The id that the game gives this viewing, so that a repeated request brings the gift only once.</summary>
    public string film = "";

    /// <summary>The day that the film counts towards, in days since 1970. 0 means the server's current day.</summary>
    public long day;
}

/// <summary>The current state of the free gifts.</summary>
public sealed class Proto_AdsAwardResp : ProtoResponseBase
{
    /// <summary>Status: no gifts are left today, or the player's level is too low.</summary>
    public const int NoGift = 1;

    /// <summary>The day that the counts are for, in days since 1970.</summary>
    public long day;

    /// <summary>The level that a player must have passed to get gifts.</summary>
    public int limit_level;
    public int count_video_gold, count_video_energy, limit_gift_package, cd_video_energy;

    /// <summary>1 if this film also brings the bonus box.</summary>
    public int gift_package_received;
    public string gift_package_content = "", award_video_get_energy = "", award_video_get_gold = "";
    public long time_to_next_reset;

    /// <summary>The id with which the game confirms that the gift was given.</summary>
    public string ap_id = "";
}
