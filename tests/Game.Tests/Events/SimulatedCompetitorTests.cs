using Hedgerow.Server;

namespace Hedgerow.Tests;

public sealed class SimulatedCompetitorTests
{
    /// <summary>Over many cups of three days: no medals are lost, none are won at night, a player who wins twelve levels a day is among the best,
    /// and one who wins two a day is usually among the first ten, who get coins. One in five levels is hard and brings three medals.</summary>
    [Fact]
    public void Every_player_has_competitors_of_a_similar_pace()
    {
        DateTimeOffset start = new(2026, 5, 8, 0, 0, 0, TimeSpan.Zero);
        const int eager = 3 * 12 * (4 + 3) / 5, casual = 3 * 2 * (4 + 3) / 5;
        int better = 0, withCoins = 0;
        for (int cup = 0; cup < 50; cup++)
        {
            SimulatedCompetitor[] room = [.. Server.MedalCup.AnimalsOf(1, cup, 14)];
            Assert.Equal(14, room.Select(animal => animal.Head).Distinct().Count());
            foreach (SimulatedCompetitor animal in room)
            {
                int[] counts = [.. Enumerable.Range(0, 73).Select(hour => animal.Medals(start, start.AddHours(hour)))];
                Assert.Equal(counts.Order(), counts);
                Assert.Equal(counts[24], counts[30]);
                Assert.InRange(counts[72], 0, 150);
                if (counts[72] > eager) better++;
            }
            if (room.Count(animal => animal.Medals(start, start.AddDays(3)) > casual) < 10) withCoins++;
        }
        Assert.InRange(better / 50.0, 0.3, 3);
        Assert.InRange(withCoins, 30, 48);
    }
}
