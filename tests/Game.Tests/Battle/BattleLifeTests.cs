/*
 * Takes levels through the events that end, interrupt or prolong them: pause, continuing after the
 * last move, restart, victory, giving up and closing the window. A test creates one LevelGame,
 * acts on it through the static LevelGame.Battle and LevelGame.Rules, and lets game time pass with
 * Run, RunUntil or Settle before it checks the outcome. ReachGoals and OpenGiveUpPage bring a
 * level to the two situations that several tests start from. The exact moment matters in many of
 * them, so the waits between the steps are part of what is tested.
 */
using MatchThree;
using static Hedgerow.EBattleStatus;

namespace Hedgerow.Tests;

public sealed class BattleLifeTests
{
    [Theory]
    [InlineData(BattleStatus_LevelStart, BattleStatus_LevelStart, BattleStatus_LevelStart)]
    [InlineData(BattleStatus_Running, BattleStatus_Pause, BattleStatus_Running)]
    [InlineData(BattleStatus_WaitForReborn, BattleStatus_Pause, BattleStatus_WaitForReborn)]
    [InlineData(BattleStatus_GameOver, BattleStatus_Pause, BattleStatus_GameOver)]
    public void Only_a_running_level_continues_after_a_pause(EBattleStatus from, EBattleStatus paused, EBattleStatus resumed)
    {
        using var game = new LevelGame(1);
        LevelGame.Battle.SetBattleStatus(from);
        LevelGame.Battle.PauseGame();
        Assert.Equal(paused, LevelGame.Battle.BattleStatus);
        // The starting status is set again, so ResumeGame is judged from the same start as
        // PauseGame and not from its result. For WaitForReborn, the first call must give Pause,
        // but the second must leave WaitForReborn as it is.
        LevelGame.Battle.SetBattleStatus(from);
        LevelGame.Battle.ResumeGame();
        Assert.Equal(resumed, LevelGame.Battle.BattleStatus);
    }

    [Fact]
    public void A_lost_level_can_be_continued_and_a_restart_resets_it()
    {
        using var game = new LevelGame(10);
        GameDirector rules = LevelGame.Rules;
        // Takes away exactly the steps that remain, so the 5 expected after Reborn can only be the
        // 5 granted there.
        rules.increaseStep(-rules.getRemainStep());
        LevelGame.Battle.SetBattleStatus(BattleStatus_WaitForReborn);

        LevelGame.Battle.Reborn((int)ERecordSundryType.复活类型_金币复活, 5, changeRebornCount: true, changeAdsRebornCount: false, costGold: 900);
        Assert.Equal((BattleStatus_Running, 5, 1), (LevelGame.Battle.BattleStatus, rules.getRemainStep(), LevelGame.Battle.GoldRebornCount));
        // A real move proves that the continued level can be played, and gives the restart a
        // consumed step to clear.
        Assert.True(game.PlayHint());
        game.Settle();

        // Set before the restart because this flag has to survive it, while the counts of
        // continuations and steps return to zero.
        LevelGame.Battle.HasPlayRebornRewardAds = true;
        LevelGame.Battle.RestartGame();
        Assert.Equal((BattleStatus_None, 0, 0), (LevelGame.Battle.BattleStatus, LevelGame.Battle.GoldRebornCount, LevelGame.Battle.ConsumeStep));
        Assert.True(LevelGame.Battle.HasPlayRebornRewardAds);
    }

    [Fact]
    public void A_restart_while_a_helper_is_at_work_enables_input_again()
    {
        using var game = new LevelGame(2);
        BattlePropUseControl.instance.ClickUseProp(ItemId.Shuffle, null, showMask: false);
        Assert.False(GameManager.instance.Window.IsInteractEnable());
        // No game time passes after the helper starts, so its own end can't be what enables input:
        // the restart has to do it.
        LevelGame.Battle.RestartGame();
        Assert.True(GameManager.instance.Window.IsInteractEnable());
    }

    [Fact]
    public void The_first_tap_ends_the_celebration_and_the_next_one_the_bonus()
    {
        using var game = new LevelGame(1);
        ReachGoals(game);
        game.RunUntil(() => GameManager.instance.Window.GetCurrentWindow()?.WindowName == "Page_BattleMissionComplete");
        game.Run(0.5);
        game.Click(default);
        game.Run(0.5);
        // The first tap has closed the celebration and brought back Page_Battle, but the level
        // isn't over, as the bonus still runs. Only the second tap ends it, within 0.1 seconds.
        Assert.Equal((false, "Page_Battle"), (game.IsOver, GameManager.instance.Window.GetCurrentWindow()?.WindowName));
        game.Click(default);
        game.Run(0.1);
        Assert.True(game.IsOver);
    }

