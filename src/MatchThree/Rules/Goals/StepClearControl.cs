/*
 * Spends leftover moves by giving random pieces on the board a special effect. Each call to
 * clearingOneTimesStep uses one move, changes a piece and normally puts it in a waiting list. The
 * update method counts the flight down, then completeStepChange scores the piece and starts it.
 * Since update spends no moves itself, handleComplete stays false until clearingOneTimesStep has
 * been called often enough and the waiting list is empty.
 */
namespace MatchThree;

/// <summary>Turns the moves that are left after a win into special pieces, one at a time.</summary>
public sealed class StepClearControl(MatchDataPool level) : BaseControl
{
    /// <summary>
    /// Shorter flight times skip the waiting list, and the change completes within the same call.
    /// </summary>
    const float MinFlight = 0.001f;

    /// <summary>Whether every move becomes a fish.</summary>
    public bool FixedChangeWithFish;

    /// <summary>The colour whose pieces are changed first.</summary>
    public PiecesType FirstSelectPiecesType;

    readonly MatchDataPool level = level;

    /// <summary>Changed pieces whose bonus is still flying to them, with the seconds until it lands.</summary>
    readonly List<(Pieces pieces, float time)> waitCompleteChangeList = [];

    /// <summary>
    /// Reused between calls and refilled by findCandidates, which must run before drawPieces.
    /// </summary>
    readonly List<Pieces> candidates = [];

    public void clearingOneTimesStep()
    {
        if (level.RemainStep.Value <= 0) return;

        findCandidates();
        if (candidates.Count == 0)
        {
            // With nothing left to change, the remaining moves are dropped. Otherwise
            // handleComplete could never become true.
            level.RemainStep.SetValue(0);
            return;
        }

        level.RemainStep.SetValue(level.RemainStep.Value - 1);
        PiecesEffectType effect = FixedChangeWithFish ? PiecesEffect_Fish : drawEffect();
        Pieces pieces = drawPieces();
        pieces.changePiecesEffect(effect);
        post(new MsgStepToEffect(pieces));

        if (Cof_StepToEffectFlyTime >= MinFlight) waitCompleteChangeList.Add((pieces, Cof_StepToEffectFlyTime));
        else completeStepChange(pieces);
    }

    public override void update(float dt)
    {
        // The index advances only when an entry stays, because RemoveAt moves the next entry into
        // the current place.
        for (int i = 0; i < waitCompleteChangeList.Count;)
        {
            (Pieces pieces, float time) = waitCompleteChangeList[i];
            time -= dt;
            if (time > 0)
            {
                waitCompleteChangeList[i++] = (pieces, time);
                continue;
            }

            waitCompleteChangeList.RemoveAt(i);
            completeStepChange(pieces);
        }
    }

    public override bool handleComplete() => level.RemainStep.Value == 0 && waitCompleteChangeList.Count == 0;

    /// <summary>Called when the bonus has landed: awards the score, hits a cover, and queues the piece to fire.</summary>
    void completeStepChange(Pieces pieces)
    {
        GameDirector director = GameDirector.getInstance();
        director._scoreControler.clearStepGetScore(pieces.Column, pieces.Row);

        ItemBase? cover = level._items[pieces.Column, pieces.Row].topOrderItem;
        if (cover != null)
        {
            director._matchControler.itemIntoMatchStart(cover, new MatchInfoDef(MatchType_StepToEffect));
            // If the hit leaves the cover without a match state, the piece keeps its new effect
            // and the score, but isn't queued to fire.
            if (cover.isMatchStateNone()) return;
        }

        director._matchControler.piecesIntoAutoMatch(pieces);
    }

    void findCandidates()
    {
        candidates.Clear();
        for (int row = level.Zone.EndRow; row >= level.Zone.StartRow; row--)
        {
            for (int column = level.Zone.StartColumn; column <= level.Zone.EndColumn; column++)
            {
                Pieces? pieces = level._chessBoard[column, row];
                // Leaves out empty cells, pieces that aren't a base colour or can't combine, and
                // cells whose items forbid normal matches.
                if (pieces != null && pieces.isBaseColorTypePieces() && pieces.couldBeCombine()
                    && !level._items[column, row].isHaveForbidPiecesNormalMatch() && level.isMatchValidAtColumnRow(column, row))
                {
                    candidates.Add(pieces);
                }
            }
        }
    }

    Pieces drawPieces()
    {
        // The search for the preferred colour begins at a random index and wraps around, so it
        // sees every candidate once: with 5 candidates and start 3, the order is 3, 4, 0, 1, 2. If
        // none has that colour, the piece at the start index is used.
        int start = MatchDataPool.RandomInt(0, candidates.Count - 1);
        if (FirstSelectPiecesType != PiecesType_None)
        {
            for (int k = 0; k < candidates.Count; k++)
            {
                Pieces pieces = candidates[(start + k) % candidates.Count];
                if (pieces.PiecesType == FirstSelectPiecesType) return pieces;
            }
        }

        return candidates[start];
    }

    static PiecesEffectType drawEffect()
    {
        int total = 0;
        foreach ((_, int weight) in Cof_StepToEffectWeight) total += weight;

        // Picks by running sum, so larger weights win more often. With weights 3, 1 and 2, a draw
        // of 4 passes the first sum of 3 and stops at the second effect.
        int draw = MatchDataPool.RandomInt(1, total);
        int sum = 0;
        foreach ((int effect, int weight) in Cof_StepToEffectWeight)
        {
            sum += weight;
            if (sum >= draw) return (PiecesEffectType)effect;
        }

        return PiecesEffect_Vertical;
    }
}
