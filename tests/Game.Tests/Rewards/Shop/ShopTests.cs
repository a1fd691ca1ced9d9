/*
 * Plays through purchases from the shop, from packs and from the season pass, and compares coins,
 * lives, items and pages afterwards. GoOnline signs in and waits until the home page is at rest;
 * Buy then presses an offer and confirms it, and the server's reply completes the purchase. Until
 * then it is kept in Player.OpenPurchases, from which a restarted game completes it. Many tests
 * hold back a reply with LostReplies to end the game, leave the level or change the page at that
 * moment, and then check that the goods arrive once.
 */
namespace Hedgerow.Tests;

/// <summary>The shop with the game's own server, as players have it by default.</summary>
public sealed class ShopTests : EventTest
{
    /// <summary>
    /// What a new player owns. The expected amounts are built on it: with the welcome basket, for
    /// example, 2450 + 2500 = 4950.
    /// </summary>
    const int CoinsAtFirst = 2450;

    static UserData Player => User.UserData;

    static WindowHandler Window => GameManager.instance.Window;

    [Fact]
    public void Every_offer_has_a_picture_a_title_and_a_place_in_the_shop()
    {
        GoOnline(passed: 15);
        HttpWrapper http = HttpWrapper.instance;
        ActivityShopSortingConfig order = http.GetActivityShopSortingConfig();
        foreach (ShopInfo row in http.ShopInfos)
        {
            Assert.NotNull(SpriteLoader.instance.GetSprite(row.logo));
            // A title that comes back unchanged is taken as one without a translation.
            Assert.NotEqual(row.title, GameManager.instance.Localize.GetLocalizeValue(row.title));
            // Reading the awards and writing them again has to give the same text, so an item that
            // the game doesn't understand is noticed here.
            Assert.Equal(row.awards, CommonHelper.ConvertAwardStr(CommonHelper.ConvertAwards(row.awards)));
            // A usual row that is in no list would be in the catalogue but could never be found in
            // the shop.
            if (row.type is ShopType.Usual) Assert.Contains(order.shop_list.Values, names => names.Contains(row.name));
        }
        // The opposite direction: each name in a list needs a row. The free gifts are the
        // exception, because they aren't sold.
        Assert.All(order.shop_list.Values.SelectMany(names => names),
            name => Assert.True(name == "free_gift" || http.ShopInfos.Exists(row => row.name == name), $"Nothing is called {name}"));
        Assert.All(order.coin.Concat(order.gift).Concat(order.tag.Keys), name => Assert.Contains(http.ShopInfos, row => row.name == name));
        // Purchases are recognised by their identifier, so two rows must not share one.
        Assert.Equal(http.ShopInfos.Count, http.ShopInfos.DistinctBy(row => row.identifier).Count());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Purchases_on_the_home_page_fly_to_their_counters_and_are_offered_once()
    {
        GoOnline(passed: 15);
        game.Press("Btn_Gold_Bottom");
        Buy("Welcome basket");
        // The shop stays dark until the player is thanked.
        game.RunUntil(() => Page == nameof(Page_PurchaseScucess) || Permanent_Shade.instance.Darkness < 0.8f);
        // The wait above also ends if the screen gets brighter too early. Then another page is
        // open and this check fails.
        Assert.Equal(nameof(Page_PurchaseScucess), Page);
        Assert.Equal((CoinsAtFirst + 2500, 0.99f, true), (Player.Gold.Value, Player.Total_Paid, Player.HasCharged));
        // The basket is a special offer that can be bought once, so it has to be gone already.
        Assert.Empty(HttpWrapper.instance.GetSpecialOffers());
        game.Press("Btn_Continue");
        // The first purchase makes the player a friend of the garden.
        game.RunUntil(() => Page == nameof(Page_VIP));
        game.Press("Btn_Close");
        // Leaves enough time for the flying awards to land, after which the page must accept input
        // again.
        game.Run(8);
        Assert.Equal((nameof(Page_City), true, false), (Page, Window.IsInteractEnable(), Window.GetUIBase<Page_City>()!.IsPlayingFlyAnimation));
        // The counter is updated by the animation, so it could differ from the real number of
        // coins if an award went missing on its way.
        Assert.Equal($"{Player.Gold}", game.Part("Txt_Gold").Get<Label>()!.Text);
        Assert.Equal(2, User.GetItemCount("Prop_5"));
        Assert.Empty(game.Errors);

        // The server remembers the purchase after a restart.
        Restart();
        Assert.Equal((0.99f, true), (Player.Total_Paid, HttpWrapper.instance.HasPurchased("hedgerow.welcome")));
    }

    [Fact]
    public void Showing_the_whole_shop_in_a_level_keeps_the_scroll_position()
    {
        GoOnline(passed: 17);
        SceneLoader.instance.ChangeScene2Battle([new EnterBattleData { LevelId = 18 }], loadingTime: 0.1f);
        game.RunUntil(() => BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running });
        Window.ShowWindow(nameof(Page_GoldStore));
        game.RunUntil(() => Page == nameof(Page_GoldStore));
        LoopList_GoldStore list = game.Part("Scrr_StoreItemList").Get<LoopList_GoldStore>()!;
        list.ToLast();
        game.Run(1);
        float before = game.Part("Tran_Items").Box!.Offset.Y;
        // At the very top, an unchanged position would prove nothing, so the list has to be
        // scrolled noticeably first.
        Assert.True(before > 100);
        int few = list.ItemDatas.Count;
        // The last entry of the short list opens the whole shop. Entries are added, but the
        // player's view must not jump.
        game.Press(list.GetSortedActiveItemList()[^1].Node.FindBelow("Btn_Buy")!, 1);
        Assert.True(list.ItemDatas.Count > few);
        Assert.Equal(before, game.Part("Tran_Items").Box!.Offset.Y);
    }

