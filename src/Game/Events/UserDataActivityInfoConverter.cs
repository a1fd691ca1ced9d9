using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>Reads each record as the class of its event, and writes all that it holds.</summary>
public sealed class UserDataActivityInfoConverter : JsonConverter<Dictionary<int, UserActivityInfo>>
{
    static readonly Dictionary<EActivityType, Type> Classes = new()
    {
        [EActivityType.Medal] = typeof(UserActivityInfo_Medal),
        [EActivityType.BattlePass] = typeof(UserActivityInfo_BattlePass),
        [EActivityType.ChristmasGift] = typeof(UserActivityInfo_ChristmasGift),
        [EActivityType.TeamCollection] = typeof(UserActivityInfo_TeamCollection),
        [EActivityType.EndlessTreasure] = typeof(UserActivityInfo_EndlessTreasure),
        [EActivityType.CollectionA] = typeof(UserActivityInfo_CollectionA),
        [EActivityType.CollectionB] = typeof(UserActivityInfo_CollectionB),
    };

    /// <summary>One record from its JSON; a plain one for an event without a class.</summary>
    public static UserActivityInfo Create(JsonObject json)
    {
        _ = int.TryParse(json["event_id"]?.ToString(), NumberStyles.Integer, CultureInfo.InvariantCulture, out int id);
        return (UserActivityInfo)json.Deserialize(Classes.GetValueOrDefault((EActivityType)id, typeof(UserActivityInfo)), JsonHelper.Options)!;
    }

    public override Dictionary<int, UserActivityInfo> Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        var infos = new Dictionary<int, UserActivityInfo>();
        foreach ((string id, JsonNode? info) in JsonNode.Parse(ref reader)!.AsObject())
            infos[int.Parse(id, CultureInfo.InvariantCulture)] = Create(info!.AsObject());
        return infos;
    }

    public override void Write(Utf8JsonWriter writer, Dictionary<int, UserActivityInfo> value, JsonSerializerOptions options)
    {
        writer.WriteStartObject();
        foreach ((int id, UserActivityInfo info) in value)
        {
            writer.WritePropertyName(id.ToString(CultureInfo.InvariantCulture));
            JsonSerializer.Serialize(writer, info, info.GetType(), options);
        }
        writer.WriteEndObject();
    }
}
