namespace Hedgerow.Tests;

/// <summary>A network in which the answers to a kind of request get lost, and perhaps the requests too.</summary>
sealed class LostAnswers(string request, bool isHeard = true) : HttpTransport
{
    readonly TaskCompletionSource<HttpReply> late = new();

    public Task? Sent { get; private set; }

    /// <summary>What the game gets in place of the answer; otherwise it waits.</summary>
    public HttpReply? Answer { get; init; }

    public bool IsOffline { get; set; }

    public override bool HasNetwork(string url) => !IsOffline;

    public override async Task<HttpReply> Post(string url, byte[] data)
    {
        if (!url.EndsWith($"/{request}", StringComparison.Ordinal)) return await Web.Post(url, data);
        await (Sent = isHeard ? Web.Post(url, data) : Task.CompletedTask);
        return Answer ?? await late.Task;
    }

    /// <summary>The answer comes after all.</summary>
    public void Arrive() => late.SetResult(((Task<HttpReply>)Sent!).Result);
}
