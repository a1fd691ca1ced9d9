/*
 * Checks how results of levels move the player's record on, and what depends on that: stars, the
 * next level, the tags for the home page and the unlocked pages. xUnit builds a new instance for
 * each case, so the constructor starts a player in a new TestGame and Dispose ends it. Several
 * tests set MaxPassLevelId directly to get to their starting point and then report a result with
 * UpdateLevelData.
 */
namespace Hedgerow.Tests;

public sealed class ProgressTests : IDisposable
{
    readonly TestGame game = new();
    readonly UserDataManager player;

    public ProgressTests() => player = game.StartPlayer();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// TestGame.Level counts back from the end for 0 and below: 0 is the last level, -1 the one
    /// before it.
    /// </summary>
    [Theory]
    [InlineData("the next level", 4, 5, 5, 3)]
    [InlineData("a level that is too far", 4, 7, 4, 0)]
    [InlineData("a level that does not exist", 4, 9999, 4, 0)]
    [InlineData("the last level", -1, 0, 0, 3)]
    public void Only_the_next_level_counts(string rule, int passed, int level, int expected, int stars)
    {
        (passed, level, expected) = (TestGame.Level(passed), TestGame.Level(level), TestGame.Level(expected));
        player.UserData.MaxPassLevelId = passed;
        player.UpdateLevelData(level, 5000, 3, ELevelType.Normal);
        // This second result is worse. The level must keep its 3 stars, and the star box must hold
        // 3, not 4.
        player.UpdateLevelData(level, 9000, 1, ELevelType.Normal);
        Assert.True((expected, stars) == (player.UserData.MaxPassLevelId, player.GetStarCount(level)), rule);
        Assert.Equal(stars, player.UserData.StarBox.OwnStar.Value);
        Assert.Equal(Math.Min(expected + 1, ChapterHelper.MaxLevelId), player.UserData.MaxUnlockLevelId);
    }

    [Fact]
    public void After_the_last_level_the_latest_gardens_repeat()
    {
        const int first = 31;
        int last = ChapterHelper.MaxLevelId;
        player.UserData.MaxPassLevelId = last - 1;
        // The last level is passed for the first time, then a whole round from 31 to the last
        // follows, and the final 31 shows that the round starts again.
        foreach (int next in (int[])[last, .. Enumerable.Range(first, last - first + 1), first])
        {
            Assert.Equal(next, player.NextLevelId);
            player.UpdateLevelData(next, 5000, 3, ELevelType.Normal);
        }
        // Repeated levels must not move the highest passed level.
        Assert.Equal(last, (int)player.UserData.MaxPassLevelId);
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData(1, "CityLevelBtnAniTag")]
    [InlineData(2, "CityLevelBtnAniTag OpenLevelDetailTag")]
    [InlineData(8, "CityLevelBtnAniTag OpenLevelDetailTag SystemUnlockTag ShowRateUs")]
    [InlineData(15, "CityLevelBtnAniTag OpenLevelDetailTag UnlockNewChapterTag ChangeCityBgTag")]
    [InlineData(20, "CityLevelBtnAniTag OpenLevelDetailTag ShowRateUs ShowNotificationWindow")]
    [InlineData(0, "AllLevelPassedTag")]
    public void The_home_page_is_told_what_to_show(int level, string expected)
    {
        level = TestGame.Level(level);
        // The tag ShowNotificationWindow of level 20 needs notifications to be off. The switch is
        // static, so it is restored even if the update throws.
        PermissionManager.IsNotificationEnabled = false;
        try
        {
            // Only the next level counts, so the one before it has to be passed already.
            player.UserData.MaxPassLevelId = level - 1;
            player.UpdateLevelData(level, 5000, 2, ELevelType.Normal);
        }
        finally
        {
            PermissionManager.IsNotificationEnabled = true;
        }
        string[] tags = ["CityLevelBtnAniTag", "OpenLevelDetailTag", "AllLevelPassedTag",
            "UnlockNewChapterTag", "ChangeCityBgTag", "SystemUnlockTag", "ShowRateUs", "ShowNotificationWindow"];
        // Whether the last level triggers the last two tags depends on its number.
        if (level == ChapterHelper.MaxLevelId) tags = tags[..^2];
        // The result follows the order of the array above, not the order in which the tags were
        // set.
        Assert.Equal(expected, string.Join(' ', tags.Where(MemoryHelper.HasKey)));
        Assert.Equal(2, MemoryHelper.GetFlyStarTag());
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(4, 4)]
    [InlineData(6, 6)]
    [InlineData(7, 1)]
    [InlineData(12, 6)]
    [InlineData(-1, 3)]
    public void The_star_box_restarts_after_its_last_reward(int id, int expected)
    {
        // The expected numbers rest on six rewards: 7 wraps to 1, and 12 to 6.
        Assert.Equal(6, ConfigUtil.ConfigStarAwardData.Count);
        // Starting from 3 shows that -1 is ignored, while 0 leads to 1.
        player.UserData.StarBox.Id = 3;
        player.SetStarBoxAwardId(id);
        Assert.Equal(expected, player.UserData.StarBox.Id);
    }

    [Fact]
    public void Pages_are_unlocked_by_their_level()
    {
        player.UserData.MaxPassLevelId = 22;
        // A page without a row in the configuration counts as unlocked, but the next check shows
        // that it isn't open.
        Assert.Equal((true, false, true), (player.IsSystemUnlock("Page_Team"), player.IsSystemUnlock("Page_Rank"), player.IsSystemUnlock("Page_Without_Row")));
        Assert.Equal((false, false), (player.IsSystemOpen("Page_Team"), player.IsSystemOpen("Page_Without_Row")));
    }

    [Fact]
    public void Logins_are_recorded_once_a_day()
    {
        player.SetUserLoginDayData();
        long first = game.Clock.Now.ToUnixTimeSeconds();
        game.Clock.Now += TimeSpan.FromHours(5);
        player.SetUserLoginDayData();
        // Five hours later it is still the same day, so neither time changes.
        Assert.Equal((first, first), (player.UserData.LoginDateData.FirstLoginTimeStamp, player.UserData.LoginDateData.LastLoginTimeStamp));
        game.Clock.Now += TimeSpan.FromHours(15);
        player.SetUserLoginDayData();
        // Twenty hours after the first login a new day has begun. Only the last login moves.
        Assert.Equal((first, first + 20 * 3600), (player.UserData.LoginDateData.FirstLoginTimeStamp, player.UserData.LoginDateData.LastLoginTimeStamp));
    }
}
