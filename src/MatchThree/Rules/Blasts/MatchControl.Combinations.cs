/*
 * Resolves swaps of two special pieces that are lines or bombs. The swap methods clear both pieces
 * through matchSwappedPair, score the combination, lock cells against refilling and queue a delay
 * object centred on one of the two. For crosses, the handlers here start ordinary line blasts in
 * timed steps and later return the locks; two bombs become an area blast with a larger shared set
 * of cells. Messages are posted at the swap with line ids that the later lines take over, so the
 * ids must be passed on unchanged.
 */
namespace MatchThree;

/// <summary>Combines two lines, a bomb and a line, or two bombs that were swapped with each other.</summary>
public sealed partial class MatchControl
{
    /// <summary>Seconds for which the centre of a cross stays locked after its last lines have started.</summary>
    const float CrossEndWait = 0.2f;
    const float WideCrossEndWait = 0.5f;

    void swap_effectHorWithVerMatch(Pieces piecesA, Pieces piecesB, Pieces centerPieces)
    {
        // The centre has to be one of the two swapped pieces; the other one's cell is kept so that
        // the lines can leave it out.
        Pieces other = centerPieces == piecesA ? piecesB : piecesA;
        matchSwappedPair(piecesA, piecesB, EffectSwap_LineWithLine);
        scoreCombination(piecesA, piecesB, EffectSwap_LineWithLine, Mission_SwapHorVer);

        // Both locks are returned in the last step of handleLineWithLineDelayMatch.
        lockFill(other.Column, other.Row);
        lockFill(centerPieces.Column, centerPieces.Row);
        LineWithLineMatchDelay cross = new(centerPieces.Column, centerPieces.Row, other.Column, other.Row);
        increaseDelayMatch(cross);

        post(new MsgLineWithLineMatch(piecesA, piecesB, centerPieces.Column, centerPieces.Row)
        {
            left_id = cross.left_id,
            right_id = cross.right_id,
            top_id = cross.top_id,
            bottom_id = cross.bottom_id,
        });
    }

    void handleLineWithLineDelayMatch(LineWithLineMatchDelay cross, float dt)
    {
        if (!cross.countDown(dt)) return;

        // The first call whose wait is over sees 0 and starts the lines; the next sees 1 and falls
        // through to the unlocking.
        if (cross.MatchStep++ == 0)
        {
            CoordinateInt other = new(cross.OtherColumn, cross.OtherRow);

            HorizontalMatchDelay row = effectHorizontalPiecesMatch(
                cross.OriginalColumn, cross.OriginalRow, EffectSwap_LineWithLine, MatchWay_None);
            // The swap has already hit the piece in this cell. Both lines get the exception, so it
            // doesn't matter which of them runs through the cell.
            row.addNeedSkipPos(other);
            row.LeftUUID = cross.left_id;
            row.RightUUID = cross.right_id;

            VerticalMatchDelay column = effectVerticalPiecesMatch(
                cross.OriginalColumn, cross.OriginalRow, EffectSwap_LineWithLine, MatchWay_None);
            column.addNeedSkipPos(other);
            column.TopUUID = cross.top_id;
            column.BottomUUID = cross.bottom_id;

            // Outlasts the first wait by CrossEndWait, so the two cells aren't refilled as soon as
            // the lines set off.
            cross.DelayTime = Cof_HorizontalMatchWaitTime_1 + CrossEndWait;
            return;
        }

        unlockFill(cross.OtherColumn, cross.OtherRow);
        unlockFill(cross.OriginalColumn, cross.OriginalRow);
        cross.MatchComplete = true;
    }

