namespace Hedgerow;

/// <summary>Types of rows in the shop's catalogue. They decide who is offered a row, and where.</summary>
public static class ShopType
{
    /// <summary>Coins and packs that are always available.</summary>
    public const string Usual = "in_shop";

    /// <summary>For players who haven't bought anything yet. Each row can be bought once.</summary>
    public const string SpecialOffer = "special_offer";

    /// <summary>Same as <see cref="SpecialOffer"/>, but only while its event is running.</summary>
    public const string LimitPack = "activity_3";

    /// <summary>Offered when moves or lives have run out, to players who haven't bought anything yet and to those who have bought little.</summary>
    public const string FirstComeback = "activity_4_1", SecondComeback = "activity_4_2";

    public const string Newcomer = "noob_limit_time_purchase_gift";

    /// <summary>The season pass. It adds a second track of awards, which are earned level by level.</summary>
    public const string SeasonPass = "pass";
}
