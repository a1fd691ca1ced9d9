using System.Collections;
using System.Text;

namespace Hedgerow;

/// <summary>Sends requests. Some are sent immediately; others are queued, sent one after the other and retried until they succeed.</summary>
public abstract class HttpClient : Component, INetworkRequestHandler
{
    /// <summary>Seconds by which each consecutive failure extends the delay before the next attempt.</summary>
    const int FAILED_REQUEST_FACTOR = 5;

    static readonly TimeSpan MaxWaitOnQuit = TimeSpan.FromSeconds(1);

    readonly Queue<HttpRequestMsg> _requestQueue = [];
    int _failedRequestTimes;

    /// <summary>The latest transmission.</summary>
    Task sent = Task.CompletedTask;

    /// <summary>The transport that sends and receives the data. Tests replace it.</summary>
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

    /// <summary>Whether a request with this id is queued.</summary>
    public bool ExistRequest(string protoId) => _requestQueue.Any(request => request.ProtoId == protoId);

    /// <summary>Whether the first queued request has been sent but not answered.</summary>
    public bool IsUnanswered => _requestQueue.TryPeek(out HttpRequestMsg? first) && !first.IsNewRequest;

    /// <summary>Sends a request while the game is closing, after the one in progress. Ignores the reply and waits only briefly.</summary>
    public void RequestOnQuit(HttpRequestMsg request)
    {
        Address(request);
        Task before = sent;
        Task.Run(async () =>
        {
            Pack(request);
            await before;
            await Post(request);
        }).Wait(MaxWaitOnQuit);
    }

    /// <summary>Removes all queued requests. A request in progress is completed.</summary>
    public void ClearQueue() => _requestQueue.Clear();

    public void Logout() => ClearQueue();

    /// <summary>Whether the game may use the network and there is one. A server on this machine is always available.</summary>
    public bool HasNetwork() => Transport.HasNetwork(HttpWrapper.instance.GetProtoUrl(Proto_GetRouterReq.PROTO_ID_ROUTER) ?? "");

    /// <summary>Downloads a text from any address.</summary>
    public IEnumerator DoGetRequest(string address, Action<string>? onSuccess = null, Action<EHttpRequestResult>? onFailed = null, float maxSeconds = 10)
    {
        Task<HttpReply> answer = Transport.HasNetwork(address)
            ? Transport.Get(address, TimeSpan.FromSeconds(maxSeconds)) : Task.FromResult(new HttpReply(EHttpRequestResult.NoInternet, []));
        yield return Wait.Until(() => answer.IsCompleted && EnableHandleMsg);
        (EHttpRequestResult result, byte[] text) = answer.Result;
        if (result == EHttpRequestResult.Success) onSuccess?.Invoke(Encoding.UTF8.GetString(text));
        else
        {
            LogUtil.LogWarning($"Request to {address} failed: {result}");
            onFailed?.Invoke(result);
        }
    }

    /// <summary>Sets the address and the body. Called before each attempt.</summary>
    protected abstract IEnumerator HandleOnRequestStart(HttpRequestMsg request);

    /// <summary>Sets the sender and the address.</summary>
    protected abstract void Address(HttpRequestMsg request);

    /// <summary>Creates the body. Can run on any thread.</summary>
    protected abstract void Pack(HttpRequestMsg request);

    /// <summary>Called as soon as a request has succeeded or failed, even if its reply can't be handled yet.</summary>
    protected virtual void HandleOnReplyReceived(HttpRequestMsg request) { }

    /// <summary>Reads the response. Without a valid reply in it, the attempt has failed: a proxy, for example, may have sent it.</summary>
    protected abstract IEnumerator ReadReply(HttpRequestMsg request);

    /// <summary>Passes on the reply, or reports the failure. Called after each attempt.</summary>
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
        if (request is { IsEnqueue: true, IsNewRequest: false })
        {
            // Wait first: the server may send new addresses in the meantime.
            yield return Wait.Real(++_failedRequestTimes * FAILED_REQUEST_FACTOR);
            // The queue was cleared, for example because another player has signed in.
            if (!_requestQueue.TryPeek(out HttpRequestMsg? next) || next != request) yield break;
        }
        yield return HandleOnRequestStart(request);
        Task<HttpReply> answer = Post(request);
        sent = answer;
        while (!answer.IsCompleted) yield return null;
        (EHttpRequestResult result, request.ResponseDatas) = answer.Result;
        request.Reply = null;
        if (result == EHttpRequestResult.Success)
        {
            yield return ReadReply(request);
            if (request.Reply is null) (result, request.ResponseDatas) = (EHttpRequestResult.TimeOut, []);
        }
        HandleOnReplyReceived(request);
        // Hold the reply back while the scene is changing or the account is in use on another machine.
        while (!EnableHandleMsg) yield return null;

        request.ResultCode = result;
        bool isSuccess = result == EHttpRequestResult.Success;
        if (isSuccess || request.ResultCode == EHttpRequestResult.NoInternet) _failedRequestTimes = 0;
        if (isSuccess && _requestQueue.TryPeek(out HttpRequestMsg? first) && first == request) _requestQueue.Dequeue();
        request.IsNewRequest &= isSuccess;
        // Handle this reply before sending the next request, which may depend on it.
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
