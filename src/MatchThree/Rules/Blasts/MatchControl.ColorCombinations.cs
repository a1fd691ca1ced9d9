/*
 * Resolves swaps in which a colour piece takes part. A plain partner gives an ordinary colour
 * blast; a special partner hands its effect to the pieces of the target colour, which then fire
 * through the queue of automatic matches; a second colour piece gives a blast that covers the
 * match zone. The swap methods clear the colour piece, spread jam between the two cells, score,
 * and queue a delay object, apart from the plain case, where effectColorPiecesMatch does the
 * queueing. The handlers then advance those objects as time passes. While pieces are being
 * changed, _autoMatchTimeGap holds back the automatic matches.
 */
namespace MatchThree;

/// <summary>Combines a colour piece with a plain piece, another special piece or a second colour piece.</summary>
public sealed partial class MatchControl
{
    /// <summary>Delays the queue of automatic matches until the last piece has changed.</summary>
    const float UntilAllHaveChanged = 999_999;

    void swap_effectColorWithNormalMatch(Pieces colorPieces, Pieces normalPieces, PiecesType aim)
    {
        matchSwapped(colorPieces, EffectSwap_ColorWithNormal);
        // Has to come before the blast starts: effectColorPiecesMatch looks for jam under the
        // colour piece, and this may just have brought it there from the partner.
        spreadPairJam(colorPieces, normalPieces);
        Director._scoreControler.swapEffectGetScore(EffectSwap_ColorWithNormal, colorPieces, null);

        // The blast disables matching for its targets. If this piece isn't one of them, nothing would enable it again.
        normalPieces.NormalMatchEnable = true;

        // Without a target colour, another colour piece is already clearing this one. Clear the pieces that have arrived since.
        effectColorPiecesMatch(colorPieces, aim == PiecesType_None ? normalPieces.PiecesType : aim);
    }

    /// <summary>
    /// The partner isn't cleared here. It becomes the first target and is set off with the others
    /// by changeToEffect.
    /// </summary>
    void swap_effectColorWithEffectMatch(Pieces colorPieces, Pieces effectPieces, PiecesType aim)
    {
        (EffectSwapEnum effectSwapType, MissionTypeEnum missionType) = effectPieces.EffectType switch
        {
            PiecesEffect_Fish => (EffectSwap_ColorWithFish, Mission_SwapColorFish),
            PiecesEffect_Vertical => (EffectSwap_ColorWithVer, Mission_SwapColorHorVer),
            PiecesEffect_Horizontal => (EffectSwap_ColorWithHor, Mission_SwapColorHorVer),
            _ => (EffectSwap_ColorWithBomb, Mission_SwapColorBomb),
        };

        bool isJam = spreadPairJam(colorPieces, effectPieces);
        matchSwapped(colorPieces, effectSwapType);
        scoreCombination(colorPieces, null, effectSwapType, missionType);

        // The partner is put in first and skipped by the scan; otherwise it would be held and
        // changed twice.
        List<Pieces> targets = [effectPieces];
        collectPiecesToChange(targets, aim, effectPieces);
        foreach (Pieces pieces in targets) holdForColorEffect(pieces);
        // Remove the extra lock under which the partner has waited for this.
        effectPieces.decreaseSwapLock();

        ColorWithNormalEffectDelay blast = new(effectSwapType, colorPieces.ObjUUID, targets, aim);
        blast.matchInfo.attackJam = isJam;
        increaseDelayMatch(blast);

        post(new MsgColorWithNormalEffectMatch(colorPieces, effectPieces, targets) { targetPiecesType = aim });
        keepUntilTargetsAreReached(colorPieces, targets.Count);
        // Replaced by a normal wait in handleColorWithNormalEffectDelayMatch after the last
        // target. Until then, the pieces that are already in the queue have to wait.
        _autoMatchTimeGap = UntilAllHaveChanged;
    }

    /// <summary>Collects the pieces of the target colour that can take on the partner's effect, or already have it.</summary>
    void collectPiecesToChange(List<Pieces> targets, PiecesType aim, Pieces effectPieces)
    {
        // Both directions count as the same effect, so a vertical partner also sets off horizontal
        // pieces of the target colour.
        bool isLine(PiecesEffectType type) => type is PiecesEffect_Vertical or PiecesEffect_Horizontal;

        for (int r = level.Zone.EndRow; r >= level.Zone.StartRow; r--)
        {
            for (int c = level.Zone.StartColumn; c <= level.Zone.EndColumn; c++)
            {
                Pieces? pieces = level._chessBoard[c, r];
                // An empty cell is skipped here too, because null differs from any colour.
                if (pieces == effectPieces || pieces?.PiecesType != aim || !isPiecesCouldAimedByColorEffect(pieces)) continue;

                bool isSameEffect = pieces.EffectType == effectPieces.EffectType
                    || (isLine(pieces.EffectType) && isLine(effectPieces.EffectType));
                // Special pieces with a different effect are left out unless they can be combined.
                if (pieces.couldBeCombine() || isSameEffect) targets.Add(pieces);
            }
        }
    }

