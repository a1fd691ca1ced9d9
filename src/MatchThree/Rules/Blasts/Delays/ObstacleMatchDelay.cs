namespace MatchThree;

/// <summary>A single hit on one cell.</summary>
public sealed class SingleMatchDelay(int column, int row, float time) : MatchEffectDelay(column, row, time, DelayMatch_Single)
{
    /// <summary>The id of the piece that is kept in the cell until the hit, or 0.</summary>
    public ulong TargetPiecesID;
}

/// <summary>The blast of a balloon, which hits the eight cells around it.</summary>
public sealed class BalloonMatchDelay : MatchEffectDelay
{
    public readonly int column;
    public readonly int row;
    public readonly float posX;
    public readonly float posY;

    /// <summary>The id of the balloon if it carries an effect and therefore survives the burst, otherwise 0.</summary>
    public ulong lockDropPiecesID;
    public int MatchProcessTag;

    public BalloonMatchDelay(int column, int row, float posX, float posY, float time)
        : base(column, row, time, DelayMatch_BalloonBomb)
    {
        matchInfo.matchType = MatchType_Balloon;
        this.column = column;
        this.row = row;
        this.posX = posX;
        this.posY = posY;
    }
}

public sealed class MagicStoneMatchDelay : MatchEffectDelay
{
    public readonly ItemMagicStone magicStone;
    public readonly List<CoordinateInt> willMatchList = [];
    public bool BombComplete;

    /// <summary>Seconds until the blast is over, counted from its start.</summary>
    public float DurationTime;

    public MagicStoneMatchDelay(int column, int row, ItemMagicStone magicStone, float duration, float time)
        : base(column, row, time, DelayMatch_MagicStone)
    {
        matchInfo.matchType = MatchType_MagicStone;
        this.magicStone = magicStone;
        DurationTime = duration;
    }
}

/// <summary>The blast of a 2×2 item. It spreads outwards from the four corners as a growing square.</summary>
public abstract class JellyMatchDelay : MatchEffectDelay
{
    public int MatchTimes;
    public readonly OrderedDictionary<SquareCornerTypeEnum, CoordinateInt> cornerPosList;
    public readonly OrderedDictionary<SquareCornerTypeEnum, bool> completeList;
    public readonly OrderedDictionary<SquareCornerTypeEnum, CoordinateInt> spreadBaseList;

    protected JellyMatchDelay(int column, int row, float time, DelayMatchTypeEnum type) : base(column, row, time, type)
    {
        cornerPosList = new()
        {
            { SquareCorner_LeftTop, new CoordinateInt(column, row) },
            { SquareCorner_RightTop, new CoordinateInt(column + 1, row) },
            { SquareCorner_RightBottom, new CoordinateInt(column + 1, row - 1) },
            { SquareCorner_LeftBottom, new CoordinateInt(column, row - 1) },
        };
        spreadBaseList = new()
        {
            { SquareCorner_LeftTop, CoorDirection_TopLeft },
            { SquareCorner_RightTop, CoorDirection_TopRight },
            { SquareCorner_RightBottom, CoorDirection_BottomRight },
            { SquareCorner_LeftBottom, CoorDirection_BottomLeft },
        };
        completeList = new()
        {
            { SquareCorner_LeftTop, false },
            { SquareCorner_RightTop, false },
            { SquareCorner_RightBottom, false },
            { SquareCorner_LeftBottom, false },
        };
    }
}

public sealed class JellyCakeBombMatchDelay : JellyMatchDelay
{
    public readonly ItemJellyCake JellyCake;

    public JellyCakeBombMatchDelay(int column, int row, ItemJellyCake jellyCake, float time)
        : base(column, row, time, DelayMatch_JellyCakeBomb)
    {
        matchInfo.matchType = MatchType_JellyCakeBomb;
        JellyCake = jellyCake;
    }
}

public sealed class JellyBombBombMatchDelay : JellyMatchDelay
{
    public readonly ItemJellyBomb JellyBomb;

    public JellyBombBombMatchDelay(int column, int row, ItemJellyBomb jellyBomb, float time)
        : base(column, row, time, DelayMatch_JellyBombBomb)
    {
        matchInfo.matchType = MatchType_JellyBombBomb;
        JellyBomb = jellyBomb;
    }
}

/// <summary>The blast of the prop that hits a few useful cells at once.</summary>
public sealed class RandomPropMatchDelay : MatchEffectDelay
{
    public readonly List<CoordinateInt> randomMatchPosList;

    public RandomPropMatchDelay(List<CoordinateInt> randomMatchPosList)
        : base(-1, -1, Cof_UsePropRandomMatchWaitTime, DelayMatch_RandomMatchProp)
    {
        matchInfo.matchWay = MatchWay_RandomMatchProp;
        this.randomMatchPosList = [.. randomMatchPosList];
    }
}
