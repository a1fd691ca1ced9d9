namespace Hedgerow;

/// <summary>Times that were stored earlier.</summary>
public static class StoredTime
{
    /// <summary>Returns a stored time, or 0 if it lies in the future. Such a time was stored while the clock was ahead,
    /// and would block something until the clock reaches it again.</summary>
    public static long Past(long time, long now) => time > now ? 0 : time;
}
