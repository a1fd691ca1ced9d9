/*
 * Checks how a SeasonRoad turns a total number of keys into a level, the rewards reached and coins
 * from the safe. One road with small round costs serves the table of key totals, and a second one
 * without a safe covers the end of the road.
 */
namespace Hedgerow.Tests;

public sealed class SeasonRoadTests
{
    /// <summary>Levels that cost 10, 20 and 30 keys, and a safe that gives 50 coins for every 100 keys, up to four times.
    /// The second row has a level that doesn't exist in the first one.</summary>
    readonly SeasonRoad road = new(new()
    {
        battlepass_award_free = [new() { level = 0, count = 10 }, new() { level = 1, count = 20 }, new() { level = 2, count = 30 }],
        battlepass_award_battlepass = [new() { level = 0, count = 7 }, new() { level = 1 }, new() { level = 2 }, new() { level = 3 }],
        final_award = new() { cost_key = 100, get_gold = 50, max_gold = 200 },
    });

    /// <summary>
    /// The levels take 10 + 20 + 30 = 60 keys, so the safe starts at 60. Of 310 keys, 250 go to the
    /// safe: two full steps give 2 * 50 coins and 50 keys remain. From 460 keys on, the last step
    /// stays at 100/100 instead of starting again at 0.
    /// </summary>
    [Theory]
    [InlineData(0, "level 0: 0/10, 0 reached, 0 coins")]
    [InlineData(10, "level 1: 0/20, 1 reached, 0 coins")]
    [InlineData(29, "level 1: 19/20, 1 reached, 0 coins")]
    [InlineData(60, "safe 3: 0/100, 3 reached, 0 coins")]
    [InlineData(60 + 250, "safe 5: 50/100, 3 reached, 100 coins")]
    [InlineData(60 + 399, "safe 6: 99/100, 3 reached, 150 coins")]
    [InlineData(60 + 400, "safe 7: 100/100, 3 reached, 200 coins")]
    [InlineData(60 + 650, "safe 7: 100/100, 3 reached, 200 coins")]
    public void Keys_unlock_the_levels_and_then_fill_the_safe(int keys, string expected)
    {
        SeasonStep step = road.GetLevelDataByCount(keys);
        Assert.Equal(expected,
            $"{(step.IsSafe ? "safe" : "level")} {step.Level}: {step.Keys}/{step.Needed}, "
                + $"{road.ReachedBy(keys, isFree: false).Count()} reached, {road.GoldAt(keys)} coins");
    }

    [Fact]
    public void A_safe_without_steps_ends_the_road()
    {
        // Without a final_award the total stops at the 5 keys of the only level, so 50 keys give a
        // full share and no coins.
        var bare = new SeasonRoad(new() { battlepass_award_free = [new() { count = 5 }], battlepass_award_battlepass = [new()] });
        Assert.Equal((5, 0, 1f), (bare.Most, bare.GoldAt(50), bare.GetLevelDataByCount(50).Share));
    }
}
