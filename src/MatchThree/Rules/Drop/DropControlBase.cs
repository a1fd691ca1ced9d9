namespace MatchThree;

/// <summary>What both drop models share: which cells can receive and release pieces, what portals show, and what spawners create.</summary>
public abstract partial class DropControlBase(MatchDataPool level, int dropVersionCode) : BaseControl
{
    public readonly int DropVersionCode = dropVersionCode;

    protected readonly MatchDataPool _level = level;

    private protected readonly SlideLoopGuard slideLoopGuard = new(level);

    /// <summary>Seconds to wait after the last piece has come to rest, before the turn can end.</summary>
    protected float moveOverWaitTime;

    public override void initData()
    {
        slideLoopGuard.initData();
        findDropKinds();
    }

    /// <summary>Starts moving a piece into its cell (second drop model).</summary>
    public virtual void piecesStartingMove(Pieces pieces, CoordinateInt direction) { }

    /// <summary>Starts dropping a piece into its cell (first drop model).</summary>
    public virtual void piecesIntoDropping(Pieces pieces, DropType dropType, bool transDrop, bool checkFollowBefore) { }

    /// <summary>Finds the resting pieces that will follow a moving one, nearest first (second drop model).</summary>
    public virtual void findFollowers(Pieces moving, List<Pieces> followers) => followers.Clear();

    /// <summary>Finds the piece ahead of a moving one, if any, and the last free cell before it (second drop model).</summary>
    public virtual Pieces? findLeader(Pieces moving, out CoordinateInt end)
    {
        end = new CoordinateInt(moving.Column, moving.Row);
        return null;
    }

    /// <summary>Whether the cell is free and can receive a piece.</summary>
    protected bool isNeedFillColumnRow(int column, int row) =>
        _level.isValidColumnRow(column, row)
        && _level._chessBoard[column, row] == null
        && _level._tiles[column, row] != null
        && !_level._items[column, row].isHaveOccupyTerrain()
        && !_level.getExistStateAtColumnRow(column, row, ChessBoardState_ForbidFill)
        && _level.isMatchValidAtColumnRow(column, row);

    /// <summary>Whether a piece in the cell can move on from there.</summary>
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

    /// <summary>Whether a cover blocks the piece: it brings its own, and the cell has room for only one.</summary>
    protected bool isCoverInTheWay(Pieces pieces, int column, int row) =>
        isCoverWaiting(column, row)
        && _level._items[pieces.Column, pieces.Row].topOrderItem is IAttachedToPiece attached
        && attached.AttachPieces == pieces;

    /// <summary>Whether the cell has a cover that stays: it isn't breaking, and isn't attached to a piece that has just moved on.</summary>
    protected bool isCoverWaiting(int column, int row) =>
        _level._items[column, row].topOrderItem is { } cover
        && cover.isMatchStateNone()
        && (cover is not IAttachedToPiece { AttachPieces: { } carrier } || (carrier.Column == column && carrier.Row == row));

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

    /// <summary>Whether fences block both ways round the corner between two cells that touch diagonally.</summary>
    protected bool isSlantBlockedByFence(CoordinateInt pos, CoordinateInt source)
    {
        if (!_level.ExistFenceThisRound) return false;

        CoordinateInt vertical = new(0, source.row - pos.row);
        CoordinateInt horizontal = new(source.column - pos.column, 0);
        return (isFence(pos, vertical) || isFence(source, -horizontal)) && (isFence(pos, horizontal) || isFence(source, -vertical));
    }

    protected bool isFence(CoordinateInt pos, CoordinateInt direction) =>
        _level.ExistFenceThisRound && _level.checkItemFenceExist(pos.column, pos.row, direction);

    /// <summary>Creates the copy of a piece that is shown at a portal's entrance while the piece itself comes out of the exit.</summary>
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

    /// <summary>Copies the cover that travels with the piece. Returns null if there is none.</summary>
    protected ItemBase? createTransmitCopyOfCover(ItemBase? cover, Pieces pieces, Pieces copy)
    {
        if (cover is not IAttachedToPiece attached || attached.AttachPieces != pieces || !cover.isMatchStateNone()) return null;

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
