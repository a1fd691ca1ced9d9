/*
 * Checks the helpers that read, merge, convert and display awards, and the lookup of a level's
 * chapter. Awards travel as text such as "Prop_1=2+Gold=5", which ConvertAwards parses and
 * ConvertAwardStr writes back. Most tests need no booted game; the chapter test replaces shared
 * table rows and has to restore them.
 */
namespace Hedgerow.Tests;

public sealed class AwardTests : IDisposable
{
    readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Empty pieces between plus signs are skipped silently, while each invalid award costs one
    /// error. Amounts must be positive and finite, so 0, NaN and 1E99, too large for a float, are
    /// refused. "1,000" is read as 1000, but "1,5" is invalid.
    /// </summary>
    [Theory]
    [InlineData("Prop_2=1+InfiniteEnergy=0.5", "Prop_2=1+InfiniteEnergy=0.5", 0)]
    [InlineData("+Prop_1=2+", "Prop_1=2", 0)]
    [InlineData("Prop_1=2=3+Prop_1+Prop_1=2", "Prop_1=2", 2)]
    [InlineData("Unknown=1+Prop_1=many+Prop_1=1E99+Prop_1=NaN", "", 4)]
    [InlineData("Prop_1=-5+Prop_1=(3)+Prop_1=0+Prop_1=1,5", "", 4)]
    [InlineData("Gold=10000000+Gold=1e7+Gold=1,000", "Gold=10000000+Gold=10000000+Gold=1000", 0)]
    [InlineData("", "", 0)]
    [InlineData(null, "", 0)]
    public void Awards_are_serialised_as_text_and_invalid_ones_are_skipped(string? text, string written, int errors)
    {
        Assert.Equal(written, CommonHelper.ConvertAwardStr(CommonHelper.ConvertAwards(text)));
        Assert.Equal(errors, game.Errors.Count);
    }

    [Fact]
    public void Merging_leaves_one_award_per_item()
    {
        List<Award> awards = CommonHelper.ConvertAwards("Prop_1=2+Gold=5+Prop_1=3");
        List<Award> merged = CommonHelper.MergeAwards(awards);
        Assert.Equal("Prop_1=5+Gold=5", CommonHelper.ConvertAwardStr(merged));
        // The merged list reuses the first award object and raises its count from 2 to 5, so the
        // list passed in changes too.
        Assert.Same(awards[0], merged[0]);
    }

    /// <summary>
    /// Prop_1 becomes Prop_5 and must not go on to Prop_3, although Prop_5 itself does. Energy
    /// turns from 30 minutes into 0.5 hours.
    /// </summary>
    [Fact]
    public void Awards_in_old_letters_are_converted_once() =>
        Assert.Equal("Prop_5=2+Prop_3=1+InfiniteEnergy=0.5", CommonHelper.ConvertPropData("Prop_1=2+Prop_5=1+InfiniteEnergy=30"));

    /// <summary>
    /// Durations are in hours. As a float, 2.1 is slightly too small, so its minutes come to
    /// 5.99999 and must be rounded to 6, not cut off. An unknown item leaves the label alone.
    /// </summary>
    [Theory]
    [InlineData("Prop_1", 3, "x3")]
    [InlineData("InfiniteEnergy", 0.5, "30 min")]
    [InlineData("InfiniteEnergy", 1.5, "1.5 h")]
    [InlineData("InfiniteProp_1", 0.25, "15 min")]
    [InlineData("InfiniteProp_1", 2, "2 h")]
    [InlineData("InfiniteProp_1", 2.5, "2 h 30 min")]
    [InlineData("InfiniteProp_1", 2.1, "2 h 6 min")]
    [InlineData("Unknown", 1, "as it was")]
    public void An_amount_is_a_number_or_a_duration(string id, float count, string expected)
    {
        GameManager.Boot(game.World);
        game.RunUntil(() => GameManager.instance.Initializer is not null);
        Label label = new Node("Txt").Add<Label>();
        label.Text = "as it was";
        label.SetPropStr(new Award(id, count));
        Assert.Equal(expected, label.Text);
    }

    [Theory]
    [InlineData(950, "950")]
    [InlineData(1200, "1 200")]
    [InlineData(1234567, "1 234 567")]
    public void Coins_are_counted_in_thousands(float count, string expected)
    {
        Label label = new Node("Txt").Add<Label>();
        label.SetShopGoldStr(new Award("Gold", count));
        Assert.Equal(expected, label.Text);
    }

    /// <summary>
    /// Level 10 lies in both chapters and 25 in neither. Levels below the range give 0, and those
    /// beyond MaxLevelId, here 30, give MaxChapterId.
    /// </summary>
    [Theory]
    [InlineData(-1, 0)]
    [InlineData(3, 1)]
    [InlineData(10, 1)]
    [InlineData(11, 2)]
    [InlineData(25, -1)]
    [InlineData(31, 3)]
    public void A_level_belongs_to_the_first_chapter_that_contains_it(int level, int chapter)
    {
        IDictionary<int, ConfigChapter> chapters = ConfigUtil.ConfigChapterData.Source;
        (KeyValuePair<int, ConfigChapter>[] all, string lastLevel, string lastChapter) = ([.. chapters], Last("MaxLevelId", "30"), Last("MaxChapterId", "3"));
        chapters.Clear();
        // Chapter 2 is added first, so level 10 yields 1 only if the order of adding doesn't
        // decide.
        chapters[2] = new ConfigChapter { Id = 2, StartLevel = 8, EndLevel = 20 };
        chapters[1] = new ConfigChapter { Id = 1, StartLevel = 1, EndLevel = 10 };
        try
        {
            Assert.Equal(chapter, ChapterHelper.GetChapterId(level));
        }
        finally
        {
            // The tables are static, so later tests would otherwise see these two chapters.
            chapters.Clear();
            foreach ((int id, ConfigChapter row) in all) chapters.Add(id, row);
            Last("MaxLevelId", lastLevel);
            Last("MaxChapterId", lastChapter);
        }

        // Sets a global value and returns the previous one, so the same function both replaces and
        // restores.
        static string Last(string id, string value)
        {
            ConfigGlobal row = ConfigUtil.ConfigGlobalData[id];
            (string before, row.Value) = (row.Value, value);
            return before;
        }
    }
}
