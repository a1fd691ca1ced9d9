namespace MatchThree;

public sealed partial class ItemControl
{
    /// <summary>Links the conveyor cells and determines where their belts turn a corner.</summary>
    public void processTransBoard()
    {
        foreach (ItemTransBoard board in elements(Ele_TransBoard))
        {
            ItemTransBoard? feeder = getTransBoardWithTarget(board.Column, board.Row);
            if (feeder == null) MatchLog.warn($"Conveyor at ({board.Column}, {board.Row}) does not move: no conveyor leads there");
            else feeder.TargetTransBoard = board;
            if (itemsAt(board).piecesOrderItem is ItemMultiLink item)
            {
                MatchLog.warn($"Conveyor at ({board.Column}, {board.Row}) does not move: it would tear apart {item.ElementType}");
            }

            board.TransLongDistance = !level.checkTwoPosAdjacent(board.Column, board.Row, board.TransColumn, board.TransRow);
            if (!board.TransLongDistance && feeder != null) board.CornerType = getCornerType(feeder, board);
        }
    }

    /// <summary>Moves the contents of every conveyor cell one step along its belt. Returns false if the level has no conveyors.</summary>
    public bool checkTransBoard()
    {
        List<BlockBase> boards = elements(Ele_TransBoard);
        if (boards.Count == 0) return false;

        foreach (ItemTransBoard board in boards)
        {
            if (!board.HadTransOver && couldRun(board)) transBoardRunWithFixedBoard(board);
        }

        foreach (ItemTransBoard board in boards) board.HadTransOver = false;
        return true;
    }

    /// <summary>Moves a belt one step. Goes backwards along it, so that each cell is emptied before it is filled.</summary>
    void transBoardRunWithFixedBoard(ItemTransBoard first)
    {
        (Pieces? firstPieces, List<ItemBase> firstItems) = takeContents(first);
        ItemTransBoard to = first;
        for (ItemTransBoard from = getFeeder(first); from != first; from = getFeeder(from))
        {
            from.HadTransOver = true;
            (Pieces? pieces, List<ItemBase> items) = takeContents(from);
            putContents(from, to, pieces, items);
            to = from;
        }

        first.HadTransOver = true;
        putContents(first, to, firstPieces, firstItems);
    }

    (Pieces? pieces, List<ItemBase> items) takeContents(ItemTransBoard board)
    {
        List<ItemBase> items = [];
        itemsAt(board).removeAwayWithTransBoard(items);
        Pieces? pieces = level._chessBoard[board.Column, board.Row];
        level._chessBoard[board.Column, board.Row] = null;
        return (pieces, items);
    }

    void putContents(ItemTransBoard from, ItemTransBoard to, Pieces? pieces, List<ItemBase> items)
    {
        level.addPiecesAtColumnRow(pieces, to.Column, to.Row);
        level.addItemsAtColumnRow(items, to.Column, to.Row);
        post(new MsgItemTransBoard(from, to, pieces, items));
    }

    /// <summary>
    /// Whether the belt can move. It must form a closed loop, as an open end would lose a piece in every step. It must not pass holes, where
    /// pieces couldn't be reached, or items that cover several cells, which would be torn apart.
    /// </summary>
    bool couldRun(ItemTransBoard board)
    {
        ItemTransBoard? from = board;
        do
        {
            if (level._tiles[from.Column, from.Row] == null || itemsAt(from).piecesOrderItem is ItemMultiLink) return false;
            from = getTransBoardWithTarget(from.Column, from.Row);
        }
        while (from != null && from != board);
        return from != null;
    }

    ItemTransBoard getFeeder(ItemTransBoard board) => getTransBoardWithTarget(board.Column, board.Row)!;

    ItemTransBoard? getTransBoardWithTarget(int column, int row)
    {
        foreach (ItemTransBoard board in elements(Ele_TransBoard))
        {
            if (board.TransColumn == column && board.TransRow == row) return board;
        }

        return null;
    }

    CornerTypeEnum getCornerType(ItemTransBoard feeder, ItemTransBoard board)
    {
        CoordinateInt cell = new(board.Column, board.Row);
        DirectionTypeEnum comesFrom = level.getDirectionWithTwoPos(cell, new CoordinateInt(feeder.Column, feeder.Row));
        DirectionTypeEnum goesTo = level.getDirectionWithTwoPos(cell, new CoordinateInt(board.TransColumn, board.TransRow));
        if (!level.checkTwoPosAdjacent(feeder.Column, feeder.Row, board.Column, board.Row)) return Corner_None;

        return (comesFrom, goesTo) switch
        {
            (Direction_Right, Direction_Top) => Corner_Right_Top,
            (Direction_Right, Direction_Down) => Corner_Right_Down,
            (Direction_Down, Direction_Right) => Corner_Down_Right,
            (Direction_Down, Direction_Left) => Corner_Down_Left,
            (Direction_Left, Direction_Top) => Corner_Left_Top,
            (Direction_Left, Direction_Down) => Corner_Left_Down,
            (Direction_Top, Direction_Right) => Corner_Top_Right,
            (Direction_Top, Direction_Left) => Corner_Top_Left,
            _ => Corner_None,
        };
    }
}
