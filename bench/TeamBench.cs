/*
 * Measures how long a chat line takes to come back to its sender while 200 teams talk at once.
 * Talk starts the program again as the server, reads the address that Serve prints, signs 9,000
 * players in, forms the teams, lets them chat, prints the result and shuts the server down. In
 * each player, Send notes the words it waits for and Listen, the one reader of the socket,
 * completes its task when a message contains them. They share one pair of fields, so a player may
 * have only one request open at a time.
 */
using System.Diagnostics;
using System.Net.WebSockets;
using System.Text;
using Hedgerow;
using Hedgerow.Server;

namespace Benchmarks;

/// <summary>How the game's server carries the chat of many teams: every player says something every few seconds, and hears all that their team says.</summary>
static class TeamBench
{
    /// <summary>A team has fifty members: five animals of the garden come to each.</summary>
    const int Teams = 200, Members = 45, SecondsBetween = 10, Seconds = 20;

    /// <summary>The server lets one address ask so often a second.</summary>
    const int SignInsEachSecond = 800;

    /// <summary>Starts this program as the server: together they would have too many lines open for one.</summary>
    public const string Server = "team-server";

    public static void Run() => Talk().GetAwaiter().GetResult();

    /// <summary>Tells its address, and serves until nobody writes to it any more.</summary>
    public static int Serve()
    {
        string folder = Directory.CreateTempSubdirectory("hedgerow").FullName;
        GameServer server = GameServer.Start(folder).GetAwaiter().GetResult();
        Console.WriteLine(server.RouterUrl);
        // Blocks until the other process closes this input, which Talk does once the players are
        // disposed. The server then shuts down before its folder is deleted.
        Console.In.ReadToEnd();
        server.DisposeAsync().AsTask().Wait();
        Directory.Delete(folder, recursive: true);
        return 0;
    }

    static async Task Talk()
    {
        using Process server = Process.Start(new ProcessStartInfo("dotnet", [typeof(TeamBench).Assembly.Location, Server])
        {
            RedirectStandardInput = true, RedirectStandardOutput = true,
        })!;
        string address = (await server.StandardOutput.ReadLineAsync())!;
        Player[] players = [.. Enumerable.Range(0, Teams * Members).Select(number => new Player(number))];
        await Parallel.ForEachAsync(players, new ParallelOptions { MaxDegreeOfParallelism = 100 }, async (player, _) =>
        {
            // Each of the 100 parallel loops waits 100 * 1000 / 800 = 125 ms before a sign-in, so
            // it starts at most 8 a second and all together at most 800.
            await Task.Delay(100 * 1000 / SignInsEachSecond);
            await player.SignIn(address);
        });
        // Teams form side by side, but inside a team the steps follow one another: the first
        // player's reply brings the id that the other 44 need to join.
        await Task.WhenAll(players.Chunk(Members).Select(async team =>
        {
            string id = (await team[0].Ask<Proto_CreateTeamResp>(new Proto_CreateTeamReq { name = "Gardeners", badge = 1, isopen = true })).team_id!;
            foreach (Player member in team.Skip(1)) await member.Ask<Proto_JoinTeamResp>(new Proto_JoinTeamReq { team_id = id });
        }));

        // Signing in and joining also bring messages, so the count so far is subtracted later.
        long heardBefore = players.Sum(player => player.Heard), start = Stopwatch.GetTimestamp();
        await Task.WhenAll(players.Select(player => player.Chat(TimeSpan.FromSeconds(SecondsBetween), Seconds / SecondsBetween)));
        double seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;

        var row = new Row($"chat, {Teams} teams of 50: until it is heard", "20");
        foreach (double time in players.SelectMany(player => player.Times)) row.Add(time, 0);
        row.Print();
        // With 9,000 players and a line every 10 seconds, about 900 lines a second are said. If
        // all 45 members hear each, that makes about 40,500 heard.
        double said = players.Sum(player => player.Times.Count), heard = players.Sum(player => player.Heard) - heardBefore;
        Console.WriteLine($"  {said / seconds:0} lines a second were said, {heard / seconds:0} heard");
        foreach (Player player in players) player.Dispose();
        server.StandardInput.Close();
        await server.WaitForExitAsync();
    }

    /// <summary>One of them, on a channel of their own.</summary>
    sealed class Player(int number) : IDisposable
    {
        static readonly System.Net.Http.HttpClient Http = new();

