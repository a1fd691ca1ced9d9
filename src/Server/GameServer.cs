using System.Buffers;
using System.Diagnostics;
using System.IO.Pipelines;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace Hedgerow.Server;

/// <summary>The game server. Each feature registers handlers for its own requests.</summary>
public sealed class GameServer : IAsyncDisposable
{
    /// <summary>The maximum size of a request in bytes, and of the text that is compressed in it.
    /// What games send is much smaller, even with every level passed.</summary>
    internal const int MaxRequestSize = 1 << 15, MaxTextSize = 1 << 17;

    /// <summary>The maximum number of members and values in a JSON text. Save data counts as one value, because it is stored as text.</summary>
    const int MaxParts = 5000;

    /// <summary>The time after which a silent channel is pinged, and then closed if there is no reply.
    /// A device that sleeps or is offline must not keep its player from playing on another one.</summary>
    static readonly TimeSpan PingTime = TimeSpan.FromSeconds(15);

    /// <summary>The time limit for the last requests when the server shuts down.</summary>
    static readonly TimeSpan ShutdownTime = TimeSpan.FromSeconds(5);

    const string Channel = "channel";

    /// <summary>Requests that games send before they identify themselves.</summary>
    static readonly Proto_GetRouterReq Router = new();
    static readonly Proto_UpdateABReq UpdateCheck = new();

    readonly Dictionary<string, (Type Type, Func<ProtoReqBase, Task<ProtoResponseBase>> Answer)> answers = [];
    readonly Store store;
    readonly Settings settings;

    /// <summary>The secret that proves to games that this is the server they know, even if it has moved to another address with its database.
    /// Without one, games identify it by its address.</summary>
    readonly byte[]? key;
    readonly Channels channels;
    readonly Teams teams;
    readonly CancellationTokenSource end = new();
    readonly RequestFilter filter;
    readonly WebApplication app;
    readonly RequestStatistics statistics = new();

    Task simulation = Task.CompletedTask, maintenance = Task.CompletedTask;

    GameServer(Store store, Settings settings)
    {
        (this.store, this.settings) = (store, settings);
        store.Define("CREATE TABLE IF NOT EXISTS health (id INT PRIMARY KEY, time INT NOT NULL) WITHOUT ROWID");
        store.Define("CREATE TABLE IF NOT EXISTS server_key (id INT PRIMARY KEY, secret BLOB NOT NULL) WITHOUT ROWID");
        if (ServerIdentity.CreateKey() is { } newKey)
        {
            key = store.Do(db =>
            {
                db.Run($"INSERT OR IGNORE INTO server_key VALUES (1, {newKey})");
                return db.Read($"SELECT secret FROM server_key WHERE id = 1", static row => row.GetFieldValue<byte[]>(0))[0];
            }).Result;
        }
        channels = new Channels(store);
        teams = new Teams(channels);
        var newPlayers = new NewPlayers(store, channels, teams);
        var accounts = new Accounts(store, channels, newPlayers);
        accounts.AddTo(this);
        newPlayers.AddToStore();
        new PendingAwards(store).AddTo(this);
        DailyCounts.AddTo(store);
        var calendar = new Calendar();
        calendar.AddTo(this, store);
        new DailyRewards(store, calendar).AddTo(this);
        new SeasonPass(store, calendar).AddTo(this);
        new MedalCup(store, calendar).AddTo(this);
        new DessertKitchen(store, calendar).AddTo(this);
        new GiftCodes(store, settings.Folder).AddTo(this);
        new Letters(store).AddTo(this);
        new Shop(store, calendar).AddTo(this);
        new Reports(store, settings.Folder).AddTo(this);
        teams.AddTo(this, store);
        new GardenAccounts(store, accounts).AddTo(this);
        new TeamTreasure(store, calendar).AddTo(this, teams);

        filter = new RequestFilter(settings);
        var connections = new ConnectionLimiter(settings);
        WebApplicationBuilder builder = WebApplication.CreateEmptyBuilder(new());
        // By default, each connection could fill a megabyte with data that nobody has read yet.
        builder.WebHost.UseKestrelCore().UseSockets(static sockets => sockets.MaxReadBufferSize = MaxRequestSize).ConfigureKestrel(options =>
        {
            options.AddServerHeader = false;
            options.Limits.MaxRequestBodySize = MaxRequestSize;
            options.Limits.MaxConcurrentConnections = options.Limits.MaxConcurrentUpgradedConnections = ConnectionLimiter.Max;
            options.ConfigureEndpointDefaults(endpoint =>
            {
                // HTTP/2 allows many requests at once on a connection, but the limits count connections.
                endpoint.Protocols = HttpProtocols.Http1;
                endpoint.Use(connections.Limit);
            });
        });
        filter.Build(builder.WebHost);
        builder.Services.AddRoutingCore();
        builder.Services.AddSingleton<IHostLifetime, EmbeddedHostLifetime>();
        app = builder.Build();
        filter.Guard(app);
        app.UseWebSockets(new() { KeepAliveInterval = PingTime, KeepAliveTimeout = PingTime });
        app.MapGet($"{filter.Path}/{Channel}",
            http => http.WebSockets.IsWebSocketRequest ? channels.Serve(http) : Task.FromResult(http.Response.StatusCode = StatusCodes.Status400BadRequest));
        app.MapPost($"{filter.Path}/{{id}}", http => Count(http, Handle));
        app.MapMethods($"{filter.Path}/health", [HttpMethods.Get, HttpMethods.Head], ReportHealth);
    }

