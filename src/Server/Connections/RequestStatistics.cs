namespace Hedgerow.Server;

/// <summary>Counts requests for the log.</summary>
sealed class RequestStatistics
{
    /// <summary>The longest response time that is measured, in milliseconds. Longer ones count as this.</summary>
    const int Longest = 10_000;

    readonly Lock turn = new();
    readonly int[] times = new int[Longest + 1];
    int answered, others, signIns;
    (double Time, string Request) slowest;

    /// <param name="request">The name of the request. Only answered requests are sure to have a name that the server knows.</param>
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

    /// <summary>A summary of the requests since the last call, or null if there were none.</summary>
    /// <param name="here">The number of players who are online.</param>
    public string? Summarise(int here)
    {
        lock (turn)
        {
            if (answered + others == 0) return null;
            int usual = 0;
            for (int left = answered - answered / 100; left > 0; usual++) left -= times[usual];
            string line = $"{here} players online, {signIns} sign-ins; "
                + $"{answered} requests, 99 % within {usual} ms, slowest ({slowest.Request}) {slowest.Time:0} ms; {others} not answered";
            Array.Clear(times);
            (answered, others, signIns, slowest) = (0, 0, 0, default);
            return line;
        }
    }
}
