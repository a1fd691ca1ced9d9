namespace MatchThree;

// The flow of the board. Every cell has a direction in which pieces leave it; if that leads nowhere, a portal can take them on. Move lines
// trace the flow backwards from each cell where it ends: the first cell of a line is that end, and the last one is fed by no other cell.
public sealed partial class MatchDataPool
{
    /// <summary>More lines than any playable board has. Without a limit, their number would double at every fork.</summary>
    const int MaxMoveLines = 4096;

    public readonly List<CoordinateInt> totalFinalPosList = [];
    public readonly List<List<CoordinateInt>> totalMoveLineList = [];

    /// <summary>Finds all ends and lines of the flow. This is done once per level, when its board is built.</summary>
    public void setTotalMoveLine()
    {
        totalFinalPosList.Clear();
        totalMoveLineList.Clear();
        clearStartEndTagInMatchTile();
        setTansmitTagOnTile();
        findFinalPosList(totalFinalPosList);

        foreach (CoordinateInt final in totalFinalPosList)
        {
            List<List<CoordinateInt>> lines = [];
            findMoveLine(final, lines);
            foreach (List<CoordinateInt> line in lines)
            {
                totalMoveLineList.Add(line);
                foreach (CoordinateInt pos in line) _tiles[pos.column, pos.row]?.setBelongLineIndex(totalMoveLineList.Count - 1);
                if (_tiles[line[0].column, line[0].row] is { } end) end.IsEndPosInLine = true;
                if (_tiles[line[^1].column, line[^1].row] is { } start) start.IsStartPosInLine = true;
            }
        }

        // Every cell leads to an end, unless it is in a closed ring. There, pieces would circle and the turn would never finish.
        foreach (MatchTile? tile in _tiles)
        {
            if (tile?.getBelongLineIndexList().Count == 0) throw ringError(new CoordinateInt(tile.Column, tile.Row));
        }
    }

    public void clearStartEndTagInMatchTile()
    {
        foreach (MatchTile? tile in _tiles)
        {
            if (tile == null) continue;
            tile.IsStartPosInLine = tile.IsEndPosInLine = false;
            tile.ExistTransmitIn = tile.ExistTransmitOut = false;
        }
    }

    /// <summary>Marks the tiles that contain portals. A portal has no effect if pieces can flow on to the next cell.</summary>
    public void setTansmitTagOnTile()
    {
        foreach (BlockBase block in recordElementMap[Ele_Transmit_Out])
        {
            var exit = (ItemTransmit)block;
            MatchTile exitTile = portalTile(exit.Column, exit.Row);
            MatchTile entranceTile = portalTile(exit.PartnerColumn, exit.PartnerRow);
            if (isFlowingOn(entranceTile))
            {
                MatchLog.warn($"{LevelName}: the portal at ({entranceTile.Column}, {entranceTile.Row}) has no effect: pieces flow on to the next cell");
                continue;
            }

            if (exitTile.ExistTransmitOut) throw levelError($"two portals exit at ({exit.Column}, {exit.Row}): each needs its own cell");
            exitTile.ExistTransmitOut = true;
            exitTile.PartnerTransmitInPos = new CoordinateInt(exit.PartnerColumn, exit.PartnerRow);
            entranceTile.ExistTransmitIn = true;
            entranceTile.PartnerTransmitOutPos = new CoordinateInt(exit.Column, exit.Row);
        }
    }

    /// <summary>Adds every cell where the flow ends.</summary>
    public void findFinalPosList(List<CoordinateInt> finalPosList)
    {
        for (int c = Board.StartColumn; c <= Board.EndColumn; c++)
        {
            for (int r = Board.StartRow; r <= Board.EndRow; r++)
            {
                CoordinateInt pos = new(c, r);
                if (isFinalPos(pos) && !isContainCoordinate(finalPosList, pos)) finalPosList.Add(pos);
            }
        }
    }

    /// <summary>Traces the flow backwards from a cell. The first cell that feeds it continues the line; each further one starts a new line.</summary>
    public void findMoveLine(CoordinateInt pos, List<List<CoordinateInt>> lines) => findMoveLine(pos, lines, []);

