using System.Threading.RateLimiting;

namespace Hedgerow.Server;

/// <summary>Limits for the clients of one address.</summary>
static class RateLimits
{
    /// <summary>Creates a limiter from which each address can take a number of permits at once, and some more after each period.</summary>
    public static PartitionedRateLimiter<string> PerAddress(int atOnce, int perPeriod, TimeSpan period) =>
        PartitionedRateLimiter.Create<string, string>(address => RateLimitPartition.GetTokenBucketLimiter(address, _ => new()
        {
            TokenLimit = atOnce * Clock.RateLimitFactor, TokensPerPeriod = perPeriod * Clock.RateLimitFactor, ReplenishmentPeriod = period,
        }));
}
