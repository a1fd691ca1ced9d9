using System.Diagnostics;
using System.IO.Pipelines;
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Text;
using Hedgerow.Server;

namespace Hedgerow.Tests;

/// <summary>What a client at one address can't do to the players at others.</summary>
public sealed class AttackTests : ServerTest
{
    public override async Task InitializeAsync() =>
        server = await GameServer.Start(Settings.Read(["http://127.0.0.1:0", folder, "--proxy", "127.0.0.1"]));

    /// <summary>This is true for everything that clients send, however expensive it is: requests, messages, pings, invalid data and handshakes.</summary>
    [Fact]
    public async Task What_one_address_sends_only_waits_for_its_own_turn()
    {
        using var end = new ManualResetEventSlim();
        Task busy = TakeAllTurns(server.Quotas["192.0.2.1"].NextTurn, end);
        Task attacker = From("192.0.2.1", "attacker").Login();
        for (int i = 0; i < 5; i++) await From("192.0.2.2", $"player {i}").Login();
        Assert.False(attacker.IsCompleted);
        end.Set();
        await Task.WhenAll(busy, attacker);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Only_processor_time_delays_the_next_turn(bool isWorking)
    {
        // On other systems, the elapsed time counts.
        if (!isWorking && !OperatingSystem.IsLinux()) return;
        var turns = new Turns();
        // Recovers in 0.4 s, however many processors there are.
        TimeSpan time = TimeSpan.FromSeconds(0.1) * Environment.ProcessorCount;
        await Task.Run(async () =>
        {
            await turns.Next();
            TimeSpan start = ProcessorTime.Used;
            if (!isWorking) Thread.Sleep(time);
            else while (ProcessorTime.Used - start < time) Thread.SpinWait(1000);
        });
        await Task.Delay(100);
        Assert.Equal(isWorking, turns.IsInUse);
    }

    /// <summary>The request filter never sees this.</summary>
    [Fact]
    public async Task Invalid_data_waits_for_the_turn_of_its_address()
    {
        await using GameServer direct = await GameServer.Start(Path.Combine(folder, "direct"));
        using var client = new TcpClient("127.0.0.1", new Uri(direct.RouterUrl).Port);
        using var end = new ManualResetEventSlim();
        Task busy = TakeAllTurns(direct.Quotas["127.0.0.1"].NextTurn, end);
        await client.Client.SendAsync("nonsense\r\n\r\n"u8.ToArray());
        Assert.False(client.Client.Poll(TimeSpan.FromSeconds(1), SelectMode.SelectRead));
        end.Set();
        Assert.True(client.Client.Poll(TestClient.MaxWaiting, SelectMode.SelectRead));
        await busy;
    }

    /// <summary>Otherwise, everybody would wait if thousands of them read at the same moment.</summary>
    [Fact]
    public async Task Replies_to_slow_clients_continue_in_their_turns()
    {
        var connection = new Pipe(new(pauseWriterThreshold: 1, resumeWriterThreshold: 1));
        var quota = new AddressQuota("192.0.2.1");
        Task sending = new TurnStream(connection.Writer.AsStream(), quota).WriteAsync(new byte[1]).AsTask();
        using var end = new ManualResetEventSlim();
        Task busy = TakeAllTurns(quota.NextTurn, end);
        connection.Reader.AdvanceTo((await connection.Reader.ReadAsync()).Buffer.End);
        await Task.Delay(100);
        Assert.False(sending.IsCompleted);
        end.Set();
        await Task.WhenAll(busy, sending);
    }

    /// <summary>The system reports each packet, however many bytes it contains, and that doesn't wait for the turn of its address.</summary>
    [Fact]
    public async Task Clients_that_send_too_many_packets_are_disconnected()
    {
        await using GameServer direct = await GameServer.Start(Path.Combine(folder, "direct"));
        using var client = new TcpClient("127.0.0.1", new Uri(direct.RouterUrl).Port);
        AddressQuota quota = direct.Quotas["127.0.0.1"];
        // This is more than the limit, because some are allowed again each second.
        Assert.False(quota.UsePackets(75_000));
        await client.Client.SendAsync("GET"u8.ToArray());
        Assert.Equal(0, await client.Client.ReceiveAsync(new byte[1]).WaitAsync(TestClient.MaxWaiting));
    }

    [Fact]
    public async Task Packets_also_count_while_nothing_is_read()
    {
        // Other systems don't count them.
        if (!OperatingSystem.IsLinux()) return;
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        using var client = new TcpClient { NoDelay = true };
        await client.ConnectAsync((IPEndPoint)listener.LocalEndpoint);
        using Socket receiver = await listener.AcceptSocketAsync();
        for (int i = 0; i < 5; i++) client.Client.Send("GET"u8);
        while (receiver.Available < 15) await Task.Delay(1);
        Assert.Equal(5, ReceivedPackets.Of(receiver));
    }

    /// <summary>With encryption, each new connection costs more than many requests.
    /// If they waited behind costly requests, no limit would count them.</summary>
    [Fact]
    public async Task New_connections_of_one_address_are_limited()
    {
        // Other systems only have one loopback address.
        if (!OperatingSystem.IsLinux()) return;
        using var end = new ManualResetEventSlim();
        Task busy = TakeAllTurns(server.Quotas["127.0.0.2"].NextTurn, end);
        var opened = new List<Socket>();
        try
        {
            opened.AddRange(await Task.WhenAll(Enumerable.Range(0, 4000).Select(_ => Open("127.0.0.2"))));
            // The oldest ones are also closed if there are too many at the same time.
            await TestClient.Until(() => Task.FromResult(opened.TakeLast(1000).Any(IsClosed)), static isLimited => isLimited);
            // A school with a thousand players needs two thousand at once.
            Assert.InRange(opened.Count(static socket => !IsClosed(socket)), 2000, 4000);
            opened.Add(await Open("127.0.0.3"));
            Assert.Equal(0, (await new TestClient(server.RouterUrl, "player").Login()).status);
            Assert.Equal((false, false), (IsClosed(opened[^1]), busy.IsCompleted));
        }
        finally
        {
            end.Set();
            await busy;
            opened.ForEach(static socket => socket.Dispose());
        }

        static bool IsClosed(Socket socket) => socket.Poll(TimeSpan.Zero, SelectMode.SelectRead);

        async Task<Socket> Open(string address)
        {
            var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
            socket.Bind(new IPEndPoint(IPAddress.Parse(address), 0));
            try
            {
                await socket.ConnectAsync(IPAddress.Loopback, new Uri(server.Address).Port);
            }
            catch (SocketException error) when (error.SocketErrorCode == SocketError.ConnectionReset)
            {
                // It was closed so early that it counts as a failure.
            }
            return socket;
        }
    }

    /// <summary>The server would read the chunks outside the turns of the client.</summary>
    [Fact]
    public async Task Requests_in_chunks_are_not_read()
    {
        using var http = new System.Net.Http.HttpClient();
        using var request = new System.Net.Http.HttpRequestMessage(System.Net.Http.HttpMethod.Post, server.RouterUrl)
        {
            Content = new System.Net.Http.StringContent("{}", new System.Net.Http.Headers.MediaTypeHeaderValue("application/json")),
            Headers = { TransferEncodingChunked = true },
        };
        await Assert.ThrowsAsync<System.Net.Http.HttpRequestException>(() => http.SendAsync(request));
    }

    /// <summary>Otherwise, no limit would count them.</summary>
    [Fact]
    public async Task Urgent_bytes_are_received_like_others()
    {
        using var client = new TcpClient("127.0.0.1", new Uri(server.RouterUrl).Port);
        await client.Client.SendAsync("GET / HTTP/1.1\r\nHost: a\r\n\r"u8.ToArray());
        client.Client.Send("\n"u8, SocketFlags.OutOfBand);
        using var reply = new StreamReader(client.GetStream());
        Assert.Equal("HTTP/1.1 404 Not Found", await reply.ReadLineAsync());
    }

    /// <summary>Otherwise, invented players in many teams could make everybody wait, and use up the traffic of a school.</summary>
    [Fact]
    public async Task Messages_count_for_the_address_that_causes_them()
    {
        using ChannelPlayer writer = At("192.0.2.1", "writer"), reader = At("192.0.2.2", "reader");
        await FoundTeam(reader, writer);
        using var end = new ManualResetEventSlim();
        Task busy = TakeAllTurns(server.Quotas["192.0.2.2"].NextTurn, end);
        // The reader's address has also used up its traffic.
        using var left = new CancellationTokenSource();
        Task waiting = server.Quotas["192.0.2.2"].UseTraffic(int.MaxValue, left.Token);
        await writer.Ask(new Proto_ChatReq { content = "Water the roses" });
        await reader.Receive<Proto_ChatBroadcast>();
        left.Cancel();
        await Assert.ThrowsAsync<TaskCanceledException>(() => waiting);
        end.Set();
        await busy;

        server.Quotas["192.0.2.1"].UseBroadcast(5_000_000);
        Task next = writer.Ask(new Proto_ChatReq { content = "And the tulips" });
        await reader.Ask(new Proto_ChatReq { content = "They are wet" });
        // Others at the same address don't wait.
        await From("192.0.2.1", "pupil").Login();
        Assert.False(next.IsCompleted);
    }

    [Fact]
    public async Task Replies_do_not_wait_for_the_turns_of_others()
    {
        using ChannelPlayer writer = At("192.0.2.1", "writer"), reader = At("192.0.2.2", "reader");
        await FoundTeam(reader, writer);
        using var end = new ManualResetEventSlim();
        Task busy = TakeAllTurns(server.Quotas["192.0.2.1"].BroadcastTurns.Next, end);
        for (int i = 0; i < 2; i++) await writer.Ask(new Proto_ChatReq { content = "Water the roses" });
        await reader.Ask(new Proto_PingReq());
        Assert.Equal((2, false), (reader.Count<Proto_ChatBroadcast>(), busy.IsCompleted));
        end.Set();
        await busy;
    }

    [Fact]
    public async Task The_lines_of_a_friend_do_not_wait_for_the_turns_of_others()
    {
        using ChannelPlayer writer = At("192.0.2.1", "writer"), reader = At("192.0.2.2", "reader"), friend = At("192.0.2.3", "friend");
        await FoundTeam(reader, writer, friend);
        using var end = new ManualResetEventSlim();
        Task busy = TakeAllTurns(server.Quotas["192.0.2.1"].BroadcastTurns.Next, end);
        await writer.Ask(new Proto_ChatReq { content = "Blah" });
        for (int i = 0; i < 2; i++) await friend.Ask(new Proto_ChatReq { content = "Water the roses" });
        for (int i = 0; i < 2; i++) await reader.Receive<Proto_ChatBroadcast>();
        Assert.False(busy.IsCompleted);
        end.Set();
        await busy;
    }

    [Fact]
    public async Task Messages_of_others_do_not_wait_for_the_turns_of_a_busy_school()
    {
        using ChannelPlayer writer = At("192.0.2.1", "writer"), reader = At("192.0.2.2", "reader");
        await FoundTeam(reader, writer);
        using ManualResetEventSlim end = new(), endOfSchool = new();
        Task busy = TakeAllTurns(server.Quotas["192.0.2.1"].BroadcastTurns.Next, end);
        for (int i = 0; i < 2; i++) await writer.Ask(new Proto_ChatReq { content = "Water the roses" });
        Task school = TakeAllTurns(server.Quotas["192.0.2.2"].NextTurn, endOfSchool);
        // A message without a cause counts as one of the reader's address.
        await server.Channels.Do((_, outbox) => outbox.Add([reader.Id], new Proto_LogoutBroadcast()));
        end.Set();
        await busy;
        for (int i = 0; i < 2; i++) await reader.Receive<Proto_ChatBroadcast>();
        Assert.False(school.IsCompleted);
        endOfSchool.Set();
        await school;
    }

    /// <summary>Otherwise, a client could wait with some channels until the limits of its address are forgotten, and open others with new limits.</summary>
    [Fact]
    public async Task The_limits_of_an_address_apply_to_all_its_channels()
    {
        using var channel = new ClientWebSocket();
        channel.Options.SetRequestHeader("X-Forwarded-For", "192.0.2.1");
        await channel.ConnectAsync(new Uri($"{server.Address.Replace("http", "ws")}/channel"), CancellationToken.None);
        AddressQuota quota = server.Quotas["192.0.2.1"];
        // Until the request has been processed, the quota is in use anyway.
        await Task.Delay(100);
        for (int i = 0; i <= 10_001; i++) _ = server.Quotas[$"{i}"];
        Assert.Same(quota, server.Quotas["192.0.2.1"]);
    }

    [Fact]
    public async Task Strangers_can_not_fill_the_connection_of_a_school()
    {
        ChannelPlayer[] players = [.. Enumerable.Range(1, 3).Select(i => new ChannelPlayer(server.RouterUrl, $"{i}"))];
        for (int i = 0; i < 3; i++) players[i].Machine.Headers["X-Forwarded-For"] = $"192.0.2.{i}";
        await Task.WhenAll(players.Select(static player => player.SignIn()));
        (ChannelPlayer pupil, ChannelPlayer friend, ChannelPlayer stranger) = (players[0], players[1], players[2]);
        string? team = (await pupil.Ask(new Proto_CreateTeamReq { name = "Gardeners", badge = 1, isopen = true })).team_id;
        foreach (ChannelPlayer other in (ChannelPlayer[])[friend, stranger]) await other.Ask(new Proto_JoinTeamReq { team_id = team });
        await server.Store.Do(_ => server.Channels.CountBroadcast("192.0.2.2", "192.0.2.0", 2_000_000));
        await stranger.Ask(new Proto_ChatReq { content = "Blah" });
        Assert.Equal("Blah", (await friend.Receive<Proto_ChatBroadcast>()).content);
        await friend.Ask(new Proto_ChatReq { content = "Water the roses" });
        Assert.Equal("Water the roses", (await pupil.Receive<Proto_ChatBroadcast>()).content);
        foreach (ChannelPlayer player in players) player.Dispose();
    }

    [Fact]
    public async Task Strangers_with_one_address_can_not_flood_the_chat_of_an_open_team()
    {
        using var captain = new ChannelPlayer(server.RouterUrl, "captain");
        captain.Machine.Headers["X-Forwarded-For"] = "192.0.2.1";
        await captain.SignIn();
        string? team = (await captain.Ask(new Proto_CreateTeamReq { name = "Gardeners", badge = 1, isopen = true })).team_id;
        ChannelPlayer[] strangers = [.. Enumerable.Range(0, 5).Select(i => new ChannelPlayer(server.RouterUrl, $"{i}"))];
        string words = string.Concat(Enumerable.Repeat("🌼", 70));
        bool[] isWritten = (await Task.WhenAll(strangers.Select(async stranger =>
        {
            await stranger.SignIn();
            await stranger.Ask(new Proto_JoinTeamReq { team_id = team });
            var answers = new List<bool>();
            while (answers.Count < 5) answers.Add((await stranger.Ask(new Proto_ChatReq { content = words })).isok);
            return answers;
        }))).SelectMany(static answers => answers).ToArray();
        Assert.Contains(false, isWritten);
        Assert.True((await captain.Ask(new Proto_ChatReq { content = "Water the roses" })).isok);
        foreach (ChannelPlayer stranger in strangers) stranger.Dispose();
    }

    /// <summary>Each channel accepts 20 messages per second, but the captain can open another one at any time.</summary>
    [Fact]
    public async Task A_captain_can_not_flood_the_team_with_edits()
    {
        using var captain = new ChannelPlayer(server.RouterUrl, "captain");
        await captain.SignIn();
        await captain.Ask(new Proto_CreateTeamReq { name = "Gardeners", badge = 1, isopen = true });
        var answers = new List<bool>();
        while (answers.Count < 90)
        {
            if (answers.Count % 18 == 0) await captain.SignIn();
            answers.Add((await captain.Ask(new Proto_EditTeamInfoReq { badge = 2, isopen = true })).isok);
        }
        Assert.Equal((true, true), (answers[0], answers.Contains(false)));
    }

    /// <summary>The id stays in memory as long as the channel is open. With an account, it can be any text.</summary>
    [Fact]
    public async Task A_channel_can_not_be_opened_with_a_long_device_id()
    {
        TestClient owner = From("192.0.2.1", "owner");
        await owner.Login();
        owner.Token = (await owner.Ask(new Proto_GardenAccountReq { name = "Clover", password = "twelve snails", is_new = true })).social_token;
        Assert.Equal((false, true), (await CanSignIn(101), await CanSignIn(100)));

        async Task<bool> CanSignIn(int length)
        {
            using ChannelPlayer device = At("192.0.2.1", new('a', length));
            (device.Machine.UserId, device.Machine.Token) = (owner.UserId, owner.Token);
            await device.SignIn();
            return device.Welcome.isok;
        }
    }

    /// <summary>Everybody would wait while the operator's commands search them.</summary>
    [Fact]
    public async Task A_removed_player_can_only_add_some_devices()
    {
        await server.Store.Do(static db => db.Run($"INSERT INTO removed_devices VALUES ({Accounts.DigestOf("removed")}, 'removed', 'Buy coins')"));
        for (int i = 0; i < 110; i++)
            Assert.Equal(RefusedException.NotAllowed, (await From("192.0.2.1", $"{i}").Ask(new Proto_LoginReq { former_device_id = "removed" })).status);
        Assert.EndsWith("101 devices can return", Assert.Single(Moderation.Run(["allow", "removed", folder])));
    }

    [Fact]
    public async Task Replies_to_clients_that_have_left_do_not_count_as_traffic()
    {
        var quota = new AddressQuota("attacker");
        await Assert.ThrowsAsync<TaskCanceledException>(() => quota.UseTraffic(int.MaxValue, new CancellationToken(canceled: true)));
        Assert.True(quota.UseTraffic(10_000, CancellationToken.None).IsCompleted);
    }

    [Fact]
    public async Task Turns_of_busy_addresses_come_later()
    {
        using var end = new SemaphoreSlim(0);
        using var started = new CountdownEvent(Turns.MaxInTotal);
        Task[] running = [.. Enumerable.Range(0, Turns.MaxInTotal).Select(_ => TakeTurn(TimeSpan.FromHours(1), () =>
        {
            started.Signal();
            end.Wait(TestClient.MaxWaiting);
        }))];
        Assert.True(started.Wait(TestClient.MaxWaiting));
        var order = new List<string>();
        Task attacker = TakeTurn(TimeSpan.FromHours(1), () => order.Add("attacker")),
            school = TakeTurn(TimeSpan.FromMilliseconds(10 * Environment.ProcessorCount), () => order.Add("school"));
        await TakeTurn(TimeSpan.Zero, () => order.Add("player"));
        end.Release();
        await Task.WhenAll(attacker, school);
        end.Release(running.Length);
        await Task.WhenAll(running);
        Assert.Equal(["player", "school", "attacker"], order);

        static async Task TakeTurn(TimeSpan used, Action work)
        {
            var quota = new AddressQuota("192.0.2.1");
            quota.UseHashing(used);
            await quota.NextTurn();
            work();
        }
    }

    [Theory]
    [InlineData("login", "archive", 100_000, HttpStatusCode.OK)]
    [InlineData("login", "archive", 200_000, HttpStatusCode.BadRequest)]
    [InlineData("login", "country", 100_000, HttpStatusCode.BadRequest)]
    [InlineData("get_email", "archive", 100_000, HttpStatusCode.BadRequest)]
    public async Task A_text_that_is_only_small_while_compressed_is_rejected(string request, string member, int length, HttpStatusCode expected)
    {
        string text = $$"""{"device_id":"player","{{member}}":"{{new string('a', length)}}"}""";
        byte[] body = Encoding.UTF8.GetBytes(JsonHelper.SerializeObject(new PayloadEnvelope(PayloadText.GZipCompressString(text))));
        Assert.Equal(expected, (await From("192.0.2.1", "player").Post(request, body)).Status);
    }

    /// <summary>Invalid values in long requests aren't skipped, because searching for them takes many times as long as reading the rest.</summary>
    [Theory]
    [InlineData("[]", 100, HttpStatusCode.OK)]
    [InlineData("[]", 100_000, HttpStatusCode.BadRequest)]
    [InlineData("null", 100, HttpStatusCode.OK)]
    [InlineData("null", 100_000, HttpStatusCode.BadRequest)]
    [InlineData("\"null\"", 100_000, HttpStatusCode.OK)]
    public async Task A_long_request_with_an_invalid_value_is_rejected(string country, int length, HttpStatusCode expected)
    {
        string text = $$"""{"device_id":"player","country":{{country}},"archive":"{{new string('a', length)}}"}""";
        byte[] body = Encoding.UTF8.GetBytes(JsonHelper.SerializeObject(new PayloadEnvelope(PayloadText.GZipCompressString(text))));
        Assert.Equal(expected, (await From("192.0.2.1", "player").Post("login", body)).Status);
    }

    /// <summary>Long lists take many times as much memory as the requests that contain them.</summary>
    [Fact]
    public async Task Requests_that_wait_take_little_memory()
    {
        const int most = 150_000_000;
        using var end = new ManualResetEventSlim();
        Task<bool> running = server.Store.Do(_ => end.Wait(TestClient.MaxWaiting));
        string runs = string.Join(',', Enumerable.Range(0, 1650).Select(static number => $"\"{number}\":{{}}"));
        long before = GC.GetTotalMemory(forceFullCollection: true);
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
        AddressQuota.Current = new AddressQuota("attacker");
        await Assert.ThrowsAsync<RetryLaterException>(async () =>
        {
            for (; rows < 100; rows++) await Add($"attacker {rows}");
        });
        Assert.InRange(rows, 35, 45);
        // Its players can still change what they have.
        await server.Store.Do(static db => db.Run($"UPDATE payouts SET is_received = 1 WHERE user_id = 'attacker 0'"));
        AddressQuota.Current = new AddressQuota("player");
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
        AddressQuota.Current = new AddressQuota("school");
        for (int i = 0; i < 50; i++) await Assert.ThrowsAsync<StorageException>(() => Add(parent: 1));
        await Add(parent: null);

        Task Add(int? parent) => server.Store.Do(db => db.Run($"INSERT INTO words VALUES ({new string('a', 1_000_000)}, {parent})"));
    }

    /// <summary>The save data is stored together with a player's name and device, and written again when they change.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Changed_names_and_devices_count_as_uploads(bool isDevice)
    {
        TestClient player = From("192.0.2.1", "player");
        await player.Login();
        // The player has last played on another device.
        await server.Store.Do(db => db.Run($"UPDATE accounts SET archive = hex(zeroblob(25000000)), device = 'other' WHERE user_id = {player.UserId}"));
        if (isDevice) await player.Ask(new Proto_ResolveConflictReq { select_user_id = player.UserId });
        else await player.Ask(new Proto_SetNameReq { name = "Clover" });
        Assert.Throws<RetryLaterException>(() => server.Quotas["192.0.2.1"].UseUploads(0));
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(15, 60)]
    public async Task Passwords_from_a_few_addresses_do_not_keep_others_waiting(int addresses, int secondsUsed)
    {
        const string password = "twelve snails";
        TestClient attacker = From("192.0.2.1", "attacker"), player = From("192.0.2.2", "player");
        await attacker.Login();
        Assert.Equal(0, (await attacker.Ask(new Proto_GardenAccountReq { name = "Clover", password = password, is_new = true })).status);
        Task<Proto_GardenAccountResp>[] guesses = [.. Enumerable.Range(0, 15).Select(number =>
        {
            string address = $"192.0.2.{10 + (number % addresses)}";
            server.Quotas[address].UseHashing(TimeSpan.FromSeconds(secondsUsed));
            return From(address, "attacker").Ask(new Proto_GardenAccountReq { name = "Clover", password = $"guess number {number}" });
        })];
        // Not the first one: the newest guess comes next, so the first may be answered last.
        await Task.WhenAny(guesses);
        Assert.Equal(0, (await player.Ask(new Proto_GardenAccountReq { name = "Sorrel", password = password, is_new = true })).status);
        Assert.Contains(guesses, static guess => !guess.IsCompleted);
        await Task.WhenAll(guesses);
    }

    /// <summary>A client can invent any number of devices that are known to its own account.</summary>
    [Fact]
    public async Task Wrong_passwords_from_known_devices_also_count_for_their_address()
    {
        TestClient attacker = From("192.0.2.1", "attacker");
        await attacker.Login();
        Assert.Equal(0, await Send("twelve snails", isNew: true));
        for (int i = 1; i < 200; i++) server.Quotas["192.0.2.1"].UsePassword();
        Assert.Equal(Proto_GardenAccountResp.WrongPassword, await Send("other snails"));
        Assert.Equal(Proto_GardenAccountResp.TooManyTries, await Send("more snails"));
        // Null characters at the end don't change the hash, so this password is already known.
        Assert.Equal(0, await Send("twelve snails\0"));
        // Refused passwords count as guesses. Otherwise, there would be no limit for them now.
        for (int i = 0; i < 20; i++) await Send($"{i} snails");
        Assert.Equal(Proto_GardenAccountResp.TooManyTries, await Send("twelve snails"));

        async Task<int> Send(string password, bool isNew = false) =>
            (await attacker.Ask(new Proto_GardenAccountReq { name = "Clover", password = password, is_new = isNew })).status;
    }

    [Fact]
    public async Task The_newest_job_of_an_address_comes_first()
    {
        var quota = new AddressQuota("address");
        var running = new List<IDisposable>();
        for (Task<IDisposable> next = quota.Enter(); next.IsCompleted; next = quota.Enter()) running.Add(await next);
        Task<IDisposable> player = quota.Enter();
        running[0].Dispose();
        using IDisposable place = await player.WaitAsync(TestClient.MaxWaiting);
    }

    [Fact]
    public async Task Jobs_of_other_addresses_come_before_those_of_a_busy_one()
    {
        AddressQuota attacker = new("attacker"), player = new("player"), newcomer = new("newcomer");
        attacker.UseTime(TimeSpan.FromSeconds(1));
        player.UseTime(TimeSpan.FromTicks(1));
        var order = new List<AddressQuota>();
        await RunTogether(() => [Add(attacker), Add(attacker), Add(player), Add(newcomer)]);
        Assert.Equal([player, newcomer, attacker, attacker], order);

        Task Add(AddressQuota quota)
        {
            AddressQuota.Current = quota;
            return server.Store.Do(_ =>
            {
                order.Add(quota);
                return true;
            });
        }
    }

    /// <summary>The changes of several addresses are written together, and everybody waits for the disk if there are too many.</summary>
    [Fact]
    public async Task Written_pages_count_for_the_address_that_has_changed_them()
    {
        server.Store.Define("CREATE TABLE texts (text TEXT)");
        AddressQuota attacker = new("attacker"), player = new("player");
        await RunTogether(() => [Add(player, rows: 3, size: 1), Add(attacker, rows: 1, size: 4_000_000)]);
        Assert.InRange(Stopwatch.GetElapsedTime(player.TimeRecoveredAt, attacker.TimeRecoveredAt), TimeSpan.FromSeconds(0.3), TimeSpan.MaxValue);

        Task Add(AddressQuota quota, int rows, int size)
        {
            AddressQuota.Current = quota;
            return server.Store.Do(db =>
            {
                for (int i = 0; i < rows; i++) db.Run($"INSERT INTO texts VALUES (zeroblob({size}))");
                db.CountLongRow(size);
                return true;
            });
        }
    }

    [Fact]
    public async Task What_a_job_starts_counts_for_the_same_client()
    {
        var quota = new AddressQuota("address");
        AddressQuota.Current = quota;
        Assert.Same(quota, await server.Store.Do(static _ => AddressQuota.Current));
    }

    [Fact]
    public async Task Players_do_not_wait_until_the_jobs_of_a_busy_address_are_stored()
    {
        var attacker = new AddressQuota("attacker");
        attacker.UseTime(TimeSpan.FromSeconds(1));
        using ManualResetEventSlim start = new(), end = new();
        Task[] busy = [Add(new AddressQuota("another"), start), Add(attacker, end)];
        Task waiting = Add(new AddressQuota("player"), start);
        start.Set();
        await waiting.WaitAsync(TestClient.MaxWaiting);
        end.Set();
        await Task.WhenAll(busy);

        Task Add(AddressQuota quota, ManualResetEventSlim until)
        {
            AddressQuota.Current = quota;
            return server.Store.Do(_ => until.Wait(TestClient.MaxWaiting));
        }
    }

    [Fact]
    public async Task Players_do_not_wait_for_the_next_job_of_a_busy_address()
    {
        await using var store = new Store(Path.Combine(folder, "apart", "players.db"));
        AddressQuota attacker = new("attacker"), player = new("player");
        attacker.UseTime(TimeSpan.FromSeconds(1));
        using var start = new ManualResetEventSlim();
        var order = new List<AddressQuota>();
        Task[] jobs = [Add(player, () => start.Wait(TestClient.MaxWaiting)), Add(attacker, () => Add(player)), Add(attacker)];
        start.Set();
        await Task.WhenAll(jobs);
        Assert.Equal([player, attacker, player, attacker], order);

        Task Add(AddressQuota quota, Action? work = null)
        {
            AddressQuota.Current = quota;
            return store.Do(_ =>
            {
                order.Add(quota);
                work?.Invoke();
                return true;
            });
        }
    }

    /// <summary>A device can change its id, and all players on it are updated together.</summary>
    [Fact]
    public async Task One_device_can_not_collect_the_gardens_of_many_players()
    {
        const string device = "attacker";
        await server.Store.Do(static db =>
        {
            for (int i = 0; i < 200; i++) db.Run($"INSERT INTO readers VALUES ({$"player {i}"}, {Accounts.DigestOf(device)})");
            return true;
        });
        await From("192.0.2.1", device).Login();
        Assert.InRange(await server.Store.Do(static db =>
            db.ReadNumber($"SELECT COUNT(*) FROM readers WHERE device = {Accounts.DigestOf(device)}")), 1, 50);
    }

    /// <summary>A refused sign-in also replaces the device's id.</summary>
    [Fact]
    public async Task One_device_can_not_take_over_the_gardens_of_several()
    {
        for (int i = 0; i < 3; i++)
        {
            await server.Store.Do(db => db.Run($"INSERT INTO readers VALUES ({$"player {i}"}, {Accounts.DigestOf($"former {i}")})"));
            TestClient attacker = From("192.0.2.1", "attacker");
            attacker.Token = "invalid";
            Assert.Equal(RefusedException.NotAllowed, (await attacker.Ask(new Proto_LoginReq { former_device_id = $"former {i}" })).status);
        }
        Assert.Equal(1, await server.Store.Do(static db => db.ReadNumber($"SELECT COUNT(*) FROM readers WHERE device = {Accounts.DigestOf("attacker")}")));
    }

    [Fact]
    public async Task Nobody_waits_for_a_long_query_of_a_leaderboard()
    {
        int queries = 0;
        using var end = new ManualResetEventSlim();
        var list = new CostlyList<int>(_ =>
        {
            if (++queries == 1) Thread.Sleep(30);
            else end.Wait(TestClient.MaxWaiting);
            return [queries];
        });
        await TestClient.Until(() => server.Store.Do(list.Get), _ => queries == 2);
        Assert.Equal([1], await server.Store.Do(list.Get));
        end.Set();
        await TestClient.Until(() => server.Store.Do(list.Get), static rows => rows is [2]);
    }

    [Fact]
    public async Task Nobody_waits_if_the_query_of_a_leaderboard_suddenly_takes_long()
    {
        int rows = 1;
        var list = new CostlyList<int>(db => db.Read(
            $"WITH RECURSIVE n (i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < {rows}) SELECT COUNT(*) FROM n LIMIT -1",
            static row => row.GetInt32(0)));
        list.Prepare(server.Store);
        rows = 3_000_000;
        Assert.Equal([1], await server.Store.Do(list.Get));
        await TestClient.Until(() => server.Store.Do(list.Get), found => found[0] == rows);
    }

    [Fact]
    public async Task One_address_can_not_fill_the_rooms_of_the_medal_cup()
    {
        Dictionary<string, int> rooms = await server.Store.Do(static db =>
        {
            var rooms = new Dictionary<string, int>();
            for (int i = 0; i < 40; i++)
            {
                (string player, string address) = (i % 4 == 3 ? $"honest {i}" : $"invented {i}", i % 4 == 3 ? $"{i}" : "one");
                rooms[player] = MedalCup.FreeRoom(db, 1, address);
                db.Run($"INSERT INTO cup_players VALUES (1, {player}, {rooms[player]}, 1, {address})");
            }
            return rooms;
        });
        Assert.All(rooms.CountBy(static row => row.Value), static room => Assert.InRange(room.Value, 1, 6));
        int[] honest = [.. rooms.Where(static row => row.Key.StartsWith("honest")).Select(static row => row.Value)];
        Assert.Equal(5, rooms.Count(row => row.Key.StartsWith("invented") && honest.Contains(row.Value)));
        // Those that are left compete among themselves.
        Assert.Equal(8, rooms.Values.Distinct().Count());
    }

    [Fact]
    public async Task One_address_can_not_hide_the_teams_of_others_behind_thousands_of_its_own()
    {
        using ChannelPlayer player = At("192.0.2.1", "player"), invented = At("192.0.2.2", "invented");
        await Task.WhenAll(player.SignIn(), invented.SignIn());
        // Earlier versions of the server didn't store the address.
        await server.Store.Do(db => db.Run($"DELETE FROM origins WHERE user_id = {player.Id}"));
        await server.Store.Do(db => db.Run($"""
            WITH RECURSIVE n(i) AS (VALUES (1) UNION ALL SELECT i + 1 FROM n LIMIT 1000)
            INSERT INTO teams (team_id, name, search, des, badge, min_lv, is_open, address)
            SELECT 'team ' || i, '', '', '', 1, 0, 1, {NewPlayers.AddressOf(db, invented.Id)} FROM n
            """));
        Assert.False((await invented.Ask(new Proto_CreateTeamReq { name = "One more", badge = 1 })).isok);
        string? team = (await player.Ask(new Proto_CreateTeamReq { name = "Gardeners", badge = 1, isopen = true })).team_id;
        // A player of another address can't found more for it either.
        Assert.True((await invented.Ask(new Proto_JoinTeamReq { team_id = team })).isok);
        Assert.True((await player.Ask(new Proto_QuitTeamReq())).isok);
        Assert.Equal([player.Id], await server.Store.Do(db => db.Read($"SELECT address FROM teams WHERE team_id = {team}", static row => row.GetString(0))));
    }

    [Fact]
    public async Task Two_addresses_can_not_fill_the_teams_of_the_animals_or_keep_them_busy()
    {
        string[] teams = [SimulatedPlayers.HomeOf(0), SimulatedPlayers.HomeOf(4)];
        ChannelPlayer player = At("192.0.2.1", "player"), second = At("2001:db8::1", "second");
        ChannelPlayer[] invented = [.. Enumerable.Range(0, 7).Select(i => At("192.0.2.2", $"invented {i}"))];
        await Task.WhenAll([player.SignIn(), second.SignIn(), .. invented.Select(static one => one.SignIn())]);
        for (int i = 0; i < 20; i++) Assert.Contains(player.Id, server.Channels.SomePlayers(6));
        await Fill(29, invented[0]);
        // This could be a school class.
        Assert.Equal(8, await Recommended(invented[0]));
        await Fill(9, second);
        Assert.Equal((8, 6, 6), (await Recommended(player), await Recommended(invented[0]), await Recommended(second)));
        foreach (string team in teams)
        {
            foreach (ChannelPlayer one in new[] { invented[0], second })
                Assert.Equal(ErrorInfo.TeamFull, (await one.Ask(new Proto_JoinTeamReq { team_id = team })).error?.error_code);
            Assert.True((await player.Ask(new Proto_JoinTeamReq { team_id = team })).isok);
            await player.Ask(new Proto_QuitTeamReq());
        }
        Array.ForEach([player, second, .. invented], static one => one.Dispose());

        // The first team is open, the other one isn't.
        Task Fill(int count, ChannelPlayer neighbour) => server.Store.Do(db =>
        {
            for (int i = 0; i < count * 2; i++)
            {
                string id = $"{neighbour.Id} {i}";
                db.Run($"INSERT INTO origins VALUES ({id}, {NewPlayers.AddressOf(db, neighbour.Id)})");
                if (i < count) db.Run($"INSERT INTO gardeners (id, name, avatar, lv, lv_ts, tag, team_id) VALUES ({id}, '', '', 1, 0, 0, {teams[0]})");
                else db.Run($"INSERT INTO team_requests VALUES ({id}, {teams[1]}, {id}, {Clock.Now.ToUnixTimeMilliseconds()}, '')");
            }
            return 0;
        });

        static async Task<int> Recommended(ChannelPlayer player) => (await player.Ask(new Proto_TeamRecommendReq())).team_list_info!.Count;
    }

    /// <summary>Adds jobs to the store while it is busy, so that they run together.</summary>
    async Task RunTogether(Func<Task[]> add)
    {
        using var start = new ManualResetEventSlim();
        var isRunning = new TaskCompletionSource();
        Task<bool> running = server.Store.Do(_ =>
        {
            isRunning.SetResult();
            return start.Wait(TestClient.MaxWaiting);
        });
        await isRunning.Task.WaitAsync(TestClient.MaxWaiting);
        Task[] jobs = add();
        start.Set();
        await Task.WhenAll([running, .. jobs]);
    }

    /// <summary>Keeps all turns of one kind busy.</summary>
    static Task TakeAllTurns(Func<Turns.Turn> next, ManualResetEventSlim end)
    {
        using var started = new CountdownEvent(Turns.Max);
        Task[] busy = [.. Enumerable.Range(0, Turns.Max).Select(_ => Task.Run(async () =>
        {
            await next();
            started.Signal();
            end.Wait(TestClient.MaxWaiting);
        }))];
        Assert.True(started.Wait(TestClient.MaxWaiting));
        return Task.WhenAll(busy);
    }

    /// <summary>Signs in players and lets the others join a team of the first.</summary>
    static async Task FoundTeam(ChannelPlayer captain, params ChannelPlayer[] members)
    {
        await Task.WhenAll(members.Append(captain).Select(static player => player.SignIn()));
        string? team = (await captain.Ask(new Proto_CreateTeamReq { name = "Gardeners", badge = 1, isopen = true })).team_id;
        foreach (ChannelPlayer member in members) await member.Ask(new Proto_JoinTeamReq { team_id = team });
    }

    ChannelPlayer At(string address, string device) => new(server.RouterUrl, device) { Machine = { Headers = { ["X-Forwarded-For"] = address } } };

    TestClient From(string address, string device) => new(server.RouterUrl, device) { Headers = { ["X-Forwarded-For"] = address } };
}
