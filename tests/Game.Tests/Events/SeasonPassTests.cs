/*
 * Plays the season pass in a simulated game, from the introduction by a pointing hand to the
 * awards left at the end. New players are expected in the state FirstJoin, while
 * JoinWithoutIntroduction gives a joined season to players who know the feature. Progress.CurCount
 * holds the keys owned and LastCount those already shown, so a test sets both or only one to avoid
 * or cause an animation. Seasons end by moving the clock beyond end_ts or by loading a list of
 * events without them. Replies and pages need game time, hence the waits between steps.
 */
using System.Globalization;

namespace Hedgerow.Tests;

public sealed class SeasonPassTests : EventTest
{
    /// <summary>
    /// Looks the season up at each use, so the tests can go on using it after Restart or a change
    /// of season.
    /// </summary>
    static SeasonPass Season => TimedEvents.instance.SeasonPass;

    /// <summary>
    /// Hits Enter blindly through the whole introduction. The free first award may be claimed that
    /// way, but the pass must not be bought, and the hand must be gone at the end.
    /// </summary>
    [Fact]
    public void Enter_presses_what_the_hand_points_at_and_spends_nothing()
    {
        game.GoHome(passed: 20);
        game.RunUntil(() => Season.State == EBattlePassActivityTimeState.FirstJoin);
        // Records a passed level 21 without playing it. Going back to the city then starts the
        // detour to the season.
        User.UpdateLevelData(21, 1000, 3, ELevelType.Normal);
        SceneLoader.instance.ChangeScene2City();
        game.RunUntil(() => Permanent_CustomGuide.instance.Target is not null);
        // Twelve presses with 1.6 seconds between them cover about 19 seconds, enough for pages to
        // open and for steps that ignore an early press.
        for (int press = 0; press < 12; press++)
        {
            game.Machine.Hit(Key.Enter);
            game.Run(1.6);
        }
        Assert.Equal((nameof(Page_BattlePassActivity), null), (Page, Permanent_CustomGuide.instance.Target));
        Assert.Equal([0], Season.Progress.ClaimedFreeAward);
        Assert.False(Season.IsBattlePassActivate);

        // The player didn't ask for this detour, so the next level opens by itself.
        game.Press("Btn_Close");
        WaitFor(nameof(Page_LevelDetail));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_second_row_that_a_developer_opens_also_brings_more_lives()
    {
        // Has to be set before the game starts, as the test then expects the developer's rows to
        // be there.
        GameConfig.Current.EnableGoldenFinger = true;
        game.GoHome(passed: 20);
        game.RunUntil(() => Season.IsOn);
        DeveloperEntry row = Permanent_GoldenFinger.instance.Events.Single(entry => entry.Name == "Btn_BattlePassPassCycling");
        // The row works as a switch: the first use turns the pass on and a refill gives 8 lives,
        // the second turns it off and a refill gives 5.
        foreach (int lives in (int[])[8, 5])
        {
            row.Do("");
            User.FillEnergy(ERecordSundryType.None, isBroadcastMessage: false);
            Assert.Equal((lives, lives == 8), (User.GetEnergyCount(), Season.IsBattlePassActivate));
        }
    }

    /// <summary>
    /// Goes through a whole season in order: introduction, purchase, keys, claims, end during a
    /// level, and the next season. Later steps depend on the keys and claims of earlier ones, so a
    /// new win or claim in between changes the expected sums.
    /// </summary>
    [Fact]
    public void A_season_opens_gives_keys_and_awards_and_ends_once_before_the_next_one()
    {
        game.GoHome(passed: 20);
        // Players who have never seen a season get a hand that points at the button.
        game.RunUntil(() => Permanent_CustomGuide.instance.Target is not null);
        // While the hand points at the season's button, the level button must not react, so the
        // page stays the same.
        game.Press("Btn_Level");
        Assert.Equal(nameof(Page_City), Page);
        // A tap on the hand itself presses the button.
        game.Press(Permanent_CustomGuide.instance.Node.FindBelow("Btn_Hand")!, 0.5);
        WaitFor(nameof(Page_BattlePassActivity));
        // Kept to recognise the next season by its number, first + 1.
        int first = Season.Info!.cycling;
        // A click skips to the start of the road. There, a hand points at the first award, the rules and the pass.
        // Steps that only explain something are confirmed by a tap anywhere, after enough time to read them.
        game.Click(1);
        Assert.NotNull(Permanent_CustomGuide.instance.Target);
        Node anywhere = Permanent_CustomGuide.instance.Node.Find("Img_Click")!;
        // The mouse wheel doesn't scroll away what the hand points at.
        game.Machine.MovePointer(game.World.Renderer.ToPixel(Permanent_CustomGuide.instance.Target!.WorldPosition));
        game.Machine.Scroll(-5);
        game.Run(0.5);
        Press(anywhere, nameof(Page_BattlePassActivity));
        // This step asks for an action, so only a press on the award itself moves on, and it
        // claims entry 0 of the free row.
        Press(Permanent_CustomGuide.instance.Target!, nameof(Page_BattlePassActivity));
        Assert.Equal([0], Season.Progress.ClaimedFreeAward);
        game.RunUntil(() => Permanent_CustomGuide.instance.Target is not null);
        Press(Permanent_CustomGuide.instance.Target!, nameof(Page_BattlePassActivityPlayDes));
        game.Press("Btn_Continue");
        // Comes too early to count, so the hand is still there afterwards. After this press's own
        // second and another 1.5, the same tap ends the introduction.
        Press(anywhere, nameof(Page_BattlePassActivity));
        Assert.NotNull(Permanent_CustomGuide.instance.Target);
        game.Run(1.5);
        Press(anywhere, nameof(Page_BattlePassActivity));
        Assert.Null(Permanent_CustomGuide.instance.Target);
        // Two pages have a button of this name: the first press opens the offer and the second
        // accepts it, which leads to the purchase.
        game.Press("Btn_Activate");
        game.Press("Btn_Activate");
        game.Press("Btn_Buy");
        game.RunUntil(() => Page == nameof(Page_BattlePassBuyOver));
        game.Press("Btn_Continue");
        WaitFor(nameof(Page_BattlePassActivityActivate));
        // The pass raises the limit of lives from 5 to 8.
        Assert.Equal(8, User.MaxEnergy);
        Win(ELevelType.Normal);
        Win(ELevelType.Difficult);
        // An ordinary win brings 1 key and a difficult one 3.
        Assert.Equal(4, Season.Progress.CurCount);

        Restart();
        // The pass is kept over a restart, and so is the animation that the player hasn't seen
        // yet.
        Assert.Equal((true, true), (Season.IsBattlePassActivate, Season.IsNeedShowBattlePassUnlockAni));
        // The first claim succeeds and the same one fails when repeated. Free[3] was never
        // claimed, so its refusal comes from the keys: 4 don't reach that far.
        Assert.True(Season.Claim(Season.Road.Free[1], isFree: true));
        Assert.False(Season.Claim(Season.Road.Free[1], isFree: true));
        Assert.False(Season.Claim(Season.Road.Free[3], isFree: true));
        // Copied before the season ends, because the awards actually paid are compared with it
        // later. The comparison holds only while the one key won afterwards adds no coins.
        Award[] rest = [.. Season.GetBattlePassFinalAwardTotal().Awards];
        Assert.NotEmpty(rest);

        // The season ends during a level, and then the machine sleeps for a week.
        TimedEvents.instance.LevelStarted(new EnterBattleData());
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Season.Info!.end_ts).AddDays(7);
        game.Run(3);
        TimedEvents.instance.LevelWon(new EnterBattleData());
        // The level began within the season, so its key still counts: 4 + 1 = 5, a week after the
        // end.
        Assert.Equal(5, Season.Progress.CurCount);
        WaitFor(nameof(Page_BattlePassActivityOpen));
        int gold = User.UserData.Gold.Value;
        game.Press("Btn_Goto");
        WaitFor(nameof(Page_AwardGeneral));
        gold += rest.Where(award => award.Id == "Gold").Sum(award => (int)award.Count);
        Assert.Equal(gold, User.UserData.Gold.Value);

        game.RunUntil(() => Season.Info?.cycling == first + 1);
        // Keys and pass don't carry over. The state is NoJoin and not FirstJoin, as this player
        // has been through the introduction.
        Assert.Equal((0, false, EBattlePassActivityTimeState.NoJoin), (Season.Progress.CurCount, Season.IsBattlePassActivate, Season.State));
        Restart();
        game.Run(3);
        // Unchanged coins after another start show that the old season didn't pay a second time.
        Assert.Equal((first + 1, gold), (Season.Info!.cycling, User.UserData.Gold.Value));
        Assert.Empty(game.Errors);

        // Presses, lets a second pass and checks the page. The second also counts towards the time
        // for which a step of the introduction has been on screen.
        void Press(Node target, string page)
        {
            game.Press(target, 1);
            Assert.Equal(page, Page);
        }
    }

