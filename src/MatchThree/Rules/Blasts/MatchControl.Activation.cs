/*
 * Starts special pieces from three lists: double clicks, swaps, and pieces recorded as hit. Clicks
 * and swaps are only queued and locked when they happen; the handle methods work through the lists
 * later and then empty them. A clicked piece, or one swapped with a plain piece, goes through
 * tryMakePiecesMatch, while other swaps are sent to the method for their pair of effects. Recorded
 * pieces start the blast of their own effect type. A piece that doesn't fire must get its locks
 * back, or it would stay stuck on the board.
 */
namespace MatchThree;

/// <summary>Fires special pieces that were hit, swapped or double-clicked.</summary>
public sealed partial class MatchControl
{
    /// <summary>Whether a double click can fire the piece.</summary>
    public bool isPiecesCouldDoubleClickMatch(Pieces? pieces)
    {
        if (pieces == null || Cof_EffectWithColor == 1) return false;
        if (!pieces.isMatchStateNone() || !pieces.isNormalEffectPieces()) return false;
        // Queuing a click takes a swap lock, so this also refuses a second click on a piece that
        // is already waiting.
        if (pieces.BeInSwapping || pieces.BeInCombining || pieces.isSwapLocked()) return false;
        return !level._items[pieces.Column, pieces.Row].isHaveTopOrderItem();
    }

    /// <summary>
    /// True means that the piece was queued, not that it has fired.
    /// </summary>
    public bool tryClickEffectPiecesMatch(Pieces? pieces)
    {
        if (!isPiecesCouldDoubleClickMatch(pieces)) return false;
        increaseEffectDoubleClickWaitMatch(pieces!);
        return true;
    }

    /// <summary>Queues the piece to fire in the next update, and keeps it in place until then.</summary>
    public void increaseEffectDoubleClickWaitMatch(Pieces pieces)
    {
        // handleEffectDoubleClickMatches must undo these three locks. The first is released in any
        // case, the swap and drop locks only if the piece doesn't fire.
        pieces.increaseBeEffectMatchLock();
        pieces.increaseSwapLock();
        pieces.increaseDropLock(1);
        effectDoubleClickWaitMatchList.Add(pieces);
    }

    /// <summary>Queues the special pieces of a swap to fire in the next update.</summary>
    public void increaseEffectSwapWaitMatch(MatchSwap swap)
    {
        // Only a piece that can fire directly from a swap is locked. A plain partner, or a missing
        // one, is left alone.
        if (swap.PiecesA?.couldSwapMatchDirectly() == true) swap.PiecesA.increaseSwapLock();
        if (swap.PiecesB?.couldSwapMatchDirectly() == true) swap.PiecesB.increaseSwapLock();
        effectSwapWaitMatchList.Add(swap);
    }

    void handleEffectDoubleClickMatches(ref bool existMatch)
    {
        // Returns without touching existMatch, so a match found by an earlier step isn't lost.
        if (effectDoubleClickWaitMatchList.Count == 0) return;

        foreach (Pieces pieces in effectDoubleClickWaitMatchList)
        {
            // Released before the attempt, because this lock holds the piece back from being
            // matched while it waits.
            pieces.decreaseBeEffectMatchLock();
            // The list is being enumerated, so nothing reached from here may queue another double
            // click; changing the list would make the loop throw.
            tryMakePiecesMatch(pieces, new MatchInfoDef(pieces.getMatchTypeWhenStriked(), MatchWay_DoubleClick));

            // The piece didn't fire, because something has covered it since the click and taken the hit.
            if (!pieces.isMatchStateNone()) continue;
            pieces.decreaseSwapLock();
            pieces.decreaseDropLock(1);
        }

        effectDoubleClickWaitMatchList.Clear();
        // Reported even if none of the queued pieces fired.
        existMatch = true;
    }

    void handleEffectSwapMatches(ref bool existMatch)
    {
        if (effectSwapWaitMatchList.Count == 0) return;

        foreach (MatchSwap swap in effectSwapWaitMatchList)
        {
            // Needs both the flag and an actual special piece. All other swaps are treated as a
            // pair.
            if (swap is { noneColorEffectSwapWithNormal: true, noneColorEffectPieces: { } special }) fireSwappedSpecial(swap, special);
            else effectPiecesSwapToMatch(swap);

            foreach (ulong id in swap.colorPiecesAimLockSwapID)
            {
                // The pieces are looked up by id because some may have left the board since they
                // were locked. Those already matching keep their lock.
                if (level.getPiecesWithID(id) is { MatchState: MatchState_None } pieces) pieces.decreaseSwapLock();
            }

            // Emptied so that the same locks can't be released twice if the swap object is handled
            // again.
            swap.colorPiecesAimLockSwapID.Clear();
        }

        effectSwapWaitMatchList.Clear();
        existMatch = true;
    }

    /// <summary>Fires a special piece that was swapped with a plain one. If it stood on jam, it brings some to its new cell.</summary>
    void fireSwappedSpecial(MatchSwap swap, Pieces special)
    {
        CoordinateInt cellLeft = special == swap.PiecesA ? swap.posB : swap.posA;
        // The jam is laid before the piece fires, so it is already on the cell when the match
        // starts.
        if (isJamAt(cellLeft.column, cellLeft.row)) tryCreateJamAtColumnRow(special.Column, special.Row, true);
        tryMakePiecesMatch(special, new MatchInfoDef(special.getMatchTypeWhenStriked(), MatchWay_SwapEffectWithNormal));
        // Gives back the lock taken in increaseEffectSwapWaitMatch if the piece didn't fire.
        if (special.isMatchStateNone()) special.decreaseSwapLock();
    }

