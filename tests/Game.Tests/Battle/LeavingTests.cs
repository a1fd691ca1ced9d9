/*
 * Checks that changing between a level and the home page leaves nothing behind, and that a failed
 * change still ends on a usable page. The memory tests take weak references while the old scene
 * exists, let the game change the scene, and then look whether the targets are gone. The
 * references are taken in methods that are not inlined, since a local variable in the test itself
 * could keep a target alive.
 */
using System.Runtime.CompilerServices;
using MatchThree;

namespace Hedgerow.Tests;

public sealed class LeavingTests
{
    /// <summary>Any remaining event handler, animation or reference to a part of the level would keep it in memory.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.6)]
    [InlineData(2)]
    public void A_level_is_released_from_memory_after_leaving_it(double secondsAfterMove)
    {
        using var game = new LevelGame(12);
        List<(string Name, WeakReference Thing)> parts = LeaveInTheMiddle(game, secondsAfterMove);
        game.RunUntil(() => GameManager.instance.Scene is { CurrentSceneType: ESceneType.CityScene, IsLoadingScene: false });
        // Gives delayed work of the old level time to run out before memory is collected.
        game.Run(5);

        CollectMemory();
        Assert.Null(BattleManager.instance);
        // Compares names instead of a count, so that a failure tells which kinds of objects are
        // still alive.
        Assert.Equal([], parts.Where(part => part.Thing.IsAlive).Select(part => part.Name).Distinct());
        Assert.Empty(game.Errors);
    }

    /// <summary>The game frees memory when it changes the scene, and then perhaps not again for minutes.</summary>
    [Fact]
    public void The_change_to_the_home_page_frees_the_page_of_the_level()
    {
        using var game = new LevelGame(12);
        WeakReference page = Leave();
        game.RunUntil(() => GameManager.instance.Scene is { CurrentSceneType: ESceneType.CityScene, IsLoadingScene: false });
        // CollectMemory must not be called before this line: the page has to be gone through the
        // collection that the game itself starts.
        Assert.False(page.IsAlive);

        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference Leave()
        {
            SceneLoader.instance.ChangeScene2City();
            return new WeakReference(World.Current.Root.FindBelow(nameof(Page_Battle))!);
        }
    }

    [Fact]
    public void The_home_page_is_released_from_memory_in_a_level()
    {
        using var game = new TestGame();
        game.GoHome(passed: 11);
        WeakReference home = LeaveHome();
        game.RunUntil(() => BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running });
        game.Run(5);

        CollectMemory();
        Assert.False(home.IsAlive);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_level_that_can_not_be_opened_leads_to_the_home_page()
    {
        using var game = new LevelGame(12);
        SceneLoader.instance.ChangeScene2Battle([new EnterBattleData { LevelId = 999 }], loadingType: ELoadingType.Battle, loadingTime: 1.5f);
        game.RunUntil(() => Permanent_Tips.instance.IsShow());
        Assert.True(GameManager.instance.Window.ExistWindow("Page_City"));
        Assert.Null(BattleManager.instance);
        Assert.Contains(game.Errors, error => error.Contains("Level 999"));
        Permanent_Tips.instance.Close();

        // The failed level has left its error in the list, which would spoil the final check.
        game.Errors.Clear();
        for (int level = 11; level <= 12; level++)
        {
            SceneLoader.instance.ChangeScene2Battle([new EnterBattleData { LevelId = level }]);
            // The level number is part of the condition because level 11 is still running when the
            // change to level 12 begins. Without it, the second wait could end at once.
            game.RunUntil(() => BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running } battle && battle.CurrentLevelId == level);
        }
        Assert.Empty(game.Errors);
    }

    // In a separate method, so that no local variable keeps the objects alive.
    [MethodImpl(MethodImplOptions.NoInlining)]
    static List<(string, WeakReference)> LeaveInTheMiddle(LevelGame game, double secondsAfterMove)
    {
        // Leaves while the consequences of a move may still be playing, depending on the seconds
        // given, so that running animations are covered too.
        Assert.True(game.PlayHint());
        game.Run(secondsAfterMove);
        List<(string, WeakReference)> parts = [.. LevelGame.Battle.Controls.Select(control => (control.GetType().Name, new WeakReference(control)))];
        parts.AddRange(BattlePoolManager.instance.Spawned.Select(node => (node.Name, new WeakReference(node))));
        MsgDispatch.getInstance().removeMsgReceive(game);
        LevelGame.Battle.QuitGame();
        SceneLoader.instance.ChangeScene2City();
        return parts;
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference LeaveHome()
    {
        SceneLoader.instance.ChangeScene2Battle([new EnterBattleData { LevelId = 12 }]);
        return new WeakReference(World.Current.Root.FindBelow(nameof(Page_City))!.Get<Page_City>());
    }

    /// <summary>
    /// Objects with finalizers outlive the collection that finds them, and so does what they refer
    /// to. Waiting for the finalizers and collecting again releases such chains.
    /// </summary>
    static void CollectMemory()
    {
        for (int i = 0; i < 3; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
    }
}
