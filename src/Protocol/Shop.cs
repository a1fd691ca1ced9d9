using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>Asks what is sold.</summary>
public sealed class Proto_ShopReq() : ProtoReqBase<Proto_ShopResp>("get_shop_info");

public sealed class Proto_ShopResp : ProtoResponseBase
{
    public List<ShopInfo> info = [];
}

/// <summary>Something that is sold for money.</summary>
public sealed class ShopInfo
{
    /// <summary>How the shop's order and features speak of it.</summary>
    public string name = "";

    /// <summary>Its kind: who is offered it, and what follows a purchase.</summary>
    public string type = "";

    /// <summary>What it gives, as award text.</summary>
    [JsonPropertyName("content")]
    public string awards = "";

    /// <summary>Its own id, by which it is bought.</summary>
    public string identifier = "";
    public double price;

    /// <summary>The sprite of its picture, and the key of its title.</summary>
    public string logo = "", title = "";

    /// <summary>For shops that sell it cheaper, or give more the first time. This one does neither.</summary>
    public double discount;
    public int first_multiple;
}

/// <summary>Buys something. The same order buys it once, however often it is sent.</summary>
public sealed class Proto_ShopBuyReq() : ProtoReqBase<Proto_ShopBuyResp>("shop_buy")
{
    public string identifier = "";

    /// <summary>The game's own number for this purchase.</summary>
    public string order = "";
}

public sealed class Proto_ShopBuyResp : ProtoResponseBase
{
    /// <summary>What all of the player's purchases have cost.</summary>
    public float total_paid;
}

/// <summary>Lets the time of the newcomer's pack begin.</summary>
public sealed class Proto_FreeGiftStartReq() : ProtoReqBase<ProtoResponseBase>("noob_limit_time_purchase_gift")
{
    public string action = "start";
}

/// <summary>Asks whether the player is a VIP ("status"), or for today's gift ("award").</summary>
public sealed class Proto_GetSubscriptionReq() : ProtoReqBase<Proto_GetSubscriptionResp>("subscription_info")
{
    public const string Status = "status", Award = "award";

    public string action = "";

    /// <summary>The day whose gift is meant, since 1970. None stands for the server's today.</summary>
    public long day;
}

public sealed class Proto_GetSubscriptionResp : ProtoResponseBase
{
    /// <summary>The statuses of a gift that was taken before, and of a player who gets none.</summary>
    public const int Claimed = 1, NoVip = 2;

    public bool is_vip;

    /// <summary>The day of the gift, since 1970, and whether it was taken.</summary>
    public long day;
    public bool claimed;

    /// <summary>The gift as award text, and the id under which the server is told that it was given.</summary>
    public string awards = "", ap_id = "";

    /// <summary>Whether each level begins with more moves.</summary>
    public bool bonus_step;
}
