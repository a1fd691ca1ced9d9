/*
 * Checks that requests to a team's server take effect exactly once, and that the game gives up
 * what the server no longer grants. The player's requests go through the game's WebSocketWrapper,
 * and results are read from TeamManager, the stored chat, the letters and the player's gold and
 * lives. Connect and Interrupt break the connection at chosen moments; WaitUntilHere then brings
 * the player back before the outcome is checked. The tests of the message limit and of the stored
 * chat use a TestGame alone, without a second player.
 */
namespace Hedgerow.Tests;

/// <summary>Two players on the real server: one plays the game, the other is controlled by the test.</summary>
public sealed class TeamPlayTests
{
    static TeamManager Teams => TeamManager.instance;

    static WebSocketWrapper Channel => WebSocketWrapper.instance;

    static int Lives => UserDataManager.instance.GetEnergyCount();

    /// <summary>
    /// Goes through the current chat each time it is enumerated, so a condition that waits on it
    /// notices lines that arrive later.
    /// </summary>
    static IEnumerable<string?> Said => Teams.MyTeamData!.ChatDatas.OfType<ChatWordsData>().Select(line => line.content);

    [Fact]
    public async Task Creating_joining_chatting_and_leaving_work_once_each_despite_lost_connections()
    {
        await using TeamGame both = await TeamGame.Start();
        TestGame game = both.Game;
        using ChannelPlayer friend = await both.Invite("Robin");

        bool? isFounded = null;
        Channel.RequsetCreateTeam("Gardeners", "Two of us", badge: 3, minLevel: 0, isOpen: false, isOk => isFounded = isOk);
        game.RunUntil(() => isFounded == true);
        string team = Teams.MyTeamData!.TeamId!;
        // The team was created with isOpen false, so the friend has to wait for an answer, and the
        // request appears as the only entry in the chat.
        Assert.True((await friend.Ask(new Proto_JoinTeamReq { team_id = team })).is_waiting);
        game.RunUntil(() => Teams.MyTeamData.ChatDatas is [RequestJoinTeamData]);

        // The request is kept for a captain who was offline.
        await both.Interrupt();
        both.WaitUntilHere();
        // Exactly one entry: the new connection may neither lose the request nor add it a second
        // time.
        RequestJoinTeamData request = Assert.IsType<RequestJoinTeamData>(Assert.Single(Teams.MyTeamData!.ChatDatas));
        // The friend has not signed in again yet, so accepting them must not depend on their being
        // connected.
        Channel.RequestAnswerJoinTeam(request.request_id!, isWelcome: true);
        await friend.SignIn();
        game.RunUntil(() => Teams.MyTeamData.MemberDatas.Count == 2);
        Assert.DoesNotContain(Teams.MyTeamData.ChatDatas, entry => entry is RequestJoinTeamData);

        UserDataManager.instance.SetMaxPassedLevelId(41);
        game.Run(1);
        // The highest passed level is 41, and the other members are told 42, one more.
        await friend.Receive<Proto_MemberInfoChangedBroadcast>(message => message.lv == 42);

        // The tags must arrive as they were typed, neither removed nor escaped.
        Channel.RequestSendChat("Hello <b>Robin</b>");
        Assert.Equal("Hello <b>Robin</b>", (await friend.Receive<Proto_ChatBroadcast>()).content);
        await both.Interrupt();
        both.WaitUntilHere();
        await friend.SignIn();
        await friend.Ask(new Proto_ChatReq { content = "Hello Fern" });
        // Two lines in all: the one from before the interruption must not be doubled by the new
        // connection, and the friend's must not be missing.
        game.RunUntil(() => Said.Count() == 2);
        Assert.Equal(["Hello <b>Robin</b>", "Hello Fern"], Said);

        // The life arrives in a letter, and can be taken only once.
        UserDataManager.instance.ChangeEnergy(-1, ERecordSundryType.None, isBroadcastMessage: false);
        int lives = Lives;
        GameManager.instance.Window.ShowWindow(nameof(Page_EnergyStore), [false]);
        Channel.RequestEnergy();
        await friend.Receive<Proto_EnergyBroadcast>();
        Assert.True((await friend.Ask(new Proto_EnergyHelpReq { to_help_member_id = Teams.MyTeamData!.MyMemberId })).isok);
        // The friend's help is counted in the chat entry of the request itself, which needs no new
        // entry for it.
        game.RunUntil(() => Teams.MyTeamData.ChatDatas.OfType<EnergyRequestData>().Any(static asked => asked.count == 1));
        EmailInfo? letter = null;
        game.RunUntil(() => (letter = HttpWrapper.instance.EmailData?.emails.Find(waiting => waiting.type == EmailInfo.LifeGift)) is not null);
        Assert.Equal((lives, "Robin"), (Lives, letter!.from_name));

        // The store points players who lack lives to the letter until they have taken it.
        Node ways = game.Part("Tran_EnergyItemList");
        Assert.True(ways.FindBelow("Tran_FreeEnergy")!.IsActive);
        int answers = 0;
        // Both requests to open the letter go out before either is answered. Each must be
        // answered, or the player would be left waiting, but together they may add only one life.
        for (int i = 0; i < 2; i++) HttpWrapper.instance.RequestOpenEmail([new() { id = letter.id }], _ => answers++);
        game.RunUntil(() => answers == 2);
        Assert.Equal(lives + 1, Lives);
        Assert.DoesNotContain(ways.Children, way => way.Find("Tran_FreeEnergy")!.IsActive);
        Assert.Equal((1, true), Teams.MyTeamData.ChatDatas.OfType<EnergyRequestData>().Select(asked => (asked.count, asked.IsHelped(friend.Id))).Single());

        bool? isGone = null;
        Channel.RequsetKickMember(friend.Id, isOk => isGone = isOk);
        // The callback and the shorter list of members are awaited together, as either could come
        // first.
        game.RunUntil(() => isGone == true && Teams.MyTeamData.MemberDatas.Count == 1);
        await friend.Receive<Proto_KickRespPush>();
        Channel.RequestQuitTeam();
        game.RunUntil(() => !Teams.IsInTeam);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public async Task A_player_removed_from_a_team_while_offline_keeps_nothing_of_it()
    {
        await using TeamGame both = await TeamGame.Start();
        using ChannelPlayer captain = await both.Invite("Robin");
        // The team is open, so the player becomes a member without an answer from the captain.
        string team = (await captain.Ask(new Proto_CreateTeamReq { name = "Gardeners", badge = 1, isopen = true })).team_id!;
        Channel.RequestJoinTeam(team);
        // Joining a first team also brings a letter. The expected award is built from the
        // configured value, so the test still holds when that value changes.
        both.Game.RunUntil(() => Teams.IsInTeam && HttpWrapper.instance.EmailData?.emails.Exists(letter => letter.type == EmailInfo.FirstTeam
            && letter.awards == $"Gold={ConfigUtil.ConfigGlobalData["FirstJoinTeamAward"].Value}") == true);
        Channel.RequestSendChat("Hello");
        both.Game.RunUntil(() => Said.Any());
        // The chat is not necessarily stored as soon as a line arrives. This wait makes sure that
        // something is stored, without which the later check for an empty store would prove
        // nothing.
        both.Game.Run(6);
        Assert.NotEqual("", MemoryHelper.GetChatInfo());

        GameManager.instance.Window.ShowWindow("Page_Team");
        both.Game.Run(1);
        GameManager.instance.Window.ShowWindow("Page_TeamInfoSelf");
        both.Game.Run(1);
        // Kept before the interruption, because the captain needs this id while the player is
        // away.
        string self = Teams.MyTeamData!.MyMemberId!;
        await both.Interrupt();
        await captain.SignIn();
        // The player is away and can't receive the news of the removal, so the game must find out
        // when it connects again.
        Assert.True((await captain.Ask(new Proto_KickMemberReq { member_id = self })).isok);
        both.WaitUntilHere();
        Assert.False(Teams.IsInTeam);
        Assert.Equal("", MemoryHelper.GetChatInfo());
        // Page_TeamInfoSelf was opened last and has to close by itself, as it has no team left to
        // show.
        both.Game.RunUntil(() => GameManager.instance.Window.CurrentWindow?.WindowName == "Page_Team");
    }

    [Theory]
    [InlineData("ask for lives")]
    [InlineData("open its page")]
    [InlineData("edit it")]
    [InlineData("help a member")]
    [InlineData("answer a player who would like to join")]
    [InlineData("open a shared box")]
    public async Task A_team_that_the_operator_has_removed_is_left_at_the_next_request(string what)
    {
        await using TeamGame both = await TeamGame.Start();
        using ChannelPlayer captain = await both.Invite("Robin");
        await both.JoinTeamOf(captain);
        GameManager.instance.Window.ShowWindow(nameof(Page_Team));
        both.Game.Run(1);
        // Only the server's team is removed here. The game goes on showing it until one of the
        // requests below is turned down.
        both.Moderate("remove", Teams.MyTeamData!.TeamId!);
        // For an edit this takes over the answer; for lives and for a box a mere call of the
        // callback sets it. It must stay false, so none of them may report success for a team that
        // is gone.
        bool isDone = false;
        if (what == "open its page") GameManager.instance.Window.ShowWindow(nameof(Page_TeamInfoSelf));
        else if (what == "edit it") Channel.RequsetEditTeam("", badge: 1, minLevel: 0, isOpen: true, isSaved => isDone = isSaved);
        else if (what == "help a member") Channel.RequestSendEnergy(captain.Id);
        else if (what == "answer a player who would like to join") Channel.RequestAnswerJoinTeam("1", isWelcome: true);
        else if (what == "open a shared box") Channel.RequestClaimBattlePassGift("1", _ => isDone = true);
        else Channel.RequestEnergy(() => isDone = true);
        both.Game.RunUntil(static () => !Teams.IsInTeam);
        both.Game.Run(1);
        Assert.False(isDone, "The player would have to wait before asking the next team for lives");
        Assert.Equal(nameof(Page_Team), GameManager.instance.Window.CurrentWindow?.WindowName);
        Assert.Empty(both.Game.Errors);
    }

    [Fact]
    public async Task Changes_during_a_lost_connection_are_charged_and_given_once()
    {
        await using TeamGame both = await TeamGame.Start();
        using ChannelPlayer friend = await both.Invite("Robin");
        List<bool> founded = [];
        Channel.RequsetCreateTeam("Gardeners", "", badge: 1, minLevel: 0, isOpen: true, founded.Add);
        // The friend's search shows when the server has founded the team. The player's game is not
        // run meanwhile, so the answer to its request can still be lost by the reconnection that
        // follows.
        await TestClient.Until(() => friend.Ask(new Proto_SearchTeamReq { search_word = "gardeners", end = 9 }),
            static found => found.team_list_info.Count > 0);
        // The first new connection has to recover the lost answer, and the second shows that it is
        // not delivered again.
        for (int i = 0; i < 2; i++)
        {
            Channel.Connect();
            both.WaitUntilHere();
        }
        Assert.Equal([true], founded);

        await friend.Ask(new Proto_JoinTeamReq { team_id = Teams.MyTeamData!.TeamId });
        await ShareBox(both, friend);
        int coins = UserDataManager.instance.UserData.Gold;
        List<int> given = [];
        Channel.RequestClaimBattlePassGift(Teams.MyTeamData.ChatDatas.OfType<BattlePassGiftData>().Single().box_id!, awards => given.Add(awards.Count));
        // The claim is cut off at once and the connection is then replaced again, so the server
        // may see the claim more than once.
        for (int i = 0; i < 2; i++)
        {
            Channel.Connect();
            both.WaitUntilHere();
            // Leaves time for a second answer to arrive, which would otherwise escape the checks
            // below.
            both.Game.Run(1);
        }
        // One call with one award. An empty list would mean that the award was lost, and [1, 1]
        // that it was given twice.
        Assert.Equal([1], given);
        Assert.Equal(coins + 20, UserDataManager.instance.UserData.Gold.Value);

        // An expired box gives nothing, and is no longer offered.
        var late = new BattlePassGiftData { box_id = "over", from_id = "somebody", award = "Gold=20" };
        // The box is put into the player's chat directly, without being shared on the server. The
        // refusal must mark it as claimed and leave the callback uncalled, so the list keeps its
        // single entry.
        Teams.MyTeamData.AddChatData(late);
        Channel.RequestClaimBattlePassGift("over", awards => given.Add(awards.Count));
        both.Game.RunUntil(() => late.is_claimed);
        Assert.Equal([1], given);
    }

    [Fact]
    public async Task The_award_of_a_box_that_arrives_during_a_level_opens_no_page()
    {
        await using TeamGame both = await TeamGame.Start();
        using ChannelPlayer friend = await both.Invite("Robin");
        await both.JoinTeamOf(friend);
        await ShareBox(both, friend);
        GameManager.instance.Window.ShowWindow(nameof(Page_Team));
        both.Game.Run(1);
        int coins = UserDataManager.instance.UserData.Gold;
        both.Game.Part("Btn_Claim").Get<MyButton>()!.Click();
        // Delays the award: the claim has just been sent, and its answer can now come only after a
        // new connection, while the level is being started.
        Channel.Connect();
        SceneLoader.instance.ChangeScene2Battle([new EnterBattleData { LevelId = 41 }], loadingTime: 0.1f);
        // Both the gold and the running level are awaited. The second that follows gives a page
        // that should not open the time to do so.
        both.Game.RunUntil(() => UserDataManager.instance.UserData.Gold == coins + 20
            && BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running });
        both.Game.Run(1);
        Assert.Equal(nameof(Page_Battle), GameManager.instance.Window.CurrentWindow?.WindowName);
    }

