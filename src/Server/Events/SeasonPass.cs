/*
 * Grants season passes on request and reports who has one. AddTo comes first: it creates the table
 * that the queries need, and registers the clean-up, the calendar callback and the request
 * handler. The callback and Answer both build their data with DataOf, so they agree on whether a
 * player has the pass.
 */
namespace Hedgerow.Server;

/// <summary>Stores which players have the pass of which season.</summary>
sealed class SeasonPass(Store store, Calendar calendar)
{
    public void AddTo(GameServer server)
    {
        // The end time is stored with each pass, so that Of can find the current one without a
        // calendar.
        store.Define("""
            CREATE TABLE IF NOT EXISTS season_passes (user_id TEXT, run INT, end_ts INT NOT NULL, PRIMARY KEY (user_id, run)) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS season_passes_by_run ON season_passes (run);
            """);
        // The oldest run itself is kept, since only smaller numbers are deleted.
        store.CleanUps.Add((db, time) => db.DeleteSome("season_passes", $"run < {calendar.OldestRun(EActivityType.BattlePass, time)}"));
        calendar.Fill<Activity_BattlePass>(EActivityType.BattlePass, static (db, player, season) =>
        {
            season.battlepass_data = DataOf(db, player, season);
            season.is_pass = season.battlepass_data.is_pass;
        });
        server.Answer<Proto_BattlePassActivityReq, Proto_BattlePassActivityResp>(Answer);
    }

    /// <summary>The current season if the player has its pass, otherwise null.</summary>
    public static int? Of(Database db, string player) =>
        db.Read($"SELECT run FROM season_passes WHERE user_id = {player} AND end_ts > {Clock.Now.ToUnixTimeSeconds()}",
            row => (int?)row.GetInt32(0)).FirstOrDefault();

    /// <summary>
    /// Unlike Of, this ignores the end time, so a pass still counts after its season ends, until
    /// the clean-up deletes it.
    /// </summary>
    static bool Has(Database db, string player, int run) =>
        db.Exists($"SELECT 1 FROM season_passes WHERE user_id = {player} AND run = {run}");

    /// <summary>
    /// final_award is 1 while time is left and 0 from the end on.
    /// </summary>
    static ActivityBattlePassData DataOf(Database db, string player, Activity_BattlePass season) =>
        new() { cycling = season.cycling, final_award = season.left_time > 0 ? 1 : 0, is_pass = Has(db, player, season.cycling) };

    /// <summary>The pass is free, so every player who requests it gets it.</summary>
    Task<Proto_BattlePassActivityResp> Answer(Proto_BattlePassActivityReq request) => store.Do(db =>
    {
        string player = Accounts.PlayerOf(db, request);
        int run = request.user_data.cycling;
        // An unknown run is refused before anything is stored.
        if (calendar.Run<Activity_BattlePass>(EActivityType.BattlePass, run) is not { } season) throw new RefusedException(RefusedException.Nonsense);
        // A repeated request keeps the first row. One without is_pass only reads the state and
        // takes no pass away.
        if (request.player_data is { is_pass: true }) db.Run($"INSERT OR IGNORE INTO season_passes VALUES ({player}, {run}, {season.end_ts})");
        // Read after the insert, so that the reply already shows a new pass.
        ActivityBattlePassData data = DataOf(db, player, season);
        return new Proto_BattlePassActivityResp
        {
            status = 0, action = request.action, final_award = data.final_award, is_pass = data.is_pass, player_data = data,
        };
    });
}
