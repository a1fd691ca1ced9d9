namespace MatchThree;

// Pieces start one after another. These methods tell the view in advance which pieces will move together.
public sealed partial class DropControlV2
{
    public override void findFollowers(Pieces moving, List<Pieces> followers)
    {
        followers.Clear();
        CoordinateInt pos = new(moving.Column, moving.Row);
        while (isOnBoard(pos) && findOnlySource(pos, moving.MoveDirection, out CoordinateInt source))
        {
            if (_level._chessBoard[source.column, source.row] is { } pieces)
            {
                if (!piecesCouldDropDown(pieces) || isCoverInTheWay(pieces, pos.column, pos.row)) return;
                followers.Add(pieces);
            }
            else if (isLockedByOthers(source)) return;

            pos = source;
        }
    }

    public override Pieces? findLeader(Pieces moving, out CoordinateInt end)
    {
        end = new CoordinateInt(moving.Column, moving.Row);
        CoordinateInt direction = moving.MoveDirection;
        while (isOnBoard(end) && _level.getMoveDirection(end.column, end.row) == direction && !isFence(end, direction)
            && _level.findTargetColumnRow(end, out int column, out int row) && end + direction == new CoordinateInt(column, row)
            && isCouldPassPieces(column, row))
        {
            if (_level._chessBoard[column, row] is { } pieces) return pieces.isMatchStateNone() ? pieces : null;
            if (isLockedByOthers(new CoordinateInt(column, row))) return null;
            end = new CoordinateInt(column, row);
        }

        return null;
    }

    /// <summary>Whether the cell is on the board. The copies of pieces that are shown at portals may be outside it.</summary>
    bool isOnBoard(CoordinateInt pos) => _level.isValidColumnRow(pos.column, pos.row);

    /// <summary>Finds the cell directly behind another one, if pieces can't come from anywhere else.</summary>
    bool findOnlySource(CoordinateInt pos, CoordinateInt direction, out CoordinateInt source)
    {
        source = pos - direction;
        _level.findSourceColumnRow(pos, sourceList);
        return sourceList.Count == 1 && sourceList[0] == source && isCouldPassPieces(source.column, source.row) && !checkMoveAtSourcePosBlockByFence(source);
    }

    /// <summary>Whether something locks the cell, such as a blast. Locks left by a piece that has just moved out don't count.</summary>
    bool isLockedByOthers(CoordinateInt pos)
    {
        int locks = _level.getStateCountAtColumnRow(pos.column, pos.row, ChessBoardState_ForbidFill);
        for (int i = 0; i < movePosLockList.Count; i++)
            if (movePosLockList[i].pos == pos) locks--;
        return locks > 0;
    }
}