    [Fact]
    public void The_shop_finds_all_its_rows_in_their_pool()
    {
        GoOnline(passed: 15);
        game.Press("Btn_Gold_Bottom");
        game.RunUntil(() => Page == nameof(Page_GoldStore));
        // Rows are recognised by the start of their node's name, so this check depends on the name
        // of the row's template.
        Assert.All(game.Part("Tran_Items").Children, static row => Assert.StartsWith("Sol_GoldStoreItemPar_", row.Name));
    }

    /// <summary>The server's reply never arrives, whether or not the server has received the purchase.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_confirmed_purchase_is_completed_once_if_the_game_ends_in_between(bool reachesServer)
    {
        GoOnline(passed: 15);
        // Holds back the reply to the purchase. Depending on the argument, the server has sold the
        // basket or knows nothing of it, and the game can't tell the difference.
        var lost = new LostReplies("shop_buy", reachesServer);
        GameManager.instance.Http.Transport = lost;
        game.Press("Btn_Gold_Bottom");
        Buy("Welcome basket");
        game.RunUntil(() => lost.HasRequest);
        // Nothing is paid out before the reply, or the restart would pay it a second time.
        Assert.Equal(CoinsAtFirst, Player.Gold.Value);
        // The first restart completes the purchase, and the second shows that it isn't completed
        // again.
        for (int run = 0; run < 2; run++)
        {
            Restart();
            game.RunUntil(() => Player.OpenPurchases.Count == 0);
            // In the second round no purchase is open and the wait ends at once, so this second
            // gives a duplicate the chance to appear.
            game.Run(1);
            Assert.Equal((CoinsAtFirst + 2500, 0.99f), (Player.Gold.Value, Player.Total_Paid));
        }
    }

    [Fact]
    public void The_player_is_thanked_for_every_purchase_that_is_completed_late()
    {
        GoOnline(passed: 25);
        string[] types = [ShopType.FirstComeback, ShopType.SeasonPass, ShopType.SpecialOffer];
        // Writes the purchases as if the game had ended before their replies. Each gets the row
        // that the shop has for its type.
        Player.OpenPurchases.AddRange(types.Select(type => new Purchase { Id = type, Row = HttpWrapper.instance.RowOf(type)! }));
        // Marks the data as changed so that the open purchases are saved and the restarted game
        // finds them.
        User.SetUserDataDirty();
        Restart();
        game.RunUntil(() => Player.OpenPurchases.Count == 0);
        WaitForRest();
        // The season pass has a page of its own for thanks. It comes last, although the pass is
        // second in the list of purchases.
        Assert.Equal(["Page_PurchaseScucess opens", "Page_PurchaseScucess opens", "Page_BattlePassActivityActivate opens"],
            game.Lines.Where(line => line is "Page_PurchaseScucess opens" or "Page_BattlePassActivityActivate opens"));
        // The comeback pack has 1500 coins and the basket 2500, while the pass adds none.
        Assert.Equal(CoinsAtFirst + 1500 + 2500, Player.Gold.Value);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_purchase_with_an_item_of_a_newer_version_waits_for_the_update()
    {
        GoOnline(passed: 15);
        string identifier = HttpWrapper.instance.RowOf(ShopType.SpecialOffer)!.identifier;
        // Both purchases have an identifier that the server sells, so they differ only in whether
        // the game knows the item.
        foreach (string awards in (string[])["Prop_new=3", "Gold=5"])
            Player.OpenPurchases.Add(new Purchase { Id = awards, Row = new() { identifier = identifier, awards = awards } });
        User.SetUserDataDirty();
        Restart();
        // The purchase behind the unknown one must be completed all the same: one that has to wait
        // doesn't block the others.
        game.RunUntil(() => Player.Gold == CoinsAtFirst + 5);
        game.Run(1);
        // The unknown item stays among the open purchases, so it isn't lost before the update.
        Assert.Equal("Prop_new=3", Assert.Single(Player.OpenPurchases).Id);
    }

    [Fact]
    public void A_purchase_that_is_completed_while_another_page_is_open_waits_with_its_thanks()
    {
        GoOnline(passed: 25);
        Player.OpenPurchases.Add(new Purchase { Id = "late", Row = HttpWrapper.instance.RowOf(ShopType.SpecialOffer)! });
        User.SetUserDataDirty();
        Restart();
        var lost = new LostReplies("shop_buy");
        // Set after the restart, to catch the request with which the new game completes the open
        // purchase.
        GameManager.instance.Http.Transport = lost;
        game.RunUntil(() => lost.HasRequest);
        WaitForRest();
        // Opens another page while the reply is outstanding, and the reply then arrives behind it.
        game.Press("Btn_Gold_Bottom");
        lost.Arrive();
        game.Run(2);
        // The coins count at once, but the page isn't interrupted. The spaces are removed because
        // the label groups the digits.
        Assert.Equal((nameof(Page_GoldStore), $"{CoinsAtFirst + 2500}"), (Page, game.Part("Txt_Gold").Get<Label>()!.Text.Replace(" ", "")));
        game.Press("Btn_Close");
        // Closing the shop leads back to the home page, where the thanks can now be shown.
        game.RunUntil(() => Page == nameof(Page_PurchaseScucess));
        game.Press("Btn_Continue");
        WaitForRest();
        Assert.Equal(nameof(Page_City), Page);
        Assert.Empty(game.Errors);
    }

    /// <summary>On weekends, the second price in the shop and the button that confirms a purchase are in the same place.</summary>
    /// <param name="seconds">Seconds between the clicks.</param>
    [Theory]
    [InlineData(0.25, nameof(Page_PracticePurchase))]
    [InlineData(0.8, nameof(Page_PurchaseScucess))]
    public void Only_a_double_click_is_too_quick_to_confirm_a_purchase(double seconds, string page)
    {
        // The clock is set before the game starts, because the arrangement of the offers depends
        // on the day.
        game.Clock.Now = new(2026, 5, 8, 12, 0, 0, TimeSpan.Zero);
        GoOnline(passed: 25);
        game.Press("Btn_Gold_Bottom");
        game.Run(1);
        // Presses the second entry and waits for the given time. The pointer stays there, over the
        // place where the button to confirm appears.
        game.Press(game.Part("Scrr_StoreItemList").Get<LoopList_GoldStore>()!.GetSortedActiveItemList()[1].Node.FindBelow("Btn_Buy")!, seconds);
        // Clicks at the same place. After 0.25 seconds the click must be ignored, and after 0.8
        // seconds it has to buy.
        game.Click(3);
        Assert.Equal(page, Page);
    }

    /// <summary>The server sold it, but the reply was lost and then the network failed. The goods still arrive, and only once.</summary>
    [Fact]
    public void Repeating_a_purchase_without_a_network_loses_nothing()
    {
        GoOnline(passed: 15);
        // This transport answers the purchase with a timeout instead of staying silent, so the
        // game shows a message and lets the player try again.
        var lost = new LostReplies("shop_buy") { Answer = new HttpReply(EHttpRequestResult.TimeOut, []) };
        GameManager.instance.Http.Transport = lost;
        game.Press("Btn_Gold_Bottom");
        Buy("Welcome basket");
        game.RunUntil(Permanent_Tips.instance.IsShow);
        Permanent_Tips.instance.Close();
        // From now on nothing gets through, so the second attempt fails in another way than the
        // first. It must not discard what is known of the first.
        lost.IsOffline = true;
        Buy("Welcome basket");
        game.RunUntil(Permanent_Tips.instance.IsShow);
        Assert.Equal(CoinsAtFirst, Player.Gold.Value);
        // The new game has a network again and asks for the purchase that is still open.
        Restart();
        game.RunUntil(() => Player.OpenPurchases.Count == 0);
        // Although the player confirmed twice, the coins and the price are counted once.
        Assert.Equal((CoinsAtFirst + 2500, 0.99f), (Player.Gold.Value, Player.Total_Paid));
    }

    /// <summary>After the restart, the level for which the moves were bought can't be continued, so the next one starts with them.</summary>
    [Theory]
    [InlineData(EPollingPos.EnergyStore_Energy, 5, 0)]
    [InlineData(EPollingPos.BattleReborn_Step, 0, 1)]
    public void The_extras_of_a_pack_also_arrive_if_the_game_ends_in_between(EPollingPos ranOut, int lives, int moves)
    {
        GoOnline(passed: 15);
        while (User.HasEnergy()) User.ChangeEnergy(-1, ERecordSundryType.金手指, isBroadcastMessage: true);
        var lost = new LostReplies("shop_buy");
        GameManager.instance.Http.Transport = lost;
        // Tells the purchase what the player had run out of, since this decides on the extra: all
        // five lives in one case and five moves in the other.
        HttpWrapper.instance.StartPay(ERecordSundryType.来源_内购, HttpWrapper.instance.RowOf(ShopType.FirstComeback)!, ranOut: ranOut);
        game.Press("Btn_Buy");
        game.RunUntil(() => lost.HasRequest);
        Restart();
        game.RunUntil(() => Player.OpenPurchases.Count == 0);
        // The moves can't be given to a level that has ended, so they are kept as one item, while
        // the lives are filled up directly.
        Assert.Equal((CoinsAtFirst + 1500, lives, moves), (Player.Gold.Value, User.GetEnergyCount(), User.GetItemCount(ItemId.FiveMoves)));
        if (moves == 0) return;
        // The player still has no lives in this case and couldn't start the level that is to use
        // the moves.
        User.FillEnergy(ERecordSundryType.None, isBroadcastMessage: true);
        WaitForRest();
        game.Press("Btn_Level");
        game.Press("Btn_StartGame");
        game.RunUntil(() => BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running });
        Assert.Contains(ItemId.FiveMoves, BattleManager.instance.BattleData.PreLevelProps);
        // The moves also have to be listed as paid, unlike the ones that friends of the garden get
        // for free.
        Assert.Contains(ItemId.FiveMoves, BattleManager.instance.BattleData.PaidProps);
        // Starting the level uses the item up, so the next level doesn't get it again.
        Assert.Equal(0, User.GetItemCount(ItemId.FiveMoves));
    }

