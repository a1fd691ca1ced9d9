using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>Reads each record as the class of its event, and writes all fields of that class.</summary>
public sealed class UserDataActivityInfoConverter : JsonConverter<Dictionary<int, UserActivityInfo>>
{
    /// <summary>Record classes by event id. A new instance of each class contains the id of its event.</summary>
    static readonly Dictionary<int, Type> Classes = typeof(UserActivityInfo).Assembly.GetTypes()
        .Where(static type => type.IsSealed && type.IsSubclassOf(typeof(UserActivityInfo)))
        .ToDictionary(static type => ((UserActivityInfo)Activator.CreateInstance(type)!).event_id);

    /// <summary>Creates a record from its JSON. Returns the base class for an event without its own class, or null if the JSON can't be read.</summary>
    public static UserActivityInfo? Create(JsonObject json)
    {
        _ = int.TryParse(json["event_id"]?.ToString(), NumberStyles.Integer, CultureInfo.InvariantCulture, out int id);
        return (UserActivityInfo?)JsonHelper.ReadTree(json, Classes.GetValueOrDefault(id, typeof(UserActivityInfo)));
    }

    public override Dictionary<int, UserActivityInfo> Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        var infos = new Dictionary<int, UserActivityInfo>();
        foreach ((string id, JsonNode? info) in JsonNode.Parse(ref reader)!.AsObject())
            if (int.TryParse(id, CultureInfo.InvariantCulture, out int number) && info is JsonObject json && Create(json) is { } read) infos[number] = read;
        return infos;
    }

#pragma warning disable RS0030 // Converters are part of JsonHelper and may call JsonSerializer directly.
    public override void Write(Utf8JsonWriter writer, Dictionary<int, UserActivityInfo> value, JsonSerializerOptions options) =>
        JsonSerializer.Serialize(writer, value, options);
#pragma warning restore RS0030
}
