/*
 * Plays the medal cup through a simulated game and checks its state, its room of members and the
 * number of medals. Each test sets the clock before GoHome, because the date decides which cup
 * runs and how near its end is. Win adds medals, jumps of the clock beyond end_ts finish a cup,
 * and Restart shows what survives between two starts. Replies arrive only while game time passes,
 * so the tests wait with RunUntil or WaitFor before they look at a room or a state.
 */
namespace Hedgerow.Tests;

public sealed class MedalCupTests : EventTest
{
    /// <summary>
    /// Evaluated anew at each use, so after Restart it reads from whatever TimedEvents.instance is
    /// then.
    /// </summary>
    static MedalCup Cup => TimedEvents.instance.MedalCup;

    /// <summary>
    /// Follows one player through two cups. The order matters: medals come first, then the end
    /// during a level, then the claim, and the next cup is only expected after a further jump of
    /// five days.
    /// </summary>
    [Fact]
    public void A_cup_opens_finds_a_room_ends_once_and_is_followed_by_the_next()
    {
        game.Clock.Now = new(2026, 5, 8, 10, 0, 0, TimeSpan.Zero);
        game.GoHome(passed: 40);
        game.RunUntil(() => Cup.State == EMedalActivityTimeState.NoJoin);
        int first = Cup.Info!.cycling;
        Win();
        Win(ELevelType.Difficult);
        // An ordinary win gives 1 medal and a difficult one 3, so the room has to arrive at 1 + 3
        // = 4.
        game.RunUntil(() => Cup.Room?.medal_count == 4);
        NewMedalActivityPlayerData[] members = [.. Cup.Room!.member_list];
        // Compares in list order, so the 15 members must already be sorted by rank, without ties
        // or gaps.
        Assert.Equal(Enumerable.Range(1, 15), members.Select(member => member.rank));
        Assert.Single(members, member => member.is_self);
        // The others must all have different avatars. The player is left out of this check, so an
        // avatar may equal the player's own.
        Assert.Equal(members.Length - 1, members.Where(member => !member.is_self).Select(member => member.avatar).Distinct().Count());

        // Medals won on another machine in the same cup aren't lost here.
        User.SetMedalCount(2);
        // This machine now knows 2 medals and the room 4. After the start the larger number must
        // win.
        Restart();
        game.RunUntil(() => User.GetMedalCount() == 4);

        // The cup ends during a level.
        TimedEvents.instance.LevelStarted(new EnterBattleData());
        // The level was started before this jump, so its medal still belongs to the ending cup: 4
        // becomes 5 below, although the state is already Account.
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Cup.Info!.end_ts + 5);
        game.Run(2);
        Assert.Equal(EMedalActivityTimeState.Account, Cup.State);
        TimedEvents.instance.LevelWon(new EnterBattleData());
        game.RunUntil(() => Cup.Room!.medal_count == 5);
        // Account lasts for a while after the end. Nine hours are enough for the award to become
        // claimable.
        game.Clock.Now += TimeSpan.FromHours(9);
        game.RunUntil(() => Cup.State == EMedalActivityTimeState.CanClaim);
        // Forces the first place, so that the award and its 500 coins are known whatever the other
        // members have reached.
        Cup.Room!.rank = 1;
        int gold = User.UserData.Gold;
        Assert.Equal("commonGifttype1_04", Cup.Claim().award_type);
        Assert.Equal("", Cup.Claim().award);
        // Read after both claims: a second payment would show here as 1000 more coins.
        Assert.Equal(gold + 500, User.UserData.Gold.Value);
        Restart();
        game.RunUntil(() => Cup.State == EMedalActivityTimeState.None);

