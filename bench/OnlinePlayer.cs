using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text;
using Hedgerow;

namespace Benchmarks;

/// <summary>A player who is online, as the server sees one: with lines of their own, and as often as a game asks.</summary>
sealed class OnlinePlayer(string routerUrl, int number, string archive) : IDisposable
{
    /// <summary>Games keep their line for a minute. Many systems let one program have no more than 20,000.</summary>
    static readonly TimeSpan LineTime = TimeSpan.FromSeconds(10);

    readonly System.Net.Http.HttpClient http = new(new SocketsHttpHandler { PooledConnectionIdleTimeout = LineTime });
    readonly ConcurrentDictionary<string, TaskCompletionSource<string>> awaited = [];
    readonly string device = $"machine {number}", word = $"Hello from {number}.";
    readonly Random chance = new(number);
    WebSocketClient channel = null!;
    string? id;
    bool hasTeam;

    public async Task SignIn()
    {
        id = (await Ask(new Proto_LoginReq())).user_id;
        await Ask(new Proto_UploadArchiveReq { archive = archive });
        await Ask(new Proto_GetEmailReq());
        await Ask(new Proto_ActivityListReq());
        var isOpen = new TaskCompletionSource();
        channel = new WebSocketClient { HandleOnConnected = isOpen.SetResult, HandleOnWebSocketClosed = static () => { }, HandleOnMessageReceived = Hear };
        channel.ConnectAsync(routerUrl.Replace("http", "ws").Replace("get_router", "channel"));
        await isOpen.Task;
        await Say(new Proto_LoginSocketReq { user_id = id, device_id = device, member_name = $"Gardener {number}", lv = 60 }, "login_resp");
    }

    /// <summary>Founds a team, and tells its number.</summary>
    public async Task<string> Found()
    {
        hasTeam = true;
        string reply = await Say(new Proto_CreateTeamReq { name = "Gardeners", badge = 1, isopen = true }, new Proto_CreateTeamResp().action);
        return JsonHelper.DeserializeObject<Proto_CreateTeamResp>(reply)!.team_id!;
    }

    public async Task Join(string team)
    {
        hasTeam = true;
        await Say(new Proto_JoinTeamReq { team_id = team }, new Proto_JoinTeamResp().action);
    }

    /// <summary>Plays for a while: a level takes two and a half minutes, with three saves and two scenes.</summary>
    /// <param name="answers">Gets the milliseconds that each answer took.</param>
    /// <param name="lines">The same for what is said in the team, until it is heard.</param>
    public Task Play(ConcurrentBag<double> answers, ConcurrentBag<double> lines, CancellationToken end)
    {
        return Task.WhenAll(
            Every(50, answers, () => Ask(new Proto_UploadArchiveReq { archive = archive })),
            Every(75, answers, () => Ask(new Proto_ActivityListReq())),
            Every(60, answers, () => Ask(new Proto_GetEmailReq())),
            Every(120, answers, () => Ask(new Proto_UpdateUserInfoReq { name = $"Gardener {number}", avatar = "Head_fox" })),
            Every(15, answers, () => Say(new Proto_PingReq(), new Proto_PingResp().action)),
            Every(600, answers, () => Say(new Proto_UserRankReq(), new Proto_UserRankResp().action)),
            Every(600, answers, () => Say(new Proto_TeamRankReq(), new Proto_TeamRankResp().action)),
            hasTeam ? Every(30, lines, () => Say(new Proto_ChatReq { content = word }, word)) : Task.CompletedTask);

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
        using HttpResponseMessage response = await http.PostAsync(routerUrl.Replace("get_router", request.ProtoId), body);
        string reply = PayloadText.GZipDecompressString(await response.EnsureSuccessStatusCode().Content.ReadAsStringAsync());
        return JsonHelper.DeserializeObject<T>(reply) is { status: 0 } answer ? answer : throw new InvalidDataException($"{request.ProtoId} was refused");
    }

    /// <summary>Sends a message, and waits for one with some word in it.</summary>
    Task<string> Say(SocketProtoReqBase message, string until)
    {
        var answer = new TaskCompletionSource<string>(TaskCreationOptions.RunContinuationsAsynchronously);
        awaited[until] = answer;
        channel.SendMessage(JsonHelper.SerializeObject(message));
        return answer.Task;
    }

    void Hear(string text)
    {
        foreach (string word in awaited.Keys)
            if (text.Contains(word, StringComparison.Ordinal) && awaited.TryRemove(word, out TaskCompletionSource<string>? answer)) answer.SetResult(text);
    }
}