    /// <summary>The address of the server. Games that know it will find the server again if it restarts at the same address.</summary>
    public string Address => app.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.First() + filter.Path;

    /// <summary>The URL at which games ask for the addresses of all other requests.</summary>
    public string RouterUrl => $"{Address}/{Router.ProtoId}";

    internal Store Store => store;

    internal Channels Channels => channels;

    /// <summary>Starts a server.</summary>
    /// <param name="folder">The folder for its data.</param>
    /// <param name="address">The address on which it listens. By default, only the program that starts it can reach it.</param>
    public static Task<GameServer> Start(string folder, string? address = null) =>
        Start(address is null ? Settings.Own(folder) : new Settings(folder, address));

    public static async Task<GameServer> Start(Settings settings)
    {
        var store = new Store(Path.Combine(settings.Folder, "players.db"));
        try
        {
            var server = new GameServer(store, settings);
            await server.app.StartAsync();
            server.simulation = new SimulatedPlayers(server.channels, server.teams).Live(server.end.Token);
            var maintenance = new Maintenance(store, settings.Folder, () => server.statistics.Summarise(server.channels.Count));
            server.maintenance = Task.Run(() => maintenance.Live(server.end.Token));
            return server;
        }
        catch
        {
            // Release the file, so that the caller can try again.
            await store.DisposeAsync();
            throw;
        }
    }

    /// <summary>Registers a handler for a type of request.</summary>
    public void Answer<TRequest, TReply>(Func<TRequest, Task<TReply>> answer)
        where TRequest : ProtoReqBase<TReply>, new() where TReply : ProtoResponseBase, new() =>
        answers.Add(new TRequest().ProtoId, (typeof(TRequest), async request =>
        {
            try
            {
                return await answer((TRequest)request);
            }
            catch (RefusedException refusal)
            {
                return new TReply { status = refusal.Status };
            }
            catch (Exception error) when (error is not RetryLaterException)
            {
                ServerLog.Fail($"The request '{request.ProtoId}' failed", $"{error}");
                throw;
            }
        }
    ));

    /// <summary>Shuts down in order: accepts no new connections, answers pending requests, and stores all changes.</summary>
    public async ValueTask DisposeAsync()
    {
        channels.Dispose();
        end.Cancel();
        using (var timeout = new CancellationTokenSource(ShutdownTime)) await app.StopAsync(timeout.Token);
        await Task.WhenAll(simulation, maintenance);
        await app.DisposeAsync();
        await store.DisposeAsync();
    }

    async Task Handle(HttpContext http)
    {
        string id = (string)http.Request.RouteValues["id"]!;
        if (id == Router.ProtoId) await Reply(http, GetRoutes(http.Request, (Parse(await ReadBody(http), Router.GetType()) as Proto_GetRouterReq)?.question));
        else if (id == UpdateCheck.ProtoId) await Reply(http, CheckVersion(Parse(await ReadBody(http), UpdateCheck.GetType())?.appversion));
        else if (!answers.TryGetValue(id, out var known)) http.Response.StatusCode = StatusCodes.Status404NotFound;
        else if (await Process(http, known.Type, known.Answer) is { } reply) await Reply(http, reply);
        else http.Response.StatusCode = StatusCodes.Status400BadRequest;
    }

