/*
 * Plays a short double bump on a piece whose move is blocked. Each bump is stored in _sequences
 * under the piece's id, so that a repeated message can complete the old bump and a PIECES_DROP
 * message can kill it.
 */
using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Makes a piece bump twice against the obstacle that blocks its move.</summary>
public sealed class MsgPiecesSwapBeObstructControl : BattleMsgControlBase
{
    const float BumpTime = 0.1f;

    readonly Dictionary<ulong, Sequence> _sequences = [];

    public MsgPiecesSwapBeObstructControl() => MessageDispatcher.AddListener(DispatcherName.PIECES_DROP, HandlePiecesDrop);

    public override MsgDispatchType MsgType => Msg_PiecesSwapBeObstruct;

    protected override void HandleMsg(MsgBase msg)
    {
        var blocked = (MsgPiecesSwapBeObstruct)msg;
        ulong id = blocked.targetPieces.ObjUUID;
        // The old entry must go before the new one is stored, because OnDone removes by id alone
        // and would otherwise drop the newer bump.
        if (_sequences.Remove(id, out Sequence? running)) running.Complete();
        if (PieceViewMovement.TakeView(blocked.targetPieces) is not { } view) return;

        GameManager.instance.Audio.PlayAudio("sfx_swap_back");
        // Home comes from the cell, not from where the view is now, so interrupted bumps can't add
        // up to a drift.
        Vector2 home = BattleHelper.GetPos(blocked.targetPieces.Column, blocked.targetPieces.Row);
        var push = new Vector2(blocked.moveDirection.column, blocked.moveDirection.row);
        _sequences[id] = new Sequence(view);
        _sequences[id]
            .Append(view.MoveTo(home + push / 4, BumpTime))
            .Append(view.MoveTo(home, BumpTime))
            .Append(view.MoveTo(home + push / 8, BumpTime))
            .Append(view.MoveTo(home, BumpTime))
            .OnDone(() => _sequences.Remove(id));
    }

    protected override void OnGameRestart() => _sequences.Clear();

    protected override void OnRelease() => MessageDispatcher.RemoveListener(DispatcherName.PIECES_DROP, HandlePiecesDrop);

    void HandlePiecesDrop(IMessage message)
    {
        if (message.Data is ulong id && _sequences.TryGetValue(id, out Sequence? running)) running.Kill();
    }
}
