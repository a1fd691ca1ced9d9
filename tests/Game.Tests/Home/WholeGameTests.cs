using MatchThree;

namespace Hedgerow.Tests;

/// <summary>Plays the whole game as a new player, from the first start to the last level, with every helper and everything that follows a defeat.</summary>
public sealed class WholeGameTests
{
    /// <summary>Levels that are lost on the first try.</summary>
    static readonly int[] Lost = [4, 6, 9, 13, 17, 28, 36];

    /// <summary>The number of levels that are played again at the end. All but the last of them are lost first.</summary>
    const int Again = 3;

    /// <summary>The level in which the player pays to continue, and the one in which the last life is lost.</summary>
    const int ContinuedLevel = 9, LastLife = 17;

    /// <summary>Helpers to try, by the first level that offers them.</summary>
    static readonly Dictionary<int, string> Helpers = new() { [6] = "Prop_5", [10] = "Prop_7", [12] = "Prop_15", [20] = "Prop_14" };

    readonly TestGame game = new();

    static WindowHandler Window => GameManager.instance.Window;

    static GameDirector Rules => GameDirector.getInstance();

    static UserDataManager User => UserDataManager.instance;

    [Fact]
    public void All_levels_can_be_played_in_order_from_the_first_start()
    {
        using TestGame ends = game;
        MatchDataPool.ResetRandom(7);
        GameManager.Boot(game.World);
        game.RunUntil(() => GameManager.instance.Scene is { CurrentSceneType: ESceneType.BattleScene });
        for (int turn = 1; turn <= ChapterHelper.MaxLevelId + Again; turn++)
        {
            int level = User.NextLevelId;
            GoTo(level);
            if (Helpers.TryGetValue(turn, out string? prop)) Use(prop);
            bool isAgain = turn > ChapterHelper.MaxLevelId, isLast = turn == ChapterHelper.MaxLevelId + Again;
            if (isAgain ? !isLast : Lost.Contains(turn)) Lose(level);
            Play(level, isHelped: true);
            game.RunUntil(() => Window.ExistWindow("Page_BattleSuccess"), 60);
            Assert.Equal(turn, (int)User.UserData.MaxPassLevelId + User.UserData.LevelsAgain);
            game.Run(3);
            LevelGame.Click("Btn_Continue");
        }
        Assert.Empty(ConfigUtil.ConfigGuideData.Values.Where(step => step.IsOpen == 1).Select(step => step.Id).Except(User.UserData.Guide.Guides));
        Assert.Empty(game.Errors);
    }

    /// <summary>Uses a helper on the first cell that accepts it.</summary>
    void Use(string prop)
    {
        game.RunUntil(Rules.isWaitingForSwap);
        int owned = User.GetItemCount(prop), cells = MatchDataPool.TotalNumColumns * MatchDataPool.TotalNumRows;
        Window.CurrentWindow!.WindowObj!.GetAll<Sol_Prop_BattleMain>().Single(button => button.PropId == prop).Node.Get<MyButton>()!.Click();
        Assert.Contains(Enumerable.Range(0, cells),
            cell => BattlePropUseControl.instance.TryUsePropAtColumnRow(cell % MatchDataPool.TotalNumColumns, cell / MatchDataPool.TotalNumColumns, -1, -1));
        game.RunUntil(Rules.isWaitingForSwap);
        game.Run(LevelGame.AfterGlow);
        Assert.Equal(owned - 1, User.GetItemCount(prop));
        NothingIsLeftOver($"after {prop}");
        Assert.True(PictureTool.HintedMove.Play());
    }

