/*
 * Checks when features are unlocked and how the page that announces them looks. The first test
 * only compares levels in the configuration. The others bring a player home with an announcement
 * due, run the game until Page_SystemUnlock exists, and then inspect that page or the home page
 * behind it. Each test starts its own game, but the configuration is static and outlives it.
 */
namespace Hedgerow.Tests;

public sealed class UnlockTests
{
    [Fact]
    public void No_two_features_are_celebrated_after_the_same_level()
    {
        using var game = new TestGame();
        string[] helpers = ["Prop_1", "Prop_3", "Prop_fly", "Prop_5", "Prop_7", "Prop_14", "Prop_15"];
        // Only features that show a page count, together with the levels from which the helpers
        // are offered.
        int[] levels = [.. ConfigUtil.ConfigSystemUnlockData.Values.Where(static feature => feature.IsShowPage == 1).Select(feature => feature.UnlockLevelId),
            .. helpers.Select(id => ConfigUtil.ConfigItemData[id].LevelLimit)];
        // Dropping duplicates changes the sorted list only if a level occurs twice: 6, 10, 10
        // would become 6, 10 and fail.
        Assert.Equal(levels.Distinct().Order(), levels.Order());
    }

    /// <summary>The win streak runs at weekends, collections on other days. The page announces the one that isn't running as starting soon.</summary>
    [Theory]
    [InlineData("Page_ContinuousVictoryActivity", true)]
    [InlineData("Page_ContinuousVictoryActivity", false)]
    [InlineData("Page_CollectionActivity", false)]
    public void An_event_that_is_not_running_yet_is_announced_as_starting_soon(string page, bool runs)
    {
        using var game = new TestGame();
        game.GoHome(passed: 13, beforeHome: () =>
        {
            // The tag must be set before the player gets home, as the test then just waits for the
            // page.
            MemoryHelper.SetSystemUnlockTag(page);
            if (runs) TimedEvents.instance.LoadActivityList([new Activity_ContinueVictory
            {
                event_id = (int)EActivityType.ContinueVictory, end_ts = 4_000_000_000, buff = ["Prop_18=1"],
            }], fromServer: true);
        });
        game.RunUntil(() => GameManager.instance.Window.ExistWindow("Page_SystemUnlock"));
        Assert.Equal(!runs, GameManager.instance.Window.GetWindow("Page_SystemUnlock")!.WindowObj!.FindBelow("Txt_Soon")!.IsActive);
    }

    [Fact]
    public void The_shop_keeps_its_padlock_until_it_is_announced()
    {
        using var game = new TestGame();
        game.GoHome(passed: 7, () => UserDataManager.instance.UpdateLevelData(8, 1000, 3, ELevelType.Normal));
        // Looked up before the announcement, so that the same node is checked before and after it.
        Node padlock = game.World.Root.FindBelow("Btn_Gold_Bottom")!.Find("Img_Lock")!;
        game.Run(0.2);
        Assert.True(padlock.IsActive);
        game.RunUntil(() => GameManager.instance.Window.ExistWindow("Page_SystemUnlock"));
        game.Run(1.5);
        game.Press("Btn_Continue");
        game.RunUntil(() => !padlock.IsActive, 2);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_picture_can_replace_the_name_of_an_unlocked_feature()
    {
        using var game = new TestGame();
        ConfigSystemUnlock wheel = ConfigUtil.ConfigSystemUnlockData["Page_Wheel"];
        // This entry is shared by all games in the process, so the finally block must reset it
        // even when an assertion fails.
        wheel.WordsImage = "heart";
        try
        {
            game.GoHome(passed: 13, beforeHome: () => MemoryHelper.SetSystemUnlockTag(wheel.Id));
            game.RunUntil(() => GameManager.instance.Window.ExistWindow("Page_SystemUnlock"));
            game.Run(1);
            Assert.Equal(("heart", ""), (game.Part("Img_Words").Get<Image>()!.Sprite!.Name, game.Part("Img_Congratulate").Get<Label>()!.Text));
        }
        finally
        {
            wheel.WordsImage = "";
        }
    }
}
