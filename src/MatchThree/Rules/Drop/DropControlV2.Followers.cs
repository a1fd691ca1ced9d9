namespace MatchThree;

// Pieces start one after another. Whoever shows a column wants to know sooner who will come along.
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
            else if (isKeptShut(source)) return;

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
            if (isKeptShut(new CoordinateInt(column, row))) return null;
            end = new CoordinateInt(column, row);
        }

        return null;
    }

    /// <summary>What a portal shows of a piece on its way has no cell.</summary>
    bool isOnBoard(CoordinateInt pos) => _level.isValidColumnRow(pos.column, pos.row);

    /// <summary>The cell behind another one in a straight line, if pieces come from nowhere else.</summary>
    bool findOnlySource(CoordinateInt pos, CoordinateInt direction, out CoordinateInt source)
    {
        source = pos - direction;
        _level.findSourceColumnRow(pos, sourceList);
        return sourceList.Count == 1 && sourceList[0] == source && isCouldPassPieces(source.column, source.row) && !checkMoveAtSourcePosBlockByFence(source);
    }

    /// <summary>Something else than a piece that has just left the cell keeps it shut, such as a blast.</summary>
    bool isKeptShut(CoordinateInt pos)
    {
        int locks = _level.getStateCountAtColumnRow(pos.column, pos.row, ChessBoardState_ForbidFill);
        for (int i = 0; i < movePosLockList.Count; i++)
            if (movePosLockList[i].pos == pos) locks--;
        return locks > 0;
    }
}
