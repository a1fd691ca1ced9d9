using System.Numerics;
using MatchThree;
using static Hedgerow.EBattleOrderInLayer;

namespace Hedgerow;

/// <summary>Animates a swap: two pieces change places, go back after an invalid move, or merge if both are special.</summary>
public sealed partial class MsgSwapPiecesControl : BattleMsgControlBase
{
    const float Front = 1.4f;
    const float Behind = 0.7f;

    /// <summary>The views arrive one frame before the rules continue.</summary>
    const float Early = 0.016f;

    /// <summary>The landing animation starts this many seconds before the piece arrives. The rest of the way is too short to be noticed.</summary>
    const float Touch = 0.05f;

    public override MsgDispatchType MsgType => Msg_SwapPieces;

    protected override void HandleMsg(MsgBase msg)
    {
        var swap = (MsgSwapPieces)msg;
        Node? a = PieceViewMovement.TakeView(swap.piecesA), b = PieceViewMovement.TakeView(swap.piecesB);
        PieceViewMovement.SetOrder(a, PiecesSwapTop);
        PieceViewMovement.SetOrder(b, PiecesSwapDown);
        if (swap.forceSwap) BattlePropUseControl.instance.OnForceSwapComplete(!swap.samePiecesType);
        if (swap.forceSwap && a is not null)
        {
            SwapByGlove(swap, a, b);
            return;
        }
        float seconds = Cof_SwapPiecesTime - Early;
        bool merges = !swap.swapWithEmptyTile && !swap.swapBack
            && swap.piecesA?.isNormalEffectPieces() == true && swap.piecesB?.isNormalEffectPieces() == true;
        if (merges && a is not null) Merge(swap, a, seconds);
        else Exchange(swap, a, b, seconds);
    }

    /// <summary>Moves one special piece over the other, which stays in place. The moving piece swells on the way.</summary>
    static void Merge(MsgSwapPieces swap, Node a, float seconds)
    {
        a.Get<BattlePieces>()?.StopCommonAnimation();
        PieceViewMovement.Pulse(a, Front, seconds);
        Vector2 target = Cell(swap.posA), other = Cell(swap.posB);
        a.MoveTo(target, seconds);
        if (swap.piecesA!.effectType == PiecesEffect_Fish || swap.piecesB!.effectType == PiecesEffect_Fish) return;
        EBattleParticleType streak = swap.posA.column == swap.posB.column
            ? target.Y > other.Y ? EBattleParticleType.Effect_SwapUp : EBattleParticleType.Effect_SwapDown
            : target.X > other.X ? EBattleParticleType.Effect_SwapRight : EBattleParticleType.Effect_SwapLeft;
        BattleManager.instance.PlayParticles(target, streak);
    }

    static void Exchange(MsgSwapPieces swap, Node? a, Node? b, float seconds)
    {
        // If one of the cells has no piece, its centre is used instead.
        Vector2 middle = ((a?.Position ?? Cell(swap.posB)) + (b?.Position ?? Cell(swap.posA))) / 2;
        Move(a, swap.posB, swap.posA, seconds, swap.swapBack);
        Move(b, swap.posA, swap.posB, seconds, swap.swapBack);
        PieceViewMovement.Pulse(a, swap.swapBack ? Behind : Front, seconds);
        PieceViewMovement.Pulse(b, swap.swapBack ? Front : Behind, seconds);
        if (BattleManager.instance.PlayParticles(middle, EBattleParticleType.Effect_InvalidSwap) is { } trail)
            trail.Rotation = Angle(swap.posA, swap.posB);
        GameManager.instance.Audio.PlayAudio(swap.swapBack ? "sfx_swap_back" : "sfx_swap");
    }

    /// <summary>Moves a view to its new cell. It squashes on landing, or shakes if the move was refused.</summary>
    static void Move(Node? view, CoordinateInt from, CoordinateInt to, float seconds, bool isRefused)
    {
        if (view is null) return;
        view.MoveTo(Cell(to), seconds).Ease(Eases.OutSine).OnDone(() => PieceViewMovement.SetOrder(view, EBattleOrderInLayer.Pieces));
        Tween.Delay(view, seconds - Touch, () =>
        {
            if (view.Get<BattlePieces>() is not { } look) return;
            if (isRefused) look.PlayCommonAnimation("Ani_Pieces_Refuse");
            else look.PlayCommonAnimation(to - from, isDropEnd: true);
        });
    }

    static float Angle(CoordinateInt a, CoordinateInt b)
    {
        if (a.column != b.column) return a.column < b.column ? 0 : 180;
        return Math.Sign(b.row - a.row) * 90;
    }

    static Vector2 Cell(CoordinateInt cell) => BattleHelper.GetPos(cell.column, cell.row);
}
