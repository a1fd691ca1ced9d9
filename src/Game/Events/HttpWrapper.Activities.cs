namespace Hedgerow;

/// <summary>The server's calendar: fetched after each sign-in, with every scene and now and then, and kept for the next start.</summary>
public sealed partial class HttpWrapper
{
    public void RequestActivityList()
    {
        var request = new Proto_ActivityListReq { user_data = TimedEvents.instance.Unsettled, drafts = GameConfig.Current.EnableKitchen };
        if (!IsLogin || !MemoryHelper.GetActivityState() || Http.ExistRequest(request.ProtoId)) return;
        HttpRequest(request, reply =>
        {
            if (reply.status != 0) return;
            TimedEvents.instance.Load(reply.valid_list, fromServer: true);
            TimedEvents.instance.Keep();
        }, enqueue: true);
    }

    /// <summary>What ran when the game was played last runs on until the server says otherwise.</summary>
    public void LoadActivityFromCache() =>
        JsonHelper.DeserializeObjectWithCallback<List<ActivityInfo>>(MemoryHelper.GetActivityInfo(),
            list => TimedEvents.instance.Load(list ?? [], fromServer: false));
}
