using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>A collection event: items found in levels fill a progress bar, which gives an award at each stage.</summary>
public class Activity_CollectionBase : ActivityInfo
{
    public ActivityCollectionAwardConfig collection_config = new();

    public override string? FindError() =>
        collection_config.collection_targets.Exists(static stage => stage.collection_count > 0)
            ? null : "collection_targets has no stage with a collection_count";

    /// <summary>Players skip a stage that needs no items.</summary>
    public override string? FindWarning() => collection_config.collection_targets.Find(static stage => stage.collection_count <= 0) is { } stage
        ? $"stage {stage.level} in collection_targets has no collection_count" : null;
}

public sealed class Activity_CollectionA : Activity_CollectionBase;

public sealed class Activity_CollectionB : Activity_CollectionBase;

/// <summary>A collection whose progress the server stores. No server sends it yet.</summary>
public sealed class Activity_Collection : Activity_CollectionBase
{
    public ActivityCollectionData? collection_data;
}

public sealed class ActivityCollectionAwardConfig
{
    /// <summary>The stages in order.</summary>
    public List<ActivityCollectionAwardConfigData> collection_targets = [];

    /// <summary>The kind of items to collect: 1 for fish, 2 for red pieces. Set by the game.</summary>
    [JsonIgnore] public int TargetType;
}

public sealed class ActivityCollectionAwardConfigData : AwardBoxBaseData
{
    /// <summary>How many items the stage needs, and its number.</summary>
    public int collection_count, level;

    /// <summary>How many items are needed from the start to the end of this stage. Set by the game.</summary>
    [JsonIgnore] public int collection_count_total;

    /// <summary>Not used by the game.</summary>
    public string? collection_type;
    public int index;
}

/// <summary>Requests or reports the player's collection, for servers that store it.</summary>
public sealed class Proto_CollectionActivityReq() : ProtoReqBase<Proto_CollectionActivityResp>("battle_collection")
{
    public string? action;
    public int cycling;
    public ActivityCollectionData? player_data;
}

public sealed class Proto_CollectionActivityResp : ProtoResponseBase
{
    public string? action;
    public ActivityCollectionData? player_data;
}

/// <summary>The number of items that the player has collected in a run, and how many of them are new.</summary>
public sealed class ActivityCollectionData
{
    public int collection_count, collection_add, cycling;
}
