/*
 * Runs a line blast as one delay with two phases, told apart by MatchProcessTag. In phase 0,
 * spreadHalf moves each head outwards, hitting and locking cells. In phase 1, those cells are
 * unlocked in the same order. MatchTimes counts the steps in both phases, first as the distance
 * from the origin and then as the index into LockDropList. startLine prepares either direction,
 * and runLine drives both from their handlers.
 */
namespace MatchThree;

/// <summary>Line blasts: two heads move from a cell to the edges of the match zone.</summary>
public sealed partial class MatchControl
{
    /// <summary>Starts a line blast along a row. Posts a message for single lines only; combinations and the cross prop post their own.</summary>
    public HorizontalMatchDelay effectHorizontalPiecesMatch(
        int beginColumn, int beginRow, EffectSwapEnum effectSwapType, MatchWayEnum matchWay)
    {
        HorizontalMatchDelay line = new(beginColumn, beginRow, Cof_HorizontalMatchWaitTime_1);
        startLine(line, effectSwapType, matchWay);
        if (isLineAnnounced(effectSwapType, matchWay))
        {
            // Carries the ids of both halves, so a receiver can tell which head a later
            // MsgLineMatchBroken refers to.
            post(new MsgHorizontalMatch(beginColumn, beginRow, matchWay) { left_id = line.LeftUUID, right_id = line.RightUUID });
        }

        return line;
    }

    /// <summary>Starts a line blast along a column. Posts a message for single lines only.</summary>
    public VerticalMatchDelay effectVerticalPiecesMatch(
        int beginColumn, int beginRow, EffectSwapEnum effectSwapType, MatchWayEnum matchWay)
    {
        VerticalMatchDelay line = new(beginColumn, beginRow, Cof_VerticalMatchWaitTime_1);
        startLine(line, effectSwapType, matchWay);
        if (isLineAnnounced(effectSwapType, matchWay))
        {
            post(new MsgVerticalMatch(beginColumn, beginRow, matchWay) { top_id = line.TopUUID, bottom_id = line.BottomUUID });
        }

        return line;
    }

    /// <summary>Fires a rocket shell along its row or column.</summary>
    public void eleStrikeMatch_RocketShell(ItemRocketShell rocketShell)
    {
        LineMatchDelay? line = rocketShell.PlaceType switch
        {
            Place_Vertical => effectVerticalPiecesMatch(rocketShell.Column, rocketShell.Row, EffectSwap_None, MatchWay_None),
            Place_Horizontal => effectHorizontalPiecesMatch(rocketShell.Column, rocketShell.Row, EffectSwap_None, MatchWay_None),
            _ => null,
        };
        // Set after the line has been queued, which is early enough: spreadLine first reads the
        // gap after its first step. The initial wait stays that of a normal line.
        if (line != null) line.GapTimeEachSpread = Cof_RocketGapTimeEachSpread;
    }

    /// <summary>
    /// Lines carried by a fish pass None for both values, so they are announced like single ones.
    /// </summary>
    static bool isLineAnnounced(EffectSwapEnum effectSwapType, MatchWayEnum matchWay) =>
        effectSwapType == EffectSwap_None && matchWay != MatchWay_CrossMatchItem;

    void startLine(LineMatchDelay line, EffectSwapEnum effectSwapType, MatchWayEnum matchWay)
    {
        increaseDelayMatch(line);
        // The origin is locked but not hit by the spread, which begins at distance 1.
        lockFill(line.OriginalColumn, line.OriginalRow);

        if (effectSwapType != EffectSwap_None)
        {
            line.matchInfo.effectSwapType = effectSwapType;
            line.OtherMatchInfo.effectSwapType = effectSwapType;
        }

        if (matchWay != MatchWay_None)
        {
            line.matchInfo.matchWay = matchWay;
            line.OtherMatchInfo.matchWay = matchWay;
        }

        // Has to come after matchWay is set, because the jam check there depends on whether this
        // is the cross prop.
        handleHorVerMatchStart(line.OriginalColumn, line.OriginalRow, line);
    }

    /// <summary>Lets a line that starts on jam carry it to both sides. After that, each head picks up and loses jam separately.</summary>
    void handleHorVerMatchStart(int column, int row, LineMatchDelay line)
    {
        handleEffectMatchCreateJam(column, row, line.matchInfo, line.matchInfo.matchWay == MatchWay_CrossMatchItem);
        line.OtherMatchInfo.attackJam = line.matchInfo.attackJam;
    }

    void handleHorizontalDelayMatch(HorizontalMatchDelay line, float dt) =>
        runLine(line, dt, Cof_HorizontalMatchWaitTime_2, unlockAtOnce: false);

    void handleVerticalDelayMatch(VerticalMatchDelay line, float dt) =>
        runLine(line, dt, Cof_VerticalMatchWaitTime_2, unlockAtOnce: Cof_VerticalMatchUnlockType == 1);

