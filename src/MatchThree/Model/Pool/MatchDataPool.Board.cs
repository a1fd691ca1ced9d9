/*
 * Maps columns and rows to pieces, items and state counts, and keeps each placed block's own
 * coordinates in step with the grid. Creating and deleting a piece also updates the id cache and
 * the element registry, whereas moving or swapping touches only the grid and the coordinates.
 * Board spans all cells, while Zone is the window in play around the current focus point. Rows
 * count upwards: a higher row has a larger y.
 */
namespace MatchThree;

// The cells of the board: their positions, the part of them that is in play, and their contents.
public sealed partial class MatchDataPool
{
    public bool isValidColumnRow(int column, int row) => Board.Contains(column, row);

    /// <summary>Whether a cell is in the part of the board in play. Cells that were in an earlier part can be excluded.</summary>
    public bool isMatchZoneColumnRow(int column, int row, bool includeOverLap = true)
    {
        if (!Zone.Contains(column, row)) return false;
        if (includeOverLap) return true;

        // Focus points before the current one count as already played, so a cell that their
        // windows share with this zone is rejected.
        for (int i = 0; i < currentFocusIndex; i++)
        {
            if (isInFixedFocusZoneColumnRow(column, row, i)) return false;
        }

        return true;
    }

    /// <summary>
    /// The window includes both ends: if Cof_ColumnNum were 9, 9 / 2 gives 4, and a focus at column
    /// 4 covers columns 0 to 8. It is not clipped to the board, and an index past the end of the
    /// list gives false.
    /// </summary>
    public bool isInFixedFocusZoneColumnRow(int column, int row, int focusIndex)
    {
        if (focusIndex >= focusPointWithOverSizeChessboard.Count) return false;
        CoordinateInt focus = focusPointWithOverSizeChessboard[focusIndex];
        return Math.Abs(column - focus.column) <= Cof_ColumnNum / 2 && Math.Abs(row - focus.row) <= Cof_RowNum / 2;
    }

    /// <summary>
    /// A hole inside the zone has a null tile, so it does not count.
    /// </summary>
    public bool isExistTileMatchZone(int column, int row) =>
        isMatchZoneColumnRow(column, row) && _tiles[column, row] != null;

    public bool isUnderCurtain(int column, int row)
    {
        // This is called for every cell in every frame, and few levels have a curtain.
        if (curtains.Count == 0) return false;
        foreach (BlockBase block in curtains)
        {
            var curtain = (ItemCurtain)block;
            // The anchor is the top left cell, so the curtain extends right and down. One at (2,
            // 5) with width 3 and height 2 covers columns 2 to 4 and rows 4 to 5.
            if (column >= curtain.Column && column < curtain.Column + curtain.Width
                && row <= curtain.Row && row > curtain.Row - curtain.Height)
            {
                return true;
            }
        }

        return false;
    }

    public bool isMatchValidAtColumnRow(int column, int row) => !isUnderCurtain(column, row);

    /// <summary>The centre of a cell in board space.</summary>
    public MatchVec2 pointForColumnRow(int column, int row) => new(
        CenterPos.x - Cof_TileWidth * Board.Columns * 0.5f + (Cof_TileWidth * column + Cof_TileWidth * 0.5f),
        Cof_TileHeight * row + Cof_TileHeight * 0.5f + (CenterPos.y - Cof_TileHeight * Board.Rows * 0.5f));

    /// <summary>Moves play to the zone around another focus point of a large board.</summary>
    public void changeFocusPoint(int index)
    {
        // An index past the last focus point leaves both the current index and the zone as they
        // were.
        if (index >= focusPointWithOverSizeChessboard.Count) return;
        currentFocusIndex = index;
        CoordinateInt focus = focusPointWithOverSizeChessboard[index];
        // A window that crosses the edge is cut off, not shifted: with a half width of 4 and a
        // first column of 0, a focus at column 2 gives columns 0 to 6.
        Zone.Set(
            Math.Max(Board.StartColumn, focus.column - Cof_ColumnNum / 2), Math.Min(Board.EndColumn, focus.column + Cof_ColumnNum / 2),
            Math.Max(Board.StartRow, focus.row - Cof_RowNum / 2), Math.Min(Board.EndRow, focus.row + Cof_RowNum / 2));
    }

