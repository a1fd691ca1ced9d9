namespace Hedgerow;

// Rows of tables: props in a level.

public sealed class ConfigBattleProp
{
    public string Id = "";
    public int IsInfiniteProp, LevelLimit;
}
