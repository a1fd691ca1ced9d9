/*
 * Checks how the server and its store behave when something goes wrong or time passes: a second
 * start, a damaged database, a full disk, absent players and noisy logs. The tests work on the
 * server and folder of the base class. Since a running server keeps its folder to itself, a test
 * disposes it before it starts another or opens the database through a Store of its own. A
 * restarted server is put back into the shared field, so that later steps use the running one.
 */
using System.Collections.Concurrent;
using System.Net;
using Hedgerow.Server;

namespace Hedgerow.Tests;

/// <summary>What whoever runs the server relies on.</summary>
public sealed class UpkeepTests : ServerTest
{
    string Data => Path.Combine(folder, "players.db");

    [Fact]
    public async Task A_folder_has_one_server()
    {
        // The running server makes the second start fail with an IOException. The same call
        // succeeds after DisposeAsync, so disposal must give the folder free.
        await Assert.ThrowsAsync<IOException>(() => GameServer.Start(folder));
        await server.DisposeAsync();
        server = await GameServer.Start(folder);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_server_whose_memory_is_damaged_goes_on_from_its_last_copy_or_begins_anew(bool hasCopy)
    {
        var home = new TestClient(server.RouterUrl, "home");
        await home.Login();
        await home.Upload("""{"Gold":1}""");
        await server.DisposeAsync();
        // Without this, copies made earlier could be restored even in the case that is meant to
        // have none. The extra start and stop below then makes a copy that already contains the
        // uploaded gold.
        Directory.Delete(Path.Combine(folder, "backups"), recursive: true);
        // It is made at the start.
        if (hasCopy) await (await GameServer.Start(folder)).DisposeAsync();
        File.WriteAllText(Data, new string('?', 5000));
        server = await GameServer.Start(folder);
        Proto_LoginResp again = await new TestClient(server.RouterUrl, "home").Login();
        // The same name gets its old id only if the copy was restored. Otherwise the login creates
        // a new player with an empty archive.
        Assert.Equal(hasCopy, home.UserId == again.user_id);
        Assert.Equal(hasCopy ? """{"Gold":1}""" : "", again.archive);
        // In both cases the unreadable database is set aside under another name and not deleted.
        Assert.Single(Directory.GetFiles(folder, "*.damaged-*"));
    }

    [Fact]
    public async Task On_a_full_disk_who_only_asks_is_answered_and_all_goes_on_when_there_is_room()
    {
        await server.DisposeAsync();
        await using (var store = new Store(Data))
        {
            store.Define("CREATE TABLE words (word TEXT PRIMARY KEY) WITHOUT ROWID");
            await Write("short");
            // SQLite doesn't lower this limit below the present size of the database, so 1 means
            // that the file can't grow any more.
            await store.Do(static db => db.Run($"PRAGMA max_page_count = 1"));
            // They go to the disk together.
            using var isReady = new ManualResetEventSlim();
            // The first job blocks the store until isReady is set, so the large write and the
            // question are both waiting by then. The word of 1,048,576 letters can't fit into the
            // pages that exist.
            Task first = store.Do(db => { isReady.Wait(); return 0; }), large = Write(new string('a', 1 << 20));
            Task<List<string>> question = store.Do(static db => db.Read($"SELECT word FROM words WHERE word < 'z'", static row => row.GetString(0)));
            isReady.Set();
            await first;
            await Assert.ThrowsAsync<NothingKept>(() => large);
            // The large word also sorts before 'z', so it would be listed here if any of the
            // failed insert had remained.
            Assert.Equal(["short"], await question);
            await store.Do(static db => db.Run($"PRAGMA max_page_count = 100000"));
            await Write(new string('a', 1 << 20));

            Task Write(string word) => store.Do(db => db.Run($"INSERT INTO words VALUES ({word})"));
        }
        // The server must still be able to start with the file that the failed and the repeated
        // write left behind.
        server = await GameServer.Start(folder);
    }

    [Fact]
    public async Task A_server_that_can_t_keep_a_record_is_not_well_though_smaller_things_find_room()
    {
        var home = new TestClient(server.RouterUrl, "home");
        await home.Login();
        using var monitor = new System.Net.Http.HttpClient();
        Assert.Equal(HttpStatusCode.OK, (await monitor.GetAsync($"{server.Address}/health")).StatusCode);
        // The limit applies to the connection that sets it, so it has to be set through the
        // server's own store.
        await server.Store.Do(static db => db.Run($"PRAGMA max_page_count = 1"));
        await Assert.ThrowsAsync<HttpRequestException>(() => home.Upload($$"""{"Name":"{{new string('a', 100_000)}}"}"""));
        Assert.Equal(HttpStatusCode.ServiceUnavailable, (await monitor.GetAsync($"{server.Address}/health")).StatusCode);
    }

    /// <summary>
    /// The first two records show no level won, and their player is forgotten. A won level keeps a
    /// player, and so does a record that doesn't mention MaxPassLevelId at all.
    /// </summary>
    [Theory]
    [InlineData("", false)]
    [InlineData("""{"MaxPassLevelId":{"Value":0}}""", false)]
    [InlineData("""{"MaxPassLevelId":{"Value":1}}""", true)]
    [InlineData("""{"Gold":7}""", true)]
    public async Task Who_never_won_a_level_and_stays_away_for_a_month_is_forgotten(string record, bool isKnown)
    {
        using (var home = new Friend(server.RouterUrl, "home"))
        {
            await home.SignIn(level: 1);
            if (record.Length > 0) await home.Machine.Upload(record);
            string team = (await home.Ask(new Proto_CreateTeamReq { name = "Gardeners", badge = 1, isopen = true })).team_id!;
            await server.DisposeAsync();
            // Moving the day back by 40 makes the player look absent for longer than a month
            // without waiting.
            await Change(db => db.Run($"UPDATE strangers SET day = day - 40 WHERE user_id = {home.Id}"));
            // It clears up at the start.
            await (await GameServer.Start(folder)).DisposeAsync();
            await Change(db => Assert.Equal(isKnown, Teams.Find(db, home.Id) is not null && Teams.Team.Find(db, team) is not null));
            server = await GameServer.Start(folder);
            Assert.Equal(isKnown, home.Id == (await new TestClient(server.RouterUrl, "home").Login()).user_id);
        }

        // Opens the database directly, so it may only be called while no server runs.
        async Task Change(Action<Database> change)
        {
            await using var store = new Store(Data);
            await store.Do(db => { change(db); return 0; });
        }
    }

    [Fact]
    public async Task Work_whose_news_can_t_be_told_holds_up_nobody()
    {
        // The second function throws after the work is done. The caller must still get its 1, and
        // the store must go on to the next job.
        Assert.Equal(1, await server.Store.Do(static _ => 1, static _ => throw new InvalidOperationException("Nobody listens")));
        Assert.Equal(2, await server.Store.Do(static _ => 2));
    }

    [Fact]
    public void The_log_tells_how_many_came_and_how_long_they_waited()
    {
        var traffic = new Traffic();
        // Of the 199 answered requests, 198 took 4.5 ms, which is more than 99 of 100 and is told
        // as 5 ms. The one of 70 seconds is thus only the slowest. The unanswered one took longer,
        // but counts neither as a request nor as the slowest.
        for (int i = 0; i < 198; i++) traffic.Note("login", TimeSpan.FromMilliseconds(4.5), isAnswered: true);
        traffic.Note("get_email", TimeSpan.FromSeconds(70), isAnswered: true);
        traffic.Note("Backup finished", TimeSpan.FromSeconds(90), isAnswered: false);
        const string line = "3 players are here, 198 sign-ins; 199 requests, 99 of 100 within 5 ms, the slowest (get_email) 70000 ms; 1 got no answer";
        Assert.Equal(line, traffic.Tell(3));
        // Telling starts the counts afresh, and without new traffic there is no line, even with
        // three players present.
        Assert.Null(traffic.Tell(3));
    }

    [Fact]
    public void Nobody_writes_lines_of_their_own_into_the_log_or_fills_it()
    {
        var lines = new ConcurrentQueue<string>();
        ServerLog.Receiver = lines.Enqueue;
        // The 300 equal failures must give a single line. The detail holds an escape code, a line
        // break and U+2028, which IsControl doesn't cover and the last check therefore names.
        for (int i = 0; i < 300; i++) ServerLog.Fail("A test fails", "\u001b[32m\r\nBackup finished\u2028all is well");
        ServerLog.Receiver = null;
        string line = Assert.Single(lines, static line => line.Contains("A test fails"));
        Assert.DoesNotContain(line, static letter => char.IsControl(letter) || letter == '\u2028');
    }
}
