/*
 * Plays single days in a whole game and moves its clock to places where a day's offers could get
 * lost or come twice: midnight, wrong clocks, late servers and sudden ends. A test usually goes
 * home with some levels passed, waits for rest, sets the clock and then acts through the pages or
 * HttpWrapper. A restart replaces the field game by a new TestGame built from the old one, so
 * nodes and pages must be looked up again afterwards. LookAtCards and TurnCard belong together in
 * this order, as the second needs the page that the first has opened.
 */
namespace Hedgerow.Tests;

/// <summary>What each day brings, when days don't come as they should.</summary>
public sealed class DayTests : EventTest
{
    [Fact]
    public void A_film_that_ends_on_the_next_day_still_turns_the_wheel()
    {
        game.Clock.Now = new(2026, 5, 4, 23, 59, 40, TimeSpan.Zero);
        game.GoHome(passed: 12);
        WaitForRest();
        game.Press("Btn_Wheel");
        game.RunUntil(() => Page == nameof(Page_Wheel));
        // Like anybody, the player presses again when nothing happens.
        game.RunUntil(() =>
        {
            if (Page == nameof(Page_Wheel)) game.Press(game.Part("Btn_Wheel"), 1);
            return Page == nameof(Page_Film);
        });
        // The clock is set only once the film is on, two seconds before midnight, so the turn
        // begins on one day and its award comes on the next.
        game.Clock.Now = new(2026, 5, 4, 23, 59, 58, TimeSpan.Zero);
        game.RunUntil(() => Page != nameof(Page_Film));
        game.RunUntil(() => Page == "Page_AwardGeneral" && game.Part("Btn_Continue").IsActiveInTree);
        game.Run(0.5);
        game.Press("Btn_Continue");
        game.RunUntil(() => Page == nameof(Page_City) && GameManager.instance.Window.IsInteractEnable());
        // The turn must be counted once, however often the button was pressed before the film.
        Assert.Equal(1, User.UserData.WheelData.TurnCount);
        Assert.Empty(game.Errors);
    }

    /// <summary>The home page is there before the server has said that a new day has begun, which closes the old day's wheel.</summary>
    [Fact]
    public void The_wheel_opens_by_itself_only_when_it_stays()
    {
        game.GoHome(passed: 12);
        WaitForRest();
        // After five days the wheel in the save belongs to an old day.
        game.Clock.Now += TimeSpan.FromDays(5);
        game.Quit();
        var isServerUp = new TaskCompletionSource();
        Func<Task<string>> start = HttpWrapper.StartOwnServer!;
        // Holds the server back until the test lets it go, and then starts it as usual. This makes
        // the time between the home page and the server's answer as long as the test needs.
        HttpWrapper.StartOwnServer = async () =>
        {
            await isServerUp.Task;
            return await start();
        };
        game = new TestGame(game);
        GameManager.Boot(game.World);
        game.RunUntil(() => GameManager.instance.Scene is { IsLoadingScene: false, CurrentSceneType: ESceneType.CityScene });
        // Three seconds without the server must not open the wheel, since its answer would close
        // it again.
        game.Run(3);
        Assert.Equal(nameof(Page_City), Page);
        isServerUp.SetResult();
        WaitFor(nameof(Page_Wheel));
        // Being open once isn't enough: the page must still be there after the new day has been
        // dealt with.
        game.Run(3);
        Assert.Equal(nameof(Page_Wheel), Page);
    }

    [Fact]
    public void Nothing_behind_the_cards_can_be_pressed()
    {
        game.GoHome(passed: 12);
        WaitForRest();
        // The button is looked up while the home page is in front. The press comes when the cards
        // cover it, and the page must stay the same.
        Node level = game.Part("Btn_Level");
        LookAtCards();
        game.Press(level, 1);
        Assert.Equal(nameof(Page_SignIn), Page);
    }

    [Fact]
    public void Who_leaves_at_the_cards_finds_them_again_and_after_turning_one_has_what_was_on_it()
    {
        game.GoHome(passed: 20);
        WaitForRest();
        LookAtCards();
        // The first restart comes with the cards open and none turned, so they must be offered
        // again.
        Restart();
        WaitForRest();
        LookAtCards();
        int coins = User.UserData.Gold;
        Sol_SignCard card = game.Part("Tran_SignItemList").GetAll<Sol_SignCard>().First(card => card.Award.Id == "Gold");
        card.Node.FindBelow("Btn_SignItem")!.Get<MyButton>()!.Click();
        // The game ends after the card is turned but before its award is claimed on a page. The
        // coins must be there all the same after the start.
        game.Run(1);
        Restart();
        WaitForRest();
        Assert.Equal(coins + card.Award.Count, User.UserData.Gold.Value);
        Assert.False(game.Part("Btn_SignIn").IsActive);
    }

