/*
 * Requests path tips from the rules and draws the tips that arrive as messages. StartMoveLineTips
 * makes the request, at game start and from OnUpdate after 7 seconds of waiting; HandleMsg shows
 * one arrow per message and nudges the piece, if any.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>Shows arrows along the paths of falling pieces when the level starts, and when the player has not moved for a while. Only used on boards where
/// pieces fall in several directions.</summary>
public sealed class MsgMoveLineTipsInfoControl : BattleMsgControlBase
{
    const float DIRECTION_HINT_TIME = 7;
    const float ArrowTime = 1;

    readonly bool _isMoveWithMultiDirection = GameDirector.getInstance().isMoveWithMultiDirection();
    float _timer;

    public MsgMoveLineTipsInfoControl() => GameManager.instance.HandleUpdate += OnUpdate;

    public override MsgDispatchType MsgType => Msg_MoveLineTipsInfo;

    public void StartMoveLineTips()
    {
        _timer = 0;
        GameDirector.getInstance().startMoveLineTips();
    }

    protected override void OnGameStart() => StartMoveLineTips();

    /// <summary>
    /// Pairs with the subscription in the constructor; without it the event would keep calling this
    /// object.
    /// </summary>
    protected override void OnRelease() => GameManager.instance.HandleUpdate -= OnUpdate;

    protected override void HandleMsg(MsgBase msg)
    {
        var tip = (MsgMoveLineTipsInfo)msg;
        // A tip without a tile, or with one outside the board, shows neither arrow nor piece
        // animation.
        if (tip.matchTile is not { } tile || !BattleManager.instance.IsInBoard(tile.Column, tile.Row)) return;
        if (BattlePoolManager.instance.SpawnAnimator(EBattleAnimatorType.Ani_MoveLine) is { } arrow)
        {
            CoordinateInt way = tile.TileDirection;
            BattleHelper.SetPos(arrow, tile.Column, tile.Row);
            BattleHelper.SetRendererSortingOrder(arrow, (int)EBattleOrderInLayer.Effect_MoveLine);
            // The first match wins: top gives 180, left -90, right 90, and any other direction 0.
            arrow.Rotation = BattleHelper.IsTop(way) ? 180 : BattleHelper.IsLeft(way) ? -90 : BattleHelper.IsRight(way) ? 90 : 0;
            BattleManager.instance.DespawnLater(arrow, ArrowTime, null);
        }
        if (tip.pieces is { } pieces && BattleManager.instance.GetElementObject(pieces.ObjUUID) is { } view)
            BattleManager.instance.PlayPiecesAnimation(view, tile.TileDirection, isDropEnd: true);
    }

    void OnUpdate()
    {
        if (!_isMoveWithMultiDirection) return;
        bool isThinking = BattleManager.instance.BattleStatus == EBattleStatus.BattleStatus_Running
            && GameDirector.getInstance().MatchState == GameState_WaitSwap;
        // A single frame outside the wait resets the count: after 6 seconds and a swap, the full 7
        // are needed again.
        _timer = isThinking ? _timer + World.Current.Delta : 0;
        if (_timer >= DIRECTION_HINT_TIME) StartMoveLineTips();
    }
}