        readonly ClientWebSocket socket = new();
        /// <summary>
        /// Collects one whole message, which has to fit into 256 &lt;&lt; 10 = 262,144 bytes.
        /// </summary>
        readonly byte[] text = new byte[256 << 10];
        /// <summary>
        /// The full stop matters because messages are searched for this text: "Hello from 1." does
        /// not occur in "Hello from 12."
        /// </summary>
        readonly string device = $"machine {number}", word = $"Hello from {number}.";
        TaskCompletionSource<string>? answer;
        string awaited = "";

        public List<double> Times { get; } = [];

        public long Heard { get; private set; }

        public async Task SignIn(string routerUrl)
        {
            string login = PayloadText.GZipCompressString(JsonHelper.SerializeObject(new Proto_LoginReq { device_id = device }));
            var body = new StringContent(JsonHelper.SerializeObject(new PayloadEnvelope(login)), Encoding.UTF8, "application/json");
            using HttpResponseMessage response = await Http.PostAsync(routerUrl.Replace("get_router", "login"), body);
            string reply = PayloadText.GZipDecompressString(await response.EnsureSuccessStatusCode().Content.ReadAsStringAsync());
            string id = JsonHelper.DeserializeObject<Proto_LoginResp>(reply)!.user_id!;
            // Replacing "http" also turns "https" into "wss", so an encrypted address stays
            // encrypted.
            await socket.ConnectAsync(new Uri(routerUrl.Replace("http", "ws").Replace("get_router", "channel")), CancellationToken.None);
            // Has to run before the first Ask, because only Listen completes the task that Ask
            // waits for. It is not awaited, since it runs until the socket ends.
            _ = Listen();
            await Ask<Proto_LoginSocketResp>(new Proto_LoginSocketReq { user_id = id, device_id = device, member_name = $"Gardener {number}", lv = 50 });
        }

        /// <summary>
        /// Recognises the reply by its action name in quotes, so a longer name that merely contains
        /// it does not match.
        /// </summary>
        public async Task<TReply> Ask<TReply>(SocketProtoReqBase request) where TReply : SocketProtoRespBase, new() =>
            JsonHelper.DeserializeObject<TReply>(await Send(request, $"\"{new TReply().action}\""))!;

        /// <summary>Says something again and again, and notes how long it took to come back.</summary>
        public async Task Chat(TimeSpan between, int times)
        {
            // Spreads a team's lines over the interval, each member in a random place of their own
            // slot. With 10 seconds and 45 members, player 47 has slot 2 and starts after 0.44 to
            // 0.67 seconds.
            await Task.Delay(between * (number % Members + Random.Shared.NextDouble()) / Members);
            for (int i = 0; i < times; i++)
            {
                long said = Stopwatch.GetTimestamp();
                await Send(new Proto_ChatReq { content = word }, word);
                TimeSpan time = Stopwatch.GetElapsedTime(said);
                Times.Add(time.TotalMilliseconds);
                // Waits only for the rest of the interval: after a reply in 0.3 seconds, 9.7
                // remain. A reply slower than the interval is followed by the next line at once,
                // and the last line by no wait.
                if (i < times - 1 && between > time) await Task.Delay(between - time);
            }
        }

        public void Dispose() => socket.Dispose();

        async Task<string> Send(SocketProtoReqBase request, string until)
        {
            // Set before sending, so that a quick reply finds it. The option keeps the waiting
            // code from running inside Listen, where it would hold up the next receive.
            answer = new(TaskCreationOptions.RunContinuationsAsynchronously);
            awaited = until;
            await socket.SendAsync(Encoding.UTF8.GetBytes(JsonHelper.SerializeObject(request)),
                WebSocketMessageType.Text, endOfMessage: true, CancellationToken.None);
            return await answer.Task;
        }

        async Task Listen()
        {
            try
            {
                while (true)
                {
                    int length = 0;
                    WebSocketReceiveResult part;
                    // A message may arrive in several parts; each is written behind the previous
                    // one until the end is marked.
                    do length += (part = await socket.ReceiveAsync(new ArraySegment<byte>(text, length, text.Length - length), CancellationToken.None)).Count;
                    while (!part.EndOfMessage);
                    Heard++;
                    // Compares bytes, so only a message that matches is decoded. Later matches
                    // change nothing, because a task takes its first result only.
                    if (text.AsSpan(0, length).IndexOf(Encoding.UTF8.GetBytes(awaited)) >= 0) answer?.TrySetResult(Encoding.UTF8.GetString(text, 0, length));
                }
            }
            catch (Exception error) when (error is WebSocketException or OperationCanceledException or ObjectDisposedException)
            {
                // The measurement is over.
            }
        }
    }
}
