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
    public static JsonNode? ConvertObjectToJTokenWithOldJToken(object? obj, JsonNode? oldJToken)
    {
        if (obj is null)
        {
            LogUtil.LogError("No record was given to write over the old JSON");
            return null;
        }
        JsonTypeInfo type = Options.GetTypeInfo(obj.GetType());
        // A class that writes itself in its own way is taken as it writes itself.
        if (type.Kind != JsonTypeInfoKind.Object) return JsonSerializer.SerializeToNode(obj, type);
        if (oldJToken is not JsonObject tree)
        {
            LogUtil.LogError($"{obj.GetType().Name} can't be written over {oldJToken?.GetValueKind().ToString() ?? "nothing"}: it needs an object");
            return null;
        }
        foreach (JsonPropertyInfo member in type.Properties)
        {
            if (member.Get?.Invoke(obj) is not { } value) continue;
            JsonNode? old = tree[member.Name], merged = Merge(value, old);
            if (merged != old) tree[member.Name] = merged;
        }
        return tree;
    }

    /// <summary>A map's entries, each over the old entry of its key. Keys that only the old object had are gone.</summary>
    public static JsonObject? ConvertDictionaryToJsonObject(IDictionary? dic, JsonObject? oldJobject)
    {
        if (dic is null)
        {
            LogUtil.LogError("No map was given to write as JSON");
            return null;
        }
        var result = new JsonObject();
        foreach (DictionaryEntry entry in dic)
        {
            string key = Convert.ToString(entry.Key, CultureInfo.InvariantCulture)!;
            JsonNode? old = oldJobject?[key];
            oldJobject?.Remove(key);
            result[key] = Merge(entry.Value, old);
        }
        return result;
    }

    /// <summary>A collection's elements, all written anew.</summary>
    public static JsonArray? GetArrayJsonObject(IEnumerable? collection)
    {
        if (collection is null)
        {
            LogUtil.LogError("No collection was given to write as JSON");
            return null;
        }
        var result = new JsonArray();
        foreach (object? item in collection) result.Add(Merge(item, null));
        return result;
    }

    /// <summary>The value of a number, text, flag, date or the like; none for records and collections.</summary>
    public static JsonValue? GetSimpleTypeJsonValue(object? obj)
    {
        switch (obj)
        {
            case null:
                LogUtil.LogError("No value was given to write as JSON");
                return null;
            // The game's own enumerations are read back as numbers, those of the framework by their names.
            case Enum value: return value.GetType().Namespace == nameof(System) ? JsonValue.Create(value.ToString()) : JsonValue.Create(Convert.ToInt64(value, CultureInfo.InvariantCulture));
            case int value: return JsonValue.Create(value);
            case string value: return JsonValue.Create(value);
            case long value: return JsonValue.Create(value);
            case bool value: return JsonValue.Create(value);
            case float value: return JsonValue.Create(value);
            case double value: return JsonValue.Create(value);
            case uint value: return JsonValue.Create(value);
            case ulong value: return JsonValue.Create(value);
            case byte value: return JsonValue.Create(value);
            case sbyte value: return JsonValue.Create(value);
            case short value: return JsonValue.Create(value);
            case ushort value: return JsonValue.Create(value);
            case char value: return JsonValue.Create((ushort)value);
            case decimal value: return JsonValue.Create(value);
            case DateTime value: return JsonValue.Create(value);
            case Guid value: return JsonValue.Create(value);
            case TimeSpan value: return JsonValue.Create(value.ToString());
            case Uri value: return JsonValue.Create(value.OriginalString);
            default: return null;
        }
    }

    static JsonNode? Merge(object? value, JsonNode? old) => GetSimpleTypeJsonValue(value) ?? value switch
    {
        IDictionary map => ConvertDictionaryToJsonObject(map, old as JsonObject),
        IEnumerable list => GetArrayJsonObject(list),
        _ => ConvertObjectToJTokenWithOldJToken(value, old as JsonObject ?? []),
    };
}
