namespace MatchThree;

/// <summary>A blast over the cells around its origin, all at once or one ring after the other.</summary>
public abstract class AreaMatchDelay(int column, int row, float time, DelayMatchTypeEnum type)
    : MatchEffectDelay(column, row, time, type)
{
    public int MatchTimes;
    public int MatchProcessTag;

    /// <summary>Every cell that the blast clears, in the order of its hits.</summary>
    public readonly List<CoordinateInt> bombMatchList = [];

    /// <summary>The same cells by ring, filled only when the blast goes ring by ring.</summary>
    public readonly List<List<CoordinateInt>> Rings = [];
}

public sealed class BombMatchDelay : AreaMatchDelay
{
    public BombMatchDelay(int column, int row, float time) : base(column, row, time, DelayMatch_Bomb) =>
        matchInfo.matchType = MatchType_Bomb;

    public List<List<CoordinateInt>> bombMatchOneByOneList => Rings;
}

/// <summary>Two bombs swapped with each other.</summary>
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

/// <summary>The bomb that the player drops on the board as a prop.</summary>
public sealed class BombPropMatchDelay : AreaMatchDelay
{
    public BombPropMatchDelay(int column, int row, float time) : base(column, row, time, DelayMatch_BombProp) =>
        matchInfo.matchType = MatchType_Bomb;

    public List<List<CoordinateInt>> bombPropMatchOneByOneList => Rings;
}