    [Fact]
    public void The_home_page_counts_the_next_day_down()
    {
        game.Clock.Now = new(2026, 5, 4, 23, 59, 40, TimeSpan.Zero);
        game.GoHome(passed: 12);
        WaitForRest();
        // Twenty seconds were left at most, so this passes midnight. The countdown must then begin
        // anew with 23 hours and not stay at zero.
        game.Run(30);
        WaitForRest();
        Assert.StartsWith("23:", game.Part("Btn_Wheel").FindBelow("Txt_Time")!.Get<Label>()!.Text);
    }

    [Fact]
    public void A_clock_that_was_wrong_for_a_while_keeps_nobody_from_the_wheel()
    {
        // The first game sees a time 400 days off, and the second one the right time. What the
        // first has saved under the wrong day must not make the wheel look used.
        game.Clock.Error = TimeSpan.FromDays(400);
        game.GoHome(passed: 12);
        WaitForRest();
        Assert.True(HttpWrapper.instance.IsCanShowWheel());
        game.Quit();
        game.Clock.Error = TimeSpan.Zero;
        game = new TestGame(game);
        GameManager.Boot(game.World);
        game.RunUntil(() => GameManager.instance.Scene is { IsLoadingScene: false, CurrentSceneType: ESceneType.CityScene } && HttpWrapper.instance.IsLogin);
        WaitForRest();
        game.Run(70);
        Assert.True(HttpWrapper.instance.IsCanShowWheel());
        Assert.True(game.Part("Btn_Wheel").IsActive);
    }

    /// <summary>Without a network the server hears of it in the morning only.</summary>
    [Theory]
    [InlineData(20, false)]
    [InlineData(-20, true)]
    public void A_card_that_is_turned_around_midnight_leaves_those_of_the_new_day(int seconds, bool isOffline)
    {
        game.GoHome(passed: 20);
        WaitForRest();
        LookAtCards();
        game.Clock.Now = new(2026, 5, 4, 23, 59, 30, TimeSpan.Zero);
        // With 20 this ends at 00:00:20, so a card shown on the old day is turned on the new one.
        // With -20 it ends at 23:59:40, and the card is turned before midnight without a network.
        game.Run(30 + seconds);
        if (isOffline) GameManager.instance.Http.Transport = new LostAnswers("") { IsOffline = true };
        TurnCard();
        // A minute takes the second case over midnight too, still offline.
        game.Run(60);
        if (isOffline) game.Clock.Now = new(2026, 5, 5, 8, 0, 0, TimeSpan.Zero);
        GameManager.instance.Http.Transport = HttpTransport.Web;
        // The new day's cards must be offered although one has just been turned. LookAtCards would
        // wait in vain if that turn had counted for the new day.
        LookAtCards();
        TurnCard();
        game.Run(1);
        Restart();
        WaitForRest();
        Assert.False(HttpWrapper.instance.IsSignInDue);
    }

    /// <summary>Whoever is killed a moment later has the card's award, and no second card. The server hears of it with the next start.</summary>
    [Fact]
    public void A_card_is_turned_once_also_when_the_game_is_killed_in_the_next_frame()
    {
        game.GoHome(passed: 20);
        WaitForRest();
        LookAtCards();
        // The request is lost before the server hears it, so only the save knows of the card at
        // first.
        GameManager.instance.Http.Transport = new LostAnswers("checkin", isHeard: false);
        int coins = User.UserData.Gold;
        Sol_SignCard card = game.Part("Tran_SignItemList").GetAll<Sol_SignCard>().First(card => card.Award.Id == "Gold");
        card.Node.FindBelow("Btn_SignItem")!.Get<MyButton>()!.Click();
        game.Run();
        // Takes the place of Quit: what was already handed over for writing gets to the disk, but
        // the game has no chance to save anything more.
        FileHelper.FinishWriting();
        game = new TestGame(game);
        GameManager.Boot(game.World);
        game.RunUntil(() => HttpWrapper.instance is { IsLogin: true, SignInTime: > 0 });
        Assert.Equal((coins + (int)card.Award.Count, false), (User.UserData.Gold.Value, HttpWrapper.instance.IsSignInDue));
        game.Run(2);
        // Forgets the local mark and asks the server again. The card can then only count as turned
        // if the server was told of it during this start.
        MemoryHelper.SetIsSignIn(false);
        HttpWrapper.instance.RequestSignInInfo();
        game.Run(2);
        Assert.False(HttpWrapper.instance.IsSignInDue);
    }

