namespace Hedgerow.Server;

/// <summary>Counts requests for the log.</summary>
sealed class Traffic
{
    /// <summary>Milliseconds that are told apart.</summary>
    const int Longest = 10_000;

    readonly Lock turn = new();
    readonly int[] times = new int[Longest + 1];
    int answered, others, signIns;
    (double Time, string Request) slowest;

    /// <param name="request">Its name. Only those that were answered have one that the server knows.</param>
    public void Note(string request, TimeSpan time, bool isAnswered)
    {
        lock (turn)
        {
            if (!isAnswered)
            {
                others++;
                return;
            }
            answered++;
            if (request == "login") signIns++;
            times[(int)Math.Min(time.TotalMilliseconds, Longest)]++;
            if (time.TotalMilliseconds > slowest.Time) slowest = (time.TotalMilliseconds, request);
        }
    }

    /// <summary>What has happened since this was asked last; none if nothing has.</summary>
    /// <param name="here">Players who are here now.</param>
    public string? Tell(int here)
    {
        lock (turn)
        {
            if (answered + others == 0) return null;
            int usual = 0;
            for (int left = answered - answered / 100; left > 0; usual++) left -= times[usual];
            string line = $"{here} players are here, {signIns} sign-ins; "
                + $"{answered} requests, 99 of 100 within {usual} ms, the slowest ({slowest.Request}) {slowest.Time:0} ms; {others} got no answer";
            Array.Clear(times);
            (answered, others, signIns, slowest) = (0, 0, 0, default);
            return line;
        }
    }
}
