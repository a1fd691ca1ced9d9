namespace MatchThree;

/// <summary>The two families of blocks.</summary>
public enum BlockTypeEnum
{
    Block_None = 0,
    Block_Pieces = 1,
    Block_Item = 2,
}

/// <summary>How far a block's destruction has come.</summary>
public enum MatchState
{
    MatchState_None = 0,
    MatchState_Matching = 1,
    MatchState_MatchOver = 2,
}

/// <summary>Whether a block still shakes off a hit that it survived.</summary>
public enum MatchRecoverState
{
    MatchRecover_None = 0,
    MatchRecover_Ing = 1,
}

/// <summary>Whether a block is on its way to another cell.</summary>
public enum DropState
{
    DropState_None = 0,
    DropState_Dropping = 1,
}

/// <summary>The way a block falls in the first drop model.</summary>
public enum DropType
{
    DropType_None = 0,
    DropType_Vertical = 1,
    DropType_SlantLeft = 2,
    DropType_SlantRight = 3,
}
