namespace Hedgerow.Tests;

/// <summary>Everything that works for the game in real time: background threads and servers.</summary>
static class BackgroundWork
{
    static readonly AwaitedTransport web = new(HttpTransport.Web);

    /// <summary>The connection to real servers.</summary>
    public static HttpTransport Web => web;

    static bool AreDone => !World.Current.IsLoading && !Loom.IsBusy && !web.IsAsked
        && !(WebSocketWrapper.instance.Exists() && WebSocketWrapper.instance.IsReplyPending);

    /// <summary>Waits until no background work is left.</summary>
    public static void Finish() => Assert.True(SpinWait.SpinUntil(static () => AreDone, TestClient.MaxWaiting), "A worker or a server never ends");

    /// <summary>Tracks whether any reply is still outstanding.</summary>
    sealed class AwaitedTransport(HttpTransport web) : HttpTransport
    {
        Task answers = Task.CompletedTask;

        public bool IsAsked => !answers.IsCompleted;

        public override bool HasNetwork(string url) => web.HasNetwork(url);

        public override Task<HttpReply> Get(string url, TimeSpan maxTime) => Note(web.Get(url, maxTime));

        public override Task<HttpReply> Post(string url, byte[] data) => Note(web.Post(url, data));

        public override Task<bool> Download(string url, Stream to, TimeSpan maxPause, Action<int>? onReceived = null) =>
            Note(web.Download(url, to, maxPause, onReceived));

        Task<T> Note<T>(Task<T> answer)
        {
            // Worker threads send requests too.
            lock (web) answers = Task.WhenAll(answers, answer);
            return answer;
        }
    }
}