        game.Clock.Now += TimeSpan.FromDays(5);
        game.RunUntil(() => Cup.State == EMedalActivityTimeState.NoJoin, mostSeconds: 400);
        // The new cup has the next number and starts from zero medals.
        Assert.Equal((first + 1, 0), (Cup.Info!.cycling, User.GetMedalCount()));
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// 10 May 2026 is a Sunday, the last day of this cup. A newcomer gets a medal on Saturday the
    /// 9th but none on the 10th, while a player who already knows the cup gets one on both kinds of
    /// day.
    /// </summary>
    [Theory]
    [InlineData(9, false, 1)]
    [InlineData(10, false, 0)]
    [InlineData(10, true, 1)]
    public void Players_do_not_join_their_first_cup_on_its_last_day(int day, bool isExperienced, int medals)
    {
        game.Clock.Now = new(2026, 5, day, 10, 0, 0, TimeSpan.Zero);
        game.GoHome(passed: 40, () =>
        {
            if (isExperienced) MemoryHelper.SetExplainedRun(EActivityType.Medal, 1);
        });
        // Waits for the event and not for a state of the cup, because a newcomer on the last day
        // stays at None and a wait for NoJoin would not end.
        game.RunUntil(() => TimedEvents.instance.Running<Activity_Medal>() is not null);
        Win();
        Assert.Equal(medals, User.GetMedalCount());
    }

    /// <summary>
    /// Both visits fall on a Sunday, 10 and 17 May, so the day alone would keep the player out
    /// twice. Having met the first cup must be remembered over the restart and open the second.
    /// </summary>
    [Fact]
    public void Players_who_only_play_on_Sundays_join_their_second_cup()
    {
        game.Clock.Now = new(2026, 5, 10, 10, 0, 0, TimeSpan.Zero);
        game.GoHome(passed: 40);
        game.RunUntil(() => Cup.Info is not null);
        Assert.Equal(EMedalActivityTimeState.None, Cup.State);
        game.Clock.Now += TimeSpan.FromDays(7);
        Restart();
        game.RunUntil(() => Cup.State == EMedalActivityTimeState.NoJoin);
    }

    /// <summary>The cup was once unlocked by level 29. Those who have medals can finish it and claim their award,
    /// but the next one waits until level 34.</summary>
    [Fact]
    public void Players_keep_the_cup_that_they_are_in_when_a_new_version_unlocks_it_later()
    {
        game.Clock.Now = new(2026, 5, 8, 10, 0, 0, TimeSpan.Zero);
        // Level 31 lies between the old limit of 29 and the new one of 34, so the win below gives
        // no medal until the player is made a member of the cup.
        game.GoHome(passed: 31);
        game.RunUntil(() => Cup.Info is not null);
        Win();
        Assert.Equal((EMedalActivityTimeState.None, 0), (Cup.State, User.GetMedalCount()));
        // Puts the player into the cup as if the medals had been won under the old limit. After
        // the restart a room must be found for them, and the next win raises 5 to 6.
        User.SetMedalCount(5);
        Restart();
        game.RunUntil(() => Cup.Room is not null);
        HttpWrapper.instance.RequestActivityList();
        game.RunUntil(() => Cup.State == EMedalActivityTimeState.ServerJoin);
        Win();
        game.RunUntil(() => Cup.Room!.medal_count == 6);
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Cup.Info!.end_ts).AddDays(5);
        Restart();
        WaitFor(nameof(Page_MedalActivityRankAward));
        // The limit of the cup that the player is in has been lifted to 0, which lets them finish
        // it below level 34.
        Assert.Equal(0, Cup.Info!.limit_level);
        game.Run(1);
        game.Press("Btn_Claim");
        game.RunUntil(() => Page == nameof(Page_AwardBoxOpenNew));
        // Both numbers must have moved on to the same cup, and it must stay closed. Checking the
        // state alone could succeed before the change of cups is complete.
        game.RunUntil(() => Cup.Info is { } next && next.cycling == User.GetMedalActivityData()!.cycling && Cup.State == EMedalActivityTimeState.None);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_tap_shows_the_team_of_a_member_and_the_next_one_hides_it()
    {
        game.Clock.Now = new(2026, 5, 8, 10, 0, 0, TimeSpan.Zero);
        game.GoHome(passed: 40);
        game.RunUntil(() => Cup.State == EMedalActivityTimeState.NoJoin);
        Win();
        game.RunUntil(() => Cup.Room is not null);
        GameManager.instance.Window.ShowWindow(nameof(Page_MedalActivityRank));
        WaitFor(nameof(Page_MedalActivityRank));
        game.Run(2);
        // Gives each member a team, so the pressed row has one to show whoever holds the second
        // rank.
        Cup.Room!.member_list.ForEach(member => member.team_id = "garden_1");
        Node row = game.World.Root.GetAll<Sol_MedalActivityRank>().First(row => row.LoopData?.Data.rank == 2).Node, tips = game.Part(nameof(Sol_TeamInfoTips));
        // Four presses have to flip the tips each time: shown, hidden, shown, and hidden again by
        // a press on the cup. The extra press after the loop therefore opens them once more for
        // the team button.
        foreach (Node pressed in (Node[])[row, row, row, game.Part("Img_Cup")])
        {
            bool wasShown = tips.IsActive;
            game.Press(pressed, 0.6);
            Assert.Equal((!wasShown, nameof(Page_MedalActivityRank)), (tips.IsActive, Page));
        }
        game.Press(row, 0.6);
        game.Press("Btn_TeamInfo");
        Assert.Equal(nameof(Page_TeamInfo), Page);
    }

