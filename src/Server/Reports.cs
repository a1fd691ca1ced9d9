namespace Hedgerow.Server;

/// <summary>Writes down what games report, a line of JSON each, in "reports.txt".
/// When that is full it makes room for the next and is kept as "reports.earlier.txt".</summary>
sealed class Reports(Store store, string folder)
{
    /// <summary>Bytes of a file, and letters of a report: nobody shall push out what others have told.</summary>
    const int Most = 20_000_000, LongestReport = 4000;

    readonly string file = Path.Combine(folder, "reports.txt");
    readonly Lock turn = new();

    public void AddTo(GameServer server) => server.Answer<Proto_RecordReq, ProtoResponseBase>(async report =>
    {
        await store.Do(db => Accounts.PlayerOf(db, report));
        // Whoever reads them must not be able to sign in as the player.
        (report.device_id, report.social_token) = (null, null);
        string line = JsonHelper.SerializeObject(report);
        if (line.Length > LongestReport) throw new Refusal(Refusal.Nonsense);
        lock (turn)
        {
            File.AppendAllText(file, line + "\n");
            if (new FileInfo(file).Length > Most) File.Move(file, Path.Combine(folder, "reports.earlier.txt"), overwrite: true);
        }
        return new ProtoResponseBase { status = 0 };
    });
}
