/*
 * Runs the timed blasts of obstacles as small state machines. A handler takes a delay object and
 * the elapsed time, waits until countDown reports that the delay has run out, hits cells through
 * fixedPosHappenEffectMatch and sets MatchComplete once nothing is left to do. Progress between
 * calls is kept in the delay object, not in MatchControl. Locks taken for a blast are counted, so
 * each increase needs its matching decrease before the blast completes.
 */
namespace MatchThree;

/// <summary>Blasts that don't come from special pieces: balloon, magic stone, jelly cake, jelly bomb and magic box.</summary>
public sealed partial class MatchControl
{
    /// <summary>Hits the cells chosen by a magic box. If a piece is given with its cell, it stays there until the hit.</summary>
    public void eleStrikeMatch_MagicBox(List<(CoordinateInt pos, ulong piecesID)> targetPosList)
    {
        foreach ((CoordinateInt pos, ulong piecesID) in targetPosList)
        {
            SingleMatchDelay strike = new(pos.column, pos.row, Cof_MagicBoxHandleMatchTime) { TargetPiecesID = piecesID };
            // Set before queuing, because handleSingleDelayMatch reads this type to decide whether
            // to release the cell state and the drop lock.
            strike.matchInfo.matchType = MatchType_MagicBox;
            if (piecesID != 0) level.getPiecesWithID(piecesID)?.increaseDropLock(1);
            increaseDelayMatch(strike);
        }
    }

    void handleSingleDelayMatch(SingleMatchDelay strike, float dt)
    {
        if (!strike.countDown(dt)) return;

        fixedPosHappenEffectMatch(strike.matchInfo, strike.OriginalColumn, strike.OriginalRow, true);
        strike.MatchComplete = true;
        // Other single strikes hold neither of the two counts below, so they end here. The release
        // comes after the hit, which keeps the piece in its cell until then.
        if (strike.matchInfo.matchType != MatchType_MagicBox) return;

        level.decreaseStateAtColumnRow(strike.OriginalColumn, strike.OriginalRow, ChessBoardState_SingleMatch, 1);
        if (strike.TargetPiecesID != 0) level.getPiecesWithID(strike.TargetPiecesID)?.decreaseDropLock(1);
    }

    /// <summary>
    /// Runs in three phases: lock the surroundings, burst, unlock. The tag is incremented as the
    /// switch reads it, so tag 0 locks and leaves 1 for the next expiry. A phase that isn't the
    /// last must set DelayTime, which times the wait for the next one.
    /// </summary>
    void handleBalloonMatchDelayMatch(BalloonMatchDelay balloon, float dt)
    {
        if (!balloon.countDown(dt)) return;

        switch (balloon.MatchProcessTag++)
        {
            case 0:
                foreach (CoordinateInt direction in EightCoorDirectionList)
                {
                    CoordinateInt cell = new(balloon.column + direction.column, balloon.row + direction.row);
                    if (level.isExistTileMatchZone(cell.column, cell.row)) lockFill(cell.column, cell.row);
                }

                post(new MsgBalloonBombMatch(balloon.posX, balloon.posY));
                balloon.DelayTime = Cof_BalloonStartToBombTime;
                break;

            case 1:
                burstBalloon(balloon);
                balloon.DelayTime = Cof_BalloonBombToEndTime;
                break;

            default:
                // The zone test below must match the one in case 0, or the fill locks of the
                // surrounding cells won't balance.
                unlockFill(balloon.column, balloon.row);
                foreach (CoordinateInt direction in EightCoorDirectionList)
                {
                    CoordinateInt cell = new(balloon.column + direction.column, balloon.row + direction.row);
                    if (level.isExistTileMatchZone(cell.column, cell.row)) unlockFill(cell.column, cell.row);
                }

                balloon.MatchComplete = true;
                break;
        }
    }

    void burstBalloon(BalloonMatchDelay balloon)
    {
        foreach (CoordinateInt direction in EightCoorDirectionList)
        {
            CoordinateInt cell = new(balloon.column + direction.column, balloon.row + direction.row);
            if (!isBlastCell(cell)) continue;
            highlight(cell.column, cell.row, balloon.matchInfo.matchType);
            fixedPosHappenEffectMatch(balloon.matchInfo, cell.column, cell.row, true);
            hitFourFences(balloon.matchInfo, cell.column, cell.row);
        }

        // An ID of 0 means that no piece was locked. A piece that is gone or already being matched
        // is skipped, so its lock isn't touched.
        if (balloon.lockDropPiecesID != 0
            && level.getPiecesWithID(balloon.lockDropPiecesID) is { MatchState: MatchState_None } pieces)
        {
            pieces.decreaseDropLock(1);
        }
    }

