using System.Collections;
using System.Text;

namespace Hedgerow;

/// <summary>Packs requests as the game's server reads them, unpacks replies, and shows the player what must be waited for or has failed.</summary>
public sealed class MyHttpClient : HttpClient
{
    const float TimeUntilWheel = 0.5f;

    protected override IEnumerator HandleOnRequestStart(HttpRequestMsg request)
    {
        if (request.IsShowLoading) Permanent_CircleLoading.instance.ShowDelay(TimeUntilWheel);
        RequestEnvelope.Fill(request.RequestData);
        request.Url = HttpWrapper.instance.GetProtoUrl(request.ProtoId);
        yield return Loom.RunWorkThreadThenMainThread(() =>
        {
            string payload = PayloadText.GZipCompressString(JsonHelper.SerializeObject(request.RequestData));
            request.RequestDatas = Encoding.UTF8.GetBytes(JsonHelper.SerializeObject(new PayloadEnvelope(payload)));
        });
    }

    protected override IEnumerator HandleOnRequestComplete(HttpRequestMsg request)
    {
        if (request.IsShowLoading) Permanent_CircleLoading.instance.Close();
        ProtoResponseBase? reply = null;
        if (request.ResultCode == EHttpRequestResult.Success)
        {
            yield return Loom.RunWorkThreadThenMainThread(() =>
            {
                // Some servers send the text as a JSON string.
                string text = PayloadText.GZipDecompressString(Encoding.UTF8.GetString(request.ResponseDatas).Replace("\"", ""));
                reply = (ProtoResponseBase?)JsonHelper.DeserializeObject(text, request.ResponseType);
            });
            if (reply is null) request.ResultCode = EHttpRequestResult.TimeOut;
        }
        LogUtil.Log($"{request} is answered with status {reply?.status}");
        if (reply is not null) reply.RequestResult = request.ResultCode;
        else if (request.IsShowDefaultRequestFailedTips) Permanent_Tips.instance.Show("quest_net_fail", request.ResultCode == EHttpRequestResult.TimeOut ? "common_timed_out" : "quest_net_text", request.HandleRequestFailedTipsConfirm);
        // Whoever fails with a reply must not hold up the requests that wait.
        World.Guard(() => request.HandleResponse?.Invoke(reply), $"Handling the reply to '{request.ProtoId}'");
    }
}
