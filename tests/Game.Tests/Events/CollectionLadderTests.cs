/*
 * Tests how a ladder of 35 items in three stages turns a total into the current stage, and a
 * change of the total into the steps that a bar passes through.
 */
namespace Hedgerow.Tests;

public sealed class CollectionLadderTests
{
    /// <summary>Stages of 5, 10 and 20 items.</summary>
    readonly CollectionLadder ladder =
        new([new() { level = 1, collection_count = 5 }, new() { level = 2, collection_count = 10 }, new() { level = 3, collection_count = 20 }]);

    /// <summary>
    /// A full stage gives way at once: 12 items are 5 for stage 1 and 7 for stage 2. The last stage
    /// has no successor, so it stays at 20/20.
    /// </summary>
    [Theory]
    [InlineData(0, "1: 0/5")]
    [InlineData(4, "1: 4/5")]
    [InlineData(5, "2: 0/10")]
    [InlineData(12, "2: 7/10")]
    [InlineData(34, "3: 19/20")]
    [InlineData(35, "3: 20/20")]
    [InlineData(99, "3: 20/20")]
    public void Items_fill_one_stage_after_the_other(int things, string stage)
    {
        CollectionStep at = ladder.StageAt(things);
        Assert.Equal(stage, $"{at.Stage.level}: {at.To}/{at.Needed}");
    }

    /// <summary>
    /// From 3 to 17, the last step ends at 17 - 5 - 10 = 2. Starting at a boundary adds no empty
    /// step for the full stage.
    /// </summary>
    [Theory]
    [InlineData(3, 17, "3-5 0-10 0-2")]
    [InlineData(0, 5, "0-5")]
    [InlineData(5, 7, "0-2")]
    [InlineData(7, 7, "")]
    [InlineData(34, 99, "19-20")]
    [InlineData(35, 99, "")]
    public void New_items_pass_through_every_stage_that_they_fill(int from, int to, string steps) =>
        Assert.Equal(steps, string.Join(' ', ladder.Steps(from, to).Select(step => $"{step.From}-{step.To}")));
}
