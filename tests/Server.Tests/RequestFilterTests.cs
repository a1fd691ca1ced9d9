/*
 * Checks which requests the server answers and which client address it holds responsible for them.
 * Some tests use the server of the base class, and those that need other options start a second
 * one in a subfolder of the same data folder. Two call RequestFilter directly, and one only
 * Settings. Clients imitate browsers, proxies and neighbours by adding headers or by changing the
 * URL.
 */
using System.Net;
using System.Net.WebSockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Hedgerow.Server;
using Microsoft.AspNetCore.Http;

namespace Hedgerow.Tests;

/// <summary>Which requests the server accepts, and under which address.</summary>
public sealed class RequestFilterTests : ServerTest
{
    static readonly byte[] Nothing = "{}"u8.ToArray();

    [Theory]
    [InlineData("Origin", "https://evil.example", HttpStatusCode.Forbidden)]
    [InlineData("Content-Type", "text/plain", HttpStatusCode.Forbidden)]
    [InlineData("Host", "evil.example", HttpStatusCode.Forbidden)]
    [InlineData("User-Agent", "a game", HttpStatusCode.OK)]
    public async Task A_web_page_in_a_browser_gets_no_reply(string header, string value, HttpStatusCode expected)
    {
        // TestClient puts a Content-Type on the body instead of adding a second one, so that row
        // really sends text/plain.
        var page = new TestClient(server.RouterUrl, "page") { Headers = { [header] = value } };
        Assert.Equal(expected, (await page.Post("get_router", Nothing)).Status);

        using var channel = new ClientWebSocket();
        // Opening a channel is a GET request without a body, so the Content-Type row leaves the
        // header out and expects the channel to open. A refused handshake appears as a
        // WebSocketException.
        if (header != "Content-Type") channel.Options.SetRequestHeader(header, value);
        Task opening = channel.ConnectAsync(new Uri($"{server.Address.Replace("http", "ws")}/channel"), CancellationToken.None);
        if (expected == HttpStatusCode.OK || header == "Content-Type") await opening;
        else await Assert.ThrowsAsync<WebSocketException>(() => opening);
    }

    [Fact]
    public void Invented_methods_do_not_raise_the_limit_of_an_address()
    {
        // The filter is called without a server, which makes 20,000 requests quick.
        var filter = new RequestFilter(new Settings(folder, "http://127.0.0.1:0"));
        // Each request has a method of its own, M0, M1 and so on. If the filter counted per
        // method, every count would stay at 1 and no request would get status 429.
        Assert.Contains(StatusCodes.Status429TooManyRequests, Enumerable.Range(0, 20_000).Select(number => filter.RefusalOf(
            new DefaultHttpContext { Connection = { RemoteIpAddress = IPAddress.Loopback }, Request = { Method = $"M{number}" } })));
    }

    /// <summary>
    /// For IPv6 only the first 48 bits count, so 2001:db8:1:2::3 loses its fourth group, 2, and the
    /// rest. An IPv4 address in IPv6 form becomes plain IPv4 again.
    /// </summary>
    [Theory]
    [InlineData("2001:db8:1:2::3", "2001:db8:1::/48")]
    [InlineData("::ffff:192.0.2.1", "192.0.2.1")]
    public void All_addresses_of_a_customer_count_as_one_that_the_log_can_name(string address, string expected) =>
        Assert.Equal(expected, RequestFilter.AddressOf(IPAddress.Parse(address)));

    [Fact]
    public async Task The_game_s_own_server_rejects_requests_without_its_secret()
    {
        // The secret is part of the path in the server's address. GetLeftPart keeps only protocol,
        // host and port, so this client asks for /get_router without it.
        var neighbour = new TestClient($"{new Uri(server.Address).GetLeftPart(UriPartial.Authority)}/get_router", "neighbour");
        Assert.Equal(HttpStatusCode.NotFound, (await neighbour.Post("get_router", Nothing)).Status);
    }

    /// <summary>
    /// Versions are compared by number. As text, "1.9.3" would come after "1.10.0" and pass. The
    /// oldest version itself is still accepted.
    /// </summary>
    [Theory]
    [InlineData("1.9.3", true)]
    [InlineData("1.10.0", false)]
    public async Task An_outdated_game_is_rejected_before_it_identifies_the_player(string version, bool mustUpdate)
    {
        await using GameServer strict = await GameServer.Start(Settings.Read(["http://127.0.0.1:0", Path.Combine(folder, "strict"), "--oldest", "1.10.0"]));
        // This client has no device name and never logs in, so the reply can't depend on knowing
        // the player.
        var stranger = new TestClient(strict.RouterUrl, "");
        Assert.Equal(mustUpdate, (await stranger.Ask(new Proto_UpdateABReq { appversion = version })).is_force_update);
    }

