namespace Hedgerow.Server;

/// <summary>Awards that the server has handed out.
/// Each waits until the game confirms it: an answer that got lost can be asked for again, and the letter box offers what nobody asks for.</summary>
sealed class Payouts(Store store)
{
    /// <summary>Awards that a game confirms at once. Everybody else waits while they are noted.</summary>
    const int MostAwards = 1000;

    public void AddTo(GameServer server)
    {
        store.Define("""
            CREATE TABLE IF NOT EXISTS payouts (ap_id TEXT PRIMARY KEY, user_id TEXT NOT NULL,
                award TEXT NOT NULL, source TEXT NOT NULL, is_received INT NOT NULL DEFAULT 0) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS payouts_of ON payouts (user_id, is_received);
            CREATE INDEX IF NOT EXISTS payouts_done ON payouts (is_received) WHERE is_received = 1;
            """);
        // Earlier servers kept what had been received, by the million. It goes in parts.
        store.Clearings.Add(static db => db.Run($"DELETE FROM payouts WHERE ap_id IN (SELECT ap_id FROM payouts WHERE is_received = 1 LIMIT 5000)"));
        server.Answer<Proto_AwardSyncReq, Proto_AwardSyncResp>(Sync);
    }

    /// <summary>Hands out a gift, once. Who asks again gets the same until the game has confirmed it.</summary>
    /// <param name="source">The kind of gift.</param>
    /// <param name="name">Which one of its kind: each player has it once.</param>
    /// <param name="isFirst">Whether the player takes it now. Otherwise they come back for what they took before.</param>
    /// <returns>None where the player has it already.</returns>
    public static Payout? HandOut(Database db, string player, string source, string name, string award, bool isFirst)
    {
        string id = $"{source}-{name}-{player}";
        if (isFirst) db.Run($"INSERT OR IGNORE INTO payouts VALUES ({id}, {player}, {award}, {source}, 0)");
        return db.Read($"SELECT award FROM payouts WHERE ap_id = {id}", row => new Payout(id, row.GetString(0))).FirstOrDefault();
    }

    /// <summary>Notes what the game has given the player, and tells what it has not.</summary>
    Task<Proto_AwardSyncResp> Sync(Proto_AwardSyncReq request) => store.Do(db =>
    {
        string player = Accounts.PlayerOf(db, request);
        if (request.clist.Count > MostAwards) throw new Refusal(Refusal.Nonsense);
        foreach (AwardSyncReqData given in request.clist) db.Run($"DELETE FROM payouts WHERE ap_id = {given.id} AND user_id = {player}");
        return new Proto_AwardSyncResp
        {
            status = 0,
            slist = db.Read($"SELECT ap_id, award, source FROM payouts WHERE user_id = {player} AND is_received <> 1",
                row => new AwardSyncRespData { id = row.GetString(0), award = row.GetString(1), from = row.GetString(2) }),
        };
    });
}

/// <param name="Id">Under which the game confirms it.</param>
/// <param name="Award">Awards as text.</param>
sealed record Payout(string Id, string Award);