    [Fact]
    public async Task A_player_accepted_while_offline_is_not_shown_as_online()
    {
        await using TeamGame both = await TeamGame.Start();
        WebSocketWrapper.instance.RequsetCreateTeam("Gardeners", "", badge: 1, minLevel: 0, isOpen: false, static _ => { });
        both.Game.RunUntil(static () => TeamManager.instance.IsInTeam);
        MyTeamData team = TeamManager.instance.MyTeamData!;
        // The friend's connection ends with this statement, so they are already gone when the
        // player accepts them.
        using (ChannelPlayer friend = await both.Invite("Robin")) await friend.Ask(new Proto_JoinTeamReq { team_id = team.TeamId });
        both.Game.RunUntil(() => team.ChatDatas.Exists(static entry => entry is RequestJoinTeamData));
        WebSocketWrapper.instance.RequestAnswerJoinTeam(team.ChatDatas.OfType<RequestJoinTeamData>().First().request_id!, isWelcome: true);
        // Two members but only one online, who is the player.
        both.Game.RunUntil(() => team.MemberDatas.Count == 2 && team.GetOnLineNum() == 1);
    }

    [Fact]
    public async Task A_request_made_without_a_connection_can_be_repeated()
    {
        await using TeamGame both = await TeamGame.Start();
        List<bool> answers = [];
        // The new connection is not ready when the first request is made, so that one is dropped
        // without an answer. It must not block the second, whose refusal is the only answer.
        Channel.Connect();
        Ask();
        both.WaitUntilHere();
        Ask();
        both.Game.RunUntil(() => answers.Count > 0);
        Assert.Equal([false], answers);

        void Ask() => Channel.RequsetKickMember("nobody", answers.Add);
    }

