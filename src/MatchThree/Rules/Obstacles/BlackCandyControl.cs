/*
 * Starts the match of black candies that have reached level 0 and carries it on to their
 * neighbours. The candies to break are gathered in handleBlackCandyList, and breakCandies then
 * marks them, posts one message and empties the list. In WholeGroup mode a recursive search
 * gathers the whole group at once. Otherwise blackCandyRelatedMatchList holds a delay for each
 * broken cell, and checkRelatedMatch breaks the next ring when it runs out.
 */
namespace MatchThree;

/// <summary>Breaks a black candy at level 0 together with all candies connected to it: either all at once, or spreading ring by ring.</summary>
public sealed class BlackCandyControl(MatchDataPool pool) : ObstacleControl(pool)
{
    /// <summary>The match mode in which the whole group breaks at once.</summary>
    const int WholeGroup = 1;

    /// <summary>Cells whose neighbours break next, with the seconds until then.</summary>
    readonly List<(int key, float time)> blackCandyRelatedMatchList = [];
    /// <summary>
    /// Cells broken during the current pass. They join the delay list only after the loop, so their
    /// delay isn't shortened by the dt of the same frame.
    /// </summary>
    readonly List<int> tempRecordPosList = [];
    readonly List<ItemBlackCandy> handleBlackCandyList = [];

    public override void update(float dt)
    {
        // Runs before new candies are looked for, so a delay added below starts counting in the
        // next frame.
        if (Cof_BlackCandyMatchMode != WholeGroup) checkRelatedMatch(dt);

        List<BlockBase> candies = elements(Ele_BlackCandy);
        for (int i = 0; i < candies.Count; i++)
        {
            var candy = (ItemBlackCandy)candies[i];
            if (candy.ItemLevel > 0 || !candy.isMatchStateNone()) continue;

            handleBlackCandyList.Add(candy);
            if (Cof_BlackCandyMatchMode == WholeGroup) findAssociatedBlackCandy(candy);
            else blackCandyRelatedMatchList.Add((level.getEncodeColumnRow(candy.Column, candy.Row), Cof_MatchTime_ItemBlackCandyGap));
            // Marks the candies at once, so the rest of this loop skips those that broke along
            // with this one.
            breakCandies();
        }

        // Broken candies leave the list only after the loop, which keeps its indexes valid.
        candies.RemoveAll(static candy => !candy.isMatchStateNone());
    }

    public override bool handleComplete() => blackCandyRelatedMatchList.Count == 0;

    /// <summary>Breaks the neighbours of each cell whose delay is over.</summary>
    void checkRelatedMatch(float dt)
    {
        for (int i = 0; i < blackCandyRelatedMatchList.Count;)
        {
            (int key, float time) = blackCandyRelatedMatchList[i];
            if (time > 0)
            {
                // The entry is a value copy, so the new time must be written back. With a delay of
                // 0.1 and a dt of 0.06 it goes to 0.04, then -0.02, and the neighbours break in
                // the third frame.
                blackCandyRelatedMatchList[i++] = (key, time - dt);
                continue;
            }

            blackCandyRelatedMatchList.RemoveAt(i);
            findRelatedMatchEnableWithRoundFour(level.getDecodeColumnRow(key));
            // Done for each cell rather than after the loop: a candy next to two expired cells is
            // already matching when the second is searched, so it isn't added twice.
            breakCandies();
        }

        foreach (int key in tempRecordPosList) blackCandyRelatedMatchList.Add((key, Cof_MatchTime_ItemBlackCandyGap));
        tempRecordPosList.Clear();
    }

    /// <summary>
    /// The level of a neighbour isn't checked, so candies above level 0 break too.
    /// </summary>
    void findRelatedMatchEnableWithRoundFour(CoordinateInt center)
    {
        foreach (CoordinateInt direction in FourCoorDirectionList)
        {
            CoordinateInt cell = center + direction;
            if (!level.isMatchZoneColumnRow(cell.column, cell.row, true)) continue;
            if (itemsAt(cell).getFixedTypeItem(Ele_BlackCandy) is not ItemBlackCandy candy || !candy.isMatchStateNone()) continue;
            handleBlackCandyList.Add(candy);
            tempRecordPosList.Add(level.getEncodeColumnRow(cell.column, cell.row));
        }
    }

    /// <summary>
    /// Depth-first search in which handleBlackCandyList also serves as the record of visited
    /// candies. The starting candy must be in it already, or it would be found again through its
    /// neighbours.
    /// </summary>
    void findAssociatedBlackCandy(ItemBlackCandy candy)
    {
        foreach (CoordinateInt direction in FourCoorDirectionList)
        {
            CoordinateInt cell = new CoordinateInt(candy.Column, candy.Row) + direction;
            if (!level.isValidColumnRow(cell.column, cell.row)) continue;
            if (itemsAt(cell).getFixedTypeItem(Ele_BlackCandy) is not ItemBlackCandy next || handleBlackCandyList.Contains(next)) continue;
            handleBlackCandyList.Add(next);
            findAssociatedBlackCandy(next);
        }
    }

    void breakCandies()
    {
        if (handleBlackCandyList.Count == 0) return;
        foreach (ItemBlackCandy candy in handleBlackCandyList)
        {
            candy.MatchState = MatchState_Matching;
            candy.MatchProcessTime = candy.itemMatchProcessTime();
        }

        post(new MsgBlackCandyMatch(handleBlackCandyList));
        handleBlackCandyList.Clear();
    }
}
