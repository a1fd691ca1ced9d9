using System.Collections;

namespace Hedgerow;

/// <summary>Sends requests: some at once, others one after the other, each until it succeeds.</summary>
public abstract class HttpClient : Component, INetworkRequestHandler
{
    /// <summary>Seconds by which each failure in a row makes the next attempt wait longer.</summary>
    const int FAILED_REQUEST_FACTOR = 5;

    static readonly TimeSpan MostWaitingAtEnd = TimeSpan.FromSeconds(1);

    readonly Queue<HttpRequestMsg> _requestQueue = [];
    int _failedRequestTimes;

    /// <summary>What was sent last.</summary>
    Task sent = Task.CompletedTask;

    /// <summary>The transport, which sends and fetches bytes. Tests put their own there.</summary>
    public HttpTransport Transport { get; set; } = HttpTransport.Web;

    public bool EnableHandleMsg { get; set; } = true;

    public void Add2RequestList() => GameManager.instance.AddRequestHandler(this);

    public void Request(HttpRequestMsg request)
    {
        if (!request.IsEnqueue)
        {
            Begin(request);
            return;
        }
        _requestQueue.Enqueue(request);
        LoopRequest();
    }

    /// <summary>Whether a request of that name waits already.</summary>
    public bool ExistRequest(string protoId) => _requestQueue.Any(request => request.ProtoId == protoId);

    /// <summary>Whether what waits has been sent already and nobody has answered.</summary>
    public bool IsWithoutAnswer => _requestQueue.TryPeek(out HttpRequestMsg? first) && !first.IsNewRequest;

    /// <summary>Sends a request while the game ends, behind what is on its way. Nobody hears an answer, and nobody waits long for one.</summary>
    public void RequestLast(HttpRequestMsg request)
    {
        Address(request);
        Task before = sent;
        Task.Run(async () =>
        {
            Pack(request);
            await before;
            await Post(request);
        }).Wait(MostWaitingAtEnd);
    }

    /// <summary>Forgets all that waits. A request that runs comes to its end.</summary>
    public void ClearQueue() => _requestQueue.Clear();

    public void Logout() => ClearQueue();

    /// <summary>Writes the body and finds the address, before every attempt.</summary>
    protected abstract IEnumerator HandleOnRequestStart(HttpRequestMsg request);

    /// <summary>Names the sender, and finds the address.</summary>
    protected abstract void Address(HttpRequestMsg request);

    /// <summary>Writes the body. Any thread may do that.</summary>
    protected abstract void Pack(HttpRequestMsg request);

    /// <summary>Reads what came back. Without a reply in it the attempt has failed: anybody on the way may have answered.</summary>
    protected abstract IEnumerator ReadReply(HttpRequestMsg request, byte[] answer);

    /// <summary>Hands the reply over, or tells of a failure, after every attempt.</summary>
    protected abstract void HandleOnRequestComplete(HttpRequestMsg request);

    protected override void Created() => Add2RequestList();

    void LoopRequest()
    {
        if (_requestQueue.TryPeek(out HttpRequestMsg? first) && first.ResultCode != EHttpRequestResult.Requesting) Begin(first);
    }

    void Begin(HttpRequestMsg request)
    {
        request.ResultCode = EHttpRequestResult.Requesting;
        Run(DoRequest(request));
    }

    IEnumerator DoRequest(HttpRequestMsg request)
    {
        yield return HandleOnRequestStart(request);
        if (request is { IsEnqueue: true, IsNewRequest: false }) yield return Wait.Real(++_failedRequestTimes * FAILED_REQUEST_FACTOR);

        Task<HttpReply> answer = Post(request);
        sent = answer;
        while (!answer.IsCompleted) yield return null;
        (EHttpRequestResult result, byte[] bytes) = answer.Result;
        request.Reply = null;
        if (result == EHttpRequestResult.Success)
        {
            yield return ReadReply(request, bytes);
            if (request.Reply is null) result = EHttpRequestResult.TimeOut;
        }
        // A page that is being replaced must not hear of anything.
        while (!EnableHandleMsg) yield return null;

        request.ResultCode = result;
        bool isSuccess = result == EHttpRequestResult.Success;
        if (isSuccess || request.ResultCode == EHttpRequestResult.NoInternet) _failedRequestTimes = 0;
        if (isSuccess && _requestQueue.TryPeek(out HttpRequestMsg? first) && first == request) _requestQueue.Dequeue();
        request.IsNewRequest = isSuccess;
        // The next one may need what this reply brings.
        HandleOnRequestComplete(request);
        LoopRequest();
    }

    Task<HttpReply> Post(HttpRequestMsg request)
    {
        if (string.IsNullOrEmpty(request.Url)) return Task.FromResult(new HttpReply(EHttpRequestResult.NoURL, []));
        return Transport.HasNetwork(request.Url)
            ? Transport.Post(request.Url, request.RequestDatas)
            : Task.FromResult(new HttpReply(EHttpRequestResult.NoInternet, []));
    }
}
