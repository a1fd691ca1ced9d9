namespace Hedgerow;

/// <summary>The server's event calendar: requested after each sign-in, on each scene change, when an event ends,
/// when the clock is corrected and when the player returns to the game, and cached for the next start.</summary>
public sealed partial class HttpWrapper
{
    const string ListCountdown = "ACTIVITY_LIST_COUNTDOWN";

    /// <summary>Upper limit in seconds of the random delay before the next request.
    /// Most events end at midnight, and all clients would send their requests at once.</summary>
    const int MaxListDelay = 10;

    /// <summary>Minimum seconds between requests when the player returns to the game. The window of a computer gains the focus often.</summary>
    const long ResumeListRate = 60;

    long lastResumeList;

    /// <summary>The total correction of the clock at the last check.</summary>
    long correctedBefore;

    public void RequestActivityList()
    {
        var request = new Proto_ActivityListReq { user_data = TimedEvents.instance.UnclaimedRuns, drafts = GameConfig.Current.EnableKitchen };
        if (!IsLogin || !MemoryHelper.GetActivityState() || Http.ExistRequest(request.ProtoId)) return;
        long asked = ServerTimeManager.instance.CurrrentTimeStamp;
        HttpRequest(request, reply =>
        {
            if (reply.status != 0) return;
            KeepFilms(reply.valid_list);
            TimedEvents.instance.LoadActivityList(reply.valid_list, fromServer: true);
            TimedEvents.instance.SaveActivity();
            AwaitNextList(reply.valid_list, asked);
        }, enqueue: true);
    }

    /// <summary>Updates the events when the player returns to the game, because they may have changed in the meantime.</summary>
    void HandleOnResume_Activity()
    {
        long now = ServerTimeManager.instance.CurrrentTimeStamp;
        if (!IsLogin || Math.Abs(now - lastResumeList) < ResumeListRate) return;
        lastResumeList = now;
        RequestActivityList();
    }

    /// <summary>Updates the events after the clock has been corrected. With the wrong time, they may have ended too early.</summary>
    void UpdateAfterCorrection()
    {
        long corrected = ServerTimeManager.instance.Corrected;
        if (corrected == correctedBefore) return;
        correctedBefore = corrected;
        RequestActivityList();
    }

    /// <summary>Loads the events of the previous session, which stay active until the server sends a new list.</summary>
    public void LoadActivityFromCache() =>
        JsonHelper.DeserializeObjectWithCallback<List<ActivityInfo>>(MemoryHelper.GetActivityInfo(),
            list => TimedEvents.instance.LoadActivityList(list ?? [], fromServer: false));

    /// <summary>Schedules the next request for the time at which the first listed event ends on the server, so that its successor appears promptly.
    /// Counts from the time of the request: the reply may have been delayed, and the server's clock may be behind the client's.</summary>
    void AwaitNextList(List<ActivityInfo> list, long asked)
    {
        // Skip ended events that stay in the list only until the player claims their final award.
        Dictionary<string, ActivityUserData> unsettled = TimedEvents.instance.UnclaimedRuns;
        if (list.Where(entry => entry.left_time > 0 || !unsettled.ContainsKey($"{entry.event_id}")).Min(entry => (long?)entry.left_time) is { } left)
            CustomTimer.instance.SetTimerListener(ListCountdown,
                Math.Max(asked + left - ServerTimeManager.instance.CurrrentTimeStamp, 0) + Util.Random.Next(1, MaxListDelay), RequestActivityList);
    }
}
