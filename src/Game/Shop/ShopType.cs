namespace Hedgerow;

/// <summary>The kinds of what is sold: who is offered it, and where.</summary>
public static class ShopType
{
    /// <summary>Coins and packs that the shop always has.</summary>
    public const string Usual = "in_shop";

    /// <summary>For players who have bought nothing yet, each of them once.</summary>
    public const string SpecialOffer = "special_offer";

    /// <summary>The same, while its event runs.</summary>
    public const string LimitPack = "activity_3";

    /// <summary>Where moves or lives have run out: for players who have bought nothing yet, and for those who have bought little.</summary>
    public const string FirstComeback = "activity_4_1", SecondComeback = "activity_4_2";

    public const string Newcomer = "noob_limit_time_purchase_gift";

    /// <summary>The second track of a season. Its awards come level by level.</summary>
    public const string SeasonPass = "pass";
}
