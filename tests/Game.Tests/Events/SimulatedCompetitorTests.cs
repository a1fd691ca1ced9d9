using Hedgerow.Server;

namespace Hedgerow.Tests;

public sealed class SimulatedCompetitorTests
{
    /// <summary>Over many cups of three days: no medals are lost, none are won at night, and a player who wins twelve levels a day is among the best.
    /// One in five of these levels is hard and brings three medals.</summary>
    [Fact]
    public void Competitors_win_medals_like_an_occasional_player()
    {
        DateTimeOffset start = new(2026, 5, 8, 0, 0, 0, TimeSpan.Zero);
        const int medals = 3 * 12 * (4 + 3) / 5;
        int better = 0;
        for (int cup = 0; cup < 50; cup++)
        {
            SimulatedCompetitor[] room = [.. SimulatedCompetitor.Of(cup, 14)];
            Assert.Equal(14, room.Select(animal => animal.Head).Distinct().Count());
            foreach (SimulatedCompetitor animal in room)
            {
                int[] counts = [.. Enumerable.Range(0, 73).Select(hour => animal.Medals(start, start.AddHours(hour)))];
                Assert.Equal(counts.Order(), counts);
                Assert.Equal(counts[24], counts[30]);
                Assert.InRange(counts[72], 0, 110);
                if (counts[72] > medals) better++;
            }
        }
        Assert.InRange(better / 50.0, 0.3, 3);
    }
}
