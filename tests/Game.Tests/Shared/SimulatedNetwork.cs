namespace Hedgerow.Tests;

/// <summary>Base class for the networks of tests. They reply within the call, so no game time passes while a real server works.</summary>
abstract class SimulatedNetwork : HttpTransport
{
    readonly TaskCompletionSource<HttpReply> late = new();

    public override bool HasNetwork(string url) => true;

    public sealed override Task<HttpReply> Post(string url, byte[] data) => Reply(url, data) is { } reply ? Task.FromResult(reply) : late.Task;

    /// <summary>Returns the reply to a request, or null to let the game wait for it.</summary>
    protected abstract HttpReply? Reply(string url, byte[] data);

    /// <summary>Delivers a reply for which the game is waiting.</summary>
    protected void Deliver(HttpReply reply) => late.SetResult(reply);

    /// <summary>Gets the reply of the real server.</summary>
    protected static HttpReply Ask(string url, byte[] data) => BackgroundWork.Web.Post(url, data).GetAwaiter().GetResult();
}
