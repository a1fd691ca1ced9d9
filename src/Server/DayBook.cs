namespace Hedgerow.Server;

/// <summary>What each player has taken of which day. A gift belongs to the day on whose table it lay, whenever the server hears of it:
/// neither a late request nor a wrong clock costs one, and none comes twice.</summary>
static class DayBook
{
    public const string Card = "card", FriendsGift = "friend", LifeFilm = "film_life", CoinFilm = "film_coin";

    /// <summary>How many days are remembered. What belongs to any other day counts for today.</summary>
    public const int Memory = 60;

    public static void AddTo(Store store)
    {
        // Earlier servers kept the last day of each player, in a table for each gift.
        store.Define($"""
            CREATE TABLE IF NOT EXISTS day_gifts (user_id TEXT, day INT, gift TEXT, taken INT NOT NULL, PRIMARY KEY (user_id, day, gift)) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS day_gifts_by_day ON day_gifts (day);
            CREATE TABLE IF NOT EXISTS sign_ins (user_id TEXT PRIMARY KEY, day INT NOT NULL) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS vip_gifts (user_id TEXT PRIMARY KEY, day INT NOT NULL) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS films (user_id TEXT PRIMARY KEY, day INT NOT NULL, lives INT NOT NULL, coins INT NOT NULL) WITHOUT ROWID;
            INSERT OR IGNORE INTO day_gifts SELECT user_id, day, '{Card}', 1 FROM sign_ins;
            INSERT OR IGNORE INTO day_gifts SELECT user_id, day, '{FriendsGift}', 1 FROM vip_gifts;
            INSERT OR IGNORE INTO day_gifts SELECT user_id, day, '{LifeFilm}', lives FROM films;
            INSERT OR IGNORE INTO day_gifts SELECT user_id, day, '{CoinFilm}', coins FROM films;
            DROP TABLE sign_ins;
            DROP TABLE vip_gifts;
            DROP TABLE films
            """);
        store.Clearings.Add(static db => db.Run($"DELETE FROM day_gifts WHERE day < {Clock.Today - Memory}"));
    }

    /// <summary>The day that a request means, since 1970.</summary>
    /// <param name="named">0 in the requests of games that name none.</param>
    public static long DayOf(long named) => Math.Abs(named - Clock.Today) <= Memory ? named : Clock.Today;

    /// <summary>How often a player has taken a gift of a day.</summary>
    public static int Taken(Database db, string player, long day, string gift) =>
        db.Read($"SELECT taken FROM day_gifts WHERE user_id = {player} AND day = {day} AND gift = {gift}", row => row.GetInt32(0)).FirstOrDefault();

    /// <summary>Notes that a player takes a gift of a day, and tells how often that makes.</summary>
    public static int Take(Database db, string player, long day, string gift) =>
        db.Read($"INSERT INTO day_gifts VALUES ({player}, {day}, {gift}, 1) ON CONFLICT DO UPDATE SET taken = taken + 1 RETURNING taken",
            row => row.GetInt32(0))[0];
}
