using System.Runtime.CompilerServices;
using MatchThree;

namespace Hedgerow.Tests;

public sealed class LeavingTests
{
    /// <summary>Whatever still listened, moved or pointed to a part of the level would keep it in memory.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.6)]
    [InlineData(2)]
    public void Nothing_is_left_of_a_level_that_the_player_has_left(double secondsAfterMove)
    {
        using var game = new LevelGame(12);
        List<(string Name, WeakReference Thing)> parts = LeaveInTheMiddle(game, secondsAfterMove);
        game.RunUntil(() => GameManager.instance.Scene is { CurrentSceneType: ESceneType.CityScene, IsLoadingScene: false });
        game.Run(5);

        for (int i = 0; i < 3; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        Assert.Null(BattleManager.instance);
        Assert.Equal([], parts.Where(part => part.Thing.IsAlive).Select(part => part.Name).Distinct());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_level_that_can_t_be_opened_leads_home_and_one_that_nobody_has_quit_is_left_whole()
    {
        using var game = new LevelGame(12);
        SceneLoader.instance.ChangeScene2Battle([new EnterBattleData { LevelId = 999 }], loadingType: ELoadingType.Battle, loadingTime: 1.5f);
        game.RunUntil(() => Permanent_Tips.instance.IsShow());
        Assert.True(GameManager.instance.Window.ExistWindow("Page_City"));
        Assert.Null(BattleManager.instance);
        Assert.Contains(game.Errors, error => error.Contains("Level 999"));
        Permanent_Tips.instance.Close();

        game.Errors.Clear();
        for (int level = 11; level <= 12; level++)
        {
            SceneLoader.instance.ChangeScene2Battle([new EnterBattleData { LevelId = level }]);
            game.RunUntil(() => BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running } battle && battle.CurrentLevelId == level);
        }
        Assert.Empty(game.Errors);
    }

    // On its own, so that no local of the test holds what shall be gone.
    [MethodImpl(MethodImplOptions.NoInlining)]
    static List<(string, WeakReference)> LeaveInTheMiddle(LevelGame game, double secondsAfterMove)
    {
        Assert.True(game.PlayHint());
        game.Run(secondsAfterMove);
        List<(string, WeakReference)> parts = [.. LevelGame.Battle.Controls.Select(control => (control.GetType().Name, new WeakReference(control)))];
        parts.AddRange(BattlePoolManager.instance.Spawned.Select(node => (node.Name, new WeakReference(node))));
        MsgDispatch.getInstance().removeMsgReceive(game);
        LevelGame.Battle.QuitGame();
        SceneLoader.instance.ChangeScene2City();
        return parts;
    }
}
