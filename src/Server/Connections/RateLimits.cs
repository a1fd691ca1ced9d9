using System.Threading.RateLimiting;

namespace Hedgerow.Server;

/// <summary>Creates limiters that count each address or player separately.</summary>
static class RateLimits
{
    /// <summary>Creates a limiter from which each key, such as an address or the id of a player, can take a number of permits at once,
    /// and some more after each period.</summary>
    public static PartitionedRateLimiter<string> PerKey(int atOnce, int perPeriod, TimeSpan period) =>
        PartitionedRateLimiter.Create<string, string>(key => RateLimitPartition.GetTokenBucketLimiter(key, _ => new()
        {
            TokenLimit = atOnce * Clock.RateLimitFactor, TokensPerPeriod = perPeriod * Clock.RateLimitFactor, ReplenishmentPeriod = period,
        }));

    /// <summary>Creates a limiter for what the clients of an address do at the same time, such as open connections.</summary>
    /// <param name="maxWaiting">The number of requests that can wait for a place. The newest one comes first,
    /// so that those of slow clients can't block the others. Don't cancel them: .NET would keep them in memory as long as newer ones arrive.</param>
    public static PartitionedRateLimiter<string> PlacesPerAddress(int count, int maxWaiting = 0) =>
        PartitionedRateLimiter.Create<string, string>(address => RateLimitPartition.GetConcurrencyLimiter(address, _ => new()
        {
            PermitLimit = count, QueueLimit = maxWaiting, QueueProcessingOrder = QueueProcessingOrder.NewestFirst,
        }));
}
