namespace Hedgerow.Tests;

/// <summary>All who work for the game in real time: its workers and its servers.</summary>
static class Others
{
    static readonly AwaitedTransport web = new(HttpTransport.Web);

    /// <summary>The way to real servers.</summary>
    public static HttpTransport Web => web;

    static bool AreDone => !World.Current.IsLoading && !Loom.IsBusy && !web.IsAsked
        && !(WebSocketWrapper.instance.Exists() && WebSocketWrapper.instance.IsServerAsked);

    /// <summary>Waits until nobody has anything to do for the game.</summary>
    public static void Finish() => Assert.True(SpinWait.SpinUntil(static () => AreDone, TestClient.MostWaiting), "A worker or a server never ends");

    /// <summary>Knows whether somebody has yet to answer.</summary>
    sealed class AwaitedTransport(HttpTransport web) : HttpTransport
    {
        Task answers = Task.CompletedTask;

        public bool IsAsked => !answers.IsCompleted;

        public override bool HasNetwork(string url) => web.HasNetwork(url);

        public override Task<HttpReply> Get(string url) => Note(web.Get(url));

        public override Task<HttpReply> Post(string url, byte[] data) => Note(web.Post(url, data));

        Task<HttpReply> Note(Task<HttpReply> answer)
        {
            answers = Task.WhenAll(answers, answer);
            return answer;
        }
    }
}
