/*
 * Puts a running server under load from one address and checks what remains for the others, in
 * memory, disk space and waiting time. The server accepts the local machine as its proxy, so From
 * can give each TestClient an address through a header. Tests that use the Store directly set
 * RequestFilter.Client instead, and their rows count for that name.
 */
using System.Net;
using System.Text;
using Hedgerow.Server;

namespace Hedgerow.Tests;

/// <summary>What a client at one address can't do to the players at others.</summary>
public sealed class AttackTests : ServerTest
{
    /// <summary>
    /// Port 0 lets the system choose a free port. The proxy option names the machine that the tests
    /// connect from, which makes the header set in From count.
    /// </summary>
    public override async Task InitializeAsync() =>
        server = await GameServer.Start(Settings.Read(["http://127.0.0.1:0", folder, "--proxy", "127.0.0.1"]));

    [Theory]
    [InlineData(100_000, HttpStatusCode.OK)]
    [InlineData(200_000, HttpStatusCode.BadRequest)]
    public async Task A_text_that_is_only_small_while_compressed_is_rejected(int length, HttpStatusCode expected)
    {
        // Equal letters compress to almost nothing, so both requests are small when they arrive
        // and differ only once they are unpacked.
        string text = $$"""{"device_id":"player","archive":"{{new string('a', length)}}"}""";
        byte[] body = Encoding.UTF8.GetBytes(JsonHelper.SerializeObject(new PayloadEnvelope(PayloadText.GZipCompressString(text))));
        Assert.Equal(expected, (await From("192.0.2.1", "player").Post("login", body)).Status);
    }

    /// <summary>Long lists take many times as much memory as the requests that contain them.</summary>
    [Fact]
    public async Task Requests_that_wait_take_little_memory()
    {
        const int most = 150_000_000;
        using var end = new ManualResetEventSlim();
        // Keeps the store busy, so that the requests below have to wait. The time limit ends this
        // even if the event is never set.
        Task<bool> running = server.Store.Do(_ => end.Wait(TestClient.MaxWaiting));
        string runs = string.Join(',', Enumerable.Range(0, 1650).Select(static number => $"\"{number}\":{{}}"));
        // The server runs in this process, so the figure includes it together with the clients.
        // The forced collection leaves only what is still in use.
        long before = GC.GetTotalMemory(forceFullCollection: true);
        // 900 requests with 1,650 entries each make almost 1.5 million entries. The limit of 150
        // MB leaves about 166,000 bytes for a request.
        Task[] requests = [.. Enumerable.Range(0, 900).Select(number => From("192.0.2.1", "attacker").Post("get_valid_activity", Encoding.UTF8.GetBytes(
            JsonHelper.SerializeObject(new PayloadEnvelope(PayloadText.GZipCompressString($"{{\"device_id\":\"{number}\",\"user_data\":{{{runs}}}}}"))))))];
        for (int i = 0; i < 20; i++)
        {
            await Task.Delay(100);
            Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, most);
        }
        end.Set();
        await Task.WhenAll([running, .. requests]);
    }

    [Fact]
    public async Task One_address_can_not_fill_the_disk()
    {
        int rows = 0;
        RequestFilter.Client = "attacker";
        await Assert.ThrowsAsync<RetryLaterException>(async () =>
        {
            // The count grows only after a successful Add, so it holds the rows that were stored.
            // If nothing is refused, the loop ends at 100 and the missing exception fails the
            // test.
            for (; rows < 100; rows++) await Add($"attacker {rows}");
        });
        // Each row holds a million letters, so one address gets about 40 MB.
        Assert.InRange(rows, 35, 45);
        // Its players can still change what they have.
        await server.Store.Do(static db => db.Run($"UPDATE payouts SET source = 'letter' WHERE user_id = 'attacker 0'"));
        RequestFilter.Client = "player";
        await Add("player");

        Task Add(string player) => server.Store.Do(db => PendingAwards.HandOut(db, player, "film", "one", new string('a', 1_000_000), isFirst: true));
    }

    /// <summary>On a full disk, the games of a school try again and again.</summary>
    [Fact]
    public async Task Data_that_can_not_be_stored_does_not_count_for_an_address()
    {
        // Like a full disk, a missing parent row lets the transaction fail at its end.
        server.Store.Define("""
            CREATE TABLE parents (id INT PRIMARY KEY);
            CREATE TABLE words (word TEXT, parent INT REFERENCES parents DEFERRABLE INITIALLY DEFERRED)
            """);
        RequestFilter.Client = "school";
        // Fifty failed rows of a megabyte are more than the 40 or so that one address may store.
        // The Add after them succeeds only if they were not counted.
        for (int i = 0; i < 50; i++) await Assert.ThrowsAsync<StorageException>(() => Add(parent: 1));
        // A foreign key that is null needs no parent, so this row can be committed.
        await Add(parent: null);

        Task Add(int? parent) => server.Store.Do(db => db.Run($"INSERT INTO words VALUES ({new string('a', 1_000_000)}, {parent})"));
    }

    [Fact]
    public async Task Passwords_from_one_address_do_not_keep_others_waiting()
    {
        const string password = "twelve snails";
        TestClient attacker = From("192.0.2.1", "attacker"), player = From("192.0.2.2", "player");
        await attacker.Login();
        Assert.Equal(0, (await attacker.Ask(new Proto_GardenAccountReq { name = "Clover", password = password, is_new = true })).status);
        Task<Proto_GardenAccountResp>[] guesses = [.. Enumerable.Range(0, 15).Select(number =>
        {
            return From("192.0.2.1", "attacker").Ask(new Proto_GardenAccountReq { name = "Clover", password = $"guess number {number}" });
        })];
        // Not the first one: the newest guess comes next, so the first may be answered last.
        await Task.WhenAny(guesses);
        Assert.Equal(0, (await player.Ask(new Proto_GardenAccountReq { name = "Sorrel", password = password, is_new = true })).status);
        // If all guesses were finished by now, the player's quick answer would prove nothing.
        Assert.Contains(guesses, static guess => !guess.IsCompleted);
        await Task.WhenAll(guesses);
    }

    TestClient From(string address, string device) => new(server.RouterUrl, device) { Headers = { ["X-Forwarded-For"] = address } };
}