    /// <summary>Starts the combined effect of two swapped pieces, centred on the one that the player moved.</summary>
    void effectPiecesSwapToMatch(MatchSwap swap)
    {
        if (swap is not { PiecesA: { } a, PiecesB: { } b }) return;

        // Keeps both pieces out of normal matches while they combine. Only the default case below
        // switches this back on here.
        a.NormalMatchEnable = false;
        b.NormalMatchEnable = false;
        PiecesType aim = swap.colorPiecesAimPiecesType;

        // The first matching case wins. Mixed pairs are passed in a fixed order of effects, and
        // the third argument, where there is one, is the centre.
        switch (a.EffectType, b.EffectType)
        {
            case (PiecesEffect_Fish, PiecesEffect_Vertical or PiecesEffect_Horizontal):
                swap_effectFishWithHorVerMatch(a, b, a);
                break;
            case (PiecesEffect_Fish, PiecesEffect_Fish):
                swap_effectFishWithFishMatch(a, b, a);
                break;
            case (PiecesEffect_Fish, PiecesEffect_Bomb):
                swap_effectFishWithBombMatch(a, b, a);
                break;
            case (PiecesEffect_Bomb, PiecesEffect_Vertical or PiecesEffect_Horizontal):
                swap_effectBombWithHorVerMatch(a, b, a);
                break;
            // Bomb with fish uses the same method as fish with bomb: b, the fish, goes first, but
            // the centre stays a.
            case (PiecesEffect_Bomb, PiecesEffect_Fish):
                swap_effectFishWithBombMatch(b, a, a);
                break;
            case (PiecesEffect_Bomb, PiecesEffect_Bomb):
                swap_effectBombWithBombMatch(a, b);
                break;
            case (PiecesEffect_Vertical or PiecesEffect_Horizontal, PiecesEffect_Vertical or PiecesEffect_Horizontal):
                swap_effectHorWithVerMatch(a, b, a);
                break;
            case (PiecesEffect_Vertical or PiecesEffect_Horizontal, PiecesEffect_Fish):
                swap_effectFishWithHorVerMatch(b, a, a);
                break;
            case (PiecesEffect_Vertical or PiecesEffect_Horizontal, PiecesEffect_Bomb):
                swap_effectBombWithHorVerMatch(b, a, a);
                break;
            // Stands before the other colour cases, so two colour pieces are never judged by their
            // guards.
            case (PiecesEffect_Color, PiecesEffect_Color):
                swap_effectColorWithEffectColorMatch(a, b);
                break;
            case (PiecesEffect_Color, _) when b.isNormalEffectPieces():
                swap_effectColorWithEffectMatch(a, b, aim);
                break;
            case (PiecesEffect_Color, _) when b.isCouldNormalMatchType():
                swap_effectColorWithNormalMatch(a, b, aim);
                break;
            // Mirrors the two cases above: the colour piece is b here, so it is passed first.
            case (_, PiecesEffect_Color) when a.isNormalEffectPieces():
                swap_effectColorWithEffectMatch(b, a, aim);
                break;
            case (_, PiecesEffect_Color) when a.isCouldNormalMatchType():
                swap_effectColorWithNormalMatch(b, a, aim);
                break;
            // No combination applies, for example a colour piece with a partner that passes
            // neither guard, so both pieces can match normally again.
            default:
                a.NormalMatchEnable = true;
                b.NormalMatchEnable = true;
                break;
        }
    }

    /// <summary>Fires the special pieces that were hit in this frame.</summary>
    void handleEffectPiecesMatchRecord()
    {
        int count = effectPiecesMatchRecordList.Count;
        for (int i = 0; i < count; i++)
        {
            Pieces pieces = effectPiecesMatchRecordList[i];
            switch (pieces.EffectType)
            {
                case PiecesEffect_Fish:
                    // The id is passed along because FishControl stores the fixed targets under
                    // it.
                    effectFishPiecesMatch(pieces.PiecesType, pieces.Column, pieces.Row, pieces.ObjUUID);
                    break;
                case PiecesEffect_Vertical:
                    effectVerticalPiecesMatch(pieces.Column, pieces.Row, EffectSwap_None, MatchWay_None);
                    break;
                case PiecesEffect_Horizontal:
                    effectHorizontalPiecesMatch(pieces.Column, pieces.Row, EffectSwap_None, MatchWay_None);
                    break;
                case PiecesEffect_Bomb:
                    effectBombPiecesMatch(pieces.Column, pieces.Row);
                    break;
                case PiecesEffect_Color:
                    PiecesType aim = getColorAimPiecesType(false, false);
                    // Recorded before the blast starts. Without an aim there is no type to record,
                    // but the blast is still started.
                    if (aim != PiecesType_None) level.normalPiecesTypeColorAim[aim] = true;
                    effectColorPiecesMatch(pieces, aim);
                    break;
            }
        }

        effectPiecesMatchRecordList.Clear();
    }
}
