namespace MatchThree;

/// <summary>What both drop models share: which cells take and give pieces, what portals show, and what spawners make.</summary>
public abstract partial class DropControlBase(MatchDataPool level, int dropVersionCode) : BaseControl
{
    public readonly int DropVersionCode = dropVersionCode;

    protected readonly MatchDataPool _level = level;

    private protected readonly CircleGuard circleGuard = new(level);

    /// <summary>The turn waits a moment after the last piece came to rest.</summary>
    protected float moveOverWaitTime;

    public override void initData()
    {
        circleGuard.initData();
        findDropKinds();
    }

    /// <summary>Sets a piece moving into its cell (second drop model).</summary>
    public virtual void piecesStartingMove(Pieces pieces, CoordinateInt direction) { }

    /// <summary>Sets a piece falling into its cell (first drop model).</summary>
    public virtual void piecesIntoDropping(Pieces pieces, DropType dropType, bool transDrop, bool checkFollowBefore) { }

    /// <summary>Finds the resting pieces that will go after a moving one, the next first (second drop model).</summary>
    public virtual void findFollowers(Pieces moving, List<Pieces> followers) => followers.Clear();

    /// <summary>Finds the piece that a moving one goes towards, if any, and the last open cell before it (second drop model).</summary>
    public virtual Pieces? findLeader(Pieces moving, out CoordinateInt end)
    {
        end = new CoordinateInt(moving.Column, moving.Row);
        return null;
    }

    /// <summary>The cell is free and open for a piece.</summary>
    protected bool isNeedFillColumnRow(int column, int row) =>
        _level.isValidColumnRow(column, row)
        && _level._chessBoard[column, row] == null
        && _level._tiles[column, row] != null
        && !_level._items[column, row].isHaveOccupyTerrain()
        && !_level.getExistStateAtColumnRow(column, row, ChessBoardState_ForbidFill)
        && _level.isMatchValidAtColumnRow(column, row);

    /// <summary>A piece in the cell can move on from there.</summary>
    protected bool isCouldPassPieces(int column, int row)
    {
        if (!_level.isValidColumnRow(column, row) || _level._tiles[column, row] == null) return false;
        MatchItem items = _level._items[column, row];
        return !items.isHaveOccupyTerrain() && !items.isHaveForbidPiecesDrop() && _level.isMatchValidAtColumnRow(column, row);
    }

    protected bool piecesCouldDropDown(Pieces pieces) =>
        pieces.isDropStateNone()
        && !pieces.BeInSwapping
        && pieces.isMatchStateNone()
        && !pieces.BeInCombining
        && !pieces.isMoveLocked()
        && !_level._items[pieces.Column, pieces.Row].isHaveForbidPiecesDrop()
        && _level.isMatchValidAtColumnRow(pieces.Column, pieces.Row);

    /// <summary>A piece brings its own cover along, and the cell has room for one.</summary>
    protected bool isCoverInTheWay(Pieces pieces, int column, int row) =>
        isCoverWaiting(column, row)
        && _level._items[pieces.Column, pieces.Row].topOrderItem is IPiecesRider rider
        && rider.AttachPieces == pieces;

    /// <summary>The cell has a cover that stays there: it does not break, nor follow a piece that has just moved on.</summary>
    protected bool isCoverWaiting(int column, int row) =>
        _level._items[column, row].topOrderItem is { } cover
        && cover.isMatchStateNone()
        && (cover is not IPiecesRider { AttachPieces: { } carrier } || (carrier.Column == column && carrier.Row == row));

    protected bool isAnyPiecesDropping()
    {
        for (int column = _level.Board.StartColumn; column <= _level.Board.EndColumn; column++)
        {
            for (int row = _level.Board.StartRow; row <= _level.Board.EndRow; row++)
            {
                if (_level._chessBoard[column, row] is { DropState: not DropState_None }) return true;
            }
        }

        return false;
    }

    /// <summary>Fences close both ways round the corner between two cells that touch diagonally.</summary>
    protected bool isSlantBlockedByFence(CoordinateInt pos, CoordinateInt source)
    {
        if (!_level.ExistFenceThisRound) return false;

        CoordinateInt vertical = new(0, source.row - pos.row);
        CoordinateInt horizontal = new(source.column - pos.column, 0);
        return (isFence(pos, vertical) || isFence(source, -horizontal)) && (isFence(pos, horizontal) || isFence(source, -vertical));
    }

    protected bool isFence(CoordinateInt pos, CoordinateInt direction) =>
        _level.ExistFenceThisRound && _level.checkItemFenceExist(pos.column, pos.row, direction);

    /// <summary>What the player sees at a portal's entrance while the piece itself comes out of the exit.</summary>
    protected Pieces createTransmitCopy(Pieces pieces, CoordinateInt pos, MatchVec2 currentPos)
    {
        Pieces copy = new()
        {
            Column = pos.column,
            Row = pos.row,
            CurrentPos = currentPos,
            PiecesType = pieces.PiecesType,
            DropState = pieces.DropState,
            DropType = pieces.DropType,
        };
        copy.changePiecesEffect(pieces.effectType);
        copy.changePiecesLevel(pieces.ItemLevel);
        _level.transmitCopyList.Add(copy);
        return copy;
    }

    /// <summary>The copy of a cover that travels with the piece; none when nothing does.</summary>
    protected ItemBase? createTransmitCopyOfCover(ItemBase? cover, Pieces pieces, Pieces copy)
    {
        if (cover is not IPiecesRider rider || rider.AttachPieces != pieces || !cover.isMatchStateNone()) return null;

        ItemBase coverCopy = cover is ItemFly
            ? new ItemFly(cover.ItemLevel) { AttachPieces = copy }
            : new ItemIceBox(cover.ItemLevel) { AttachPieces = copy };
        coverCopy.Column = copy.Column;
        coverCopy.Row = copy.Row;
        coverCopy.CurrentPos = copy.CurrentPos;
        _level.transmitCopyList.Add(coverCopy);
        return coverCopy;
    }
}
