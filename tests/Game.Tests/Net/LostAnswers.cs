namespace Hedgerow.Tests;

/// <summary>A network that loses the replies to one kind of request, and optionally the requests too.</summary>
sealed class LostAnswers(string request, bool isHeard = true) : HttpTransport
{
    readonly TaskCompletionSource<HttpReply> late = new();

    public Task? Sent { get; private set; }

    /// <summary>What the game receives instead of the reply, or null to let it wait.</summary>
    public HttpReply? Answer { get; init; }

    public bool IsOffline { get; set; }

    public override bool HasNetwork(string url) => !IsOffline;

    public override async Task<HttpReply> Post(string url, byte[] data)
    {
        if (!url.EndsWith($"/{request}", StringComparison.Ordinal)) return await Web.Post(url, data);
        await (Sent = isHeard ? Web.Post(url, data) : Task.CompletedTask);
        return Answer ?? await late.Task;
    }

    /// <summary>Delivers the reply late.</summary>
    public void Arrive() => late.SetResult(((Task<HttpReply>)Sent!).Result);
}
