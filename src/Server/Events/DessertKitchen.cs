/*
 * Keeps one JSON record of progress per player and run of the event. A game's request overwrites
 * the record, and the calendar's list of events reads it back through Of. Records go once their
 * run can't be requested any more.
 */
namespace Hedgerow.Server;

/// <summary>Stores each player's progress in the dessert kitchen, so that it is available on other devices.</summary>
sealed class DessertKitchen(Store store, Calendar calendar)
{
    /// <summary>The maximum length of a player's progress as JSON. Games need less than half of it.</summary>
    const int MaxLength = 1000;

    public void AddTo(GameServer server)
    {
        store.Define("""
            CREATE TABLE IF NOT EXISTS kitchens (user_id TEXT, run INT, data TEXT NOT NULL, PRIMARY KEY (user_id, run)) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS kitchens_by_run ON kitchens (run);
            """);
        // If the oldest run is 3, runs 1 and 2 go. Without the event in the calendar it is 0, so
        // nothing is deleted.
        store.CleanUps.Add((db, time) => db.DeleteSome("kitchens", $"run < {calendar.OldestRun(EActivityType.Dessert, time)}"));
        calendar.Fill<Activity_Dessert>(EActivityType.Dessert, static (db, player, kitchen) => kitchen.player_data = Of(db, player, kitchen.cycling));
        server.Answer<Proto_DessertActivityReq, Proto_DessertActivityResp>(request => store.Do(db =>
        {
            string player = Accounts.PlayerOf(db, request);
            string data = JsonHelper.SerializeObject(request.player_data);
            // Run also gives null for runs that haven't started, so no rows are stored ahead.
            if (data.Length > MaxLength || calendar.Run<Activity_Dessert>(EActivityType.Dessert, request.cycling) is null)
                throw new RefusedException(RefusedException.Nonsense);
            // Nothing is merged: of two devices, the last to report wins.
            db.Run($"INSERT OR REPLACE INTO kitchens VALUES ({player}, {request.cycling}, {data})");
            return new Proto_DessertActivityResp { status = 0, player_data = request.player_data };
        }));
    }

    /// <summary>
    /// A player without a record in this run gets empty progress, not null.
    /// </summary>
    static DessertActivityData Of(Database db, string player, int run) =>
        db.Read($"SELECT data FROM kitchens WHERE user_id = {player} AND run = {run}",
            row => JsonHelper.DeserializeObject<DessertActivityData>(row.GetString(0))).FirstOrDefault() ?? new();
}
