namespace MatchThree;

/// <summary>The base class of everything in a cell: pieces and board items. It contains only data, which the rules change.</summary>
public abstract class BlockBase
{
    public BlockTypeEnum BlockType;

    /// <summary>Hit points, size or stage. The virtual property <see cref="ItemLevel"/> gives access to it.</summary>
    protected int _itemLevel;

    /// <summary>The number of locks, so that several rules can lock the block at once. A count below 0 means unlocked.</summary>
    public int beMatchLockedTimes;

    /// <summary>The ids of the blasts that have already hit this block. Only used by blocks that take one hit per blast.</summary>
    public ulong[]? recordBrokenIDList;
    public int brokenIdIndex = -1;

    public int Column = -1;
    public int Row = -1;

    public MatchState MatchState;
    public MatchRecoverState MatchRecoverState;
    public DropState DropState;
    public DropType DropType;

    /// <summary>The direction in which the block is moving, and that of its last completed step (second drop model).</summary>
    public CoordinateInt MoveDirection;
    public CoordinateInt LastMoveDirection;

    public float MatchProcessTime;
    public float MatchRecoverTime;
    public float OverToDeleteTime;

    public float MoveSpeed;
    public bool ArriveTargetPos;
    public float SpeedX;
    public float SpeedY;
    public MatchVec2 CurrentPos;

    /// <summary>A temporary mark for the rules. 1 marks a piece that waits for an automatic match.</summary>
    public int Tag;

    public readonly ulong objUUID;

    protected BlockBase()
    {
        // These setters are virtual, because a block over several cells decides which part stores the level.
        ElementType = Ele_Init;
        ItemLevel = 0;
        objUUID = MatchUUIDCreator.getInstance().getUUID();
    }

    public virtual MyElement ElementType { get; set; }

    public virtual int ItemLevel
    {
        get => _itemLevel;
        set => _itemLevel = value;
    }

    public virtual ulong ObjUUID => objUUID;

    public virtual void onDelete()
    {
    }

    public virtual bool isMatchStateNone() => MatchState == MatchState_None;
    public virtual bool isMatchRecoverStateNone() => MatchRecoverState == MatchRecover_None;
    public virtual bool isDropStateNone() => DropState == DropState_None;

    public virtual void increaseBeMatchLock() => beMatchLockedTimes++;
    public virtual void decreaseBeMatchLock() => beMatchLockedTimes--;
    public virtual bool isBeMatchLocked() => beMatchLockedTimes > 0;

    /// <summary>Whether the block moves along a column or row, not diagonally.</summary>
    public bool isMoveStraight() => Cof_DropModel == 1
        ? DropType == DropType_Vertical
        : MoveDirection.column == 0 || MoveDirection.row == 0;

    public bool checkBrokenIDRepeat(ulong matchID)
    {
        if (recordBrokenIDList == null) return false;
        for (int i = 0; i <= brokenIdIndex; i++)
        {
            if (recordBrokenIDList[i] == matchID) return true;
        }

        return false;
    }

    public void recordBrokenID(ulong matchID)
    {
        if (recordBrokenIDList == null) return;
        recordBrokenIDList[++brokenIdIndex] = matchID;
    }

    public override string ToString() => $"{ElementType} #{objUUID} at ({Column}, {Row})";
}
