namespace MatchThree;

/// <summary>The two ends of a portal.</summary>
public enum ItemTransmitTypeEnum
{
    TransmitType_In = 1,
    TransmitType_Out = 2,
}

/// <summary>The corner of a two by two item that a part occupies.</summary>
public enum SquareCornerTypeEnum
{
    SquareCorner_None = 0,
    SquareCorner_LeftTop = 1,
    SquareCorner_RightTop = 2,
    SquareCorner_RightBottom = 3,
    SquareCorner_LeftBottom = 4,
}

public enum DirectionTypeEnum
{
    Direction_None = 0,
    Direction_Top = 1,
    Direction_Right = 2,
    Direction_Down = 3,
    Direction_Left = 4,
}

public static class DirectionTypes
{
    /// <summary>The offset of the next cell in this direction; (0, 0) for no direction.</summary>
    public static CoordinateInt toStep(this DirectionTypeEnum direction) => direction switch
    {
        Direction_Top => CoorDirection_Top,
        Direction_Right => CoorDirection_Right,
        Direction_Down => CoorDirection_Bottom,
        Direction_Left => CoorDirection_Left,
        _ => default,
    };
}

/// <summary>The shape of a conveyor cell in which the belt changes direction.</summary>
public enum CornerTypeEnum
{
    Corner_None = 0,
    Corner_Down_Right = 1,
    Corner_Left_Down = 2,
    Corner_Top_Left = 3,
    Corner_Right_Top = 4,
    Corner_Right_Down = 5,
    Corner_Down_Left = 6,
    Corner_Left_Top = 7,
    Corner_Top_Right = 8,
}

/// <summary>The states of a magic box.</summary>
public enum EleMBState
{
    MB_State_None = 0,
    MB_State_Normal = 1,
    MB_State_WaitStrike = 2,
    MB_State_Recovering = 3,
}

/// <summary>The states of a rocket shell.</summary>
public enum EleRSState
{
    RS_State_None = 0,
    RS_State_Normal = 1,
    RS_State_WaitLaunch = 2,
    Rs_State_Recovering = 3,
}
