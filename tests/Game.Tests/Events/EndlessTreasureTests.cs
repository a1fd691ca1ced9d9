/*
 * Tests the endless treasure, a chain of steps that are claimed in order. One test checks which
 * step is shown first, and the other claims a whole chain through the page, restarts the game, and
 * moves the clock on until a new chain begins with no progress.
 */
namespace Hedgerow.Tests;

public sealed class EndlessTreasureTests : EventTest
{
    static EndlessTreasure Treasure => TimedEvents.instance.EndlessTreasure;

    /// <summary>
    /// The first visible step is the current one, but at most steps - 3 and at least 0. With 5
    /// steps, progress 3 and 5 both give 2, so the last three stay; with 2 steps it is 0.
    /// </summary>
    [Theory]
    [InlineData(3, 0, 0)]
    [InlineData(3, 3, 0)]
    [InlineData(5, 2, 2)]
    [InlineData(5, 3, 2)]
    [InlineData(5, 5, 2)]
    [InlineData(2, 1, 0)]
    public void Three_steps_are_visible_and_the_last_ones_stay(int steps, int progress, int first) =>
        Assert.Equal(first, EndlessTreasure.FirstShown(steps, progress));

    [Fact]
    public void Each_chain_is_given_once_and_then_the_next_one_starts()
    {
        game.Clock.Now = new(2026, 3, 3, 8, 0, 0, TimeSpan.Zero);
        game.GoHome(passed: 40);
        WaitFor(nameof(Page_EndlessTreasure));
        int count = Treasure.Steps.Count, gold = User.UserData.Gold.Value;
        for (int step = 1; step <= count; step++)
        {
            game.RunUntil(() => Ready().Any());
            game.Run(0.1);
            MyButton button = Ready().Single();
            button.Click();
            // The second press must not take another step, so progress equals the loop's counter.
            button.Click();
            Assert.Equal(step, EndlessTreasure.Progress);
            game.Run(0.3);
        }
        Assert.Equal(gold + 125, User.UserData.Gold.Value);
        Assert.Equal(EEndlessTreasureActivityTimeState.CompleteOver, Treasure.State);
        Assert.Null(Treasure.TakeStep());
        game.Run(3);
        Assert.Equal("Finished", game.Part("Txt_LeftTime").Get<Label>()!.Text);
        game.Press("Btn_Close");
        WaitFor(nameof(Page_City));
        game.Run(2);
        Assert.Equal("All done", game.Part("Btn_EndlessTreasure").Find("Img_Plate/Txt_Time")!.Get<Label>()!.Text);

        Restart();
        // After a restart, a finished chain counts as None instead of CompleteOver, but its
        // progress is kept, so it can't be claimed again.
        Assert.Equal(EEndlessTreasureActivityTimeState.None, Treasure.State);
        Assert.Equal(count, EndlessTreasure.Progress);

        game.Quit();
        game.Clock.Now += TimeSpan.FromDays(14);
        Restart();
        WaitFor(nameof(Page_EndlessTreasure));
        Assert.Equal((0, EEndlessTreasureActivityTimeState.Countdown), (EndlessTreasure.Progress, Treasure.State));
    }

    /// <summary>
    /// The claim buttons that can be seen now. The test takes the Single one, so it fails if two
    /// steps are open at once.
    /// </summary>
    IEnumerable<MyButton> Ready() => GameManager.instance.Window.CurrentWindow!.TargetUIBase!.Node
        .GetAll<MyButton>().Where(button => button.Node.Name == "Btn_Claim" && button.Node.IsActiveInTree);
}
