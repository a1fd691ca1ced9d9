/*
 * Checks what happens to a server's data when things go wrong or time passes: damage, a full disk,
 * a wrong clock, and the deletion of old records. Many tests dispose the server, change its folder
 * and start another one there; the server must be disposed first, since it does not share its
 * folder. The new server is put into the inherited field, which the helpers use as well. Cleaning
 * up runs in the background and ends with a backup, so CleanUp waits for a backup file to know
 * that the deletion is done. Restart builds on this and makes the server believe that its last day
 * was some days ago.
 */
using System.Collections.Concurrent;
using System.Net;
using Hedgerow.Server;

namespace Hedgerow.Tests;

/// <summary>What operators of a server rely on.</summary>
public sealed class MaintenanceTests : ServerTest
{
    string Data => Path.Combine(folder, "players.db");

    [Fact]
    public async Task Only_one_server_can_use_a_folder()
    {
        // The second start must fail while the first server runs, and succeed once that one has
        // released the folder.
        await Assert.ThrowsAsync<IOException>(() => GameServer.Start(folder));
        await server.DisposeAsync();
        server = await GameServer.Start(folder);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_server_with_a_damaged_database_continues_from_its_last_backup_or_starts_empty(bool hasCopy)
    {
        var home = new TestClient(server.RouterUrl, "home");
        await home.Login();
        await home.Upload("""{"Gold":1}""");
        await server.DisposeAsync();
        // A backup from the first start may lack the upload. With the folder gone, the next start
        // writes one that contains it, and without that start there is none.
        Directory.Delete(Path.Combine(folder, "backups"), recursive: true);
        // The server makes a backup when it starts.
        if (hasCopy) await (await GameServer.Start(folder)).DisposeAsync();
        File.WriteAllText(Data, new string('?', 5000));
        server = await GameServer.Start(folder);
        Proto_LoginResp again = await new TestClient(server.RouterUrl, "home").Login();
        Assert.Equal(hasCopy, home.UserId == again.user_id);
        Assert.Equal(hasCopy ? """{"Gold":1}""" : "", again.archive);
        // The damaged file is not thrown away but kept under another name.
        Assert.Single(Directory.GetFiles(folder, "*.damaged-*"));
    }

    [Fact]
    public async Task A_server_works_without_its_leaderboards_if_they_are_damaged()
    {
        using (var home = new ChannelPlayer(server.RouterUrl, "home")) await home.SignIn();
        // SQLite numbers its pages from 1, so page 3 starts at byte 2 * 4096 = 8192. Zeros over
        // the root page make this one table unreadable and leave the rest of the file alone. This
        // relies on pages of 4096 bytes.
        int page = await server.Store.Do(static db =>
            db.ReadNumber($"SELECT rootpage FROM sqlite_master WHERE name = 'origins'"));
        await server.DisposeAsync();
        using (FileStream data = File.OpenWrite(Data))
        {
            data.Position = (page - 1) * 4096;
            data.Write(new byte[4096]);
        }
        server = await GameServer.Start(folder);
        using var again = new ChannelPlayer(server.RouterUrl, "home");
        await again.SignIn();
        Assert.True((await again.Ask(new Proto_UserRankReq())).isok);
        Assert.True((await again.Ask(new Proto_TeamRankReq())).isok);
    }

    [Fact]
    public async Task With_a_full_disk_read_requests_still_work_and_writing_continues_once_there_is_room()
    {
        await server.DisposeAsync();
        await using (var store = new Store(Data))
        {
            store.Define("CREATE TABLE words (word TEXT PRIMARY KEY) WITHOUT ROWID");
            await Write("short");
            // SQLite does not set this limit below the current size, so the file keeps its data
            // but can't grow: this imitates a full disk.
            await store.Do(static db => db.Run($"PRAGMA max_page_count = 1"));
            // The following jobs go to the disk in one transaction.
            using var isReady = new ManualResetEventSlim();
            // The first job holds up the store until the others are queued, so that they share its
            // transaction. The large write must then fail alone, without taking the other two with
            // it.
            Task first = store.Do(db => { isReady.Wait(); return 0; }), large = Write(new string('a', 1 << 20));
            Task<List<string>> question = store.Do(static db => db.Read($"SELECT word FROM words WHERE word < 'z'", static row => row.GetString(0)));
            isReady.Set();
            await first;
            await Assert.ThrowsAsync<StorageException>(() => large);
            // The large word consists of the letter a and would sort before 'z', so it would
            // appear here if the failed write had left anything behind.
            Assert.Equal(["short"], await question);
            await store.Do(static db => db.Run($"PRAGMA max_page_count = 100000"));
            await Write(new string('a', 1 << 20));

            // Values in braces reach the database as parameters, which is why no quotes stand
            // around them.
            Task Write(string word) => store.Do(db => db.Run($"INSERT INTO words VALUES ({word})"));
        }
        server = await GameServer.Start(folder);
    }

    [Fact]
    public async Task A_server_that_can_not_store_a_record_is_unhealthy_even_if_smaller_writes_succeed()
    {
        var home = new TestClient(server.RouterUrl, "home");
        await home.Login();
        using var monitor = new System.Net.Http.HttpClient();
        Assert.Equal(HttpStatusCode.OK, (await monitor.GetAsync($"{server.Address}/health")).StatusCode);
        await server.Store.Do(static db => db.Run($"PRAGMA max_page_count = 1"));
        // A record of 60,000 letters needs new pages, while a small write may still fit into a
        // page that has room. A health check that only tried a small write would therefore miss
        // the failure.
        await Assert.ThrowsAsync<HttpRequestException>(() => home.Upload($$"""{"Name":"{{new string('a', 60_000)}}"}"""));
        Assert.Equal(HttpStatusCode.ServiceUnavailable, (await monitor.GetAsync($"{server.Address}/health")).StatusCode);
    }

    [Fact]
    public async Task Requests_are_refused_while_no_transaction_can_start()
    {
        // With query_only SQLite refuses to write on this connection. Even a job that touches no
        // table must then fail, and the time limit turns endless waiting into a failed test.
        await server.Store.Do(static db => db.Run($"PRAGMA query_only = 1"));
        await Assert.ThrowsAsync<StorageException>(() => server.Store.Do(static _ => 1).WaitAsync(TestClient.MaxWaiting));
    }

    [Fact]
    public async Task Only_the_owner_can_read_a_backup()
    {
        // Windows has no Unix file modes, and asking for one there throws an exception.
        if (OperatingSystem.IsWindows()) return;
        string copy = await CleanUp() ?? "";
        Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(copy));
    }

