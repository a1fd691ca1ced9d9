using MatchThree;

namespace Hedgerow;

/// <summary>Shows a good move to a player who has been thinking for a while, and shows it again until the board changes.</summary>
public sealed partial class MsgSwapTipsInfoControl : BattleSingletonControlBase<MsgSwapTipsInfoControl>
{
    /// <summary>Seconds of thinking before a hint, and from one showing to the next.</summary>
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

    /// <summary>Reads the player's switch for hints anew.</summary>
    public void LoadHintOpenState()
    {
        _isHintOpen = MemoryHelper.IsHintOpen();
        if (!_isHintOpen) ClearAllSwapTips();
    }

    /// <summary>Takes the hint away and lets the player think anew.</summary>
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
