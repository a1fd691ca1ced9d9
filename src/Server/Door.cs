using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography.X509Certificates;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.HttpOverrides;
using Microsoft.Net.Http.Headers;
using IPNetwork = System.Net.IPNetwork;

namespace Hedgerow.Server;

/// <summary>The way into a server: where it listens, who may ask, and how often.</summary>
sealed class Door : IDisposable
{
    readonly Settings settings;
    readonly BindingAddress place;

    /// <summary>The host under which alone a game's own server answers: a page of the web may have led another name here.</summary>
    readonly string? onlyHost;

    readonly PartitionedRateLimiter<Sender> rate =
        PartitionedRateLimiter.Create<Sender, Sender>(static sender => RateLimitPartition.GetTokenBucketLimiter(sender, static sender => new()
        {
            TokenLimit = sender.MostAtOnce,
            TokensPerPeriod = sender.EachSecond,
            ReplenishmentPeriod = TimeSpan.FromSeconds(1),
            AutoReplenishment = true,
        }));

    public Door(Settings settings)
    {
        this.settings = settings;
        place = BindingAddress.Parse(settings.Address);
        if (Path.Length > 0 && IPAddress.TryParse(place.Host, out IPAddress? machine) && IPAddress.IsLoopback(machine)) onlyHost = place.Host;
    }

    /// <summary>What stands before the name of each request.</summary>
    public string Path => place.PathBase;

    /// <summary>Chooses where the server listens.</summary>
    public void Build(IWebHostBuilder host)
    {
        host.UseKestrelHttpsConfiguration().UseUrls($"{place.Scheme}://{place.Host}:{place.Port}");
        if (settings.Certificate is not { } file)
        {
            if (place.Scheme == Uri.UriSchemeHttps) throw new FormatException($"{settings.Address} needs a --certificate");
            return;
        }
        X509Certificate2 own = X509Certificate2.CreateFromPemFile(file, settings.Key);
        // Windows uses no key that lies only in memory.
        if (OperatingSystem.IsWindows()) own = X509CertificateLoader.LoadPkcs12(own.Export(X509ContentType.Pkcs12), password: null);
        // The certificates of those who vouch for it follow in the same file.
        var chain = new X509Certificate2Collection();
        chain.ImportFromPemFile(file);
        host.ConfigureKestrel(options => options.ConfigureHttpsDefaults(https => (https.ServerCertificate, https.ServerCertificateChain) = (own, chain)));
    }

    /// <summary>Stands before all that the server answers.</summary>
    public void Guard(WebApplication app)
    {
        if (settings.Proxies.Count > 0)
        {
            // One proxy may stand behind another.
            var believed = new ForwardedHeadersOptions
            {
                ForwardedHeaders = ForwardedHeaders.XForwardedFor | ForwardedHeaders.XForwardedProto, ForwardLimit = null,
            };
            believed.KnownProxies.Clear();
            believed.KnownIPNetworks.Clear();
            foreach (IPNetwork proxy in settings.Proxies) believed.KnownIPNetworks.Add(proxy);
            app.UseForwardedHeaders(believed);
        }
        app.Use((http, next) => RefusalOf(http) is { } status ? Task.FromResult(http.Response.StatusCode = status) : next(http));
    }

    /// <summary>Whether somebody may ask once more.</summary>
    /// <param name="mostAtOnce">Requests that they may send at once.</param>
    /// <param name="eachSecond">Requests that they gain each second.</param>
    public bool MayAsk(string name, int mostAtOnce, int eachSecond)
    {
        using RateLimitLease turn = rate.AttemptAcquire(new Sender(name, mostAtOnce, eachSecond));
        return turn.IsAcquired;
    }

    public void Dispose() => rate.Dispose();

    /// <summary>From where somebody asks. A line with long addresses may have all that are alike in their first 48 bits: they count as one.</summary>
    public static string AddressOf(HttpContext http) =>
        http.Connection.RemoteIpAddress is { AddressFamily: AddressFamily.InterNetworkV6, IsIPv4MappedToIPv6: false } address
            ? Convert.ToHexString(address.GetAddressBytes()[..6]) : $"{http.Connection.RemoteIpAddress?.MapToIPv4()}";

    int? RefusalOf(HttpContext http)
    {
        // What a proxy says is gone by now if it is believed.
        if (http.Request.Headers.ContainsKey("X-Forwarded-For"))
            ServerLog.Fail("A proxy is not known", $"players come through {http.Connection.RemoteIpAddress}: if that is yours, name it with --proxy");
        if (!IsFromGame(http.Request)) return StatusCodes.Status403Forbidden;
        // Many machines may share an address.
        return MayAsk($"{http.Request.Method} {AddressOf(http)}", 3000, 1000) ? null : StatusCodes.Status429TooManyRequests;
    }

    /// <summary>Refuses pages of the web: browsers name the page that asks in the header Origin, and games have none.</summary>
    bool IsFromGame(HttpRequest request) =>
        !request.Headers.ContainsKey(HeaderNames.Origin) && (onlyHost is null || request.Host.Host == onlyHost)
            && (request.Method != HttpMethods.Post || request.HasJsonContentType());

    readonly record struct Sender(string Name, int MostAtOnce, int EachSecond);
}
