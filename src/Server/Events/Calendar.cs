using System.Text.Json.Nodes;

namespace Hedgerow.Server;

/// <summary>The schedule of all events, which repeat automatically.</summary>
sealed class Calendar
{
    /// <summary>The file with the schedule, next to the program.</summary>
    static readonly string File = Path.Combine(AppContext.BaseDirectory, "server", "calendar.json");

    readonly List<(Plan When, JsonObject What)> events = [];
    readonly List<Action<Database, string, ActivityInfo>> fillings = [];

    public Calendar()
    {
        foreach (JsonNode? entry in JsonHelper.DeserializeObject<JsonArray>(System.IO.File.ReadAllText(File))
            ?? throw new InvalidDataException($"{File} contains no list of events"))
        {
            JsonObject what = entry!.AsObject();
            var when = (Plan)JsonHelper.ReadTree(what.DeepClone(), typeof(Plan))!;
            events.Add((when, what));
            if (when.first == default || when.every_days <= 0 || when.lasts_days <= 0)
                ServerLog.Fail($"Event {when.event_id} in '{File}' has no valid schedule", "it needs first, every_days and lasts_days");
            foreach (bool isDecember in (bool[])[false, true])
            {
                ActivityInfo info = Read(what, isDecember);
                if (info.FindError() is { } error) ServerLog.Fail($"Event {info.event_id} in '{File}' can't start", error);
                else if (info.FindWarning() is { } warning) ServerLog.Fail($"Event {info.event_id} in '{File}' has a mistake", warning);
            }
        }
    }

    public void AddTo(GameServer server, Store store) => server.Answer<Proto_ActivityListReq, Proto_ActivityListResp>(request =>
    {
        // All requests share the store, so do everything that doesn't need the database before.
        List<ActivityInfo> running = On(Clock.Now, request.user_data, request.drafts);
        return store.Do(db =>
        {
            if (Accounts.CurrentOf(db, request.device_id, request.social_token) is { } player)
                foreach (ActivityInfo entry in running)
                    foreach (Action<Database, string, ActivityInfo> fill in fillings) fill(db, player, entry);
            return new Proto_ActivityListResp { status = 0, valid_list = running };
        });
    });

    /// <summary>Registers a function that adds each player's own data to the entries of an event.</summary>
    public void Fill<T>(EActivityType type, Action<Database, string, T> fill) where T : ActivityInfo => fillings.Add((db, player, entry) =>
    {
        if (entry.event_id == (int)type && entry is T own) fill(db, player, own);
    });

    /// <summary>The events that run at a given time, each with the number of its run.</summary>
    /// <param name="unsettled">By event id: the run whose last award the player hasn't claimed yet. It is returned instead of the next one.</param>
    /// <param name="drafts">Whether to include events that players can't see yet.</param>
    public List<ActivityInfo> On(DateTimeOffset time, IReadOnlyDictionary<string, ActivityUserData>? unsettled = null, bool drafts = false)
    {
        var running = new List<ActivityInfo>();
        foreach ((Plan when, JsonObject what) in events)
        {
            if (when.is_draft && !drafts) continue;
            int now = when.RunAt(time), asked = unsettled?.GetValueOrDefault($"{when.event_id}")?.cycling ?? 0;
            bool isAsked = asked > 0 && asked <= now && time < when.End(asked).AddDays(when.claim_days);
            if (isAsked || (now > 0 && time < when.End(now))) running.Add(Entry(when, what, isAsked ? asked : now, time));
        }
        return running;
    }

    /// <summary>Finds a run of an event. Null if it hasn't started, or if players can't request it any more.</summary>
    public T? Run<T>(EActivityType type, int run) where T : ActivityInfo
    {
        (Plan when, JsonObject what) = events.Find(each => each.When.event_id == (int)type);
        return when is not null && run > 0 && run >= OldestRun(type, Clock.Now) && run <= when.RunAt(Clock.Now) ? (T)Entry(when, what, run, Clock.Now) : null;
    }

    /// <summary>The first run of an event that players can still request at a given time. The data of earlier runs can be deleted.
    /// 0 if the calendar doesn't contain the event: the operator may add it again.</summary>
    public int OldestRun(EActivityType type, DateTimeOffset time)
    {
        if (events.Find(each => each.When.event_id == (int)type).When is not { } when) return 0;
        int run = when.RunAt(time);
        while (run > 1 && time < when.End(run - 1).AddDays(when.claim_days)) run--;
        return run;
    }

    static ActivityInfo Entry(Plan when, JsonObject what, int run, DateTimeOffset time)
    {
        ActivityInfo info = Read(what, isDecember: when.Start(run).Month == 12);
        DateTimeOffset end = when.End(run);
        (info.cycling, info.start_ts, info.end_ts, info.left_time) =
            (run, when.Start(run).ToUnixTimeSeconds(), end.ToUnixTimeSeconds(), Math.Max((long)(end - time).TotalSeconds, 0));
        return info;
    }

    static ActivityInfo Read(JsonObject what, bool isDecember)
    {
        JsonObject entry = what.DeepClone().AsObject();
        if (isDecember && what["in_december"] is JsonObject special)
            foreach ((string name, JsonNode? value) in special) entry[name] = value?.DeepClone();
        return (ActivityInfo)JsonHelper.ReadTree(entry, typeof(ActivityInfo))!;
    }

    /// <param name="claim_days">How many days after its end a run is still available to players who haven't claimed its last award.</param>
    /// <param name="is_draft">Whether only games that request drafts get the event. Players can't see it yet.</param>
    sealed record Plan(int event_id, DateTimeOffset first, double every_days, double lasts_days, double claim_days = 0, bool is_draft = false)
    {
        /// <summary>The number of the run that started last. The first one is 1.</summary>
        public int RunAt(DateTimeOffset time) => (int)Math.Floor((time - first).TotalDays / every_days) + 1;

        public DateTimeOffset Start(int run) => first.AddDays((run - 1) * every_days);

        public DateTimeOffset End(int run) => Start(run).AddDays(lasts_days);
    }
}
