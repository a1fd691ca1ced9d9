namespace Hedgerow.Tests;

public sealed class ActivityListTests : EventTest
{
    [Fact]
    public void The_events_are_updated_when_the_player_returns_but_at_most_once_a_minute()
    {
        game.GoHome(passed: 20);
        WaitForRest();
        int updates = 0;
        MessageDispatcher.AddListener(DispatcherName.GET_ACTIVITY_LIST, _ => updates++);
        List<int> seen = [];
        foreach (int minutesAway in (int[])[5, 0, 5])
        {
            game.Machine.SetFocus(false);
            game.Run();
            game.Clock.Now += TimeSpan.FromMinutes(minutesAway);
            game.Machine.SetFocus(true);
            game.Run(1);
            seen.Add(updates);
        }
        Assert.Equal([1, 1, 2], seen);
    }
}
