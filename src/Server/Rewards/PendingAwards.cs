namespace Hedgerow.Server;

/// <summary>Awards that the server has given to players.
/// Each is kept until the game confirms it: if a reply gets lost, the game can ask again, and the mailbox offers whatever is left.</summary>
sealed class PendingAwards(Store store)
{
    /// <summary>The maximum number of awards that a game can receive at once, because all other requests wait meanwhile.</summary>
    const int MaxSent = 100;

    public void AddTo(GameServer server)
    {
        // The awards of a player are next to each other in the file. Otherwise, confirming them would change hundreds of pages, and everybody would wait.
        store.Define("""
            CREATE TABLE IF NOT EXISTS payouts (ap_id TEXT, user_id TEXT,
                award TEXT NOT NULL, source TEXT NOT NULL, created_at INT NOT NULL DEFAULT 0, PRIMARY KEY (user_id, ap_id)) WITHOUT ROWID
            """);
        server.Answer<Proto_AwardSyncReq, Proto_AwardSyncResp>(Sync);
    }

    /// <summary>Gives an award, once. Repeated requests return the same award until the game has confirmed it.</summary>
    /// <param name="source">The kind of award.</param>
    /// <param name="name">The name of the award within its kind. Each player gets it only once.</param>
    /// <param name="isFirst">Whether the player takes it now. Otherwise only an award that was taken before is returned.</param>
    /// <param name="created">The time at which the award was promised in a letter, in seconds since 1970.</param>
    /// <returns>Null if the player already has it.</returns>
    public static PendingAward? HandOut(Database db, string player, string source, string name, string award, bool isFirst, long created = 0)
    {
        string id = $"{source}-{name}-{player}";
        if (isFirst) db.Run($"INSERT OR IGNORE INTO payouts VALUES ({id}, {player}, {award}, {source}, {created})");
        return db.Read($"SELECT award FROM payouts WHERE user_id = {player} AND ap_id = {id}", row => new PendingAward(id, row.GetString(0))).FirstOrDefault();
    }

    /// <summary>Removes the awards that the game has confirmed, and returns all others.</summary>
    Task<Proto_AwardSyncResp> Sync(Proto_AwardSyncReq request) => store.Do(db =>
    {
        string player = Accounts.PlayerOf(db, request);
        // Only look for those that the player has. Searching for a thousand others would take long.
        foreach (string id in db.Read($"SELECT ap_id FROM payouts WHERE user_id = {player}", static row => row.GetString(0))
            .Intersect(request.clist.Select(static given => given.id ?? "")))
            db.Run($"DELETE FROM payouts WHERE user_id = {player} AND ap_id = {id}");
        return new Proto_AwardSyncResp
        {
            status = 0,
            slist = db.Read($"SELECT ap_id, award, source, created_at FROM payouts WHERE user_id = {player} LIMIT {MaxSent}",
                row => new AwardSyncRespData { id = row.GetString(0), award = row.GetString(1), from = row.GetString(2), created_at = row.GetInt64(3) }),
        };
    });
}

/// <param name="Id">The id with which the game confirms it.</param>
/// <param name="Award">The awards as text.</param>
sealed record PendingAward(string Id, string Award);
