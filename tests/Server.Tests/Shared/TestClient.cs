using System.Diagnostics;
using System.Net;
using System.Text;

namespace Hedgerow.Tests;

/// <summary>A client that talks to a server in the same way as the game.</summary>
sealed class TestClient(string routerUrl, string device)
{
    /// <summary>The timeout. Only failing tests wait this long.</summary>
    public static readonly TimeSpan MaxWaiting = TimeSpan.FromSeconds(60);

    static readonly System.Net.Http.HttpClient Http = new();

    readonly string root = routerUrl[..routerUrl.LastIndexOf('/')];

    /// <summary>The player id that the server has assigned to this client.</summary>
    public string? UserId { get; set; }

    /// <summary>The token of the account that is signed in, if any.</summary>
    public string? Token { get; set; }

    /// <summary>Additional headers of each request, such as those of a proxy or a browser.</summary>
    public Dictionary<string, string> Headers { get; } = [];

    /// <summary>Repeats a request until it gets the expected reply.</summary>
    public static async Task<T> Until<T>(Func<Task<T>> ask, Func<T, bool> isMeant)
    {
        long start = Stopwatch.GetTimestamp();
        while (true)
        {
            T answer = await ask();
            if (isMeant(answer)) return answer;
            if (Stopwatch.GetElapsedTime(start) > MaxWaiting) throw new TimeoutException($"Timed out, the response is still {answer}");
            await Task.Delay(10);
        }
    }

    public async Task<TReply> Ask<TReply>(ProtoReqBase<TReply> request) where TReply : ProtoResponseBase
    {
        (request.device_id, request.user_id, request.social_token) = (device, UserId, Token);
        string body = JsonHelper.SerializeObject(new PayloadEnvelope(PayloadText.GZipCompressString(JsonHelper.SerializeObject(request))));
        (HttpStatusCode status, string reply) = await Post(request.ProtoId, Encoding.UTF8.GetBytes(body));
        if (status != HttpStatusCode.OK) throw new System.Net.Http.HttpRequestException($"{status}");
        return JsonHelper.DeserializeObject<TReply>(PayloadText.GZipDecompressString(reply))!;
    }

    public async Task<Proto_LoginResp> Login()
    {
        Proto_LoginResp reply = await Ask(new Proto_LoginReq());
        UserId = reply.user_id;
        return reply;
    }

    public async Task<int> Upload(string archive) => (await Ask(new Proto_UploadArchiveReq { archive = archive })).status;

    public async Task<(HttpStatusCode Status, string Reply)> Post(string id, byte[] body)
    {
        using var request = new System.Net.Http.HttpRequestMessage(System.Net.Http.HttpMethod.Post, $"{root}/{id}")
        {
            Content = new System.Net.Http.ByteArrayContent(body) { Headers = { ContentType = new("application/json") } },
        };
        foreach ((string name, string value) in Headers)
            if (!request.Headers.TryAddWithoutValidation(name, value)) request.Content.Headers.ContentType = new(value);
        // The server closes the connection if a request is too large. By asking first, the client still learns why.
        request.Headers.ExpectContinue = body.Length > 1 << 20;
        using System.Net.Http.HttpResponseMessage response = await Http.SendAsync(request);
        return (response.StatusCode, await response.Content.ReadAsStringAsync());
    }
}
