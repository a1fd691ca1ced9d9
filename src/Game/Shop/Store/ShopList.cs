namespace Hedgerow;

/// <summary>The type of a shop entry, which decides how it looks.</summary>
public enum EGoldStoreItemType : byte { None, BattlePass, NoobLimitPack, FreeGift, LimitPack, Package, Gold, SpecialOffer, MoreChoice }

/// <summary>An entry of the shop.</summary>
/// <param name="ShopInfo">The row on sale. Null for the free gifts and for the button that shows the whole list.</param>
public sealed record ShopItemData(EGoldStoreItemType GoldStoreItemType, ShopInfo? ShopInfo = null);

/// <summary>The current offers for this player, in addition to what is always available.</summary>
/// <param name="SpecialOffers">Offers for new customers.</param>
public sealed record ShopOffers(ShopInfo? SeasonPass, ShopInfo? LimitPack, IReadOnlyList<ShopInfo> SpecialOffers, bool HasFreeGift);

/// <summary>Selects and sorts the entries of the shop.</summary>
public static class ShopList
{
    const string FreeGift = "free_gift";

    /// <summary>The names of the two orders: one for while there are special offers, one for afterwards.</summary>
    const string WithSpecialOffers = "default", Afterwards = "purchase_more_0.99";

    /// <summary>The pack that is hidden while there are special offers.</summary>
    const string Replaced = "bundle_pack_2";

    /// <summary>Number of packs, and of rows with coins, in the short list.</summary>
    const int ShortCount = 2;

    /// <summary>Returns all entries in order. Rows that the order doesn't contain are not shown.</summary>
    public static List<ShopItemData> Whole(IEnumerable<ShopInfo> catalogue, ActivityShopSortingConfig config, ShopOffers offers)
    {
        bool hasSpecialOffers = offers.SpecialOffers.Count > 0;
        IEnumerable<ShopInfo> rows = catalogue.Where(row => row.type == ShopType.Usual && !(hasSpecialOffers && row.name == Replaced));
        List<ShopItemData> entries = [.. rows.Concat(new[] { offers.SeasonPass, offers.LimitPack }.OfType<ShopInfo>()).Concat(offers.SpecialOffers)
            .Select(row => new ShopItemData(TypeOf(row, config), row)).Where(entry => entry.GoldStoreItemType != EGoldStoreItemType.None)];
        if (offers.HasFreeGift) entries.Add(new(EGoldStoreItemType.FreeGift));
        return [.. Order(config, hasSpecialOffers).Select(name => entries.Find(entry => (entry.ShopInfo?.name ?? FreeGift) == name)).OfType<ShopItemData>()];
    }

    /// <summary>Returns the first packs and coins of a list, and a button for the whole list.</summary>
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

    /// <summary>Returns the names of the rows in order. The free gifts follow the first row of <c>disable_after</c> that is listed, or come first.</summary>
    static List<string> Order(ActivityShopSortingConfig config, bool hasSpecialOffers)
    {
        string key = hasSpecialOffers ? WithSpecialOffers : Afterwards;
        List<string> names = [.. config.shop_list.GetValueOrDefault(key) ?? config.shop_list.GetValueOrDefault(WithSpecialOffers) ?? []];
        if (names.Remove(FreeGift))
            names.Insert(config.free_gift.disable_after.Select(name => names.IndexOf(name)).FirstOrDefault(index => index >= 0, -1) + 1, FreeGift);
        return names;
    }
}
