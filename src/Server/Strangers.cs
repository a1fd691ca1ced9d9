using System.Threading.RateLimiting;

namespace Hedgerow.Server;

/// <summary>
/// Players who have never won a level. Anybody can make as many as they like: so they come at a measured pace from each address,
/// and who does not come back for a month is forgotten, with all that is known of them.
/// </summary>
sealed class Strangers(Store store, Channels channels, Teams teams)
{
    /// <summary>Days until they are forgotten, and how many are forgotten at once: others wait meanwhile.</summary>
    const int Memory = 30, AtOnce = 200;

    /// <summary>New players from one address. A school may begin together.</summary>
    const int MostAtOnce = 100, SecondsForNext = 60;

    readonly PartitionedRateLimiter<string> pace =
        PartitionedRateLimiter.Create<string, string>(static address => RateLimitPartition.GetTokenBucketLimiter(address, static _ => new()
        {
            TokenLimit = MostAtOnce * Clock.Haste,
            TokensPerPeriod = Clock.Haste,
            ReplenishmentPeriod = TimeSpan.FromSeconds(SecondsForNext),
        }));

    public void AddTo()
    {
        store.Do(static db =>
        {
            if (db.Read($"SELECT 1 FROM sqlite_master WHERE name = 'strangers'", static _ => true).Count > 0) return 0;
            db.Define("CREATE TABLE strangers (user_id TEXT PRIMARY KEY, day INT NOT NULL) WITHOUT ROWID; CREATE INDEX strangers_by_day ON strangers (day)");
            return db.Run($"""
                INSERT INTO strangers SELECT user_id, {Clock.Today} FROM accounts
                WHERE archive = '' OR CASE WHEN json_valid(archive) THEN archive ->> '$.MaxPassLevelId.Value' END = 0
                """);
        }).Wait();
        store.Clearings.Add(Forget);
    }

    /// <summary>Whether one more may come from an address now.</summary>
    public bool MayCome(string address)
    {
        using RateLimitLease turn = pace.AttemptAcquire(address);
        if (!turn.IsAcquired) ServerLog.Fail("New players have to wait", $"too many have come from {address}. If that is a proxy, the server has to know it");
        return turn.IsAcquired;
    }

    public static void Meet(Database db, string player) => db.Run($"INSERT INTO strangers VALUES ({player}, {Clock.Today})");

    public static void MeetAgain(Database db, string player) =>
        db.Run($"UPDATE strangers SET day = {Clock.Today} WHERE user_id = {player} AND day <> {Clock.Today}");

    /// <summary>The first level that was won makes somebody known, and so does a record of another build that does not say what was won.</summary>
    public static void Know(Database db, string player, string? archive) =>
        db.Run($"DELETE FROM strangers WHERE user_id = {player} AND COALESCE({archive} ->> '$.MaxPassLevelId.Value', 1) > 0");

    int Forget(Database db)
    {
        List<string> players = db.Read($"SELECT user_id FROM strangers WHERE day < {Clock.Today - Memory} LIMIT {AtOnce}", static row => row.GetString(0));
        // Who plays without a pause is no stranger of last month.
        foreach (string player in players.Where(channels.IsHere)) MeetAgain(db, player);
        players.RemoveAll(channels.IsHere);
        foreach (string player in players) teams.Forget(db, player);
        db.Forget(players);
        return players.Count;
    }
}
