using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>Requests the products in the shop.</summary>
public sealed class Proto_ShopReq() : ProtoReqBase<Proto_ShopResp>("get_shop_info");

public sealed class Proto_ShopResp : ProtoResponseBase
{
    public List<ShopInfo> info = [];
}

/// <summary>Requests the order of the products in the shop.</summary>
public sealed class Proto_ShopClientInfoReq() : ProtoReqBase<Proto_ShopClientInfoResp>("get_shop_info_client");

public sealed class Proto_ShopClientInfoResp : ProtoResponseBase
{
    public ActivityShopSortingConfig? config;
}

/// <summary>A product that is sold for money.</summary>
public sealed class ShopInfo
{
    /// <summary>The name by which the shop's sorting and other features refer to it.</summary>
    public string name = "";

    /// <summary>The kind of product: it decides who is offered it, and what happens after a purchase.</summary>
    public string type = "";

    /// <summary>Its contents in the format of <see cref="AwardText"/>.</summary>
    [JsonPropertyName("content")]
    public string awards = "";

    /// <summary>The unique id with which it is bought.</summary>
    public string identifier = "";
    public double price;

    /// <summary>The sprite name of its picture, and the localisation key of its title.</summary>
    public string logo = "", title = "";

    /// <summary>For servers that give a discount, or more on the first purchase. This server does neither.</summary>
    public double discount;
    public int first_multiple;
}

/// <summary>Buys a product. Sending the same order again doesn't buy it twice.</summary>
public sealed class Proto_ShopBuyReq() : ProtoReqBase<Proto_ShopBuyResp>("shop_buy")
{
    public string identifier = "";

    /// <summary>The id that the game gives this purchase.</summary>
    public string order = "";
}

public sealed class Proto_ShopBuyResp : ProtoResponseBase
{
    /// <summary>The total price of all the player's purchases.</summary>
    public float total_paid;
}

/// <summary>Starts the countdown of the newcomer's pack.</summary>
public sealed class Proto_FreeGiftStartReq() : ProtoReqBase<Proto_FreeGiftStartResp>("noob_limit_time_purchase_gift")
{
    public string action = "start";
}

public sealed class Proto_FreeGiftStartResp : ProtoResponseBase
{
    /// <summary>Seconds until the pack expires. Older servers don't send it.</summary>
    public long purchase_left_time;
}

/// <summary>Asks whether the player is a VIP ("status"), or requests the gift of the day ("award").</summary>
public sealed class Proto_GetSubscriptionReq() : ProtoReqBase<Proto_GetSubscriptionResp>("subscription_info")
{
    public const string Status = "status", Award = "award";

    public string action = "";

    /// <summary>The day of the gift, in days since 1970. 0 means the server's current day.</summary>
    public long day;
}

public sealed class Proto_GetSubscriptionResp : ProtoResponseBase
{
    /// <summary>Statuses: the gift was already claimed; the player is not a VIP.</summary>
    public const int Claimed = 1, NoVip = 2;

    public bool is_vip;

    /// <summary>The day of the gift, in days since 1970, and whether it was claimed.</summary>
    public long day;
    public bool claimed;

    /// <summary>The gift in the format of <see cref="AwardText"/>, and the id with which the game confirms that it was given.</summary>
    public string awards = "", ap_id = "";

    /// <summary>Whether each level starts with extra moves.</summary>
    public bool bonus_step;
}
