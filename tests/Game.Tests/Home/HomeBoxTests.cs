/*
 * Checks the star box and the level box on the home page, both while they are short of their goal
 * and when they open. The constructor turns the HomeBoxes switch on and Dispose turns it off,
 * because this configuration is static and outlives a single test. The two theories write progress
 * into the user data while the home page is being prepared, then let Press compare the plate,
 * press the button and expect a page.
 */
namespace Hedgerow.Tests;

/// <summary>Boxes on the home page that fill as the player progresses. The game ships with them disabled; these tests enable them.</summary>
public sealed class HomeBoxTests : IDisposable
{
    static readonly ConfigGlobal Switch = ConfigUtil.ConfigGlobalData["HomeBoxes"];

    readonly TestGame game = new();

    public HomeBoxTests() => Switch.Value = "1";

    static UserData Player => UserDataManager.instance.UserData;

    public void Dispose()
    {
        Switch.Value = "0";
        game.Dispose();
    }

    [Theory]
    [InlineData(1, 5, "5/10", "Page_StarBox", 1, 5, 0)]
    [InlineData(1, 12, "Open", "Page_AwardBoxOpenNew", 2, 2, 100)]
    [InlineData(6, 25, "Open", "Page_AwardBoxOpenNew", 1, 0, 600)]
    public void Stars_open_a_box(int box, int stars, string plate, string page, int boxThen, int starsThen, int coins)
    {
        // Box 1 takes ten stars: with 12 it opens, box 2 follows with 12 - 10 = 2 stars, and the
        // coins rise from 2450 to 2550. Box 6 uses up 25 stars and leads back to box 1.
        game.GoHome(passed: 8, () => (Player.StarBox.Id, Player.StarBox.OwnStar) = (box, stars));
        Press("Btn_StarAwardBox", plate, page);
        Assert.Equal((boxThen, starsThen, 2450 + coins), (Player.StarBox.Id, (int)Player.StarBox.OwnStar, (int)Player.Gold));
    }

    [Theory]
    [InlineData(19, 2, "Lv. 20", "Page_LevelBox", 2, 0)]
    [InlineData(20, 2, "Open", "Page_AwardBoxOpenNew", 3, 100)]
    [InlineData(60, 6, "Open", "Page_AwardBoxOpenNew", 7, 100)]
    public void Every_tenth_level_opens_a_box(int passed, int box, string plate, string page, int boxThen, int coins)
    {
        // Box n waits for level n * 10, so box 2 still shows Lv. 20 after 19 levels and opens
        // after 20.
        game.GoHome(passed, () => Player.CurrentLevelBoxAwardId = box);
        Press("Btn_LevelBox", plate, page);
        Assert.Equal((boxThen, 2450 + coins), (Player.CurrentLevelBoxAwardId, (int)Player.Gold));
    }

    [Fact]
    public void The_stars_of_a_level_fly_into_their_box_once()
    {
        game.GoHome(passed: 8, () =>
        {
            Player.StarBox.OwnStar = 7;
            UserDataManager.instance.ChangeOwnStarCount(3);
        });
        // The plate stays at the old 7 until the 3 new stars have landed and complete the ten.
        Assert.Equal("7/10", Plate("Btn_StarAwardBox"));
        game.Run(3);
        Assert.Equal("Open", Plate("Btn_StarAwardBox"));
        Assert.Equal(0, MemoryHelper.GetFlyStarTag());
        Assert.Empty(game.World.Root.GetAll<Sol_StarFlight>());
        Assert.Empty(game.Errors);
    }

    void Press(string button, string plate, string page)
    {
        Assert.Equal(plate, Plate(button));
        game.Press(button);
        Assert.True(GameManager.instance.Window.ExistWindow(page));
        Assert.Empty(game.Errors);
    }

    string Plate(string button) => game.Part(button).Find("Img_Plate/Txt_Time")!.Get<Label>()!.Text;
}
