using System.Text;
using System.Text.Json.Nodes;

namespace Hedgerow.Tests;

/// <summary>A server without a network: answers requests as a test says, and notes when they came.</summary>
sealed class TestServer(TestGame game) : HttpTransport
{
    readonly DateTimeOffset began = game.Clock.Now;

    /// <summary>Replies by the names of requests; those without one fail.</summary>
    public Dictionary<string, Func<JsonObject, ProtoResponseBase?>> Answers { get; } = [];

    /// <summary>Requests by their names, with the seconds at which they came.</summary>
    public List<(string Id, double Time)> Heard { get; } = [];

    /// <summary>What somebody on the way answers in the server's place.</summary>
    public string? Stranger { get; set; }

    /// <summary>Seconds that have passed for the game.</summary>
    public double Time => (game.Clock.Now - began).TotalSeconds;

    public override bool HasNetwork(string url) => true;

    public override Task<HttpReply> Get(string url) => Stranger is null
        ? base.Get(url)
        : Task.FromResult(new HttpReply(EHttpRequestResult.Success, Encoding.UTF8.GetBytes(Stranger)));

    public override Task<HttpReply> Post(string url, byte[] data)
    {
        string id = url.Split('/')[^1];
        Heard.Add((id, Time));
        if (Stranger is not null) return Task.FromResult(new HttpReply(EHttpRequestResult.Success, Encoding.UTF8.GetBytes(Stranger)));
        string request = PayloadText.GZipDecompressString(JsonHelper.DeserializeObject<PayloadEnvelope>(Encoding.UTF8.GetString(data))!.payload);
        ProtoResponseBase? reply = Answers.GetValueOrDefault(id)?.Invoke(JsonNode.Parse(request)!.AsObject());
        return Task.FromResult(reply is null
            ? new HttpReply(EHttpRequestResult.Failed, [])
            : new(EHttpRequestResult.Success, Encoding.UTF8.GetBytes(PayloadText.GZipCompressString(JsonHelper.SerializeObject(reply)))));
    }
}