    void handleColorWithNormalEffectDelayMatch(ColorWithNormalEffectDelay blast, float dt)
    {
        if (!blast.countDown(dt)) return;

        int count = blast.piecesRecrodList.Count;
        while (blast.checkIndex < count)
        {
            Pieces pieces = blast.piecesRecrodList[blast.checkIndex++];
            // The list holds the pieces themselves, so the ID lookup is what shows whether a piece
            // is still on the board.
            if (pieces.isMatchStateNone() && level.getPiecesWithID(pieces.ObjUUID) != null)
            {
                changeToEffect(blast, pieces, blast.checkIndex == count);
            }

            if (blast.checkIndex < count && Cof_EffectColorWithEffectEachWaitTime > MinWait)
            {
                blast.DelayTime = Cof_EffectColorWithEffectEachWaitTime;
                return;
            }
        }

        // All targets have had their turn, so the queued pieces may start after this wait.
        _autoMatchTimeGap = Cof_EffectColorWithEffectWaitTime_2;
        clearColorAim(blast.aimPiecesType);
        blast.MatchComplete = true;
    }

    void changeToEffect(ColorWithNormalEffectDelay blast, Pieces pieces, bool isTheLastOne)
    {
        if (blast.matchInfo.attackJam) tryCreateJamAtColumnRow(pieces.Column, pieces.Row, true);

        // Without a cover that needs a hit, the piece is changed and fires. Otherwise the cover
        // takes the hit, and Cof_ColorWithNormalEffectBreakWithTopEle decides whether that uses up
        // the effect. If it doesn't, the piece is changed, but it fires only if the cover's level
        // after the hit is below 1; at level 1 it stays as a special piece.
        bool isFree = true;
        bool isChanged = true;
        if (level._items[pieces.Column, pieces.Row].topOrderItem is { } cover && cover.itemNeedEffectMatch())
        {
            itemIntoMatchStart(cover, new MatchInfoDef(MatchType_Color));
            isChanged = !Cof_ColorWithNormalEffectBreakWithTopEle;
            isFree = isChanged && cover.ItemLevel < 1;
        }

        // A piece that can't be combined, such as one collected for having the same effect
        // already, keeps what it has.
        if (isChanged && pieces.couldBeCombine()) pieces.changePiecesEffect(effectForSwap(blast.EffectSwapType));

        // A piece that fires keeps its hold while it waits in the queue. One that stays has to be
        // released, or it could neither drop nor be swapped.
        if (isFree)
        {
            pieces.BeColorEffectHit = true;
            piecesIntoAutoMatch(pieces);
        }
        else
        {
            releaseFromColorEffect(pieces);
        }

        post(new MsgColorWithNormalEffectMatchInProcess(pieces, isFree)
        {
            colorPiecesID = blast.ColorPiecesID,
            isTheLastOne = isTheLastOne,
        });
    }

    /// <summary>
    /// Called once per changed piece, so one combination can produce lines in both directions: a
    /// draw from 1 to 50 gives horizontal, 51 to 100 vertical.
    /// </summary>
    static PiecesEffectType effectForSwap(EffectSwapEnum effectSwapType) => effectSwapType switch
    {
        EffectSwap_ColorWithBomb => PiecesEffect_Bomb,
        EffectSwap_ColorWithFish => PiecesEffect_Fish,
        _ => MatchDataPool.RandomInt(1, 100) <= 50 ? PiecesEffect_Horizontal : PiecesEffect_Vertical,
    };

    void swap_effectColorWithEffectColorMatch(Pieces piecesA, Pieces piecesB)
    {
        bool isJam = matchSwappedPair(piecesA, piecesB, EffectSwap_ColorWithColor);
        scoreCombination(piecesA, piecesB, EffectSwap_ColorWithColor, Mission_SwapColorColor);

        ColorWithColorMatchDelay blast = new(
            piecesA.Column, piecesA.Row, piecesB.Column, piecesB.Row, Cof_ColorWithColorMatchWaitTime);
        blast.matchInfo.attackJam = isJam;
        increaseDelayMatch(blast);
        post(new MsgColorWithColorMatch(piecesA, piecesB));
    }

