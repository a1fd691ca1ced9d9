/*
 * Tests the rules of teams through real connections to a GameServer: who may join, accept, remove,
 * edit, help, chat and open boxes, and which players hear of it. Come signs a player in and keeps
 * it in friends until DisposeAsync, and Found lets a player create a team. Ask returns the reply
 * to a request, while Receive takes the messages that the server pushes. Where messages can't
 * easily produce a state, a test changes the database through a Store, often by calling Teams with
 * an Outbox that it then drops, so no client is told.
 */
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Text;
using Hedgerow.Server;

namespace Hedgerow.Tests;

/// <summary>Who is allowed to do what in teams, and who is notified.</summary>
public sealed class TeamTests : ServerTest
{
    readonly List<ChannelPlayer> friends = [];

    public override async Task DisposeAsync()
    {
        // The connections close before the base class cleans up. One test has disposed a player
        // already, so Dispose must tolerate a second call.
        friends.ForEach(friend => friend.Dispose());
        await base.DisposeAsync();
    }

    [Fact]
    public async Task Thousands_of_requests_to_join_do_not_lock_the_captain_out()
    {
        ChannelPlayer captain = await Come("captain");
        // The 100 letters go into the avatar column below, not into name. For 5000 requests, that
        // makes 500,000 characters of avatars alone.
        string team = await Found(captain, isOpen: false), name = new('a', 100);
        await server.Store.Do(db =>
        {
            for (int i = 0; i < 5000; i++)
            {
                // Values stand in the SQL without quotes, even text, because Run receives them
                // through the interpolated string. Quotes around them would turn them into
                // something else.
                db.Run($"INSERT INTO gardeners (id, name, avatar, lv, lv_ts, tag) VALUES ({$"p{i}"}, '', {name}, 5, 0, 0)");
                db.Run($"INSERT INTO team_requests VALUES ({$"r{i}"}, {team}, {$"p{i}"}, 0)");
            }
            return 0;
        });
        await captain.SignIn();
        // The reply to a sign-in carries the waiting requests, so this is where 5000 of them would
        // weigh. Only 50 come back, and the ping shows that the connection still works.
        Assert.Equal(50, captain.Welcome.request_team_history.Count);
        Assert.True((await captain.Ask(new Proto_PingReq())).isok);
    }

    [Fact]
    public async Task Lives_given_to_animals_are_deleted_with_their_team()
    {
        ChannelPlayer captain = await Come("captain");
        string team = await Found(captain, isOpen: true);
        Assert.True(await server.Store.Do(db =>
        {
            // The owl is a simulated player without a client, so its request and the captain's
            // help go directly through Teams. The result of Help becomes that of Do.
            db.Run($"INSERT INTO gardeners (id, name, avatar, lv, lv_ts, tag, team_id) VALUES ('owl', '', '', 5, 0, {UserTag.Simulated}, {team})");
            Teams.AskForLives(db, new Outbox(), Teams.Find(db, "owl")!);
            return Teams.Help(db, new Outbox(), Teams.Find(db, captain.Id)!, "owl");
        }));
        // The owl stays behind, but an animal alone doesn't keep a team alive. The help it got
        // from the captain has to go with the team.
        Assert.True((await captain.Ask(new Proto_QuitTeamReq())).isok);
        Assert.Empty(await server.Store.Do(static db => db.Read($"SELECT helper FROM life_helps WHERE player = 'owl'", static row => row.GetString(0))));
    }

