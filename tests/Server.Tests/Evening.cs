using System.Runtime.CompilerServices;
using Hedgerow.Server;

namespace Hedgerow.Tests;

/// <summary>Whenever tests of the server run, it is half past ten in the evening: the day does not end meanwhile, and the animals sleep.</summary>
sealed class Evening : TimeProvider
{
    readonly TimeSpan ahead = DateTimeOffset.UtcNow.Date.AddHours(22.5) - DateTimeOffset.UtcNow.DateTime;

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    public override DateTimeOffset GetUtcNow() => DateTimeOffset.UtcNow + ahead;

    [ModuleInitializer]
    internal static void Begin() => (Clock.Source, Chance.Source) = (new Evening(), new Quiet());

    /// <summary>What happens seldom does not happen: no animal comes to a team while a test counts its members.</summary>
    sealed class Quiet : Random
    {
        public override double NextDouble() => 0.999;
    }
}
