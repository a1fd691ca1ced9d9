namespace MatchThree;

public sealed partial class DropControlV2
{
    readonly List<CoordinateInt> sourceList = [];
    readonly List<ItemPiecesCreate> needCreateList = [];

    // Scratch buffer for the random order in which the diagonal neighbours are tried.
    readonly CoordinateInt[] slantDirections = new CoordinateInt[4];

    /// <summary>Starts new moves: along the move lines, then from the spawners, then diagonally where nothing else can fill a cell.</summary>
    void checkPiecesMove()
    {
        slideLoopGuard.update();
        bool anyGap = checkMoveAlongLines();
        checkPiecesCreate();

        List<List<CoordinateInt>> lines = _level.totalMoveLineList;
        int start = MatchDataPool.RandomInt(0, lines.Count - 1);
        if (!anyGap) return;
        for (int i = 0; i < lines.Count; i++) checkSlantAlongLine(lines[(start + i) % lines.Count]);
    }

    /// <summary>
    /// Fills free cells along the move lines. Visits each line from its end upstream, so that a whole column moves in one pass. Returns
    /// whether any cell was free.
    /// </summary>
    bool checkMoveAlongLines()
    {
        bool anyGap = false;
        List<List<CoordinateInt>> lines = _level.totalMoveLineList;
        for (int i = 0; i < lines.Count; i++)
        {
            List<CoordinateInt> line = lines[i];
            for (int j = 0; j < line.Count; j++)
            {
                CoordinateInt pos = line[j];
                if (_level._chessBoard[pos.column, pos.row] != null || !isNeedFillColumnRow(pos.column, pos.row)) continue;
                anyGap = true;
                fillFromSource(pos);
            }
        }

        return anyGap;
    }

    void fillFromSource(CoordinateInt pos)
    {
        _level.findSourceColumnRow(pos, sourceList);
        if (sourceList.Count == 0) return;

        // Where lines merge, a random one goes first.
        int start = MatchDataPool.RandomInt(0, sourceList.Count - 1);
        for (int i = 0; i < sourceList.Count; i++)
        {
            CoordinateInt source = sourceList[(start + i) % sourceList.Count];
            if (source.column == -1 || source.row == -1) return;
            if (checkMoveAtSourcePosBlockByFence(source)) continue;
            moveAlongLine(source, pos);

            // The next frame may draw another source. Until then, keep the turn from ending with a gap below a piece.
            if (_level._chessBoard[pos.column, pos.row] == null && isAnySourceReady(pos)) moveOverWaitTime = Cof_Time_DropOverDelay;
            return;
        }
    }

    /// <summary>Whether one of the cells in <see cref="sourceList"/> contains a resting piece that could move into this one.</summary>
    bool isAnySourceReady(CoordinateInt pos)
    {
        foreach (CoordinateInt source in sourceList)
        {
            if (_level.getPiecesWithPos(source.column, source.row) is { } pieces && piecesCouldDropDown(pieces)
                && !checkMoveAtSourcePosBlockByFence(source) && !isCoverInTheWay(pieces, pos.column, pos.row)) return true;
        }

        return false;
    }

    bool checkMoveAtSourcePosBlockByFence(CoordinateInt source) =>
        isFence(source, _level.getMoveDirection(source.column, source.row));

    void moveAlongLine(CoordinateInt source, CoordinateInt pos)
    {
        Pieces? pieces = _level._chessBoard[source.column, source.row];
        if (pieces == null) return;

        MatchTile tile = _level._tiles[pos.column, pos.row]!;
        bool throughPortal = tile.ExistTransmitOut && tile.PartnerTransmitInPos == source;
        CoordinateInt direction = throughPortal ? tile.TileDirection : _level.getMoveDirection(source.column, source.row);
        if (!tryMove(pieces, source, pos, direction) || !throughPortal) return;

        pieces.CurrentPos = _level.pointForColumnRow(pos.column - direction.column, pos.row - direction.row);
        piecesIntoTransmit(pieces, pos);
        if (_level._items[source.column, source.row].getFixedTypeItem(Ele_Transmit_In) is ItemTransmit transmitIn
            && _level._items[pos.column, pos.row].getFixedTypeItem(Ele_Transmit_Out) is ItemTransmit transmitOut)
        {
            post(new MsgTransmitStart(transmitIn, transmitOut));
        }
    }

    /// <summary>Moves a piece on to a free cell, if it can leave its own. If it is already moving, it keeps its speed.</summary>
    bool tryMove(Pieces pieces, CoordinateInt source, CoordinateInt pos, CoordinateInt direction)
    {
        bool resting = piecesCouldDropDown(pieces);
        if ((!resting && !couldRunOn(pieces)) || isCoverInTheWay(pieces, pos.column, pos.row)) return false;

        _level._chessBoard[source.column, source.row] = null;
        _level._chessBoard[pos.column, pos.row] = pieces;
        pieces.Column = pos.column;
        pieces.Row = pos.row;

        if (resting)
        {
            piecesStartingMove(pieces, direction);
            increaseMovePosLock(source);
        }
        else
        {
            pieces.ArriveTargetPos = false;
            pieces.MoveDirection = direction;
        }

        return true;
    }