    void swap_effectBombWithHorVerMatch(Pieces bombPieces, Pieces linePieces, Pieces centerPieces)
    {
        Pieces other = centerPieces == bombPieces ? linePieces : bombPieces;
        matchSwappedPair(bombPieces, linePieces, EffectSwap_BombWithLine);
        scoreCombination(bombPieces, linePieces, EffectSwap_BombWithLine, Mission_SwapBombHorVer);

        BombWithLineMatchDelay cross = new(centerPieces.Column, centerPieces.Row, other.Column, other.Row);
        increaseDelayMatch(cross);

        // Builds the 3 by 3 square: the centre, its four neighbours and the four corners, nine
        // cells in all. Near an edge some lie outside the zone, and they stay in the list.
        CoordinateInt center = new(centerPieces.Column, centerPieces.Row);
        cross.centerRoundPosList.Add(center);
        foreach (CoordinateInt direction in FourCoorDirectionList) cross.centerRoundPosList.Add(center + direction);
        cross.centerRoundPosList.Add(center + CoorDirection_TopLeft);
        cross.centerRoundPosList.Add(center + CoorDirection_BottomLeft);
        cross.centerRoundPosList.Add(center + CoorDirection_TopRight);
        cross.centerRoundPosList.Add(center + CoorDirection_BottomRight);
        foreach (CoordinateInt cell in cross.centerRoundPosList)
        {
            // The unlocking in handleBombWithLineDelayMatch repeats this test. The two have to
            // stay alike, or locks and unlocks no longer pair up.
            if (level.isMatchZoneColumnRow(cell.column, cell.row, true)) lockFill(cell.column, cell.row);
        }

        MsgBombWithLineMatch msg = new(bombPieces, linePieces, centerPieces);
        (msg.left_1_id, msg.left_2_id, msg.left_3_id) = (cross.leftIds[0], cross.leftIds[1], cross.leftIds[2]);
        (msg.right_1_id, msg.right_2_id, msg.right_3_id) = (cross.rightIds[0], cross.rightIds[1], cross.rightIds[2]);
        (msg.top_1_id, msg.top_2_id, msg.top_3_id) = (cross.topIds[0], cross.topIds[1], cross.topIds[2]);
        (msg.bottom_1_id, msg.bottom_2_id, msg.bottom_3_id) = (cross.bottomIds[0], cross.bottomIds[1], cross.bottomIds[2]);
        post(msg);
    }

    void handleBombWithLineDelayMatch(BombWithLineMatchDelay cross, float dt)
    {
        // Runs ahead of the countdown check because it has its own timer, which must also advance
        // while the cross is waiting.
        runCenterJam(cross, dt);
        if (!cross.countDown(dt)) return;

        // Three steps: rows at 0, columns at 1, and at 2 the square is unlocked and the cross
        // ends.
        switch (cross.MatchStep++)
        {
            case 0:
                startThreeRows(cross);
                cross.DelayTime = Cof_BombWithLineWaitTime_2;
                break;

            case 1:
                startThreeColumns(cross);
                cross.DelayTime = WideCrossEndWait;
                break;

            default:
                foreach (CoordinateInt cell in cross.centerRoundPosList)
                {
                    if (level.isMatchZoneColumnRow(cell.column, cell.row, true)) unlockFill(cell.column, cell.row);
                }

                cross.MatchComplete = true;
                break;
        }
    }

    /// <summary>Spreads jam from the centre to the square around it, once the separate delay for this is over.</summary>
    void runCenterJam(BombWithLineMatchDelay cross, float dt)
    {
        // The jam has had its one chance once the timer is below zero by MinWait. With 0.01 left
        // and a frame of 0.016, the timer falls to -0.006 and jam spreads in this call; the next
        // call returns here. If the centre has no jam at that moment, there is no second try.
        if (cross.centerRoundMatchRemainTime <= -MinWait) return;
        cross.centerRoundMatchRemainTime -= dt;
        if (cross.centerRoundMatchRemainTime >= -MinWait || !isJamAt(cross.OriginalColumn, cross.OriginalRow)) return;
        tryCreateJamWithPos(cross.centerRoundPosList);
    }

    void startThreeRows(BombWithLineMatchDelay cross)
    {
        // Shared by the three rows. The columns draw an id of their own in startThreeColumns.
        ulong matchUUID = MatchUUIDCreator.getInstance().getUUID();
        for (int i = 0; i < 3; i++)
        {
            // For a centre in row 5, this gives rows 4, 5 and 6. The index also selects the
            // announced ids, so a row outside the zone leaves its ids unused instead of shifting
            // the others.
            int row = cross.OriginalRow - 1 + i;
            if (!level.isMatchZoneColumnRow(cross.OriginalColumn, row, true)) continue;

            HorizontalMatchDelay line = effectHorizontalPiecesMatch(cross.OriginalColumn, row, EffectSwap_BombWithLine, MatchWay_None);
            line.setEliminateMatchID(matchUUID);
            line.LeftUUID = cross.leftIds[i];
            line.RightUUID = cross.rightIds[i];
            skipSwappedPair(line, cross);
        }
    }

