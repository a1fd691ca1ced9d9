/*
 * Sets the game's clock around midnight, or days ahead and back, and checks which of the wheel,
 * the cards, the free gifts and the films are still offered afterwards. A test brings a player to
 * the home page with GoHome, lets it settle with WaitForRest, and then runs the game until a page
 * or a value appears. The field game is shared: a restart puts a new TestGame built from the old
 * one in its place, so nodes found earlier belong to the game before. LookAtCards must come before
 * TurnCard, which expects the cards to be open.
 */
namespace Hedgerow.Tests;

/// <summary>Daily offers when the day changes at an awkward moment.</summary>
public sealed class DayTests : EventTest
{
    [Fact]
    public void A_film_that_ends_on_the_next_day_still_gives_a_wheel_spin()
    {
        game.Clock.Now = new(2026, 5, 4, 23, 59, 40, TimeSpan.Zero);
        game.GoHome(passed: 12);
        WaitForRest();
        game.Press("Btn_Wheel");
        game.RunUntil(() => Page == nameof(Page_Wheel));
        // Like a real player, press again if nothing happens.
        game.RunUntil(() =>
        {
            if (Page == nameof(Page_Wheel)) game.Press(game.Part("Btn_Wheel"), 1);
            return Page == nameof(Page_Film);
        });
        // Set only once the film is showing, so that midnight is two seconds away however long the
        // presses before it took.
        game.Clock.Now = new(2026, 5, 4, 23, 59, 58, TimeSpan.Zero);
        game.RunUntil(() => Page != nameof(Page_Film));
        game.RunUntil(() => Page == "Page_AwardGeneral" && game.Part("Btn_Continue").IsActiveInTree);
        game.Run(0.5);
        game.Press("Btn_Continue");
        game.RunUntil(() => Page == nameof(Page_City) && GameManager.instance.Window.IsInteractEnable());
        // The spin counts for the new day, although the wheel was opened on the old one.
        Assert.Equal(1, User.UserData.WheelData.TurnCount);
        Assert.Empty(game.Errors);
    }

    /// <summary>The box has been granted, but the server's data about the new day no longer contains it.</summary>
    [Fact]
    public void The_box_of_the_last_film_opens_even_if_the_day_ends_before_the_film_is_closed()
    {
        game.GoHome(passed: 20);
        WaitForRest();
        // Starting at 1 leaves exactly one film to watch: with a limit of 3, awards are requested
        // for i = 1 and 2, and the click below earns the third.
        for (int i = 1; i < HttpWrapper.FreeAds!.limit_gift_package; i++) HttpWrapper.instance.RequestAdsAwardGet(Proto_AdsAwardReq.Gold, null);
        game.Press("Btn_FreeGift");
        game.Run(1);
        int coins = User.UserData.Gold;
        game.Part("gold").Find("Btn_PlayAds")!.Get<MyButton>()!.Click();
        // The coins arrive while the film is still open, which is the moment at which the day has
        // to change.
        game.RunUntil(() => User.UserData.Gold > coins);
        game.Clock.Now = new(2026, 5, 5, 0, 0, 0, TimeSpan.Zero);
        HttpWrapper.instance.RequestActivityList();
        // A count of zero shows that the new day's data has replaced the old. The film must still
        // be open then, or the test would miss its case.
        game.RunUntil(() => HttpWrapper.FreeAds!.count_video_gold == 0);
        Assert.Equal(nameof(Page_Film), Page);
        game.RunUntil(() => Page == nameof(Page_AwardGeneral));
        game.Run(2);
        game.Press("Btn_Continue");
        Assert.Equal(nameof(Page_AwardBoxOpenNew), Page);
        Assert.Empty(game.Errors);
    }

