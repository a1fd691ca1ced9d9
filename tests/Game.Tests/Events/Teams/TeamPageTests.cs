/*
 * Drives the team, ranking and name pages through their buttons and text fields and checks what
 * the player then sees. Tests that need a server start a TeamGame, take the player's own game from
 * it and invite others as ChannelPlayer clients, whose requests are sent by the test itself. Pages
 * and replies need game time, so an action is followed by Run for a fixed time or by RunUntil for
 * an expected state. Where a reply must come too late, be lost or arrive at an exact moment, the
 * test reconnects or raises the message itself.
 */
namespace Hedgerow.Tests;

/// <summary>The team pages, used as a player would.</summary>
public sealed class TeamPageTests
{
    static TeamManager Teams => TeamManager.instance;

    static WindowHandler Window => GameManager.instance.Window;

    [Fact]
    public async Task A_team_can_be_created_on_its_page_and_its_chat_survives_a_lost_connection()
    {
        await using TeamGame both = await TeamGame.Start();
        TestGame game = both.Game;
        Window.ShowWindow("Page_Team");
        game.Run(1);
        // The conversion to int copies the amount, so paying for the team later can't change the
        // number that it is compared with.
        int gold = UserDataManager.instance.UserData.Gold;
        game.Press("Tab_2");
        TextInput name = game.Part("Tran_CreateTeam").FindBelow("Ipt_Name")!.Get<TextInput>()!;
        // The operator blocks "Gardens", so the first attempt ends in a floating tip. The second
        // name is accepted, and the two attempts together may cost only 50 gold.
        both.Moderate("block", "Gardens");
        name.Text = "Gardens";
        game.Press("Btn_Create");
        game.RunUntil(static () => Permanent_FloatTips.instance.IsShow());
        name.Text = "Gardeners";
        game.Press("Btn_Create");
        // Membership is data and the chat is part of the page, so both are awaited before the chat
        // is used.
        game.RunUntil(() => Teams.IsInTeam && game.Part("Tran_Chat").IsActiveInTree);
        Assert.Equal(gold - 50, UserDataManager.instance.UserData.Gold.Value);

        using ChannelPlayer friend = await both.Invite("Robin");
        await friend.Ask(new Proto_JoinTeamReq { team_id = Teams.MyTeamData!.TeamId });
        Say("Hello");
        await friend.Receive<Proto_ChatBroadcast>();
        // One of the two rows is not a spoken line: further down there are three rows, but only
        // two of them are ChatWordsData.
        game.RunUntil(() => Shown().Count == 2);
        Assert.True(game.Part("Ipt_SendMessage").Get<TextInput>()!.HasFocus, "The player can't write the next message");
        // Players who leave the text field, or lose the connection, find their unfinished message again.
        Say("Yes!", InputEnd.Left);

        // The check runs inside the interruption, as the notice about the missing network is
        // expected only while the connection is gone.
        await both.Interrupt(() => Assert.True(game.Part("Tran_NoNetWork").IsActiveInTree));
        // The friend signs in again and writes before the test waits for the player's return, so
        // the line has to reach a player who may still be reconnecting.
        await friend.SignIn();
        await friend.Ask(new Proto_ChatReq { content = "Still there?" });
        both.WaitUntilHere();
        game.RunUntil(() => Shown().Count == 3);
        Assert.Equal(["Hello", "Still there?"], Shown().OfType<ChatWordsData>().Select(line => line.content));
        // Changing tabs must not clear the unfinished message either. The button then sends "Yes!"
        // without the text being typed again.
        game.Press("Tab_2");
        game.Press("Tab_1");
        game.Press("Btn_SendMessage");
        // The condition skips the two earlier lines, which may still be waiting among the friend's
        // broadcasts.
        Assert.Equal("Yes!", (await friend.Receive<Proto_ChatBroadcast>(line => line.content != "Still there?" && line.content != "Hello")).content);
        Assert.Empty(game.Errors);

        // Leaving the field with InputEnd.Done sends the text, while InputEnd.Left keeps it in the
        // field unsent.
        void Say(string words, InputEnd end = InputEnd.Done)
        {
            TextInput input = game.Part("Ipt_SendMessage").Get<TextInput>()!;
            input.TakeFocus();
            input.Text = words;
            input.Leave(end);
        }

        // Reads the data behind the rows and not their labels, so the lines can be told apart by
        // type.
        List<ChatDataBase> Shown() => [.. game.Part("Tran_Chat").FindBelow("Scroll")!.Get<LoopList_Team_Chat>()!.ItemDatas.Select(row => row.Data)];
    }