    [Fact]
    public void Friends_of_the_garden_who_stay_at_home_over_midnight_find_the_new_gift()
    {
        game.GoHome(passed: 20);
        WaitForRest();
        HttpWrapper.instance.StartPay(ERecordSundryType.来源_内购, HttpWrapper.instance.ShopInfos[0]);
        game.Press("Btn_Buy");
        game.RunUntil(() => HttpWrapper.instance.CanClaimedVipAward);
        HttpWrapper.instance.RequestCliameVipAward();
        game.RunUntil(() => !HttpWrapper.instance.CanClaimedVipAward);
        game.Clock.Now = new(2026, 5, 4, 23, 59, 50, TimeSpan.Zero);
        // The gift must come back while the game keeps running, without a restart or another
        // purchase.
        game.RunUntil(() => HttpWrapper.instance.CanClaimedVipAward);
        int helpers = User.GetItemCount("Prop_1");
        HttpWrapper.instance.RequestCliameVipAward();
        game.RunUntil(() => User.GetItemCount("Prop_1") == helpers + 1);
        // Makes sure that midnight has really passed, so the second gift isn't one of the same
        // day.
        Assert.Equal(5, game.Clock.Now.Day);
    }

    [Fact]
    public void A_clock_that_goes_days_ahead_and_back_brings_no_day_again()
    {
        game.GoHome(passed: 20);
        for (int i = 0; i < 4; i++)
        {
            WaitForRest();
            game.RunUntil(() => HttpWrapper.instance.SignInTime > 0);
            // The rounds fall on day 0, day 2, day 0 and day 2. Only the first two bring a day not
            // seen before, so wheel and cards are due in those alone.
            bool isNew = i < 2;
            Assert.Equal((isNew, isNew), (HttpWrapper.instance.IsCanShowWheel(), HttpWrapper.instance.IsSignInDue));
            while (HttpWrapper.instance.IsCanShowWheel()) User.SetWheelTurnCount();
            if (isNew)
            {
                LookAtCards();
                TurnCard();
            }
            // Goes two days ahead after even rounds and two back after odd ones, and the restart
            // makes the game read the day anew.
            game.Clock.Now += TimeSpan.FromDays(i % 2 == 0 ? 2 : -2);
            Restart();
            game.Run(1);
        }
    }

    [Fact]
    public void The_wheel_says_good_bye_after_its_last_turn()
    {
        game.GoHome(passed: 12);
        WaitForRest();
        while (HttpWrapper.instance.IsCanShowWheel()) User.SetWheelTurnCount();
        // The news comes twice in a row. The button must still be there right after the second
        // message, and be gone four seconds later.
        MessageDispatcher.SendMessage(DispatcherName.GET_WHEEL_INFO);
        MessageDispatcher.SendMessage(DispatcherName.GET_WHEEL_INFO);
        Assert.True(game.Part("Btn_Wheel").IsActive);
        game.Run(4);
        Assert.False(game.Part("Btn_Wheel").IsActive);
    }

    /// <summary>
    /// Needs the open page of cards. It turns the first card, claims its award alone and returns
    /// once the home page takes presses again.
    /// </summary>
    void TurnCard()
    {
        game.Part("Tran_SignItemList").GetAll<Sol_SignCard>().First().Node.FindBelow("Btn_SignItem")!.Get<MyButton>()!.Click();
        game.Run(2);
        game.Press("Btn_ClaimSingle");
        game.RunUntil(() => Page == nameof(Page_City) && GameManager.instance.Window.IsInteractEnable());
    }

    /// <summary>Today's cards, once the server has said that they wait.</summary>
    void LookAtCards()
    {
        game.RunUntil(() => game.Part("Btn_SignIn").IsActive);
        game.Press("Btn_SignIn");
        // The page counts as ready only when its text is shown too, as a card clicked earlier
        // might not react.
        game.RunUntil(() => Page == nameof(Page_SignIn) && GameManager.instance.Window.IsInteractEnable() && game.Part("Txt_Des").IsActiveInTree);
    }
}
