namespace Hedgerow.Server;

/// <summary>The players' letters: lives from their team, presents, and letters from the gardener some days after the first sign-in.</summary>
sealed class Letters(Store store)
{
    /// <summary>The maximum number of letters that a game can receive or open at once.</summary>
    const int MaxAtOnce = 100;

    /// <summary>How long opened letters are kept.</summary>
    static readonly TimeSpan RetentionTime = TimeSpan.FromDays(30);

    readonly LetterPlan plan = LetterPlan.Load();

    public void AddTo(GameServer server)
    {
        // The letters of a player are next to each other in the file. Otherwise, opening them would change hundreds of pages, and everybody would wait.
        store.Define("""
            CREATE TABLE IF NOT EXISTS letters (letter_id TEXT, user_id TEXT, type INT NOT NULL, title TEXT NOT NULL,
                content TEXT NOT NULL, awards TEXT NOT NULL, from_name TEXT NOT NULL, created_at INT NOT NULL, is_opened INT NOT NULL DEFAULT 0,
                PRIMARY KEY (user_id, letter_id)) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS letters_done ON letters (created_at) WHERE is_opened = 1 AND title = '';
            CREATE TABLE IF NOT EXISTS mailboxes (user_id TEXT PRIMARY KEY, day INT NOT NULL) WITHOUT ROWID;
            """);
        // Letters with a title are kept, so that they aren't sent again.
        store.CleanUps.Add(static (db, time) =>
            db.DeleteSome("letters", $"is_opened = 1 AND title = '' AND created_at < {(time - RetentionTime).ToUnixTimeSeconds()}"));
        server.Answer<Proto_GetEmailReq, Proto_GetEmailResp>(request => store.Do(db => Read(db, Accounts.PlayerOf(db, request))));
        server.Answer<Proto_OpenemailReq, Proto_OpenemailResp>(request => store.Do(db => Open(db, Accounts.PlayerOf(db, request), request.open_list)));
    }

    /// <summary>Sends a letter to a player.</summary>
    public static void Send(Database db, string player, int type, string awards, string from = "") =>
        Put(db, Guid.NewGuid().ToString("N"), player, type, "", "", awards, from);

    /// <summary>Sends a letter that each player gets only once.</summary>
    /// <param name="text">The key of its title in the game's texts. The key of its content is the same with "_text" at the end.</param>
    public static void SendOnce(Database db, string player, string text, string awards) =>
        Put(db, $"{text}-{player}", player, EmailInfo.Letter, text, $"{text}_text", awards, "");

    Proto_GetEmailResp Read(Database db, string player)
    {
        // A first day in the future was stored while the clock was ahead.
        db.Run($"INSERT INTO mailboxes VALUES ({player}, {Clock.Today}) ON CONFLICT DO UPDATE SET day = excluded.day WHERE day > excluded.day");
        long days = Clock.Today - db.Read($"SELECT day FROM mailboxes WHERE user_id = {player}", row => row.GetInt64(0))[0];
        foreach (PlannedLetter letter in plan.letters.Where(letter => letter.day <= days)) SendOnce(db, player, letter.text, letter.awards);
        return new Proto_GetEmailResp
        {
            status = 0,
            // Lives come last: they pile up if the player doesn't take them, and must not hide other letters.
            emails = db.Read($"""
                SELECT letter_id, type, title, content, awards, from_name, created_at FROM letters
                WHERE user_id = {player} AND is_opened = 0 ORDER BY type = {EmailInfo.LifeGift}, created_at DESC LIMIT {MaxAtOnce}
                """, row => new EmailInfo
            {
                id = row.GetString(0), type = row.GetInt32(1), title = row.GetString(2), content = row.GetString(3),
                awards = row.GetString(4), from_name = Moderation.Shown(db, row.GetString(5)), created_at = row.GetInt64(6),
                send_date = $"{DateTimeOffset.FromUnixTimeSeconds(row.GetInt64(6)):yyyy-MM-dd}",
            }),
            announces = [.. plan.news.Select(news => new AnnounceInfo
            {
                id = news.text, title = news.text, content = $"{news.text}_text", is_auto_popup = news.is_auto_popup,
            })],
        };
    }

    /// <summary>Opens letters. One that is opened again only brings an award that the game hasn't confirmed yet.</summary>
    static Proto_OpenemailResp Open(Database db, string player, List<OpenEmailInfo> letters)
    {
        var reply = new Proto_OpenemailResp { status = 0 };
        foreach (string? id in letters.Take(MaxAtOnce).Select(letter => letter.id))
        {
            if (db.Read($"SELECT awards, created_at FROM letters WHERE letter_id = {id} AND user_id = {player}",
                row => (row.GetString(0), row.GetInt64(1))) is not [var (awards, created)]) continue;
            bool isFirst = db.Run($"UPDATE letters SET is_opened = 1 WHERE user_id = {player} AND letter_id = {id} AND is_opened = 0") > 0;
            if (awards.Length > 0 && PendingAwards.HandOut(db, player, "letter", id!, awards, isFirst, created) is { } gift)
                reply.award_list.Add(new AwardInfo { id = id, award = gift.Award, ap_id = gift.Id, created_at = created });
        }
        return reply;
    }

    static void Put(Database db, string id, string player, int type, string title, string content, string awards, string from) =>
        db.Run($"INSERT OR IGNORE INTO letters VALUES ({id}, {player}, {type}, {title}, {content}, {awards}, {from}, {Clock.Now.ToUnixTimeSeconds()}, 0)");
}

/// <summary>The gardener's letters and news.</summary>
/// <param name="letters">Letters that each player gets after a number of days.</param>
/// <param name="news">News that all players can read at any time.</param>
sealed record LetterPlan(List<PlannedLetter> letters, List<News> news)
{
    static readonly string Letters = Path.Combine(AppContext.BaseDirectory, "server", "letters.json");

    public static LetterPlan Load() => JsonHelper.DeserializeObject<LetterPlan>(File.ReadAllText(Letters))
        ?? throw new InvalidDataException($"{Letters} contains no letters");
}

/// <param name="text">The key of its title in the game's texts. The key of its content is the same with "_text" at the end.</param>
/// <param name="day">Days after the player's first sign-in.</param>
sealed record PlannedLetter(string text, int day, string awards);

sealed record News(string text, bool is_auto_popup);