    /// <summary>
    /// Whether a piece that has arrived can continue without stopping. Covers such as vines hold a piece that has just moved under them.
    /// </summary>
    bool couldRunOn(Pieces pieces) =>
        pieces.ArriveTargetPos
        && !pieces.isMoveLocked()
        && !_level._items[pieces.Column, pieces.Row].isHaveForbidPiecesDrop();

    void checkPiecesCreate()
    {
        List<BlockBase>? spawners = _level.getElementList(Ele_PiecesCreate);
        if (spawners == null) return;

        for (int i = 0; i < spawners.Count; i++)
        {
            ItemPiecesCreate spawner = (ItemPiecesCreate)spawners[i];
            if (isNeedFillColumnRow(spawner.Column, spawner.Row) && !isFedFromUpstream(spawner)) needCreateList.Add(spawner);
        }

        if (needCreateList.Count > 0) piecesCreateNew(needCreateList);
    }

    bool isFedFromUpstream(ItemPiecesCreate spawner)
    {
        _level.findSourceColumnRow(new CoordinateInt(spawner.Column, spawner.Row), sourceList);
        for (int i = 0; i < sourceList.Count; i++)
        {
            if (isCouldPassPieces(sourceList[i].column, sourceList[i].row)) return true;
        }

        return false;
    }

    /// <summary>Fills the free cells directly downstream of a blocker, or at the start of the line. Only slides can reach them.</summary>
    void checkSlantAlongLine(List<CoordinateInt> line)
    {
        int runStart = 0;
        for (int j = 0; j < line.Count; j++)
        {
            int column = line[j].column;
            int row = line[j].row;

            // Skip the pieces before the first free cell.
            if (runStart == j && _level._chessBoard[column, row] != null)
            {
                runStart++;
                continue;
            }

            if (!isCouldPassPieces(column, row))
            {
                checkPiecesSlatMove(line, runStart, j - 1);
                runStart = j + 1;
            }
            else
            {
                if (isFence(line[j], _level.getMoveDirection(column, row)))
                {
                    checkPiecesSlatMove(line, runStart, j - 1);
                    runStart = j;
                }

                bool feedsTheRun = _level._chessBoard[column, row] != null
                    || _level.getExistStateAtColumnRow(column, row, ChessBoardState_ForbidFill)
                    || _level._items[column, row].isHavePiecesCreate();
                if (feedsTheRun) runStart = j + 1;
            }
        }

        checkPiecesSlatMove(line, runStart, line.Count - 1);
    }

    /// <summary>Slides one piece from outside the line into the run, as far upstream as possible.</summary>
    bool checkPiecesSlatMove(List<CoordinateInt> line, int runStart, int runEnd)
    {
        for (int k = runEnd; k >= runStart; k--)
        {
            CoordinateInt pos = line[k];
            shuffleSlantDirections();
            for (int i = 0; i < slantDirections.Length; i++)
            {
                CoordinateInt toSource = slantDirections[i];
                CoordinateInt source = pos + toSource;
                if (!isSlantSource(source, pos, toSource) || isSlantBlockedByFence(pos, source)) continue;

                Pieces? pieces = _level._chessBoard[source.column, source.row];
                if (pieces == null || slideLoopGuard.isRepeatedSlide(pieces, pos)) continue;
                if (!tryMove(pieces, source, pos, -toSource)) continue;
                slideLoopGuard.countSlide(pieces, pos);
                return true;
            }
        }

        return false;
    }

    /// <summary>Whether a piece can slide from one cell to the other. Pieces only slide with the flow of the cell they leave.</summary>
    bool isSlantSource(CoordinateInt source, CoordinateInt pos, CoordinateInt toSource)
    {
        if (!_level.isValidColumnRow(source.column, source.row) || _level._tiles[source.column, source.row] == null) return false;

        CoordinateInt flow = _level.getMoveDirection(source.column, source.row);
        bool pointAtEachOther = flow + _level.getMoveDirection(pos.column, pos.row) == default;
        return !pointAtEachOther && flow.column * toSource.column + flow.row * toSource.row == -1;
    }

    /// <summary>Shuffles like <see cref="MatchDataPool.GetRandomList"/>, but without allocating a list during a frame.</summary>
    void shuffleSlantDirections()
    {
        FourSlatDirectionList.CopyTo(slantDirections);
        for (int first = 0; first < slantDirections.Length; first++)
        {
            int drawn = first + MatchDataPool.RandomInt(0, slantDirections.Length - 1 - first);
            CoordinateInt direction = slantDirections[drawn];
            for (int i = drawn; i > first; i--) slantDirections[i] = slantDirections[i - 1];
            slantDirections[first] = direction;
        }
    }
}
