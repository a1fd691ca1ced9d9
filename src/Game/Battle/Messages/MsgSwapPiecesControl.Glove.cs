/*
 * Carries out a forced swap as a chain of callbacks: the glove's "in" animation leads to Carry,
 * and the end of piece a's move leads to LetGo. Input is blocked at the start and restored in
 * LetGo, so each path has to reach it. Both the glove and piece b may be missing.
 */
using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>The swap made by the glove: it appears, carries the piece over and leaves. Input is blocked until it lets go.</summary>
public sealed partial class MsgSwapPiecesControl
{
    const float CarryTime = 0.5f;

    /// <summary>Position of the glove relative to the piece, which it holds from above.</summary>
    static readonly Vector2 Grip = new(0, 1);

    static void SwapByGlove(MsgSwapPieces swap, Node a, Node? b)
    {
        BattleManager battle = BattleManager.instance;
        AudioHandler audio = GameManager.instance.Audio;
        (Vector2 targetA, Vector2 targetB) = (Cell(swap.posA), Cell(swap.posB));
        battle.EnableTouchAndClick(false);
        audio.PlayAudio("sfx_gloveAppear");
        audio.PlayAudio("sfx_swap");
        Node? glove = BattlePoolManager.instance.SpawnSpine(EBattleSpineType.Spine_Glove);
        // Without a glove there is no "in" animation to wait for, so the carrying starts at once
        // and the swap still completes.
        if (glove is null)
        {
            Carry();
            return;
        }
        BattleHelper.SetRendererSortingOrder(glove, battle.CurrentBattleUIData.SortingOrder + 1, multiply: false);
        glove.WorldPosition = a.WorldPosition + Grip;
        Util.PlaySpine(glove, "in", onComplete: Carry);

        void Carry()
        {
            audio.PlayAudio("sfx_gloveSwap");
            if (glove is not null) Util.PlaySpine(glove, "breath", loop: true);
            // This move only resets b's own order. With OutQuint, b has covered 1 - 0.5^5, about
            // 97% of its way, after 0.25 seconds.
            b?.MoveTo(targetB, CarryTime).Ease(Eases.OutQuint).OnDone(() => PieceViewMovement.SetOrder(b, EBattleOrderInLayer.Pieces));
            a.MoveTo(targetA, CarryTime).OnStep(() =>
            {
                if (glove is not null) glove.WorldPosition = a.WorldPosition + Grip;
            }).OnDone(LetGo);
        }

        void LetGo()
        {
            battle.RestoreInput();
            PieceViewMovement.SetOrder(a, EBattleOrderInLayer.Pieces);
            if (glove is not null) Util.PlaySpine(glove, "out", onComplete: BattlePoolManager.instance.CreateReturnAction(glove));
        }
    }
}
