/*
 * Reads a list of repeating events from a JSON file once, and works out from the clock which of
 * them are running. Nothing about a run is stored: its number, start and end follow from the
 * entry's plan. A request for the list gets fresh entries, which the callbacks registered with
 * Fill then complete for the player.
 */
using System.Text.Json.Nodes;

namespace Hedgerow.Server;

/// <summary>Which events run when. They come again and again by themselves.</summary>
sealed class Calendar
{
    /// <summary>The text that says so, beside the program.</summary>
    static readonly string File = Path.Combine(AppContext.BaseDirectory, "server", "calendar.json");

    readonly List<(Plan When, JsonObject What)> events = [];
    /// <summary>
    /// Enumerated without a lock while requests are answered, so add to it before they arrive.
    /// </summary>
    readonly List<Action<Database, string, ActivityInfo>> fillings = [];

    public Calendar()
    {
        foreach (JsonNode? entry in JsonHelper.DeserializeObject<JsonArray>(System.IO.File.ReadAllText(File)) ?? throw new InvalidDataException($"{File} is no list of events"))
        {
            JsonObject what = entry!.AsObject();
            events.Add(((Plan)JsonHelper.ReadTree(what.DeepClone(), typeof(Plan))!, what));
        }
    }

    public void AddTo(GameServer server, Store store) => server.Answer<Proto_ActivityListReq, Proto_ActivityListResp>(request => store.Do(db =>
    {
        List<ActivityInfo> running = On(Clock.Now);
        // A device without a current player still gets the list, just without the personal parts.
        if (Accounts.CurrentOf(db, Accounts.DigestOf(request.device_id)) is { } player)
            foreach (ActivityInfo entry in running)
                foreach (Action<Database, string, ActivityInfo> fill in fillings) fill(db, player, entry);
        return new Proto_ActivityListResp { status = 0, valid_list = running };
    }));

    /// <summary>Adds to the entries of a kind what is different for each player.</summary>
    public void Fill<T>(EActivityType type, Action<Database, string, T> fill) where T : ActivityInfo => fillings.Add((db, player, entry) =>
    {
        if (entry.event_id == (int)type && entry is T own) fill(db, player, own);
    });

    /// <summary>What runs at a time, each with the number of its run.</summary>
    public List<ActivityInfo> On(DateTimeOffset time)
    {
        var running = new List<ActivityInfo>();
        foreach ((Plan when, JsonObject what) in events)
        {
            // Rounding down makes times before the first run negative, so they are skipped below;
            // a cast alone would give 0. With a run every 7 days from 1 January that lasts 5, 10
            // January gives 9 / 7, so run 1, from 8 to 13 January.
            int run = (int)Math.Floor((time - when.first).TotalDays / when.every_days);
            DateTimeOffset start = when.first.AddDays(run * when.every_days), end = start.AddDays(when.lasts_days);
            if (run < 0 || time >= end) continue;
            // Built anew on each call, so what is filled in for one player doesn't reach another.
            var info = (ActivityInfo)JsonHelper.ReadTree(what.DeepClone(), typeof(ActivityInfo))!;
            (info.cycling, info.start_ts, info.end_ts, info.left_time) = (run + 1, start.ToUnixTimeSeconds(), end.ToUnixTimeSeconds(), (long)(end - time).TotalSeconds);
            running.Add(info);
        }
        return running;
    }

    sealed record Plan(DateTimeOffset first, double every_days, double lasts_days);
}