    /// <summary>The home page opens before the server has announced the new day, which closes the wheel of the old one.</summary>
    [Fact]
    public void The_wheel_opens_by_itself_only_if_it_stays_available()
    {
        game.GoHome(passed: 12);
        WaitForRest();
        game.Clock.Now += TimeSpan.FromDays(5);
        game.Quit();
        var isServerUp = new TaskCompletionSource();
        // The previous delegate is kept in a local, because the replacement has to call it and
        // would otherwise call itself.
        Func<Task<string>> start = HttpWrapper.StartOwnServer!;
        HttpWrapper.StartOwnServer = async () =>
        {
            await isServerUp.Task;
            return await start();
        };
        game = new TestGame(game);
        game.GoHome();
        // The server is still held back, so for three seconds the home page must not open the
        // wheel on the strength of old data.
        game.Run(3);
        Assert.Equal(nameof(Page_City), Page);
        isServerUp.SetResult();
        WaitFor(nameof(Page_Wheel));
        // Opening isn't enough: the wheel must also survive the data that arrives after the
        // server's start.
        game.Run(3);
        Assert.Equal(nameof(Page_Wheel), Page);
    }

    [Fact]
    public void Nothing_behind_the_cards_can_be_pressed()
    {
        game.GoHome(passed: 12);
        WaitForRest();
        // Found while the home page is in front, so that the later press aims at this very button
        // underneath the cards.
        Node level = game.Part("Btn_Level");
        LookAtCards();
        game.Press(level, 1);
        Assert.Equal(nameof(Page_SignIn), Page);
    }

    [Fact]
    public void A_card_can_be_turned_after_a_page_in_front_has_closed()
    {
        game.GoHome(passed: 12);
        WaitForRest();
        LookAtCards();
        GameManager.instance.Window.ShowWindow(nameof(Page_AccountClash));
        game.Run(1);
        // The cards must come back to the front after this message, and the press below then has
        // to turn one.
        MessageDispatcher.SendMessage(DispatcherName.SOCKET_LOGIN_SUCCESS);
        game.RunUntil(() => Page == nameof(Page_SignIn));
        game.Run(1);
        game.Press(game.Part("Tran_SignItemList").FindBelow("Btn_SignItem")!, 1);
        Assert.True(game.Part("Btn_ClaimSingle").IsActive);
    }

    /// <summary>The page can't be closed without turning a card.</summary>
    [Fact]
    public void All_cards_are_dealt_even_if_another_page_appears_meanwhile()
    {
        game.GoHome(passed: 12);
        WaitForRest();
        game.RunUntil(() => game.Part("Btn_SignIn").IsActive);
        // Both pages are requested without a step in between, so the second appears while the
        // first is still opening and dealing its cards.
        GameManager.instance.Window.ShowWindow(nameof(Page_SignIn));
        GameManager.instance.Window.ShowWindow(nameof(Page_PurchaseScucess), [new PurchaseScucessData([], false, false)]);
        game.Run(1);
        game.Press("Btn_Continue");
        game.Run(3);
        Assert.Equal((nameof(Page_SignIn), true), (Page, GameManager.instance.Window.IsInteractEnable()));
        Assert.Equal(HttpWrapper.instance.SignInAwardList.Count, game.Part("Tran_SignItemList").GetAll<Sol_SignCard>().Count());
    }

    [Fact]
    public void Leaving_the_cards_keeps_them_available_and_a_turned_card_keeps_its_award()
    {
        game.GoHome(passed: 20);
        WaitForRest();
        // Opens the cards and restarts without turning one. The second LookAtCards would wait in
        // vain if looking alone used them up.
        LookAtCards();
        Restart();
        WaitForRest();
        LookAtCards();
        int coins = User.UserData.Gold;
        // A card with coins is chosen because its award can be read from the balance.
        // Btn_ClaimSingle isn't pressed before the restart, so turning alone must have granted it.
        Sol_SignCard card = game.Part("Tran_SignItemList").GetAll<Sol_SignCard>().First(card => card.Award.Id == "Gold");
        card.Node.FindBelow("Btn_SignItem")!.Get<MyButton>()!.Click();
        game.Run(1);
        Restart();
        WaitForRest();
        Assert.Equal(coins + card.Award.Count, User.UserData.Gold.Value);
        Assert.False(game.Part("Btn_SignIn").IsActive);
    }

    [Fact]
    public void The_free_gifts_are_announced_once_a_day()
    {
        game.GoHome(passed: 20);
        WaitForRest();
        game.Press("Btn_FreeGift");
        game.Run(1);
        CloseOther();
        // Ten minutes on the same day must not bring the red dot back once the page has been
        // visited. Only the change of day may do so.
        game.Run(600);
        Assert.False(IsAnnounced());
        game.Clock.Now = new(2026, 5, 4, 23, 59, 59, TimeSpan.Zero);
        game.RunUntil(IsAnnounced);

        bool IsAnnounced() => game.Part("Btn_FreeGift").FindBelow("Img_RedDot")!.IsActive;
    }