    /// <summary>The server receives the medals long after the end of the cup, while the next one is running.</summary>
    [Fact]
    public void A_cup_played_without_a_server_announces_its_end_once_and_is_followed_by_the_next()
    {
        game.Clock.Now = new(2026, 5, 8, 10, 0, 0, TimeSpan.Zero);
        game.GoHome(passed: 40);
        game.RunUntil(() => Cup.State == EMedalActivityTimeState.NoJoin);
        // Taken before the clock moves, since Cup.Info is expected to change to the next cup
        // later.
        int next = Cup.Info!.cycling + 1;
        DateTimeOffset over = DateTimeOffset.FromUnixTimeSeconds(Cup.Info.end_ts).AddDays(5);
        User.SetMedalCount(5);
        game.Quit();
        game.Clock.Now = over;
        Restart();
        // The player quits before the home page can tell them.
        game.RunUntil(() => Cup.IsMissedNoticeDue);
        // The due notice has not been seen, so it must survive this second start as well.
        Restart();
        string words = GameManager.instance.Localize.GetLocalizeValue("medalcup_nogift");
        Label message = Permanent_Tips.instance.Node.FindBelow("Txt_TipsContent")!.Get<Label>()!;
        // The condition also acts: while another text is set it closes whatever else is open, so
        // that the notice gets its turn.
        game.RunUntil(() =>
        {
            if (message.Text != words) CloseOther();
            return Permanent_Tips.instance.IsShow() && message.Text == words;
        });
        Permanent_Tips.instance.Close();
        game.RunUntil(() => Cup.Info?.cycling == next);
        // Only lines written from here on are checked, so an earlier successful report of medals
        // doesn't disturb the result.
        int before = game.Lines.Count;
        HttpWrapper.instance.RequestActivityList();
        game.Run(5);
        // An earlier request, sent before the server was known, may finish only now.
        Assert.DoesNotContain(game.Lines.Skip(before), line => line.StartsWith("new_medal_game (Success)"));
    }