    [Fact]
    public async Task Only_the_captain_can_accept_and_remove_members_and_edit_the_team()
    {
        ChannelPlayer captain = await Come("captain"), member = await Come("member"), stranger = await Come("stranger");
        string team = await Found(captain, isOpen: false);
        Assert.True((await member.Ask(new Proto_JoinTeamReq { team_id = team })).is_waiting);
        string request = (await captain.Receive<Proto_JoinTeamRequestPush>()).request_id!;
        // The stranger now leads another team, so the refusals below also show that being a
        // captain elsewhere gives no rights here.
        await Found(stranger, isOpen: true);

        // These two refusals must leave the request in place, or the captain's answer after them
        // would fail.
        Assert.False((await stranger.Ask(new Proto_JoinTeamAnswerReq { request_id = request, answer = true })).isok);
        Assert.False((await member.Ask(new Proto_JoinTeamAnswerReq { request_id = request, answer = true })).isok);
        Assert.True((await captain.Ask(new Proto_JoinTeamAnswerReq { request_id = request, answer = true })).isok);
        Assert.Equal(team, (await member.Receive<Proto_JoinTeamRespPush>()).team_id);
        Assert.Equal(member.Id, (await captain.Receive<Proto_JoinTeamBroadcast>()).member_id);

        Assert.False((await member.Ask(new Proto_EditTeamInfoReq { des = "Mine", badge = 2, isopen = true })).isok);
        Assert.False((await member.Ask(new Proto_KickMemberReq { member_id = captain.Id })).isok);
        Assert.False((await stranger.Ask(new Proto_KickMemberReq { member_id = member.Id })).isok);
        Assert.False((await stranger.Ask(new Proto_EnergyHelpReq { to_help_member_id = member.Id })).isok);
        Assert.True((await captain.Ask(new Proto_KickMemberReq { member_id = member.Id })).isok);
        // The removed member is told, and its next message is refused although its connection is
        // still open.
        await member.Receive<Proto_KickRespPush>();
        Assert.False((await member.Ask(new Proto_ChatReq { content = "Still here" })).isok);
        Assert.Equal(1, (await captain.Ask(new Proto_TeamInfoReq { team_id = team })).team_info.member_num);
    }

    [Fact]
    public async Task A_rejected_player_can_ask_again_and_an_accepted_one_is_notified_once()
    {
        ChannelPlayer captain = await Come("captain"), player = await Come("player");
        string team = await Found(captain, isOpen: false);
        // First a refusal, then an acceptance. The second round only works if the refusal doesn't
        // block a new request and the captain is told of that one, too.
        foreach (bool isWelcome in (bool[])[false, true])
        {
            Assert.True((await player.Ask(new Proto_JoinTeamReq { team_id = team })).is_waiting);
            string request = (await captain.Receive<Proto_JoinTeamRequestPush>()).request_id!;
            Assert.True((await captain.Ask(new Proto_JoinTeamAnswerReq { request_id = request, answer = isWelcome })).isok);
            Proto_JoinTeamRespPush answer = await player.Receive<Proto_JoinTeamRespPush>();
            // The error is null exactly when the player is accepted, so both rounds can share this
            // check.
            Assert.Equal((team, isWelcome), (answer.team_id, answer.error is null));
        }
        await player.SignIn();
        // Both answers arrived while the player was online, so the next sign-in must not repeat
        // them as tips.
        Assert.Empty(player.Welcome.tips);
    }

    [Fact]
    public async Task The_team_learns_that_a_new_member_is_offline()
    {
        ChannelPlayer captain = await Come("captain");
        string team = await Found(captain, isOpen: false);
        string request = await server.Store.Do(db =>
        {
            // The owl has no client, so it asks through Teams. The captain gets no push from the
            // dropped Outbox, which is why the id of the request is read from the table.
            db.Run($"INSERT INTO gardeners (id, name, avatar, lv, lv_ts, tag) VALUES ('owl', 'Owl', 'Head_owl', 5, 0, 0)");
            Teams.AskToJoin(db, new Outbox(), Teams.Find(db, "owl")!, team);
            return db.Read($"SELECT request_id FROM team_requests WHERE player = 'owl'", static row => row.GetString(0))[0];
        });
        Assert.True((await captain.Ask(new Proto_JoinTeamAnswerReq { request_id = request, answer = true })).isok);
        // A member who joins without a connection is announced with the same message as one who
        // disconnects.
        Assert.Equal("owl", (await captain.Receive<Proto_LogoutBroadcast>()).member_id);
    }

    [Fact]
    public async Task A_new_name_appears_on_the_leaderboard_and_at_the_next_sign_in()
    {
        ChannelPlayer player = await Come("player");
        // The name is sent twice, over the channel and through Machine, and both ways have to
        // accept it.
        Assert.True((await player.Ask(new Proto_SetMemberNameReq { name = "Clover" })).isok);
        Assert.Equal(0, (await player.Machine.Ask(new Proto_SetNameReq { name = "Clover" })).status);
        // The null-conditional steps turn a missing list or row into null, so the comparison below
        // fails with a readable difference instead of a NullReferenceException.
        RankListData? row = (await player.Machine.Ask(new Proto_RankInfoReq())).ranklist?.level?.Find(row => row.self);
        Assert.Equal(("Clover", "Clover"), (row?.nickname, (await player.Machine.Login()).name));
    }

