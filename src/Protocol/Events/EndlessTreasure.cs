using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>The endless treasure event: a chain of presents, each unlocked by the one before.</summary>
public sealed class Activity_EndlessTreasure : ActivityInfo
{
    public List<EndlessTreasureData> config = [];

    public override string? FindError() =>
        config.Count == 0 ? "config is empty"
        : config.Exists(static step => step.iap_name.Length > 0) ? "every step must be free: remove iap_name"
        : null;
}

/// <summary>One step of the chain, with up to three awards.</summary>
public sealed class EndlessTreasureData
{
    /// <summary>The box that the first award comes in, if any.</summary>
    public string award_type = "";
    public string award1 = "", award2 = "", award3 = "";

    /// <summary>The name of the shop product that contains the step; empty if the step is free.</summary>
    public string iap_name = "";

    /// <summary>The awards that aren't empty. Filled when they are first needed.</summary>
    [JsonIgnore]
    public List<AwardBoxBaseData> awards = [];

    [JsonIgnore]
    public List<AwardBoxBaseData> ClientAward
    {
        get
        {
            if (awards.Count == 0)
                awards.AddRange(new AwardBoxBaseData[]
                {
                    new() { award = award1, award_type = award_type }, new() { award = award2 }, new() { award = award3 },
                }.Where(row => row.award.Length > 0));
            return awards;
        }
    }
}
