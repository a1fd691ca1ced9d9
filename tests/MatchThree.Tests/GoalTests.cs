/*
 * Plays small boards drawn as text and compares the progress of their goals, read from
 * Level.missionProgressList, with what the hits should yield. The first two tests let the board
 * settle with Run, make a move or use the hammer, and run it again, because progress is read after
 * the hits have been resolved. The last one drives the MissionControl by hand with time steps
 * instead.
 */
namespace MatchThree.Tests;

public class GoalTests
{
    [Fact]
    public void A_goal_counts_no_more_than_it_needs()
    {
        using TestBoard board = new("""
            goals 3 A, 9 B
            B C A C D D
            A A C A C D
            spawners none
            """);
        // Row 0 is the bottom row. The swap turns it into A A A A C D, so four A are cleared while
        // the goal needs 3, and the progress has to stop there.
        board.Run().Swap(2, 1, 2, 0).Run();
        Assert.Equal((3, 0), (board.Level.missionProgressList[Mission_ColorA], board.Level.missionProgressList[Mission_ColorB]));
    }

    /// <summary>Every hit removes one level. The names are those of the level format.</summary>
    [Theory]
    [InlineData("snow 2", "snow", "0 1")]
    [InlineData("ice 2, A", "ice", "0 1")]
    [InlineData("popping candy 3", "popping candy", "1 2 3")]
    [InlineData("hard stone 2", "hard stone", "0 1")]
    public void An_obstacle_counts_according_to_its_rule(string element, string goal, string progress)
    {
        using TestBoard board = new($"""
            goals 3 {goal}
            x A B C x
            C B C D x
            x: {element}
            """);
        board.Run();
        List<int> found = [];
        // One hammer hit per expected number. Snow 2 gives 0 when it loses a level and 1 when it
        // goes; popping candy 3 gives 1, 2, 3.
        foreach (string _ in progress.Split(' '))
        {
            board.Director.useHammerItem(0, 1);
            board.Run();
            found.Add(board.Level.missionProgressList.GetAt(0).Value);
        }

        Assert.Equal(progress, string.Join(' ', found));
    }

    [Fact]
    public void Jam_on_the_initial_board_counts_from_the_start()
    {
        using TestBoard board = new("""
            goals 6 jam
            A B A
            B A B
            jam:
            1 1 .
            . . .
            """);
        // Read without any Run, so the 2 comes from the two jam cells drawn in the top row.
        Assert.Equal(2, board.Level.missionProgressList[Mission_Jam]);
    }

    [Fact]
    public void The_turn_lasts_until_the_progress_of_the_goal_has_been_shown()
    {
        using TestBoard board = new("goals 3 A\nA B", () => Cof_CompleteMissionDelayTimeInfo[(int)Mission_ColorB] = 1.2f);
        MissionControl goals = board.Director.getMissionControl();
        goals.completeMissionDelayTime(Mission_ColorB);
        goals.completeMissionDelayTime(Mission_ColorA);
        // 1.1 is short of the 1.2 set for Mission_ColorB; the next step brings the sum to 1.3 and
        // ends the wait.
        goals.update(1.1f);
        Assert.False(goals.handleComplete());
        goals.update(0.2f);
        Assert.True(goals.handleComplete());
    }
}
