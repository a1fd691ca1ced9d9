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

/// <summary>Controls the access to a server: the address on which it listens, the check that requests come from games, and the rate limits.</summary>
sealed class RequestFilter
{
    /// <summary>The number of requests that one address can send at once and per second. Many machines may share it.</summary>
    const int MaxAtOnce = 3000, MaxPerSecond = 1000;

    static readonly AsyncLocal<string?> client = new();

    readonly Settings settings;
    readonly BindingAddress place;

    /// <summary>The only host name that a game's own server accepts. A web page could make another name point to this machine.</summary>
    readonly string? onlyHost;

    readonly PartitionedRateLimiter<string> rate = RateLimits.PerKey(MaxAtOnce, MaxPerSecond, TimeSpan.FromSeconds(1));

    public RequestFilter(Settings settings)
    {
        this.settings = settings;
        place = BindingAddress.Parse(settings.Address);
        if (Path.Length > 0 && IPAddress.TryParse(place.Host, out IPAddress? machine) && IPAddress.IsLoopback(machine)) onlyHost = place.Host;
    }

    /// <summary>The address of the client whose request is being handled. Null for the server's own jobs.</summary>
    public static string? Client { get => client.Value; set => client.Value = value; }

    /// <summary>The path before the name of each request.</summary>
    public string Path => place.PathBase;

    /// <summary>Sets the address on which the server listens, and its certificate.</summary>
    public void Build(IWebHostBuilder host)
    {
        bool isEncrypted = place.Scheme == Uri.UriSchemeHttps;
        host.UseKestrelHttpsConfiguration().UseUrls($"{place.Scheme}://{place.Host}:{place.Port}");
        if (settings.Certificate is not { } file)
        {
            if (isEncrypted) throw new FormatException($"{settings.Address} needs a --certificate");
            return;
        }
        if (!isEncrypted) ServerLog.Write($"The certificate is not used, because {settings.Address} doesn't start with https");
        X509Certificate2 own = X509Certificate2.CreateFromPemFile(file, settings.Key);
        // Windows doesn't accept a private key that exists only in memory.
        if (OperatingSystem.IsWindows()) own = X509CertificateLoader.LoadPkcs12(own.Export(X509ContentType.Pkcs12), password: null);
        // The file also contains the intermediate certificates.
        var chain = new X509Certificate2Collection();
        chain.ImportFromPemFile(file);
        host.ConfigureKestrel(options => options.ConfigureHttpsDefaults(https => (https.ServerCertificate, https.ServerCertificateChain) = (own, chain)));
    }

    /// <summary>Adds the checks that come before all request handlers.</summary>
    public void Guard(WebApplication app)
    {
        if (settings.Proxies.Count > 0)
        {
            // There may be several proxies in a row.
            var believed = new ForwardedHeadersOptions
            {
                ForwardedHeaders = ForwardedHeaders.XForwardedFor | ForwardedHeaders.XForwardedProto, ForwardLimit = null,
            };
            believed.KnownProxies.Clear();
            believed.KnownIPNetworks.Clear();
            foreach (IPNetwork proxy in settings.Proxies) believed.KnownIPNetworks.Add(proxy);
            app.UseForwardedHeaders(believed);
        }
        app.Use((http, next) =>
        {
            Client = AddressOf(http.Connection.RemoteIpAddress);
            return RefusalOf(http) is { } status ? Task.FromResult(http.Response.StatusCode = status) : next(http);
        });
    }

    /// <summary>The text that identifies an address. IPv6 addresses with the same first 48 bits may belong to one customer, so they count as one.</summary>
    public static string AddressOf(IPAddress? address) => address is { AddressFamily: AddressFamily.InterNetworkV6, IsIPv4MappedToIPv6: false }
        ? $"{new IPAddress([.. address.GetAddressBytes()[..6], .. new byte[10]])}/48" : $"{address?.MapToIPv4()}";

    /// <summary>The status with which a request is refused, or null if it is accepted.</summary>
    internal int? RefusalOf(HttpContext http)
    {
        // This header is removed earlier if the proxy is trusted.
        if (http.Request.Headers.ContainsKey("X-Forwarded-For"))
            ServerLog.Fail("Unknown proxy", $"requests come through {http.Connection.RemoteIpAddress}. If it is yours, add it with --proxy");
        // Channels are counted separately, so that they can still connect while there are too many requests.
        using RateLimitLease permit = rate.AttemptAcquire($"{HttpMethods.IsPost(http.Request.Method)} {AddressOf(http.Connection.RemoteIpAddress)}");
        if (permit.IsAcquired) return IsFromGame(http.Request) ? null : StatusCodes.Status403Forbidden;
        ServerLog.Fail("Too many requests", $"some from {http.Connection.RemoteIpAddress} are refused. If it is your proxy, add it with --proxy");
        return StatusCodes.Status429TooManyRequests;
    }

    /// <summary>Rejects requests from web pages. Browsers name the page in the Origin header, which games don't send.</summary>
    bool IsFromGame(HttpRequest request) =>
        !request.Headers.ContainsKey(HeaderNames.Origin) && (onlyHost is null || request.Host.Host == onlyHost)
            && (request.Method != HttpMethods.Post || request.HasJsonContentType());
}
