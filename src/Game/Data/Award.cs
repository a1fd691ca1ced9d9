namespace Hedgerow;

/// <summary>One reward: an item and how much of it. Time items count in hours.</summary>
public sealed class Award
{
    /// <summary>A key of the item table.</summary>
    public string Id = "";
    public float Count;

    public Award()
    {
    }

    public Award(string id, float count) => (Id, Count) = (id, count);

    public override string ToString() => GString.Format("Id = {0},Count = {1}", Id, Count);
}

/// <summary>A reward with its row of the item table.</summary>
public sealed record AwardConfig(Award Award, ConfigItem Config);
