using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>An event that runs for a time. The server sends a list of those that run, each with what its kind needs besides.</summary>
[JsonConverter(typeof(ActivityDataConverter))]
public abstract class ActivityInfo
{
    /// <summary>Its kind, an <see cref="EActivityType"/>.</summary>
    public int event_id;

    /// <summary>Its run. What the player has done in another run counts no more.</summary>
    public int cycling;

    /// <summary>Seconds since 1970 on the server's clock.</summary>
    public long start_ts, end_ts;

    /// <summary>The level that a player must have reached to take part.</summary>
    public int limit_level;

    /// <summary>Seconds that were left when the list was made.</summary>
    public long left_time;
}

/// <summary>An event without anything of its own.</summary>
public sealed class OtherActivity : ActivityInfo;

/// <summary>One of several awards that may come in a box: how the box looks, or nothing for awards that are shown as they are.</summary>
public class AwardBoxBaseData
{
    public string award_type = "";
    public string award = "";
}

/// <summary>Reads each event as the class of its kind.</summary>
public sealed class ActivityDataConverter : JsonConverter<ActivityInfo>
{
    static readonly Dictionary<EActivityType, Type> Classes = new()
    {
        [EActivityType.ContinueVictory] = typeof(Activity_ContinueVictory),
        [EActivityType.FreeGift] = typeof(ActivityInfo_OldInfo),
        [EActivityType.LimitPack] = typeof(ActivityInfo_OldInfo),
        [EActivityType.RebornGift] = typeof(Activity_RebornGift),
        [EActivityType.RebornAds] = typeof(Activity_RebornAds),
        [EActivityType.PreBattleAds] = typeof(Activity_PreBattleAds),
        [EActivityType.NoobLimit] = typeof(ActivityInfo_OldInfo),
        [EActivityType.InterstitialAds] = typeof(Activity_InterstitialAds),
        [EActivityType.Dessert] = typeof(Activity_Dessert),
        [EActivityType.Medal] = typeof(Activity_Medal),
        [EActivityType.BattlePass] = typeof(Activity_BattlePass),
        [EActivityType.TeamCollection] = typeof(Activity_TeamCollection),
        [EActivityType.Wheel] = typeof(Activity_Wheel),
        [EActivityType.EndlessTreasure] = typeof(Activity_EndlessTreasure),
        [EActivityType.CollectionA] = typeof(Activity_CollectionA),
        [EActivityType.CollectionB] = typeof(Activity_CollectionB),
        [EActivityType.ShopSorting] = typeof(Activity_ShopSorting),
    };

    public override ActivityInfo? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        JsonObject json = JsonNode.Parse(ref reader)!.AsObject();
        _ = int.TryParse(json["event_id"]?.ToString(), out int id);
        return (ActivityInfo?)JsonHelper.ReadTree(json, Classes.GetValueOrDefault((EActivityType)id, typeof(OtherActivity)));
    }

    public override void Write(Utf8JsonWriter writer, ActivityInfo value, JsonSerializerOptions options) =>
        JsonSerializer.Serialize(writer, value, value.GetType(), options);
}
