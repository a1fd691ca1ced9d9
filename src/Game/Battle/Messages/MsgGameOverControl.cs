using MatchThree;

namespace Hedgerow;

/// <summary>The level is over: a win is recorded and celebrated, a loss may be continued or costs its life.</summary>
public sealed class MsgGameOverControl : BattleMsgControlBase
{
    /// <summary>The board's cover lies this far above the page of the level.</summary>
    const int CoverOrder = 25;

    /// <summary>A lost board rests for a moment, so that the player sees what was missing.</summary>
    const float SighTime = 0.8f;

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

    /// <summary>The player may go on where more moves can help. Otherwise the life that the level owed is taken, and it can be tried again.</summary>
    static void GameDefeat()
    {
        if (GameDirector.getInstance().checkHaveRebornCondition())
        {
            Battle.SetBattleStatus(EBattleStatus.BattleStatus_WaitForReborn);
            Tween.Delay(Battle.Attempt, SighTime, OfferToGoOn);
            return;
        }
        UserDataManager.instance.LoseLevel();
        Battle.SetBattleStatus(EBattleStatus.BattleStatus_GameOver);
        Tween.Delay(Battle.Attempt, SighTime, () => UIController.instance.ShowLevelAgain());
    }

    /// <summary>Who was about to give up when the moves ran out may have done so by now.</summary>
    static void OfferToGoOn()
    {
        if (Battle.BattleStatus == EBattleStatus.BattleStatus_WaitForReborn)
            GameManager.instance.Window.ShowWindow(nameof(Page_BattleResurgence), [Battle.BattleData]);
    }
}