    /// <summary>
    /// Two clocks run side by side: countDown times the hit, DurationTime the whole blast. With a
    /// delay of 0.3 and a duration of 1, the cells are hit at about 0.3 and the blast ends at about
    /// 1. If the duration runs out first, the blast still waits for the hit and ends in that same
    /// call.
    /// </summary>
    void handleMagicStoneBombDelayMatch(MagicStoneMatchDelay blast, float dt)
    {
        blast.DurationTime -= dt;

        if (!blast.BombComplete)
        {
            if (!blast.countDown(dt)) return;
            foreach (CoordinateInt cell in blast.willMatchList)
            {
                fixedPosHappenEffectMatch(blast.matchInfo, cell.column, cell.row, true);
            }

            blast.BombComplete = true;
        }

        if (blast.DurationTime <= 0) blast.MatchComplete = true;
    }

    void handleJellyCakeBombDelayMatch(JellyCakeBombMatchDelay blast, float dt)
    {
        runJellyBlast(blast, blast.JellyCake, dt);
        // Checked after the step, so the control is told in the very call that finishes the blast.
        if (blast.MatchComplete) Director._jellyCakeControl.jellyCakeBombOver(blast.JellyCake);
    }

    void handleJellyBombBombDelayMatch(JellyBombBombMatchDelay blast, float dt)
    {
        runJellyBlast(blast, blast.JellyBomb, dt);
        if (blast.MatchComplete) Director._jellyBombControl.jellyBombBombOver(blast.JellyBomb);
    }

    /// <summary>Hits the next cells of the blast. From each corner of the item, an L-shaped line of cells moves outwards, one cell per step.</summary>
    void runJellyBlast(JellyMatchDelay blast, ItemMultiLink jelly, float dt)
    {
        if (!blast.countDown(dt)) return;

        // Raised before the strikes, so the first step has a reach of 1. A corner is dropped once
        // its whole line lies outside the zone, so the blast ends one step after its last cells.
        blast.MatchTimes++;
        bool isAnyCornerLeft = false;
        foreach ((SquareCornerTypeEnum corner, CoordinateInt cornerPos) in blast.cornerPosList)
        {
            if (blast.completeList[corner]) continue;
            if (strikeJellyCorner(blast, jelly, cornerPos, blast.spreadBaseList[corner])) isAnyCornerLeft = true;
            else blast.completeList[corner] = true;
        }

        if (isAnyCornerLeft) blast.DelayTime = Cof_JellyCakeBombMatchGapTime;
        else blast.MatchComplete = true;
    }

    /// <summary>Hits the cells of one corner. Returns false if all of them are outside the match zone.</summary>
    bool strikeJellyCorner(JellyMatchDelay blast, ItemMultiLink jelly, CoordinateInt corner, CoordinateInt direction)
    {
        int reach = blast.MatchTimes;
        CoordinateInt tip = new(corner.column + direction.column * reach, corner.row + direction.row * reach);
        bool isAnyInside = false;

        // With corner (5,5), direction (1,1) and reach 2, the tip is (7,7). This loop hits (5,7)
        // and (6,7), the next one (7,5) and (7,6), and the tip comes last: 2 * reach + 1 cells.
        for (int i = 0; i < reach; i++)
        {
            isAnyInside |= strikeJellyCell(blast, jelly, new CoordinateInt(corner.column + direction.column * i, tip.row));
        }

        for (int i = 0; i < reach; i++)
        {
            isAnyInside |= strikeJellyCell(blast, jelly, new CoordinateInt(tip.column, corner.row + direction.row * i));
        }

        // The non-short-circuit operator matters: with || the tip would be skipped whenever
        // another cell was inside.
        return isAnyInside | strikeJellyCell(blast, jelly, tip);
    }

    /// <summary>
    /// Returns whether the cell is inside the match zone, not whether anything was hit. The zone
    /// test must stay first, as it guards the array access.
    /// </summary>
    bool strikeJellyCell(JellyMatchDelay blast, ItemMultiLink jelly, CoordinateInt cell)
    {
        if (!level.isMatchZoneColumnRow(cell.column, cell.row, true)) return false;

        // A part of a large item leads to its main object through RealityObject; without one, the
        // part stands for itself. The jelly's own cells are spared the hit, but their fences are
        // still struck.
        bool isJellyItself = level._items[cell.column, cell.row].piecesOrderItem is ItemMultiLink part
            && (part.RealityObject ?? part) == jelly;
        if (!isJellyItself) fixedPosHappenEffectMatch(blast.matchInfo, cell.column, cell.row, true);
        hitFourFences(blast.matchInfo, cell.column, cell.row);
        return true;
    }
}