    [Fact]
    public void The_home_page_shows_a_countdown_to_the_next_day()
    {
        game.Clock.Now = new(2026, 5, 4, 23, 59, 40, TimeSpan.Zero);
        game.GoHome(passed: 12);
        WaitForRest();
        // Twenty seconds remain at the start, so this passes midnight. At 00:00:10, for example,
        // 23:59:50 is left, hence the expected "23:".
        game.Run(30);
        WaitForRest();
        Assert.StartsWith("23:", game.Part("Btn_Wheel").FindBelow("Txt_Time")!.Get<Label>()!.Text);
    }

    [Fact]
    public void A_temporarily_wrong_clock_does_not_block_the_wheel()
    {
        // The first start happens with a clock 400 days off, and the second with the right one.
        // Anything remembered from the wrong date must not hide the wheel.
        game.Clock.Error = TimeSpan.FromDays(400);
        game.GoHome(passed: 12);
        WaitForRest();
        Assert.True(HttpWrapper.instance.IsCanShowWheel());
        game.Quit();
        game.Clock.Error = TimeSpan.Zero;
        game = new TestGame(game);
        game.GoHome();
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        WaitForRest();
        game.Run(70);
        Assert.True(HttpWrapper.instance.IsCanShowWheel());
        Assert.True(game.Part("Btn_Wheel").IsActive);
    }

    /// <summary>Without a network, the server isn't informed until the morning.</summary>
    [Theory]
    [InlineData(20, false)]
    [InlineData(-20, true)]
    public void A_card_turned_around_midnight_does_not_use_up_those_of_the_new_day(int seconds, bool isOffline)
    {
        game.GoHome(passed: 20);
        WaitForRest();
        LookAtCards();
        game.Clock.Now = new(2026, 5, 4, 23, 59, 30, TimeSpan.Zero);
        // The cards were opened before midnight in both cases. With 20 the card is turned at about
        // 00:00:20, and with -20 at about 23:59:40, without a network.
        game.Run(30 + seconds);
        if (isOffline) GameManager.instance.Http.Transport = new LostReplies("") { IsOffline = true };
        TurnCard();
        game.Run(60);
        if (isOffline) game.Clock.Now = new(2026, 5, 5, 8, 0, 0, TimeSpan.Zero);
        GameManager.instance.Http.Transport = HttpTransport.Web;
        // This succeeds only if the first card was counted for the old day, since the button must
        // be offered again.
        LookAtCards();
        TurnCard();
        game.Run(1);
        Restart();
        WaitForRest();
        Assert.False(HttpWrapper.instance.IsSignInDue);
    }

    /// <summary>After being killed a moment later, the game has the card's award but offers no second card. The server is informed at the next start.</summary>
    [Fact]
    public void A_card_can_be_turned_only_once_even_if_the_game_is_killed_in_the_next_frame()
    {
        game.GoHome(passed: 20);
        WaitForRest();
        LookAtCards();
        GameManager.instance.Http.Transport = new LostReplies("checkin", reachesServer: false);
        int coins = User.UserData.Gold;
        Sol_SignCard card = game.Part("Tran_SignItemList").GetAll<Sol_SignCard>().First(card => card.Award.Id == "Gold");
        card.Node.FindBelow("Btn_SignItem")!.Get<MyButton>()!.Click();
        // A single step after the click, then the pending writes are finished and the game is
        // replaced without Quit, as if it had been killed.
        game.Run();
        FileHelper.FlushWrites();
        game = new TestGame(game);
        GameManager.Boot(game.World);
        game.RunUntil(() => HttpWrapper.instance is { IsLogin: true, SignInTime: > 0 });
        Assert.Equal((coins + (int)card.Award.Count, false), (User.UserData.Gold.Value, HttpWrapper.instance.IsSignInDue));
        game.Run(2);
        // Clears the game's own mark, so that the answer to the next request decides whether a
        // card is due. It stays false only if the server knows of the turned card.
        MemoryHelper.SetIsSignIn(false);
        HttpWrapper.instance.RequestSignInInfo();
        game.Run(2);
        Assert.False(HttpWrapper.instance.IsSignInDue);
    }

