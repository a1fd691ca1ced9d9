/*
 * Turns full drills into strikes that travel across the board. The base class counts the collected
 * pieces and calls becomeFull, which queues the drill in waitStrikeDrillList. When that delay
 * ends, drillStartStrike removes the drill and leaves a DrillMatchDelay behind, which
 * handleDrillMatchDelay then advances through bore and finally finish. The turn stays open until
 * both lists are empty.
 */
namespace MatchThree;

/// <summary>Counts the pieces collected by drills. A full drill waits a moment, then moves through the board one cell at a time.</summary>
public sealed class DrillControl : CollectorControl
{
    const float StartTime = 0.01f;

    readonly DelayedItems<ItemDrill> waitStrikeDrillList;
    readonly List<DrillMatchDelay> drillMatchDelayList = [];

    public DrillControl(MatchDataPool level) : base(level, Ele_Drill) => waitStrikeDrillList = new(drillStartStrike);

    /// <summary>
    /// The base class gives a piece to the first drill in this list that needs it, so CollectSort
    /// decides which drill fills up first.
    /// </summary>
    public override void initData() =>
        elements(Ele_Drill).Sort(static (a, b) => ((ItemDrill)a).CollectSort.CompareTo(((ItemDrill)b).CollectSort));

    public override void update(float dt) => waitStrikeDrillList.update(dt);

    public override void deleteData() => drillMatchDelayList.Clear();

    /// <summary>Advances the moving drills. The match control calls this after its own blasts.</summary>
    public void handleDrillMatchDelay(float dt)
    {
        for (int i = 0; i < drillMatchDelayList.Count; i++)
        {
            DrillMatchDelay strike = drillMatchDelayList[i];
            strike.DelayTime -= dt;
            if (strike.DelayTime > 0) continue;

            if (strike.MatchProcessTag == 0) bore(strike);
            else finish(strike);
            // Stepping back after the removal keeps the next strike from being skipped in this
            // call.
            if (strike.MatchComplete) drillMatchDelayList.RemoveAt(i--);
        }
    }

    public override bool handleComplete() => waitStrikeDrillList.IsEmpty && drillMatchDelayList.Count == 0;

    protected override void becomeFull(BlockBase item) => waitStrikeDrillList.add((ItemDrill)item, Cof_Time_DrillWaitStrike);

    void drillStartStrike(ItemDrill drill)
    {
        // Copies the position and direction, so the strike no longer depends on the drill, which
        // is matched right below.
        drillMatchDelayList.Add(new DrillMatchDelay(drill.Column, drill.Row, drill.Direction, StartTime));
        level.removeElementRecord(drill);
        drill.allIntoMatching();
    }

    void bore(DrillMatchDelay strike)
    {
        CoordinateInt anchor = new(strike.OriginalColumn, strike.OriginalRow);
        // The first step also hits the drill's own cell and the one ahead. These two are not
        // locked against filling.
        if (strike.MatchTimes == 0)
        {
            fixedPosHappenDrillStrike(strike.matchInfo, anchor);
            fixedPosHappenDrillStrike(strike.matchInfo, anchor + strike.MoveDirection);
        }

        // From column 3 moving by +1, the first step hits columns 3, 4 and 5 (distance 2). The
        // next one hits column 6 (distance 3).
        int distance = strike.MatchTimes + 2;
        CoordinateInt target = new(
            anchor.column + strike.MoveDirection.column * distance,
            anchor.row + strike.MoveDirection.row * distance);

        // Without a direction, the drill would never reach the edge.
        if (target == anchor || !level.isMatchZoneColumnRow(target.column, target.row, true))
        {
            // DelayTime has already run out and isn't renewed here, so the next call of
            // handleDrillMatchDelay goes straight to finish.
            strike.MatchProcessTag = 1;
            return;
        }

        // The lock is a count. Each cell raised here must also go into lockDropList, because
        // finish lowers exactly the cells in that list, or the cell would stay closed to new
        // pieces.
        level.increaseStateAtColumnRow(target.column, target.row, ChessBoardState_ForbidFill, 1);
        strike.lockDropList.Add(target);
        fixedPosHappenDrillStrike(strike.matchInfo, target);
        // The reversed direction names the side of the target cell through which the drill came
        // in.
        GameDirector.getInstance()._itemFenceControler.tryMatchItemFence(strike.matchInfo, target.column, target.row, -strike.MoveDirection);
        strike.MatchTimes++;
        strike.DelayTime = Cof_Time_DrillStrikeInterval;
    }

    void finish(DrillMatchDelay strike)
    {
        foreach (CoordinateInt cell in strike.lockDropList) level.decreaseStateAtColumnRow(cell.column, cell.row, ChessBoardState_ForbidFill, 1);
        strike.MatchComplete = true;
    }

    /// <summary>Hits everything in the cell: the cover, the obstacle, the item below, and the piece.</summary>
    void fixedPosHappenDrillStrike(MatchInfoDef matchInfo, CoordinateInt cell)
    {
        // Skips only this cell. The drill itself moves on, since bore stops just at the edge of
        // the match zone.
        if (!isInPlay(cell)) return;
        MatchControl matchControl = GameDirector.getInstance()._matchControler;
        matchControl.setCBMatchTag(cell.column, cell.row, CBMatchTag_HadEffectMatch);

        MatchItem items = itemsAt(cell);
        strikeItem(items.getTopOrderItem());
        strikeItem(items.getPiecesOrderItem());
        strikeItem(items.getBottomOrderItem());
        if (level._chessBoard[cell.column, cell.row] is { } pieces && pieces.couldMatchByEffect()) matchControl.tryMakePiecesMatch(pieces, matchInfo);

        void strikeItem(ItemBase? item)
        {
            if (item?.itemNeedEffectMatch() == true) matchControl.itemIntoMatchStart(item, matchInfo);
        }
    }
}
