/*
 * Moves falling pieces frame by frame and decides when they come to rest. update first advances
 * the pieces already in motion, then lets GameDirector handle completed moves, and only then
 * starts new falls, which therefore move for the first time in the next frame. The grid runs ahead
 * of the picture: Column and Row name the cell a piece is heading for, and CurrentPos approaches
 * it. normalDropList holds the pieces to advance, and moveOverWaitTime delays the end of the turn
 * after a landing.
 */
namespace MatchThree;

/// <summary>
/// The first drop model: pieces always fall towards row 0, slide diagonally where nothing can come from above, and pass through portals one
/// at a time. Speeds are distances per frame.
/// </summary>
public sealed partial class DropControl(MatchDataPool level) : DropControlBase(level, 1)
{
    /// <summary>
    /// The countdown stops at or slightly below zero, so the end is tested against a small limit
    /// and not for equality.
    /// </summary>
    const float WaitOver = 0.001f;

    /// <summary>How far a piece may overlap the one below before its position is corrected.</summary>
    const float FollowTolerance = 0.01f;

    /// <summary>The cells that a slide may fill in this pass: all except those that a piece has just slid out of.</summary>
    bool[,] _needSlantDrop = new bool[0, 0];

    /// <summary>All moving pieces except those inside a portal.</summary>
    readonly List<Pieces> normalDropList = [];

    /// <summary>Pieces that started to fall in this frame.</summary>
    readonly List<Pieces> newCreateNeedDropList = [];

    /// <summary>
    /// Pieces and portal copies to report after moving, collected anew each frame.
    /// </summary>
    readonly List<Pieces> reportList = [];
    /// <summary>
    /// Reused between frames: checkPiecesCreate fills it and piecesCreateNew empties it.
    /// </summary>
    readonly List<ItemPiecesCreate> needCreateList = [];

    public override void initData()
    {
        _needSlantDrop = new bool[MatchDataPool.TotalNumColumns, MatchDataPool.TotalNumRows];
        // Needs the new array, because it fills the flags by the array's own size.
        allowEverySlant();
        base.initData();
    }

    public override void update(float dt)
    {
        updatePiecesDrop(dt);
        GameDirector.getInstance().updatePiecesMoveComplete();
        checkPiecesDrop();
        report(newCreateNeedDropList);
        newCreateNeedDropList.Clear();
    }

    /// <summary>
    /// Portal copies aren't in the grid, so only real pieces can hold up the end of the turn.
    /// </summary>
    public override bool handleComplete() => !_level.isGlobalDropLocked() && moveOverWaitTime <= WaitOver && !isAnyPiecesDropping();

    public override void piecesIntoDropping(Pieces pieces, DropType dropType, bool transDrop, bool checkFollowBefore)
    {
        pieces.DropState = DropState_Dropping;
        pieces.DropType = dropType;
        pieces.SpeedX = 0;
        pieces.SpeedY = 0;
        if (dropType == DropType_Vertical) pieces.SpeedY = transDrop ? -Cof_TransDropSpeedStart : -Cof_VerticalDropSpeedStart;
        // A piece in a portal is moved by updateTransmitingPieces. Listed here too, it would move
        // twice per frame.
        if (!transDrop) normalDropList.Add(pieces);
        newCreateNeedDropList.Add(pieces);

        if (!checkFollowBefore || pieces.Row < 2) return;
        Pieces? below = _level._chessBoard[pieces.Column, pieces.Row - 1];
        // A new piece lines up exactly one tile behind the falling one and takes its speed, so a
        // column comes in without gaps.
        if (below is { DropState: DropState_Dropping, DropType: DropType_Vertical }) follow(pieces, below);
    }

    void updatePiecesDrop(float dt)
    {
        if (moveOverWaitTime > 0.0001f) moveOverWaitTime -= dt;

        // Cleared before the portals are updated, since they add to the same list.
        reportList.Clear();
        updateTransmitingPieces(dt);

        // Skip pieces that are added during the loop: they come out of a portal and have already moved in this frame.
        int count = normalDropList.Count;
        for (int i = 0; i < count; i++)
        {
            updateFixedPiecesDrop(normalDropList[i], dt);
            if (normalDropList[i].isMatchStateNone()) reportList.Add(normalDropList[i]);
        }

        report(reportList);
        // Comes after the report, so the copies' last positions are sent before their removal, and
        // before the clean-up below, which then keeps pieces that have just joined the list.
        checkTransmitEnd();

        // Compacts the list in place and keeps its order. From moving A, resting B and moving C, A
        // stays at 0, C goes to 1, and the one entry left at the end is cut off.
        int moving = 0;
        for (int i = 0; i < normalDropList.Count; i++)
        {
            Pieces pieces = normalDropList[i];
            if (pieces.DropState != DropState_None)
            {
                normalDropList[moving++] = pieces;
                continue;
            }

            pieces.DropType = DropType_None;
            pieces.SpeedX = 0;
            pieces.SpeedY = 0;
        }

        normalDropList.RemoveRange(moving, normalDropList.Count - moving);
    }

