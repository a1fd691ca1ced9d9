using MatchThree;

namespace Hedgerow.Tests;

/// <summary>A new player's way from the first start through all levels, some of them lost.</summary>
public sealed class WholeGameTests
{
    /// <summary>Levels that are lost at the first try.</summary>
    static readonly int[] Lost = [4, 6, 9, 13, 17, 28, 36];

    readonly TestGame game = new();

    static WindowHandler Window => GameManager.instance.Window;

    static GameDirector Rules => GameDirector.getInstance();

    [Fact]
    public void Every_level_can_be_played_one_after_the_other_from_the_first_start_on()
    {
        using TestGame ends = game;
        MatchDataPool.ResetRandom(7);
        GameManager.Boot(game.World);
        game.RunUntil(() => GameManager.instance.Scene is { CurrentSceneType: ESceneType.BattleScene });
        for (int level = 1; level <= ChapterHelper.MaxLevelId; level++)
        {
            GoTo(level);
            if (Lost.Contains(level))
            {
                Rules.increaseStep(1 - Rules.getRemainStep());
                Play(level);
                game.RunUntil(() => Window.ExistWindow("Page_BattleResurgence"));
                LevelGame.Click("Btn_Close");
                Assert.Equal(level - 1, (int)UserDataManager.instance.UserData.MaxPassLevelId);
                // Lives come back while the player rests.
                game.Clock.Now += TimeSpan.FromHours(2);
                GoTo(level);
            }
            Play(level, isHelped: true);
            game.RunUntil(() => Window.ExistWindow("Page_BattleSuccess"), 60);
            Assert.Equal(level, (int)UserDataManager.instance.UserData.MaxPassLevelId);
            game.Run(3);
            LevelGame.Click("Btn_Continue");
        }
        Assert.Empty(game.Errors);
    }

    /// <summary>Presses what a player would press until the level runs.</summary>
    void GoTo(int level)
    {
        while (true)
        {
            string? next = null;
            game.RunUntil(() => IsRunning() || (next = WayOn()) is not null, 60);
            if (next is null) return;
            LevelGame.Click(next);
            game.Run(1);
        }

        bool IsRunning() => BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running } battle && battle.CurrentLevelId == level;
    }

    /// <summary>The button that leads on from the page that is open, once it can be pressed.</summary>
    static string? WayOn()
    {
        if (!Window.IsInteractEnable() || GameManager.instance.Scene.IsLoadingScene) return null;
        return Window.ExistWindow("Page_NewChapterUnlock") ? "Btn_Continue" : Window.ExistWindow("Page_ContinuousFailure") ? "Btn_Use" : Window.ExistWindow("Page_LevelDetail") ? "Btn_StartGame" : null;
    }

    /// <summary>Plays by hints until the level is over. A helped player never runs out of moves.</summary>
    void Play(int level, bool isHelped = false)
    {
        for (int move = 1; ; move++)
        {
            // A large board moves on to its next part after a rest.
            do
            {
                game.RunUntil(() => IsOver() || Rules.isWaitingForSwap(), 120);
                game.Run(LevelGame.AfterGlow);
            }
            while (!IsOver() && !Rules.isWaitingForSwap());
            if (IsOver()) return;
            BoardCheck.ViewsMatch($"level {level} before move {move}");
            // The page is not told when a test takes moves away.
            if (isHelped) BoardCheck.CountersMatch();
            if (isHelped && Rules.getRemainStep() == 1) BattleManager.instance.Reborn(0, 5, changeRebornCount: false, changeAdsRebornCount: false, costGold: 0);
            Assert.True(PictureTool.HintedMove.Play());
        }

        static bool IsOver() => BattleManager.instance.IsMissionComplete || BattleManager.instance.BattleStatus != EBattleStatus.BattleStatus_Running;
    }
}
