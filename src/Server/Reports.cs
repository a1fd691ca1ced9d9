using System.Text;
using System.Threading.RateLimiting;

namespace Hedgerow.Server;

/// <summary>Writes the reports of games to "reports.txt", one line of JSON each.
/// When the file is full, it is renamed to "reports.earlier.txt" and a new one is started.</summary>
sealed class Reports(Store store, string folder)
{
    /// <summary>The maximum size of a file in bytes, and the maximum length of a report, so that one player can't push out the reports of others.</summary>
    const int Most = 20_000_000, MaxReportLength = 4000;

    /// <summary>The number of bytes that the clients of one address can write at once, and per hour after that. A file lasts for some days then.</summary>
    const int MaxAtOnce = Most / 20, EachHour = Most / 200;

    readonly string file = Path.Combine(folder, "reports.txt");
    readonly Lock turn = new();

    readonly PartitionedRateLimiter<string> pace = RateLimits.PerKey(MaxAtOnce, EachHour / 60, TimeSpan.FromMinutes(1));

    public void AddTo(GameServer server) => server.Answer<Proto_RecordReq, ProtoResponseBase>(async report =>
    {
        await store.Do(db => Accounts.PlayerOf(db, report));
        // Remove the credentials, so that readers of the file can't sign in as the player.
        (report.device_id, report.social_token) = (null, null);
        string line = JsonHelper.SerializeObject(report);
        if (line.Length > MaxReportLength) throw new RefusedException(RefusedException.Nonsense);
        using RateLimitLease place = pace.AttemptAcquire(RequestFilter.Client!, Encoding.UTF8.GetByteCount(line));
        if (!place.IsAcquired) throw new RefusedException(RefusedException.NotAllowed);
        lock (turn)
        {
            File.AppendAllText(file, line + "\n");
            if (new FileInfo(file).Length > Most) File.Move(file, Path.Combine(folder, "reports.earlier.txt"), overwrite: true);
        }
        return new ProtoResponseBase { status = 0 };
    });
}
