using System.Diagnostics;
using System.Text;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace Hedgerow.Server;

/// <summary>Answers the requests of games. Each feature adds what it knows to answer.</summary>
public sealed class GameServer : IAsyncDisposable
{
    /// <summary>Bytes of a request, and of the text that is packed in it.
    /// A player's record takes a tenth of the larger ones; nothing else is nearly as large as the smaller ones.</summary>
    const int LargestRecord = 1 << 18, LargestRecordText = 1 << 20, LargestRequest = 1 << 17, LargestText = 1 << 16;

    /// <summary>Members and values of a text. The record is a single one: it is kept as it is.</summary>
    const int MostParts = 10_000;

    /// <summary>Requests with the player's whole record in them: they may be larger than others.</summary>
    static readonly Type[] WithRecord = [typeof(Proto_LoginReq), typeof(Proto_UploadArchiveReq)];

    /// <summary>After which a channel is asked for a sign of life, and given up without one.
    /// A machine that sleeps or has lost its network must not keep its player from another one.</summary>
    static readonly TimeSpan Silence = TimeSpan.FromSeconds(15);

    /// <summary>How long the last requests may take when the server ends.</summary>
    static readonly TimeSpan LastAnswers = TimeSpan.FromSeconds(5);

    const string Channel = "channel";

    /// <summary>What games ask before they tell anybody who they are.</summary>
    static readonly Proto_GetRouterReq Router = new();
    static readonly Proto_UpdateABReq UpdateCheck = new();

    readonly Dictionary<string, (Type Type, Func<ProtoReqBase, string, Task<ProtoResponseBase>> Answer)> answers = [];
    /// <summary>Texts that are unpacked and read at once: each may take many times its own size meanwhile.</summary>
    readonly SemaphoreSlim reading = new(Math.Max(Environment.ProcessorCount / 2, 1));
    readonly Store store;
    readonly Settings settings;

    /// <summary>With this secret it proves that it is the server that a game knows, wherever it has moved with its database.
    /// Without one it is known by its address.</summary>
    readonly byte[]? key;
    readonly Channels channels;
    readonly Teams teams;
    readonly CancellationTokenSource end = new();
    readonly Door door;
    readonly WebApplication app;
    readonly Traffic traffic = new();

    Task neighbours = Task.CompletedTask, upkeep = Task.CompletedTask;

    GameServer(Store store, Settings settings)
    {
        (this.store, this.settings) = (store, settings);
        store.Define("CREATE TABLE IF NOT EXISTS health (id INT PRIMARY KEY, time INT NOT NULL) WITHOUT ROWID");
        store.Define("CREATE TABLE IF NOT EXISTS server_key (id INT PRIMARY KEY, secret BLOB NOT NULL) WITHOUT ROWID");
        if (ServerName.MakeKey() is { } newKey)
        {
            key = store.Do(db =>
            {
                db.Run($"INSERT OR IGNORE INTO server_key VALUES (1, {newKey})");
                return db.Read($"SELECT secret FROM server_key WHERE id = 1", static row => row.GetFieldValue<byte[]>(0))[0];
            }).Result;
        }
        channels = new Channels(store);
        teams = new Teams(channels);
        var strangers = new Strangers(store, channels, teams);
        new Accounts(store, channels, strangers).AddTo(this);
        strangers.AddTo();
        new GardenAccounts(store).AddTo(this);
        new Payouts(store).AddTo(this);
        DayBook.AddTo(store);
        var calendar = new Calendar();
        calendar.AddTo(this, store);
        new Daily(store, calendar).AddTo(this);
        new SeasonPass(store, calendar).AddTo(this);
        new MedalCup(store, calendar).AddTo(this);
        new DessertKitchen(store, calendar).AddTo(this);
        new GiftCodes(store, settings.Folder).AddTo(this);
        new Letters(store).AddTo(this);
        new Shop(store, calendar).AddTo(this);
        new Reports(store, settings.Folder).AddTo(this);
        teams.AddTo(store);
        new TeamTreasure(store, calendar).AddTo(this, teams);

        door = new Door(settings);
        WebApplicationBuilder builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(static options =>
        {
            options.AddServerHeader = false;
            options.Limits.MaxRequestBodySize = LargestRecord;
        });
        door.Build(builder.WebHost);
        builder.Services.AddRoutingCore();
        builder.Services.AddSingleton<IHostLifetime, Guest>();
        app = builder.Build();
        door.Guard(app);
        app.UseWebSockets(new() { KeepAliveInterval = Silence, KeepAliveTimeout = Silence });
        app.MapGet($"{door.Path}/{Channel}",
            http => http.WebSockets.IsWebSocketRequest ? channels.Serve(http) : Task.FromResult(http.Response.StatusCode = StatusCodes.Status400BadRequest));
        app.MapPost($"{door.Path}/{{id}}", http => Count(http, Handle));
        app.MapMethods($"{door.Path}/health", [HttpMethods.Get, HttpMethods.Head], TellHealth);
    }

