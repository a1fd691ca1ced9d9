using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization.Metadata;

namespace Hedgerow;

/// <summary>Reads as much as possible of a damaged record: only the invalid members are lost, not the whole record.</summary>
public static partial class JsonHelper
{
    /// <summary>The most invalid values that a record may contain. A text with more is not a record, and would take long to read.</summary>
    internal const int MaxInvalidValues = 1000;

    /// <summary>Reads a record from a JSON tree without its invalid values. Logs an error and returns null if nothing can be read.</summary>
    public static object? ReadTree(JsonNode tree, Type type, int maxInvalidValues = MaxInvalidValues)
    {
        if (TryRead(tree, type, out object? record) || TryReadRest(tree, type, ref maxInvalidValues, out record)) return record;
        ProtocolLog.Error($"The JSON at {tree.GetPath()} is not a valid {type.Name}");
        return null;
    }

    /// <summary>Removes the invalid values from a tree and reads the rest.</summary>
    static bool TryReadRest(JsonNode tree, Type type, ref int invalidValuesLeft, out object? record)
    {
        JsonTypeInfo shape = Options.GetTypeInfo(type);
        var odd = new HashSet<JsonNode>();
        foreach ((string? name, JsonNode part) in Parts(tree, shape))
        {
            if (TryRead(CopyIntoNewParent(name, part), type, out _)) continue;
            if (--invalidValuesLeft < 0) break;
            if (TypeOf(name, shape) is { } inner && TryReadRest(part, inner, ref invalidValuesLeft, out _)
                && TryRead(CopyIntoNewParent(name, part), type, out _)) continue;
            if (odd.Count == 0) ProtocolLog.Error($"{part.GetPath()} is invalid in {type.Name}. It is skipped, as are other invalid values beside it");
            odd.Add(part);
        }
        if (odd.Count > 0) RemoveParts(tree, odd);
        record = null;
        return invalidValuesLeft >= 0 && TryRead(tree, type, out record);
    }

    static void RemoveParts(JsonNode tree, HashSet<JsonNode> parts)
    {
        if (tree is JsonObject members) RemoveAllExcept(members, value => value is null || !parts.Contains(value));
        else tree.AsArray().RemoveAll(part => part is not null && parts.Contains(part));
    }

    /// <summary>Removes all other members from an object at once. Removing them one by one would shift the rest each time.</summary>
    static void RemoveAllExcept(JsonObject members, Func<JsonNode?, bool> isMeant)
    {
        KeyValuePair<string, JsonNode?>[] kept = [.. members.Where(member => isMeant(member.Value))];
        if (kept.Length == members.Count) return;
        members.Clear();
        foreach ((string name, JsonNode? value) in kept) members.Add(name, value);
    }

    /// <summary>The children of a tree that belong to the record, with their names, if any. A child must search its siblings to find its own name.</summary>
    static (string? Name, JsonNode Part)[] Parts(JsonNode tree, JsonTypeInfo shape) => (tree, shape.Kind) switch
    {
        (JsonObject members, JsonTypeInfoKind.Object) =>
            [.. shape.Properties.Where(member => members[member.Name] is not null).Select(member => ((string?)member.Name, members[member.Name]!))],
        (JsonObject members, JsonTypeInfoKind.Dictionary) =>
            [.. members.Where(member => member.Value is not null).Select(member => ((string?)member.Key, member.Value!))],
        (JsonArray items, JsonTypeInfoKind.Enumerable) => [.. items.OfType<JsonNode>().Select(item => ((string?)null, item))],
        _ => [],
    };

    /// <summary>Copies a part into an otherwise empty parent, so that it is read by the same rules as in its original place.</summary>
    static JsonNode CopyIntoNewParent(string? name, JsonNode part) =>
        name is null ? new JsonArray(part.DeepClone()) : new JsonObject { [name] = part.DeepClone() };

    static Type? TypeOf(string? name, JsonTypeInfo shape) => shape.Kind == JsonTypeInfoKind.Object
        ? shape.Properties.First(member => member.Name == name).PropertyType
        : shape.ElementType;

    static bool TryRead(JsonNode tree, Type type, out object? record)
    {
        try
        {
            record = tree.Deserialize(type, Options);
            return true;
        }
        catch (Exception error) when (error is JsonException or FormatException or OverflowException or InvalidOperationException)
        {
            record = null;
            return false;
        }
    }
}
