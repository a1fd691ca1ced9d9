using System.Text;
using System.Text.Json.Nodes;

namespace Hedgerow.Tests;

/// <summary>A simulated server without a network. Replies as a test defines, and records when requests arrived.</summary>
sealed class TestServer(TestGame game) : SimulatedNetwork
{
    readonly DateTimeOffset began = game.Clock.Now;

    /// <summary>Replies by request name. Requests without one fail.</summary>
    public Dictionary<string, Func<JsonObject, ProtoResponseBase?>> Answers { get; } = [];

    /// <summary>The names of received requests, with the seconds at which they arrived.</summary>
    public List<(string Id, double Time)> Requests { get; } = [];

    /// <summary>The reply of an intermediary, such as a Wi-Fi login page, in place of the server's.</summary>
    public string? Stranger { get; set; }

    /// <summary>Seconds of game time since the start.</summary>
    public double Time => (game.Clock.Now - began).TotalSeconds;

    public override Task<HttpReply> Get(string url, TimeSpan maxTime) => Stranger is null
        ? base.Get(url, maxTime)
        : Task.FromResult(new HttpReply(EHttpRequestResult.Success, Encoding.UTF8.GetBytes(Stranger)));

    protected override HttpReply? Reply(string url, byte[] data)
    {
        string id = url.Split('/')[^1];
        Requests.Add((id, Time));
        if (Stranger is not null) return new HttpReply(EHttpRequestResult.Success, Encoding.UTF8.GetBytes(Stranger));
        string request = PayloadText.GZipDecompressString(JsonHelper.DeserializeObject<PayloadEnvelope>(Encoding.UTF8.GetString(data))!.payload);
        ProtoResponseBase? reply = Answers.GetValueOrDefault(id)?.Invoke(JsonNode.Parse(request)!.AsObject());
        return reply is null
            ? new HttpReply(EHttpRequestResult.Failed, [])
            : new HttpReply(EHttpRequestResult.Success, Encoding.UTF8.GetBytes(PayloadText.GZipCompressString(JsonHelper.SerializeObject(reply))));
    }
}