    [Fact]
    public async Task Members_show_their_current_state_and_a_lost_request_for_lives_can_be_repeated()
    {
        await using TeamGame both = await TeamGame.Start();
        TestGame game = both.Game;
        using ChannelPlayer friend = await both.Invite("Robin");
        await both.JoinTeamOf(friend);
        Window.ShowWindow("Page_Team");
        game.Run(1);
        game.Part("Btn_RequestLife").Get<MyButton>()!.Click();
        // Connecting again right after the click loses the request. The stored time must still be
        // 0 afterwards, as a stored time would keep the player waiting for an answer to a request
        // that never arrived.
        WebSocketWrapper.instance.Connect();
        both.WaitUntilHere();
        Assert.Equal(0, MemoryHelper.GetRequestLifeTime());
        // An earlier request from a time when the clock was ahead doesn't count.
        MemoryHelper.SetRequestLifeTime(TimeManager.instance.NowTimestamp + 1_000_000);
        game.Press("Btn_RequestLife");
        game.RunUntil(() => game.Part("Tran_RequestLifeWait").IsActiveInTree);

        game.Press("Tab_2");
        game.Press("Btn_TeamInfo");
        game.Run(1);
        Window.GetUIBase<Page_TeamInfoSelf>()!.ReturnBack();
        game.Run(1);
        // Makes sure that the friend is shown as online first; without this the later wait for the
        // opposite could succeed with a mark that was never on.
        Assert.True(IsShownHere());
        // The friend answers the player's request for lives, and it is the friend's own row that
        // must then read "1 given".
        await friend.Ask(new Proto_EnergyHelpReq { to_help_member_id = Teams.MyTeamData!.MyMemberId });
        game.RunUntil(() => Part("Txt_Helps").Get<Label>()!.Text == "1 given");
        friend.Dispose();
        game.RunUntil(() => !IsShownHere());

        bool IsShownHere() => Part("Img_Online").IsActive;

        // Finds the friend's row again at each call, so a row that has come to show another member
        // is not read by mistake. Rows without data are passed over.
        Node Part(string name) => game.Part("Tran_MyTeam").GetAll<Sol_TeamMyTeamMember>()
            .First(row => row.LoopData?.Data.member_id == friend.Id).Node.FindBelow(name)!;
    }