    [Fact]
    public async Task A_player_can_not_sign_in_as_another()
    {
        ChannelPlayer captain = await Come("captain"), thief = await Come("thief");
        // The thief keeps its own device but gives the captain's id. The id alone can't be proof,
        // because other players see it in messages such as Proto_JoinTeamBroadcast.
        thief.Machine.UserId = captain.Id;
        await thief.SignIn();
        Assert.Equal((false, null), (thief.Welcome.isok, thief.Welcome.member_id));
    }

    /// <summary>
    /// Each row changes one value of a request that is otherwise acceptable, as Found uses
    /// "Gardeners" with badge 1. The changes are a name of 5 characters, one of 6 that shows
    /// nothing (fillers, a space and zero-width spaces), one of 23, a description of 56, badge 21,
    /// and minimum level 100, which is also above the captain's own level of 50.
    /// </summary>
    [Theory]
    [InlineData("short", "", 1, 0)]
    [InlineData("\u3164\u3164\u3164 \u200B\u200B", "", 1, 0)]
    [InlineData("a name that is too long", "", 1, 0)]
    [InlineData("Gardeners", "about us, and about much more than anybody wants to read", 1, 0)]
    [InlineData("Gardeners", "", 21, 0)]
    [InlineData("Gardeners", "", 1, 100)]
    public async Task A_team_that_breaks_a_rule_is_not_created(string name, string description, int badge, int minLevel) =>
        Assert.NotEqual(0, (await (await Come("captain")).Ask(new Proto_CreateTeamReq
        {
            name = name, des = description, badge = badge, min_lv = minLevel, isopen = true,
        })).error);

    [Fact]
    public async Task A_player_who_can_not_join_gets_the_reason()
    {
        ChannelPlayer captain = await Come("captain", 90), beginner = await Come("beginner", 20);
        string team = await Found(captain, isOpen: true, minLevel: 80);
        // Level 20 is below the required 80.
        Assert.False((await beginner.Ask(new Proto_JoinTeamReq { team_id = team })).isok);
        Assert.Equal(ErrorInfo.NoSuchTeam, (await beginner.Ask(new Proto_JoinTeamReq { team_id = "nowhere" })).error!.error_code);
        Assert.Equal(ErrorInfo.HasTeam, (await captain.Ask(new Proto_JoinTeamReq { team_id = team })).error!.error_code);
        // Leaving min_lv out sets it to 0. Otherwise the members below, who come at level 50,
        // couldn't fill the team, and the last refusal could be about the level instead of the
        // places.
        await captain.Ask(new Proto_EditTeamInfoReq { des = "", badge = 1, isopen = true });
        // Starts at 1 because the captain already has a place.
        for (int i = 1; i < TeamData.MaxMembers; i++) Assert.True((await (await Come($"member {i}")).Ask(new Proto_JoinTeamReq { team_id = team })).isok);
        Assert.Equal(ErrorInfo.TeamFull, (await beginner.Ask(new Proto_JoinTeamReq { team_id = team })).error!.error_code);
    }

    [Fact]
    public async Task Nobody_is_ranked_above_the_last_level()
    {
        // Players report their own level, so even int.MaxValue can arrive. The ranking has to cut
        // it to TopLevel.
        ChannelPlayer liar = await Come("liar", int.MaxValue);
        Assert.Equal(ReportLimits.TopLevel, (await liar.Ask(new Proto_UserRankReq())).rank_info.Find(player => player.is_self)!.lv);
    }

