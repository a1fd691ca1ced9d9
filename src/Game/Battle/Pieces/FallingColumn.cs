using MatchThree;

namespace Hedgerow;

/// <summary>Who falls behind whom. The rules let the pieces of a column go one after the other; they are seen going together.</summary>
static class FallingColumn
{
    static MatchDataPool Board => GameDirector.getInstance()._level;

    /// <summary>The piece that another one falls towards, or rests on.</summary>
    public static Pieces? Ahead(Pieces pieces, CoordinateInt direction) => IsFlowing(pieces, direction) ? Next(pieces, direction) : null;

    /// <summary>The piece that will follow a falling one as soon as the rules let it.</summary>
    public static Pieces? Behind(Pieces falling, CoordinateInt direction) =>
        Next(falling, -direction) is { } next && IsFlowing(next, direction) && IsFree(next) ? next : null;

    static bool IsFree(Pieces pieces) =>
        pieces.isDropStateNone() && pieces.isMatchStateNone() && !pieces.BeInSwapping && !pieces.BeInCombining && !pieces.isMoveLocked()
        && !Board._items[pieces.Column, pieces.Row].isHaveForbidPiecesDrop();

    static bool IsFlowing(Pieces pieces, CoordinateInt direction) =>
        IsCell(pieces.Column, pieces.Row) && Board.getMoveDirection(pieces.Column, pieces.Row).equal(direction);

    /// <summary>The next piece in a direction, over open cells.</summary>
    static Pieces? Next(Pieces pieces, CoordinateInt direction)
    {
        var cell = new CoordinateInt(pieces.Column, pieces.Row);
        while (!Board.checkItemFenceExist(cell.column, cell.row, direction))
        {
            cell += direction;
            if (!IsCell(cell.column, cell.row) || Board._items[cell.column, cell.row].isHaveOccupyTerrain()) return null;
            if (Board.getPiecesWithPos(cell.column, cell.row) is { } next) return next;
        }
        return null;
    }

    static bool IsCell(int column, int row) => GameDirector.getInstance().tilesExistAtColumnRow(column, row);
}