    [Fact]
    public async Task Backups_that_were_made_while_the_clock_was_ahead_do_not_replace_newer_ones()
    {
        await server.DisposeAsync();
        string copies = Path.Combine(folder, "backups");
        foreach (string old in Directory.GetFiles(copies)) File.Delete(old);
        // Three backups from the future fill all the places. If the server went by the dates in
        // the names alone, it would take its new backup for the oldest and delete it.
        for (int day = 1; day <= 3; day++) File.WriteAllText(Path.Combine(copies, $"players-2999-01-0{day}.db"), "");
        server = await GameServer.Start(folder);
        // The oldest backup is deleted after the new one has been written.
        await TestClient.Until(() => Task.FromResult(Directory.GetFiles(copies)),
            static files => files.Length == 3 && Array.Exists(files, static file => !file.Contains("2999")));
        Assert.DoesNotContain("2999", Maintenance.NewestCopy(folder));
    }

    /// <summary>
    /// A player counts as known through a won level, through an account, or through a record that
    /// does not mention MaxPassLevelId at all, such as the one with coins. No record, or a level of
    /// 0, does not suffice.
    /// </summary>
    [Theory]
    [InlineData("", false)]
    [InlineData("""{"MaxPassLevelId":{"Value":0}}""", false)]
    [InlineData("""{"MaxPassLevelId":{"Value":1}}""", true)]
    [InlineData("""{"Gold":7}""", true)]
    [InlineData("", true, true)]
    public async Task Players_without_a_won_level_or_an_account_are_deleted_after_a_month(string record, bool isKnown, bool hasAccount = false)
    {
        using (var home = new ChannelPlayer(server.RouterUrl, "home"))
        {
            await home.SignIn(level: 1);
            if (record.Length > 0) await home.Machine.Upload(record);
            if (hasAccount) await home.Machine.Ask(new Proto_GardenAccountReq { name = "Clover", password = "twelve snails", is_new = true });
            string team = (await home.Ask(new Proto_CreateTeamReq { name = "Gardeners", badge = 1, isopen = true })).team_id!;
            // The player is made 40 days old, which is past the month; the restart then runs the
            // deletion.
            await server.Store.Do(db => db.Run($"UPDATE strangers SET day = day - 40 WHERE user_id = {home.Id}"));
            await Restart(daysLater: 1);
            Assert.Equal(isKnown, await server.Store.Do(db => Teams.Find(db, home.Id) is not null && Teams.Team.Find(db, team) is not null));
            // A deleted player's machine gets a new id at its next login.
            Assert.Equal(isKnown, home.Id == (await new TestClient(server.RouterUrl, "home").Login()).user_id);
        }
    }

    [Fact]
    public async Task A_clock_that_is_ahead_for_a_moment_deletes_no_points_of_running_events()
    {
        int run = new Calendar().OldestRun(EActivityType.Medal, Clock.Now.AddDays(-40));
        await server.Store.Do(db => db.Run($"INSERT INTO cup_players VALUES ({run}, 'player', 1, 5)"));
        // After a gap of 40 days the row must stay, because the clock may be wrong. After the next
        // restart, with a gap of one day, it is deleted. The order matters, as both rounds use the
        // same row.
        foreach ((int days, int players) in ((int, int)[])[(40, 1), (1, 0)])
        {
            await Restart(days);
            Assert.Equal(players, (await server.Store.Do(db =>
                db.Read($"SELECT medals FROM cup_players WHERE run = {run} AND user_id = 'player'", static _ => 0))).Count);
        }
    }

