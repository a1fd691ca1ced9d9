namespace Hedgerow;

// Table rows for props in a level.

public sealed class ConfigBattleProp
{
    public string Id = "";
    public int IsInfiniteProp, LevelLimit;
}