    [Fact]
    public async Task The_ranking_shows_the_player_s_new_team_and_no_row_for_them_after_they_drop_out()
    {
        await using TeamGame both = await TeamGame.Start();
        TestGame game = both.Game;
        using ChannelPlayer friend = await both.Invite("Robin");
        // The ranking is awaited before the player joins, so it was loaded while they had no team.
        // The page must show the new team's name all the same.
        game.RunUntil(() => WebSocketWrapper.instance.PlayerRankInfo is not null);
        await both.JoinTeamOf(friend);
        Window.ShowWindow("Page_Rank");
        game.Run(1);
        Node shown = game.Part("Btn_Self").FindBelow("Txt_TeamName")!;
        Assert.True(shown.IsActiveInTree);
        Assert.Equal("Gardeners", shown.Get<Label>()!.Text);

        // Takes the player's entry out of the loaded ranking and sends the message that makes the
        // open page refresh, without asking the server.
        WebSocketWrapper.instance.PlayerRankInfo!.rank_info.RemoveAll(static player => player.is_self);
        MessageDispatcher.SendMessage(DispatcherName.RECIVEVE_RANK_PLAYER);
        game.Run(1);
        Assert.False(shown.IsActiveInTree);
        Assert.False(game.Part("Tran_Players").Find("Mask")!.Get<Clip>()!.IsEnabled);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public async Task A_team_that_moves_up_in_the_ranking_gets_a_new_number()
    {
        await using TeamGame both = await TeamGame.Start();
        using ChannelPlayer captain = await both.Invite("Robin");
        await both.JoinTeamOf(captain);
        both.Game.Run(1);
        string team = Teams.MyTeamData!.TeamId!;
        // This made-up ranking puts the player's team second, with no sum_lv, behind a team with a
        // sum of 1. The reply with the team's real values must move it to the top, and the ranks
        // must be numbered 1 and 2 again instead of moving along with their rows.
        Teams.TeamRankDatas = [new() { team_id = "other", sum_lv = 1, Rank = 1 }, new() { team_id = team, Rank = 2 }];
        WebSocketWrapper.instance.RequestSelfTeamInfo();
        both.Game.RunUntil(() => Teams.TeamRankDatas[0].team_id == team);
        Assert.Equal([1, 2], Teams.TeamRankDatas.Select(static row => row.Rank));
    }

    [Theory]
    [InlineData(nameof(Page_TeamSelfInfoEdit), 0)]
    [InlineData(nameof(Page_TeamSelfInfoEdit), 1)]
    [InlineData(nameof(Page_TeamLeave), 0.1)]
    public async Task A_page_about_the_team_closes_when_the_player_is_removed_even_while_it_opens(string page, double seconds)
    {
        await using TeamGame both = await TeamGame.Start();
        using ChannelPlayer captain = await both.Invite("Robin");
        await both.JoinTeamOf(captain);
        Window.ShowWindow(nameof(Page_Team));
        both.Game.Run(1);
        Window.ShowWindow(nameof(Page_TeamInfoSelf));
        both.Game.Run(1);
        Window.ShowWindow(page);
        // With 0 the removal comes before the game has advanced at all since the page was
        // requested; 0.1 falls into its opening.
        if (seconds > 0) both.Game.Run(seconds);
        // The message is raised in the game itself and not caused by the captain, because its
        // arrival has to be timed exactly.
        WebSocketWrapper.instance.DispatchBroadcast(new Proto_KickRespPush());
        both.Game.Run(1.5);
        // Two pages have to close here, the tested one and Page_TeamInfoSelf beneath it, to leave
        // Page_Team as the current one.
        Assert.Equal(nameof(Page_Team), Window.CurrentWindow?.WindowName);
        Assert.Empty(both.Game.Errors);
    }

    [Fact]
    public async Task A_player_can_edit_the_team_as_soon_as_its_captain_has_left()
    {
        await using TeamGame both = await TeamGame.Start();
        using ChannelPlayer captain = await both.Invite("Robin");
        await both.JoinTeamOf(captain);
        Window.ShowWindow(nameof(Page_TeamInfoSelf));
        both.Game.Run(1);
        Assert.False(both.Game.Part("Btn_Edit").IsActiveInTree);
        await captain.Ask(new Proto_QuitTeamReq());
        // The page stays open throughout, so the button must appear as a result of the captain's
        // leaving and not because the page was opened again.
        both.Game.RunUntil(() => both.Game.Part("Btn_Edit").IsActiveInTree);
        Assert.Equal(1, Teams.MyTeamData!.TeamInfo.member_num);
    }

    [Fact]
    public async Task A_request_rejected_by_the_server_stays_open_and_changes_nothing()
    {
        await using TeamGame both = await TeamGame.Start();
        TestGame game = both.Game;
        using ChannelPlayer captain = await both.Invite("Robin");
        string team = (await captain.Ask(new Proto_CreateTeamReq { name = "Gardeners", des = "Ours", badge = 4, isopen = true })).team_id!;
        WebSocketWrapper.instance.RequestJoinTeam(team);
        game.RunUntil(() => Teams.IsInTeam);
        // The description is fetched and awaited first, so that "Ours" is known to be in the
        // player's data before they try to replace it.
        WebSocketWrapper.instance.RequestSelfTeamInfo();
        game.RunUntil(() => Teams.MyTeamData!.TeamInfo.des == "Ours");
        // The game still considers the player the captain, but the server doesn't.
        Window.ShowWindow("Page_TeamSelfInfoEdit");
        game.Run(1);
        game.Part("Ipt_Desc").Get<TextInput>()!.Text = "Mine";
        game.Press("Btn_Save");
        // A rejection changes nothing that could be awaited, so a fixed time is given for the
        // answer to arrive.
        game.Run(5);
        Assert.Equal(("Page_TeamSelfInfoEdit", "Ours"), (Window.CurrentWindow!.WindowName, Teams.MyTeamData!.TeamInfo.des));
        // The page takes the member to expel as its argument. After the refusal it must still be
        // open, with both members in the list.
        Window.ShowWindow("Page_TeamExpelMember", [Teams.MyTeamData.MemberDatas.Find(member => member.member_id == captain.Id)]);
        game.Run(1);
        game.Press("Btn_Ok");
        game.Run(5);
        Assert.Equal(("Page_TeamExpelMember", 2), (Window.CurrentWindow!.WindowName, Teams.MyTeamData.MemberDatas.Count));
    }

    [Fact]
    public async Task A_team_is_shown_even_if_the_connection_was_busy_or_lost_on_the_first_request()
    {
        await using TeamGame both = await TeamGame.Start();
        using ChannelPlayer friend = await both.Invite("Robin");
        await both.JoinTeamOf(friend);
        // This request goes out first, so that the one for the other team is made while the
        // connection is busy.
        WebSocketWrapper.instance.RequestSelfTeamInfo();
        Page_TeamInfo.Open("garden_1");
        ShowsTeam();
        Window.GetUIBase<Page_TeamInfo>()!.ReturnBack();
        both.Game.Run(1);
        Page_TeamInfo.Open("garden_2");
        // Reconnecting right after the page was opened loses its first request, and the page must
        // still come to show its team.
        WebSocketWrapper.instance.Connect();
        ShowsTeam();

        void ShowsTeam() => both.Game.RunUntil(() => WebSocketWrapper.instance.OtherTeamInfo is not null && both.Game.Part("Btn_Join").IsActiveInTree);
    }

    [Fact]
    public async Task Only_the_last_of_several_quick_searches_is_shown_and_continued()
    {
        await using TeamGame both = await TeamGame.Start();
        TestGame game = both.Game;
        // Founds 31 teams, numbered 10 to 40. The first result starts with 10 and the continued
        // one holds only 40, so 30 teams fit into one result. Numbers of two digits sort alike as
        // text and as numbers.
        for (int i = 10; i <= 40; i++)
        {
            using ChannelPlayer founder = await both.Invite($"Robin {i}");
            await founder.Ask(new Proto_CreateTeamReq { name = $"Gardeners {i}", badge = 1 });
        }
        Window.ShowWindow("Page_Team");
        game.Run(1);
        game.Press("Tab_3");
        TextInput input = game.Part("Ipt_SearchTeam").Get<TextInput>()!;
        var found = game.Part("Tran_SearchTeam").FindBelow("Scroll")!.Get<LoopList_Team_SearchTeam>()!;
        // The three searches follow each other without game time in between. The repeated
        // "Gardeners" must not count as a wish to continue, or the list would start with
        // "Gardeners 40" and not with "Gardeners 10".
        foreach (string word in (string[])["Clovers", "Gardeners", "Gardeners"]) Search(word);
        game.RunUntil(() => game.Part("Txt_Foot").Get<Label>()!.Text.StartsWith("Search again"));
        game.Run(1);
        Assert.Equal("Gardeners 10", found.ItemDatas[0].Data.name);
        // The same word, searched again once its results are shown, asks for the teams that follow
        // them.
        Search("Gardeners");
        game.RunUntil(() => found.ItemDatas is [{ Data.name: "Gardeners 40" }]);

        void Search(string word)
        {
            input.TakeFocus();
            input.Text = word;
            input.Leave(InputEnd.Done);
        }
    }

    [Fact]
    public async Task A_double_click_answers_only_one_request_to_join()
    {
        await using TeamGame both = await TeamGame.Start();
        TestGame game = both.Game;
        WebSocketWrapper.instance.RequsetCreateTeam("Gardeners", "", badge: 1, minLevel: 0, isOpen: false, static _ => { });
        game.RunUntil(() => Teams.IsInTeam);
        Window.ShowWindow("Page_Team");
        game.Run(1);
        MyTeamData team = Teams.MyTeamData!;
        // These requests exist only in the player's own data, which is why the buttons get a
        // handler below that removes them without the server.
        foreach (string name in (string[])["Robin", "Clover", "Hazel"]) team.AddChatData(new RequestJoinTeamData { request_id = name, name = name, lv = 50 });
        game.Run(1);
        // Simulate a server that accepts at once.
        foreach (Sol_TeamChatPar row in game.Part("Tran_Chat").FindBelow("Scroll")!.Get<LoopList_Team_Chat>()!.GetActiveItemList())
            row.Node.FindBelow("Btn_Refuse")!.Get<MyButton>()!.Clicked = () =>
                team.RemoveRequestJoinChatData(((RequestJoinTeamData)row.LoopData!.Data).request_id!);
        // The first press removes Robin's request at once, so another row can move up under the
        // pointer. The second click follows too quickly to be meant for that row and must leave it
        // alone.
        game.Press(game.Part("Tran_Chat").FindBelow("Btn_Refuse")!, 0.15);
        game.Click(1);
        Assert.Equal(["Clover", "Hazel"], team.ChatDatas.OfType<RequestJoinTeamData>().Select(request => request.name));
    }

    [Theory]
    [InlineData("abc", "Fern")]
    [InlineData("shitty", "Fern")]
    [InlineData("    ", "Fern")]
    [InlineData("", "Fern")]
    [InlineData("小刺猬", "小刺猬")]
    [InlineData("12345678901234567", "1234567890123456")]
    public void Only_names_that_others_may_read_are_accepted(string typed, string name)
    {
        using var game = new TestGame();
        // The player is called "Fern" from the start, so a refused name must leave exactly this
        // one in place.
        game.GoHome(passed: 12, static () => UserDataManager.instance.UserData.UserName = "Fern");
        Window.ShowWindow("Page_EditName");
        game.Run(1);
        TextInput input = game.Part("Ipt_Name").Get<TextInput>()!;
        Image button = game.Part("Btn_Ok").Get<Image>()!;
        Assert.Equal(1, button.Paint.Grey);
        Assert.Equal(1, game.Part("Btn_Ok").Find("Txt_Label")!.Get<Label>()!.Paint.Grey);
        // Enters the name letter by letter, as a player would. Of 17 digits only the first 16
        // remain.
        for (int i = 1; i <= typed.Length; i++) input.Text = typed[..i];
        // The grey depends only on whether something was typed: four spaces colour the button,
        // although the name is then refused.
        Assert.Equal(typed.Length == 0 ? 1 : 0, button.Paint.Grey);
        game.Press("Btn_Ok");
        // Length alone doesn't decide: "abc" is refused, while a name of three Chinese characters
        // is accepted.
        Assert.Equal(name, UserDataManager.instance.UserData.UserName);
        // A name that is not accepted can be corrected at once.
        Assert.Equal(typed.Length > 0 && name == "Fern", input.HasFocus);
    }
}
