namespace Hedgerow;

/// <summary>The server's calendar: fetched after each sign-in, with every scene and now and then, and kept for the next start.</summary>
public sealed partial class HttpWrapper
{
    const string ListCountdown = "ACTIVITY_LIST_COUNTDOWN";

    /// <summary>Most events end at midnight: within so many seconds all games ask what comes next.</summary>
    const int MostListDelay = 10;

    public void RequestActivityList()
    {
        var request = new Proto_ActivityListReq { user_data = TimedEvents.instance.Unsettled, drafts = GameConfig.Current.EnableKitchen };
        if (!IsLogin || !MemoryHelper.GetActivityState() || Http.ExistRequest(request.ProtoId)) return;
        long asked = ServerTimeManager.instance.CurrrentTimeStamp;
        HttpRequest(request, reply =>
        {
            if (reply.status != 0) return;
            TimedEvents.instance.Load(reply.valid_list, fromServer: true);
            TimedEvents.instance.Keep();
            AwaitNextList(reply.valid_list, asked);
        }, enqueue: true);
    }

    /// <summary>What ran when the game was played last runs on until the server says otherwise.</summary>
    public void LoadActivityFromCache() =>
        JsonHelper.DeserializeObjectWithCallback<List<ActivityInfo>>(MemoryHelper.GetActivityInfo(),
            list => TimedEvents.instance.Load(list ?? [], fromServer: false));

    /// <summary>Asks again when something in the list has ended for the server: what comes after it is not to be waited for.
    /// The answer may have been on its way for long, and the server's clock may be behind the game's.</summary>
    void AwaitNextList(List<ActivityInfo> list, long asked)
    {
        // What has ended and is still there waits for the player.
        Dictionary<string, ActivityUserData> unsettled = TimedEvents.instance.Unsettled;
        if (list.Where(entry => entry.left_time > 0 || !unsettled.ContainsKey($"{entry.event_id}")).Min(entry => (long?)entry.left_time) is { } left)
            CustomTimer.instance.SetTimerListener(ListCountdown,
                Math.Max(asked + left - ServerTimeManager.instance.CurrrentTimeStamp, 0) + Util.Random.Next(1, MostListDelay), RequestActivityList);
    }
}
