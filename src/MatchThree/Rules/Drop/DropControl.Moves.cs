/*
 * Finds cells that can receive a piece and starts the falls that fill them. checkPiecesDrop runs
 * once per update, after the moving pieces have advanced. Its passes work on the same _chessBoard,
 * so a gap that one pass leaves can be filled by the next. A start changes the grid at once
 * through moveInGrid, while CurrentPos stays behind and catches up over the following frames. The
 * slide pass also marks cells in _needSlantDrop and resets them at its end.
 */
namespace MatchThree;

public sealed partial class DropControl
{
    /// <summary>Starts new falls: into portals, straight down, from the spawners, then diagonally.</summary>
    void checkPiecesDrop()
    {
        // The guard is brought up to date first, because both the portal pass and the slide pass
        // ask it.
        slideLoopGuard.update();
        checkTransmitDrop();
        checkVerticalDrop();
        checkPiecesCreate();
        checkSlantDrop();
    }

    /// <summary>Starts vertical falls. Rows are visited from bottom to top, so that a whole column starts in one pass.</summary>
    void checkVerticalDrop()
    {
        for (int column = _level.Board.StartColumn; column <= _level.Board.EndColumn; column++)
        {
            // Stops one row short of the top because each step reads row + 1. With a gap at row 0
            // and resting pieces at rows 1 to 3, row 0 takes the first, which frees row 1 for the
            // second, and so on.
            for (int row = _level.Board.StartRow; row < _level.Board.EndRow; row++)
            {
                if (!isNeedFillColumnRow(column, row)) continue;
                Pieces? pieces = _level._chessBoard[column, row + 1];
                if (pieces == null || !piecesCouldDropDown(pieces) || isClosedBelow(pieces)) continue;
                moveInGrid(pieces, column, row);
                piecesIntoDropping(pieces, DropType_Vertical, false, false);
            }
        }
    }

    void checkPiecesCreate()
    {
        List<BlockBase>? spawners = _level.getElementList(Ele_PiecesCreate);
        if (spawners == null) return;

        for (int i = 0; i < spawners.Count; i++)
        {
            ItemPiecesCreate spawner = (ItemPiecesCreate)spawners[i];
            // Coming after the vertical pass, this refills a cell that was vacated in the same
            // frame. If pieces can pass through the cell above, the gap is left to them.
            if (isNeedFillColumnRow(spawner.Column, spawner.Row) && !isCouldPassPieces(spawner.Column, spawner.Row + 1))
            {
                needCreateList.Add(spawner);
            }
        }

        if (needCreateList.Count > 0) piecesCreateNew(needCreateList);
    }

    void checkSlantDrop()
    {
        bool anySlant = false;
        for (int column = _level.Board.StartColumn; column <= _level.Board.EndColumn; column++)
        {
            int lastBlocker = -1;
            // Cells are searched in runs between blockers: with blockers at rows 2 and 6, rows 5
            // down to 3 are tried. The extra row above the board closes the topmost run. A
            // passable cell with a fence at its bottom also ends a run, since nothing can fall out
            // of it.
            for (int row = _level.Board.StartRow; row <= _level.Board.EndRow + 1; row++)
            {
                if (isCouldPassPieces(column, row) && !isFence(new CoordinateInt(column, row), CoorDirection_Bottom)) continue;
                anySlant |= trySlantBelow(column, row, lastBlocker);
                lastBlocker = row;
            }
        }

        if (anySlant) allowEverySlant();
    }

    /// <summary>Fills the highest possible free cell below a blocker with a piece from its upper left or right.</summary>
    bool trySlantBelow(int column, int blocker, int lastBlocker)
    {
        for (int row = blocker - 1; row > lastBlocker; row--)
        {
            // An unsuitable cell ends the search, so cells further down are reached only through
            // free ones.
            if (!isSlantTarget(column, row)) return false;
            if (trySlantFrom(column + 1, column, row, DropType_SlantLeft)) return true;
            if (trySlantFrom(column - 1, column, row, DropType_SlantRight)) return true;
        }

        return false;
    }

    bool isSlantTarget(int column, int row)
    {
        MatchItem items = _level._items[column, row];
        if (_level._chessBoard[column, row] != null || !_needSlantDrop[column, row] || items.isHavePiecesCreate()) return false;
        if (_level.getExistStateAtColumnRow(column, row, ChessBoardState_ForbidFill)) return false;

        // A portal is about to fill the cell.
        if (items.getFixedTypeItem(Ele_Transmit_Out) is ItemTransmit exit
            && _level.getPiecesWithPos(exit.PartnerColumn, exit.PartnerRow) != null
            && isCouldPassPieces(exit.PartnerColumn, exit.PartnerRow))
        {
            return false;
        }

        // Wait while a piece that has just left the cell is still close to it.
        return !isNearAndLeaving(column, row, column, DropType_Vertical)
            && !isNearAndLeaving(column, row, column + 1, DropType_SlantRight)
            && !isNearAndLeaving(column, row, column - 1, DropType_SlantLeft);
    }

    /// <summary>
    /// A piece that is leaving already belongs to a cell in row - 1, so it is looked up there, and
    /// its CurrentPos tells how near it still is.
    /// </summary>
    bool isNearAndLeaving(int column, int row, int toColumn, DropType dropType) =>
        _level.getPiecesWithPos(toColumn, row - 1) is { DropState: DropState_Dropping } pieces
        && pieces.DropType == dropType
        && MathF.Abs(_level.pointForColumnRow(column, row).y - pieces.CurrentPos.y) <= Cof_SlantDropGapWithNeighbor;

    bool trySlantFrom(int sourceColumn, int column, int row, DropType dropType)
    {
        Pieces? pieces = _level.getPiecesWithPos(sourceColumn, row + 1);
        // Has to run before moveInGrid, because the cover test looks for the piece's own cover in
        // the cell it still occupies.
        if (pieces == null || !piecesCouldDropDown(pieces) || isCoverInTheWay(pieces, column, row)) return false;
        CoordinateInt pos = new(column, row);
        if (isSlantBlockedByFence(pos, new CoordinateInt(sourceColumn, row + 1)) || slideLoopGuard.isRepeatedSlide(pieces, pos)) return false;

        _needSlantDrop[sourceColumn, row + 1] = false;
        slideLoopGuard.countSlide(pieces, pos);
        moveInGrid(pieces, column, row);
        piecesIntoDropping(pieces, dropType, false, false);
        return true;
    }
}
