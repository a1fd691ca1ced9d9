namespace Hedgerow.Tests;

/// <summary>The first week of a player who takes every offer, with the game's own server.</summary>
public sealed class WeekTests : OfferTest
{
    const int LevelsEachDay = 4;

    /// <summary>Seconds after which the next level's page, which opens last, must have opened if it does at all.</summary>
    const double Rest = 4;

    [Fact]
    public void Every_offer_appears_once_on_its_day()
    {
        for (day = 1; day <= 7; day++)
        {
            Begin();
            for (int i = 0; i < LevelsEachDay; i++) Win();
            TakeOffers();
            // Coming back an hour later brings nothing new.
            Restart(TimeSpan.FromHours(1));
            TakeOffers();
            Restart(new DateTimeOffset(2026, 5, 4 + day, 9, 0, 0, TimeSpan.Zero) - game.Clock.Now);
        }
        string[] expected =
        [
            "2 opens Page_SignIn", "2 card",
            "3 opens Page_Wheel", "3 card", "3 wheel", "3 wheel", "3 wheel",
            "4 card", "4 wheel", "4 wheel", "4 wheel",
            "5 opens Page_FreeGift", "5 card", "5 wheel", "5 wheel", "5 wheel", "5 film", "5 film", "5 film", "5 box",
            .. Enumerable.Range(6, 2).SelectMany(day => (string[])[$"{day} card", $"{day} wheel",
                $"{day} wheel", $"{day} wheel", $"{day} film", $"{day} film", $"{day} film", $"{day} box"]),
        ];
        Assert.Equal(expected, story.Where(line => !line.Contains("opens") || expected.Contains(line)));
        Assert.Empty(game.Errors);
    }

    void Restart(TimeSpan pause)
    {
        game.Quit();
        game.Clock.Now += pause;
        game = new TestGame(game);
        GameManager.Boot(game.World);
        Begin();
        game.Run(1);
    }

    /// <summary>Wins the next level, and goes through everything that the home page shows before the one after it.</summary>
    void Win()
    {
        UserDataManager.instance.UpdateLevelData(Player.MaxUnlockLevelId, 5000, 3, ELevelType.Normal);
        SceneLoader.instance.ChangeScene2City();
        game.Run(0.5);
        game.WaitForHome();
        if (Player.MaxPassLevelId == 1) return;
        double quiet = 0;
        game.RunUntil(() => (quiet = GoHome() ? quiet + World.StepTime : 0) >= Rest, 120);
    }
}
