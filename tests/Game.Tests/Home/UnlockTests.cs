namespace Hedgerow.Tests;

public sealed class UnlockTests
{
    [Fact]
    public void Whatever_opens_has_its_level_to_itself()
    {
        using var game = new TestGame();
        string[] helpers = ["Prop_1", "Prop_3", "Prop_fly", "Prop_5", "Prop_7", "Prop_14", "Prop_15"];
        int[] levels = [.. ConfigUtil.ConfigSystemUnlockData.Values.Select(feature => feature.UnlockLevelId), .. helpers.Select(id => ConfigUtil.ConfigItemData[id].LevelLimit)];
        Assert.Equal(levels.Distinct().Order(), levels.Order());
    }
}
