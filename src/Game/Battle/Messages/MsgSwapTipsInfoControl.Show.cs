/*
 * Plays one round of a hint and schedules the next. DoNotice picks the kind of hint from the swap
 * in _swapTipsInfoMsg, and the Show methods build it from Nudge, Breathe and ShowNotices. What
 * they start is recorded in the lists and in _hintSingleEffectPieces, which StopShowing uses to
 * undo it. Sequences are renewed in each round, while the lights of ShowNotices stay on between
 * rounds.
 */
using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>The animation of a hint: the piece to move leans towards its new cell, and its partners pulse and glow.</summary>
public sealed partial class MsgSwapTipsInfoControl
{
    /// <summary>
    /// A nudge takes 0.352 + 0.224 = 0.576 seconds, the same as a breath of 2 * 0.288, so both stay
    /// in step. Three passes last 1.728 seconds, well within the interval between two rounds.
    /// </summary>
    const float NudgeOutTime = 0.352f;
    const float NudgeBackTime = 0.224f;
    const float BreathTime = 0.288f;
    const int Passes = 3;

    /// <summary>How far a piece leans towards its new cell, as a fraction of the distance.</summary>
    const float NudgeShare = 1 / 7f;

    const float Swollen = 1.05f;

    readonly List<Sequence> _sequencesList = [];
    readonly List<BattlePieces> _swapTipsNormalPieces = [];
    readonly List<Action> _swapEffectObjs = [];
    BattlePieces? _hintSingleEffectPieces;

    void DoNotice()
    {
        // This return also skips the scheduling below, so a hint without a piece is not repeated.
        if (_swapTipsInfoMsg is not { matchSwap: { } swap } hint || (swap.PiecesA ?? swap.PiecesB) is not { } first)
        {
            LogUtil.LogError("The rules have sent a hint without a piece to move");
            return;
        }
        // The order matters: the second case catches a missing piece, so the later ones can read
        // effectType on both. A colour piece is the one that leans, whichever side of the swap it
        // is on.
        if (swap.isBothEffectPiecesSwapMatch()) ShowTwoSpecials(swap.PiecesA!, swap.PiecesB!);
        else if (swap.PiecesA is null || swap.PiecesB is null) ShowSingleSpecial(first);
        else if (swap.PiecesA.effectType == PiecesEffect_Color) Nudge(swap.PiecesA, swap.PiecesB);
        else if (swap.PiecesB.effectType == PiecesEffect_Color) Nudge(swap.PiecesB, swap.PiecesA);
        else ShowChain(swap.PiecesA, swap.PiecesB, hint.matchChain);
        // Kept in a field so that the next round can be cancelled when the hint is cleared.
        _hintTweener = Tween.Delay(BattleManager.instance.Attempt, HINT_INTERVAL_TIME, DoNotice).GameTime();
    }

    void ShowTwoSpecials(Pieces a, Pieces b)
    {
        Nudge(a, b);
        Nudge(b, a);
        if (BattleManager.ViewOf(a) is null || BattleManager.ViewOf(b) is null) return;
        float angle = a.Row == b.Row ? 0 : 90;
        Vector2 middle = (BattleHelper.GetPos(a.Column, a.Row) + BattleHelper.GetPos(b.Column, b.Row)) / 2;
        ShowNotices(middle, angle, EBattleParticleType.Effect_SwapNotice_Down, EBattleParticleType.Effect_SwapNotice_Up);
    }

    void ShowSingleSpecial(Pieces pieces)
    {
        if (BattleManager.ViewOf(pieces) is not { } view) return;
        _hintSingleEffectPieces = view;
        view.PlayPiecesNoticeAnimation();
        ShowNotices(view.Node.WorldPosition, 0, EBattleParticleType.Effect_SwapNotice_Single_Up, EBattleParticleType.Effect_SwapNotice_Single_Down);
    }

    void ShowChain(Pieces a, Pieces b, MatchChain? chain)
    {
        if (chain is null) return;
        // The piece that belongs to the chain is the one to move. If the chain doesn't contain b,
        // a is taken without a check.
        Pieces mover = chain.getPiecesList().Contains(b) ? b : a;
        Nudge(mover, mover == a ? b : a);
        // Both swapped pieces are left out here: the mover breathes once below, and the other one
        // stays still.
        foreach (Pieces pieces in chain.getPiecesList())
            if (pieces != a && pieces != b) Breathe(pieces);
        Breathe(mover);
    }

    void Nudge(Pieces from, Pieces to)
    {
        if (BattleManager.ViewOf(from) is not { } view || BattleManager.ViewOf(to) is not { } target) return;
        // Home is read from the view's present position, so the view must be at rest when a round
        // starts. For cells 7 units apart, the lean is 1 unit.
        Vector2 home = view.Node.Position, lean = Vector2.Lerp(home, target.Node.Position, NudgeShare);
        view.SetOrderInLayer((int)EBattleOrderInLayer.PiecesSwapTop);
        Repeat(view.Node,
            view.Node.MoveTo(lean, NudgeOutTime),
            view.Node.MoveTo(home, NudgeBackTime).OnDone(() => view.SetOrderInLayer((int)EBattleOrderInLayer.Pieces)));
    }

    void Breathe(Pieces pieces)
    {
        if (BattleManager.ViewOf(pieces) is not { } view) return;
        // Changes only the scale, so it can run on the same node as the nudge, which changes the
        // position.
        Repeat(view.Node, view.Node.ScaleTo(Swollen, BreathTime), view.Node.ScaleTo(1, BreathTime));
        view.ShowPiecesGlow();
        // The same views come back in each round, and one entry is enough to hide the glow.
        if (!_swapTipsNormalPieces.Contains(view)) _swapTipsNormalPieces.Add(view);
        Node glow = view.PiecesGlowSprite.Node;
        // ShowPiecesGlow leaves the glow inactive if the piece has no glow picture; such a piece
        // only pulses.
        if (!glow.IsActive) return;
        glow.Alpha = 0;
        Repeat(glow, glow.FadeTo(1, BreathTime), glow.FadeTo(0, BreathTime));
    }

    void Repeat(Node owner, Tween there, Tween back)
    {
        // Drops finished sequences, or the list would grow with each round.
        _sequencesList.RemoveAll(static sequence => sequence.IsDone);
        var sequence = new Sequence(owner);
        sequence.Append(there).Append(back).Loop(Passes);
        _sequencesList.Add(sequence);
    }

    /// <summary>Adds lights to a hint. They stay on until the board changes, even if the hint is repeated.</summary>
    void ShowNotices(Vector2 place, float angle, params ReadOnlySpan<EBattleParticleType> types)
    {
        if (_swapEffectObjs.Count > 0) return;
        foreach (EBattleParticleType type in types)
        {
            if (BattleManager.instance.PlayParticles(place, type, autoDespawn: false) is not { } effect) continue;
            effect.Rotation = angle;
            _swapEffectObjs.Add(BattlePoolManager.instance.CreateReturnAction(effect));
        }
    }

    void StopShowing()
    {
        // Each sequence ends with its way back, so completing it, rather than killing it, is meant
        // to leave the view at home and at normal size.
        foreach (Sequence sequence in _sequencesList) sequence.Complete();
        _sequencesList.Clear();
        _hintSingleEffectPieces?.PlayPiecesIdleAnimation();
        _hintSingleEffectPieces = null;
        foreach (BattlePieces view in _swapTipsNormalPieces) view.HidePiecesGlow();
        _swapTipsNormalPieces.Clear();
        foreach (Action leave in _swapEffectObjs) leave();
        _swapEffectObjs.Clear();
    }
}