    /// <summary>
    /// Another page covers the season page while the introduction is under way. After it is closed,
    /// the hand must still be there, or the introduction would be lost.
    /// </summary>
    [Fact]
    public void A_page_that_opens_during_the_introduction_can_be_closed_first()
    {
        game.GoHome(passed: 20);
        game.RunUntil(() => Season.State == EBattlePassActivityTimeState.FirstJoin);
        GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivity));
        game.RunUntil(() => Page == nameof(Page_BattlePassActivity));
        GameManager.instance.Window.ShowWindow(nameof(Page_PurchaseScucess), [new PurchaseScucessData([], false, false)]);
        game.Run(4);
        game.Press("Btn_Continue");
        game.Run(1);
        Assert.Equal(nameof(Page_BattlePassActivity), Page);
        Assert.NotNull(Permanent_CustomGuide.instance.Target);
    }

    /// <summary>Nothing on the road can be claimed any more, not even what the hand points at.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    public void The_season_page_closes_when_the_server_withdraws_the_season(double after)
    {
        game.GoHome(passed: 20);
        game.RunUntil(() => Season.State == EBattlePassActivityTimeState.FirstJoin);
        GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivity));
        game.RunUntil(() => Page == nameof(Page_BattlePassActivity));
        game.Run(after);
        // A list from the server that lacks the season counts as its withdrawal.
        TimedEvents.instance.LoadActivityList([new Activity_Wheel()], fromServer: true);
        game.Run(1);
        Assert.Equal((nameof(Page_City), null), (Page, Permanent_CustomGuide.instance.Target));
        // The page blocks input during its animations, and closing it in the middle must not leave
        // the game blocked.
        Assert.True(GameManager.instance.Window.IsInteractEnable());
        Assert.Empty(game.Errors);
    }

    /// <summary>The operator has damaged the season's data while it is running.</summary>
    [Fact]
    public void A_mistake_in_the_calendar_takes_no_season_and_no_pass_away()
    {
        game.GoHome(passed: 20);
        game.RunUntil(() => Season.IsOn);
        Season.Activate();
        // Has the right event and number but nothing else, neither times nor a road. The known
        // season has to be kept instead of being replaced by this.
        var empty = new Activity_BattlePass { event_id = (int)EActivityType.BattlePass, cycling = Season.Info!.cycling };
        TimedEvents.instance.LoadActivityList([empty], fromServer: true);
        Assert.True(Season is { IsOn: true, IsBattlePassActivate: true });
        // The next start begins with the cached list.
        TimedEvents.instance.SaveActivity();
        // Logging out and loading the cache imitates a new start without the server, so the
        // damaged entry mustn't have reached the saved list either.
        TimedEvents.instance.Logout();
        HttpWrapper.instance.LoadActivityFromCache();
        game.RunUntil(() => Season is { IsOn: true, IsBattlePassActivate: true });
    }

    [Fact]
    public void A_pass_owner_in_a_team_is_highlighted_and_shares_a_box()
    {
        game.GoHome(passed: 40);
        // The season and the team server become ready independently of each other, and the steps
        // below need both.
        game.RunUntil(() => Season.IsOn && WebSocketWrapper.instance.IsLogined);
        Season.Activate();
        game.RunUntil(() => TeamManager.instance.GetSelfTag() == UserTag.Pass);
        WebSocketWrapper.instance.RequestJoinTeam("garden_1");
        // The box appears in the team's chat as a gift from the player's own member id, without
        // any further action.
        game.RunUntil(() => TeamManager.instance.MyTeamData is { } team
            && team.ChatDatas.OfType<BattlePassGiftData>().Any(gift => gift.from_id == team.MyMemberId));
        game.RunUntil(() => TeamManager.instance.MyTeamData!.MemberDatas.Find(member => member.IsSelf)!.user_tag == UserTag.Pass);
    }

    /// <summary>
    /// The other machine's purchase is unknown here until the reply to the login brings it. No time
    /// passes between the login and the check of the pass, so nothing later can have delivered it.
    /// </summary>
    [Fact]
    public async Task A_pass_from_another_machine_is_active_as_soon_as_the_player_has_signed_in()
    {
        game.GoHome(passed: 20);
        game.RunUntil(() => Season.State == EBattlePassActivityTimeState.FirstJoin);
        Season.Join();
        await BuyPassOnAnotherMachine();
        HttpWrapper http = HttpWrapper.instance;
        Proto_LoginResp? reply = null;
        http.RequestLogin(callback: received => reply = received);
        game.RunUntil(() => http.IsLogin);
        Assert.True(Season.IsBattlePassActivate);
        // The callback gets the very object that LoginResp keeps.
        Assert.Same(http.LoginResp, reply);
    }

    /// <summary>
    /// Nothing here tells this machine about the pass before the season ends, so it must learn of
    /// it on the way to the final page.
    /// </summary>
    [Fact]
    public async Task The_end_of_a_season_hands_out_the_awards_of_a_pass_from_another_machine()
    {
        JoinWithoutIntroduction();
        User.SetBattlePassActivityCount(Season.Road.Free[1].count_total);
        // Both free awards are taken, so what remains can only come from the pass row. With two
        // levels reached, its total is just the award of Pass[1].
        Assert.All(Season.Road.Free.Take(2), level => Assert.True(Season.Claim(level, isFree: true)));
        await BuyPassOnAnotherMachine();
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Season.Info!.end_ts + 1);
        WaitFor(nameof(Page_BattlePassActivityOpen));
        Assert.Equal(Season.Road.Pass[1].award, CommonHelper.ConvertAwardStr(Season.GetBattlePassFinalAwardTotal().Awards));
    }

    /// <summary>Players who know seasons see the start of the road, with the keys found so far, and can claim its first award without a hand.</summary>
    [Fact]
    public void Players_who_know_seasons_get_no_introduction()
    {
        game.GoHome(passed: 20);
        game.RunUntil(() => Season.State == EBattlePassActivityTimeState.FirstJoin);
        User.UserData.IsJoinedBattlePassActivity = true;
        Win(ELevelType.Difficult);
        GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivity));
        WaitFor(nameof(Page_BattlePassActivity));
        game.RunUntil(GameManager.instance.Window.IsInteractEnable);
        Assert.Null(Permanent_CustomGuide.instance.Target);
        Assert.Contains(game.World.Root.GetAll<SeasonLevel>(), level => level.FreeGift is not null);
        // The difficult win gave 3 keys, and once the page is at rest they count as shown.
        Assert.Equal(3, Season.Progress.LastCount);
    }

    [Fact]
    public void A_press_skips_the_animation_of_new_keys()
    {
        JoinWithoutIntroduction();
        // Raises only the keys owned. LastCount stays behind, and the difference is what the page
        // animates on opening.
        Season.Progress.CurCount = Season.Road.Free[8].count_total;
        GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivity));
        WaitFor(nameof(Page_BattlePassActivity));
        game.Run(1);
        // Makes sure that the animation really runs and blocks input, since the press could
        // otherwise appear to skip something already over.
        Assert.False(GameManager.instance.Window.IsInteractEnable());
        game.Click(0.5);
        Assert.True(GameManager.instance.Window.IsInteractEnable());
        Assert.Equal(Season.Progress.CurCount, Season.Progress.LastCount);
    }

    [Fact]
    public void Pass_owners_are_not_offered_the_pass_again()
    {
        JoinWithoutIntroduction();
        Season.Activate();
        // Drops the pending celebration of the purchase, which would otherwise play on this page
        // first.
        User.SetShowBattlePassBuyAwardAni(false);
        GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivity));
        WaitFor(nameof(Page_BattlePassActivity));
        game.RunUntil(GameManager.instance.Window.IsInteractEnable);
        // The right half of the first row belongs to the pass. For players without it a press may
        // lead to the offer, but an owner has to stay on this page.
        game.Press(game.Part("Tran_First").Find("Right")!, 0.5);
        Assert.Equal(nameof(Page_BattlePassActivity), Page);
        GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivityBuy));
        WaitFor(nameof(Page_BattlePassActivityBuy));
        Assert.False(game.Part("Btn_Activate").IsActive);
    }

    /// <summary>A press beside the offer closes it.</summary>
    [Fact]
    public void Pressing_a_benefit_of_the_pass_keeps_the_offer_open()
    {
        JoinWithoutIntroduction();
        GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivityBuy));
        WaitFor(nameof(Page_BattlePassActivityBuy));
        game.Run(1);
        // The benefit's text lies inside the offer, so the press mustn't fall through to the area
        // that closes it.
        game.Press(game.Part("Txt_Face"), 1);
        Assert.Equal(nameof(Page_BattlePassActivityBuy), Page);
    }

    /// <summary>The offer may open by itself between two levels, when players press Enter to continue.</summary>
    [Fact]
    public void Enter_does_not_accept_the_offer_of_the_pass()
    {
        // The state is joined but without a pass, which is when the offer makes sense.
        JoinWithoutIntroduction();
        GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivityPush));
        WaitFor(nameof(Page_BattlePassActivityPush));
        game.Run(1);
        game.Machine.Hit(Key.Enter);
        game.Run(1);
        Assert.Equal(nameof(Page_BattlePassActivityPush), Page);
    }

    /// <summary>
    /// Equal ids are added up: Gold 50 + 20 = 70 and Prop_5 1 + 2 = 3. The box has a type of its
    /// own, so it stays whole and its 75 coins aren't merged, and the empty award disappears. Props
    /// move to the end, so the box comes before Prop_5.
    /// </summary>
    [Fact]
    public void The_offer_of_the_pass_merges_awards_and_lists_props_last()
    {
        game.GoHome(passed: 20);
        string[] awards = ["", "Prop_5=1", "Gold=50", "InfiniteDoubleBuff=0.5", "Gold=20", "Prop_5=2"];
        ActivityBattlePassAwardConfigData box = new() { award = "Gold=75+Prop_7=1", award_type = "commonBoxtype1_01" };
        List<ActivityBattlePassAwardConfigData> levels = [box, .. awards.Select(award => new ActivityBattlePassAwardConfigData { award = award })];
        Assert.Equal(["Gold=70", "InfiniteDoubleBuff=0.5", box.award, "Prop_5=3"], Page_BattlePassActivityPush.Prizes(levels).Select(prize => prize.award));
    }

    /// <summary>
    /// Level 3 with 2 keys stays at level 3. With 100 keys the surplus is cut, and the player
    /// reaches level 4 at most. A level of -1 puts everything back to the start, including the
    /// introduction, whatever number of keys is given.
    /// </summary>
    [Theory]
    [InlineData(3, 2, 3, EBattlePassActivityTimeState.Join)]
    [InlineData(3, 100, 4, EBattlePassActivityTimeState.Join)]
    [InlineData(-1, 5, 1, EBattlePassActivityTimeState.FirstJoin)]
    public void Developers_can_move_a_player_along_the_road(int level, int keys, int reached, EBattlePassActivityTimeState state)
    {
        JoinWithoutIntroduction();
        Season.ChangeBattlePassData(level, keys);
        Assert.Equal((reached, state), (Season.Road.GetLevelDataByCount(Season.Progress.CurCount).Level, Season.State));
        int before = Season.Progress.CurCount;
        Season.ChangeBattlePassAddCount(9);
        // Needed for the row that went back to FirstJoin, because the win below has to bring keys
        // in all three cases.
        Season.Join();
        Win(ELevelType.Difficult);
        // A difficult win normally brings 3 keys. After asking for 9 as the number to add, it
        // brings 6.
        Assert.Equal(before + 6, Season.Progress.CurCount);
    }

    /// <summary>The button on the home page counts all waiting awards, wherever they are on the road.</summary>
    [Fact]
    public void The_road_scrolls_back_to_the_first_waiting_award()
    {
        JoinWithoutIntroduction();
        // Equal counts mean that there are no new keys to animate, so the page can scroll right
        // away.
        Season.Progress.CurCount = Season.Progress.LastCount = Season.Road.Free[8].count_total;
        GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivity));
        WaitFor(nameof(Page_BattlePassActivity));
        game.Run(1.5);
        IEnumerable<Node> gifts = game.World.Root.GetAll<SeasonLevel>().Select(level => level.FreeGift).OfType<Node>().Where(gift => gift.IsActiveInTree);
        // Takes the visible gift with the largest Y. It must turn out to be entry 0, although the
        // player's keys reach as far as Free[8].
        game.Press(gifts.MaxBy(gift => gift.WorldPosition.Y)!, 0.5);
        Assert.Equal([0], Season.Progress.ClaimedFreeAward);
    }

    /// <summary>Players who have claimed everything, or have never opened the season, only see the announcement of the next one.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_season_without_waiting_awards_is_followed_by_the_next_one_immediately(bool hasPlayed)
    {
        game.GoHome(passed: 20, () => User.UserData.IsJoinedBattlePassActivity = true);
        game.RunUntil(() => Season.State == EBattlePassActivityTimeState.NoJoin);
        int run = Season.Info!.cycling;
        if (hasPlayed)
        {
            Season.Join();
            Assert.True(Season.Claim(Season.Road.Free[0], isFree: true));
            GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivity));
            WaitFor(nameof(Page_BattlePassActivity));
        }
        // A list requested just before the end doesn't contain the next season.
        var slow = new LostReplies("get_valid_activity");
        // Holds the reply back, so that a list made before the end can arrive after it.
        GameManager.instance.Http.Transport = slow;
        HttpWrapper.instance.RequestActivityList();
        // The request must have been sent before the clock moves, otherwise the list would already
        // know the next season.
        game.RunUntil(() => slow.HasRequest);
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Season.Info.end_ts + 1);
        game.RunUntil(() => Season.Info is null);
        // The normal transport returns before the late reply arrives, so that the game can ask
        // again when that list turns out to be too old.
        GameManager.instance.Http.Transport = HttpTransport.Web;
        slow.Arrive();
        game.RunUntil(() => Season.Info?.cycling == run + 1);
        game.RunUntil(() => !GameManager.instance.Window.ExistWindow(nameof(Page_BattlePassActivity)));
        Win();
        // The win counts for the new season from zero, even before its announcement has been read.
        Assert.Equal(1, Season.Progress.CurCount);
        Restart();
        WaitFor(nameof(Page_BattlePassActivityOpen));
        Assert.Equal(GameManager.instance.Localize.GetLocalizeValue("seasonpass_033"), game.Part("Txt_Tips").Get<Label>()!.Text);
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// The first award needs no keys, so a joined player has one waiting at the end. It keeps the
    /// old season for the 15 seconds, and claiming it must let the next one start without a further
    /// wait.
    /// </summary>
    [Fact]
    public void Claiming_the_last_award_after_the_end_causes_no_delay()
    {
        game.GoHome(passed: 20);
        game.RunUntil(() => Season.State == EBattlePassActivityTimeState.FirstJoin);
        Season.Join();
        int run = Season.Info!.cycling;
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Season.Info.end_ts + 1);
        game.RunUntil(() => Season.State == EBattlePassActivityTimeState.CanClaim);
        game.Run(15);
        Assert.True(Season.Claim(Season.Road.Free[0], isFree: true));
        game.RunUntil(() => Season.Info?.cycling == run + 1);
    }

    /// <summary>The player owns all coins at once, but sees those of the safe before those of the road.</summary>
    [Fact]
    public void The_coin_counter_only_rises_while_the_remaining_awards_are_given()
    {
        JoinWithoutIntroduction();
        Season.Activate();
        User.SetShowBattlePassBuyAwardAni(false);
        // Keys for the whole road plus the price of the safe, so that coins come from both at the
        // end.
        User.SetBattlePassActivityCount(Season.Road.Length + Season.Road.Safe.cost_key);
        WaitForRest();
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Season.Info!.end_ts + 1);
        WaitFor(nameof(Page_BattlePassActivityOpen));
        Label coins = GameManager.instance.Window.GetUIBase<Page_City>()!.Node.FindBelow("Txt_Gold")!.Get<Label>()!;
        List<int> shown = [];
        // Reads the label after each step of the game, so even a short drop of the counter is
        // recorded. The text has to be a plain number for int.Parse.
        game.Stepped = () => shown.Add(int.Parse(coins.Text, CultureInfo.InvariantCulture));
        for (int press = 0; press < 5; press++)
        {
            game.Run(3);
            game.Machine.Hit(Key.Enter);
        }
        game.Run(3);
        // A list equals its sorted copy only if no value is smaller than the one before it.
        // Repeated values are fine.
        Assert.Equal(shown.Order(), shown);
        Assert.Equal(User.UserData.Gold.Value, shown[^1]);
    }

    /// <summary>
    /// The invitation leads to the season page, so closing it after the end must not open that page
    /// for a season that is gone.
    /// </summary>
    [Fact]
    public void An_invitation_disappears_with_its_season()
    {
        game.GoHome(passed: 20);
        game.RunUntil(() => Season.State == EBattlePassActivityTimeState.FirstJoin);
        GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivityOpen), [true]);
        WaitFor(nameof(Page_BattlePassActivityOpen));
        game.Run(1);
        // The log is compared from this point, as only what happens after the end matters.
        int before = game.Lines.Count;
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Season.Info!.end_ts + 1);
        game.RunUntil(() => !GameManager.instance.Window.ExistWindow(nameof(Page_BattlePassActivityOpen)));
        game.Run(1);
        Assert.DoesNotContain($"{nameof(Page_BattlePassActivity)} opens", game.Lines.Skip(before));
    }

    [Fact]
    public void A_celebration_that_is_still_queued_disappears_with_its_season()
    {
        JoinWithoutIntroduction();
        WaitForRest();
        // The settings cover the home page, so the celebration started by Activate has to wait its
        // turn. The season is withdrawn before the settings close, and then nothing may appear.
        GameManager.instance.Window.ShowWindow(nameof(Page_Settings));
        game.RunUntil(() => Page == nameof(Page_Settings));
        Season.Activate();
        TimedEvents.instance.LoadActivityList([new Activity_Wheel()], fromServer: true);
        CloseOther();
        game.Run(3);
        Assert.Equal(nameof(Page_City), Page);
    }

    /// <summary>The player quits right after buying the pass, and comes back after the end of the season. The next one hasn't started yet.</summary>
    [Fact]
    public void The_benefits_of_a_pass_are_not_presented_after_its_season()
    {
        JoinWithoutIntroduction();
        Season.Activate();
        // The celebration is still pending from Activate when the season ends, and Restart carries
        // it into the next start.
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Season.Info!.end_ts + 1);
        Restart();
        WaitFor(nameof(Page_BattlePassActivityOpen));
        // Without a reply to the list of events the next season can't begin, so the game is left
        // with only the old one after the awards.
        GameManager.instance.Http.Transport = new LostReplies("get_valid_activity");
        game.Press("Btn_Goto");
        WaitForRest();
        // Looks through the whole log, because the page must not have opened at any moment, before
        // or after the button.
        Assert.DoesNotContain($"{nameof(Page_BattlePassActivityActivate)} opens", game.Lines);
    }

    /// <summary>
    /// WithinReach tells what the next key would bring, so each case sets the keys to one less than
    /// needed. The same count is tried with and without the pass to show which prizes are hidden.
    /// </summary>
    [Fact]
    public void Only_pass_owners_are_informed_about_the_second_row_and_the_safe()
    {
        JoinWithoutIntroduction();
        Season.Progress.CurCount = Season.Road.Length - 1;
        TimedEvents.instance.LevelStarted(new EnterBattleData());
        Assert.Equal(Season.Road.Free[^1].award, Season.WithinReach?.Prize.award);
        // One key short of the safe. Without the pass this gives nothing, and after Activate the
        // safe's 50 coins.
        Season.Progress.CurCount = Season.Road.Length + Season.Road.Safe.cost_key - 1;
        Assert.Null(Season.WithinReach);
        Season.Activate();
        Assert.Equal("Gold=50", Season.WithinReach?.Prize.award);
        Season.Progress.CurCount = Season.Road.Length - 1;
        // At the last level an owner is told about the pass row's award instead of the free one.
        Assert.Equal(Season.Road.Pass[^1].award, Season.WithinReach?.Prize.award);
    }

    /// <summary>The clock battery is empty, or the clock isn't set yet when the machine starts: the server's list then has another season.
    /// The game accepts the wrong time after a minute.</summary>
    [Theory]
    [InlineData(-30, 0)]
    [InlineData(30, 0)]
    [InlineData(-30, 70)]
    [InlineData(30, 70)]
    public void A_temporarily_wrong_clock_costs_nothing(int days, double seconds)
    {
        game.Clock.Now = new(2026, 5, 8, 10, 0, 0, TimeSpan.Zero);
        game.GoHome(passed: 40);
        // Both events must be known, as the single win below has to give a key for one and a medal
        // for the other.
        game.RunUntil(() => Season.Info is not null && TimedEvents.instance.MedalCup.Info is not null);
        Season.Join();
        int run = Season.Info!.cycling;
        Win();
        Assert.True(Season.Claim(Season.Road.Free[0], isFree: true));
        Season.Activate();
        game.Run(2);

        // First the wrong time and then the right one, each with a new list from the server. The
        // waiting time tells apart an error that is corrected before the game believes it, at 0
        // seconds, from one that it has accepted, at 70.
        foreach (int error in (int[])[days, 0])
        {
            game.Clock.Error = TimeSpan.FromDays(error);
            game.Run(seconds);
            ActivityInfo? known = Season.Info;
            HttpWrapper.instance.RequestActivityList();
            // Waits for another object than the known one. The number alone wouldn't do, since a
            // new list may describe the same season.
            game.RunUntil(() => Season.Info is { } season && season != known);
        }
        Assert.Equal((run, 1, true, EBattlePassActivityTimeState.Join),
            (Season.Info!.cycling, Season.Progress.CurCount, Season.IsBattlePassActivate, Season.State));
        // The claim made before the error is remembered too, so the first award can't be taken
        // twice.
        Assert.False(Season.Claim(Season.Road.Free[0], isFree: true));
        Assert.Equal(1, User.GetMedalCount());
    }

    [Fact]
    public void A_season_that_a_wrong_clock_has_ended_continues_without_giving_awards_twice()
    {
        JoinWithoutIntroduction();
        User.SetBattlePassActivityCount(10);
        Season.Activate();
        game.Clock.Error = TimeSpan.FromDays(30);
        // The limit of 90 seconds leaves room for the minute that the game takes to accept a
        // changed clock.
        game.RunUntil(() => Season.State == EBattlePassActivityTimeState.CanClaim, 90);
        Assert.NotEmpty(Season.ClaimRest().Awards);
        game.Clock.Error = default;
        game.RunUntil(() => Season.State == EBattlePassActivityTimeState.Join, 90);
        // Everything that 10 keys reach was paid out by ClaimRest, so nothing waits when the
        // season returns, but the pass remains.
        Assert.Equal((0, true), (Season.Claimable, Season.IsBattlePassActivate));
        // Six more keys reach new levels, and those awards must be claimable as usual.
        User.SetBattlePassActivityCount(16);
        Assert.NotEqual(0, Season.Claimable);
    }

    [Fact]
    public void A_season_that_a_wrong_clock_has_ended_before_the_player_opened_it_keeps_its_first_award()
    {
        game.GoHome(passed: 20, () => User.UserData.IsJoinedBattlePassActivity = true);
        game.RunUntil(() => Season.State == EBattlePassActivityTimeState.NoJoin);
        int run = Season.Info!.cycling;
        game.Clock.Error = TimeSpan.FromDays(30);
        // If the new list of events arrives first, the next season starts at once.
        game.RunUntil(() => Season.State == EBattlePassActivityTimeState.CanClaim || Season.Info?.cycling != run, 90);
        // The game does this by itself if no awards remain.
        Assert.True(Season.ClaimRest().IsEmpty);
        game.Clock.Error = default;
        game.RunUntil(() => Season.Info?.cycling == run, 90);
        Assert.Equal(1, Season.Claimable);
    }

    /// <summary>Joins the season as a player who knows seasons.</summary>
    void JoinWithoutIntroduction()
    {
        // The mark is set while going home, so the season is found in NoJoin and not in FirstJoin.
        // Joining before that state is reached would come too early.
        game.GoHome(passed: 20, () => User.UserData.IsJoinedBattlePassActivity = true);
        game.RunUntil(() => Season.State == EBattlePassActivityTimeState.NoJoin);
        Season.Join();
    }

    /// <summary>
    /// Buys the pass under the same user id through a second client. The local season isn't
    /// touched, so callers can test how this machine finds out. The server and the season must be
    /// known by then, because their data go into the request.
    /// </summary>
    static Task BuyPassOnAnotherMachine()
    {
        HttpWrapper http = HttpWrapper.instance;
        var machine = new TestClient(http.GetProtoUrl(Proto_GetRouterReq.PROTO_ID_ROUTER)!, http.Server!.DeviceId) { UserId = User.UserData.UserId };
        return machine.Ask(new Proto_BattlePassActivityReq
        {
            action = Proto_BattlePassActivityReq.Update, user_data = new() { cycling = Season.Info!.cycling }, player_data = new() { is_pass = true },
        });
    }
}
