namespace Hedgerow;

/// <summary>Conversion of awards from and to text, pairs of regular and timed items, and the looks of award boxes.</summary>
public static partial class CommonHelper
{
    /// <summary>Props that also have a timed variant, which can be used without limit for some time.</summary>
    static readonly string[] PropsWithTimedVariant =
    [
        ItemId.Rainbow, ItemId.BombAndLine, ItemId.Goldfish,
        ItemId.Glove, ItemId.Hammer, ItemId.Shuffle, ItemId.Rakes, ItemId.Rockets, ItemId.Bomb,
    ];

    /// <summary>Current ids of props by the ids that they had in old mail.</summary>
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

    /// <summary>Icons of the items collected for running events, shown on the tags of levels that count more than once.
    /// Each event adds a function that returns the icon and its scale, or null while the event isn't running.
    /// The order is collection, medal cup, season pass, team treasure.</summary>
    public static List<Func<(string Icon, float Scale)?>> DoubleBuffItems { get; } = [];

    /// <summary>Returns an entry for each running event that benefits from a multiplied gain.</summary>
    public static List<NotAwardObjData> GetDoubleBuffTipsItem(int count) =>
        [.. DoubleBuffItems.Select(item => item()).OfType<(string Icon, float Scale)>()
            .Select(item => new NotAwardObjData(item.Icon, $"x{count}", item.Scale))];

    /// <summary>Parses awards such as "Prop_2=1+InfiniteEnergy=0.5". Invalid parts are logged and skipped.</summary>
    public static List<Award> ConvertAwards(string? awardStr) => AwardText.Read(awardStr, ConfigUtil.ConfigItemData.ContainsKey);

    /// <summary>Whether this version of the game knows all items of the awards. A newer server or save file may contain others.</summary>
    public static bool KnowsItems(string? awardStr) =>
        (awardStr ?? "").Split('+', StringSplitOptions.RemoveEmptyEntries).All(static award => ConfigUtil.ConfigItemData.ContainsKey(award.Split('=')[0]));

    /// <summary>Parses one award such as "Prop_2=1". Logs an error and returns null if it is invalid.</summary>
    public static Award? ConvertAward(string awardStr) => AwardText.ReadOne(awardStr, ConfigUtil.ConfigItemData.ContainsKey);

    public static string ConvertAwardStr(IEnumerable<Award>? awards) => AwardText.Write(awards);

    /// <summary>Merges awards of the same item. Modifies the first award of each item by adding the counts of the others to it.</summary>
    public static List<Award> MergeAwards(IEnumerable<Award> awards)
    {
        var merged = new OrderedDictionary<string, Award>();
        foreach (Award award in awards)
            if (!merged.TryAdd(award.Id, award)) merged[award.Id].Count += award.Count;
        return [.. merged.Values];
    }

    /// <summary>Converts awards from old mail, which used other prop ids and counted unlimited lives in minutes.</summary>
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

    /// <summary>Finds the rows of awards in the item table. Awards of unknown items are skipped.</summary>
    public static List<AwardConfig> AwardToAwardConfig(IEnumerable<Award> awards) =>
        [.. awards.Select(award => ConfigUtil.FindItem(award.Id) is { } item ? new AwardConfig(award, item) : null).OfType<AwardConfig>()];

    /// <summary>Returns an item's name in the player's language, or an empty string if the item is unknown.</summary>
    public static string GetPropName(string id) =>
        ConfigUtil.ConfigItemData.TryGetValue(id, out ConfigItem? config) ? GameManager.instance.Localize.GetLocalizeValue(config.Name) : "";

    public static string GetNormalProp2InfiniteProp(string normalPropId) =>
        Paired(normalPropId, PropsWithTimedVariant.Contains(normalPropId) ? ItemId.Timed(normalPropId) : null);

    public static string GetInfiniteProp2NormalProp(string infinitePropId) =>
        Paired(infinitePropId, Array.Find(PropsWithTimedVariant, prop => ItemId.Timed(prop) == infinitePropId));

    static string Paired(string id, string? found)
    {
        if (found is null) LogUtil.LogError($"'{id}' has no matching timed or counted item");
        return found ?? "";
    }

    /// <summary>Returns the look of a kind of award box. The names in it are empty if the kind is unknown.</summary>
    public static AwardBoxSpineData GetAwardBoxSpineDataByType(string awardBoxType) =>
        AwardBoxes.GetValueOrDefault(awardBoxType) ?? new AwardBoxSpineData("", "");

    /// <summary>Same as above, but an unknown kind is logged and replaced by a green gift, so that players see a box in any case.</summary>
    public static AwardBoxSpineData GetAwardBoxOrGift(string awardBoxType)
    {
        if (AwardBoxes.GetValueOrDefault(awardBoxType) is { } known) return known;
        LogUtil.LogError($"There is no award box '{awardBoxType}': correct the award_type in the server's calendar");
        return AwardBoxes["commonGifttype1_01"];
    }
}