    [Fact]
    public void A_season_pass_also_arrives_if_the_game_continues_without_knowing_the_season()
    {
        GoOnline(passed: 25);
        var lost = new LostReplies("shop_buy");
        GameManager.instance.Http.Transport = lost;
        HttpWrapper.instance.StartPay(ERecordSundryType.来源_内购, HttpWrapper.instance.RowOf(ShopType.SeasonPass)!);
        game.Press("Btn_Buy");
        game.RunUntil(() => lost.HasRequest);
        // Deletes the stored events, so the restarted game has to complete the pass before it
        // knows any season.
        MemoryHelper.DeleteActivityInfo();
        Restart();
        game.RunUntil(() => Player.OpenPurchases.Count == 0);
        Assert.True(TimedEvents.instance.SeasonPass.IsBattlePassActivate);
    }

    [Fact]
    public void An_offer_that_is_no_longer_sold_costs_nothing_and_disappears()
    {
        GoOnline(passed: 15);
        ShopInfo old = HttpWrapper.instance.ShopInfos.Find(row => row.name == "welcome")!;
        // The server doesn't know this identifier, so the row has the effect of an offer that was
        // withdrawn while the player was looking at it.
        old.identifier = "hedgerow.old";
        game.Press("Btn_Gold_Bottom");
        Buy("Welcome basket");
        // Waits for two things: the player is told, and the catalogue no longer contains this row.
        game.RunUntil(() => Permanent_Tips.instance.IsShow() && !HttpWrapper.instance.ShopInfos.Contains(old));
        Assert.Equal((CoinsAtFirst, 0f, 0), (Player.Gold.Value, Player.Total_Paid, Player.OpenPurchases.Count));
        game.Run(1);
        // The shop is darkened during a purchase. A refusal has to end that too, or the player
        // would be left with a dark page.
        Assert.Equal(0, Permanent_Shade.instance.Darkness);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_catalogue_that_arrives_during_a_press_does_not_cancel_it()
    {
        GoOnline(passed: 15);
        game.Press("Btn_Gold_Bottom");
        game.Run(1);
        // Uses the pointer instead of a direct click, because the catalogue has to arrive between
        // pressing and releasing.
        game.Machine.MovePointer(game.World.Renderer.ToPixel(RowOf("Welcome basket").FindBelow("Btn_Buy")!.WorldPosition));
        game.Machine.Press();
        game.Run();
        // Copies the rows by way of their text, so they are new objects with the same content, as
        // after a reply from the server.
        ShopInfo[] rows = [.. HttpWrapper.instance.ShopInfos.Select(static row => JsonHelper.DeserializeObject<ShopInfo>(JsonHelper.SerializeObject(row))!)];
        HttpWrapper.instance.ShopInfos.Clear();
        HttpWrapper.instance.ShopInfos.AddRange(rows);
        MessageDispatcher.SendMessage(DispatcherName.PRODUCTION_LIST_READY);
        game.Run();
        game.Machine.Release();
        game.Run(0.5);
        // The page to confirm opens only if the button that was pressed still exists when the
        // pointer is released.
        Assert.Equal(nameof(Page_PracticePurchase), Page);
    }

    [Fact]
    public void The_shop_fills_when_its_catalogue_arrives()
    {
        GoOnline(passed: 15);
        ShopInfo[] rows = [.. HttpWrapper.instance.ShopInfos];
        // An empty catalogue stands for one that hasn't arrived, so the shop shows that it is
        // loading and has no rows.
        HttpWrapper.instance.ShopInfos.Clear();
        game.Press("Btn_Gold_Bottom");
        Assert.Equal((true, 0), (game.Part("Tran_CircleLoading").IsActive, game.Part("Tran_Items").GetAll<Sol_GoldStoreItemPar>().Count()));
        HttpWrapper.instance.ShopInfos.AddRange(rows);
        MessageDispatcher.SendMessage(DispatcherName.PRODUCTION_LIST_READY);
        // No time has passed since the message, so the shop has to react to it directly.
        Assert.False(game.Part("Tran_CircleLoading").IsActive);
        Buy("Welcome basket");
        Assert.Empty(game.Errors);
    }

    /// <summary>The pause after a film for lives doesn't matter while there are films for coins.</summary>
    [Fact]
    public void The_shop_shows_when_there_is_another_film()
    {
        GoOnline(passed: 25);
        // Starts the pause that belongs to the films for lives. The button for coins must stay
        // usable in spite of it.
        User.StartCooldown(Page_FreeGift.Pause, 300);
        game.Press("Btn_Gold_Bottom");
        game.Run(0.2);
        Assert.Equal((true, false), (Row("Btn_Buy").IsActive, Row("Btn_Ads_Colding").IsActive));
        // Uses up the films for coins. From here on only a film for lives is left, and its pause
        // matters.
        HttpWrapper.FreeAds!.count_video_gold = HttpWrapper.FreeAds.limit_video_gold;
        MessageDispatcher.SendMessage(DispatcherName.FREE_GIFT_COMPLETE);
        Assert.Equal((false, true), (Row("Btn_Buy").IsActive, Row("Btn_Ads_Colding").IsActive));
        // The pause is over after 300 seconds, and the button has to return without a message from
        // outside.
        game.Run(300);
        Assert.Equal((true, false), (Row("Btn_Buy").IsActive, Row("Btn_Ads_Colding").IsActive));
        Assert.Empty(game.Errors);

        // Looks the row up again at each call, so it also finds one that was rebuilt in the
        // meantime.
        Node Row(string part) => game.Part("Scrr_StoreItemList").GetAll<Sol_GoldStoreItem_Ads>().Single().Node.FindBelow(part)!;
    }

    [Fact]
    public void The_shop_keeps_its_scroll_position()
    {
        GoOnline(passed: 15);
        game.Press("Btn_Gold_Bottom");
        game.Run(1);
        game.Machine.MovePointer(game.World.Renderer.ToPixel(new(0, -6)));
        game.Machine.Press();
        // Drags the list up in nine steps, running the game after each one, so it follows the
        // pointer as it would follow a hand.
        for (int y = -6; y <= 2; y++)
        {
            game.Machine.MovePointer(game.World.Renderer.ToPixel(new(0, y)));
            game.Run();
        }
        game.Machine.Release();
        // Lets the list come to rest. Otherwise its own movement would be mistaken for a jump.
        game.Run(2);
        Node rows = game.Part("Tran_Items");
        float place = rows.Position.Y;
        // The list of events arrives, but the offers are the same, so the rows must not move at
        // all.
        MessageDispatcher.SendMessage(DispatcherName.GET_ACTIVITY_LIST);
        game.Run(0.2);
        Assert.Equal(place, rows.Position.Y);
        HttpWrapper.instance.ShopInfos.RemoveAll(row => row.name == "coins_1");
        MessageDispatcher.SendMessage(DispatcherName.GET_ACTIVITY_LIST);
        game.Run(0.2);
        // With a row missing, the list has to be laid out again. This also shows that the message
        // does reach the shop.
        Assert.NotEqual(place, rows.Position.Y);
    }

    /// <summary>The pack also gives five moves. It is offered to all players who can't afford more moves; other offers appear only once a day.</summary>
    [Theory]
    [InlineData(299, false, true)]
    [InlineData(300, false, false)]
    [InlineData(299, true, true)]
    [InlineData(300, true, false)]
    public void Players_without_coins_are_offered_a_pack_that_continues_a_lost_level(int coins, bool wasOffered, bool isOffered)
    {
        RunOutOfMoves(coins, wasOffered);
        Sol_Polling_RebornPack[] packs = [.. game.Part("Tran_Down").GetAll<Sol_Polling_RebornPack>()];
        // The price of more moves is the limit: with 299 coins the pack is offered, with 300 it
        // isn't.
        Assert.Equal(isOffered ? 1 : 0, packs.Length);
        // The pack itself is among the counted offers. If others were shown before, it is alone at
        // most, and the count can't exceed the number of packs.
        Assert.Equal(!wasOffered, game.Part("Tran_Down").GetAll<PackItemBase>().Count() > packs.Length);
        if (!isOffered) return;
        // Other offers may have a button of the same name, so the click starts from the pack. The
        // next press confirms the purchase.
        packs[0].Node.FindBelow("Btn_Buy")!.Get<MyButton>()!.Click();
        game.Press("Btn_Buy");
        game.RunUntil(() => Page == nameof(Page_PurchaseScucess));
        game.Run(0.5);
        // Lets no time pass, so the wait below sees the first page that follows the thanks.
        game.Press(game.Part("Btn_Continue"), seconds: 0);
        game.RunUntil(() => Page != nameof(Page_PurchaseScucess));
        // The offer doesn't return in between.
        Assert.Equal(nameof(Page_Battle), Page);
        game.Run(1);
        // The last move was used up, so the five moves of the pack are all there are. With 299
        // coins before, the player now has 1799.
        Assert.Equal((coins + 1500, 5, EBattleStatus.BattleStatus_Running),
            (Player.Gold.Value, LevelGame.Rules.getRemainStep(), BattleManager.instance.BattleStatus));
        // The level is running again, but it could be played only if both ways of input were
        // released.
        Assert.True(TouchManager.instance!.EnableTouch && Window.IsInteractEnable());
        Assert.Empty(game.Errors);
    }

    /// <summary>The reply to a purchase that would have continued the level arrives too late for that.</summary>
    [Theory]
    [InlineData("gives up", nameof(Page_LevelDetail))]
    [InlineData("restarts", nameof(Page_Battle))]
    [InlineData("goes home", nameof(Page_City))]
    public void Moves_that_arrive_after_the_level_was_left_are_kept_for_the_next_one(string action, string page)
    {
        RunOutOfMoves(coins: 0);
        var lost = new LostReplies("shop_buy");
        GameManager.instance.Http.Transport = lost;
        game.Part("Tran_Down").GetAll<Sol_Polling_RebornPack>().Single().Node.FindBelow("Btn_Buy")!.Get<MyButton>()!.Click();
        game.Press("Btn_Buy");
        game.RunUntil(() => lost.HasRequest);
        // Another request that the player waited for has ended.
        Permanent_CircleLoading.instance.Close();
        // Leaves the level while the purchase is still under way. All three cases begin like this
        // and differ in where the player goes next.
        GiveUp();
        if (action == "restarts") game.Press("Btn_StartGame");
        if (action == "goes home") game.Press("Btn_Close");
        game.RunUntil(() => Page == page && !GameManager.instance.Scene.IsLoadingScene);
        game.Run(3);
        // Null on the home page if there is no level. The late reply must leave this state as it
        // is.
        EBattleStatus? before = BattleManager.instance?.BattleStatus;
        lost.Arrive();
        game.RunUntil(() => Page == nameof(Page_PurchaseScucess));
        game.Press("Btn_Continue");
        game.Run(1);
        // The home page shows new friends of the garden their gift.
        if (action == "goes home") game.Press("Btn_Close");
        // The moves become an item instead of continuing a level, even if a new one is running.
        // The coins start at 0, so 1500 come from the pack.
        Assert.Equal((page, before, 1500, 1), (Page, BattleManager.instance?.BattleStatus, Player.Gold.Value, User.GetItemCount(ItemId.FiveMoves)));
        Assert.Empty(game.Errors);
    }

    /// <summary>The level is over, and its life is lost. The pass restores all lives, but doesn't continue the level.</summary>
    [Fact]
    public void A_pass_bought_for_lives_after_a_defeat_does_not_continue_the_level()
    {
        RunOutOfMoves(coins: 0);
        GiveUp();
        while (User.HasEnergy()) User.ChangeEnergy(-1, ERecordSundryType.金手指, isBroadcastMessage: true);
        game.Press("Btn_StartGame");
        game.RunUntil(() => Page == nameof(Page_EnergyStore));
        // Opens the purchase of the pass over the store for lives, so the player has run out of
        // lives, not of moves.
        Window.ShowWindow(nameof(Page_BattlePassActivityBuy));
        game.RunUntil(() => Page == nameof(Page_BattlePassActivityBuy));
        game.Press("Btn_Activate");
        game.Press("Btn_Buy");
        game.RunUntil(() => Page == nameof(Page_BattlePassBuyOver));
        game.Press("Btn_Continue");
        game.Run(1);
        // The pass fills up to eight lives, where the packs in other tests fill up to five. No
        // moves are given, as none were missing.
        Assert.Equal((nameof(Page_EnergyStore), 8, 0), (Page, User.GetEnergyCount(), User.GetItemCount(ItemId.FiveMoves)));
        Assert.NotEqual(EBattleStatus.BattleStatus_Running, BattleManager.instance.BattleStatus);
        Assert.Empty(game.Errors);
    }

    /// <summary>The heart shows the new lives only when they have landed.</summary>
    [Fact]
    public void Lives_from_a_pack_fly_into_the_heart()
    {
        GoOnline(passed: 15);
        while (User.GetEnergyCount() > 1) User.ChangeEnergy(-1, ERecordSundryType.金手指, isBroadcastMessage: true);
        game.Press("Btn_Energy");
        game.RunUntil(() => game.Part("Tran_Polling_GiftBox").GetAll<Sol_Polling_RebornPack>().Any());
        game.Run(1);
        game.Part("Tran_Polling_GiftBox").GetAll<Sol_Polling_RebornPack>().First().HandleBuyBtnClick!();
        game.Press("Btn_Buy");
        game.RunUntil(() => Page == nameof(Page_PurchaseScucess));
        // The label is fetched before the awards fly, so the wait below can read it during the
        // whole animation.
        Label heart = Window.GetUIBase<Page_City>()!.Node.FindBelow("Txt_Energy")!.Get<Label>()!;
        game.Press("Btn_Continue");
        game.RunUntil(() => Page == nameof(Page_City));
        List<string> shown = [];
        game.RunUntil(() =>
        {
            // Notes a text only when it differs from the last one, so the list contains the
            // changes and not every moment.
            if (shown.LastOrDefault() != heart.Text) shown.Add(heart.Text);
            return !Window.GetUIBase<Page_City>()!.IsPlayingFlyAnimation;
        });
        // The heart goes from 1 to 5 in one step. An early or a gradual change would leave other
        // entries here.
        Assert.Equal(["1", "5"], shown);
        Assert.Equal(5, User.GetEnergyCount());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_carousel_of_packs_stays_where_it_is_when_a_life_is_restored()
    {
        GoOnline(passed: 12);
        game.RunUntil(() => TimedEvents.instance.NewcomerPack.IsOn);
        while (User.HasEnergy()) User.ChangeEnergy(-1, ERecordSundryType.金手指, isBroadcastMessage: true);
        WaitForRest();
        game.Press("Btn_Energy");
        // Waits until the carousel has moved on by itself. At the first card, a carousel that
        // starts again would look the same as one that stays.
        game.RunUntil(() => IsInMiddle(1));
        User.ChangeEnergy(1, ERecordSundryType.金手指, isBroadcastMessage: true);
        // Long enough for the page to react to the new life, but short, so the carousel's own next
        // step doesn't interfere.
        game.Run(0.1);
        Assert.True(IsInMiddle(1));

        // A card is in the middle if its tab has an active picture. A card that doesn't exist
        // counts as not in the middle.
        bool IsInMiddle(int card) => game.Part("Tran_Tab").Children.ElementAtOrDefault(card)?.Find("Img_Tab") is { IsActive: true };
    }

    /// <summary>Without moves, the player needs the coins of the pack right there.</summary>
    [Fact]
    public void Newcomers_can_buy_their_pack_where_they_run_out_of_lives()
    {
        GoOnline(passed: 12);
        game.RunUntil(() => TimedEvents.instance.NewcomerPack.IsOn);
        while (User.HasEnergy()) User.ChangeEnergy(-1, ERecordSundryType.金手指, isBroadcastMessage: true);
        WaitForRest();
        game.Press("Btn_Energy");
        game.Run(1);
        // The pack that also restores all lives comes first.
        Assert.IsType<Sol_Polling_RebornPack>(game.Part("Tran_Polling_GiftBox").GetAll<PackItemBase>().First());
        // Starts the purchase from the card itself, as the carousel may be showing another one at
        // the moment.
        game.Part("Tran_Polling_GiftBox").GetAll<Sol_Polling_NoobLimitPack>().Single().HandleBuyBtnClick!();
        game.Press("Btn_Buy");
        game.RunUntil(() => Page == nameof(Page_PurchaseScucess));
        game.Press("Btn_Continue");
        game.Run(1);
        // The player stays in the store, whose own counter must already show 2450 + 3000 = 5450
        // coins.
        Assert.Equal((nameof(Page_EnergyStore), $"{CoinsAtFirst + 3000}"), (Page, game.Part("Txt_OwnGoldCount").Get<Label>()!.Text));
        // The pack can be bought once, so its card has to leave the open page.
        Assert.Empty(game.Part("Tran_Polling_GiftBox").GetAll<Sol_Polling_NoobLimitPack>());
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData(0, "comeback_1")]
    [InlineData(0.99f, "comeback_2")]
    [InlineData(9.98f, "comeback_2")]
    [InlineData(9.99f, null)]
    public void Offers_depend_on_what_the_player_has_paid(float paid, string? pack)
    {
        GoOnline(passed: 15);
        game.RunUntil(() => TimedEvents.instance.Running<Activity_RebornGift>() is not null);
        // No pack for lives is offered while the lives are full, whatever the player has paid.
        Assert.Null(HttpWrapper.instance.GetRebornShopInfo(EPollingPos.EnergyStore_Energy));
        User.ChangeEnergy(-1, ERecordSundryType.金手指, isBroadcastMessage: true);
        User.SetTotalPaid(paid);
        // Loads the events again now that the sum is set. The running comeback offer is passed
        // along so that it doesn't end with the new list.
        TimedEvents.instance.LoadActivityList([new ActivityInfo_OldInfo
        {
            event_id = (int)EActivityType.LimitPack, end_ts = Device.UnixTime + 100,
        }, TimedEvents.instance.Running<Activity_RebornGift>()!], fromServer: true);
        // The first pack is for players who have paid nothing, and the second for those below
        // 9.99. At 9.99 itself there is none.
        Assert.Equal(pack, HttpWrapper.instance.GetRebornShopInfo(EPollingPos.EnergyStore_Energy)?.name);
        // The limit pack and the special offer are open only to players who haven't paid yet.
        Assert.Equal(paid == 0, TimedEvents.instance.LimitPack.IsOn);
        Assert.Equal(paid == 0 ? 1 : 0, HttpWrapper.instance.GetSpecialOffers().Count);
    }

    /// <summary>The day starts when the player reaches the required level, and ends whether or not the game is running.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_pack_for_new_players_is_offered_for_one_day(bool isBought)
    {
        GoOnline(passed: 12);
        NewcomerPack pack = TimedEvents.instance.NewcomerPack;
        game.RunUntil(() => pack.IsOn);
        // The offer has just begun, so nearly all of the 86400 seconds of a day are left. The
        // range allows for the time the test has used.
        Assert.InRange(CustomTimer.instance.GetLeftTime(pack.Countdown), 86300, 86400);
        game.Clock.Now += TimeSpan.FromHours(23);
        Restart();
        // The restarted game has its own events, so the pack has to be fetched again.
        pack = TimedEvents.instance.NewcomerPack;
        game.RunUntil(() => pack.IsOn);
        // After 23 hours at most 3600 seconds may be left. More would mean that the day had
        // started anew with the game.
        Assert.InRange(CustomTimer.instance.GetLeftTime(pack.Countdown), 3000, 3600);
        WaitForRest();
        if (isBought)
        {
            game.Press("Btn_NoobLimit");
            game.Press("Btn_Buy");
            // The second button has to be pressed after a pause, because a quick second click
            // isn't accepted as confirmation.
            game.Run(0.5);
            game.Press("Btn_Buy");
            game.RunUntil(() => Page == nameof(Page_AwardGeneral));
            Assert.Equal((CoinsAtFirst + 3000, 1.99f), (Player.Gold.Value, Player.Total_Paid));
        }
        else
        {
            // 23 + 2 = 25 hours have passed since the start, so the day is over while the game is
            // running.
            game.Clock.Now += TimeSpan.FromHours(2);
            game.Run(2);
        }
        Assert.False(pack.IsOn);
        // Neither the purchase nor the end of the day may be forgotten, or the offer would begin
        // again.
        Restart();
        WaitForRest();
        Assert.False(TimedEvents.instance.NewcomerPack.IsOn || game.Part("Btn_NoobLimit").IsActive);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_button_for_new_players_appears_even_if_its_offer_starts_late()
    {
        LostReplies start = new("noob_limit_time_purchase_gift");
        // The transport is set while the game is starting, because the offer may be requested
        // before the sign-in has ended.
        game.GoHome(passed: 12, () => GameManager.instance.Http.Transport = start);
        game.RunUntil(() => start.HasRequest);
        // The home page is complete and at rest without the button, so the late reply has to add
        // it.
        WaitForRest();
        start.Arrive();
        game.Run(1);
        Assert.True(game.Part("Btn_NoobLimit").IsActive);
    }

    [Fact]
    public void The_page_of_the_pack_for_new_players_stays_open_at_midnight()
    {
        GoOnline(passed: 12);
        game.RunUntil(() => TimedEvents.instance.NewcomerPack.IsOn);
        // Ten seconds before midnight, so the day changes while the page is open.
        game.Clock.Now = new(2026, 5, 4, 23, 59, 50, TimeSpan.Zero);
        game.Press("Btn_NoobLimit");
        Activity_Wheel today = TimedEvents.instance.Running<Activity_Wheel>()!;
        // The wheel belongs to one day. Another object shows that the events of the new day have
        // been loaded.
        game.RunUntil(() => TimedEvents.instance.Running<Activity_Wheel>() != today);
        game.Run(1);
        Assert.Equal((5, nameof(Page_LimitPack)), (game.Clock.Now.Day, Page));
    }

    [Fact]
    public void A_lost_reply_about_the_garden_club_is_requested_again()
    {
        LostReplies lost = new("subscription_info") { Answer = new HttpReply(EHttpRequestResult.TimeOut, []) };
        game.GoHome(passed: 21, () => GameManager.instance.Http.Transport = lost);
        game.RunUntil(() => lost.HasRequest);
        // The first request has been lost, and from now on the network works. Nothing here asks
        // again, so the game has to do so by itself.
        GameManager.instance.Http.Transport = HttpTransport.Web;
        // The limit leaves room for a pause of five minutes before the game repeats the request.
        game.RunUntil(() => HttpWrapper.instance.IsVipKnown, mostSeconds: 301);
    }

    [Fact]
    public void Every_buyer_becomes_a_friend_of_the_garden_with_a_daily_gift_and_more_moves()
    {
        GoOnline(passed: 21);
        Assert.False(HttpWrapper.instance.IsVip);
        game.Press("Btn_Gold_Bottom");
        Buy("Welcome basket");
        game.RunUntil(() => Page == nameof(Page_PurchaseScucess));
        game.Press("Btn_Continue");
        WaitFor(nameof(Page_VIP));
        // Counted before the gift is claimed, so the check doesn't depend on what the player owned
        // already.
        int helpers = User.GetItemCount("Prop_1");
        game.Press("Btn_Claim");
        game.RunUntil(() => Page == nameof(Page_AwardGeneral));
        Assert.Equal(helpers + 1, User.GetItemCount("Prop_1"));
        // Gives the page of awards time before the button is pressed.
        game.Run(1.5);
        game.Press("Btn_Continue");
        game.Run(1);
        // The daily gift can't be claimed twice, so another button has to be in its place.
        Assert.True(game.Part("Btn_HasClaimed").IsActive);
        WaitForRest();
        game.Press("Btn_Level");
        game.Press("Btn_StartGame");
        // A film may be offered before the level.
        game.Press("Btn_Close");
        game.RunUntil(() => BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running });
        Assert.Equal(["Prop_8"], BattleManager.instance.BattleData.PreLevelProps);
        // The help at the start is free and must not be listed as paid, unlike moves from a pack.
        Assert.Empty(BattleManager.instance.BattleData.PaidProps);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Nothing_is_sold_without_a_server()
    {
        // Without a function that starts it, the game has no server of its own and nothing to buy
        // from.
        HttpWrapper.StartOwnServer = null;
        game.GoHome(passed: 15);
        game.Press("Btn_Gold_Bottom");
        Assert.True(Permanent_Tips.instance.IsShow());
        // The message replaces the shop, so the page must not exist behind it either.
        Assert.False(Window.ExistWindow(nameof(Page_GoldStore)));
    }

    [Fact]
    public void The_shop_waits_for_a_slow_sign_in()
    {
        LostReplies login = new("login");
        // GoOnline would wait for the sign-in to end, so the game is started directly and the
        // reply held back.
        game.GoHome(passed: 25, () => GameManager.instance.Http.Transport = login);
        game.Press("Btn_Gold_Bottom");
        game.RunUntil(() => login.HasRequest);
        // The shop opens at once and shows that it is loading, because the sign-in can still
        // succeed.
        Assert.Equal((nameof(Page_GoldStore), true), (Page, game.Part("Tran_CircleLoading").IsActive));
        login.Arrive();
        game.RunUntil(() => !game.Part("Tran_CircleLoading").IsActive);
        // The entries don't change while they slide in.
        LoopList_GoldStore list = game.Part("Scrr_StoreItemList").Get<LoopList_GoldStore>()!;
        int count = list.ItemDatas.Count;
        game.Run(1);
        // Entries that were added after the loading sign had gone would move the ones the player
        // is about to press.
        Assert.Equal(count, list.ItemDatas.Count);
        Buy("Welcome basket");
        game.RunUntil(() => Page == nameof(Page_PurchaseScucess));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_shop_does_not_wait_for_a_list_of_events_that_never_arrives()
    {
        LostReplies login = new("login");
        game.GoHome(passed: 25, () => GameManager.instance.Http.Transport = login);
        game.Press("Btn_Gold_Bottom");
        game.RunUntil(() => login.HasRequest);
        // Replaced before the sign-in is answered, so the request for events that follows it is
        // caught as well.
        GameManager.instance.Http.Transport = new LostReplies("get_valid_activity");
        login.Arrive();
        game.Run(5);
        Assert.False(game.Part("Tran_CircleLoading").IsActive);
    }

    [Fact]
    public void The_shop_tells_the_player_if_the_sign_in_fails()
    {
        LostReplies login = new("login", reachesServer: false);
        game.GoHome(passed: 15, () => GameManager.instance.Http.Transport = login);
        game.Press("Btn_Gold_Bottom");
        game.RunUntil(() => login.HasRequest);
        // While the reply is outstanding, the shop waits without a message. The message belongs to
        // the failure.
        Assert.False(Permanent_Tips.instance.IsShow());
        login.Arrive();
        game.RunUntil(Permanent_Tips.instance.IsShow);
    }

    [Fact]
    public void The_shop_does_not_wait_for_an_unreachable_server()
    {
        // The sign-in ends with a timeout, so its failure is already known when the shop is
        // opened, unlike in the test before.
        LostReplies login = new("login") { Answer = new HttpReply(EHttpRequestResult.TimeOut, []) };
        game.GoHome(passed: 15, () => GameManager.instance.Http.Transport = login);
        game.RunUntil(() => login.HasRequest);
        game.Run(0.5);
        game.Press("Btn_Gold_Bottom");
        // Checked right after the press, without further waiting, as there is nothing left to wait
        // for.
        Assert.True(Permanent_Tips.instance.IsShow());
    }

    /// <summary>Players who have bought something may already be friends of the garden.</summary>
    [Fact]
    public void Without_a_server_the_club_does_not_refer_to_the_shop()
    {
        // Without a server the shop can't be opened, so a button that leads to it would be of no
        // use.
        HttpWrapper.StartOwnServer = null;
        game.GoHome(passed: 21);
        game.Press("Btn_VIP");
        game.RunUntil(() => Page == nameof(Page_VIP));
        Assert.False(game.Part("Btn_Shop").IsActive);
    }

    /// <summary>In a wide window, the carousel's other cards lie behind the border.</summary>
    [Fact]
    public void Offers_beside_the_game_cannot_be_pressed()
    {
        game.Machine.WindowSize = new System.Numerics.Vector2(1920, 1080);
        RunOutOfMoves(coins: 0);
        // This point lies beside the game in a window of the size set above, so the two have to be
        // changed together.
        game.Machine.MovePointer(new System.Numerics.Vector2(1694, 1005));
        game.Click(1);
        // If a hidden card had taken the click, the page to confirm a purchase would be open now.
        Assert.Equal(nameof(Page_BattleResurgence), Page);
    }

    /// <summary>Loses a level, up to the page that offers more moves.</summary>
    void RunOutOfMoves(int coins, bool wasOffered = false)
    {
        GoOnline(passed: 17);
        // Has to be set before the level is lost, because the page decides on its offers when it
        // opens.
        MemoryHelper.SetResurgenceOffersFlag(wasOffered);
        SceneLoader.instance.ChangeScene2Battle([new EnterBattleData { LevelId = 18 }], loadingTime: 0.1f);
        game.RunUntil(() => BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running } && LevelGame.Rules.isWaitingForSwap());
        // Set after the level has started, so nothing on the way can change the amount.
        Player.Gold = coins;
        // Leaves exactly one move whatever the level allows: with 20 left, 1 - 20 = -19 is added.
        LevelGame.Rules.increaseStep(1 - LevelGame.Rules.getRemainStep());
        // Plays a move that the game itself would suggest, so the last one is certain to be valid
        // and used up.
        Assert.True(PictureTool.HintedMove.Play());
        game.RunUntil(() => Page == nameof(Page_BattleResurgence));
        game.Run(1);
    }

    /// <summary>Declines every offer, up to the page from which the player can try the level again.</summary>
    void GiveUp() => game.RunUntil(() =>
    {
        // Closing the page may bring up another offer on the same page, so the button is pressed
        // as often as needed.
        if (Page == nameof(Page_BattleResurgence)) game.Press("Btn_Close");
        return Page == nameof(Page_LevelDetail);
    });

    /// <summary>Finds the shop's row with the given title. Rows keep hidden widgets of what they have shown before.</summary>
    Node RowOf(string title) => game.Part("Scrr_StoreItemList").GetAll<Label>().First(label => label.Text == title && label.Node.IsActiveInTree).Node.Parent!;

    /// <summary>Buys the offer with the given title.</summary>
    void Buy(string title)
    {
        // Lets the rows slide in and the page come to rest before one of them is looked up.
        game.Run(1);
        RowOf(title).FindBelow("Btn_Buy")!.Get<MyButton>()!.Click();
        // The page to confirm has a button with the same name as the offers, so it must be open
        // before the next press.
        game.RunUntil(() => Page == nameof(Page_PracticePurchase));
        game.Press("Btn_Buy");
    }

    void GoOnline(int passed)
    {
        game.GoHome(passed);
        // Signing in takes place in the background after the home page has appeared, and the shop
        // needs its catalogue and identifiers.
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        WaitForRest();
    }
}
