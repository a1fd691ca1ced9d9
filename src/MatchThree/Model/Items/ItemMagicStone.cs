namespace MatchThree;

/// <summary>A stone that clears an arrow-shaped group of cells on one side after its last hit.</summary>
public sealed class ItemMagicStone(int level, DirectionTypeEnum directionType) : ItemBase(ItemType_MagicStone, level)
{
    static readonly (int Along, int Aside)[] ArrowCells = [(0, -2), (0, -1), (0, 1), (0, 2), (1, -1), (1, 0), (1, 1), (2, 0)];

    public DirectionTypeEnum Direction = directionType;

    /// <summary>Whether the stone has taken its last hit. It ignores hits until the turn ends, or stones in reach of each other would never stop.</summary>
    public bool NeedShowMagic;

    /// <summary>The cells of the arrow: two on either side of the stone, a row of three in front of it, and one more as the tip.</summary>
    public IEnumerable<CoordinateInt> Arrow()
    {
        CoordinateInt ahead = Direction.toStep();
        if (ahead == default) yield break;
        CoordinateInt across = ahead.column == 0 ? CoorDirection_Right : CoorDirection_Bottom;
        foreach ((int along, int aside) in ArrowCells)
        {
            yield return new CoordinateInt(
                Column + ahead.column * along + across.column * aside, Row + ahead.row * along + across.row * aside);
        }
    }

    public override bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo)
    {
        if (NeedShowMagic) return false;
        if (ItemLevel > 1) ItemLevel--;
        else NeedShowMagic = true;
        itemIntoMatchRecover();
        return true;
    }
}
