using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>A time-limited event. The server sends a list of the running events, each with the additional data of its kind.</summary>
[JsonConverter(typeof(ActivityDataConverter))]
public abstract class ActivityInfo
{
    /// <summary>How many times a hard level counts in events.</summary>
    public const int HardLevelFactor = 3;

    /// <summary>The kind of event, an <see cref="EActivityType"/>.</summary>
    public int event_id;

    /// <summary>The number of the run. What the player has achieved in another run no longer counts.</summary>
    public int cycling;

    /// <summary>Seconds since 1970 on the server's clock.</summary>
    public long start_ts, end_ts;

    /// <summary>The level that a player must have reached to take part.</summary>
    public int limit_level;

    /// <summary>Seconds left when the server created the list.</summary>
    public long left_time;

    /// <summary>Describes what the operator has to correct before the event can start. Returns null if it can.</summary>
    public virtual string? FindError() => null;

    /// <summary>Describes what the operator should correct, although the event can run. Returns null if nothing is wrong.</summary>
    public virtual string? FindWarning() => null;

    /// <summary>Whether each number is greater than the one before.</summary>
    protected static bool IsRising(IEnumerable<int> numbers) => numbers.Zip(numbers.Skip(1)).All(static pair => pair.First < pair.Second);
}

/// <summary>An event without additional data.</summary>
public sealed class OtherActivity : ActivityInfo;

/// <summary>An award that may come in a box. The type is the look of the box, or empty for awards that are shown without one.</summary>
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
