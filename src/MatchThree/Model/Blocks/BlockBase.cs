namespace MatchThree;

/// <summary>Anything that stands in a cell: a piece or a board item. Plain data; the rules move it from state to state.</summary>
public abstract class BlockBase
{
    public BlockTypeEnum BlockType;

    /// <summary>Hit points, size or stage, behind the virtual <see cref="ItemLevel"/>.</summary>
    protected int _itemLevel;

    /// <summary>Locks are counted, so that several rules can hold one; a count below zero reads as unlocked.</summary>
    public int beMatchLockedTimes;

    /// <summary>The blasts that already hit this block, in blocks that take one hit a blast.</summary>
    public ulong[]? recordBrokenIDList;
    public int brokenIdIndex = -1;

    public int Column = -1;
    public int Row = -1;

    public MatchState MatchState;
    public MatchRecoverState MatchRecoverState;
    public DropState DropState;
    public DropType DropType;

    /// <summary>The step that the block is taking, and the last one it finished (second drop model).</summary>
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

    /// <summary>Scratch mark of the rules; 1 marks a piece that waits for an automatic match.</summary>
    public int Tag;

    public readonly ulong objUUID;

    protected BlockBase()
    {
        // Through the virtual setters: a block of several cells decides there whose level it is.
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

    /// <summary>The block moves along a column or a row, not across.</summary>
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
