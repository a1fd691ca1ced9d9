using System.Collections.Concurrent;
using System.Diagnostics;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.Http;

namespace Hedgerow.Server;

/// <summary>
/// The share of the store's time that the clients of one address can use. All jobs run one after another, so without a limit,
/// a client with expensive requests would keep all players waiting. Jobs over the limit wait until it is that client's turn again.
/// </summary>
sealed class StoreQuota
{
    /// <summary>The maximum number of jobs in the store at once, and of those that wait for it.</summary>
    const int MaxJobs = 20, MaxWaiting = 1000;

    /// <summary>The maximum fraction of the store's time, and the time that can be used at once after a pause.</summary>
    const double Share = 0.25;
    static readonly TimeSpan Reserve = TimeSpan.FromSeconds(2);

    /// <summary>The number of known addresses at which those that aren't in use are removed.</summary>
    const int MaxAddresses = 10_000;

    static readonly AsyncLocal<StoreQuota?> current = new();

    /// <summary>The newest job comes first. Otherwise, a client that sends more than the store can do would block all others at its address.</summary>
    readonly ConcurrencyLimiter free = new(new()
    {
        PermitLimit = MaxJobs * Clock.RateLimitFactor, QueueLimit = MaxWaiting * Clock.RateLimitFactor, QueueProcessingOrder = QueueProcessingOrder.NewestFirst,
    });
    readonly Lock turn = new();

    /// <summary>The time at which the full reserve is available again, in ticks of <see cref="Stopwatch"/>.</summary>
    long recoveredAt;

    /// <summary>The quota for the request that is being handled. Null for the server's own jobs.</summary>
    public static StoreQuota? Current { get => current.Value; set => current.Value = value; }

    bool IsInUse => free.GetStatistics()!.CurrentAvailablePermits < MaxJobs * Clock.RateLimitFactor || recoveredAt > Stopwatch.GetTimestamp();

    /// <summary>Waits until another job may be added to the store. Dispose the result when the job is done.</summary>
    public async Task<IDisposable> Enter()
    {
        RateLimitLease place = await free.AcquireAsync();
        if (!place.IsAcquired) throw new RetryLaterException(StatusCodes.Status429TooManyRequests);
        TimeSpan early = Stopwatch.GetElapsedTime(Stopwatch.GetTimestamp(), Volatile.Read(ref recoveredAt)) - Reserve / Share * Clock.RateLimitFactor;
        if (early > TimeSpan.Zero) await Task.Delay(early);
        return place;
    }

    /// <summary>Counts the time that a job has taken.</summary>
    public void Count(TimeSpan used)
    {
        lock (turn) recoveredAt = Math.Max(recoveredAt, Stopwatch.GetTimestamp()) + (long)(used.TotalSeconds / Share * Stopwatch.Frequency);
    }

    /// <summary>The quotas of all addresses.</summary>
    public sealed class OfAddresses
    {
        readonly ConcurrentDictionary<string, StoreQuota> known = [];

        public StoreQuota this[string address]
        {
            get
            {
                if (known.Count > MaxAddresses)
                    foreach ((string other, StoreQuota quota) in known)
                        if (!quota.IsInUse) known.TryRemove(other, out _);
                return known.GetOrAdd(address, static _ => new StoreQuota());
            }
        }
    }
}