    /// <summary>Where it can be reached. Started there again, it is found by the games that know it.</summary>
    public string Address => app.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.First() + door.Path;

    /// <summary>Where games ask for everything else.</summary>
    public string RouterUrl => $"{Address}/{Router.ProtoId}";

    internal Store Store => store;

    /// <summary>Starts a server.</summary>
    /// <param name="folder">Where it keeps what it knows.</param>
    /// <param name="address">Where it can be reached; by default only by whoever starts it.</param>
    public static Task<GameServer> Start(string folder, string? address = null) =>
        Start(address is null ? Settings.Own(folder) : new Settings(folder, address));

    public static async Task<GameServer> Start(Settings settings)
    {
        var store = new Store(Path.Combine(settings.Folder, "players.db"));
        try
        {
            var server = new GameServer(store, settings);
            await server.app.StartAsync();
            server.neighbours = new Neighbours(server.channels, server.teams).Live(server.end.Token);
            var upkeep = new Upkeep(store, settings.Folder, () => server.traffic.Tell(server.channels.Players.Count));
            server.upkeep = Task.Run(() => upkeep.Live(server.end.Token));
            return server;
        }
        catch
        {
            // Whoever tries again finds the file free.
            await store.DisposeAsync();
            throw;
        }
    }

    /// <summary>Answers a kind of request.</summary>
    public void Answer<TRequest, TReply>(Func<TRequest, Task<TReply>> answer)
        where TRequest : ProtoReqBase<TReply>, new() where TReply : ProtoResponseBase, new() =>
        Answer<TRequest, TReply>((request, _) => answer(request));

    /// <summary>Answers a kind of request whose answer also depends on the address that it comes from.</summary>
    public void Answer<TRequest, TReply>(Func<TRequest, string, Task<TReply>> answer)
        where TRequest : ProtoReqBase<TReply>, new() where TReply : ProtoResponseBase, new() =>
        answers.Add(new TRequest().ProtoId, (typeof(TRequest), async (request, address) =>
        {
            try
            {
                return await answer((TRequest)request, address);
            }
            catch (Refusal refusal)
            {
                return new TReply { status = refusal.Status };
            }
            catch (Exception error) when (error is not Later)
            {
                ServerLog.Fail($"The server can't answer '{request.ProtoId}'", $"{error}");
                throw;
            }
        }
    ));

    /// <summary>Ends in order: nobody new comes in, who has asked gets an answer, and all that was told is kept.</summary>
    public async ValueTask DisposeAsync()
    {
        channels.Dispose();
        end.Cancel();
        await Task.WhenAll(neighbours, upkeep);
        using (var patience = new CancellationTokenSource(LastAnswers)) await app.StopAsync(patience.Token);
        await app.DisposeAsync();
        await store.DisposeAsync();
        door.Dispose();
    }

    async Task Handle(HttpContext http)
    {
        string id = (string)http.Request.RouteValues["id"]!;
        if (id == Router.ProtoId) await Reply(http, Introduce(http.Request, (await ReadRequest(http, Router.GetType()) as Proto_GetRouterReq)?.question));
        else if (id == UpdateCheck.ProtoId) await Reply(http, Judge((await ReadRequest(http, UpdateCheck.GetType()))?.appversion));
        else if (!answers.TryGetValue(id, out var known)) http.Response.StatusCode = StatusCodes.Status404NotFound;
        else if (await ReadRequest(http, known.Type) is not { device_id.Length: > 0 and <= Accounts.LongestId } request)
            http.Response.StatusCode = StatusCodes.Status400BadRequest;
        else if (!door.MayAsk(request.device_id!, 60 * Clock.Haste, 5 * Clock.Haste)) http.Response.StatusCode = StatusCodes.Status429TooManyRequests;
        else await Reply(http, await known.Answer(request, Door.AddressOf(http)));
    }

