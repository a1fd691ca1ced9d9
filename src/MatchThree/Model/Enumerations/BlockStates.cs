namespace MatchThree;

/// <summary>The two types of blocks.</summary>
public enum BlockTypeEnum
{
    Block_None = 0,
    Block_Pieces = 1,
    Block_Item = 2,
}

/// <summary>The progress of a block's destruction.</summary>
public enum MatchState
{
    MatchState_None = 0,
    MatchState_Matching = 1,
    MatchState_MatchOver = 2,
}

/// <summary>Whether a block is still recovering from a hit. Until then, it ignores further hits.</summary>
public enum MatchRecoverState
{
    MatchRecover_None = 0,
    MatchRecover_Ing = 1,
}

/// <summary>Whether a block is moving to another cell.</summary>
public enum DropState
{
    DropState_None = 0,
    DropState_Dropping = 1,
}

/// <summary>The direction in which a block falls (first drop model).</summary>
public enum DropType
{
    DropType_None = 0,
    DropType_Vertical = 1,
    DropType_SlantLeft = 2,
    DropType_SlantRight = 3,
}
