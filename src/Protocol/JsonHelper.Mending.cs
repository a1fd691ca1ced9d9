using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization.Metadata;

namespace Hedgerow;

/// <summary>Reads what it can of a record that others wrote: one odd member costs that member, not the record.</summary>
public static partial class JsonHelper
{
    /// <summary>A text with more odd parts is no record, and would only take long.</summary>
    internal const int MostOdd = 1000;

    /// <summary>The same for requests: anybody may send them, and many.</summary>
    public const int MostOddInRequest = 20;

    /// <summary>Reads a record from a tree without those parts that don't fit it; none, and a line in the log, if nothing fits.</summary>
    public static object? ReadTree(JsonNode tree, Type type, int mostOdd = MostOdd)
    {
        if (TryRead(tree, type, out object? record) || TryReadRest(tree, type, ref mostOdd, out record)) return record;
        ProtocolLog.Error($"No {type.Name} can be read from the JSON at {tree.GetPath()}");
        return null;
    }

    /// <summary>Takes out of a tree what can't be read as its part of a record, and reads the rest.</summary>
    static bool TryReadRest(JsonNode tree, Type type, ref int oddLeft, out object? record)
    {
        JsonTypeInfo shape = Options.GetTypeInfo(type);
        var odd = new HashSet<JsonNode>();
        foreach ((string? name, JsonNode part) in Parts(tree, shape))
        {
            if (TryRead(Alone(name, part), type, out _)) continue;
            if (--oddLeft < 0) break;
            if (TypeOf(name, shape) is { } inner && TryReadRest(part, inner, ref oddLeft, out _) && TryRead(Alone(name, part), type, out _)) continue;
            if (odd.Count == 0) ProtocolLog.Error($"{part.GetPath()} does not fit {type.Name}. It is left out, with all beside it that don't fit");
            odd.Add(part);
        }
        if (odd.Count > 0) TakeOut(tree, odd);
        record = null;
        return oddLeft >= 0 && TryRead(tree, type, out record);
    }

    static void TakeOut(JsonNode tree, HashSet<JsonNode> parts)
    {
        if (tree is JsonObject members) Keep(members, value => value is null || !parts.Contains(value));
        else tree.AsArray().RemoveAll(part => part is not null && parts.Contains(part));
    }

    /// <summary>Takes all others out of an object at once: members that go one by one move all behind them each time.</summary>
    static void Keep(JsonObject members, Func<JsonNode?, bool> isMeant)
    {
        KeyValuePair<string, JsonNode?>[] kept = [.. members.Where(member => isMeant(member.Value))];
        if (kept.Length == members.Count) return;
        members.Clear();
        foreach ((string name, JsonNode? value) in kept) members.Add(name, value);
    }

    /// <summary>The parts of a tree that a record takes, with their names, if they have one. A part that is asked for its name searches all others.</summary>
    static (string? Name, JsonNode Part)[] Parts(JsonNode tree, JsonTypeInfo shape) => (tree, shape.Kind) switch
    {
        (JsonObject members, JsonTypeInfoKind.Object) =>
            [.. shape.Properties.Where(member => members[member.Name] is not null).Select(member => ((string?)member.Name, members[member.Name]!))],
        (JsonObject members, JsonTypeInfoKind.Dictionary) =>
            [.. members.Where(member => member.Value is not null).Select(member => ((string?)member.Key, member.Value!))],
        (JsonArray items, JsonTypeInfoKind.Enumerable) => [.. items.OfType<JsonNode>().Select(item => ((string?)null, item))],
        _ => [],
    };

    /// <summary>A tree like the one around a part, with nothing else in it: the way to read a part under all rules of its place.</summary>
    static JsonNode Alone(string? name, JsonNode part) => name is null ? new JsonArray(part.DeepClone()) : new JsonObject { [name] = part.DeepClone() };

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