    void handleColorWithColorDelayMatch(ColorWithColorMatchDelay blast, float dt)
    {
        if (!blast.countDown(dt)) return;

        // Model 2 hits the whole zone in one step; otherwise a ring is hit per step, with a gap in
        // between.
        if (Cof_ColorWithColorMatchModel == 2)
        {
            strikeWholeZone(blast.matchInfo);
            blast.completeA = blast.completeB = true;
        }
        else
        {
            // Raised before the strike, so the first ring has a reach of 1. The two cells of the
            // pair, at reach 0, aren't hit by the rings.
            blast.MatchTimes++;
            spreadColorHalves(blast);
        }

        if (!blast.completeA || !blast.completeB)
        {
            blast.DelayTime = Cof_ColorWithColorMatchGapTime;
            return;
        }

        // Remove the lock that the swap has put on all other swaps.
        level.decreaseGlobalSwapLock();
        blast.MatchComplete = true;
    }

    void strikeWholeZone(MatchInfoDef matchInfo)
    {
        for (int c = level.Zone.StartColumn; c <= level.Zone.EndColumn; c++)
        {
            for (int r = level.Zone.StartRow; r <= level.Zone.EndRow; r++)
            {
                strikeColorCell(matchInfo, new CoordinateInt(c, r));
            }
        }
    }

    /// <summary>Hits the next ring around the pair. Each half spreads away from the middle between the two cells.</summary>
    void spreadColorHalves(ColorWithColorMatchDelay blast)
    {
        // For a pair at (3, 4) and (4, 4), step 1 hits column 2 in rows 3 to 5 and column 3 in
        // rows 3 and 5, then mirrors this in columns 5 and 4. Together the halves form a closed
        // ring around the pair.
        CoordinateInt a = new(blast.columnA, blast.rowA);
        CoordinateInt b = new(blast.columnB, blast.rowB);

        // The left or upper half goes first.
        bool isAFirst = blast.horizontalRelation ? a.column < b.column : a.row > b.row;
        (CoordinateInt first, CoordinateInt second) = isAFirst ? (a, b) : (b, a);
        CoordinateInt outwards = blast.horizontalRelation ? CoorDirection_Left : CoorDirection_Top;

        // A half that has left the zone isn't run again, while the other goes on. Near an edge the
        // halves therefore finish at different steps.
        if (!blast.completeA) blast.completeA = !strikeColorHalf(blast, first, outwards);
        if (!blast.completeB) blast.completeB = !strikeColorHalf(blast, second, -outwards);
    }

    /// <summary>Hits half of a ring: its outer side, then both flanks back to the middle. Returns false if all of it is outside the match zone.</summary>
    bool strikeColorHalf(ColorWithColorMatchDelay blast, CoordinateInt start, CoordinateInt outwards)
    {
        int reach = blast.MatchTimes;
        CoordinateInt up = blast.horizontalRelation ? CoorDirection_Top : CoorDirection_Right;
        bool isAnyInside = false;

        // The operator |= doesn't short-circuit, so the remaining cells are still hit once one has
        // been inside; || would stop there. A reach of 2 gives 5 cells on this side.
        for (int i = -reach; i <= reach; i++) isAnyInside |= strikeColorCell(blast.matchInfo, at(reach, i));
        // Starts level with the start cell and ends before the corners, which belong to the outer
        // side. No cell of the half is hit twice.
        for (int j = 0; j < reach; j++)
        {
            // For vertical pairs, the left flank goes first.
            int firstFlank = blast.horizontalRelation ? reach : -reach;
            isAnyInside |= strikeColorCell(blast.matchInfo, at(j, firstFlank));
            isAnyInside |= strikeColorCell(blast.matchInfo, at(j, -firstFlank));
        }

        return isAnyInside;

        // Turns a distance from the middle and a sideways offset into a cell, so the loops above
        // work for both orientations.
        CoordinateInt at(int away, int across) => new(
            start.column + outwards.column * away + up.column * across,
            start.row + outwards.row * away + up.row * across);
    }

    /// <summary>
    /// The result tells whether the cell is in the match zone, not whether anything was hit. A ring
    /// over empty cells thus keeps the blast going.
    /// </summary>
    bool strikeColorCell(MatchInfoDef matchInfo, CoordinateInt cell)
    {
        if (!level.isMatchZoneColumnRow(cell.column, cell.row, true)) return false;
        fixedPosHappenEffectMatch(matchInfo, cell.column, cell.row, true);
        hitFourFences(matchInfo, cell.column, cell.row);
        return true;
    }
}
