/*
 * Converts a hand-made OldUserData to UserData and compares the outcome with fixed values, in one
 * test that runs once for each row of numbers.
 */
namespace Hedgerow.Tests;

public sealed class OldSaveTests : IDisposable
{
    readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Numbers that are too low are raised: level -1 becomes 0 passed levels, and chest 0 or -2
    /// becomes box 1.
    /// </summary>
    [Theory]
    [InlineData(3, 4, 3, 4)]
    [InlineData(0, 0, 0, 1)]
    [InlineData(-1, -2, 0, 1)]
    public void A_save_of_the_first_version_is_converted(int level, int chest, int passed, int box)
    {
        UserData data = new OldUserData
        {
            userIdentifier = "old",
            gold = 70,
            currentLevel = level,
            currentLevelChestId = chest,
            starChestData = new() { id = 2, progress = 5, cachedStars = 100, starsOverflow = 1 },
            boosters = { [1] = new() { amount = 4 }, [2] = new(), [7] = new() { amount = 1 }, [17] = new() { amount = 9 } },
        }.ConvertToNewUserData();
        Assert.Equal(("old", 70, 5, passed, box), (data.UserId, data.Gold.Value, data.Energy.Value, data.MaxPassLevelId.Value, data.CurrentLevelBoxAwardId));
        Assert.Equal(Enumerable.Range(1, passed), data.LevelDatas.Keys);
        // The 6 stars are progress 5 plus overflow 1, without the cached 100.
        Assert.Equal((2, 6), (data.StarBox.Id, data.StarBox.OwnStar.Value));
        // Booster 2 has no amount and 17 leaves no Prop_ entry, so just two remain.
        Assert.Equal("Prop_5 4, Prop_fly 1",
            string.Join(", ", data.PropData.Props.Values.Where(prop => prop.Id.StartsWith("Prop_")).Select(prop => $"{prop.Id} {prop.Count.Value}")));
        Assert.NotEmpty(data.Head.CurrentHead!);
    }
}
