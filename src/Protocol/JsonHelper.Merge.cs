using System.Collections;
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization.Metadata;

namespace Hedgerow;

/// <summary>Writes records over JSON that is there already, so that members which they don't know stay.</summary>
public static partial class JsonHelper
{
    /// <summary>Writes a record over a tree and returns that tree. Members that are null leave what the tree holds.</summary>
    public static JsonNode? ConvertObjectToJTokenWithOldJToken(object obj, JsonNode oldJToken)
    {
        JsonTypeInfo type = Options.GetTypeInfo(obj.GetType());
        // A class that writes itself in its own way is taken as it writes itself.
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

    /// <summary>A map's entries, each over the old entry of its key. Keys that only the old object had are gone.</summary>
    static JsonObject ConvertDictionaryToJsonObject(IDictionary dic, JsonObject? oldJobject)
    {
        // Taken out all at once: an object that loses its entries one by one moves all others each time.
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
