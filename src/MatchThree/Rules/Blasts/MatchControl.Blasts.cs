/*
 * Keeps a list of running blasts and moves each one forward by the elapsed time in every update.
 * The type of a blast's delay object decides which handler advances it, and the handler's work is
 * over once MatchComplete is set. Drills are advanced separately, after the list. The remaining
 * methods are shared tools for locking cells against refilling, posting highlights, hitting fences
 * and spreading jam.
 */
namespace MatchThree;

/// <summary>Advances the running blasts, and provides what they all need to change cells.</summary>
public sealed partial class MatchControl
{
    /// <summary>Advances all blasts, including those that are started along the way.</summary>
    void updateEffectDelayMatch(float dt)
    {
        // The index moves on only if nothing was removed. If B finishes in A, B, C, then C slides
        // to index 1 and is handled next. Count is read again on each pass, so blasts appended by
        // a handler also run in this update, with the full dt.
        for (int i = 0; i < _effectMatchDelayList.Count;)
        {
            MatchEffectDelay delay = _effectMatchDelayList[i];
            advance(delay, dt);
            // Relies on the blast still being at index i, so handlers may append to the list but
            // must not insert or remove entries.
            if (delay.MatchComplete) _effectMatchDelayList.RemoveAt(i);
            else i++;
        }

        Director._drillControl.handleDrillMatchDelay(dt);
    }

    /// <summary>
    /// A new kind of blast needs a case here, or its first update ends in the exception below.
    /// </summary>
    void advance(MatchEffectDelay delay, float dt)
    {
        switch (delay)
        {
            case SingleMatchDelay single: handleSingleDelayMatch(single, dt); break;
            case FishMatchDelay fish: handleFishDelayMatch(fish, dt); break;
            case FishRoundMatchDelay round: handleFishRoundDelayMatch(round, dt); break;
            case VerticalMatchDelay line: handleVerticalDelayMatch(line, dt); break;
            case HorizontalMatchDelay line: handleHorizontalDelayMatch(line, dt); break;
            case BombMatchDelay bomb: handleBombDelayMatch(bomb, dt); break;
            case LineWithLineMatchDelay lines: handleLineWithLineDelayMatch(lines, dt); break;
            case BombWithLineMatchDelay pair: handleBombWithLineDelayMatch(pair, dt); break;
            case BombWithBombMatchDelay bombs: handleBombWithBombDelayMatch(bombs, dt); break;
            case FishWithLineMatchDelay pair: handleFishWithLineDelayMatch(pair, dt); break;
            case FishWithFishMatchDelay pair: handleFishWithFishDelayMatch(pair, dt); break;
            case FishWithBombMatchDelay pair: handleFishWithBombDelayMatch(pair, dt); break;
            case ColorMatchDelay color: handleColorDelayMatch(color, dt); break;
            case ColorWithNormalEffectDelay pair: handleColorWithNormalEffectDelayMatch(pair, dt); break;
            case ColorWithColorMatchDelay pair: handleColorWithColorDelayMatch(pair, dt); break;
            case JellyCakeBombMatchDelay cake: handleJellyCakeBombDelayMatch(cake, dt); break;
            case JellyBombBombMatchDelay bomb: handleJellyBombBombDelayMatch(bomb, dt); break;
            case BalloonMatchDelay balloon: handleBalloonMatchDelayMatch(balloon, dt); break;
            case MagicStoneMatchDelay stone: handleMagicStoneBombDelayMatch(stone, dt); break;
            case BombPropMatchDelay prop: handleBombPropDelayMatch(prop, dt); break;
            case RandomPropMatchDelay prop: handleRandomMatchPropDelayMatch(prop, dt); break;
            default: throw new InvalidOperationException($"{delay.DelayMatchType} is not a blast of the match control.");
        }
    }

    /// <summary>Prevents a cell from being refilled. Each blast must unlock the cells that it has locked.</summary>
    void lockFill(int column, int row) => level.increaseStateAtColumnRow(column, row, ChessBoardState_ForbidFill, 1);

    /// <summary>
    /// Takes back one lock. Locks are added and removed in steps of 1, so calls must pair up where
    /// blasts overlap.
    /// </summary>
    void unlockFill(int column, int row) => level.decreaseStateAtColumnRow(column, row, ChessBoardState_ForbidFill, 1);

    /// <summary>
    /// A cell listed twice is unlocked twice, so the list must match the locks that were made.
    /// </summary>
    void unlockFill(List<CoordinateInt> cells)
    {
        foreach (CoordinateInt cell in cells) unlockFill(cell.column, cell.row);
    }

    void highlight(int column, int row, MatchTypeEnum matchType)
    {
        // The message comes from the object cache, so each field is set here to replace values
        // from an earlier use.
        MsgMatchPosHighLight msg = ObjectCache.INS()._MsgMatchPosHighLight;
        msg.column = column;
        msg.row = row;
        msg.matchType = matchType;
        post(msg);
    }

    void hitFence(MatchInfoDef matchInfo, int column, int row, CoordinateInt side) =>
        Director._itemFenceControler.tryMatchItemFence(matchInfo, column, row, side);

    void hitFourFences(MatchInfoDef matchInfo, int column, int row) =>
        Director._itemFenceControler.tryMatchItemFence(matchInfo, column, row, FourCoorDirectionList);

    /// <summary>
    /// Reads the cell directly, so the position must be on the board.
    /// </summary>
    public bool isJamAt(int column, int row) => level._items[column, row].isHaveFixedItem(Ele_Jam);

    /// <summary>Spreads jam to every listed cell that can take it, and reports the new jam in one message.</summary>
    public void tryCreateJamWithPos(List<CoordinateInt> posList)
    {
        // Stays null until the first jam is made, so no message is posted when nothing changed.
        List<ItemJam>? created = null;
        foreach (CoordinateInt pos in posList)
        {
            // The range check comes first, because the jam test below indexes the board.
            if (!isInPlay(pos.column, pos.row) || !level.isExistTileMatchZone(pos.column, pos.row)) continue;
            // Skipping cells that have jam also covers repeated positions: the second finds the
            // jam made by the first.
            if (isJamAt(pos.column, pos.row) || level._items[pos.column, pos.row].isHaveBreakJamSpread()) continue;

            if (level.createElementAtColumnRow(pos.column, pos.row, Ele_Jam, 1) is not ItemJam jam) continue;
            (created ??= []).Add(jam);
            // Counts one step towards the jam goal for each cell newly covered, and none for
            // skipped cells.
            Director._missionControl.completeFixedTypeMission(Mission_Jam, pos.column, pos.row);
        }

        if (created != null) post(new MsgCreateJam(created));
    }
}
