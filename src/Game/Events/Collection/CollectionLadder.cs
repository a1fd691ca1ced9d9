namespace Hedgerow;

/// <summary>Progress within one stage of a collection, from one number of items to another.</summary>
public readonly record struct CollectionStep(ActivityCollectionAwardConfigData Stage, int From, int To)
{
    public int Needed => Stage.collection_count;

    public bool IsFull => To >= Needed;
}

/// <summary>The stages of a collection, and the number of items that each requires.</summary>
public sealed class CollectionLadder
{
    public CollectionLadder(List<ActivityCollectionAwardConfigData> stages)
    {
        Stages = stages;
        int total = 0;
        foreach (ActivityCollectionAwardConfigData stage in stages) stage.collection_count_total = total += stage.collection_count;
    }

    public IReadOnlyList<ActivityCollectionAwardConfigData> Stages { get; }

    /// <summary>The number of items needed to fill all stages.</summary>
    public int Length => Stages.Count == 0 ? 0 : Stages[^1].collection_count_total;

    /// <summary>Finds the current stage for a given number of items, and how far it is filled. Returns the last stage if all are full.</summary>
    public CollectionStep StageAt(int items)
    {
        ActivityCollectionAwardConfigData stage = Stages.FirstOrDefault(stage => items < stage.collection_count_total) ?? Stages[^1];
        return new(stage, 0, Math.Min(items - Before(stage), stage.collection_count));
    }

    /// <summary>Returns the progress in each affected stage when the number of items changes.</summary>
    public IEnumerable<CollectionStep> Steps(int before, int now) => Stages
        .Where(stage => Math.Max(before, Before(stage)) < Math.Min(now, stage.collection_count_total))
        .Select(stage => new CollectionStep(stage, Math.Max(before - Before(stage), 0), Math.Min(now - Before(stage), stage.collection_count)));

    static int Before(ActivityCollectionAwardConfigData stage) => stage.collection_count_total - stage.collection_count;
}