    [Fact]
    public void Friends_of_the_garden_get_a_new_gift_at_midnight_without_leaving_the_home_page()
    {
        game.GoHome(passed: 20);
        WaitForRest();
        HttpWrapper.instance.StartPay(ERecordSundryType.来源_内购, HttpWrapper.instance.ShopInfos[0]);
        game.Press("Btn_Buy");
        game.RunUntil(() => HttpWrapper.instance.CanClaimedVipAward);
        // This reply is held back until the gift has been claimed. Arriving late with the older
        // state, it must not offer the gift again.
        LostReplies late = Hold("subscription_info", HttpWrapper.instance.RequestVipInfo);
        HttpWrapper.instance.RequestCliameVipAward();
        game.RunUntil(() => !HttpWrapper.instance.CanClaimedVipAward);
        late.Arrive();
        game.Run(1);
        Assert.False(HttpWrapper.instance.CanClaimedVipAward);
        game.Clock.Now = new(2026, 5, 4, 23, 59, 50, TimeSpan.Zero);
        game.RunUntil(() => HttpWrapper.instance.CanClaimedVipAward);
        int helpers = User.GetItemCount("Prop_1");
        HttpWrapper.instance.RequestCliameVipAward();
        game.RunUntil(() => User.GetItemCount("Prop_1") == helpers + 1);
        // Proves that the second gift became available after midnight and not in the ten seconds
        // before.
        Assert.Equal(5, game.Clock.Now.Day);
    }

    [Fact]
    public void Moving_the_clock_forward_and_back_does_not_repeat_a_day()
    {
        game.GoHome(passed: 20);
        // The rounds fall on day D, D+2, D and D+2 again. Only the first two are new, so the last
        // two must offer neither wheel nor card.
        for (int i = 0; i < 4; i++)
        {
            WaitForRest();
            game.RunUntil(() => HttpWrapper.instance.SignInTime > 0);
            bool isNew = i < 2;
            Assert.Equal((isNew, isNew), (HttpWrapper.instance.IsCanShowWheel(), HttpWrapper.instance.IsSignInDue));
            while (HttpWrapper.instance.IsCanShowWheel()) User.SetWheelTurnCount();
            if (isNew)
            {
                LookAtCards();
                TurnCard();
            }
            game.Clock.Now += TimeSpan.FromDays(i % 2 == 0 ? 2 : -2);
            Restart();
            game.Run(1);
        }
    }

    [Fact]
    public void The_wheel_closes_after_its_last_spin()
    {
        game.GoHome(passed: 12);
        WaitForRest();
        while (HttpWrapper.instance.IsCanShowWheel()) User.SetWheelTurnCount();
        // Sent twice to check that a repeated message neither hides the button at once nor keeps
        // it from disappearing within four seconds.
        MessageDispatcher.SendMessage(DispatcherName.GET_WHEEL_INFO);
        MessageDispatcher.SendMessage(DispatcherName.GET_WHEEL_INFO);
        Assert.True(game.Part("Btn_Wheel").IsActive);
        game.Run(4);
        Assert.False(game.Part("Btn_Wheel").IsActive);
    }

    /// <summary>
    /// Turns the first card and claims it, then waits until the home page accepts input, so that
    /// the caller can press something there straight away.
    /// </summary>
    void TurnCard()
    {
        game.Part("Tran_SignItemList").GetAll<Sol_SignCard>().First().Node.FindBelow("Btn_SignItem")!.Get<MyButton>()!.Click();
        game.Run(2);
        game.Press("Btn_ClaimSingle");
        game.RunUntil(() => Page == nameof(Page_City) && GameManager.instance.Window.IsInteractEnable());
    }

    /// <summary>Opens today's cards once the server has announced them.</summary>
    void LookAtCards()
    {
        game.RunUntil(() => game.Part("Btn_SignIn").IsActive);
        game.Press("Btn_SignIn");
        // The page being in front isn't enough: input must be enabled and the text visible before
        // a card can be turned.
        game.RunUntil(() => Page == nameof(Page_SignIn) && GameManager.instance.Window.IsInteractEnable() && game.Part("Txt_Des").IsActiveInTree);
    }
}
