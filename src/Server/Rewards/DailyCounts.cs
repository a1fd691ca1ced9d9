namespace Hedgerow.Server;

/// <summary>Counts the gifts that each player takes per day.
/// A gift counts for the day on which it was offered, even if the request arrives later.
/// This way a late request or a wrong clock never costs a gift, and none is given twice.</summary>
static class DailyCounts
{
    /// <summary>The daily gifts.</summary>
    public const string Card = "card", FriendsGift = "friend", LifeFilm = "film_life", CoinFilm = "film_coin";

    /// <summary>The number of days that are stored. Requests for any other day count for today.</summary>
    public const int RetentionDays = 60;

    public static void AddTo(Store store)
    {
        store.Define("""
            CREATE TABLE IF NOT EXISTS day_gifts (user_id TEXT, day INT, gift TEXT, taken INT NOT NULL, PRIMARY KEY (user_id, day, gift)) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS day_gifts_by_day ON day_gifts (day)
            """);
        store.CleanUps.Add(static (db, time) => db.DeleteSome("day_gifts", $"day < {Clock.DayOf(time) - RetentionDays}"));
    }

    /// <summary>The day to which a request refers, in days since 1970.</summary>
    /// <param name="named">The day in the request, or 0 if the game didn't send one.</param>
    public static long DayOf(long named) => named - Clock.Today is >= -RetentionDays and <= RetentionDays ? named : Clock.Today;

    /// <summary>How often a player has taken a gift of a day.</summary>
    public static int Taken(Database db, string player, long day, string gift) =>
        db.Read($"SELECT taken FROM day_gifts WHERE user_id = {player} AND day = {day} AND gift = {gift}", row => row.GetInt32(0)).FirstOrDefault();

    /// <summary>The last day on which a player has taken a gift; 0 if there is none.</summary>
    public static long LastDay(Database db, string player, string gift) =>
        db.Read($"SELECT coalesce(max(day), 0) FROM day_gifts WHERE user_id = {player} AND gift = {gift}", row => row.GetInt64(0))[0];

    /// <summary>Records that a player takes a gift of a day. Returns how often the player has now taken it.</summary>
    public static int Take(Database db, string player, long day, string gift) =>
        db.ReadNumber($"INSERT INTO day_gifts VALUES ({player}, {day}, {gift}, 1) ON CONFLICT DO UPDATE SET taken = taken + 1 RETURNING taken");
}