    [Fact]
    public async Task Each_member_can_help_once_and_the_lives_wait_for_the_one_who_asked()
    {
        ChannelPlayer asker = await Come("asker"), helper = await Come("helper");
        string team = await Found(asker, isOpen: true);
        await helper.Ask(new Proto_JoinTeamReq { team_id = team });
        Assert.True((await asker.Ask(new Proto_EnergyReq())).isok);
        Assert.False((await asker.Ask(new Proto_EnergyReq())).isok);
        Proto_EnergyBroadcast request = await helper.Receive<Proto_EnergyBroadcast>();
        // Helping oneself and helping twice are both refused. Only the one valid help between them
        // counts, so the broadcast says 1.
        Assert.False((await asker.Ask(new Proto_EnergyHelpReq { to_help_member_id = asker.Id })).isok);
        Assert.True((await helper.Ask(new Proto_EnergyHelpReq { to_help_member_id = asker.Id })).isok);
        Assert.False((await helper.Ask(new Proto_EnergyHelpReq { to_help_member_id = asker.Id })).isok);
        Proto_EnergyHelpBroadcast help = await asker.Receive<Proto_EnergyHelpBroadcast>();
        Assert.Equal((request.ts, 1, helper.Id, "helper"), (help.ts, help.count, help.helper1, help.helper1_name));

        // Picks the letter by its type, because a mailbox can hold others, such as the one for a
        // first team that the helper gets.
        EmailInfo life = Assert.Single((await asker.Machine.Ask(new Proto_GetEmailReq())).emails, letter => letter.type == EmailInfo.LifeGift);
        Assert.Equal(("Energy=1", "helper"), (life.awards, life.from_name));
        var open = new Proto_OpenemailReq { open_list = [new() { id = life.id }] };
        // The helper tries first. It must get nothing, and the letter must stay unopened for the
        // asker, who receives the life in the next line.
        Assert.Empty((await helper.Machine.Ask(open)).award_list);
        Assert.Equal("Energy=1", Assert.Single((await asker.Machine.Ask(open)).award_list).award);
        Assert.Equal("Gold=500",
            Assert.Single((await helper.Machine.Ask(new Proto_GetEmailReq())).emails, letter => letter.type == EmailInfo.FirstTeam).awards);
    }

    [Fact]
    public async Task The_next_captain_takes_over_and_an_empty_team_is_deleted()
    {
        ChannelPlayer captain = await Come("captain", 90), member = await Come("member"),
            newcomer = await Come("newcomer", 100), stranger = await Come("stranger", 90);
        string team = await Found(captain, isOpen: true);
        // They join one after the other, so member has been in the team longer. That makes it the
        // next captain, although newcomer has level 100 against its 50.
        foreach (ChannelPlayer each in (ChannelPlayer[])[member, newcomer]) await each.Ask(new Proto_JoinTeamReq { team_id = team });
        // In a closed team, the stranger's request has to wait. It is still undecided when the
        // captain quits, so the new captain must be told of it.
        await captain.Ask(new Proto_EditTeamInfoReq { des = "", badge = 1, min_lv = 80, isopen = false });
        await stranger.Ask(new Proto_JoinTeamReq { team_id = team });
        Assert.True((await captain.Ask(new Proto_QuitTeamReq())).isok);
        Assert.Equal("stranger", (await member.Receive<Proto_JoinTeamRequestPush>()).name);
        Assert.Equal(member.Id, (await member.Receive<Proto_QuitTeamRequestBroadcast>()).new_mg_member_id);
        // Captains can't require a higher level than their own, but an existing requirement may stay.
        Assert.False((await member.Ask(new Proto_EditTeamInfoReq { des = "Mine now", badge = 2, min_lv = 70, isopen = true })).isok);
        // Member has level 50, so even lowering the requirement from 80 to 70 is refused. Keeping
        // 80 while changing the rest is allowed.
        Assert.True((await member.Ask(new Proto_EditTeamInfoReq { des = "Mine now", badge = 2, min_lv = 80, isopen = true })).isok);
        // The newcomer goes first, so the captain is the last to leave and the team is empty.
        foreach (ChannelPlayer each in (ChannelPlayer[])[newcomer, member]) await each.Ask(new Proto_QuitTeamReq());
        Assert.Equal(ErrorInfo.NoSuchTeam, (await captain.Ask(new Proto_TeamInfoReq { team_id = team })).error!.error_code);
    }

