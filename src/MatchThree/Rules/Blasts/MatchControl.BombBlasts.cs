/*
 * Runs blasts that hit a set of cells around an origin and hold refilling off those cells until
 * the blast is over. A blast object carries its cells, its countdown and its progress; the
 * handlers are given the elapsed time and pass it to runAreaBlast, which strikes first and unlocks
 * in a later step. strikeArea locks the cells it hits, and the last step unlocks the whole
 * bombMatchList, so the two must cover the same cells. Origin cells have a separate lock, which
 * the bomb handlers release once MatchComplete is set.
 */
namespace MatchThree;

/// <summary>Blasts that hit the cells around a bomb, two bombs or the bomb prop.</summary>
public sealed partial class MatchControl
{
    /// <summary>Starts the blast of a bomb.</summary>
    public BombMatchDelay effectBombPiecesMatch(int beginColumn, int beginRow)
    {
        BombMatchDelay bomb = new(beginColumn, beginRow, Cof_BombMatchWaitTime_1);
        increaseDelayMatch(bomb);
        // Held apart from the locks of the struck cells, until handleBombDelayMatch sees the blast
        // complete.
        lockFill(beginColumn, beginRow);
        fillBombCells(bomb, Cof_Match_Bomb_Range, CoordinateInt.None);
        if (Cof_BombMatchHandleType != 1) fillRings(bomb);

        MatchItem items = level._items[beginColumn, beginRow];
        // Jam under the bomb is carried to the whole blast, unless the piece or an item in this
        // cell stops jam from spreading.
        bool isJamStopped = level._chessBoard[beginColumn, beginRow]?.isBreakJamSpread() == true || items.isHaveBreakJamSpread();
        if (isJamAt(beginColumn, beginRow) && !isJamStopped) bomb.matchInfo.attackJam = true;

        post(new MsgBombMatch(beginColumn, beginRow, bomb.bombMatchList));
        return bomb;
    }

    void handleBombDelayMatch(BombMatchDelay bomb, float dt)
    {
        runAreaBlast(bomb, dt, Cof_BombMatchHandleType, Cof_BombMatchGapTime, Cof_BombMatchWaitTime_2);
        if (bomb.MatchComplete) unlockFill(bomb.OriginalColumn, bomb.OriginalRow);
    }

    void handleBombWithBombDelayMatch(BombWithBombMatchDelay bombs, float dt)
    {
        runAreaBlast(bombs, dt, Cof_BombWithBombHandleType, Cof_BombWithBombGapTime, Cof_BombWithBombWaitTime_2);
        if (!bombs.MatchComplete) return;
        unlockFill(bombs.OriginalColumn, bombs.OriginalRow);
        unlockFill(bombs.otherPos.column, bombs.otherPos.row);
    }

    void handleBombPropDelayMatch(BombPropMatchDelay prop, float dt) =>
        runAreaBlast(prop, dt, Cof_BombPropMatchHandleType, Cof_BombPropMatchGapTime, Cof_BombPropMatchWaitTime_2);

    /// <summary>Hits the cells, either all at once (handle type 1) or one ring per step, and unlocks them after a delay.</summary>
    void runAreaBlast(AreaMatchDelay blast, float dt, int handleType, float gapTime, float waitBeforeUnlock)
    {
        if (!blast.countDown(dt)) return;

        // Tag 1 means that all strikes are done and the wait before unlocking has just run out.
        if (blast.MatchProcessTag == 1)
        {
            unlockFill(blast.bombMatchList);
            blast.MatchComplete = true;
            return;
        }

        if (handleType == 1)
        {
            strikeArea(blast, blast.bombMatchList, isHighlighted: true);
        }
        else if (blast.MatchTimes < blast.Rings.Count)
        {
            // With two rings, the first call strikes Rings[0] and waits for gapTime; the second
            // strikes Rings[1] and goes on to the final wait.
            strikeArea(blast, blast.Rings[blast.MatchTimes++], isHighlighted: false);
            if (blast.MatchTimes < blast.Rings.Count)
            {
                blast.DelayTime = gapTime;
                return;
            }
        }

        // A blast without cells or rings gets here too, so it still completes.
        blast.MatchProcessTag = 1;
        blast.DelayTime = waitBeforeUnlock;
    }

    void strikeArea(AreaMatchDelay blast, List<CoordinateInt> cells, bool isHighlighted)
    {
        foreach (CoordinateInt cell in cells)
        {
            if (isHighlighted) highlight(cell.column, cell.row, blast.matchInfo.matchType);
            lockFill(cell.column, cell.row);
            fixedPosHappenEffectMatch(blast.matchInfo, cell.column, cell.row, true);
            hitFourFences(blast.matchInfo, cell.column, cell.row);
        }

        if (blast is BombPropMatchDelay) post(new MsgBombPropMatch(cells));
    }

    /// <summary>Adds the cells given by a flat list of column and row offsets, except for <paramref name="leaveOut"/>.</summary>
    void fillBombCells(AreaMatchDelay blast, List<int> range, CoordinateInt leaveOut)
    {
        for (int i = 0; i + 1 < range.Count; i += 2)
        {
            // At origin (4, 5), the offsets -1, 0, 1, 0 give the cells (3, 5) and (5, 5). A last
            // value without a partner is ignored.
            CoordinateInt cell = new(blast.OriginalColumn + range[i], blast.OriginalRow + range[i + 1]);
            if (cell != leaveOut && isBlastCell(cell)) blast.bombMatchList.Add(cell);
        }
    }

    /// <summary>Groups the cells of a blast by their distance from its origin.</summary>
    static void fillRings(AreaMatchDelay blast)
    {
        // Sorted by distance, so that the rings run from the inside out. Distances without cells
        // leave no empty ring, so an index in Rings isn't itself a distance.
        SortedDictionary<int, List<CoordinateInt>> rings = [];
        foreach (CoordinateInt cell in blast.bombMatchList)
        {
            // The larger offset counts, which makes the rings square: an offset of (2, -1) belongs
            // to distance 2.
            int distance = Math.Max(Math.Abs(cell.column - blast.OriginalColumn), Math.Abs(cell.row - blast.OriginalRow));
            if (!rings.TryGetValue(distance, out List<CoordinateInt>? ring)) rings[distance] = ring = [];
            ring.Add(cell);
        }

        blast.Rings.AddRange(rings.Values);
    }

    bool isBlastCell(CoordinateInt cell) =>
        isInPlay(cell.column, cell.row) && level.isExistTileMatchZone(cell.column, cell.row);
}
