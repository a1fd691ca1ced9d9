using MatchThree;

namespace Hedgerow;

/// <summary>Shows a good move when the player has not moved for a while, and repeats it until the board changes.</summary>
public sealed partial class MsgSwapTipsInfoControl : BattleSingletonControlBase<MsgSwapTipsInfoControl>
{
    /// <summary>Seconds without a move before a hint appears, and between its repetitions.</summary>
    const float HINT_INTERVAL_TIME = 5;

    float _hintWaitTime;
    bool _isHinting;
    bool _isHintOpen;
    MsgSwapTipsInfo? _swapTipsInfoMsg;
    Tween? _hintTweener;

    public MsgSwapTipsInfoControl()
    {
        GameManager.instance.HandleUpdate += OnUpdate;
        LoadHintOpenState();
    }

    /// <summary>Reloads the player's setting for hints.</summary>
    public void LoadHintOpenState()
    {
        _isHintOpen = MemoryHelper.IsHintOpen();
        if (!_isHintOpen) ClearAllSwapTips();
    }

    /// <summary>Removes the hint and restarts the waiting time.</summary>
    public void ClearAllSwapTips()
    {
        if (!BattleHelper.IsInBattle) return;
        _hintWaitTime = 0;
        if (!_isHinting) return;
        _isHinting = false;
        ClearTipsLine();
        StopShowing();
        _swapTipsInfoMsg = null;
        if (_hintTweener is null) return;
        _hintTweener.Kill();
        _hintTweener = null;
    }

    protected override void OnReceiveMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_SwapTipsInfo) return;
        ClearAllSwapTips();
        _isHinting = true;
        _swapTipsInfoMsg = (MsgSwapTipsInfo)msg;
        DoNotice();
    }

    protected override void OnGameOver() => ClearAllSwapTips();

    protected override void DoRelease()
    {
        ClearAllSwapTips();
        GameManager.instance.HandleUpdate -= OnUpdate;
    }

    void OnUpdate()
    {
        if (!IsPlayerThinking())
        {
            _hintWaitTime = 0;
            return;
        }
        _hintWaitTime += World.Current.Delta;
        if (_hintWaitTime < HINT_INTERVAL_TIME) return;
        _hintWaitTime = 0;
        GameDirector.getInstance().getSwapMatchInfoMsg();
    }

    bool IsPlayerThinking() => _isHintOpen && !_isHinting && !BattlePropUseControl.instance.IsUsingProp && !BattleManager.instance.IsGuided
        && BattleManager.instance.BattleStatus == EBattleStatus.BattleStatus_Running
        && GameDirector.getInstance().MatchState == GameState_WaitSwap;
}
