namespace Hedgerow;

/// <summary>How the shop shows an entry.</summary>
public enum EGoldStoreItemType : byte { None, BattlePass, NoobLimitPack, FreeGift, LimitPack, Package, Gold, SpecialOffer, MoreChoice }

/// <summary>An entry of the shop.</summary>
/// <param name="ShopInfo">What it sells; none for the free gifts and for the way to the whole list.</param>
public sealed record ShopItemData(EGoldStoreItemType GoldStoreItemType, ShopInfo? ShopInfo = null);

/// <summary>What is offered to this player at the moment, besides what the shop always has.</summary>
/// <param name="SpecialOffers">For new customers.</param>
public sealed record ShopOffers(ShopInfo? SeasonPass, ShopInfo? LimitPack, IReadOnlyList<ShopInfo> SpecialOffers, bool HasFreeGift);

/// <summary>What the shop shows, and in which order.</summary>
public static class ShopList
{
    const string FreeGift = "free_gift";

    /// <summary>The orders by their names: while there are special offers, and afterwards.</summary>
    const string WithSpecialOffers = "default", Afterwards = "purchase_more_0.99";

    /// <summary>The pack that gives its place to the special offers.</summary>
    const string Replaced = "bundle_pack_2";

    /// <summary>Packs and rows of coins that a player sees in the middle of a level.</summary>
    const int ShortCount = 2;

    /// <summary>All entries. What no order names is not shown.</summary>
    public static List<ShopItemData> Whole(IEnumerable<ShopInfo> catalogue, ActivityShopSortingConfig config, ShopOffers offers)
    {
        bool hasSpecialOffers = offers.SpecialOffers.Count > 0;
        IEnumerable<ShopInfo> rows = catalogue.Where(row => row.type == ShopType.Usual && !(hasSpecialOffers && row.name == Replaced));
        List<ShopItemData> entries = [.. rows.Concat(new[] { offers.SeasonPass, offers.LimitPack }.OfType<ShopInfo>()).Concat(offers.SpecialOffers)
            .Select(row => new ShopItemData(TypeOf(row, config), row)).Where(entry => entry.GoldStoreItemType != EGoldStoreItemType.None)];
        if (offers.HasFreeGift) entries.Add(new(EGoldStoreItemType.FreeGift));
        return [.. Order(config, hasSpecialOffers).Select(name => entries.Find(entry => (entry.ShopInfo?.name ?? FreeGift) == name)).OfType<ShopItemData>()];
    }

    /// <summary>The first packs and coins of a list, and the way to all the others.</summary>
    public static List<ShopItemData> Short(IReadOnlyList<ShopItemData> whole)
    {
        ShopItemData[] packs =
            [.. whole.Where(entry => entry.GoldStoreItemType is not (EGoldStoreItemType.Gold or EGoldStoreItemType.FreeGift)).Take(ShortCount)];
        ShopItemData[] coins = [.. whole.Where(entry => entry.GoldStoreItemType == EGoldStoreItemType.Gold).Take(ShortCount)];
        return [.. whole.Where(entry => packs.Contains(entry) || coins.Contains(entry)), new(EGoldStoreItemType.MoreChoice)];
    }

    static EGoldStoreItemType TypeOf(ShopInfo row, ActivityShopSortingConfig config) => row.type switch
    {
        ShopType.SeasonPass => EGoldStoreItemType.BattlePass,
        ShopType.LimitPack => EGoldStoreItemType.LimitPack,
        ShopType.SpecialOffer => EGoldStoreItemType.SpecialOffer,
        _ when config.coin.Contains(row.name) => EGoldStoreItemType.Gold,
        _ when config.gift.Contains(row.name) => EGoldStoreItemType.Package,
        _ => EGoldStoreItemType.None,
    };

    /// <summary>The names in their order. The free gifts stand behind the first of their neighbours that is in it, or at the top.</summary>
    static List<string> Order(ActivityShopSortingConfig config, bool hasSpecialOffers)
    {
        string key = hasSpecialOffers ? WithSpecialOffers : Afterwards;
        List<string> names = [.. config.shop_list.GetValueOrDefault(key) ?? config.shop_list.GetValueOrDefault(WithSpecialOffers) ?? []];
        if (names.Remove(FreeGift))
            names.Insert(config.free_gift.disable_after.Select(name => names.IndexOf(name)).FirstOrDefault(index => index >= 0, -1) + 1, FreeGift);
        return names;
    }
}