    [Fact]
    public async Task Chat_messages_reach_all_members_once_and_in_order_and_are_kept_for_those_who_return()
    {
        ChannelPlayer one = await Come("one"), other = await Come("other");
        string team = await Found(one, isOpen: true);
        await other.Ask(new Proto_JoinTeamReq { team_id = team });
        // Odd numbers come from other and even ones from one. Each is sent after the reply to the
        // one before, which fixes the order.
        for (int i = 1; i <= 8; i++) Assert.True((await (i % 2 == 0 ? one : other).Ask(new Proto_ChatReq { content = $"{i}" })).isok);
        // Senders receive their own lines, too. If one of the first seven came twice, it would
        // turn up in place of the next.
        foreach (ChannelPlayer friend in (ChannelPlayer[])[one, other])
            for (int i = 1; i <= 8; i++) Assert.Equal($"{i}", (await friend.Receive<Proto_ChatBroadcast>()).content);

        await other.SignIn();
        // The history starts with the newest line, hence Reverse.
        Assert.Equal(Enumerable.Range(1, 8).Reverse().Select(i => $"{i}"), other.Welcome.chat_history.Select(line => line.content));
        Assert.Equal(2, other.Welcome.member_list.Count);
        Assert.False((await one.Ask(new Proto_ChatReq { content = " " })).isok);
        Assert.False((await one.Ask(new Proto_ChatReq { content = new string('w', 501) })).isok);
        // Players can't speak in the server's name.
        await one.Ask(new Proto_ChatReq { content = PlayerText.CreateServerText("neighbour_chat_1") });
        // Only the key is left of what CreateServerText made, so it arrives as words that the
        // player typed.
        Assert.Equal("neighbour_chat_1", (await one.Receive<Proto_ChatBroadcast>()).content);
    }

    [Fact]
    public async Task A_flood_of_chat_messages_is_slowed_down()
    {
        ChannelPlayer captain = await Come("captain"), talker = await Come("talker");
        await talker.Ask(new Proto_JoinTeamReq { team_id = await Found(captain, isOpen: true) });
        var answers = new List<bool>();
        // Sends without a pause. The checks ask only that the fifth message passes and that at
        // least one of the 18 is refused, which leaves the exact limit open.
        for (int i = 0; i < 18; i++) answers.Add((await talker.Ask(new Proto_ChatReq { content = "Blah" })).isok);
        Assert.Equal((true, true), (answers[4], answers.Contains(false)));
        // The limit holds for each sender, so the talker must not silence the captain.
        Assert.True((await captain.Ask(new Proto_ChatReq { content = "Water the roses" })).isok);
    }

    [Fact]
    public async Task A_long_chat_message_is_kept_although_many_members_have_written_short_ones()
    {
        ChannelPlayer captain = await Come("captain");
        string team = await Found(captain, isOpen: true), words = new('w', PlayerText.MaxMessageLength);
        await server.Store.Do(db =>
        {
            // 25 members with 4 lines each make 100 short lines before the captain's long ones.
            // Four is fewer than the five that the flood test expects to pass.
            for (int i = 0; i < 25; i++)
            {
                db.Run($"INSERT INTO gardeners (id, name, avatar, lv, lv_ts, tag, team_id) VALUES ({$"{i}"}, '', '', 1, 0, 0, {team})");
                for (int k = 0; k < 4; k++) Teams.Say(db, new Outbox(), Teams.Find(db, $"{i}")!, "Water the roses");
            }
            for (int i = 0; i < 10; i++) Teams.Say(db, new Outbox(), Teams.Find(db, captain.Id)!, words);
            return true;
        });
        await captain.SignIn();
        // Index 0 is the newest line. It has to arrive whole, whatever else is left out of the
        // history.
        Assert.Equal(words, captain.Welcome.chat_history[0].content);
    }

    [Fact]
    public async Task A_member_with_a_slow_connection_stays_online_although_the_team_has_a_long_chat()
    {
        (ChannelPlayer captain, ClientWebSocket member) = await StartLongReply();
        // The member hasn't received the whole reply yet when the captain goes on writing.
        for (int i = 0; i < 3; i++) await captain.Ask(new Proto_ChatReq { content = "Water the roses" });
        using var timeout = new CancellationTokenSource(TestClient.MaxWaiting);
        // Holds 65,536 bytes, so the reply of over 500,000 takes at least eight calls. Each pass
        // looks only at the block just received. Reaching the captain's words shows that the
        // server has kept the connection.
        byte[] block = new byte[1 << 16];
        for (string text = ""; !text.Contains("Water the roses");)
            text = Encoding.UTF8.GetString(block, 0, (await member.ReceiveAsync(block, timeout.Token)).Count);
        // This connection isn't among friends, so the test has to close it.
        member.Dispose();
    }

