namespace MatchThree;

/// <summary>Keeps the place in the frame where cells themselves would act; today they have nothing to do.</summary>
public sealed class TileControl(MatchDataPool level) : BaseControl
{
    public readonly MatchDataPool level = level;
}
