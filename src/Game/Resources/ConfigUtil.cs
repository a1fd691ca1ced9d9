/*
 * Keeps four tables in static dictionaries that the whole program shares. They start empty, and
 * without setters they can only be filled in place, so a stored reference to one also sees rows
 * added later. Until a row is added, the indexer throws for its key.
 */
namespace Hedgerow;

/// <summary>The tables of the game, each by the keys of its rows.</summary>
public static class ConfigUtil
{
    public static Dictionary<string, ConfigItem> ConfigItemData { get; } = [];
    public static Dictionary<string, ConfigGlobal> ConfigGlobalData { get; } = [];
    public static Dictionary<int, ConfigChapter> ConfigChapterData { get; } = [];
    public static Dictionary<int, ConfigLevel> ConfigLevelData { get; } = [];
}

public sealed class ConfigItem
{
    public string Id = "";
    public string Name = "";
    public int Type;
    public int IsInfiniteProp;
}

public sealed class ConfigGlobal
{
    public string Id = "";
    public string Value = "";
}

public sealed class ConfigChapter
{
    public int Id;
    public int StartLevel;
    public int EndLevel;
}

public sealed class ConfigLevel
{
    public int Id;
    public int LevelType;
}