    /// <summary>The first medal arrives while the clock of this machine, and with it that of the game's own server, is wrong.</summary>
    [Theory]
    [InlineData(-30)]
    [InlineData(30)]
    public void A_cup_that_a_wrong_clock_has_ended_continues_with_the_right_time(int days)
    {
        game.Clock.Now = new(2026, 5, 8, 10, 0, 0, TimeSpan.Zero);
        game.GoHome(passed: 40);
        game.RunUntil(() => Cup.State == EMedalActivityTimeState.NoJoin);
        int run = Cup.Info!.cycling;
        // The win happens under the wrong date. Once another cup has replaced the first, the error
        // is removed, and the first must come back with its single medal.
        game.Clock.Error = TimeSpan.FromDays(days);
        Win();
        game.RunUntil(() => Cup.Info?.cycling != run);
        game.Clock.Error = default;
        HttpWrapper.instance.RequestActivityList();
        game.RunUntil(() => Cup.State == EMedalActivityTimeState.ServerJoin);
        Assert.Equal((run, 1), (Cup.Info!.cycling, Cup.Room!.medal_count));
    }

    [Fact]
    public void Impossible_numbers_of_medals_do_not_count()
    {
        game.Clock.Now = new(2026, 5, 8, 0, 10, 0, TimeSpan.Zero);
        game.GoHome(passed: 40);
        game.RunUntil(() => Cup.State == EMedalActivityTimeState.NoJoin);
        int replies = 0;
        // Counts the replies with room data, to show that the two sides don't keep sending their
        // numbers to each other.
        MessageDispatcher.AddListener(DispatcherName.GET_MEDALACTIVITY_ROOM_DATA, _ => replies++);
        User.SetMedalCount(1_000_000);
        Win();
        game.RunUntil(() => Cup.Room is not null);
        game.Run(5);
        // A million medals must be cut down to at most 1000, but not to nothing.
        Assert.InRange(Cup.Room!.medal_count, 6, 1000);
        // The game accepts the server's number instead of sending its own again.
        Assert.InRange(replies, 1, 2);
    }

    [Fact]
    public void The_first_medals_and_the_final_place_each_give_an_award()
    {
        game.Clock.Now = new(2026, 5, 8, 10, 0, 0, TimeSpan.Zero);
        game.GoHome(passed: 40);
        WaitFor(nameof(Page_MedalActivityOpen));
        // Enough medals to reach an early award with the next win and the first place at the end.
        User.SetMedalCount(200);
        Win();
        WaitFor(nameof(Page_AwardGeneral));
        Assert.True(User.IsDuringInfiniteEnergy());
        game.Run(2);
        game.Press("Btn_Continue");
        // The ranking opens by itself between two levels, when players press Enter to continue.
        game.RunUntil(() => Page == nameof(Page_MedalActivityRank));
        game.Run(2);
        game.Machine.Hit(Key.Enter);
        game.RunUntil(() => Page != nameof(Page_MedalActivityRank));
        WaitForRest();

        // The end of the cup is news until the player has looked at the ranking.
        Node dot = game.Part("Btn_MedalActivity").Find("Img_RedDot")!;
        Assert.False(dot.IsActive);
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Cup.Info!.end_ts + 5);
        game.RunUntil(() => dot.IsActive);
        // The new day opens pages by itself.
        WaitForRest();
        Assert.Equal(EMedalActivityTimeState.Account, Cup.State);
        game.Press("Btn_MedalActivity");
        // Looking at the ranking is enough to clear the dot, even though the award isn't claimable
        // yet.
        Assert.False(dot.IsActive);

        // The result opens by itself, even if the player doesn't come back before the next cup.
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Cup.Info!.end_ts).AddDays(12);
        Restart();
        WaitFor(nameof(Page_MedalActivityRankAward));
        Assert.Equal(1, Cup.Room!.rank);
        int gold = User.UserData.Gold;
        game.Run(1);
        // Clicks the button directly, so the shade is checked from the first step that follows.
        game.Part("Btn_Claim").Get<MyButton>()!.Click();
        game.RunUntil(() =>
        {
            // The garden must not light up before the gift appears.
            Assert.True(Permanent_Shade.instance.IsShow());
            return Page == nameof(Page_AwardBoxOpenNew);
        });
        Assert.Equal(gold + 500, User.UserData.Gold.Value);
        Assert.Empty(game.Errors);
    }
}
