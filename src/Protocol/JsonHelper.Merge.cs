using System.Collections;
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization.Metadata;

namespace Hedgerow;

/// <summary>Writes records over existing JSON, and keeps the members that the records don't have.</summary>
public static partial class JsonHelper
{
    /// <summary>Writes a record over a tree and returns the tree. Members that are null leave the tree's values unchanged.
    /// Logs an error and returns null if one of the two is missing.</summary>
    public static JsonNode? ConvertObjectToJTokenWithOldJToken(object? obj, JsonNode? oldJToken)
    {
        if (obj is null || oldJToken is null) return LogMissing(obj is null ? "record" : "tree");
        JsonTypeInfo type = Options.GetTypeInfo(obj.GetType());
        // A class with its own converter can't be merged member by member.
        if (type.Kind != JsonTypeInfoKind.Object) return JsonSerializer.SerializeToNode(obj, type);
        JsonObject tree = oldJToken.AsObject();
        foreach (JsonPropertyInfo member in type.Properties)
        {
            if (member.Get?.Invoke(obj) is not { } value) continue;
            JsonNode? old = tree[member.Name], merged = Merge(value, old);
            if (merged != old) tree[member.Name] = merged;
        }
        return tree;
    }

    /// <summary>Writes each entry of a dictionary over the old entry of the same key. Keys that only the old object has are dropped.</summary>
    public static JsonObject? ConvertDictionaryToJsonObject(IDictionary? dic, JsonObject? oldJobject)
    {
        if (dic is null) return (JsonObject?)LogMissing("dictionary");
        // Detached all at once: removing the entries one by one would shift the rest each time.
        Dictionary<string, JsonNode?> old = oldJobject?.ToDictionary() ?? [];
        oldJobject?.Clear();
        var result = new JsonObject();
        foreach (DictionaryEntry entry in dic)
        {
            string key = Convert.ToString(entry.Key, CultureInfo.InvariantCulture)!;
            result[key] = Merge(entry.Value, old.GetValueOrDefault(key));
        }
        return result;
    }

    /// <summary>Writes the items of a collection to a new array. Unlike the entries of a dictionary, they can't be matched with old ones.</summary>
    public static JsonArray? GetArrayJsonObject(IEnumerable? collection) =>
        collection is null ? (JsonArray?)LogMissing("collection") : new JsonArray([.. collection.Cast<object?>().Select(item => Merge(item, null))]);

    /// <summary>The JSON value of a number, text, flag, date or the like; null for records, dictionaries and collections.</summary>
    public static JsonNode? GetSimpleTypeJsonValue(object? obj) => obj switch
    {
        null => LogMissing("value"),
        int number => number,
        long number => number,
        bool flag => flag,
        string text => text,
        _ when Options.GetTypeInfo(obj.GetType()) is { Kind: JsonTypeInfoKind.None } type => JsonSerializer.SerializeToNode(obj, type),
        _ => null,
    };

    /// <summary>An empty tree for a type: an array for collections, an object for dictionaries and records.</summary>
    public static JsonNode? GetJToken(Type? t) => t is null ? LogMissing("type")
        : t.IsAssignableTo(typeof(IEnumerable)) && !t.IsAssignableTo(typeof(IDictionary)) && t != typeof(string) ? new JsonArray() : new JsonObject();

    static JsonNode? Merge(object? value, JsonNode? old) => value switch
    {
        null => null,
        IDictionary map => ConvertDictionaryToJsonObject(map, old as JsonObject),
        IEnumerable list and not string => GetArrayJsonObject(list),
        _ => GetSimpleTypeJsonValue(value) ?? ConvertObjectToJTokenWithOldJToken(value, old as JsonObject ?? GetJToken(value.GetType())),
    };

    static JsonNode? LogMissing(string what)
    {
        ProtocolLog.Error($"A {what} is missing, so it can't be converted to JSON");
        return null;
    }
}