    async Task Count(HttpContext http, RequestDelegate answer)
    {
        long start = Stopwatch.GetTimestamp();
        bool isAnswered = false;
        try
        {
            await answer(http);
            isAnswered = http.Response.StatusCode == StatusCodes.Status200OK;
        }
        catch (Later later)
        {
            http.Response.StatusCode = later.Status;
        }
        finally
        {
            traffic.Note((string)http.Request.RouteValues["id"]!, Stopwatch.GetElapsedTime(start), isAnswered);
        }
    }

    /// <summary>It is well when it can keep what players do.</summary>
    async Task TellHealth(HttpContext http)
    {
        try
        {
            await store.Do(static db => db.Run($"INSERT OR REPLACE INTO health VALUES (1, {Clock.Now.ToUnixTimeSeconds()})"));
        }
        catch (NothingKept)
        {
            // The store knows.
        }
        bool isWell = store.IsSound;
        if (!isWell) http.Response.StatusCode = StatusCodes.Status503ServiceUnavailable;
        await http.Response.WriteAsync(isWell ? "well" : "Not everything can be kept");
    }

    async Task<ProtoReqBase?> ReadRequest(HttpContext http, Type type)
    {
        bool hasRecord = WithRecord.Contains(type);
        if (!hasRecord) http.Features.Get<IHttpMaxRequestBodySizeFeature>()!.MaxRequestBodySize = LargestRequest;
        using var body = new StreamReader(http.Request.Body, Encoding.UTF8);
        string text = await body.ReadToEndAsync(http.RequestAborted);
        await reading.WaitAsync(http.RequestAborted);
        try
        {
            if (JsonHelper.HasMoreParts(text, MostParts)) return null;
            var envelope = JsonHelper.DeserializeObject<PayloadEnvelope>(text);
            text = PayloadText.GZipDecompressString(envelope?.payload, hasRecord ? LargestRecordText : LargestText);
            return JsonHelper.HasMoreParts(text, MostParts) ? null : (ProtoReqBase?)JsonHelper.DeserializeObject(text, type, JsonHelper.MostOddInRequest);
        }
        finally
        {
            reading.Release();
        }
    }

    static Task Reply(HttpContext http, ProtoResponseBase reply) =>
        http.Response.WriteAsync(PayloadText.GZipCompressString(JsonHelper.SerializeObject(reply)), http.RequestAborted);

    /// <summary>Whether a game must be updated before it may play here.</summary>
    Proto_UpdateABResp Judge(string? version) =>
        new() { status = 0, is_force_update = Version.TryParse(version, out Version? game) && game < settings.Oldest };

    /// <summary>Tells who answers, and where: each request has an address of its own, under the name by which the game has reached the server.</summary>
    Proto_GetRouterResp Introduce(HttpRequest request, string? question)
    {
        var reply = new Proto_GetRouterResp
        {
            status = 0,
            router_list =
            [
                .. answers.Keys.Append(UpdateCheck.ProtoId).Select(id => new RouterData(id, $"{request.Scheme}://{request.Host}{door.Path}/{id}")),
                new(Channel, $"{(request.IsHttps ? "wss" : "ws")}://{request.Host}{door.Path}/{Channel}"),
            ],
        };
        if (key is not null && question is { Length: > 0 and <= Proto_GetRouterReq.LongestQuestion })
            (reply.server, reply.proof) = ServerName.Sign(key, question);
        return reply;
    }
}

/// <summary>Leaves the end to the program that the server runs in, which may be a game: a server of its own would catch what shall end that one.</summary>
sealed class Guest : IHostLifetime
{
    public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

    public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
}

/// <summary>A request that can't be answered now. Its game asks again by itself.</summary>
/// <param name="status">What the reply says of it in place of an answer.</param>
class Later(int status, string? why = null) : Exception(why)
{
    public int Status => status;
}

/// <summary>A request that is understood and not granted.</summary>
public sealed class Refusal(int status) : Exception
{
    public const int NotAllowed = ProtoResponseBase.NotAllowed;

    /// <summary>What is asked makes no sense.</summary>
    public const int Nonsense = 400;

    public int Status => status;
}
