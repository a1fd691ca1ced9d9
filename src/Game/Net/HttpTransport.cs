using System.Net;
using System.Net.Http.Headers;
using System.Net.NetworkInformation;

namespace Hedgerow;

/// <summary>The outcome of a request and the data received.</summary>
public readonly record struct HttpReply(EHttpRequestResult Result, byte[] Data);

/// <summary>The transport layer for all requests.</summary>
public abstract class HttpTransport
{
    public static HttpTransport Web { get; internal set; } = new WebTransport();

    /// <summary>Whether there is a network connection to reach an address.</summary>
    public abstract bool HasNetwork(string url);

    /// <summary>Downloads data. Never throws: errors are reported in the reply.</summary>
    public virtual Task<HttpReply> Get(string url) => Task.FromResult(new HttpReply(EHttpRequestResult.Failed, []));

    /// <summary>Posts data. Never throws: errors are reported in the reply.</summary>
    public abstract Task<HttpReply> Post(string url, byte[] data);

    sealed class WebTransport : HttpTransport
    {
        const int MaxReplySize = 16 << 20;

        readonly System.Net.Http.HttpClient client = new(new SocketsHttpHandler { Proxy = ExternalProxy.Instance, AllowAutoRedirect = false })
        {
            Timeout = TimeSpan.FromSeconds(15), MaxResponseContentBufferSize = MaxReplySize,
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
                LogUtil.LogWarning($"{url} returned status {(int)response.StatusCode}");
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