    [Fact]
    public async Task Opening_another_team_before_the_reply_arrives_shows_that_one()
    {
        await using TeamGame both = await TeamGame.Start();
        // The three requests are made without waiting for replies. If the reply for "garden_1"
        // were kept, the wait below would end with the wrong team.
        foreach (string team in (string[])["garden_1", "gone", "garden_2"]) Channel.RequestOtherTeamInfo(team);
        both.Game.RunUntil(() => Channel.OtherTeamInfo is not null);
        Assert.Equal("garden_2", Channel.OtherTeamInfo!.team_info.team_id);
    }

    [Fact]
    public void The_same_text_can_be_sent_twice_before_the_player_has_to_wait()
    {
        using var game = new TestGame();
        game.GoHome(passed: 40);
        // The method also counts what it is asked about: with no time passing, the third "hi" in a
        // row is held back.
        Assert.Equal([true, true, false], Enumerable.Range(0, 3).Select(_ => Teams.IsCanSendMessage("hi")));
        game.Run(7);
        // After seven seconds sending is possible again. Here even three messages in a row pass,
        // because "yo" comes between the two equal ones.
        Assert.True(Teams.IsCanSendMessage("hi") && Teams.IsCanSendMessage("yo") && Teams.IsCanSendMessage("hi"));
    }