    /// <summary>Moves the heads outwards, one cell per step. After that, unlocks the cells behind them for refilling.</summary>
    void runLine(LineMatchDelay line, float dt, float waitBeforeUnlock, bool unlockAtOnce)
    {
        if (line.countDown(dt))
        {
            if (line.MatchProcessTag == 0) spreadLine(line);
            else if (unlockAtOnce) unlockWholeLine(line);
            else unlockLineStep(line);
        }

        // A phase ends only when both halves are done, so a short half waits for the long one. The
        // tag then goes from 0 to 1 and the flags are cleared for unlocking. The next time it
        // reaches 2 and the line is complete.
        if (!line.First.Complete || !line.Second.Complete) return;

        line.MatchProcessTag++;
        if (line.MatchProcessTag > 1)
        {
            line.MatchComplete = true;
            return;
        }

        // Without this reset, unlocking would start at the index where spreading stopped and leave
        // cells locked.
        line.MatchTimes = 0;
        line.First.Complete = false;
        line.Second.Complete = false;
        line.DelayTime = waitBeforeUnlock;
    }

    void spreadLine(LineMatchDelay line)
    {
        spreadHalf(line, line.First);
        spreadHalf(line, line.Second);
        line.MatchTimes++;
        line.DelayTime = line.GapTimeEachSpread;
    }

    void spreadHalf(LineMatchDelay line, LineHalf half)
    {
        if (half.Complete) return;

        // MatchTimes 0 means the cell next to the origin. With origin column 5, direction -1 and
        // MatchTimes 2, the distance is 3 and the column is 2.
        int distance = line.MatchTimes + 1;
        int column = line.OriginalColumn + half.Direction.column * distance;
        int row = line.OriginalRow + half.Direction.row * distance;
        if (!level.isMatchZoneColumnRow(column, row, true))
        {
            half.Complete = true;
            return;
        }

        CoordinateInt cell = new(column, row);
        lockFill(column, row);
        // Appended in order of distance, so index 0 is the cell nearest the origin and unlocking
        // follows the path of the head.
        half.LockDropList.Add(cell);

        if (line.getNeedSkipPosList().Contains(cell))
        {
            // A skipped cell isn't hit, but the head still exchanges jam with it. The lock above
            // and the fence below apply to it as well.
            handleEffectMatchCreateJam(column, row, half.MatchInfo, false);
        }
        else
        {
            if (level.isExistTileMatchZone(column, row)) highlight(column, row, half.MatchInfo.matchType);
            BlockBase? reached = fixedPosHappenEffectMatch(half.MatchInfo, column, row, true);
            // Liquorice takes the hit and stops this head, while the other one moves on. The cross
            // prop passes through unless Cof_CrossMatchBreakEnable is set.
            if (reached is Pieces { PiecesType: PiecesType_Liquorice }
                && (half.MatchInfo.matchWay != MatchWay_CrossMatchItem || Cof_CrossMatchBreakEnable))
            {
                half.Complete = true;
                post(new MsgLineMatchBroken(half.UUID, column, row));
            }
        }

        // The negated direction is the side the head came from: moving right (1,0), it hits the
        // left side (-1,0) of the cell.
        hitFence(half.MatchInfo, column, row, -half.Direction);
    }

    /// <summary>Unlocks the origin first, then one cell of each half per step.</summary>
    void unlockLineStep(LineMatchDelay line)
    {
        // Freeing the origin uses up a step without raising MatchTimes, so index 0 of each half
        // follows in the next step.
        if (!line.OriginalPosUnlock)
        {
            unlockOrigin(line);
        }
        else
        {
            unlockNextCell(line, line.First);
            unlockNextCell(line, line.Second);
            line.MatchTimes++;
            // With two cells, the steps free index 0 and 1, and MatchTimes is then 2, so the half
            // is complete. A half with no cells completes in the first of these steps.
            if (line.First.LockDropList.Count <= line.MatchTimes) line.First.Complete = true;
            if (line.Second.LockDropList.Count <= line.MatchTimes) line.Second.Complete = true;
        }

        line.DelayTime = line.GapTimeEachSpread;
    }

    void unlockNextCell(LineMatchDelay line, LineHalf half)
    {
        if (half.Complete || half.LockDropList.Count <= line.MatchTimes) return;
        CoordinateInt cell = half.LockDropList[line.MatchTimes];
        unlockFill(cell.column, cell.row);
    }

    /// <summary>
    /// Frees everything in one step and marks both halves complete, so runLine finishes the line in
    /// the same call.
    /// </summary>
    void unlockWholeLine(LineMatchDelay line)
    {
        if (!line.OriginalPosUnlock) unlockOrigin(line);
        unlockFill(line.Second.LockDropList);
        unlockFill(line.First.LockDropList);
        line.First.Complete = true;
        line.Second.Complete = true;
    }

    void unlockOrigin(LineMatchDelay line)
    {
        unlockFill(line.OriginalColumn, line.OriginalRow);
        // Remembered so that the lock from startLine is released only once.
        line.OriginalPosUnlock = true;
    }
}