    /// <summary>Signs in a member with a long chat and a slow connection, who only receives the start of the reply at first.</summary>
    async Task<(ChannelPlayer Captain, ClientWebSocket Member)> StartLongReply()
    {
        ChannelPlayer captain = await Come("captain"), member = await Come("member");
        string team = await Found(captain, isOpen: true);
        await member.Ask(new Proto_JoinTeamReq { team_id = team });
        // Goes straight into the table, because a Proto_ChatReq with as few as 501 characters is
        // refused.
        await server.Store.Do(db => db.Run($"INSERT INTO team_chat VALUES ({team}, 0, '', '', '', 0, 0, {new string('w', 500_000)})"));
        using var slow = new HttpMessageInvoker(new SocketsHttpHandler
        {
            ConnectCallback = static async (context, end) =>
            {
                // The buffer has to be small before the connection is made. With about 16,384
                // bytes, this end takes in only the start of the 500,000 characters, and the rest
                // is held up on the server's side until the test reads.
                var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { ReceiveBufferSize = 1 << 14 };
                await socket.ConnectAsync(context.DnsEndPoint, end);
                // The stream owns the socket, so closing the channel also ends the connection.
                return new NetworkStream(socket, ownsSocket: true);
            },
        });
        var channel = new ClientWebSocket();
        // Turns http into ws, and would turn https into wss.
        await channel.ConnectAsync(new Uri($"{server.Address.Replace("http", "ws")}/channel"), slow, CancellationToken.None);
        // Signs in by hand as the member who came above: the id is the same, and the device is the
        // name that was given to Come.
        await channel.SendAsync(Encoding.UTF8.GetBytes(JsonHelper.SerializeObject(new Proto_LoginSocketReq { user_id = member.Id, device_id = "member" })),
            WebSocketMessageType.Text, endOfMessage: true, CancellationToken.None);
        // The member first signed in before it joined the team, so this message stems from the new
        // connection. Waiting for it makes sure that the sign-in has been handled before the
        // captain writes.
        await captain.Receive<Proto_LoginBroadcast>();
        return (captain, channel);
    }

    [Fact]
    public async Task Teams_are_found_page_by_page_for_any_search_text()
    {
        ChannelPlayer player = await Come("player");
        // Each team needs its own captain, because a player who has a team is refused by another.
        for (int i = 0; i < 35; i++) await Found(await Come($"captain {i}"), isOpen: true, name: $"100% Roses {i:00}");
        // Both start and end are included: 0 to 29 gives 30 of the 35 teams, and 30 to 59 the
        // other 5. The percent sign has to count as itself, not as a wildcard, and case must not
        // matter.
        Proto_SearchTeamResp first = await player.Ask(new Proto_SearchTeamReq { search_word = "% ROSES", end = 29 }),
            second = await player.Ask(new Proto_SearchTeamReq { search_word = "% roses", start = 30, end = 59 });
        Assert.Equal((30, false, 5, true), (first.team_list_info.Count, first.is_end, second.team_list_info.Count, second.is_end));
        // The quote and the SQL words are only text to look for, and no team has them in its name.
        Assert.Empty((await player.Ask(new Proto_SearchTeamReq { search_word = "' OR 1=1 --", end = 29 })).team_list_info);
        // Any number of other teams can contain this name, and come before it in the alphabet.
        string team = await Found(await Come("namesake"), isOpen: true, name: "Roses 0");
        // Differs only in case, so it matches as a whole, too. The team with the older claim to
        // the name has to stay ahead.
        await Found(await Come("imitator"), isOpen: true, name: "ROSES 0");
        Assert.Equal(team, (await player.Ask(new Proto_SearchTeamReq { search_word = "roses 0" })).team_list_info[0].team_id);
        Assert.NotEmpty((await player.Ask(new Proto_TeamRecommendReq())).team_list_info!);
    }

