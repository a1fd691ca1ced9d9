/*
 * Puts bears into honey cells before the board is set up, and collects each one once the honey on
 * top of it is at level 0. Bears come from the random elements of each focus point and then from
 * the mission target, which fills up what is missing. In play, update collects free bears every
 * frame, and strikeHoneyAutoMatch can start the match of all remaining honey in the zone.
 * handleComplete holds the turn until that delay has passed and no free bear is waiting.
 */
namespace MatchThree;

/// <summary>Puts bears under the honey as defined by the level, and frees each one when the honey above it breaks.</summary>
public sealed class BearInHoneyControl(MatchDataPool pool) : ObstacleControl(pool)
{
    float honeyAutoMatchWaitTime;
    /// <summary>
    /// Filled first and worked through afterwards, so that no match starts while the honey elements
    /// are being enumerated. Empty between calls.
    /// </summary>
    readonly List<ItemHoney> recordAutoMatchHoneyList = [];

    public override void readyBeforeInitChessBoard() => randomCreateHoneyBear();

    /// <summary>Breaks the remaining honey when the goals of the zone or the level have been reached. Returns whether there was any.</summary>
    public bool strikeHoneyAutoMatch()
    {
        if (!Cof_HoneyBearClearWhenComplete) return false;

        foreach (ItemHoney honey in elements(Ele_Honey))
        {
            // Honey that a level starts with at level 0 can't be hit, and trying it would keep the turn from ending.
            if (honey.ItemLevel <= 0 || !honey.isMatchStateNone()) continue;
            if (level.isMatchZoneColumnRow(honey.Column, honey.Row, true)) recordAutoMatchHoneyList.Add(honey);
        }

        if (recordAutoMatchHoneyList.Count == 0) return false;
        MatchControl matchControl = GameDirector.getInstance()._matchControler;
        foreach (ItemHoney honey in recordAutoMatchHoneyList)
        {
            matchControl.itemIntoMatchStart(honey, new MatchInfoDef(MatchType_None, MatchWay_Auto));
        }

        recordAutoMatchHoneyList.Clear();
        // Keeps handleComplete false for a while, so the turn can't end right after the honey was
        // struck.
        honeyAutoMatchWaitTime = Cof_Time_HoneyAutoMatchDelay;
        return true;
    }

    public override void update(float dt)
    {
        if (honeyAutoMatchWaitTime > 0.0001f) honeyAutoMatchWaitTime -= dt;
        checkBearCollect();
    }

    public override bool handleComplete()
    {
        if (honeyAutoMatchWaitTime > 0.0001f) return false;
        foreach (BlockBase bear in elements(Ele_BearInHoney))
        {
            // A free bear is still waiting for the next update to collect it.
            if (isFree(bear)) return false;
        }

        return true;
    }

    void checkBearCollect()
    {
        List<BlockBase> bears = elements(Ele_BearInHoney);
        for (int i = 0; i < bears.Count;)
        {
            var bear = (ItemBearInHoney)bears[i];
            if (!isFree(bear))
            {
                i++;
                continue;
            }

            collect(bear);
            bears.RemoveAt(i);
        }
    }

    /// <summary>
    /// The honey must still be the top item, at level 0. With no item on top, or one of another
    /// kind, the bear doesn't count as free.
    /// </summary>
    bool isFree(BlockBase bear) => itemsAt(bear).getTopOrderItem() is ItemHoney { ItemLevel: 0 };

    void randomCreateHoneyBear()
    {
        bool focusMoved = false;
        for (int focus = 0; focus < level.multiCBRandomElementConfigList.Count; focus++)
        {
            int count = 0;
            foreach (MultiCBRandomEle element in level.multiCBRandomElementConfigList[focus])
            {
                // Several entries for one focus point add up: counts 2 and 3 give 5 bears.
                if (element.type == Ele_BearInHoney) count += element.count;
            }

            if (count == 0) continue;
            level.changeFocusPoint(focus);
            randomCreateHoneyBearWithCount(count);
            focusMoved = true;
        }

        if (focusMoved) level.changeFocusPoint(0);

        if (level.missionTargetList.TryGetValue(Mission_BearInHoney, out int target))
        {
            // Fills up to the target: with a target of 10 and 7 bears present, 3 are added. If
            // there are enough already, the count is zero or negative and nothing happens.
            randomCreateHoneyBearWithCount(target - level.getElementCount(Ele_BearInHoney));
        }
    }

    void randomCreateHoneyBearWithCount(int count)
    {
        for (int left = count; left > 0; left--)
        {
            // Room is checked anew for each bear, so the choice takes account of the bears created
            // before it.
            if (!tryPickAtRandom(elements(Ele_Honey), hasRoomForBear, out BlockBase honey))
            {
                MatchLog.warn($"No honey left for {left} of {count} bears: give the level more honey or a lower goal");
                // Bears placed so far stay on the board.
                return;
            }

            level.createElementAtColumnRow(honey.Column, honey.Row, Ele_BearInHoney, 1);
        }
    }

    /// <summary>
    /// The zone is tested first. The cell must also be free of items of the pieces order, and not
    /// be in the level's lists of empty cells or preset pieces.
    /// </summary>
    bool hasRoomForBear(BlockBase honey)
    {
        CoordinateInt cell = new(honey.Column, honey.Row);
        return level.isMatchZoneColumnRow(cell.column, cell.row, false)
            && !itemsAt(cell).isHavePiecesOrderItem()
            && !level.recordEmptyList.Contains(cell)
            && !level.recordWellSetPiecesPosList.Contains(cell);
    }
}
