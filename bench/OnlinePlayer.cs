using System.Buffers;
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net.WebSockets;
using System.Text;
using Hedgerow;

namespace Benchmarks;

/// <summary>A simulated online player, with its own connections and as many requests as a real game.</summary>
sealed class OnlinePlayer(string routerUrl, int number, string archive) : IDisposable
{
    /// <summary>The header in which a proxy names the address of a client.</summary>
    const string Sender = "X-Forwarded-For";

    const int MaxMessageLength = 1 << 17;

    /// <summary>Real games keep idle connections for a minute. This is shorter, so that 20,000 open connections are enough for all players.</summary>
    static readonly TimeSpan IdleConnectionTime = TimeSpan.FromSeconds(5);

    /// <summary>The time after which the measurement fails without a reply.</summary>
    static readonly TimeSpan MaxWaiting = TimeSpan.FromMinutes(1);

    /// <summary>Limits the simultaneous requests of all players. If the server is slow, more would use up the connections of this process.</summary>
    static readonly SemaphoreSlim requests = new(3000);

    readonly System.Net.Http.HttpClient http =
        new(new SocketsHttpHandler { PooledConnectionIdleTimeout = IdleConnectionTime, MaxConnectionsPerServer = 1 }) { Timeout = TimeSpan.FromMinutes(10) };
    readonly ClientWebSocket channel = new();
    readonly ConcurrentDictionary<string, TaskCompletionSource<string>> awaited = [];
    readonly string device = $"machine {number}", word = $"Hello from {number}.";
    readonly Random chance = new(number);
    string? id;
    bool hasTeam;

    public async Task SignIn()
    {
        string address = $"10.0.{number / 256}.{number % 256}";
        http.DefaultRequestHeaders.Add(Sender, address);
        channel.Options.SetRequestHeader(Sender, address);
        id = (await Ask(new Proto_LoginReq())).user_id;
        await Ask(new Proto_UploadArchiveReq { archive = archive });
        await Ask(new Proto_GetEmailReq());
        await Ask(new Proto_ActivityListReq());
        await channel.ConnectAsync(new Uri(routerUrl.Replace("http", "ws").Replace("get_router", "channel")), CancellationToken.None);
        _ = Listen();
        await SendAndWait(new Proto_LoginSocketReq { user_id = id, device_id = device, member_name = $"Gardener {number}", lv = 60 }, "login_resp");
    }

    /// <summary>Creates a team and returns its id.</summary>
    public async Task<string> CreateTeam()
    {
        hasTeam = true;
        string reply = await SendAndWait(new Proto_CreateTeamReq { name = "Gardeners", badge = 1, isopen = true }, new Proto_CreateTeamResp().action);
        return JsonHelper.DeserializeObject<Proto_CreateTeamResp>(reply)!.team_id!;
    }

    public async Task JoinTeam(string team)
    {
        hasTeam = true;
        await SendAndWait(new Proto_JoinTeamReq { team_id = team }, new Proto_JoinTeamResp().action);
    }

    /// <summary>Plays until cancelled: a level takes two and a half minutes, with three saves and two scene changes.</summary>
    /// <param name="responseTimes">Receives the response times in milliseconds.</param>
    /// <param name="chatTimes">Receives the time in milliseconds until each message in the team chat arrives.</param>
    public Task Play(ConcurrentBag<double> responseTimes, ConcurrentBag<double> chatTimes, CancellationToken end)
    {
        return Task.WhenAll(
            Every(50, responseTimes, () => Ask(new Proto_UploadArchiveReq { archive = archive })),
            Every(75, responseTimes, () => Ask(new Proto_ActivityListReq())),
            Every(60, responseTimes, () => Ask(new Proto_GetEmailReq())),
            Every(120, responseTimes, () => Ask(new Proto_UpdateUserInfoReq { name = $"Gardener {number}", avatar = "Head_fox" })),
            Every(15, responseTimes, () => SendAndWait(new Proto_PingReq(), new Proto_PingResp().action)),
            Every(600, responseTimes, () => SendAndWait(new Proto_UserRankReq(), new Proto_UserRankResp().action)),
            Every(600, responseTimes, () => SendAndWait(new Proto_TeamRankReq(), new Proto_TeamRankResp().action)),
            hasTeam ? Every(30, chatTimes, () => SendAndWait(new Proto_ChatReq { content = word }, word)) : Task.CompletedTask);

        async Task Every(double seconds, ConcurrentBag<double> times, Func<Task> ask)
        {
            try
            {
                for (double pause = seconds * chance.NextDouble(); ; pause = seconds)
                {
                    await Task.Delay(TimeSpan.FromSeconds(pause), end);
                    long start = Stopwatch.GetTimestamp();
                    await ask();
                    times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                }
            }
            catch (OperationCanceledException)
            {
                // The measurement is over.
            }
        }
    }

    public void Dispose()
    {
        channel.Dispose();
        http.Dispose();
    }

    async Task<T> Ask<T>(ProtoReqBase<T> request) where T : ProtoResponseBase
    {
        (request.device_id, request.user_id) = (device, id);
        string text = PayloadText.GZipCompressString(JsonHelper.SerializeObject(request));
        var body = new StringContent(JsonHelper.SerializeObject(new PayloadEnvelope(text)), Encoding.UTF8, "application/json");
        await requests.WaitAsync();
        try
        {
            using HttpResponseMessage response = await http.PostAsync(routerUrl.Replace("get_router", request.ProtoId), body);
            string reply = PayloadText.GZipDecompressString(await response.EnsureSuccessStatusCode().Content.ReadAsStringAsync());
            return JsonHelper.DeserializeObject<T>(reply) is { status: 0 } answer ? answer : throw new InvalidDataException($"{request.ProtoId} was rejected");
        }
        finally
        {
            requests.Release();
        }
    }

    /// <summary>Sends a message and waits for one that contains the given text.</summary>
    async Task<string> SendAndWait(SocketProtoReqBase message, string until)
    {
        var answer = new TaskCompletionSource<string>(TaskCreationOptions.RunContinuationsAsynchronously);
        awaited[until] = answer;
        await channel.SendAsync(Encoding.UTF8.GetBytes(JsonHelper.SerializeObject(message)), WebSocketMessageType.Text, endOfMessage: true, default);
        return await answer.Task.WaitAsync(MaxWaiting);
    }

    async Task Listen()
    {
        try
        {
            while (channel.State == WebSocketState.Open)
            {
                // Wait without a buffer, because those of all players would take a gigabyte.
                await channel.ReceiveAsync(Memory<byte>.Empty, default);
                byte[] buffer = ArrayPool<byte>.Shared.Rent(MaxMessageLength);
                int length = 0;
                ValueWebSocketReceiveResult part;
                do length += (part = await channel.ReceiveAsync(buffer.AsMemory(length), default)).Count;
                while (!part.EndOfMessage);
                string text = Encoding.UTF8.GetString(buffer, 0, length);
                ArrayPool<byte>.Shared.Return(buffer);
                foreach ((string until, TaskCompletionSource<string> answer) in awaited)
                    if (text.Contains(until, StringComparison.Ordinal) && awaited.TryRemove(until, out _)) answer.SetResult(text);
            }
        }
        catch (WebSocketException)
        {
            // The measurement is over.
        }
    }
}