    [Theory]
    [InlineData("", "105 104 103", "104 102 101", "105 104 103 102 101")]
    [InlineData("nothing new", "", "102 101", "102 101")]
    [InlineData("a quiet member's line", "9 8 2", "8 7 6 2 1", "9 8 7 6 2 1")]
    [InlineData("another team's", "5 4", "3 2", "5 4")]
    public void The_stored_chat_continues_after_the_server_s_messages(string about, string sent, string kept, string expected)
    {
        using var game = new TestGame();
        game.GoHome(passed: 40);
        MemoryHelper.SetChatTeam(about.StartsWith("another") ? "other" : "own");
        MemoryHelper.SetChatInfo(JsonHelper.SerializeObject(Lines(kept)));
        // Signing in merges both lists, newest first: 105 104 103 from the server and 104 102 101
        // from the store become 105 104 103 102 101, with 104 only once. Kept lines can also fall
        // between the server's, as 7 and 6 do between 8 and 2.
        Teams.OnLoginSuccess(new Proto_LoginSocketResp { team_id = "own", chat_history = Lines(sent) });
        Assert.Equal(expected, string.Join(' ', Teams.MyTeamData!.ChatHistory.Select(line => line.chat_index)));
        // The newest index is stored too; it is the first number of the expected list.
        Assert.Equal(int.Parse(expected.Split(' ')[0]), MemoryHelper.GetChatIndex());

        // A side without lines becomes an empty list, because RemoveEmptyEntries leaves nothing
        // for int.Parse to fail on. Time and index are equal, so both give the same order.
        static List<ChatWordsData> Lines(string numbers) => [.. numbers.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(number => new ChatWordsData
        {
            chat_index = int.Parse(number), ts = int.Parse(number),
        })];
    }

    /// <summary>Lets a member of the team share the box of a season pass.</summary>
    static async Task ShareBox(TeamGame both, ChannelPlayer friend)
    {
        // The steps depend on each other: the pass is reported for the current season, whose
        // number is asked for first, and the box is shared once the pass is known. Both players
        // must already be in the same team, or the last wait finds no box.
        int season = (await friend.Machine.Ask(new Proto_ActivityListReq())).valid_list.OfType<Activity_BattlePass>().Single().cycling;
        await friend.Machine.Ask(new Proto_BattlePassActivityReq { user_data = new() { cycling = season }, player_data = new() { is_pass = true } });
        Assert.True((await friend.Ask(new Proto_CheckBattlePassGiftReq())).is_ok);
        both.Game.RunUntil(() => Teams.MyTeamData!.ChatDatas.OfType<BattlePassGiftData>().Any());
    }
}
