/*
 * Moves the clock of a TestGame by hours or days, runs the game so it can react, then checks its
 * Notices and the tips window.
 */
namespace Hedgerow.Tests;

public sealed class NotificationTests : IDisposable
{
    readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(true, false)]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void The_player_is_called_when_all_lives_are_back_but_not_while_playing(bool isAway, bool isLifeFirst)
    {
        game.GoHome(passed: 5);
        game.Machine.SetFocus(!isAway);
        // Takes one life so that the hour added below has something to give back.
        UserDataManager.instance.ChangeEnergy(-1, ERecordSundryType.None, isBroadcastMessage: true);
        game.Run(1);
        game.Clock.Now += TimeSpan.FromHours(1);
        // Refills the lives ahead of the next run, so the away case must still give its notice
        // when the data is already up to date.
        if (isLifeFirst) EnergyDataManager.instance.UpdateData();
        game.Run(1);
        Assert.Equal(isAway ? 1 : 0, game.Notices.Count(text => text.StartsWith("Your lives")));
    }

    [Fact]
    public void Who_comes_back_after_days_is_greeted_once_before_any_page_opens()
    {
        game.GoHome(passed: 5);
        game.Quit();
        game.Clock.Now += TimeSpan.FromDays(6);
        // Built from the game that just quit, and disposed before it.
        using var next = new TestGame(game);
        GameManager.Boot(next.World);
        next.RunUntil(() => Permanent_FloatTips.instance is { } tips && tips.IsShow());
        GameManager.instance.Window.GetUIBase<Page_City>()!.OpenInTurn(ECityActionId.ShowRate, "Page_Privacy");
        next.RunUntil(() => GameManager.instance.Window.ExistWindow("Page_Privacy"));
        Assert.False(Permanent_FloatTips.instance.IsShow());
        Assert.Empty(next.Notices);
    }
}
