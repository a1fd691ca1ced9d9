namespace MatchThree;

/// <summary>A blast on the cells around its origin, either all at once or ring by ring.</summary>
public abstract class AreaMatchDelay(int column, int row, float time, DelayMatchTypeEnum type)
    : MatchEffectDelay(column, row, time, type)
{
    public int MatchTimes;
    public int MatchProcessTag;

    /// <summary>All cells hit by the blast, in this order.</summary>
    public readonly List<CoordinateInt> bombMatchList = [];

    /// <summary>The same cells grouped by ring, for blasts that spread ring by ring.</summary>
    public readonly List<List<CoordinateInt>> Rings = [];
}

public sealed class BombMatchDelay : AreaMatchDelay
{
    public BombMatchDelay(int column, int row, float time) : base(column, row, time, DelayMatch_Bomb) =>
        matchInfo.matchType = MatchType_Bomb;

    public List<List<CoordinateInt>> bombMatchOneByOneList => Rings;
}

/// <summary>The blast of two bombs that were swapped with each other.</summary>
public sealed class BombWithBombMatchDelay : AreaMatchDelay
{
    public readonly CoordinateInt otherPos;

    public BombWithBombMatchDelay(int column, int row, int otherColumn, int otherRow, float time)
        : base(column, row, time, DelayMatch_BombWithBomb)
    {
        matchInfo.matchType = MatchType_BombWithBomb;
        otherPos = new CoordinateInt(otherColumn, otherRow);
    }

    public List<List<CoordinateInt>> bombWithBombMatchOneByOneList => Rings;
}

/// <summary>The blast of the bomb prop.</summary>
public sealed class BombPropMatchDelay : AreaMatchDelay
{
    public BombPropMatchDelay(int column, int row, float time) : base(column, row, time, DelayMatch_BombProp) =>
        matchInfo.matchType = MatchType_Bomb;

    public List<List<CoordinateInt>> bombPropMatchOneByOneList => Rings;
}
