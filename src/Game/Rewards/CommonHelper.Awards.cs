namespace Hedgerow;

/// <summary>Awards as text, the items that belong together, and how boxes look.</summary>
public static partial class CommonHelper
{
    /// <summary>Helpers with a twin that lasts for a time.</summary>
    static readonly string[] Twins =
    [
        ItemId.Rainbow, ItemId.BombAndLine, ItemId.Goldfish,
        ItemId.Glove, ItemId.Hammer, ItemId.Shuffle, ItemId.Rakes, ItemId.Rockets, ItemId.Bomb,
    ];

    /// <summary>What props are called now that had other numbers in old mail.</summary>
    static readonly Dictionary<string, string> NewPropIds = new()
    {
        ["Prop_1"] = "Prop_5",
        ["Prop_2"] = "Prop_14",
        ["Prop_3"] = "Prop_7",
        ["Prop_4"] = "Prop_15",
        ["Prop_5"] = "Prop_3",
        ["Prop_6"] = "Prop_1",
        ["Prop_7"] = "Prop_fly",
        ["Prop_8"] = "Prop_19",
        ["Prop_9"] = "Prop_18",
        ["Prop_10"] = "Prop_20",
        ["Prop_11"] = "Prop_8",
        ["Prop_12"] = "Prop_2",
        ["Prop_13"] = "Prop_10",
        ["Prop_14"] = "Prop_11",
        ["Prop_15"] = "Prop_16",
        ["Prop_16"] = "Prop_17",
    };

    /// <summary>The figure and skin of each kind of award box.</summary>
    static readonly Dictionary<string, AwardBoxSpineData> AwardBoxes = new()
    {
        ["commonBoxtype1_01"] = new("spine_ui_commonboxtype1", "box_1"),
        ["commonBoxtype1_02"] = new("spine_ui_commonboxtype1", "box_2"),
        ["commonBoxtype1_03"] = new("spine_ui_commonboxtype1", "box_3"),
        ["commonBoxtype1_04"] = new("spine_ui_commonboxtype1", "box_4"),
        ["commonBoxtype1_05"] = new("spine_ui_commonboxtype1", "box_5"),
        ["commonBoxtype1_06"] = new("spine_ui_commonboxtype1", "box_6"),
        ["commonBoxtype1_07"] = new("spine_ui_commonboxtype1", "box_7"),
        ["commonGifttype1_01"] = new("spine_ui_medal_lihe", "box_green"),
        ["commonGifttype1_02"] = new("spine_ui_medal_lihe", "box_blue"),
        ["commonGifttype1_03"] = new("spine_ui_medal_lihe", "box_red"),
        ["commonGifttype1_04"] = new("spine_ui_medal_lihe", "box_purple"),
        ["commonGifttype2_01"] = new("spine_ui_commongifttype2", "box_1"),
        ["commonGifttype2_02"] = new("spine_ui_commongifttype2", "box_2"),
        ["commonGifttype2_03"] = new("spine_ui_commongifttype2", "box_3"),
    };

    /// <summary>What running events collect, for the tags of levels that count more than once:
    /// each event adds a function that gives the picture and its size, or none while it does not run.
    /// They come in the order collection, medal cup, season pass, team's treasure.</summary>
    public static List<Func<(string Icon, float Scale)?>> DoubleBuffItems { get; } = [];

    /// <summary>One row for each running event that a multiplied gain serves.</summary>
    public static List<NotAwardObjData> GetDoubleBuffTipsItem(int count) =>
        [.. DoubleBuffItems.Select(item => item()).OfType<(string Icon, float Scale)>()
            .Select(item => new NotAwardObjData(item.Icon, $"x{count}", item.Scale))];

    /// <summary>Reads awards like "Prop_2=1+InfiniteEnergy=0.5". What is wrong is logged and left out.</summary>
    public static List<Award> ConvertAwards(string? awardStr) => AwardText.Read(awardStr, ConfigUtil.ConfigItemData.ContainsKey);

    public static string ConvertAwardStr(IEnumerable<Award>? awards) => AwardText.Write(awards);

    /// <summary>One award for each item. The first of each takes the counts of the others into itself.</summary>
    public static List<Award> MergeAwards(IEnumerable<Award> awards)
    {
        var merged = new OrderedDictionary<string, Award>();
        foreach (Award award in awards)
            if (!merged.TryAdd(award.Id, award)) merged[award.Id].Count += award.Count;
        return [.. merged.Values];
    }

    /// <summary>Awards of old mail, whose props had other numbers and whose unlimited lives counted minutes.</summary>
    public static string ConvertPropData(string orginAwards)
    {
        List<Award> awards = ConvertAwards(orginAwards);
        foreach (Award award in awards)
        {
            if (award.Id == ItemId.UnlimitedLives) award.Count /= 60;
            award.Id = NewPropIds.GetValueOrDefault(award.Id, award.Id);
        }
        return ConvertAwardStr(awards);
    }

    /// <summary>Awards with their rows of the item table.</summary>
    public static List<AwardConfig> AwardToAwardConfig(IEnumerable<Award> awards) =>
        [.. awards.Select(award => ConfigUtil.FindItem(award.Id) is { } item ? new AwardConfig(award, item) : null).OfType<AwardConfig>()];

    /// <summary>An item's name in the player's language; empty for one that nobody knows.</summary>
    public static string GetPropName(string id) =>
        ConfigUtil.ConfigItemData.TryGetValue(id, out ConfigItem? config) ? GameManager.instance.Localize.GetLocalizeValue(config.Name) : "";

    public static string GetNormalProp2InfiniteProp(string normalPropId) =>
        Paired(normalPropId, Twins.Contains(normalPropId) ? ItemId.Timed(normalPropId) : null);

    public static string GetInfiniteProp2NormalProp(string infinitePropId) =>
        Paired(infinitePropId, Array.Find(Twins, prop => ItemId.Timed(prop) == infinitePropId));

    static string Paired(string id, string? found)
    {
        if (found is null) LogUtil.LogError($"'{id}' has no twin that lasts for a time, or counts");
        return found ?? "";
    }

    /// <summary>How a kind of award box looks; without names for one that nobody knows.</summary>
    public static AwardBoxSpineData GetAwardBoxSpineDataByType(string awardBoxType) =>
        AwardBoxes.GetValueOrDefault(awardBoxType) ?? new AwardBoxSpineData("", "");
}
