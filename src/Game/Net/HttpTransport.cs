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
    public virtual Task<HttpReply> Get(string url, TimeSpan maxTime) => Task.FromResult(new HttpReply(EHttpRequestResult.Failed, []));

    /// <summary>Downloads a file of any size. Returns false if it is missing or incomplete. Throws only if the disk is full.</summary>
    /// <param name="maxPause">The longest time without any data before the download fails.</param>
    /// <param name="onReceived">Called on a worker thread with the number of new bytes.</param>
    public virtual Task<bool> Download(string url, Stream to, TimeSpan maxPause, Action<int>? onReceived = null) => Task.FromResult(false);

    /// <summary>Posts data. Never throws: errors are reported in the reply.</summary>
    public abstract Task<HttpReply> Post(string url, byte[] data);

    sealed class WebTransport : HttpTransport
    {
        const int MaxReplySize = 16 << 20;

        static readonly TimeSpan MaxPostTime = TimeSpan.FromSeconds(15);

        readonly System.Net.Http.HttpClient client = new(new SocketsHttpHandler { Proxy = ExternalProxy.Instance, AllowAutoRedirect = false })
        {
            Timeout = Timeout.InfiniteTimeSpan, MaxResponseContentBufferSize = MaxReplySize,
        };

        public override bool HasNetwork(string url) =>
            Uri.TryCreate(url, UriKind.Absolute, out Uri? place) && place.IsLoopback
                || GameConfig.Current.EnableNetwork && NetworkInterface.GetIsNetworkAvailable();

        public override Task<HttpReply> Get(string url, TimeSpan maxTime) => Read(url, maxTime, limit => client.GetAsync(url, limit));

        public override async Task<bool> Download(string url, Stream to, TimeSpan maxPause, Action<int>? onReceived = null)
        {
            try
            {
                using var stalled = new CancellationTokenSource(maxPause);
                using HttpResponseMessage response = await client.GetAsync(url, HttpCompletionOption.ResponseHeadersRead, stalled.Token).ConfigureAwait(false);
                response.EnsureSuccessStatusCode();
                await using Stream from = await response.Content.ReadAsStreamAsync(stalled.Token).ConfigureAwait(false);
                byte[] part = new byte[1 << 16];
                for (int length; (length = await from.ReadAsync(part, stalled.Token).ConfigureAwait(false)) > 0;)
                {
                    await to.WriteAsync(part.AsMemory(0, length), stalled.Token).ConfigureAwait(false);
                    onReceived?.Invoke(length);
                    stalled.CancelAfter(maxPause);
                }
                return true;
            }
            catch (Exception error) when (!FileHelper.IsDiskFull(error))
            {
                LogUtil.LogWarning($"{url} can't be downloaded: {error.Message}");
                return false;
            }
        }

        public override async Task<HttpReply> Post(string url, byte[] data)
        {
            using var body = new ByteArrayContent(data) { Headers = { ContentType = new MediaTypeHeaderValue("application/json") } };
            return await Read(url, MaxPostTime, limit => client.PostAsync(url, body, limit)).ConfigureAwait(false);
        }

        static async Task<HttpReply> Read(string url, TimeSpan maxTime, Func<CancellationToken, Task<HttpResponseMessage>> ask)
        {
            using var limit = new CancellationTokenSource(maxTime);
            try
            {
                using HttpResponseMessage response = await ask(limit.Token).ConfigureAwait(false);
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