    /// <summary>Runs out of moves. The player pays to continue, or tries again, with new lives if there are none left.</summary>
    void Lose(int level)
    {
        int coins = User.UserData.Gold;
        while (level == LastLife && User.GetEnergyCount() > 1) User.ChangeEnergy(-1, ERecordSundryType.金手指, isBroadcastMessage: true);
        int lives = User.GetEnergyCount(), passed = User.UserData.MaxPassLevelId;
        Rules.increaseStep(1 - Rules.getRemainStep());
        Play(level);
        game.RunUntil(() => Window.ExistWindow("Page_BattleResurgence"));
        game.Run(1);
        if (level == ContinuedLevel)
        {
            LevelGame.Click("Btn_Resurgence");
            game.Run(1);
            Assert.Equal((coins - 300, lives, 5), ((int)User.UserData.Gold, User.GetEnergyCount(), Rules.getRemainStep()));
        }
        else
        {
            LevelGame.Click("Btn_Close");
            Assert.Equal((coins, lives - 1, passed), ((int)User.UserData.Gold, User.GetEnergyCount(), (int)User.UserData.MaxPassLevelId));
            if (level == LastLife) User.ChangeGold(900, ERecordSundryType.金手指, isBroadcastMessage: true);
            GoTo(level);
            game.Run(1);
            Assert.Equal((coins, level == LastLife ? 5 : lives - 1), ((int)User.UserData.Gold, User.GetEnergyCount()));
            // Lives are restored while the player takes a break.
            game.Clock.Now += TimeSpan.FromHours(2);
        }
        NothingIsLeftOver($"in level {level} after a defeat");
    }

    static void NothingIsLeftOver(string context)
    {
        Assert.True(Window.CurrentWindow!.WindowName == "Page_Battle" && !Permanent_Shade.instance.IsShow(),
            $"{Window.CurrentWindow.WindowName} covers the board {context}");
        Assert.True(Window.IsInteractEnable() && TouchManager.instance!.EnableTouch && !BattlePropUseControl.instance.IsUsingProp, $"no input {context}");
        BoardCheck.ViewsMatch(context);
    }

    /// <summary>Presses the buttons that a player would press, until the level is running.</summary>
    void GoTo(int level)
    {
        while (true)
        {
            string? next = null;
            game.RunUntil(() => IsRunning() || (next = NextButton()) is not null, 60);
            if (next is null) break;
            // A new helper is introduced before the level.
            if (next == "Btn_StartGame") game.Run(1.5);
            GuidedPlayer.Follow(game);
            LevelGame.Click(next);
            game.Run(1);
        }

        GuidedPlayer.Follow(game);

        bool IsRunning() => BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running } battle && battle.CurrentLevelId == level;
    }

    /// <summary>Returns the button that continues from the open page, or null if nothing can be pressed yet.</summary>
    string? NextButton()
    {
        if (!Window.IsInteractEnable() || GameManager.instance.Scene.IsLoadingScene) return null;
        return Window.CurrentWindow?.WindowName switch
        {
            "Page_NewChapterUnlock" or "Page_AllLevelPassed" => "Btn_Continue",
            "Page_SystemUnlock" when game.Part("Btn_Continue").IsActiveInTree => "Btn_Continue",
            "Page_ContinuousFailure" => "Btn_Use",
            "Page_LevelDetail" => "Btn_StartGame",
            // After the last level, the player asks for more.
            "Page_City" when User.IsPassedMaxLevel() && !MemoryHelper.GetAllLevelPassedTag() => "Btn_Level",
            "Page_EnergyStore" => User.HasEnergy() ? "Btn_Close" : "Btn_BuyItem",
            _ => null,
        };
    }

    /// <summary>Plays by the hints until the level is over. A player with help never runs out of moves.</summary>
    void Play(int level, bool isHelped = false)
    {
        for (int move = 1; ; move++)
        {
            // A large board may scroll to its next section after it has come to rest.
            do
            {
                game.RunUntil(() => IsOver() || Rules.isWaitingForSwap(), 120);
                game.Run(LevelGame.AfterGlow);
            }
            while (!IsOver() && !Rules.isWaitingForSwap());
            if (IsOver()) return;
            BoardCheck.ViewsMatch($"level {level} before move {move}");
            // The page isn't notified when a test removes moves.
            if (isHelped) BoardCheck.CountersMatch();
            if (isHelped && Rules.getRemainStep() == 1) BattleManager.instance.Reborn(0, 5, changeRebornCount: false, changeAdsRebornCount: false, costGold: 0);
            Assert.True(PictureTool.HintedMove.Play());
        }

        static bool IsOver() => BattleManager.instance.IsMissionComplete || BattleManager.instance.BattleStatus != EBattleStatus.BattleStatus_Running;
    }
}
