namespace MatchThree;

/// <summary>Shows how pieces flow, as a wave along the move lines. Only for boards where they don't simply fall down.</summary>
public sealed class MoveLineTipsControl(MatchDataPool level)
{
    /// <summary>Whether the wave has passed each cell, indexed by cell key.</summary>
    bool[] recordTipsHandleWithTile = [];
    int maxTileCountInMoveLine;
    int moveLineTipsTimes;
    float moveLineTipsGapTimeSum;
    bool isRunning;
    bool? needTips;

    public bool getNeedMoveLineTips() => needTips ??= isAnyFlowTurned();

    /// <summary>Starts the wave. Returns false if the board doesn't need it, or if it is already running.</summary>
    public bool startMoveLineTips()
    {
        if (isRunning || !getNeedMoveLineTips()) return false;

        isRunning = true;
        moveLineTipsTimes = 0;
        // Light up the first cells in the next frame.
        moveLineTipsGapTimeSum = Cof_MoveLineTipsGapTime;
        recordTipsHandleWithTile = new bool[MatchDataPool.TotalNumColumns * MatchDataPool.TotalNumRows];
        maxTileCountInMoveLine = level.totalMoveLineList.Select(line => line.Count).DefaultIfEmpty().Max();
        return true;
    }

    public void update(float dt)
    {
        if (!isRunning) return;
        moveLineTipsGapTimeSum += dt;
        if (moveLineTipsGapTimeSum < Cof_MoveLineTipsGapTime) return;

        moveLineTipsGapTimeSum -= Cof_MoveLineTipsGapTime;
        foreach (List<CoordinateInt> line in level.totalMoveLineList)
        {
            if (line.Count > moveLineTipsTimes) showCell(line, line[line.Count - 1 - moveLineTipsTimes]);
        }

        if (++moveLineTipsTimes >= maxTileCountInMoveLine) isRunning = false;
    }

    /// <summary>Lights up a cell. Where lines meet, this is left to the longest one.</summary>
    void showCell(List<CoordinateInt> line, CoordinateInt pos)
    {
        int key = level.getEncodeColumnRow(pos.column, pos.row);
        if (recordTipsHandleWithTile[key] || level._tiles[pos.column, pos.row] is not { } tile) return;
        foreach (int index in tile.getBelongLineIndexList())
        {
            if (index < level.totalMoveLineList.Count && level.totalMoveLineList[index].Count > line.Count) return;
        }

        recordTipsHandleWithTile[key] = true;
        Pieces? pieces = level._chessBoard[pos.column, pos.row];
        bool isShown = pieces?.isMatchStateNone() == true && !level._items[pos.column, pos.row].isHaveTopOrderItem();

        MsgMoveLineTipsInfo msg = ObjectCache.INS()._MsgMoveLineTipsInfo;
        msg.matchTile = tile;
        msg.pieces = isShown ? pieces : null;
        MsgDispatch.getInstance().postMsg(Msg_MoveLineTipsInfo, msg);
    }

    bool isAnyFlowTurned()
    {
        foreach (MatchTile? tile in level._tiles)
        {
            if (tile != null && tile.TileDirection != CoorDirection_Bottom) return true;
        }

        return false;
    }
}
