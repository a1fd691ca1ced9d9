using System.Net;
using System.Net.Http.Headers;
using System.Net.NetworkInformation;

namespace Hedgerow;

/// <summary>What came back for a request.</summary>
public readonly record struct HttpReply(EHttpRequestResult Result, byte[] Data);

/// <summary>The transport below all requests: posts and fetches bytes.</summary>
public abstract class HttpTransport
{
    public static HttpTransport Web { get; internal set; } = new WebTransport();

    /// <summary>Whether an address can be reached at all.</summary>
    public abstract bool HasNetwork(string url);

    /// <summary>Fetches a text. It never fails either.</summary>
    public virtual Task<HttpReply> Get(string url) => Task.FromResult(new HttpReply(EHttpRequestResult.Failed, []));

    /// <summary>Posts bytes. It never fails: its reply tells how it went.</summary>
    public abstract Task<HttpReply> Post(string url, byte[] data);

    sealed class WebTransport : HttpTransport
    {
        const int MostReply = 16 << 20;

        readonly System.Net.Http.HttpClient client = new(new SocketsHttpHandler { Proxy = OutwardProxy.Instance, AllowAutoRedirect = false })
        {
            Timeout = TimeSpan.FromSeconds(15), MaxResponseContentBufferSize = MostReply,
        };

        public override bool HasNetwork(string url) =>
            Uri.TryCreate(url, UriKind.Absolute, out Uri? place) && place.IsLoopback
                || GameConfig.Current.EnableNetwork && NetworkInterface.GetIsNetworkAvailable();

        public override Task<HttpReply> Get(string url) => Read(url, client.GetAsync);

        public override async Task<HttpReply> Post(string url, byte[] data)
        {
            using var body = new ByteArrayContent(data) { Headers = { ContentType = new MediaTypeHeaderValue("application/json") } };
            return await Read(url, url => client.PostAsync(url, body)).ConfigureAwait(false);
        }

        static async Task<HttpReply> Read(string url, Func<string, Task<HttpResponseMessage>> ask)
        {
            try
            {
                using HttpResponseMessage response = await ask(url).ConfigureAwait(false);
                byte[] reply = await response.Content.ReadAsByteArrayAsync().ConfigureAwait(false);
                if (response.StatusCode == HttpStatusCode.OK) return new(EHttpRequestResult.Success, reply);
                LogUtil.LogWarning($"{url} answers with {(int)response.StatusCode}");
            }
            catch (TaskCanceledException)
            {
                return new(EHttpRequestResult.TimeOut, []);
            }
            catch (Exception error)
            {
                LogUtil.LogWarning($"{url} can't be reached: {error.Message}");
            }
            return new(EHttpRequestResult.Failed, []);
        }
    }
}