    void startThreeColumns(BombWithLineMatchDelay cross)
    {
        ulong matchUUID = MatchUUIDCreator.getInstance().getUUID();
        for (int i = 0; i < 3; i++)
        {
            // Columns are taken by rising number, in step with topIds and bottomIds.
            int column = cross.OriginalColumn - 1 + i;
            if (!level.isMatchZoneColumnRow(column, cross.OriginalRow, true)) continue;

            VerticalMatchDelay line = effectVerticalPiecesMatch(column, cross.OriginalRow, EffectSwap_BombWithLine, MatchWay_None);
            line.setEliminateMatchID(matchUUID);
            line.TopUUID = cross.topIds[i];
            line.BottomUUID = cross.bottomIds[i];
            skipSwappedPair(line, cross);

            // In the side columns, the rows above and below have already hit these cells.
            if (column == cross.OriginalColumn) continue;
            // For a centre at (4, 5), the line in column 3 leaves out (3, 6) and (3, 4).
            line.addNeedSkipPos(new CoordinateInt(column, cross.OriginalRow + 1));
            line.addNeedSkipPos(new CoordinateInt(column, cross.OriginalRow - 1));
        }
    }

    /// <summary>
    /// The swap has already hit both pieces, so none of the six lines may hit their cells again.
    /// </summary>
    static void skipSwappedPair(LineMatchDelay line, BombWithLineMatchDelay cross)
    {
        line.addNeedSkipPos(new CoordinateInt(cross.OriginalColumn, cross.OriginalRow));
        line.addNeedSkipPos(new CoordinateInt(cross.OtherColumn, cross.OtherRow));
    }

    void swap_effectBombWithBombMatch(Pieces piecesA, Pieces piecesB)
    {
        bool isJam = matchSwappedPair(piecesA, piecesB, EffectSwap_BombWithBomb);
        scoreCombination(piecesA, piecesB, EffectSwap_BombWithBomb, Mission_SwapBombBomb);

        BombWithBombMatchDelay bombs = new(
            piecesA.Column, piecesA.Row, piecesB.Column, piecesB.Row, Cof_BombWithBombWaitTime_1);
        increaseDelayMatch(bombs);
        // handleBombWithBombDelayMatch returns these two locks when the blast is complete.
        lockFill(piecesB.Column, piecesB.Row);
        lockFill(piecesA.Column, piecesA.Row);
        // The offsets count from the blast's origin, and the other bomb's cell is left out because
        // the swap has already hit that piece.
        fillBombCells(bombs, Cof_Match_BombWithBomb_Range, bombs.otherPos);
        if (Cof_BombWithBombHandleType != 1) fillRings(bombs);
        // Has to be set before the first strike, since strikeArea hands matchInfo to each cell it
        // hits.
        bombs.matchInfo.attackJam = isJam;

        post(new MsgBombWithBombMatch(piecesA, piecesB, piecesA.Column, piecesA.Row, bombs.bombMatchList));
    }

    /// <summary>Clears both pieces of a combination, and spreads jam from one cell to the other. Returns whether there was jam.</summary>
    bool matchSwappedPair(Pieces first, Pieces second, EffectSwapEnum effectSwapType)
    {
        // Both pieces are hit before jam spreads between their cells. Callers that need the result
        // copy it to attackJam.
        matchSwapped(first, effectSwapType);
        matchSwapped(second, effectSwapType);
        return spreadPairJam(first, second);
    }

    void matchSwapped(Pieces pieces, EffectSwapEnum effectSwapType)
    {
        piecesIntoMatchOfSwapEffect(pieces, MatchType_SwapEffect, effectSwapType);
        // An idle state after the call means that the piece itself wasn't matched.
        if (!pieces.isMatchStateNone()) return;

        // Something has covered the piece since the swap and taken the hit. The piece stays, so make it usable again.
        pieces.NormalMatchEnable = true;
        pieces.decreaseSwapLock();
    }

    bool spreadPairJam(Pieces first, Pieces second) => handleNormalMatchCreateJam(
        [new CoordinateInt(first.Column, first.Row), new CoordinateInt(second.Column, second.Row)]);

    /// <summary>
    /// Credits the goal to the first piece's cell. The second piece is null when a colour piece
    /// passes on an effect, because the partner is still on the board then.
    /// </summary>
    void scoreCombination(Pieces first, Pieces? second, EffectSwapEnum effectSwapType, MissionTypeEnum missionType)
    {
        Director._missionControl.completeFixedTypeMission(missionType, first.Column, first.Row);
        Director._scoreControler.swapEffectGetScore(effectSwapType, first, second);
    }
}
