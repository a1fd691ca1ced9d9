/*
 * Places bears in cells under the ice before the board is set up, and takes each one off again
 * when its ice is gone. Placing has two phases: choosePlaces draws positions for the requests in
 * randomAddBearConfList and notes them in recordConfirmBearList, and elements are created only
 * after a draw has been accepted. During play, checkBearBottomIceCollect hands uncovered bears to
 * the match controller and starts a wait, which update counts down and which keeps handleComplete
 * false until it is over.
 */
namespace MatchThree;

/// <summary>Hides bears under the ice as defined by the level, and frees each one when there is no ice left above it.</summary>
public sealed class BearBottomIceControl(MatchDataPool pool) : ObstacleControl(pool)
{
    const int Upright = 0;
    const int Turned = 1;
    const int EitherWay = 2;

    /// <summary>The number of attempts to find places for all bears. The last one accepts that some don't fit.</summary>
    const int MaxTries = 200;

    /// <summary>
    /// Seconds left of the wait after bears were freed. Freeing more bears restarts it instead of
    /// adding to it.
    /// </summary>
    float collectBearWaitTime;
    readonly List<RandomAddBearConfig> randomAddBearConfList = [];
    /// <summary>
    /// Cells held by bears that exist before the draw. Each try starts from these, and its working
    /// copy also takes in the cells of the bears drawn so far.
    /// </summary>
    readonly List<CoordinateInt> hadExistBearPosList = [];
    readonly List<CoordinateInt> hadExistBearPos_CopyList = [];
    readonly List<CoordinateInt> couldRandomBearPos_CopyList = [];
    readonly List<RecordRandomAddBear> recordConfirmBearList = [];

    public override void readyBeforeInitChessBoard() => randomCreateBear();

    /// <summary>Frees the bears that are no longer covered by ice. Returns whether there were any.</summary>
    public bool checkBearBottomIceCollect()
    {
        bool freed = false;
        List<BlockBase> bears = elements(Ele_BearBottomIce);
        // The index only advances past bears that stay, because RemoveAt moves the next bear to
        // the current index.
        for (int i = 0; i < bears.Count;)
        {
            var bear = (ItemBearBottomIce)bears[i];
            if (isUnderIce(bear))
            {
                i++;
                continue;
            }

            MatchControl matchControl = GameDirector.getInstance()._matchControler;
            matchControl.itemIntoMatchStart(bear, new MatchInfoDef(MatchType_None));
            bears.RemoveAt(i);
            itemsAt(bear).removeItem(bear);
            // A bear can hold several cells, so each of them is registered with the match
            // controller, not just the bear's own position.
            foreach (CoordinateInt cell in bear.getHoldPositionList()) matchControl.increaseWaitBearBottomIceMatchPos(cell);
            freed = true;
        }

        if (freed) collectBearWaitTime = Cof_MatchTime_ItemBearBottomIce;
        return freed;
    }

    public override void update(float dt)
    {
        // The countdown comes before the check, so a wait that starts in this frame isn't
        // shortened by this frame's dt.
        if (collectBearWaitTime > 0.0001f) collectBearWaitTime -= dt;
        if (Cof_IceBearCollectImmediately) checkBearBottomIceCollect();
    }

    public override bool handleComplete() => collectBearWaitTime <= 0.0001f;

    bool isUnderIce(ItemBearBottomIce bear)
    {
        foreach (CoordinateInt cell in bear.getHoldPositionList())
        {
            // One iced cell is enough to keep the bear. Cells outside the board are skipped before
            // their items are read, and count as uncovered.
            if (level.isValidColumnRow(cell.column, cell.row) && itemsAt(cell).isHaveFixedItem(Ele_Ice)) return true;
        }

        return false;
    }

    /// <summary>
    /// Handles two sources in turn: first the level's own bear list at the current focus, then the
    /// random elements of each focus point.
    /// </summary>
    void randomCreateBear()
    {
        for (int i = 0; i < level.randomBearDataList.Count; i++)
        {
            (int count, int rotate) = level.randomBearDataList[i];
            // The size is the position in the list plus one: a third entry with count 2 asks for
            // two bears of size 3.
            randomAddBearConfList.Add(new RandomAddBearConfig(i + 1, count, rotate));
        }

        randomCreateBearWithConfig();

        bool focusMoved = false;
        for (int focus = 0; focus < level.multiCBRandomElementConfigList.Count; focus++)
        {
            foreach (MultiCBRandomEle element in level.multiCBRandomElementConfigList[focus])
            {
                if (element.type == Ele_BearBottomIce) randomAddBearConfList.Add(new RandomAddBearConfig(element.level, element.count, EitherWay));
            }

            // The previous call has emptied the list, so it holds only this focus point's requests
            // here. A focus point without bears is never moved to.
            if (randomAddBearConfList.Count == 0) continue;
            level.changeFocusPoint(focus);
            randomCreateBearWithConfig();
            focusMoved = true;
        }

        if (focusMoved) level.changeFocusPoint(0);
    }

