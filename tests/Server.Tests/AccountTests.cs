/*
 * Checks on a running server how accounts and uploaded records are kept: across restarts, against
 * other players, and against invalid, late or oversized requests. The tests talk to it through
 * TestClients, which stand for machines and log in with a device name. A later login returns the
 * stored archive, so it shows what an upload has left behind. The server and its folder come from
 * ServerTest, and a test that stops the server starts a new one in the same folder.
 */
using System.Net;
using System.Text;
using Hedgerow.Server;

namespace Hedgerow.Tests;

public sealed class AccountTests : ServerTest
{
    [Fact]
    public async Task A_machine_is_recognised_again_even_after_a_server_restart()
    {
        TestClient home = Machine("home");
        Proto_LoginResp first = await home.Login();
        Assert.Equal((0, "", "home"), (first.status, first.archive, first.openudid));
        Assert.Equal(0, await home.Upload("""{"Gold":{"Value":7}}"""));
        // The season is taken from the server's own list, so the request names one that is on
        // offer whenever the test runs.
        int season = (await home.Ask(new Proto_ActivityListReq())).valid_list.OfType<Activity_BattlePass>().Single().cycling;
        Assert.True((await home.Ask(new Proto_BattlePassActivityReq
        {
            user_data = new() { cycling = season }, player_data = new() { is_pass = true },
        })).is_pass);

        await server.DisposeAsync();
        server = await GameServer.Start(folder);
        // This is a new client that knows nothing of the first one. Only its device name leads it
        // back to the account.
        Proto_LoginResp again = await Machine("home").Login();
        Assert.Equal((first.user_id, 2), (again.user_id, again.user_tag));
        Assert.Contains("\"Gold\":{\"Value\":7}", again.archive);
        Assert.NotEqual(first.user_id, (await Machine("elsewhere").Login()).user_id);
    }

    [Fact]
    public async Task Data_in_the_tables_of_an_earlier_version_is_kept()
    {
        Proto_LoginResp first = await Machine("home").Login();
        await server.DisposeAsync();
        // The server is stopped before this opens the database, and the block closes the store
        // again before the next server starts.
        await using (var store = new Store(Path.Combine(folder, "players.db")))
        {
            store.Define("""
                CREATE TABLE IF NOT EXISTS accounts (user_id TEXT PRIMARY KEY, device TEXT NOT NULL, forgotten INT) WITHOUT ROWID;
                CREATE TABLE IF NOT EXISTS season_passes (user_id TEXT, run INT, PRIMARY KEY (user_id, run)) WITHOUT ROWID
                """);
        }
        server = await GameServer.Start(folder);
        Proto_LoginResp again = await Machine("home").Login();
        // Nothing was uploaded, so the archive is empty. What has to survive is the user_id.
        Assert.Equal((0, first.user_id, ""), (again.status, again.user_id, again.archive));
    }

    [Fact]
    public async Task A_player_can_not_change_the_data_of_another()
    {
        TestClient owner = Machine("owner"), thief = Machine("thief");
        await owner.Login();
        await owner.Upload("""{"Gold":1}""");
        await thief.Login();
        // The thief tries two ways: here it names the owner's account in a request of its own, and
        // below it uses the owner's id as if it were its own.
        Assert.Equal(RefusedException.NotAllowed, (await thief.Ask(new Proto_ResolveConflictReq { select_user_id = owner.UserId })).status);
        thief.UserId = owner.UserId;
        Assert.Equal(RefusedException.NotAllowed, await thief.Upload("""{"Gold":0}"""));
        Assert.Equal(RefusedException.NotAllowed, (await thief.Ask(new Proto_AwardSyncReq())).status);
        Assert.Equal("""{"Gold":1}""", (await owner.Login()).archive);
    }

