/*
 * Checks when notices reach the player, using a fake machine whose focus and window state can be
 * set and a clock that can be moved forward. Moving the clock shows nothing by itself: the game
 * has to run, or rest when minimised, before notices that have become due appear in game.Notices.
 * Two tests end the first game to see what is kept for later.
 */
namespace Hedgerow.Tests;

public sealed class NotificationTests : IDisposable
{
    readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("plays", 0)]
    [InlineData("looks elsewhere", 1)]
    [InlineData("looks elsewhere, and the life comes first", 1)]
    [InlineData("has put the game away", 1)]
    public void The_player_is_notified_when_all_lives_are_restored_but_not_while_playing(string player, int calls)
    {
        game.GoHome(passed: 5);
        game.Machine.SetFocus(player == "plays");
        game.Machine.Minimize(player.EndsWith("put the game away"));
        UserDataManager.instance.ChangeEnergy(-1, ERecordSundryType.None, isBroadcastMessage: true);
        game.Run(1);
        game.Clock.Now += TimeSpan.FromHours(1);
        // Restores the life before the game next looks at its notices. The notice must still come,
        // and only once.
        if (player.EndsWith("the life comes first")) EnergyDataManager.instance.UpdateData();
        if (player.EndsWith("put the game away")) game.World.Rest();
        else game.Run(1);
        Assert.Equal(calls, game.Notices.Count(text => text.StartsWith("Your lives")));
    }

    [Fact]
    public void Notifications_can_be_removed_before_and_after_they_appear()
    {
        game.GoHome(passed: 5);
        game.Machine.SetFocus(false);
        NotificationBase notices = NotificationManager.instance.Notification;
        notices.SetNotification(ENotificationType.test1, "Hedgerow", "one", Device.UnixTime + 5);
        notices.SetNotification(ENotificationType.test2, "Hedgerow", "two", Device.UnixTime + 60);
        game.Clock.Now += TimeSpan.FromSeconds(10);
        game.Run();
        // Ten seconds have passed, so the notice due after 5 is displayed and the one due after 60
        // is still waiting.
        Assert.Equal(("one", ENotificationStatus.Displayed, ENotificationStatus.Scheduled), (game.Notices.Single(),
            notices.CheckScheduledNotificationStatus(ENotificationType.test1), notices.CheckScheduledNotificationStatus(ENotificationType.test2)));
        // Setting the same type again replaces the notice on display, so "one" disappears instead
        // of standing beside the new text.
        notices.SetNotification(ENotificationType.test1, "Hedgerow", "one again", Device.UnixTime);
        game.Run();
        Assert.Equal(["one again"], game.Notices);

        NotificationManager.instance.Logout();
        // Far beyond the 60 seconds of the second notice, so an empty list shows that Logout has
        // removed waiting notices as well as displayed ones.
        game.Clock.Now += TimeSpan.FromDays(30);
        game.Run();
        Assert.Empty(game.Notices);
    }

    [Fact]
    public void Players_are_notified_even_if_they_never_reopen_the_minimised_game()
    {
        game.GoHome(passed: 5);
        game.Machine.Minimize(true);
        game.Run();
        game.World.Rest();
        // The game gets no chance to save while closing, so the notice must have been written when
        // it was minimised.
        game.Kill();
        Assert.Contains(nameof(ENotificationType.online_3), File.ReadAllText(Path.Combine(game.Folder, "preferences.json")));
    }

    [Fact]
    public void Players_who_return_after_days_are_greeted_once_before_any_page_opens()
    {
        game.GoHome(passed: 5);
        game.Quit();
        game.Clock.Now += TimeSpan.FromDays(6);
        using var next = new TestGame(game);
        // Boots directly instead of going home, so that the greeting can be observed during the
        // start.
        GameManager.Boot(next.World);
        next.RunUntil(() => Permanent_FloatTips.instance is { } tips && tips.IsShow());
        GameManager.instance.Window.GetUIBase<Page_City>()!.OpenInTurn(ECityActionId.ShowRate, "Page_Privacy");
        next.RunUntil(() => GameManager.instance.Window.ExistWindow("Page_Privacy"));
        Assert.False(Permanent_FloatTips.instance.IsShow());
        Assert.Empty(next.Notices);
    }
}
