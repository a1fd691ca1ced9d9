using System.Collections;
using MatchThree;

namespace Hedgerow;

/// <summary>Ends the level. A win is saved and celebrated; after a defeat, the player may continue, or loses a life.</summary>
public sealed class MsgGameOverControl : BattleMsgControlBase
{
    /// <summary>Sorting order of the board's cover, relative to the level page.</summary>
    const int CoverOrder = 25;

    /// <summary>Seconds that a lost board stays in view, so that the player sees what was missing.</summary>
    const float DefeatPause = 0.8f;

    public override MsgDispatchType MsgType => Msg_GameOver;

    static BattleManager Battle => BattleManager.instance;

    protected override void HandleMsg(MsgBase msg)
    {
        if (Battle.BattleStatus is EBattleStatus.BattleStatus_GameOver or EBattleStatus.BattleStatus_WaitForReborn) return;
        GameOver((MsgGameOver)msg);
    }

    static void GameOver(MsgGameOver result)
    {
        if (result.victory) GameVictory(result);
        else GameDefeat();
        Battle.GameOver();
        if (result.victory) Battle.DoGameOverRecord((int)ERecordSundryType.关卡结束类型_胜利, result.getStar, result.finalScore);
        else Battle.CacheGameOverData(result.getStar, result.finalScore);
    }

    static void GameVictory(MsgGameOver result)
    {
        MemoryHelper.DeleteBattleEnergyFlag();
        if (!MemoryHelper.GetDontChangeLevelState())
            UserDataManager.instance.UpdateLevelData(Battle.CurrentLevelId, result.finalScore, result.getStar, Battle.BattleData.LevelType);
        TimedEvents.instance.LevelWon(Battle.BattleData);
        Battle.DoBoardAlphaAnimation(Battle.CurrentBattleUIData.SortingOrder + CoverOrder, () => ShowSuccess(result.getStar),
            isQuick: Battle.IsSkipBattleEndAnimation);
        MemoryHelper.DeleteEnterBattleFlag();
    }

    static void ShowSuccess(int stars)
    {
        Battle.ShowPieceBoard(false);
        BattlePoolManager.instance.DespawnAll();
        GameManager.instance.Window.ShowWindow(nameof(Page_BattleSuccess), [Battle.BattleData.LevelType, stars]);
    }

    /// <summary>Offers to continue if more moves can help. Otherwise the player loses a life and can try the level again.</summary>
    static void GameDefeat()
    {
        if (GameDirector.getInstance().checkHaveRebornCondition())
        {
            Battle.SetBattleStatus(EBattleStatus.BattleStatus_WaitForReborn);
            World.Current.Routines.Start(Battle.Attempt, ShowResult(OfferToContinue));
            return;
        }
        UserDataManager.instance.LoseLevel();
        Battle.SetBattleStatus(EBattleStatus.BattleStatus_GameOver);
        World.Current.Routines.Start(Battle.Attempt, ShowResult(() => UIController.instance.ShowLevelAgain()));
    }

    /// <summary>Shows the page that follows a defeat, after the player has closed all pages opened during the last move and has seen the board.
    /// Above an open shop, the next page would close when it needs that shop.</summary>
    static IEnumerator ShowResult(Action show)
    {
        do
        {
            yield return Wait.Until(IsBoardInView);
            yield return Wait.Real(DefeatPause, isHurried: static () => !IsBoardInView());
        }
        while (!IsBoardInView());
        show();
    }

    static bool IsBoardInView() => GameManager.instance.Window.GetUIBase<Page_Battle>() is { IsInFront: true };

    /// <summary>Offers to continue, unless the player has given up in the meantime.</summary>
    static void OfferToContinue()
    {
        if (Battle.BattleStatus == EBattleStatus.BattleStatus_WaitForReborn)
            GameManager.instance.Window.ShowWindow(nameof(Page_BattleResurgence), [Battle.BattleData]);
    }
}
