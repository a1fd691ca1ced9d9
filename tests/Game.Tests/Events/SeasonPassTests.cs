using System.Globalization;

namespace Hedgerow.Tests;

public sealed class SeasonPassTests : EventTest
{
    static SeasonPass Season => TimedEvents.instance.SeasonPass;

    [Fact]
    public void Enter_follows_the_hand_that_shows_a_season_and_spends_nothing()
    {
        game.GoHome(passed: 20);
        game.RunUntil(() => Season.State == EBattlePassActivityTimeState.FirstJoin);
        User.UpdateLevelData(21, 1000, 3, ELevelType.Normal);
        SceneLoader.instance.ChangeScene2City();
        game.RunUntil(() => Permanent_CustomGuide.instance.Target is not null);
        for (int press = 0; press < 12; press++)
        {
            game.Machine.Hit(Key.Enter);
            game.Run(1.6);
        }
        Assert.Equal((nameof(Page_BattlePassActivity), null), (Page, Permanent_CustomGuide.instance.Target));
        Assert.Equal([0], Season.Progress.ClaimedFreeAward);
        Assert.False(Season.IsActivated);

        // The detour was not the player's wish: the way leads on by itself.
        game.Press("Btn_Close");
        WaitFor(nameof(Page_LevelDetail));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_season_opens_brings_keys_and_awards_ends_once_and_makes_room_for_the_next()
    {
        game.GoHome(passed: 20);
        // A hand shows the button to whoever has never seen a season.
        game.RunUntil(() => Permanent_CustomGuide.instance.Target is not null);
        game.Press("Btn_Level");
        Assert.Equal(nameof(Page_City), Page);
        // Whoever taps on the hand itself means the button.
        game.Press(Permanent_CustomGuide.instance.Node.FindBelow("Btn_Hand")!, 0.5);
        WaitFor(nameof(Page_BattlePassActivity));
        int first = Season.Info!.cycling;
        // A press goes straight to the road's beginning. There a hand leads to the first award, to the rules, and to the pass.
        // A tap anywhere is enough for what is only explained, once it can be read.
        game.Click(1);
        Assert.NotNull(Permanent_CustomGuide.instance.Target);
        Node anywhere = Permanent_CustomGuide.instance.Node.Find("Img_Click")!;
        // The wheel does not take away what the hand shows.
        game.Machine.MovePointer(game.World.Renderer.ToPixel(Permanent_CustomGuide.instance.Target!.WorldPosition));
        game.Machine.Scroll(-5);
        game.Run(0.5);
        Press(anywhere, nameof(Page_BattlePassActivity));
        Press(Permanent_CustomGuide.instance.Target!, nameof(Page_BattlePassActivity));
        Assert.Equal([0], Season.Progress.ClaimedFreeAward);
        Press(Permanent_CustomGuide.instance.Target!, nameof(Page_BattlePassActivityPlayDes));
        game.Press("Btn_Continue");
        Press(anywhere, nameof(Page_BattlePassActivity));
        Assert.NotNull(Permanent_CustomGuide.instance.Target);
        game.Run(1.5);
        Press(anywhere, nameof(Page_BattlePassActivity));
        Assert.Null(Permanent_CustomGuide.instance.Target);
        game.Press("Btn_Activate");
        game.Press("Btn_Activate");
        game.Press("Btn_Buy");
        game.RunUntil(() => Page == nameof(Page_BattlePassBuyOver));
        game.Press("Btn_Continue");
        WaitFor(nameof(Page_BattlePassActivityActivate));
        Assert.Equal(8, User.MaxEnergy);
        Win(ELevelType.Normal);
        Win(ELevelType.Difficult);
        Assert.Equal(4, Season.Progress.CurCount);

        Restart();
        Assert.True(Season.IsActivated);
        Assert.True(Season.Claim(Season.Road.Free[1], isFree: true));
        Assert.False(Season.Claim(Season.Road.Free[1], isFree: true));
        Assert.False(Season.Claim(Season.Road.Free[3], isFree: true));
        Award[] rest = [.. Season.Rest.Awards];
        Assert.NotEmpty(rest);

        // The end falls into a level, and the machine sleeps for a week.
        TimedEvents.instance.LevelStarted(new EnterBattleData());
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Season.Info!.end_ts).AddDays(7);
        game.Run(3);
        TimedEvents.instance.LevelWon(new EnterBattleData());
        Assert.Equal(5, Season.Progress.CurCount);
        WaitFor(nameof(Page_BattlePassActivityOpen));
        int gold = User.UserData.Gold.Value;
        game.Press("Btn_Goto");
        WaitFor(nameof(Page_AwardGeneral));
        gold += rest.Where(award => award.Id == "Gold").Sum(award => (int)award.Count);
        Assert.Equal(gold, User.UserData.Gold.Value);

        game.RunUntil(() => Season.Info?.cycling == first + 1);
        Assert.Equal((0, false, EBattlePassActivityTimeState.NoJoin), (Season.Progress.CurCount, Season.IsActivated, Season.State));
        Restart();
        game.Run(3);
        Assert.Equal((first + 1, gold), (Season.Info!.cycling, User.UserData.Gold.Value));
        Assert.Empty(game.Errors);

        void Press(Node target, string page)
        {
            game.Press(target, 1);
            Assert.Equal(page, Page);
        }
    }

