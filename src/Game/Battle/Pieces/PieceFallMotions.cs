/*
 * Turns one step of a falling piece into the name of an animation, in two lookups. TypeOf maps the
 * direction and a landing flag to a type, and NameOf maps that type to a name. Neither keeps any
 * state, so the type used before must be passed in for NameOf to tell a landing after a turn from
 * a straight one.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>
/// Turn types stand for diagonal steps that go on, Drop types for the step that ends a fall. None
/// comes first and so is the value of an unset field.
/// </summary>
public enum EPiecesCommonAnimationType
{
    None, TurnLeftDown, DropLeftDown, TurnLeftTop, DropLeftTop, TurnRightDown, DropRightDown,
    TurnRightTop, DropRightTop, DropDown, DropTop, DropLeft, DropRight,
}

/// <summary>Selects the animation of a falling piece: it leans into turns, and squashes on the side where it lands.</summary>
static class PieceFallMotions
{
    /// <summary>
    /// Row -1 is down and row 1 is up. A straight step that goes on, such as (0, -1, false), gives
    /// None, and so does a direction with a part outside -1 to 1.
    /// </summary>
    public static EPiecesCommonAnimationType TypeOf(CoordinateInt direction, bool isDropEnd) => (direction.column, direction.row, isDropEnd) switch
    {
        (-1, -1, false) => EPiecesCommonAnimationType.TurnLeftDown,
        (1, -1, false) => EPiecesCommonAnimationType.TurnRightDown,
        (-1, 1, false) => EPiecesCommonAnimationType.TurnLeftTop,
        (1, 1, false) => EPiecesCommonAnimationType.TurnRightTop,
        (0, -1, true) => EPiecesCommonAnimationType.DropDown,
        (0, 1, true) => EPiecesCommonAnimationType.DropTop,
        (-1, 0, true) => EPiecesCommonAnimationType.DropLeft,
        (1, 0, true) => EPiecesCommonAnimationType.DropRight,
        (-1, -1, true) => EPiecesCommonAnimationType.DropLeftDown,
        (-1, 1, true) => EPiecesCommonAnimationType.DropLeftTop,
        (1, -1, true) => EPiecesCommonAnimationType.DropRightDown,
        (1, 1, true) => EPiecesCommonAnimationType.DropRightTop,
        _ => EPiecesCommonAnimationType.None,
    };

    /// <summary>
    /// The earlier type matters for DropDown alone: after TurnLeftDown it gives
    /// "Ani_Pieces_Drop_LeftDown", after None "Ani_Pieces_Drop_Down". None has no name of its own
    /// and shares the last arm with DropRight.
    /// </summary>
    public static string NameOf(EPiecesCommonAnimationType type, EPiecesCommonAnimationType before) => type switch
    {
        EPiecesCommonAnimationType.TurnLeftDown => "Ani_Pieces_Turn_LeftDown",
        EPiecesCommonAnimationType.DropLeftDown => "Ani_Pieces_Drop_LeftDown",
        EPiecesCommonAnimationType.TurnLeftTop => "Ani_Pieces_Turn_LeftUp",
        EPiecesCommonAnimationType.DropLeftTop => "Ani_Pieces_Drop_LeftUp",
        EPiecesCommonAnimationType.TurnRightDown => "Ani_Pieces_Turn_RightDown",
        EPiecesCommonAnimationType.DropRightDown => "Ani_Pieces_Drop_RightDown",
        EPiecesCommonAnimationType.TurnRightTop => "Ani_Pieces_Turn_RightUp",
        EPiecesCommonAnimationType.DropRightTop => "Ani_Pieces_Drop_RightUp",
        // After a turn the piece lands on the side that it came from.
        EPiecesCommonAnimationType.DropDown when before == EPiecesCommonAnimationType.TurnLeftDown => "Ani_Pieces_Drop_LeftDown",
        EPiecesCommonAnimationType.DropDown when before == EPiecesCommonAnimationType.TurnRightDown => "Ani_Pieces_Drop_RightDown",
        EPiecesCommonAnimationType.DropDown => "Ani_Pieces_Drop_Down",
        EPiecesCommonAnimationType.DropTop => "Ani_Pieces_Drop_Up",
        EPiecesCommonAnimationType.DropLeft => "Ani_Pieces_Drop_Left",
        _ => "Ani_Pieces_Drop_Right",
    };
}
