using System.Runtime.CompilerServices;
using Hedgerow.Server;

namespace Hedgerow.Tests;

/// <summary>A clock that always starts at 22:30, so that the day doesn't end during a test, and the animals are asleep.</summary>
sealed class EveningClock : TimeProvider
{
    readonly TimeSpan ahead = DateTimeOffset.UtcNow.Date.AddHours(22.5) - DateTimeOffset.UtcNow.DateTime;

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    public override DateTimeOffset GetUtcNow() => DateTimeOffset.UtcNow + ahead;

    [ModuleInitializer]
    internal static void Begin() => (Clock.Source, Chance.Source) = (new EveningClock(), new Quiet());

    /// <summary>Prevents rare random events, such as an animal joining a team while a test counts its members.</summary>
    sealed class Quiet : Random
    {
        public override double NextDouble() => 0.999;
    }
}