    [Fact]
    public Task Outdated_data_is_deleted_in_parts_so_that_players_do_not_wait() => server.Store.Do(db =>
    {
        // Six tables get 3000 rows each and strangers gets one, 18,001 in all. The clean-ups
        // report 15,001, so 3000 of these rows are not in their count. LIMIT -1 means no limit in
        // SQLite.
        db.Run($"CREATE TEMP TABLE numbers AS WITH n (i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n LIMIT 3000) SELECT i FROM n");
        db.Run($"INSERT INTO day_gifts SELECT i, 1, 'card', 1 FROM numbers LIMIT -1");
        db.Run($"INSERT INTO letters SELECT i, 'player', 1, '', '', '', '', 1, 1 FROM numbers LIMIT -1");
        db.Run($"INSERT INTO cup_players SELECT 1, i, i, 1 FROM numbers LIMIT -1");
        db.Run($"INSERT INTO team_boxes SELECT i, 'team', i, 'season', 'name', 1, 1, '' FROM numbers LIMIT -1");
        db.Run($"INSERT INTO team_box_claims SELECT i, 'player' FROM numbers LIMIT -1");
        db.Run($"INSERT INTO strangers VALUES ('stranger', 0)");
        db.Run($"INSERT INTO treasure_points SELECT 1000000, i, 'stranger', 1, 0, 0 FROM numbers LIMIT -1");
        int deleted = 0;
        // Each clean-up is called until it deletes nothing more, and one call may delete at most
        // 1000 rows, so 3000 rows take three calls or more.
        foreach (Func<Database, DateTimeOffset, int> cleanUp in server.Store.CleanUps)
            for (int part; (part = cleanUp(db, Clock.Now)) > 0; deleted += part) Assert.InRange(part, 1, 1000);
        Assert.Equal(15_001, deleted);
        return deleted;
    });

    [Fact]
    public async Task A_failing_notification_does_not_block_the_store()
    {
        // The second function runs after the job. Its exception must neither replace the result
        // nor stop the jobs that follow.
        Assert.Equal(1, await server.Store.Do(static _ => 1, static _ => throw new InvalidOperationException("Nobody listens")));
        Assert.Equal(2, await server.Store.Do(static _ => 2));
    }

    [Fact]
    public void The_log_contains_the_number_of_players_and_their_waiting_times()
    {
        var statistics = new RequestStatistics();
        // Of the 199 answered requests, 198 took 4.5 ms, which is more than 99 %, and the line
        // rounds this up to 5 ms. The unanswered one took longest, but counts neither as a request
        // nor as the slowest.
        for (int i = 0; i < 198; i++) statistics.Note("login", TimeSpan.FromMilliseconds(4.5), isAnswered: true);
        statistics.Note("get_email", TimeSpan.FromSeconds(70), isAnswered: true);
        statistics.Note("Backup finished", TimeSpan.FromSeconds(90), isAnswered: false);
        const string line = "3 players online, 198 sign-ins; 199 requests, 99 % within 5 ms, slowest (get_email) 70000 ms; 1 not answered";
        Assert.Equal(line, statistics.Summarise(3));
        // Summarising starts a new period, and one without requests gives no line.
        Assert.Null(statistics.Summarise(3));
    }

    [Fact]
    public void Clients_can_neither_forge_log_lines_nor_flood_the_log()
    {
        var lines = new ConcurrentQueue<string>();
        ServerLog.Receiver = lines.Enqueue;
        for (int i = 0; i < 300; i++) ServerLog.Fail("A test fails", "\u001b[32m\r\nBackup finished\u2028all is well");
        // The receiver is shared by everything that logs, so it is removed before an assertion can
        // fail. For the same reason the lines are searched for this test's own text.
        ServerLog.Receiver = null;
        string line = Assert.Single(lines, static line => line.Contains("A test fails"));
        Assert.DoesNotContain(line, static letter => char.IsControl(letter) || letter == '\u2028');
    }

    /// <summary>Restarts the server as if some days had passed, and waits until it has deleted outdated data.</summary>
    async Task Restart(int daysLater)
    {
        // The running server must finish its own clean-up first, or it could interfere with the
        // changes below.
        await CleanUp();
        await server.Store.Do(db =>
        {
            // The clock itself does not move. Instead the server's latest recorded day is set
            // back: with daysLater 1 it last ran yesterday.
            db.Run($"DELETE FROM server_days WHERE day <= {Clock.Today}");
            return db.Run($"INSERT INTO server_days VALUES ({Clock.Today - daysLater})");
        });
        await server.DisposeAsync();
        // Without this, the last CleanUp would find the old backup and return before the new
        // server has deleted anything.
        Directory.Delete(Path.Combine(folder, "backups"), recursive: true);
        server = await GameServer.Start(folder);
        await CleanUp();
    }

    /// <summary>Waits until the server has deleted outdated data. It makes a backup afterwards.</summary>
    Task<string?> CleanUp() => TestClient.Until(() => Task.FromResult(Maintenance.NewestCopy(folder)), static copy => copy is not null);
}
