namespace MatchThree;

/// <summary>The directions on the board. Don't reorder these lists: neighbours are visited in this order, and random choices depend on it.</summary>
public static class MatchDefine
{
    /// <summary>Six colours and the balloon.</summary>
    public const int NumPiecesType = 7;

    public static readonly CoordinateInt CoorDirection_Top = new(0, 1);
    public static readonly CoordinateInt CoorDirection_Bottom = new(0, -1);
    public static readonly CoordinateInt CoorDirection_Left = new(-1, 0);
    public static readonly CoordinateInt CoorDirection_Right = new(1, 0);
    public static readonly CoordinateInt CoorDirection_TopLeft = new(-1, 1);
    public static readonly CoordinateInt CoorDirection_TopRight = new(1, 1);
    public static readonly CoordinateInt CoorDirection_BottomLeft = new(-1, -1);
    public static readonly CoordinateInt CoorDirection_BottomRight = new(1, -1);

    public static readonly List<CoordinateInt> FourCoorDirectionList =
        [CoorDirection_Top, CoorDirection_Bottom, CoorDirection_Left, CoorDirection_Right];

    public static readonly List<CoordinateInt> FourSlatDirectionList =
        [CoorDirection_TopLeft, CoorDirection_TopRight, CoorDirection_BottomLeft, CoorDirection_BottomRight];

    public static readonly List<CoordinateInt> EightCoorDirectionList = [.. FourCoorDirectionList, .. FourSlatDirectionList];
}
