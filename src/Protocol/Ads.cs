namespace Hedgerow;

/// <summary>Tells that a film for a free gift was seen, and asks for the gift.</summary>
public sealed class Proto_AdsAwardReq() : ProtoReqBase<Proto_AdsAwardResp>("video_award")
{
    public const string Energy = "get_energy", Gold = "get_gold";

    /// <summary>Which gift: one of the above.</summary>
    public string action = "";

    /// <summary>The highest level that the player has passed.</summary>
    public int cur_level;

    /// <summary>The game's own number for this film, which brings its gift once however often it is sent.</summary>
    public string film = "";

    /// <summary>The day among whose films it counts, since 1970. None stands for the server's today.</summary>
    public long day;
}

/// <summary>The free gifts as they stand now.</summary>
public sealed class Proto_AdsAwardResp : ProtoResponseBase
{
    /// <summary>The status when no more gifts are due today, or none at the player's level.</summary>
    public const int NoGift = 1;

    /// <summary>The day whose films are counted here, since 1970.</summary>
    public long day;
    public int count_video_gold, count_video_energy, limit_gift_package, cd_video_energy;

    /// <summary>1 for the film that brings the bonus box, too.</summary>
    public int gift_package_received;
    public string gift_package_content = "", award_video_get_energy = "", award_video_get_gold = "";
    public long time_to_next_reset;

    /// <summary>What the server is told once the gift is given.</summary>
    public string ap_id = "";
}