    /// <summary>
    /// Leaves currentFocusIndex alone, so queries that exclude overlap still reject the windows of
    /// earlier focus points.
    /// </summary>
    public void expandMatchZoneToWholeChessbard() => Zone.Set(Board.StartColumn, Board.EndColumn, Board.StartRow, Board.EndRow);

    /// <summary>
    /// Looks in the list that Ele_Empty fills, not in _chessBoard, so a cell without a piece is not
    /// reported for that reason alone.
    /// </summary>
    public bool isEmptyPiecesAtColumnRow(int column, int row) =>
        isContainCoordinate(recordEmptyList, new CoordinateInt(column, row));

    /// <summary>Encodes a cell as a number: its row plus the number of cells in all columns before it.</summary>
    public int getEncodeColumnRow(int column, int row) => row + column * TotalNumRows;

    /// <summary>
    /// Reverses getEncodeColumnRow, provided the row was below TotalNumRows. With 9 rows, (2, 3)
    /// becomes 3 + 2 * 9 = 21, and 21 / 9 = 2 with remainder 3 restores it.
    /// </summary>
    public CoordinateInt getDecodeColumnRow(int key) => new(key / TotalNumRows, key % TotalNumRows);

    /// <summary>
    /// Does not delete a piece that is already in the cell. That piece would lose its place in the
    /// grid but stay in the id cache and registry, so clear the cell first.
    /// </summary>
    public Pieces createPiecesAtColumnRow(int column, int row, PiecesType type, PiecesEffectType effect, int level = 0)
    {
        if (!isValidColumnRow(column, row)) throw outsideError(column, row, $"piece {(int)type}");

        Pieces pieces = new() { PiecesType = type };
        pieces.changePiecesEffect(effect);
        pieces.changePiecesLevel(level);
        addPiecesAtColumnRow(pieces, column, row);
        piecesNumberCache[pieces.ObjUUID] = pieces;
        recordElement(pieces);
        return pieces;
    }

    /// <summary>
    /// Passing null empties the cell. The piece's previous cell is not cleared and nothing is
    /// registered; both are up to the caller.
    /// </summary>
    public void addPiecesAtColumnRow(Pieces? pieces, int column, int row)
    {
        _chessBoard[column, row] = pieces;
        if (pieces == null) return;
        pieces.Column = column;
        pieces.Row = row;
        pieces.CurrentPos = pointForColumnRow(column, row);
    }

    public void deletePieces(Pieces? pieces)
    {
        if (pieces == null) return;

        // The cell may already contain another piece.
        if (getPiecesWithPos(pieces.Column, pieces.Row) == pieces) _chessBoard[pieces.Column, pieces.Row] = null;
        // Happens whatever the cell contains, so the piece can no longer be found by id even if
        // another has taken its place.
        piecesNumberCache.Remove(pieces.ObjUUID);
        removeElementRecord(pieces);
    }

    public Pieces? getPiecesWithID(ulong id) => piecesNumberCache.GetValueOrDefault(id);

    /// <summary>
    /// Null means either an empty cell or a position outside the board.
    /// </summary>
    public Pieces? getPiecesWithPos(int column, int row) => isValidColumnRow(column, row) ? _chessBoard[column, row] : null;

    /// <summary>
    /// Only places the item: the registry entry is made by createElementAtColumnRow, and a cell
    /// that held the item before is not updated.
    /// </summary>
    public void addItemAtColumnRow(ItemBase item, int column, int row)
    {
        if (!isValidColumnRow(column, row)) throw outsideError(column, row, $"element {(int)item.ElementType}");

        item.Column = column;
        item.Row = row;
        item.CurrentPos = pointForColumnRow(column, row);
        _items[column, row].addItem(item);
    }

    public void addItemsAtColumnRow(List<ItemBase> items, int column, int row)
    {
        foreach (ItemBase item in items) addItemAtColumnRow(item, column, row);
    }

    public bool getExistStateAtColumnRow(int column, int row, ChessBoardStateEnum state) => getStateCountAtColumnRow(column, row, state) > 0;

    public int getStateCountAtColumnRow(int column, int row, ChessBoardStateEnum state) => _stateInChessBoard[column, row, (int)state] ?? 0;

    /// <summary>
    /// States are counted so that several causes can hold the same one: after two increases, one
    /// decrease still leaves it set. A null count means never set and starts from 0.
    /// </summary>
    public void increaseStateAtColumnRow(int column, int row, ChessBoardStateEnum state, int times = 1) =>
        _stateInChessBoard[column, row, (int)state] = (_stateInChessBoard[column, row, (int)state] ?? 0) + times;

