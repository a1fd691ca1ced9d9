namespace MatchThree;

/// <summary>
/// The second drop model: pieces flow along the move lines of the board, which lead down, up, sideways or through portals. When a piece
/// reaches its cell and the next one is free, it continues without stopping.
/// </summary>
public sealed partial class DropControlV2(MatchDataPool level) : DropControlBase(level, 2)
{
    /// <summary>Seconds for which a cell stays locked after a piece has left it, so that the pieces behind start one after another.</summary>
    const float CellLockTime = 0.045f;

    /// <summary>Remaining lock times below this count as zero.</summary>
    const float LockOver = 0.005f;
    const float WaitOver = 0.001f;

    /// <summary>How far from its cell a piece may be to count as arrived, as a fraction of the distance that it moves in a frame.</summary>
    const float ArriveTolerance = 0.4f;

    const float SlantLength = 1.4142135f;

    /// <summary>Pieces that came to rest in the last frame. Matches prefer them as the place for a special piece.</summary>
    readonly List<Pieces> recordMovedOverJustList = [];

    readonly List<Pieces> recordMovingList = [];
    readonly List<LockPosTime> movePosLockList = [];
    readonly List<Pieces> reportList = [];

    struct LockPosTime(CoordinateInt pos, float time)
    {
        public CoordinateInt pos = pos;
        public float time = time;
    }

    public override void piecesStartingMove(Pieces pieces, CoordinateInt direction)
    {
        pieces.MoveDirection = direction;
        pieces.DropState = DropState_Dropping;
        pieces.MoveSpeed = Cof_VerticalDropSpeedStart;
        recordMovingList.Add(pieces);
    }

    public override void update(float dt)
    {
        updateMovePosUnlock(dt);
        updatePiecesMove(dt);
        updateTransmitCopyPiecesMove();
        GameDirector.getInstance().updatePiecesMoveComplete();
        checkPiecesMove();
        resumePiecesMovedOverJust();
        checkPiecesOverMove(dt);
    }

    public override bool handleComplete() =>
        !_level.isGlobalDropLocked()
        && movePosLockList.Count == 0
        && recordMovedOverJustList.Count == 0
        && moveOverWaitTime <= WaitOver
        && !isAnyPiecesDropping();

    void increaseMovePosLock(CoordinateInt pos)
    {
        movePosLockList.Add(new LockPosTime(pos, CellLockTime));
        _level.increaseStateAtColumnRow(pos.column, pos.row, ChessBoardState_ForbidFill, 1);
    }

    void updateMovePosUnlock(float dt)
    {
        for (int i = 0; i < movePosLockList.Count;)
        {
            LockPosTime cellLock = movePosLockList[i];
            cellLock.time -= dt;
            if (cellLock.time > LockOver)
            {
                movePosLockList[i++] = cellLock;
                continue;
            }

            _level.decreaseStateAtColumnRow(cellLock.pos.column, cellLock.pos.row, ChessBoardState_ForbidFill, 1);
            movePosLockList.RemoveAt(i);
        }
    }

    void updatePiecesMove(float dt)
    {
        for (int i = 0; i < recordMovingList.Count; i++)
        {
            Pieces pieces = recordMovingList[i];
            if (pieces.DropState != DropState_Dropping) continue;
            if (!pieces.isMatchStateNone())
            {
                pieces.DropState = DropState_None;
                continue;
            }

            if (pieces.MoveSpeed < Cof_VerticalDropMaxSpeed)
            {
                pieces.MoveSpeed = MathF.Min(pieces.MoveSpeed + Cof_VerticalDropSpeedUp * dt, Cof_VerticalDropMaxSpeed);
            }

            CoordinateInt direction = pieces.MoveDirection;
            float step = pieces.MoveSpeed * dt;
            if (direction.column != 0 && direction.row != 0) step /= SlantLength;
            pieces.CurrentPos += new MatchVec2(direction.column * step, direction.row * step);
            checkMovingPiecesArriveTargetPos(pieces, step);
        }
    }

    void checkMovingPiecesArriveTargetPos(Pieces pieces, float step)
    {
        MatchVec2 target = _level.pointForColumnRow(pieces.Column, pieces.Row);
        CoordinateInt direction = pieces.MoveDirection;
        float tolerance = ArriveTolerance * step;
        bool arrived = (direction.column != 0 && (target.x - pieces.CurrentPos.x) * direction.column <= tolerance)
            || (direction.row != 0 && (target.y - pieces.CurrentPos.y) * direction.row <= tolerance);
        if (!arrived) return;
        pieces.ArriveTargetPos = true;
        pieces.CurrentPos = target;
    }

    void resumePiecesMovedOverJust()
    {
        for (int i = 0; i < recordMovedOverJustList.Count; i++) recordMovedOverJustList[i].MovedOverJust = false;
        recordMovedOverJustList.Clear();
    }

    /// <summary>Stops the pieces that have arrived and can't continue, and reports all moving pieces.</summary>
    void checkPiecesOverMove(float dt)
    {
        if (moveOverWaitTime > 0.0001f) moveOverWaitTime -= dt;

        reportList.Clear();
        int moving = 0;
        for (int i = 0; i < recordMovingList.Count; i++)
        {
            Pieces pieces = recordMovingList[i];
            bool matching = !pieces.isMatchStateNone();
            if (!matching) reportList.Add(pieces);
            if (pieces.DropState != DropState_None && !pieces.ArriveTargetPos)
            {
                recordMovingList[moving++] = pieces;
                continue;
            }

            pieces.ArriveTargetPos = false;
            pieces.CurrentPos = _level.pointForColumnRow(pieces.Column, pieces.Row);
            pieces.DropState = DropState_None;
            pieces.LastMoveDirection = pieces.MoveDirection;
            pieces.MoveDirection = default;
            pieces.MoveSpeed = 0;
            pieces.MovedOverJust = true;
            if (!matching) recordMovedOverJustList.Add(pieces);
            moveOverWaitTime = Cof_Time_DropOverDelay;
        }

        recordMovingList.RemoveRange(moving, recordMovingList.Count - moving);

        for (int i = 0; i < _level.transmitCopyList.Count; i++)
        {
            if (_level.transmitCopyList[i] is Pieces copy) reportList.Add(copy);
        }

        if (reportList.Count == 0) return;
        MsgPiecesDrop msg = ObjectCache.INS()._MsgPiecesDrop;
        msg.piecesDropList = reportList;
        post(msg);
        msg.Reset();
    }
}