    [Fact]
    public void A_page_that_opens_while_the_season_is_shown_can_be_closed_before_a_hand_explains_it()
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

    /// <summary>Nothing on the road can be claimed any more, nor what the hand points at.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    public void The_road_closes_when_the_server_takes_the_season_back(double after)
    {
        game.GoHome(passed: 20);
        game.RunUntil(() => Season.State == EBattlePassActivityTimeState.FirstJoin);
        GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivity));
        game.RunUntil(() => Page == nameof(Page_BattlePassActivity));
        game.Run(after);
        TimedEvents.instance.Load([new Activity_Wheel()], fromServer: true);
        game.Run(1);
        Assert.Equal((nameof(Page_City), null), (Page, Permanent_CustomGuide.instance.Target));
        Assert.True(GameManager.instance.Window.IsInteractEnable());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Who_joins_a_team_with_the_pass_looks_golden_there_and_shares_a_box()
    {
        game.GoHome(passed: 40);
        game.RunUntil(() => Season.IsOn && WebSocketWrapper.instance.IsLogined);
        Season.Activate();
        game.RunUntil(() => TeamManager.instance.GetSelfTag() == UserTag.Pass);
        WebSocketWrapper.instance.RequestJoinTeam("garden_1");
        game.RunUntil(() => TeamManager.instance.MyTeamData is { } team
            && team.ChatDatas.OfType<BattlePassGiftData>().Any(gift => gift.from_id == team.MyMemberId));
        game.RunUntil(() => TeamManager.instance.MyTeamData!.MemberDatas.Find(member => member.IsSelf)!.user_tag == UserTag.Pass);
    }

    /// <summary>Whoever knows seasons sees the road begin, with the keys that were found before, and may take its first award without a hand.</summary>
    [Fact]
    public void A_new_season_explains_nothing_to_those_who_have_played_one()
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
        Assert.Equal(3, Season.Progress.LastCount);
    }

    [Fact]
    public void A_press_brings_new_keys_to_their_place_on_the_road()
    {
        game.GoHome(passed: 20, () => User.UserData.IsJoinedBattlePassActivity = true);
        game.RunUntil(() => Season.State == EBattlePassActivityTimeState.NoJoin);
        Season.Join();
        Season.Progress.CurCount = Season.Road.Free[8].count_total;
        GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivity));
        WaitFor(nameof(Page_BattlePassActivity));
        game.Run(1);
        Assert.False(GameManager.instance.Window.IsInteractEnable());
        game.Click(0.5);
        Assert.True(GameManager.instance.Window.IsInteractEnable());
        Assert.Equal(Season.Progress.CurCount, Season.Progress.LastCount);
    }

    /// <summary>The button at home counts them, wherever they lie.</summary>
    [Fact]
    public void The_road_goes_back_to_the_first_award_that_waits()
    {
        game.GoHome(passed: 20, () => User.UserData.IsJoinedBattlePassActivity = true);
        game.RunUntil(() => Season.State == EBattlePassActivityTimeState.NoJoin);
        Season.Join();
        Season.Progress.CurCount = Season.Progress.LastCount = Season.Road.Free[8].count_total;
        GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivity));
        WaitFor(nameof(Page_BattlePassActivity));
        game.Run(1.5);
        IEnumerable<Node> gifts = game.World.Root.GetAll<SeasonLevel>().Select(level => level.FreeGift).OfType<Node>().Where(gift => gift.IsActiveInTree);
        game.Press(gifts.MaxBy(gift => gift.WorldPosition.Y)!, 0.5);
        Assert.Equal([0], Season.Progress.ClaimedFreeAward);
    }

    /// <summary>Whoever has taken everything, or has never looked at the season, is told of the next one only.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_season_that_leaves_nothing_makes_room_at_once_and_the_first_level_of_the_next_brings_a_key(bool hasPlayed)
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
        // The list that is on its way at the end knows nothing of the next season.
        var slow = new LostAnswers("get_valid_activity");
        GameManager.instance.Http.Transport = slow;
        HttpWrapper.instance.RequestActivityList();
        game.RunUntil(() => slow.Sent is { IsCompleted: true });
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Season.Info.end_ts + 1);
        game.RunUntil(() => Season.Info is null);
        GameManager.instance.Http.Transport = HttpTransport.Web;
        slow.Arrive();
        game.RunUntil(() => Season.Info?.cycling == run + 1);
        game.RunUntil(() => !GameManager.instance.Window.ExistWindow(nameof(Page_BattlePassActivity)));
        Win();
        Assert.Equal(1, Season.Progress.CurCount);
        Restart();
        WaitFor(nameof(Page_BattlePassActivityOpen));
        Assert.Equal(GameManager.instance.Localize.GetLocalizeValue("seasonpass_033"), game.Part("Txt_Tips").Get<Label>()!.Text);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Who_takes_the_last_award_after_the_end_waits_for_nothing()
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

    /// <summary>The player owns all of it at once, but sees those of the safe before those of the road.</summary>
    [Fact]
    public void Coins_at_home_only_rise_while_the_rest_of_a_season_is_handed_out()
    {
        game.GoHome(passed: 20, () => User.UserData.IsJoinedBattlePassActivity = true);
        game.RunUntil(() => Season.State == EBattlePassActivityTimeState.NoJoin);
        Season.Join();
        Season.Activate();
        User.SetShowBattlePassBuyAwardAni(false);
        User.SetBattlePassActivityCount(Season.Road.Length + Season.Road.Safe.cost_key);
        WaitForRest();
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Season.Info!.end_ts + 1);
        WaitFor(nameof(Page_BattlePassActivityOpen));
        Label coins = GameManager.instance.Window.GetUIBase<Page_City>()!.Node.FindBelow("Txt_Gold")!.Get<Label>()!;
        List<int> shown = [];
        game.Stepped = () => shown.Add(int.Parse(coins.Text, CultureInfo.InvariantCulture));
        for (int press = 0; press < 5; press++)
        {
            game.Run(3);
            game.Machine.Hit(Key.Enter);
        }
        game.Run(3);
        Assert.Equal(shown.Order(), shown);
        Assert.Equal(User.UserData.Gold.Value, shown[^1]);
    }

    [Fact]
    public void An_invitation_goes_with_the_season_that_it_is_for()
    {
        game.GoHome(passed: 20);
        game.RunUntil(() => Season.State == EBattlePassActivityTimeState.FirstJoin);
        GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivityOpen), [true]);
        WaitFor(nameof(Page_BattlePassActivityOpen));
        game.Run(1);
        int before = game.Lines.Count;
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Season.Info!.end_ts + 1);
        game.RunUntil(() => !GameManager.instance.Window.ExistWindow(nameof(Page_BattlePassActivityOpen)));
        game.Run(1);
        Assert.DoesNotContain($"{nameof(Page_BattlePassActivity)} opens", game.Lines.Skip(before));
    }

    [Fact]
    public void Only_those_with_the_pass_are_told_of_coins_in_the_safe()
    {
        game.GoHome(passed: 20, () => User.UserData.IsJoinedBattlePassActivity = true);
        game.RunUntil(() => Season.State == EBattlePassActivityTimeState.NoJoin);
        Season.Join();
        Season.Progress.CurCount = Season.Road.Length - 1;
        TimedEvents.instance.LevelStarted(new EnterBattleData());
        Assert.Equal(Season.Road.Free[^1].award, Season.WithinReach?.Award);
        Season.Progress.CurCount = Season.Road.Length + Season.Road.Safe.cost_key - 1;
        Assert.Null(Season.WithinReach);
        Season.Activate();
        Assert.Equal("Gold=50", Season.WithinReach?.Award);
    }

    /// <summary>Somebody's battery is empty, or the machine starts before it knows the time: the server's list is that of another season.</summary>
    [Theory]
    [InlineData(-30)]
    [InlineData(30)]
    public void A_clock_that_is_wrong_for_a_while_takes_nothing(int days)
    {
        game.Clock.Now = new(2026, 5, 8, 10, 0, 0, TimeSpan.Zero);
        game.GoHome(passed: 40);
        game.RunUntil(() => Season.Info is not null && TimedEvents.instance.MedalCup.Info is not null);
        Season.Join();
        int run = Season.Info!.cycling;
        Win();
        Assert.True(Season.Claim(Season.Road.Free[0], isFree: true));
        Season.Activate();
        game.Run(2);

        foreach (int error in (int[])[days, 0])
        {
            game.Clock.Error = TimeSpan.FromDays(error);
            ActivityInfo known = Season.Info!;
            HttpWrapper.instance.RequestActivityList();
            game.RunUntil(() => Season.Info is { } season && season != known);
        }
        Assert.Equal((run, 1, true, EBattlePassActivityTimeState.Join), (Season.Info!.cycling, Season.Progress.CurCount, Season.IsActivated, Season.State));
        Assert.False(Season.Claim(Season.Road.Free[0], isFree: true));
        Assert.Equal(1, User.GetMedalCount());
    }
}