    /// <summary>Decreases the count of a state. Has no effect if the state was never set.</summary>
    public void decreaseStateAtColumnRow(int column, int row, ChessBoardStateEnum state, int times = 1) =>
        _stateInChessBoard[column, row, (int)state] -= times;

    /// <summary>
    /// Global locks nest, so each increase needs its own decrease before swaps or drops are
    /// possible again.
    /// </summary>
    public void increaseGlobalSwapLock() => globalLockSwapTimes++;
    public void decreaseGlobalSwapLock() => globalLockSwapTimes--;
    public bool isGlobalSwapLocked() => globalLockSwapTimes > 0;
    public void increaseGlobalDropLock() => globalLockDropTimes++;
    public void decreaseGlobalDropLock() => globalLockDropTimes--;
    public bool isGlobalDropLocked() => globalLockDropTimes > 0;

    /// <summary>
    /// Combines the piece's own state with that of its cell. The global swap lock and the zone are
    /// not checked here, so callers must test them separately.
    /// </summary>
    public bool isPiecesCouldSwap(Pieces? pieces) =>
        pieces != null
        && pieces.isMatchStateNone() && pieces.isDropStateNone() && !pieces.BeInCombining && !pieces.BeInSwapping
        && !pieces.isMoveLocked() && !pieces.isSwapLocked()
        && !getExistStateAtColumnRow(pieces.Column, pieces.Row, ChessBoardState_SingleMatch)
        && !_items[pieces.Column, pieces.Row].isHaveForbidPiecesSwap()
        && !isUnderCurtain(pieces.Column, pieces.Row);

    public void performSwap(MatchSwap swap)
    {
        if (swap.swapWithEmptyTile)
        {
            if (swap.PiecesA != null) performSwap(swap.PiecesA, swap.posB);
            else if (swap.PiecesB != null) performSwap(swap.PiecesB, swap.posA);
            else return;
        }
        else if (swap.PiecesA != null && swap.PiecesB != null)
        {
            performSwap(swap.PiecesA, swap.PiecesB);
        }

        // Keeps the positions matched to the pieces, so that performing the same swap again undoes
        // it. If A moves from (3, 4) to an empty (3, 5), posB becomes (3, 4), which is where a
        // second call sends it.
        performSwap(ref swap.posA, ref swap.posB);
    }

    /// <summary>Swaps two pieces: their cells, and the positions at which they are drawn.</summary>
    public void performSwap(Pieces piecesA, Pieces piecesB)
    {
        // Both writes need the old coordinates. If the columns and rows were exchanged first, each
        // piece would be written back to the cell it came from, and the grid would contradict the
        // pieces.
        _chessBoard[piecesA.Column, piecesA.Row] = piecesB;
        _chessBoard[piecesB.Column, piecesB.Row] = piecesA;
        Masked.CommonMethod.Swap(ref piecesA.Column, ref piecesB.Column);
        Masked.CommonMethod.Swap(ref piecesA.Row, ref piecesB.Row);
        // The drawn positions are exchanged as they are, not reset to the cell centres as
        // addPiecesAtColumnRow does.
        Masked.CommonMethod.Swap(ref piecesA.CurrentPos, ref piecesB.CurrentPos);
    }

    /// <summary>Moves a piece to another cell. If there is a piece in that cell, the two are swapped.</summary>
    public void performSwap(Pieces piecesA, CoordinateInt pos)
    {
        if (_chessBoard[pos.column, pos.row] is { } piecesB)
        {
            performSwap(piecesA, piecesB);
            return;
        }

        // The old cell must be cleared while Column and Row still name it, because the next call
        // overwrites them.
        _chessBoard[piecesA.Column, piecesA.Row] = null;
        addPiecesAtColumnRow(piecesA, pos.column, pos.row);
    }

    public void performSwap(ref CoordinateInt a, ref CoordinateInt b) => (a, b) = (b, a);

    /// <summary>
    /// Returns the exception instead of throwing it, so that callers write the throw themselves.
    /// </summary>
    internal InvalidDataException outsideError(int column, int row, string what) =>
        levelError($"{what} at ({column}, {row}) lies outside the board ({TotalNumColumns} × {TotalNumRows})");
}