    /// <summary>The celebration waits for the message.</summary>
    [Fact]
    public void A_message_that_appears_before_the_goals_are_met_can_be_closed()
    {
        using var game = new LevelGame(1);
        Permanent_Tips.instance.Show("save_disk_full");
        ReachGoals(game);
        game.Run(1);
        game.Click(Permanent_Tips.instance.Node.FindBelow("Btn_Center")!.WorldPosition);
        game.RunUntil(() => GameManager.instance.Window.ExistWindow(nameof(Page_BattleSuccess)));
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// The rows close the window while pieces may still be falling, just as the mission is
    /// complete, and three seconds later.
    /// </summary>
    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 0)]
    [InlineData(true, 3)]
    public void Closing_the_window_after_the_goals_are_met_counts_as_a_win(bool isAtRest, double seconds)
    {
        using var game = new LevelGame(1);
        // Set by hand, so that finding it cleared after the quit shows that the win was recorded.
        MemoryHelper.SetBattleEnergyFlag(true);
        ReachGoals(game, isAtRest);
        game.Run(seconds);
        // If the level had already ended by itself, closing the window would prove nothing.
        Assert.False(game.IsOver);

        GameManager.instance.OnApplicationQuit();
        Assert.Contains("\"MaxPassLevelId\":{\"Value\":1}", File.ReadAllText(PathTool.UserDataPath));
        Assert.False(MemoryHelper.GetBattleEnergyFlag());
        Assert.Empty(game.Errors);
    }

    /// <summary>The player must see the winning moment: pieces, bears and letters arrive before a page covers the board.</summary>
    [Theory]
    [InlineData(31, 3)]
    [InlineData(33, 1)]
    [InlineData(48, 1)]
    [InlineData(77, 1)]
    public void The_celebration_waits_for_the_last_counter(int level, ulong seed)
    {
        using var game = new LevelGame(level, seed);
        // Extra steps keep the hints from using up the moves before the goals are met.
        LevelGame.Rules.increaseStep(30);
        while (!LevelGame.Battle.IsMissionComplete)
        {
            Assert.True(game.PlayHint());
            // The move needs a moment to begin. Otherwise the board could still be waiting for a
            // swap, and RunUntil would return at once.
            game.Run(0.1);
            game.RunUntil(() => LevelGame.Battle.IsMissionComplete || LevelGame.Rules.isWaitingForSwap());
        }
        Assert.All(GameManager.instance.RootCanvas!.Node.GetAll<Sol_Target_BattleMain>(), goal => Assert.Equal(0, goal.Remain));
    }

    /// <summary>The cascade that meets the last goal can still win the level behind the pause page.</summary>
    [Fact]
    public void A_level_can_not_be_given_up_after_its_goals_are_met()
    {
        using var game = new LevelGame(1);
        OpenGiveUpPage(game);
        MemoryHelper.SetBattleEnergyFlag(true);
        ReachGoals(game, isAtRest: false);
        // This button gives the level up: in the test with the moving camera it leads to
        // BattleStatus_GameOver. Here the goals are met first, so the success page must follow.
        LevelGame.Click("Btn_Cancel");
        game.RunUntil(() => GameManager.instance.Window.ExistWindow(nameof(Page_BattleSuccess)));
        Assert.False(MemoryHelper.GetBattleEnergyFlag());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_level_given_up_while_the_camera_moves_stays_lost()
    {
        using var game = new LevelGame(18);
        OpenGiveUpPage(game);
        LevelGame.Battle.MoveCamera(4, 8);
        LevelGame.Click("Btn_Cancel");
        // Long enough for the camera movement to finish, which must not replace the lost status.
        game.Run(5);
        Assert.Equal(BattleStatus_GameOver, LevelGame.Battle.BattleStatus);
    }

    /// <summary>
    /// Leaves the page open with nothing confirmed. The waits let each page appear before a button
    /// on it is clicked.
    /// </summary>
    static void OpenGiveUpPage(LevelGame game)
    {
        LevelGame.Click("Btn_Pause");
        game.Run(0.5);
        LevelGame.Click("Btn_GiveUp");
        game.Run(0.5);
    }

    /// <param name="isAtRest">Whether to wait until the pieces have fallen and the celebration starts.</param>
    static void ReachGoals(LevelGame game, bool isAtRest = true)
    {
        LevelGame.AlmostMeetGoals();
        while (!IsReached())
        {
            // A board without a hint fails the test here instead of keeping the loop going for
            // ever.
            Assert.True(game.PlayHint());
            game.Run(0.5);
            game.RunUntil(() => IsReached() || LevelGame.Rules.isWaitingForSwap());
        }

        // The rules can count the goals as met while a cascade is still running; IsMissionComplete
        // follows later.
        bool IsReached() => isAtRest ? LevelGame.Battle.IsMissionComplete : LevelGame.Rules.checkAllMissionComplete();
    }
}