    /// <summary>Finds places for all requested bears, starting with the largest, before creating any.</summary>
    void randomCreateBearWithConfig()
    {
        if (randomAddBearConfList.Count == 0) return;

        hadExistBearPosList.Clear();
        foreach (ItemBearBottomIce bear in elements(Ele_BearBottomIce))
        {
            hadExistBearPosList.AddRange(bear.getHoldPositionList().FindAll(cell => level.isMatchZoneColumnRow(cell.column, cell.row, true)));
        }

        // A small bear drawn first could take a cell from the only area that is big enough for a
        // large one.
        randomAddBearConfList.Sort(static (a, b) => b.level.CompareTo(a.level));
        // All the work happens in the condition. Tries 1 to 199 must place every bear, while try
        // 200 takes what fits and so returns true, which ends the loop.
        for (int tries = 1; !choosePlaces(takeWhatFits: tries == MaxTries); tries++)
        {
        }

        foreach (RecordRandomAddBear bear in recordConfirmBearList)
        {
            // The record holds only Upright (0) or Turned (1), as tryPlace has settled any open
            // direction; they are passed on as 1 and 2.
            level.createElementAtColumnRow(bear.column, bear.row, Ele_BearBottomIce, bear.level, bear.rotate == Turned ? 2 : 1);
        }

        randomAddBearConfList.Clear();
    }

    /// <summary>Draws a place for every bear. Returns false if there was no room left for one of them.</summary>
    bool choosePlaces(bool takeWhatFits)
    {
        // Drops what a failed try has left behind, so that no bear from it gets created.
        recordConfirmBearList.Clear();
        hadExistBearPos_CopyList.Clear();
        hadExistBearPos_CopyList.AddRange(hadExistBearPosList);

        foreach (RandomAddBearConfig request in randomAddBearConfList)
        {
            // Refilled for each request, since an anchor that was ruled out for a large bear may
            // still suit a smaller one.
            couldRandomBearPos_CopyList.Clear();
            couldRandomBearPos_CopyList.AddRange(level.couldRandomBearPosList.FindAll(cell => level.isMatchZoneColumnRow(cell.column, cell.row, false)));

            // Each round either places a bear or drops an anchor from the candidates, so the loop
            // ends even if nothing fits.
            for (int left = request.count; left > 0;)
            {
                level.removeSameCoordinate(couldRandomBearPos_CopyList, hadExistBearPos_CopyList);
                if (couldRandomBearPos_CopyList.Count == 0)
                {
                    if (!takeWhatFits) return false;
                    MatchLog.warn($"No room under the ice for {left} of {request.count} bears of size {request.level}: "
                        + "give the level more ice or more cells for bears");
                    // Gives up on this request only; the later ones, which are no larger, still
                    // get their chance.
                    break;
                }

                CoordinateInt anchor = couldRandomBearPos_CopyList[MatchDataPool.RandomInt(0, couldRandomBearPos_CopyList.Count - 1)];
                if (tryPlace(anchor, request)) left--;
                else couldRandomBearPos_CopyList.Remove(anchor);
            }
        }

        return true;
    }

    bool tryPlace(CoordinateInt anchor, RandomAddBearConfig request)
    {
        if (request.rotate is Upright or Turned) return checkCouldAddNewBear(anchor, request.level, request.rotate);
        int rotate = MatchDataPool.RandomInt(Upright, Turned);
        // Turned - rotate is the other direction: 1 - 0 = 1 and 1 - 1 = 0. It is tried only if the
        // first one failed, as a success has already recorded the bear.
        return checkCouldAddNewBear(anchor, request.level, rotate) || checkCouldAddNewBear(anchor, request.level, Turned - rotate);
    }

    /// <summary>
    /// On success this also reserves the cells and records the bear; on failure it leaves both
    /// lists as they were.
    /// </summary>
    bool checkCouldAddNewBear(CoordinateInt anchor, int size, int rotate)
    {
        List<CoordinateInt> cells = [];
        level.getBearBottomIceHoldPosList(anchor, size, rotate == Turned, cells);
        foreach (CoordinateInt cell in cells)
        {
            if (!level.isMatchZoneColumnRow(cell.column, cell.row, false)) return false;
            if (!itemsAt(cell).isHaveFixedItem(Ele_Ice) || hadExistBearPos_CopyList.Contains(cell)) return false;
        }

        hadExistBearPos_CopyList.AddRange(cells);
        recordConfirmBearList.Add(new RecordRandomAddBear(anchor.column, anchor.row, size, rotate));
        return true;
    }
}