    [Theory]
    [InlineData("")]
    [InlineData("[]")]
    [InlineData("{")]
    [InlineData("{}{}")]
    [InlineData("'; DROP TABLE accounts; --")]
    public async Task An_invalid_record_is_rejected_and_the_old_one_is_kept(string archive)
    {
        TestClient home = Machine("home");
        await home.Login();
        await home.Upload("""{"Gold":1}""");
        Assert.Equal(RefusedException.Nonsense, await home.Upload(archive));
        // This is valid JSON, so only its length can be the reason. The letters alone reach
        // MaxSize, and the 20 characters around them go beyond it.
        Assert.Equal(RefusedException.Nonsense, await home.Upload($$"""{"Gold":2,"Text":"{{new string('a', Proto_UploadArchiveReq.MaxSize)}}"}"""));
        Assert.Equal("""{"Gold":1}""", (await home.Login()).archive);
    }

    [Fact]
    public async Task An_upload_that_comes_late_does_not_replace_a_newer_one()
    {
        TestClient home = Machine("home");
        await home.Login();
        await Upload("first", 2);
        string newer = (await home.Login()).archive!;
        // The same run with fewer uploads is older than the stored record, although it arrives
        // later.
        await Upload("first", 1);
        Assert.Equal(newer, (await home.Login()).archive);
        // A further run makes the record newer, even though the count of the first run is still 2.
        await Upload("first", 2, """,{"Id":"second","Uploads":1}""");
        string newest = (await home.Login()).archive!;
        Assert.NotEqual(newer, newest);
        // This lacks the second run, so it is older than the stored record and must not replace
        // it.
        await Upload("first", 2);
        Assert.Equal(newest, (await home.Login()).archive);

        // Late uploads are answered with 0 as well, so only the next login shows whether a record
        // was stored.
        async Task Upload(string run, int number, string later = "") =>
            Assert.Equal(0, await home.Upload($$"""{"Runs":[{"Id":"earlier"},{"Id":"{{run}}","Uploads":{{number}}}{{later}}]}"""));
    }

    [Fact]
    public async Task Arbitrary_bytes_are_rejected_and_the_server_continues()
    {
        // The fixed seed repeats the same changes in each run, so a failure can be reproduced.
        var chance = new Random(1);
        TestClient home = Machine("home");
        await home.Login();
        byte[] good =
            Encoding.UTF8.GetBytes(JsonHelper.SerializeObject(new PayloadEnvelope(PayloadText.GZipCompressString("""{"device_id":"home","archive":"{}"}"""))));
        for (int i = 0; i < 300; i++)
        {
            byte[] bytes = [.. good];
            // Changes one to five bytes, as Next excludes its upper bound. Each third request is
            // also cut off at a random place, possibly down to nothing.
            for (int change = chance.Next(1, 6); change > 0; change--) bytes[chance.Next(bytes.Length)] = (byte)chance.Next(256);
            (HttpStatusCode status, _) = await home.Post("upload_archive", i % 3 == 0 ? bytes[..chance.Next(bytes.Length)] : bytes);
            // OK is possible because a change may leave the request readable, and 300 requests in
            // a row may reach a limit. A server error is what must not occur.
            Assert.True(status is HttpStatusCode.BadRequest or HttpStatusCode.OK or HttpStatusCode.TooManyRequests, $"{status}");
        }
        Assert.Equal(HttpStatusCode.NotFound, (await home.Post("nothing", good)).Status);
        Assert.Equal(HttpStatusCode.RequestEntityTooLarge, (await home.Post("upload_archive", new byte[2 << 20])).Status);
        Assert.Equal(0, (await Machine("another").Login()).status);
    }

    [Theory]
    [InlineData("login")]
    [InlineData("get_server_timestamp")]
    public async Task A_small_request_that_would_fill_the_memory_is_rejected(string request)
    {
        // Repeated text compresses very well, but each of the 100,000 parts becomes a list of its
        // own once it is parsed.
        string text =
            PayloadText.GZipCompressString($$"""{"device_id":"home","archive":"{}","more":[null{{string.Concat(Enumerable.Repeat(",[1]", 100_000))}}]}""");
        byte[] body = Encoding.UTF8.GetBytes(JsonHelper.SerializeObject(new PayloadEnvelope(text)));
        Assert.Equal(HttpStatusCode.BadRequest, (await Machine("home").Post(request, body)).Status);
    }

    /// <summary>
    /// Reads the address at each call, so a client made after a restart reaches the new server.
    /// </summary>
    TestClient Machine(string device) => new(server.RouterUrl, device);
}
