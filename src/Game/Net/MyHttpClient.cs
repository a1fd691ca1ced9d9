using System.Collections;
using System.Text;

namespace Hedgerow;

/// <summary>Encodes requests and decodes replies in the format of the game's server, and shows loading indicators and error messages.</summary>
public sealed class MyHttpClient : HttpClient
{
    protected override IEnumerator HandleOnRequestStart(HttpRequestMsg request)
    {
        if (request.IsShowLoading) Permanent_CircleLoading.instance.ShowDelay();
        Address(request);
        yield return Loom.RunWorkThreadThenMainThread(() => Pack(request));
    }

    protected override void Address(HttpRequestMsg request)
    {
        request.RequestData.InitProto();
        request.Url = HttpWrapper.instance.GetProtoUrl(request.ProtoId);
    }

    protected override void Pack(HttpRequestMsg request)
    {
        string payload = PayloadText.GZipCompressString(JsonHelper.SerializeObject(request.RequestData));
        request.RequestDatas = Encoding.UTF8.GetBytes(JsonHelper.SerializeObject(new PayloadEnvelope(payload)));
    }

    protected override IEnumerator ReadReply(HttpRequestMsg request) => Loom.RunWorkThreadThenMainThread(() =>
    {
        // Some servers send the text as a JSON string.
        string text = PayloadText.GZipDecompressString(request.ResponseStr.Replace("\"", ""));
        request.Reply = (ProtoResponseBase?)JsonHelper.DeserializeObject(text, request.ResponseType);
    });

    /// <summary>Closes the spinner. It would cover the page that holds the reply back, and the player could not close that page.</summary>
    protected override void HandleOnReplyReceived(HttpRequestMsg request)
    {
        if (request.IsShowLoading) Permanent_CircleLoading.instance.Close();
    }

    protected override void HandleOnRequestComplete(HttpRequestMsg request)
    {
        if (request.Reply is { } reply)
        {
            LogUtil.Log($"{request.ProtoId} ({request.ResultCode}) returned status {reply.status}");
            reply.RequestResult = request.ResultCode;
        }
        else
        {
            LogUtil.Log($"No reply to request {request}");
            if (request.IsShowDefaultRequestFailedTips) Permanent_Tips.instance.Show("quest_net_fail",
                request.ResultCode == EHttpRequestResult.TimeOut ? "common_timed_out" : "quest_net_text",
                request.HandleRequestFailedTipsConfirm, isRequired: true);
        }
        // A handler that throws must not block the queue.
        World.Guard(() => request.HandleResponse?.Invoke(request.Reply), $"Handling the reply to '{request.ProtoId}'");
    }
}
