namespace MatchThree;

/// <summary>Lets a wave run along the flow of boards on which pieces don't simply fall down.</summary>
public sealed class MoveLineTipsControl(MatchDataPool level)
{
    /// <summary>By cell key: the wave has passed the cell.</summary>
    bool[] recordTipsHandleWithTile = [];
    int maxTileCountInMoveLine;
    int moveLineTipsTimes;
    float moveLineTipsGapTimeSum;
    bool isRunning;
    bool? needTips;

    public bool getNeedMoveLineTips() => needTips ??= isAnyFlowTurned();

    /// <summary>False when the board needs no such hint, or one is running.</summary>
    public bool startMoveLineTips()
    {
        if (isRunning || !getNeedMoveLineTips()) return false;

        isRunning = true;
        moveLineTipsTimes = 0;
        // The first cells light up with the next frame.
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

    /// <summary>Where lines meet, a cell lights up with the longest.</summary>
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
