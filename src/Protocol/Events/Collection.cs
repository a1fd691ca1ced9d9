using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>A collection: things found in levels fill a bar from award to award.</summary>
public class Activity_CollectionBase : ActivityInfo
{
    public ActivityCollectionAwardConfig collection_config = new();
}

public sealed class Activity_CollectionA : Activity_CollectionBase;

public sealed class Activity_CollectionB : Activity_CollectionBase;

public sealed class ActivityCollectionAwardConfig
{
    /// <summary>The stages in their order.</summary>
    public List<ActivityCollectionAwardConfigData> collection_targets = [];
}

public sealed class ActivityCollectionAwardConfigData : AwardBoxBaseData
{
    /// <summary>How many this stage takes, and its number.</summary>
    public int collection_count, level;

    /// <summary>How many it takes from the start on. The game fills it in.</summary>
    [JsonIgnore] public int collection_count_total;
}