    void updateFixedPiecesDrop(Pieces pieces, float dt)
    {
        if (pieces.DropState != DropState_Dropping) return;
        if (!pieces.isMatchStateNone())
        {
            // A piece that is matched in mid-air stops where it is, without snapping to its cell
            // or starting the wait.
            pieces.DropState = DropState_None;
            return;
        }

        updateSpeed(pieces, dt);
        MatchVec2 target = _level.pointForColumnRow(pieces.Column, pieces.Row);
        MatchVec2 pos = pieces.CurrentPos;

        bool arrived = false;
        if (pos.x != target.x)
        {
            bool fromLeft = pos.x < target.x;
            pos.x += pieces.SpeedX;
            arrived = fromLeft ? pos.x >= target.x : pos.x <= target.x;
        }

        if (pos.y > target.y)
        {
            pos.y += pieces.SpeedY;
            // Reaching the target on one axis is enough. Both should be reached together in a
            // slide, but rounding may put one slightly ahead.
            arrived |= pos.y <= target.y;
        }
        else
        {
            arrived = true;
        }

        if (!arrived)
        {
            // Continuing keeps the overshoot in y, so no distance is lost. From 52 at speed -5
            // with the target at 50, the piece is at 47 and heads on from there. Only x is set
            // exactly, as a vertical fall never corrects it.
            pieces.CurrentPos = pos;
        }
        else if (isNeedFillColumnRow(pieces.Column, pieces.Row - 1) && !isClosedBelow(pieces))
        {
            // Continue to the next cell without stopping, at the current speed.
            if (pieces.DropType != DropType_Vertical) pos.x = target.x;
            pieces.DropType = DropType_Vertical;
            pieces.CurrentPos = pos;
            moveInGrid(pieces, pieces.Column, pieces.Row - 1);
        }
        else
        {
            pieces.DropState = DropState_None;
            pieces.CurrentPos = target;
            // Each landing restarts the wait, so it runs from the last one.
            moveOverWaitTime = Cof_Time_DropOverDelay;
            return;
        }

        if (pieces.DropType == DropType_Vertical) fixedVecticalDropPosAndSpeed(pieces);
    }

    static void updateSpeed(Pieces pieces, float dt)
    {
        if (pieces.DropType == DropType_Vertical)
        {
            pieces.SpeedX = 0;
            // Falling speeds are negative, so Max is what limits them: with a maximum of 9, -9.5
            // becomes -9.
            pieces.SpeedY = MathF.Max(pieces.SpeedY - Cof_VerticalDropSpeedUp * dt, -Cof_VerticalDropMaxSpeed);
            return;
        }

        float step = Cof_SlantDropSpeed * dt;
        pieces.SpeedX = pieces.DropType == DropType_SlantRight ? step : -step;
        // Scaled so that both axes take equally long. With tiles 10 wide and 8 high and a step of
        // 2, x and y both need 5 frames, y at 1.6 per frame.
        pieces.SpeedY = -step * Cof_TileHeight / Cof_TileWidth;
    }

    /// <summary>Prevents a falling piece from overlapping the one below.</summary>
    void fixedVecticalDropPosAndSpeed(Pieces pieces)
    {
        // While the portal is busy, the piece ahead is the copy sinking into the entrance, because
        // the real one is already at the exit.
        Pieces? leader = _level._items[pieces.Column, pieces.Row].getFixedTypeItem(Ele_Transmit_In) is ItemTransmit { IsTransmiting: true } entrance
            ? entrance.TransmitingPieces
            : _level.getPiecesWithPos(pieces.Column, pieces.Row - 1);
        if (leader is not { DropState: DropState_Dropping, DropType: DropType_Vertical }) return;
        // With a tile height of 10, the leader at 40 and the piece at 49.5, the overlap is 0.5 and
        // the piece goes back to 50. A gap gives a negative value and is left alone.
        if (leader.CurrentPos.y + Cof_TileHeight - pieces.CurrentPos.y > FollowTolerance) follow(pieces, leader);
    }

    static void follow(Pieces pieces, Pieces leader)
    {
        pieces.CurrentPos = new MatchVec2(pieces.CurrentPos.x, leader.CurrentPos.y + Cof_TileHeight);
        pieces.SpeedY = leader.SpeedY;
    }

    bool isClosedBelow(Pieces pieces) =>
        isFence(new CoordinateInt(pieces.Column, pieces.Row), CoorDirection_Bottom) || isCoverInTheWay(pieces, pieces.Column, pieces.Row - 1);

    /// <summary>
    /// The target cell must be free, as its content is overwritten. The old cell is cleared first,
    /// while Column and Row still name it. CurrentPos is left unchanged for the frame updates to
    /// move.
    /// </summary>
    void moveInGrid(Pieces pieces, int column, int row)
    {
        _level._chessBoard[pieces.Column, pieces.Row] = null;
        _level._chessBoard[column, row] = pieces;
        pieces.Column = column;
        pieces.Row = row;
    }

    void allowEverySlant()
    {
        for (int column = 0; column < _needSlantDrop.GetLength(0); column++)
        {
            for (int row = 0; row < _needSlantDrop.GetLength(1); row++) _needSlantDrop[column, row] = true;
        }
    }

    /// <summary>
    /// The message object is shared and reset right after posting, and callers reuse the lists, so
    /// receivers must read the pieces while the message is being handled.
    /// </summary>
    static void report(List<Pieces> piecesList)
    {
        if (piecesList.Count == 0) return;
        MsgPiecesDrop msg = ObjectCache.INS()._MsgPiecesDrop;
        msg.piecesDropList = piecesList;
        post(msg);
        msg.Reset();
    }
}