    /// <summary>Decompresses and answers a request. Returns null if it is invalid.</summary>
    async Task<ProtoResponseBase?> Process(HttpContext http, Type type, Func<ProtoReqBase, Task<ProtoResponseBase>> answer)
    {
        byte[] body = await ReadBody(http);
        // A small request can take some megabytes of memory once it is decompressed.
        using IDisposable place = await store.Enter();
        return Parse(body, type) is { device_id.Length: > 0 and <= Accounts.MaxIdLength } request ? await answer(request) : null;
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
        catch (RetryLaterException later)
        {
            http.Response.StatusCode = later.Status;
        }
        finally
        {
            statistics.Note((string)http.Request.RouteValues["id"]!, Stopwatch.GetElapsedTime(start), isAnswered);
        }
    }

    /// <summary>Reports whether the server is healthy, which means that it can store what players do.</summary>
    async Task ReportHealth(HttpContext http)
    {
        try
        {
            await store.Do(static db => db.Run($"INSERT OR REPLACE INTO health VALUES (1, {Clock.Now.ToUnixTimeSeconds()})"));
        }
        catch (RetryLaterException)
        {
            // If the disk has failed, IsHealthy is false now.
        }
        bool isWell = store.IsHealthy;
        if (!isWell) http.Response.StatusCode = StatusCodes.Status503ServiceUnavailable;
        await http.Response.WriteAsync(isWell ? "OK" : "Data can't be saved");
    }

    /// <summary>Reads a request to the end. Kestrel rejects those that are too large or too slow.</summary>
    static async Task<byte[]> ReadBody(HttpContext http)
    {
        PipeReader reader = http.Request.BodyReader;
        ReadResult all;
        // When the server shuts down, Kestrel interrupts this once, but the rest of the request still arrives.
        while ((all = await reader.ReadAtLeastAsync(MaxRequestSize + 1)).IsCanceled) reader.AdvanceTo(all.Buffer.Start, all.Buffer.End);
        byte[] body = all.Buffer.ToArray();
        reader.AdvanceTo(all.Buffer.End);
        return body;
    }

    static ProtoReqBase? Parse(byte[] body, Type type)
    {
        string? payload = ((PayloadEnvelope?)ReadJson(PayloadText.ReadUtf8(body), typeof(PayloadEnvelope)))?.payload;
        return (ProtoReqBase?)ReadJson(PayloadText.GZipDecompressString(payload, MaxTextSize), type);
    }

    static object? ReadJson(string text, Type type) =>
        JsonHelper.HasMoreTokens(text, MaxParts) ? null : JsonHelper.DeserializeObject(text, type, maxInvalidValues: 0);

    static Task Reply(HttpContext http, ProtoResponseBase reply) => http.Response.WriteAsync(PayloadText.GZipCompressString(JsonHelper.SerializeObject(reply)));

    /// <summary>Decides whether a game must be updated before it can play here.</summary>
    Proto_UpdateABResp CheckVersion(string? version) =>
        new() { status = 0, is_force_update = Version.TryParse(version, out Version? game) && game < settings.Oldest };

    /// <summary>Returns the server's identity and a URL for each type of request, with the host name that the game has used.</summary>
    Proto_GetRouterResp GetRoutes(HttpRequest request, string? question)
    {
        var reply = new Proto_GetRouterResp
        {
            status = 0,
            router_list =
            [
                .. answers.Keys.Append(UpdateCheck.ProtoId).Select(id => new RouterData(id, $"{request.Scheme}://{request.Host.Value}{filter.Path}/{id}")),
                new(Channel, $"{(request.IsHttps ? "wss" : "ws")}://{request.Host.Value}{filter.Path}/{Channel}"),
            ],
        };
        if (key is not null && question is { Length: > 0 and <= Proto_GetRouterReq.MaxQuestionLength })
            (reply.server, reply.proof) = ServerIdentity.Sign(key, question);
        return reply;
    }
}

/// <summary>Leaves shutdown to the program that runs the server, which may be a game. The default would catch the signals that end that program.</summary>
sealed class EmbeddedHostLifetime : IHostLifetime
{
    public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

    public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
}

/// <summary>Thrown if a request can't be answered now. The game repeats it automatically.</summary>
/// <param name="status">The HTTP status of the reply.</param>
class RetryLaterException(int status, string? why = null) : Exception(why)
{
    public int Status => status;
}

/// <summary>Thrown to refuse a request that was understood.</summary>
public sealed class RefusedException(int status) : Exception
{
    public const int NotAllowed = ProtoResponseBase.NotAllowed;

    /// <summary>The request is invalid.</summary>
    public const int Nonsense = ProtoResponseBase.Invalid;

    public int Status => status;
}
