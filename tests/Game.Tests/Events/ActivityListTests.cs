/*
 * Checks how timed events follow the clock and the server in a running game. Each test goes home
 * with enough levels passed, changes the focus, the clock or the server, and lets time pass until
 * the events have noticed.
 */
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
        // The first return updates, the second comes within the same minute and must not, and the
        // third is late enough again: 1, 1, 2.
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

    [Fact]
    public void Events_that_a_wrong_clock_has_ended_return_with_the_right_time()
    {
        game.Clock.Now = new(2026, 5, 12, 12, 0, 0, TimeSpan.Zero);
        game.GoHome(passed: 40);
        EndlessTreasure treasure = TimedEvents.instance.EndlessTreasure;
        game.RunUntil(() => treasure.IsOn);
        // One step taken gives the event some progress that could get lost.
        Assert.NotNull(treasure.TakeStep());
        // Four days ahead the event looks finished. Once the error is gone, it must run again with
        // its progress still 1.
        game.Clock.Error = TimeSpan.FromDays(4);
        game.RunUntil(() => !treasure.IsOn, 90);
        game.Clock.Error = default;
        game.RunUntil(() => treasure.IsOn, 90);
        Assert.Equal((1, EEndlessTreasureActivityTimeState.Countdown), (EndlessTreasure.Progress, treasure.State));
    }

    /// <summary>The list from the server doesn't contain the player's room yet. The room arrives after the first medal.</summary>
    [Fact]
    public void A_start_without_a_server_shows_the_latest_ranking()
    {
        game.Clock.Now = new(2026, 5, 8, 10, 0, 0, TimeSpan.Zero);
        game.GoHome(passed: 40);
        MedalCup cup = TimedEvents.instance.MedalCup;
        game.RunUntil(() => cup.State == EMedalActivityTimeState.NoJoin);
        Win();
        game.RunUntil(() => cup.Room is not null);
        int members = cup.Room!.member_list.Count;
        game.Run(6);

        // From here on no server starts, so the next game can show only what the last one has
        // saved, the room with all its members and the medal.
        HttpWrapper.StartOwnServer = static () => Task.FromException<string>(new IOException("The server is down"));
        game.Quit();
        game = new TestGame(game);
        game.GoHome();
        Assert.Equal((members, 1), (TimedEvents.instance.MedalCup.Room!.member_list.Count, User.GetMedalCount()));
    }
}