    [Fact]
    public async Task Each_member_present_at_the_time_can_open_a_shared_box_once()
    {
        const string team = "garden_1";
        ChannelPlayer member = await Come("member"), newcomer = await Come("newcomer");
        await member.Ask(new Proto_JoinTeamReq { team_id = team });
        // Players keep the address they were created with, so the new server has to start at the
        // same one.
        string address = server.Address;
        await server.DisposeAsync();
        // The second call names the same season and has to return false, so sharing again adds
        // nothing.
        await using (var store = new Store(Path.Combine(folder, "players.db")))
            Assert.True(await store.Do(db => Teams.ShareBox(db, new Outbox(), Teams.MembersOf(db, team)[0], "a season")
                && !Teams.ShareBox(db, new Outbox(), Teams.MembersOf(db, team)[0], "a season")));
        server = await GameServer.Start(folder, address);

        // Stopping the server has cut the connections, so both have to sign in again. This also
        // fills Welcome with the box.
        await member.SignIn();
        await newcomer.SignIn();
        string box = Assert.Single(member.Welcome.iapbox_history, gift => !gift.is_claimed).box_id!;
        // The newcomer is refused twice: here as an outsider, and after joining because the box
        // was shared before that.
        Assert.False((await newcomer.Ask(new Proto_ClaimBattlePassGiftReq { box_id = box })).isok);
        await newcomer.Ask(new Proto_JoinTeamReq { team_id = team });
        Assert.False((await newcomer.Ask(new Proto_ClaimBattlePassGiftReq { box_id = box })).isok);
        Assert.True((await member.Ask(new Proto_ClaimBattlePassGiftReq { box_id = box })).isok);
        Assert.False((await member.Ask(new Proto_ClaimBattlePassGiftReq { box_id = box })).isok);
        // A player who has opened it can't get it again by claiming that the award is still unconfirmed.
        Assert.False((await member.Ask(new Proto_ClaimBattlePassGiftReq { box_id = box, confirms = true })).isok);
        await member.SignIn();
        // An opened box stays in the history, marked as claimed.
        Assert.True(Assert.Single(member.Welcome.iapbox_history).is_claimed);
    }

    [Fact]
    public async Task Times_stored_while_the_clock_was_ahead_block_nothing()
    {
        ChannelPlayer captain = await Come("captain"), friend = await Come("friend");
        string team = await Found(captain, isOpen: true);
        await friend.Ask(new Proto_JoinTeamReq { team_id = team });
        Assert.True((await captain.Ask(new Proto_EnergyReq())).isok);
        for (int i = 1; i <= 4; i++) Assert.True((await captain.Ask(new Proto_ChatReq { content = $"{i}" })).isok);
        await server.Store.Do(db =>
        {
            long ahead = (long)TimeSpan.FromDays(30).TotalMilliseconds;
            // The condition limits this to members who have asked for lives, here the captain,
            // whose joined_ts moves as well. The friend keeps its true times.
            db.Run($"UPDATE gardeners SET asked_ts = asked_ts + {ahead}, joined_ts = joined_ts + {ahead} WHERE team_id = {team} AND asked_ts > 0");
            db.Run($"UPDATE life_requests SET ts = ts + {ahead} WHERE team_id = {team}");
            db.Run($"UPDATE team_events SET ts = ts + {ahead} WHERE team_id = {team}");
            // Has to come before the next line, which moves this box 30 days ahead with its
            // expiry.
            Teams.ShareBox(db, new Outbox(), Teams.Find(db, friend.Id)!, "an earlier season");
            db.Run($"UPDATE team_boxes SET ts = ts + {ahead}, expired_ts = expired_ts + {ahead} WHERE team_id = {team}");
            // Sets the stored day 30 days ahead of today. The welcome letter has to arrive
            // nevertheless.
            db.Run($"INSERT INTO mailboxes VALUES ({captain.Id}, {Clock.Today + 30})");
            return db.Run($"UPDATE team_chat SET ts = ts + {ahead} WHERE team_id = {team}");
        });
        Assert.Contains((await captain.Machine.Ask(new Proto_GetEmailReq())).emails, static letter => letter.title == "letter_welcome");
        Assert.True((await captain.Ask(new Proto_ChatReq { content = "On time" })).isok);
        Assert.True((await friend.Ask(new Proto_EnergyReq())).isok);
        // The captain's earlier request now lies in the future and must not hold up a new one. The
        // refusals that follow show that asking twice is still impossible.
        Assert.True((await captain.Ask(new Proto_EnergyReq())).isok);
        Assert.False((await friend.Ask(new Proto_EnergyReq())).isok);
        Assert.False((await captain.Ask(new Proto_EnergyReq())).isok);
        // Only this box may be listed afterwards, not the one from the future. The captain has to
        // be able to open it, although the stored joined_ts is later than the box.
        await server.Store.Do(db => Teams.ShareBox(db, new Outbox(), Teams.Find(db, friend.Id)!, "a season"));
        await captain.SignIn();
        // Events whose time is still to come are left out.
        Assert.Empty(captain.Welcome.event_history);
        ShowsLinesInOrder();
        // The time at which the earlier lines seem to have been written is over, too.
        await server.Store.Do(db => db.Run($"UPDATE team_chat SET ts = {Clock.Now.ToUnixTimeMilliseconds()} - chat_index WHERE team_id = {team}"));
        // The stored times now run against the order of writing: lines with chat_index 1 and 5 get
        // now - 1 and now - 5, so the higher index looks older. The times in the reply must still
        // put the latest line first.
        await captain.SignIn();
        ShowsLinesInOrder();
        Assert.True((await captain.Ask(new Proto_ClaimBattlePassGiftReq { box_id = Assert.Single(captain.Welcome.iapbox_history).box_id })).isok);

        // Sorts by the ts in the reply instead of relying on the order of the list. The server
        // therefore has to send times that place the new line after those from the future.
        void ShowsLinesInOrder() => Assert.Equal(["On time", "4", "3"],
            captain.Welcome.chat_history.OrderByDescending(static line => line.ts).Take(3).Select(static line => line.content));
    }

