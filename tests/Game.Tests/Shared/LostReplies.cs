namespace Hedgerow.Tests;

/// <summary>A network that loses the replies to one kind of request, and optionally the requests too.</summary>
sealed class LostReplies(string request, bool reachesServer = true) : SimulatedNetwork
{
    HttpReply lost;

    /// <summary>Whether the game has sent such a request.</summary>
    public bool HasRequest { get; private set; }

    /// <summary>What the game receives instead of the reply, or null to let it wait.</summary>
    public HttpReply? Answer { get; init; }

    public bool IsOffline { get; set; }

    public override bool HasNetwork(string url) => !IsOffline;

    /// <summary>Delivers the reply late.</summary>
    public void Arrive() => Deliver(lost);

    protected override HttpReply? Reply(string url, byte[] data)
    {
        if (!url.EndsWith($"/{request}", StringComparison.Ordinal)) return Ask(url, data);
        if (reachesServer) lost = Ask(url, data);
        HasRequest = true;
        return Answer;
    }
}