    /// <summary>Finds the cells from which pieces enter this one. The other end of a portal comes first.</summary>
    public void findSourceColumnRow(CoordinateInt pos, List<CoordinateInt> sourceList)
    {
        sourceList.Clear();
        MatchTile? tile = _tiles[pos.column, pos.row];
        if (tile is { ExistTransmitOut: true }) sourceList.Add(tile.PartnerTransmitInPos);

        CoordinateInt ownDirection = getMoveDirection(pos.column, pos.row);
        foreach (CoordinateInt direction in FourCoorDirectionList)
        {
            CoordinateInt neighbour = pos + direction;
            if (isValidColumnRow(neighbour.column, neighbour.row)
                && getMoveDirection(neighbour.column, neighbour.row) == -direction
                && ownDirection != direction
                && !_items[neighbour.column, neighbour.row].isHaveFixedItem(Ele_RoadFinal))
            {
                sourceList.Add(neighbour);
            }
        }
    }

    /// <summary>Finds the cell to which pieces move from this one. Returns false if there is none.</summary>
    public bool findTargetColumnRow(CoordinateInt pos, out int column, out int row)
    {
        (column, row) = (-1, -1);
        MatchTile? tile = _tiles[pos.column, pos.row];
        if (tile == null || tile.IsEndPosInLine) return false;

        CoordinateInt target = pos + tile.TileDirection;
        if (!isFlowingOn(tile))
        {
            if (!tile.ExistTransmitIn) return false;
            target = tile.PartnerTransmitOutPos;
        }

        column = target.column;
        row = target.row;
        return true;
    }

    public CoordinateInt getMoveDirection(int column, int row) => _tiles[column, row]?.TileDirection ?? default;

    public bool isEndPosInMoveLine(int column, int row) => _tiles[column, row] is { IsEndPosInLine: true };

    public bool isStartPosInMoveLine(int column, int row) => _tiles[column, row] is { IsStartPosInLine: true };

    void findMoveLine(CoordinateInt pos, List<List<CoordinateInt>> lines, List<CoordinateInt> way)
    {
        // A cell that feeds itself would cause an infinite recursion.
        if (isContainCoordinate(way, pos)) throw ringError(pos);
        if (lines.Count > MaxMoveLines) throw levelError($"the board has more than {MaxMoveLines} flow paths");
        if (lines.Count == 0) lines.Add([pos]);

        List<CoordinateInt> sources = [];
        findSourceColumnRow(pos, sources);
        if (sources.Count == 0) return;

        List<CoordinateInt> prefix = [];
        foreach (List<CoordinateInt> line in lines)
        {
            if (!line[^1].equal(pos)) continue;
            if (sources.Count > 1) prefix.AddRange(line);
            line.Add(sources[0]);
        }

        for (int i = 1; i < sources.Count; i++) lines.Add([.. prefix, sources[i]]);

        way.Add(pos);
        foreach (CoordinateInt source in sources) findMoveLine(source, lines, way);
        way.RemoveAt(way.Count - 1);
    }

    bool isFinalPos(CoordinateInt pos)
    {
        if (_items[pos.column, pos.row].isHaveFixedItem(Ele_RoadFinal)) return true;
        return _tiles[pos.column, pos.row] is { ExistTransmitIn: false } tile && !isFlowingOn(tile);
    }

    /// <summary>Whether the cell's direction leads to a cell that accepts its pieces.</summary>
    bool isFlowingOn(MatchTile tile)
    {
        CoordinateInt target = new CoordinateInt(tile.Column, tile.Row) + tile.TileDirection;
        return isExistTile(target) && getMoveDirection(target.column, target.row) != -tile.TileDirection;
    }

    bool isExistTile(CoordinateInt pos) => isValidColumnRow(pos.column, pos.row) && _tiles[pos.column, pos.row] != null;

    MatchTile portalTile(int column, int row) => isExistTile(new CoordinateInt(column, row))
        ? _tiles[column, row]!
        : throw levelError($"there is no cell at ({column}, {row}) for a portal");

    InvalidDataException ringError(CoordinateInt pos) => levelError($"the flow of the board forms a loop through {pos}");
}
