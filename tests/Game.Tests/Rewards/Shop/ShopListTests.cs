/*
 * Checks which entries the shop offers and in what order, from a small catalogue, a configuration
 * and the offers available at the time. ShopList.Whole builds the full list and ShopList.Short
 * reduces it for use in a level, so the short list is tested on the result of the whole one. These
 * two need no running game; the test of a coin row starts one for its resources.
 */
namespace Hedgerow.Tests;

public sealed class ShopListTests
{
    /// <summary>
    /// The lists contain "absent", which has no row in the catalogue, and "absent too" among the
    /// places for free gifts. Both have to be passed over.
    /// </summary>
    static readonly ActivityShopSortingConfig Config = new()
    {
        shop_list = new()
        {
            ["default"] = ["free_gift", "welcome", "limit", "pass", "bundle_pack_2", "pack_3", "coins_1", "pack_1", "coins_2", "coins_3", "absent"],
            ["purchase_more_0.99"] = ["coins_3", "bundle_pack_2", "free_gift", "pack_1", "pass"],
        },
        free_gift = new() { disable_after = ["absent too", "limit", "pack_1"] },
        coin = ["coins_1", "coins_2", "coins_3", "welcome"],
        gift = ["pack_1", "bundle_pack_2", "pack_3", "unnamed"],
    };

    /// <summary>
    /// Contains rows that must not appear: "unnamed" and "neither" are in no list of the shop, and
    /// "other" has another type.
    /// </summary>
    static readonly ShopInfo[] Catalogue =
        [.. ((string[])["coins_1", "coins_2", "coins_3", "pack_1", "bundle_pack_2", "pack_3", "unnamed", "neither"]).Select(name => Row(name, "in_shop")),
            Row("other", "activity_4_1")];

    /// <summary>Letters stand for the available offers: S special offer, L limit pack, P season pass, F free gifts.</summary>
    [Theory]
    [InlineData("", "coins_3 bundle_pack_2 pack_1")]
    [InlineData("S", "welcome pack_3 coins_1 pack_1 coins_2 coins_3")]
    [InlineData("SLPF", "welcome limit free_gift pass pack_3 coins_1 pack_1 coins_2 coins_3")]
    [InlineData("F", "coins_3 bundle_pack_2 pack_1 free_gift")]
    [InlineData("P", "coins_3 bundle_pack_2 pack_1 pass")]
    [InlineData("SLPF", "welcome limit coins_1 coins_2 MoreChoice", true)]
    [InlineData("P", "coins_3 bundle_pack_2 pack_1 MoreChoice", true)]
    public void The_shop_shows_the_available_offers_of_its_list(string offered, string expected, bool isShort = false)
    {
        // A special offer selects the "default" list, otherwise "purchase_more_0.99" is used. Free
        // gifts move behind the first name of disable_after that is shown: "limit" with SLPF, but
        // "pack_1" with F alone.
        List<ShopItemData> entries = ShopList.Whole(Catalogue, Config, Offers(offered));
        if (isShort) entries = ShopList.Short(entries);
        // Entries without a row are named by their kind, so free gifts and the button for more
        // offers can be compared as text too.
        Assert.Equal(expected.Split(' '),
            entries.Select(entry => entry.ShopInfo?.name
                ?? (entry.GoldStoreItemType == EGoldStoreItemType.FreeGift ? "free_gift" : $"{entry.GoldStoreItemType}")));
    }

    [Fact]
    public void Without_a_list_nothing_is_sold_and_in_a_level_more_offers_are_always_available()
    {
        Assert.Empty(ShopList.Whole(Catalogue, new(), Offers("SLPF")));
        // Even an empty list gets the entry that opens the whole shop, or a player in a level
        // couldn't get there.
        Assert.Equal(EGoldStoreItemType.MoreChoice, Assert.Single(ShopList.Short([])).GoldStoreItemType);
    }

    [Theory]
    [InlineData("Gold=1000", "1 000")]
    [InlineData("Prop_5=10+Gold=20", "10")]
    public void A_row_of_coins_shows_the_amount_of_its_first_award(string awards, string expected)
    {
        using var game = new TestGame();
        // The row needs the resources but not the home page, so the game is started just this far.
        game.BootResources();
        var row = Sol_GoldStoreItem_SingleGold.Initialization(game.World.Root)!;
        row.InitData(new ShopInfo { awards = awards, logo = "icon_coin" });
        Label amount = row.Node.FindBelow("Txt_Num")!.Get<Label>()!;
        Assert.Equal((true, expected), (amount.Node.IsActive, amount.Text));
    }

    /// <summary>
    /// A missing pass or limit pack is null, while missing special offers are an empty list.
    /// </summary>
    static ShopOffers Offers(string letters) => new(
        letters.Contains('P') ? Row("pass", "pass") : null,
        letters.Contains('L') ? Row("limit", "activity_3") : null,
        letters.Contains('S') ? [Row("welcome", "special_offer")] : [],
        letters.Contains('F'));

    static ShopInfo Row(string name, string type) => new() { name = name, type = type };
}
