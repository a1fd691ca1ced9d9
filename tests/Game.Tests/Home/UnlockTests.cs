namespace Hedgerow.Tests;

public sealed class UnlockTests
{
    [Fact]
    public void Whatever_opens_has_its_level_to_itself()
    {
        using var game = new TestGame();
        string[] helpers = ["Prop_1", "Prop_3", "Prop_fly", "Prop_5", "Prop_7", "Prop_14", "Prop_15"];
        int[] levels = [.. ConfigUtil.ConfigSystemUnlockData.Values.Select(feature => feature.UnlockLevelId),
            .. helpers.Select(id => ConfigUtil.ConfigItemData[id].LevelLimit)];
        Assert.Equal(levels.Distinct().Order(), levels.Order());
    }

    /// <summary>The win streak runs at weekends, collections in between. The celebration says of the other one that it will come.</summary>
    [Theory]
    [InlineData("Page_ContinuousVictoryActivity", true)]
    [InlineData("Page_ContinuousVictoryActivity", false)]
    [InlineData("Page_CollectionActivity", false)]
    public void An_event_that_does_not_run_yet_is_said_to_begin_soon(string page, bool runs)
    {
        using var game = new TestGame();
        game.GoHome(passed: 13, beforeHome: () =>
        {
            MemoryHelper.SetSystemUnlockTag(page);
            if (runs) TimedEvents.instance.Load([new Activity_ContinueVictory
            {
                event_id = (int)EActivityType.ContinueVictory, end_ts = 4_000_000_000, buff = ["Prop_18=1"],
            }], fromServer: true);
        });
        game.RunUntil(() => GameManager.instance.Window.ExistWindow("Page_SystemUnlock"));
        Assert.Equal(!runs, GameManager.instance.Window.GetWindow("Page_SystemUnlock")!.WindowObj!.FindBelow("Txt_Soon")!.IsActive);
    }
}
