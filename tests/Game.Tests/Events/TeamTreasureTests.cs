/*
 * Plays the team treasure from its start to the claiming of the last award, with the real game
 * logic, a server and, where needed, a second player who talks to that server directly. Begin must
 * come first, because it sets the clock and waits for the login that team requests depend on. Then
 * a team is founded with Found, or joined after TeamOf, and Collect wins levels until the server's
 * room shows the gems. Tests end a treasure by moving the clock past end_ts, and imitate lost or
 * outdated data by changing the saved state before a restart.
 */
using Hedgerow.Server;

namespace Hedgerow.Tests;

public sealed class TeamTreasureTests : EventTest
{
    /// <summary>
    /// Read afresh at each use, so that a test doesn't hold on to an object from before a Restart.
    /// </summary>
    static TeamTreasure Treasure => TimedEvents.instance.TeamTreasure;

    /// <summary>
    /// Follows one player through the whole life of a treasure, so each step builds on the score
    /// and the opened boxes of the steps before it.
    /// </summary>
    [Fact]
    public void A_team_fills_its_treasure_and_each_contributor_gets_every_box_once()
    {
        Begin();
        Assert.Equal(ETeamCollectionActivityTimeState.NoJoinTeam, Treasure.State);
        // Gems need a team: a level won before joining one leaves the score at 0, and they aren't
        // credited later, since the state is still NoScore after founding.
        Win();
        Assert.Equal(0, Treasure.Progress.Score);
        Found("Gardeners");
        Assert.Equal(ETeamCollectionActivityTimeState.NoScore, Treasure.State);
        Collect(30);
        Assert.Equal((ETeamCollectionActivityTimeState.HaveScore, 1, false), (Treasure.State, Treasure.Filled, Treasure.CanClaimRank));
        int gold = User.UserData.Gold;
        // The 30 gems fill one box with two awards, 25 coins among them. The second call returns
        // nothing, which shows that a box is marked as opened by the first.
        Assert.Equal(2, Treasure.OpenBox().Count);
        Assert.Empty(Treasure.OpenBox());
        Assert.Equal(gold + 25, User.UserData.Gold.Value);

        // Gems won on another machine or without a server aren't lost.
        User.SetTeamCollectionActivityScore(12);
        // The saved 12 is below the 30 on the server, so the score must return to 30. After that
        // the saved 200 is above it, and the server must take that over. The higher score wins in
        // both directions.
        Restart();
        game.RunUntil(() => Treasure.Progress.Score == 30);
        User.SetTeamCollectionActivityScore(200);
        Restart();
        game.RunUntil(() => Treasure.Room?.score == 200);
        // With 200 gems the treasure takes no more, so this win leaves the score as it is.
        Win();
        Assert.Equal(200, Treasure.Progress.Score);

        // After the end, all remaining boxes are opened at once, and then the award for the player's rank follows.
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Treasure.Info!.end_ts + 5);
        game.RunUntil(() => Treasure.State == ETeamCollectionActivityTimeState.CanClaimFinalAward);
        // The award for the rank stays locked while filled boxes are unopened, so OpenBox has to
        // come before ClaimRank. The boxes give 75 coins and the rank 100, which makes the 175
        // checked below.
        Assert.False(Treasure.CanClaimRank);
        gold = User.UserData.Gold;
        Assert.Contains(Treasure.OpenBox(), award => award is { Id: "Gold", Count: 75 });
        Assert.Contains(Treasure.ClaimRank(), award => award is { Id: "Gold", Count: 100 });
        Assert.Empty(Treasure.ClaimRank());
        Assert.Equal(gold + 175, User.UserData.Gold.Value);
        Restart();
        Assert.False(Treasure.CanClaimAny);
        Assert.True(Treasure.State is ETeamCollectionActivityTimeState.None or ETeamCollectionActivityTimeState.CompleteOver);
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// Opening a box ties the player to the team that filled it. In the next team the player is
    /// placed as Black: the win adds nothing to the room's score, and there is nothing to claim.
    /// </summary>
    [Fact]
    public void After_opening_boxes_of_one_team_a_player_can_not_collect_for_another()
    {
        Begin();
        Found("Gardeners");
        Collect(30);
        Treasure.OpenBox();
        WebSocketWrapper.instance.RequestQuitTeam();
        // Waits until the old room is gone, since otherwise the state and the new team would be
        // checked against the data of the old one.
        game.RunUntil(() => Treasure.Room is null);
        Assert.Equal(ETeamCollectionActivityTimeState.NoJoinTeam, Treasure.State);
        Found("Beekeepers");
        game.RunUntil(() => Treasure.Place == ETeamCollectionJoinState.Black);
        Win();
        game.Run(2);
        Assert.Equal((0, false), (Treasure.Room!.score, Treasure.CanClaimAny));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public async Task A_new_contributor_can_add_to_a_full_chest_and_open_it()
    {
        Begin();
        using ChannelPlayer captain = new(await HttpWrapper.StartOwnServer!(), "captain");
        string team = await TeamOf(captain);
        // The captain reports 500 gems without playing, which fills all three boxes before the
        // player joins.
        await captain.Machine.Ask(new Proto_TeamCollectionActivityReq
        {
            action = Proto_TeamCollectionActivityReq.Update, score = 500, team_id = team, user_data = new() { cycling = Treasure.Info!.cycling },
        });
        WebSocketWrapper.instance.RequestJoinTeam(team);
        game.RunUntil(() => Treasure.Room is not null && Treasure.Filled == 3);
        // Full boxes alone aren't enough: they can be opened only after the player has added a
        // gem.
        Assert.False(Treasure.CanOpenBox);
        Win();
        Win();
        game.RunUntil(() => Treasure.CanOpenBox);
        // Two wins, but a score of 1: the full chest takes the first gem, which makes the player a
        // contributor, and not the second.
        Assert.Equal(1, Treasure.Progress.Score);
    }

    [Fact]
    public async Task Reporting_too_many_gems_does_not_affect_other_members()
    {
        Begin();
        string address = await HttpWrapper.StartOwnServer!();
        using ChannelPlayer boaster = new(address, "boaster"), member = new(address, "member");
        await boaster.SignIn();
        await member.SignIn();
        string team = (await boaster.Ask(new Proto_CreateTeamReq { name = "Gardeners", badge = 1, isopen = true })).team_id!;
        Assert.True((await member.Ask(new Proto_JoinTeamReq { team_id = team })).isok);
        // int.MaxValue + 30 doesn't fit into an int. The member's later report must still come
        // back with exactly 30 in the member's own row, whatever the boaster has sent.
        await Report(boaster, int.MaxValue);
        Assert.Contains((await Report(member, 30)).room!.member_list, row => row is { is_self: true, score: 30 });

        // Sends the score straight to the server, past the game's own counting. The cycling number
        // comes from the running game, so that the report belongs to the current treasure.
        Task<Proto_TeamCollectionActivityResp> Report(ChannelPlayer who, int score) =>
            who.Machine.Ask(new Proto_TeamCollectionActivityReq
            {
                action = Proto_TeamCollectionActivityReq.Update, score = score, team_id = team,
                user_data = new() { cycling = Treasure.Info!.cycling },
            });
    }

    /// <summary>
    /// The player leaves after the end but before claiming. In one case the stored activity info
    /// survives the restart, in the other it is overwritten first, and both must lead to the same
    /// awards.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Leaving_the_team_after_the_end_keeps_all_awards(bool isKnown)
    {
        Begin();
        Found("Gardeners");
        Collect(30);
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Treasure.Info!.end_ts + 5);
        game.RunUntil(() => Treasure.State == ETeamCollectionActivityTimeState.CanClaimFinalAward);
        WebSocketWrapper.instance.RequestQuitTeam();
        game.RunUntil(() => !TeamManager.instance.IsInTeam);
        // Asks for the activities again after leaving, so that the game has seen an answer given
        // to a player without a team before it restarts.
        HttpWrapper.instance.RequestActivityList();
        game.Run(3);
        if (!isKnown) MemoryHelper.SetActivityInfo("");
        Restart();
        // The page opens by itself at the first visit.
        WaitFor(nameof(Page_TeamCollectionActivity));
        Assert.NotEmpty(Treasure.OpenBox());
        Assert.NotEmpty(Treasure.ClaimRank());
        Assert.Equal(ETeamCollectionActivityTimeState.CompleteOver, Treasure.State);
        WaitForRest();
        // Once everything is claimed, the home page no longer offers the treasure.
        Assert.False(game.Part("Btn_TeamCollectActivity").IsActive);
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// Here the team is lost while the game is closed, so the game gets no notice of it and learns
    /// of the change only at the next start.
    /// </summary>
    [Theory]
    [InlineData("removed by the captain")]
    [InlineData("deleted by the operator")]
    public async Task Losing_the_team_after_the_end_keeps_all_awards(string reason)
    {
        Begin();
        using ChannelPlayer captain = new(await HttpWrapper.StartOwnServer!(), "captain");
        string team = await TeamOf(captain);
        WebSocketWrapper.instance.RequestJoinTeam(team);
        game.RunUntil(() => TeamManager.instance.IsInTeam);
        game.RunUntil(() => Treasure.Room is not null);
        Collect(30);
        // The member id and the end are read while the game still runs with its team, because the
        // kick and the clock need them after Quit.
        string? player = TeamManager.instance.MyTeamData!.MyMemberId;
        DateTimeOffset end = DateTimeOffset.FromUnixTimeSeconds(Treasure.Info!.end_ts);
        MemoryHelper.SetActivityInfo("");
        game.Quit();
        game.Clock.Now = end.AddSeconds(5);
        // The operator's command works on the server's folder and removes the team but no player,
        // so the player's own contribution has to outlive the team's record.
        if (reason == "deleted by the operator") Assert.Equal("Removed 0 players and 1 teams", Assert.Single(Moderation.Run(["remove", team, folder])));
        else Assert.True((await captain.Ask(new Proto_KickMemberReq { member_id = player })).isok);
        Restart();
        game.RunUntil(() => Treasure.State == ETeamCollectionActivityTimeState.CanClaimFinalAward);
        Assert.NotEmpty(Treasure.OpenBox());
        Assert.NotEmpty(Treasure.ClaimRank());
        Assert.Equal(ETeamCollectionActivityTimeState.CompleteOver, Treasure.State);
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// The page has to close in both orders of events. If it closed only when the room disappears,
    /// the case in which the room is already null would leave it open.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Being_removed_from_the_team_during_the_event_closes_its_page(bool isRoomKnownFirst)
    {
        Begin();
        using ChannelPlayer captain = new(await HttpWrapper.StartOwnServer!(), "captain");
        WebSocketWrapper.instance.RequestJoinTeam(await TeamOf(captain));
        game.RunUntil(() => TeamManager.instance.IsInTeam);
        game.RunUntil(() => Treasure.Room is not null);
        GameManager.instance.Window.ShowWindow(nameof(Page_TeamCollectionActivity));
        WaitFor(nameof(Page_TeamCollectionActivity));
        game.Run(1);
        // The reply to an earlier request can show that the team is gone before the game is notified.
        if (isRoomKnownFirst) Treasure.Info!.room = null;
        Assert.True((await captain.Ask(new Proto_KickMemberReq { member_id = TeamManager.instance.MyTeamData!.MyMemberId })).isok);
        game.RunUntil(() => !GameManager.instance.Window.ExistWindow(nameof(Page_TeamCollectionActivity)));
        Assert.Equal(ETeamCollectionActivityTimeState.NoJoinTeam, Treasure.State);
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// The player joins and is removed while a level runs, so the treasure has to follow the team
    /// without a visit to the home page in between.
    /// </summary>
    [Fact]
    public async Task A_change_of_the_team_during_a_level_counts_at_once()
    {
        Begin();
        using ChannelPlayer captain = new(await HttpWrapper.StartOwnServer!(), "captain");
        string team = await TeamOf(captain);
        SceneLoader.instance.ChangeScene2Battle([new EnterBattleData { LevelId = 41 }], loadingTime: 0.1f);
        // Joining before the battle runs would test the loading of the scene instead of a change
        // during the level.
        game.RunUntil(static () => BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running });
        WebSocketWrapper.instance.RequestJoinTeam(team);
        game.RunUntil(static () => TeamManager.instance.IsInTeam && Treasure.Room is not null);
        Assert.True((await captain.Ask(new Proto_KickMemberReq { member_id = TeamManager.instance.MyTeamData!.MyMemberId })).isok);
        game.RunUntil(static () => Treasure.State == ETeamCollectionActivityTimeState.NoJoinTeam);
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// The team isn't open, so joining sends a request that the captain has to answer. The answer
    /// falls between ClearAllWebSocketData and Connect, when no notice can reach the player, and
    /// the new connection must therefore bring both the team and its room.
    /// </summary>
    [Fact]
    public async Task A_player_accepted_by_a_team_while_the_connection_was_lost_collects_for_it()
    {
        Begin();
        using ChannelPlayer captain = new(await HttpWrapper.StartOwnServer!(), "captain");
        string team = await TeamOf(captain, isOpen: false);
        WebSocketWrapper.instance.RequestJoinTeam(team);
        string request = (await captain.Receive<Proto_JoinTeamRequestPush>()).request_id!;
        WebSocketWrapper.instance.ClearAllWebSocketData();
        Assert.True((await captain.Ask(new Proto_JoinTeamAnswerReq { request_id = request, answer = true })).isok);
        WebSocketWrapper.instance.Connect();
        game.RunUntil(static () => TeamManager.instance.IsInTeam);
        game.RunUntil(static () => Treasure.Room is not null);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_page_shows_the_player_s_team_before_the_server_has_sent_its_room()
    {
        Begin();
        Found("Gardeners");
        // Only the player's own data about the team is left.
        TeamManager.instance.MyTeamData!.TeamInfo.name = "Beekeepers";
        GameManager.instance.Window.ShowWindow(nameof(Page_TeamCollectionActivity));
        WaitFor(nameof(Page_TeamCollectionActivity));
        // The room still carries the name Gardeners. Without it, the message makes the page draw
        // itself again, and Beekeepers can only come from the player's team data.
        Treasure.Info!.room = null;
        MessageDispatcher.SendMessage(DispatcherName.UPDATE_TEAM_COLLECT_ACTIVITY_DATA);
        Assert.Equal(("Beekeepers", false), (game.Part("Panel").Find("Txt_TeamName")!.Get<Label>()!.Text, game.Part("Panel").Find("Img_Tips")!.IsActive));
    }

    [Fact]
    public void The_page_opens_a_box_and_blocks_everything_behind_it()
    {
        Begin();
        Found("Gardeners");
        // 81 gems fill at least the first two boxes, which this test opens in reverse order.
        Collect(81);
        GameManager.instance.Window.ShowWindow(nameof(Page_TeamCollectionActivity));
        WaitFor(nameof(Page_TeamCollectionActivity));
        game.Run(3);
        // This press must not reach the home page, so the treasure page has to remain on top.
        game.Press("Chest");
        Assert.Equal(nameof(Page_TeamCollectionActivity), Page);
        game.Press(game.Part("Box_2").Find("Btn_Open")!, 0.5);
        game.RunUntil(() => Page == nameof(Page_AwardBoxOpenNew));
        Assert.Equal([35], Treasure.Progress.TeamAwards);

        // The page comes back because more boxes can be opened. Tapping an open one only shows a message.
        TakeAwardsUntil(() => Page == nameof(Page_TeamCollectionActivity));
        game.Run(3);
        game.Press(game.Part("Box_2").Find("Btn_Click")!, 0.5);
        Assert.True(Permanent_FloatTips.instance.IsShow());

        // A player who starts the next level instead of opening another box isn't called back.
        game.Press(game.Part("Box_1").Find("Btn_Open")!, 0.5);
        TakeAwardsUntil(() => Page == nameof(Page_City));
        // The level button is pressed shortly after the home page is back. The first page to
        // replace it must be that of the level, not the treasure returning late.
        game.Run(0.4);
        game.Press(game.Part("Btn_Level"), 0.1);
        game.RunUntil(() => Page != nameof(Page_City));
        Assert.Equal(nameof(Page_LevelDetail), Page);
        Assert.Empty(game.Errors);
    }

    /// <summary>After weeks away, the page opens by itself, gives all awards and doesn't open again.
    /// Then the next treasure starts.</summary>
    [Fact]
    public void Overdue_awards_are_given_once_without_blocking_the_player()
    {
        Begin();
        Found("Gardeners");
        Collect(30);
        // Kept from before the absence. The number is higher by 3 at the end, so the treasures
        // missed in between are skipped and not played through one by one.
        int first = Treasure.Info!.cycling;
        DateTimeOffset late = DateTimeOffset.FromUnixTimeSeconds(Treasure.Info.end_ts).AddDays(18);
        game.Quit();
        game.Clock.Now = late;
        Restart();
        WaitFor(nameof(Page_TeamCollectionActivity));
        game.Run(1);
        Assert.False(game.Part("Btn_Close").IsActive);
        int gold = User.UserData.Gold;
        // The page can't be closed while awards are due, so the system's back button claims them
        // instead of doing nothing.
        GameManager.instance.Initializer.HandleSystemBack();
        game.RunUntil(() => Page == nameof(Page_AwardBoxOpenNew));
        // Counting starts after the page's own opening, so that only a second one would be found.
        // The expected 125 coins are 25 from the box and 100 for the rank.
        int opened = game.Lines.Count;
        WaitForRest();
        Assert.Equal((gold + 125, first + 3), ((int)User.UserData.Gold, Treasure.Info!.cycling));
        Assert.DoesNotContain($"{nameof(Page_TeamCollectionActivity)} opens", game.Lines.Skip(opened));
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// Without gems there is nothing to claim, so the open page has to close by itself when the
    /// treasure ends.
    /// </summary>
    [Fact]
    public void A_treasure_that_ends_without_an_award_leads_to_the_home_page()
    {
        Begin();
        Found("Gardeners");
        GameManager.instance.Window.ShowWindow(nameof(Page_TeamCollectionActivity));
        WaitFor(nameof(Page_TeamCollectionActivity));
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Treasure.Info!.end_ts + 5);
        game.RunUntil(() => !GameManager.instance.Window.ExistWindow(nameof(Page_TeamCollectionActivity)));
        Assert.Empty(game.Errors);
    }

    /// <summary>The game accepts the wrong time after a minute, and the right one a minute after its return.</summary>
    [Fact]
    public void A_treasure_that_a_wrong_clock_has_ended_continues_with_the_right_time()
    {
        Begin();
        Found("Gardeners");
        Collect(1);
        game.Clock.Error = TimeSpan.FromDays(5);
        // The limit of 90 seconds leaves room for the minute that the game takes to accept a
        // changed clock.
        game.RunUntil(() => Treasure.CanClaimRank, 90);
        // Even this claim made under the wrong time must not shut the player out: afterwards the
        // state is HaveScore again, and one more win raises the room's score from 1 to 2.
        Treasure.ClaimRank();
        game.Clock.Error = default;
        game.RunUntil(() => Treasure.State == ETeamCollectionActivityTimeState.HaveScore, 90);
        Win();
        game.RunUntil(() => Treasure.Room!.score == 2);
    }

    [Fact]
    public void Awards_left_at_the_end_of_a_treasure_are_claimed_on_its_open_page()
    {
        Begin();
        Found("Gardeners");
        Collect(30);
        GameManager.instance.Window.ShowWindow(nameof(Page_TeamCollectionActivity));
        WaitFor(nameof(Page_TeamCollectionActivity));
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Treasure.Info!.end_ts + 5);
        game.RunUntil(() => Treasure.State == ETeamCollectionActivityTimeState.CanClaimFinalAward);
        game.Press("Btn_Claim");
        game.RunUntil(() => Page == nameof(Page_AwardBoxOpenNew));
        // One press claims the box and the rank together, so nothing is left even while the awards
        // are still being shown.
        Assert.False(Treasure.CanClaimAny);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Awards_left_at_the_end_of_a_treasure_open_on_the_home_page()
    {
        Begin();
        Found("Gardeners");
        Collect(30);
        WaitForRest();
        // Set just before the end, so that the treasure runs out while the player rests on the
        // home page. The page then opens by itself and can't be closed before the awards are
        // claimed.
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Treasure.Info!.end_ts - 5);
        WaitFor(nameof(Page_TeamCollectionActivity));
        Assert.False(game.Part("Btn_Close").IsActive);
    }

    [Fact]
    public void Players_without_a_box_are_informed_about_the_award_for_their_rank()
    {
        Begin();
        Found("Gardeners");
        // 12 gems are too few for the first box, so the award for the rank can be claimed at once,
        // and it appears on Page_AwardGeneral instead of the page for boxes.
        Collect(12);
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Treasure.Info!.end_ts + 5);
        game.RunUntil(() => Treasure.CanClaimRank);
        GameManager.instance.Window.ShowWindow(nameof(Page_TeamCollectionActivity));
        WaitFor(nameof(Page_TeamCollectionActivity));
        game.Run(1);
        Assert.Equal(GameManager.instance.Localize.GetLocalizeValue("teamtreasure_10"), game.Part("Txt_ProgressTips").Get<Label>()!.Text);
        game.Press("Btn_Claim");
        WaitFor(nameof(Page_AwardGeneral));
        Assert.False(Treasure.CanClaimAny);
    }

    /// <summary>The save comes from another machine, and is older than the box that was opened there.</summary>
    [Fact]
    public async Task A_player_excluded_only_by_the_server_is_informed_once()
    {
        Begin();
        using ChannelPlayer captain = new(await HttpWrapper.StartOwnServer!(), "captain");
        WebSocketWrapper.instance.RequestJoinTeam(await TeamOf(captain));
        game.RunUntil(() => Treasure.Room is not null);
        Treasure.AddGems(30);
        game.RunUntil(() => Treasure.Room!.score == 30);
        Treasure.OpenBox();
        // The server must have received the opened box before the player leaves, or it would have
        // no reason to exclude the player later.
        game.RunUntil(() => !GameManager.instance.Http.ExistRequest("new_collection"));
        WebSocketWrapper.instance.RequestQuitTeam();
        game.RunUntil(() => Treasure.Room is null);
        // After this the local record of the exclusion and of the opened box is wiped, so that
        // only the server still knows of them. The next win makes it answer, and IsBlack has to
        // return from there.
        game.Run(2);
        (Treasure.Progress.IsBlack, Treasure.Progress.TeamID) = (false, "");
        Treasure.Progress.TeamAwards.Clear();
        Found("Beekeepers");
        Win();
        game.RunUntil(() => Treasure.Progress.IsBlack);
        int heard = Answers();
        game.Run(10);
        // One more answer may already be on its way. Further ones would mean that the game keeps
        // reporting gems that the server refuses.
        Assert.InRange(Answers(), heard, heard + 1);

        int Answers() => game.Lines.Count(line => line.StartsWith("new_collection"));
    }

    /// <summary>The button waits for the gems that have filled a box, then says that it can be opened.</summary>
    [Fact]
    public void Players_who_already_collect_are_not_invited_and_see_their_gems_land_before_the_box_opens()
    {
        Begin();
        Found("Gardeners");
        Collect(30);
        // Takes back what Begin has set, so that the introduction would be due again. The gems
        // already collected must keep it from opening.
        User.SetIsShowTeamCollectionOpenPage(false);
        SceneLoader.instance.ChangeScene2City();
        game.RunUntil(() => MemoryHelper.GetTeamCollectActivityGetScore() == 0);
        Assert.True(Treasure.CanClaimAny);
        // The box can already be claimed, but the plate turns green only some time after the
        // waiting gems have been counted down to 0.
        Assert.NotEqual("plate_green", Plate());
        game.RunUntil(() => Plate() == "plate_green");
        int before = game.Lines.Count;
        WaitForRest();
        Assert.DoesNotContain($"{nameof(Page_TeamCollectActivityOpen)} opens", game.Lines.Skip(before));
        game.Press("Btn_TeamCollectActivity");
        game.RunUntil(() => Page == nameof(Page_TeamCollectionActivity));
        Assert.Equal(ETeamCollectionActivityTimeState.HaveScore, Treasure.State);

        string? Plate() => game.Part("Btn_TeamCollectActivity").Find("Img_Plate")!.Get<Image>()!.Sprite?.Name;
    }

    /// <summary>
    /// The introduction is opened from the treasure page this time, so closing it must uncover that
    /// page and not lead to the home page.
    /// </summary>
    [Fact]
    public void The_introduction_can_be_read_again_without_leaving_the_treasure()
    {
        Begin();
        Found("Gardeners");
        GameManager.instance.Window.ShowWindow(nameof(Page_TeamCollectActivityOpen));
        game.Press("Btn_Play");
        game.RunUntil(() => Page == nameof(Page_TeamCollectionActivity));
        game.Press("Btn_Question");
        game.RunUntil(() => Page == nameof(Page_TeamCollectActivityOpen));
        game.Press("Btn_Close");
        game.RunUntil(() => Page != nameof(Page_TeamCollectActivityOpen));
        Assert.Equal(nameof(Page_TeamCollectionActivity), Page);
    }

    /// <summary>With their first gems, players enter the ranking of their team.</summary>
    [Fact]
    public void The_first_gems_bring_a_dot_to_the_button_until_it_is_pressed()
    {
        Begin();
        Found("Gardeners");
        Collect(3);
        SceneLoader.instance.ChangeScene2City();
        game.RunUntil(() => MemoryHelper.GetTeamCollectActivityGetScore() == 0);
        game.RunUntil(HasDot);
        WaitForRest();
        game.Press("Btn_TeamCollectActivity");
        game.RunUntil(() => Page == nameof(Page_TeamCollectionActivity));
        Assert.False(HasDot());

        // Starts at the node of Page_City, so that the button is found even while the treasure
        // page lies on top.
        static bool HasDot() => GameManager.instance.Window.GetUIBase<Page_City>()!.Node.FindBelow("Btn_TeamCollectActivity")!.Find("Img_RedDot")!.IsActive;
    }

    /// <summary>
    /// Each part measures only the gems between the box before it and its own. With 130 gems the
    /// first part is full and the second shows (130 - 100) / 100 = 0.3. More gems than the last box
    /// needs still give 1.
    /// </summary>
    [Theory]
    [InlineData(50, 0.5f, 0, 0)]
    [InlineData(130, 1, 0.3f, 0)]
    [InlineData(300, 1, 1, 1)]
    [InlineData(999, 1, 1, 1)]
    public void Each_part_of_the_bar_ends_at_its_box(int score, float first, float second, float third)
    {
        List<ActivityTeamCollectionRoomLevel> boxes = [new() { score = 100 }, new() { score = 200 }, new() { score = 300 }];
        Assert.Equal([first, second, third], Enumerable.Range(0, 3).Select(part => TreasureBar.ShareOf(boxes, part, score)));
    }

    /// <summary>
    /// The two headings have rank 0 and don't interrupt the count: five members are 1 to 5, the two
    /// without a rank follow as 6 and 7, and the excluded one is 8.
    /// </summary>
    [Fact]
    public void Ranks_continue_below_the_headings()
    {
        var room = new ActivityTeamCollectionRoomData { member_list = Members(5), unranklist = Members(2), blacklist = Members(1) };
        Assert.Equal([1, 2, 3, 4, 5, 0, 6, 7, 0, 8], LoopList_TeamCollection.RowsOf(room).Select(row => row.PlayerRank));

        static List<ActivityTeamCollectionRoomMemberData> Members(int count) =>
            [.. Enumerable.Range(0, count).Select(_ => new ActivityTeamCollectionRoomMemberData())];
    }

    /// <summary>Opens the home page on a day on which a treasure starts.</summary>
    void Begin()
    {
        game.Clock.Now = new(2026, 5, 4, 10, 0, 0, TimeSpan.Zero);
        game.GoHome(passed: 40);
        // The login matters because team requests go through the socket. Setting the flag
        // afterwards moves the state on from NoShowOpenPage.
        game.RunUntil(() => Treasure.State == ETeamCollectionActivityTimeState.NoShowOpenPage && WebSocketWrapper.instance.IsLogined);
        User.SetIsShowTeamCollectionOpenPage(true);
    }

    /// <summary>Creates a team with another player as its captain.</summary>
    static async Task<string> TeamOf(ChannelPlayer captain, bool isOpen = true)
    {
        await captain.SignIn();
        return (await captain.Ask(new Proto_CreateTeamReq { name = "Gardeners", badge = 1, isopen = isOpen })).team_id!;
    }

    /// <summary>
    /// Waits for the name and not just for any room, so that the room of an earlier team can't end
    /// the wait too soon.
    /// </summary>
    void Found(string name)
    {
        WebSocketWrapper.instance.RequsetCreateTeam(name, "", badge: 3, minLevel: 0, isOpen: false, static _ => { });
        game.RunUntil(() => Treasure.Room?.team_name == name);
    }

    /// <summary>
    /// The number is a total, not an addition. A difficult level brings 3 gems and a normal one 1,
    /// and the difficult one is chosen only while at least 3 are missing, so the total is met
    /// exactly: 31 would take ten difficult levels and a normal one. The room's score is that of
    /// the whole team, so the wait ends only if nobody else has contributed.
    /// </summary>
    void Collect(int gems)
    {
        while (Treasure.Progress.Score < gems) Win(gems - Treasure.Progress.Score >= 3 ? ELevelType.Difficult : ELevelType.Normal);
        game.RunUntil(() => Treasure.Room!.score == gems);
    }
}
