using System.Threading.RateLimiting;
using Microsoft.AspNetCore.Http;

namespace Hedgerow.Server;

/// <summary>
/// Players who have never won a level. Anyone can create any number of them, so each address can only add them at a limited rate,
/// and those without an account who don't return for a month are deleted with all their data.
/// </summary>
sealed class NewPlayers(Store store, Channels channels, Teams teams)
{
    /// <summary>The number of days until they are deleted.</summary>
    const int RetentionDays = 30;

    /// <summary>The limits for new players from one address. A large school can start together.</summary>
    const int MaxAtOnce = 1250, SecondsForNext = 60;

    readonly PartitionedRateLimiter<string> pace = RateLimits.PerKey(MaxAtOnce, 1, TimeSpan.FromSeconds(SecondsForNext));

    public void AddToStore()
    {
        store.Define("""
            CREATE TABLE IF NOT EXISTS origins (user_id TEXT PRIMARY KEY, address TEXT NOT NULL) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS strangers (user_id TEXT PRIMARY KEY, day INT NOT NULL) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS strangers_by_day ON strangers (day)
            """);
        store.CleanUps.Add(DeleteInactive);
    }

    /// <summary>Records a new player, and the address from which it was created. The address is stored as a hash that only this server can compute.
    /// Rejects the request if the address has added too many players.</summary>
    public void Add(Database db, string player)
    {
        string address = RequestFilter.Client!;
        using RateLimitLease turn = pace.AttemptAcquire(address);
        if (!turn.IsAcquired)
        {
            ServerLog.Fail("New players are rejected for now", $"too many came from {address}. If that is a proxy, add it with --proxy");
            throw new RetryLaterException(StatusCodes.Status429TooManyRequests);
        }
        db.Run($"INSERT INTO strangers VALUES ({player}, {Clock.Today})");
        db.Run($"INSERT INTO origins VALUES ({player}, {GardenAccounts.HashOf(db, address)})");
    }

    public static void RecordVisit(Database db, string player) =>
        db.Run($"UPDATE strangers SET day = {Clock.Today} WHERE user_id = {player} AND day <> {Clock.Today}");

    /// <summary>Stops treating a player as new after the first win, or if the save data comes from another version and doesn't contain the wins.</summary>
    public static void RemoveAfterWin(Database db, string player, string? archive) =>
        db.Run($"DELETE FROM strangers WHERE user_id = {player} AND COALESCE({archive} ->> '$.MaxPassLevelId.Value', 1) > 0");

    /// <summary>Deletes one of them. Returns 0 if there is nobody left to delete.</summary>
    int DeleteInactive(Database db, DateTimeOffset time)
    {
        if (db.Read($"SELECT user_id FROM strangers WHERE day < {Clock.DayOf(time) - RetentionDays} LIMIT 1", static row => row.GetString(0))
            is not [var player]) return 0;
        if (channels.IsOnline(player))
        {
            // A player who has been online without a break hasn't been away.
            RecordVisit(db, player);
            return 1;
        }
        // Otherwise, somebody else could create an account with the same name.
        if (db.Exists($"SELECT 1 FROM garden_accounts WHERE user_id = {player}")) return db.Run($"DELETE FROM strangers WHERE user_id = {player}");
        teams.DeletePlayer(db, player);
        db.DeletePlayer(player);
        return 1;
    }
}
