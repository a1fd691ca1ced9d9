namespace MatchThree;

/// <summary>A placeholder in the update order for rules of the cells themselves. Currently does nothing.</summary>
public sealed class TileControl(MatchDataPool level) : BaseControl
{
    public readonly MatchDataPool level = level;
}
