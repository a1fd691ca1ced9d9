namespace Hedgerow;

/// <summary>Things that come into a stage: its bar runs from one number to the other.</summary>
public readonly record struct CollectionStep(ActivityCollectionAwardConfigData Stage, int From, int To)
{
    public int Needed => Stage.collection_count;

    public bool IsFull => To >= Needed;
}

/// <summary>The stages of a collection: which number of things reaches which of them.</summary>
public sealed class CollectionLadder
{
    public CollectionLadder(List<ActivityCollectionAwardConfigData> stages)
    {
        Stages = stages;
        int total = 0;
        foreach (ActivityCollectionAwardConfigData stage in stages) stage.collection_count_total = total += stage.collection_count;
    }

    public IReadOnlyList<ActivityCollectionAwardConfigData> Stages { get; }

    /// <summary>The things that fill all stages.</summary>
    public int Length => Stages.Count == 0 ? 0 : Stages[^1].collection_count_total;

    /// <summary>The stage that so many things are filling, and how far; the last one when all are full.</summary>
    public CollectionStep StageAt(int things)
    {
        ActivityCollectionAwardConfigData stage = Stages.FirstOrDefault(stage => things < stage.collection_count_total) ?? Stages[^1];
        return new(stage, 0, Math.Min(things - Before(stage), stage.collection_count));
    }

    /// <summary>The stages that fill on the way from one number of things to another.</summary>
    public IEnumerable<CollectionStep> Steps(int before, int now) => Stages
        .Where(stage => Math.Max(before, Before(stage)) < Math.Min(now, stage.collection_count_total))
        .Select(stage => new CollectionStep(stage, Math.Max(before - Before(stage), 0), Math.Min(now - Before(stage), stage.collection_count)));

    static int Before(ActivityCollectionAwardConfigData stage) => stage.collection_count_total - stage.collection_count;
}