    [Theory]
    [InlineData("127.0.0.1", "https://garden.example/login", Proto_GardenAccountResp.WrongPassword)]
    [InlineData("10.0.0.0/8", "http://garden.example/login", Proto_GardenAccountResp.TooManyTries)]
    public async Task A_proxy_named_by_the_operator_determines_the_client_s_address_and_protocol(string proxy, string address, int outcome)
    {
        await using GameServer behind = await GameServer.Start(Settings.Read(["http://127.0.0.1:0", Path.Combine(folder, "behind"), "--proxy", proxy]));
        TestClient From(string machine) =>
            new(behind.RouterUrl, machine) { Headers = { ["Host"] = "garden.example", ["X-Forwarded-Proto"] = "https", ["X-Forwarded-For"] = machine } };
        TestClient guesser = From("192.0.2.1");
        Assert.Equal(address, (await guesser.Ask(new Proto_GetRouterReq())).GetProtoId2UrlDic()["login"]);

        // These guesses use up the tries of the guesser's address. The next request comes from
        // another machine, and is only refused for too many tries if the server takes both for one
        // client.
        for (int i = 0; i < 21; i++) await guesser.Ask(new Proto_GardenAccountReq { name = "Clover", password = $"guess number {i}" });
        Assert.Equal(outcome, (await From("192.0.2.2").Ask(new Proto_GardenAccountReq { name = "Clover", password = "twelve snails" })).status);
    }

    /// <summary>If the server listens on an IPv6 address, the system and the log show IPv4 addresses in this form.</summary>
    [Theory]
    [InlineData("10.0.0.1", true)]
    [InlineData("::ffff:10.0.0.1", true)]
    [InlineData("10.0.0.2", false)]
    public void A_proxy_is_recognised_in_both_forms_of_its_address(string proxy, bool isKnown) =>
        Assert.Equal(isKnown, Settings.Read(["--proxy", proxy]).IsProxy(new IPEndPoint(IPAddress.Parse("::ffff:10.0.0.1"), 1)));

    [Fact]
    public async Task With_its_own_certificate_the_server_encrypts_connections()
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        using X509Certificate2 own = new CertificateRequest("CN=garden", key,
            HashAlgorithmName.SHA256).CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddDays(1));
        string file = Path.Combine(folder, "garden.pem");
        // One file holds both the certificate and its private key, as the option takes a single
        // path.
        File.WriteAllText(file, $"{own.ExportCertificatePem()}\n{key.ExportPkcs8PrivateKeyPem()}");
        await using GameServer safe = await GameServer.Start(Settings.Read(["https://127.0.0.1:0", Path.Combine(folder, "safe"), "--certificate", file]));

        // No authority vouches for a self-signed certificate, so this client accepts it by its
        // thumbprint, and no other.
        using var http = new System.Net.Http.HttpClient(new System.Net.Http.HttpClientHandler
        {
            ServerCertificateCustomValidationCallback = (_, shown, _, _) => shown!.Thumbprint == own.Thumbprint,
        });
        using System.Net.Http.HttpResponseMessage reply = await http.PostAsync(safe.RouterUrl,
            new System.Net.Http.StringContent("{}", new System.Net.Http.Headers.MediaTypeHeaderValue("application/json")));
        Dictionary<string, string> addresses =
            JsonHelper.DeserializeObject<Proto_GetRouterResp>(PayloadText.GZipDecompressString(await reply.Content.ReadAsStringAsync()))!.GetProtoId2UrlDic();
        // Game requests and the channel must both be encrypted: https becomes wss in the channel's
        // address.
        Assert.Equal(($"{safe.Address}/login", $"{safe.Address.Replace("https", "wss")}/channel"), (addresses["login"], addresses["channel"]));
        // The limits for each connection only work without HTTP/2.
        using var newer = new System.Net.Http.HttpRequestMessage(System.Net.Http.HttpMethod.Get, $"{safe.Address}/health")
        {
            Version = HttpVersion.Version20, VersionPolicy = System.Net.Http.HttpVersionPolicy.RequestVersionExact,
        };
        // RequestVersionExact forbids falling back to HTTP/1.1, so the request fails instead of
        // quietly using the older version.
        await Assert.ThrowsAsync<System.Net.Http.HttpRequestException>(() => http.SendAsync(newer));
    }
}