    [Fact]
    public async Task The_team_learns_that_a_member_has_disconnected()
    {
        ChannelPlayer captain = await Come("captain"), member = await Come("member");
        await member.Ask(new Proto_JoinTeamReq { team_id = await Found(captain, isOpen: true) });
        // The member sends no request to leave, so the end of its connection has to be enough.
        member.Dispose();
        Assert.Equal(member.Id, (await captain.Receive<Proto_LogoutBroadcast>()).member_id);
    }

    [Fact]
    public async Task Teams_for_experienced_players_do_not_displace_those_that_a_beginner_can_join()
    {
        ChannelPlayer beginner = await Come("beginner", 20), expert = await Come("expert", 90);
        // These 35 teams are more than the 30 that a recommendation lists for the expert, so they
        // could crowd out all others. None takes a player of level 20, so the beginner's eight
        // must be different ones.
        for (int i = 0; i < 35; i++) await Found(await Come($"captain {i}", 90), isOpen: false, minLevel: 80);
        Assert.Equal(8, (await beginner.Ask(new Proto_TeamRecommendReq())).team_list_info!.Count);
        List<TeamRecommendData> teams = (await expert.Ask(new Proto_TeamRecommendReq())).team_list_info!;
        Assert.Equal((30, false), (teams.Count, teams.Exists(static team => team.is_waiting)));
        // The team is closed, so the expert's request waits. No team was marked as waiting before,
        // and afterwards it is just this one.
        string asked = teams.Find(static team => team.name == "Gardeners")!.team_id!;
        await expert.Ask(new Proto_JoinTeamReq { team_id = asked });
        Assert.Equal(asked, Assert.Single((await expert.Ask(new Proto_TeamRecommendReq())).team_list_info!, static team => team.is_waiting).team_id);
    }

    async Task<ChannelPlayer> Come(string name, int level = 50)
    {
        var friend = new ChannelPlayer(server.RouterUrl, name);
        // Added before SignIn, so a player whose sign-in fails is disposed as well.
        friends.Add(friend);
        await friend.SignIn(level);
        return friend;
    }

    static async Task<string> Found(ChannelPlayer captain, bool isOpen, int minLevel = 0, string name = "Gardeners")
    {
        Proto_CreateTeamResp reply = await captain.Ask(new Proto_CreateTeamReq { name = name, des = "", badge = 1, min_lv = minLevel, isopen = isOpen });
        // Checked here so that a test can rely on the id and on the captain, and a refused team
        // fails at its creation instead of later.
        Assert.Equal((0, captain.Id), (reply.error, reply.member_id));
        return reply.team_id!;
    }
}
