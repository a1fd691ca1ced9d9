using System.Collections;
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization.Metadata;

namespace Hedgerow;

/// <summary>Writes records over existing JSON, and keeps the members that the records don't have.</summary>
public static partial class JsonHelper
{
    /// <summary>Writes a record over a tree and returns the tree. Members that are null leave the tree's values unchanged.</summary>
    public static JsonNode? ConvertObjectToJTokenWithOldJToken(object obj, JsonNode oldJToken)
    {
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
    static JsonObject ConvertDictionaryToJsonObject(IDictionary dic, JsonObject? oldJobject)
    {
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

    static JsonNode? Merge(object? value, JsonNode? old) => value switch
    {
        null => null,
        int number => number,
        long number => number,
        bool flag => flag,
        string text => text,
        IDictionary map => ConvertDictionaryToJsonObject(map, old as JsonObject),
        IEnumerable list => new JsonArray([.. list.Cast<object?>().Select(item => Merge(item, null))]),
        _ => ConvertObjectToJTokenWithOldJToken(value, old as JsonObject ?? []),
    };
}
