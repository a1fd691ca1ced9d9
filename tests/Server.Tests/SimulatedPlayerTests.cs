/*
 * Tests how the animals of SimulatedPlayers behave, on a real database in a temporary folder and
 * at times that each test chooses. Join and Lead run a GameServer for as long as one player needs
 * it. Live then opens the same players.db without a server and hands the test a visit function,
 * which lets the animals of one team act at a given time and shows the database afterwards. Server
 * and Live take turns: one has to be closed before the other starts, and the stored rows carry the
 * state between them.
 */
using Hedgerow.Server;

namespace Hedgerow.Tests;

/// <summary>The animals that keep players company in their teams.</summary>
public sealed class SimulatedPlayerTests : IDisposable
{
    const string Home = "garden_1";

    readonly string folder = Directory.CreateTempSubdirectory("hedgerow").FullName;
    /// <summary>
    /// The fixed seed repeats the same choices in each run. xUnit creates a new instance for each
    /// test case, so neither the folder nor the position in this sequence carries over.
    /// </summary>
    readonly Random chance = new(7);

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData(0)]
    [InlineData(30)]
    public async Task They_help_quickly_even_at_night_and_welcome_new_members(int daysClockWasAhead)
    {
        string player = await Join(asksForLives: true);
        await Live(async visit =>
        {
            DateTimeOffset now = Clock.Local;
            int helpers = 0;
            // Needs a long: 30 days are 2,592,000,000 ms, more than an int holds. The request then
            // seems to come from the future and has to be answered all the same.
            long ahead = (long)TimeSpan.FromDays(daysClockWasAhead).TotalMilliseconds;
            await visit(now, db => db.Run($"UPDATE life_requests SET ts = ts + {ahead} WHERE player = {player}"));
            // Visits 24 times, at 0 to 115 seconds. A request that is no longer listed counts as
            // 5, so one that was completed between two looks doesn't read as unanswered.
            for (int seconds = 0; seconds < 120; seconds += 5) await visit(now.AddSeconds(seconds),
                db => helpers = Math.Max(helpers, Teams.LifeRequests(db, Home).Find(request => request.from_id == player)?.count ?? 5));
            Assert.InRange(helpers, 1, 5);

            List<ChatWordsData> lines = [];
            // This is noon if Clock.Local reads 22:30. The same reading makes the day in the chat
            // test begin at 7:00, 8.5 hours later.
            DateTimeOffset noon = now.AddHours(13.5);
            for (int seconds = 0; seconds < 120; seconds += 5) await visit(noon.AddSeconds(seconds), db => lines = Teams.Lines(db, Home, 10));
            Assert.Contains(lines, line => PlayerText.LocalisationKeyOf(line.content)!.StartsWith("neighbour_welcome"));
        });
    }

    [Fact]
    public async Task They_accept_a_player_although_no_member_of_their_team_is_online()
    {
        // The first server only prepares the database: it stops at the end of this statement, so
        // the request is already waiting when the next one starts.
        await using (GameServer server = await GameServer.Start(folder)) await server.Store.Do(static db =>
        {
            db.Run($"INSERT INTO gardeners (id, name, avatar, lv, lv_ts, tag) VALUES ('player', '', '', 1, 1, 0)");
            return db.Run($"INSERT INTO team_requests VALUES ('request', {Home}, 'player', 1)");
        });
        await using GameServer next = await GameServer.Start(folder);
        // The server acts in its own time here, so the test looks every 20 ms. When the timeout
        // ends, Task.Delay throws and the test fails instead of waiting forever.
        using var timeout = new CancellationTokenSource(TestClient.MaxWaiting);
        while (await next.Store.Do(static db => Teams.Find(db, "player")!.Team) != Home) await Task.Delay(20, timeout.Token);
    }

    [Fact]
    public async Task They_chat_by_day_without_repeating_themselves_and_sleep_at_night()
    {
        await Join(asksForLives: false);
        await Live(async visit =>
        {
            DateTimeOffset day = Clock.Local.AddHours(8.5);
            List<ChatWordsData> lines = [], atNight = [];
            for (int minutes = 0; minutes < 15 * 60; minutes++) await visit(day.AddMinutes(minutes), db => lines = Teams.Lines(db, Home, 100));
            Assert.InRange(lines.Count, 10, 100);
            // Pairs each line with its successor: a, b, c gives (a, b) and (b, c). The same words
            // may return later, but not directly.
            Assert.All(lines.Zip(lines.Skip(1)), pair => Assert.NotEqual(pair.First.content, pair.Second.content));
            // The night covers the remaining 9 of the 24 hours. Equal counts then show that nobody
            // has spoken.
            for (int minutes = 0; minutes < 9 * 60; minutes++) await visit(day.AddHours(15).AddMinutes(minutes), db => atNight = Teams.Lines(db, Home, 100));
            Assert.Equal(lines.Count, atNight.Count);
        });
    }

    [Fact]
    public async Task They_win_levels_at_different_paces_and_every_player_always_has_some_ahead_and_behind()
    {
        await (await GameServer.Start(folder)).DisposeAsync();
        Dictionary<string, int> first = [], levels = [];
        foreach (int days in (int[])[0, 1, 7, 30, 365, 3650]) await Pass(days);
        // The levels only depend on the date, so a clock that goes back restores them.
        await Pass(0);
        Assert.Equal(first, levels);

        async Task Pass(int days)
        {
            // Add throws for an id that is already there, so the levels of the last pass have to
            // go. An animal in two of the eight teams would fail the test for the same reason.
            levels.Clear();
            for (int i = 0; i < 8; i++) await Live(visit => visit(Clock.Local.AddDays(days),
                db => Teams.MembersOf(db, SimulatedPlayers.HomeOf(i)).ForEach(animal => levels.Add(animal.Id, animal.Level))), SimulatedPlayers.HomeOf(i));
            // A copy, because levels is cleared for the next pass. The first pass is for day 0, so
            // all gains are 0 there.
            if (first.Count == 0) first = new(levels);
            int[] won = [.. first.Select(animal => levels[animal.Key] - animal.Value)];
            // After a day, at least a third of the animals must have won one or two levels. After
            // a week, the gains must take 8 to 14 different values, so the animals don't move in
            // step.
            if (days == 1) Assert.InRange(won.Count(static levels => levels is 1 or 2), first.Count / 3, first.Count);
            if (days == 7) Assert.InRange(won.Distinct().Count(), 8, 14);
            Assert.All(levels.Values, static level => Assert.InRange(level, 1, ReportLimits.TopLevel));
            // Checks the bands 16 to 25, 26 to 35 and so on up to 86 to 95, each of which needs at
            // least one animal.
            for (int level = 15; level < 95; level += 10) Assert.Contains(levels.Values, other => other > level && other <= level + 10);
        }
    }

    [Fact]
    public async Task The_score_of_a_team_with_players_never_drops_when_they_have_won_the_last_level()
    {
        await Join(asksForLives: false);
        await Live(async visit =>
        {
            List<int> scores = [];
            // At the end, the clock returns from the future and from the past.
            foreach (int days in (int[])[0, 30, 365, 3650, 0, -3650, 0])
                await visit(Clock.Local.AddDays(days), db => scores.Add(Teams.MembersOf(db, Home).Sum(static member => member.Level)));
            // The first four scores belong to growing dates, so sorting them must change nothing.
            Assert.Equal(scores[..4].Order(), scores[..4]);
            // Indices 4 and 6 are the present again, after a visit 3650 days ahead and one 3650
            // days back.
            Assert.Equal((scores[0], scores[0]), (scores[4], scores[6]));
        });
    }

    [Fact]
    public async Task Some_of_them_join_a_new_team_and_a_removed_one_does_not_return()
    {
        await using GameServer server = await GameServer.Start(folder);
        using var captain = new ChannelPlayer(server.RouterUrl, "captain");
        await captain.SignIn();
        string team = (await captain.Ask(new Proto_CreateTeamReq { name = "Gardeners", badge = 1, isopen = true })).team_id!;
        // Live opens the same database, so the server has to stop here. The await using disposes
        // it again at the end, so DisposeAsync must tolerate a second call.
        await server.DisposeAsync();
        await Live(async visit =>
        {
            List<Teams.PlayerRecord> members = [];
            await Rounds();
            Assert.Equal(1 + SimulatedPlayers.MaxInTeam, members.Count);
            Assert.Equal(members.Count, members.Select(member => member.Avatar).Distinct().Count());
            // Deletes the row directly, without a request from the captain. MaxInTeam members
            // afterwards are the captain and one animal fewer than before, so no other has taken
            // the free place either.
            await visit(Clock.Local, db => db.Run($"DELETE FROM gardeners WHERE id = {members.Find(member => member.IsSimulated)!.Id}"));
            await Rounds();
            Assert.Equal(SimulatedPlayers.MaxInTeam, members.Count);

            async Task Rounds()
            {
                for (int i = 0; i < 300; i++) await visit(Clock.Local, db => members = Teams.MembersOf(db, team));
            }
        }, team);
        // They don't take places in the leaderboard.
        await Lead(static async captain => Assert.All((await captain.Ask(new Proto_UserRankReq())).rank_info,
            static player => Assert.True(player.is_self || SimulatedPlayers.IsHomeOf(player.team_id!))));
    }

    [Fact]
    public async Task Those_waiting_to_join_are_accepted_when_the_captain_opens_the_team()
    {
        string team = "";
        await Lead(async captain => team = (await captain.Ask(new Proto_CreateTeamReq { name = "Gardeners", badge = 1, isopen = false })).team_id!);
        // Members lets the animals visit 300 times before it counts. Their requests to a closed
        // team only wait, so the captain is still alone.
        Assert.Equal(1, await Members());
        await Lead(async captain =>
        {
            Assert.Equal(SimulatedPlayers.MaxInTeam, captain.Welcome.request_team_history.Count);
            await captain.Ask(new Proto_EditTeamInfoReq { des = "", badge = 1, isopen = true });
        });
        Assert.Equal(1 + SimulatedPlayers.MaxInTeam, await Members());

        async Task<int> Members()
        {
            int count = 0;
            await Live(async visit =>
            {
                for (int i = 0; i < 300; i++) await visit(Clock.Local, db => count = Teams.CountOf(db, team));
            }, team);
            return count;
        }
    }

    [Fact]
    public async Task Their_gems_remain_in_the_treasure_after_the_captain_removes_them()
    {
        string team = "";
        await Lead(async captain => team = (await captain.Ask(new Proto_CreateTeamReq { name = "Gardeners", badge = 1, isopen = true })).team_id!);
        List<Teams.PlayerRecord> animals = [];
        await Live(async visit =>
        {
            for (int i = 0; i < 300; i++) await visit(Clock.Local, static _ => { });
            await visit(Clock.Local, db =>
            {
                animals = Teams.MembersOf(db, team).FindAll(static member => member.IsSimulated);
                // Pretend that they joined before the treasure started.
                db.Run($"UPDATE gardeners SET joined_ts = 0 WHERE team_id = {team}");
            });
        }, team);
        int run = new Calendar().OldestRun(EActivityType.TeamCollection, Clock.Now);
        var treasure = new Proto_TeamCollectionActivityReq { user_data = new() { cycling = run } };
        await Lead(async captain =>
        {
            int score = (await captain.Machine.Ask(treasure)).room!.score;
            // Without this, two scores of 0 would pass the comparison after the removal.
            Assert.NotEqual(0, score);
            foreach (Teams.PlayerRecord animal in animals) Assert.True((await captain.Ask(new Proto_KickMemberReq { member_id = animal.Id })).isok);
            Assert.Equal(score, (await captain.Machine.Ask(treasure)).room!.score);
        });
    }

    /// <summary>Performs an action as the captain of a team.</summary>
    async Task Lead(Func<ChannelPlayer, Task> work)
    {
        // Disposal runs backwards, so the captain disconnects before the server stops. The same
        // name has to lead to the same stored player in each call, since tests create a team in
        // one and edit it in the next.
        await using GameServer server = await GameServer.Start(folder);
        using var captain = new ChannelPlayer(server.RouterUrl, "captain");
        await captain.SignIn();
        await work(captain);
    }

    /// <summary>Lets a player join the first team of the animals.</summary>
    async Task<string> Join(bool asksForLives)
    {
        await using GameServer server = await GameServer.Start(folder);
        using var player = new ChannelPlayer(server.RouterUrl, "player");
        await player.SignIn();
        Assert.True((await player.Ask(new Proto_JoinTeamReq { team_id = Home })).isok);
        if (asksForLives) Assert.True((await player.Ask(new Proto_EnergyReq())).isok);
        return player.Id;
    }

    /// <summary>Runs the animals at times that a test chooses.</summary>
    async Task Live(Func<Func<DateTimeOffset, Action<Database>, Task>, Task> test, string team = Home)
    {
        await using var store = new Store(Path.Combine(folder, "players.db"));
        using var channels = new Channels(store);
        var animals = new SimulatedPlayers(channels, new Teams(channels));
        // The look runs in the same call of Do, after the visit, so it sees what the animals have
        // just done.
        await test((time, look) => channels.Do((db, post) =>
        {
            animals.Visit(db, post, team, time, chance);
            look(db);
        }));
    }
}
