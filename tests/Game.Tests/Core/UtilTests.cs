/*
 * Checks helpers of Util separately, each by its visible result. The tests that need nodes,
 * pictures or a figure open a TestGame of their own and dispose it at the end, while the others
 * call Util directly. The callback test writes what it hears into a list, so that order and number
 * are checked together.
 */
namespace Hedgerow.Tests;

public class UtilTests
{
    [Fact]
    public void A_random_choice_follows_the_weights_and_the_first_has_one_more()
    {
        Util.Random = new Random(7);
        int first = 0;
        for (int i = 0; i < 6000; i++) first += Util.WeightToRandom([0, 5]) == 0 ? 1 : 0;
        // With the weights 0 and 5 the first index still comes up about once in six draws, near
        // 1000 of 6000, because it has one chance more than its weight. The bounds leave 100 on
        // both sides.
        Assert.InRange(first, 900, 1100);
        Assert.Equal(-1, Util.WeightToRandom([]));
    }

    [Theory]
    [InlineData(" 1,200.5 ", true)]
    [InlineData("1e3", true)]
    [InlineData("1E99", false)]
    [InlineData("NaN", false)]
    [InlineData("two", false)]
    public void Only_numbers_are_numbers(string text, bool isNumber) => Assert.Equal(isNumber, Util.FloatTryParse(text, out _));

    [Theory]
    [InlineData(false, "100 100 101 102")]
    [InlineData(true, "100 101 102 103")]
    public void Sorting_orders_are_renumbered(bool allDifferent, string expected)
    {
        using var game = new TestGame();
        var effect = new Node("Effect");
        // Sorted, these are 5, 5, 9, 12. Equal orders share a number or get one each, depending on
        // allDifferent.
        foreach (int order in (int[])[12, 5, 9, 5]) new Node("Part", effect).Add<Picture>().Order = order;
        Util.SetParticleSortingOrder(effect, 100, allDifferent);
        Assert.Equal(expected, string.Join(' ', effect.GetAll<Picture>().Select(part => part.Order).Order()));
        // The first child had the highest order, 12, so it must hold the last new number.
        Assert.Equal(allDifferent ? 103 : 102, effect.Children[0].Get<Picture>()!.Order);
    }

    [Fact]
    public void Motions_of_a_figure_report_their_start_and_end()
    {
        using var game = new TestGame();
        game.BootResources();
        Figure figure = ResourceManager.instance.LoadGameObject("RewardChest")!.Get<Figure>()!;
        List<string> heard = [];
        Util.SetSkeletonAnimationStart(figure, () => heard.Add("start"), autoRemove: true);
        Util.SetSkeletonAnimationComplete(figure, () => heard.Add("end"), autoRemove: false);
        for (int i = 0; i < 2; i++)
        {
            Util.PlaySpine(figure, "open", onComplete: () => heard.Add("done"));
            game.RunUntil(() => heard[^1] == "done");
            // Without this entry the last one would still be "done", and the second wait would end
            // before the motion does.
            heard.Add("again");
        }
        Assert.Equal("start end done again end done again", string.Join(' ', heard));
    }

    [Fact]
    public void A_cleared_event_has_no_subscribers()
    {
        int heard = 0;
        var playback = new Playback(_ => null);
        playback.Started += () => heard++;
        Util.ClearEventAllMethods(playback, nameof(Playback.Started));
        playback.Play(new Motion { Name = "still", Length = 1, Tracks = [] });
        Assert.Equal(0, heard);
    }

    [Fact]
    public void Display_length_counts_wide_letters_twice() => Assert.Equal(6, Util.StrLength("ab中文"));
}
