using System.Globalization;
using System.Text.Json;

namespace MatchThree;

/// <summary>A value in a level text, with its position, so that every error message can name the level, the key and the cell.</summary>
sealed class LevelNode
{
    readonly JsonElement json;
    readonly LevelNode? parent;

    /// <summary>The key or index of the value in its parent. For the root, it is the name of the level.</summary>
    readonly string name;

    LevelNode(JsonElement json, LevelNode? parent, string name)
    {
        this.json = json;
        this.parent = parent;
        this.name = name;
    }

    /// <summary>Parses a level text and returns its root, or null if the text is a JSON null.</summary>
    public static LevelNode? Parse(string text)
    {
        JsonElement json = ParseJson(text);
        if (json.ValueKind == JsonValueKind.Null) return null;
        if (json.ValueKind != JsonValueKind.Object) throw new InvalidDataException("Level: expected an object with the keys of a level");

        bool isNamed = json.TryGetProperty("name", out JsonElement name) && name.ValueKind == JsonValueKind.String;
        return new LevelNode(json, null, isNamed ? name.GetString()! : "Level");
    }

    /// <summary>The name that the level text contains, or "Level" if it has none.</summary>
    public string LevelName => parent?.LevelName ?? name;

    /// <summary>The number of values in the list. Some programs write an empty list as an object without members.</summary>
    public int Count => json.ValueKind switch
    {
        JsonValueKind.Array => json.GetArrayLength(),
        JsonValueKind.Object when !json.EnumerateObject().MoveNext() => 0,
        _ => throw Error("expected a list"),
    };

    public LevelNode this[string key] => json.ValueKind == JsonValueKind.Object && json.TryGetProperty(key, out JsonElement value)
        ? new LevelNode(value, this, key)
        : throw Error($"the key \"{key}\" is missing");

    public LevelNode this[int index] => index < Count
        ? new LevelNode(json[index], this, index.ToString())
        : throw Error($"value {index + 1} is missing, the list has {Count}");

    public bool Has(string key) => json.TryGetProperty(key, out _);

    public IEnumerable<LevelNode> Items => Count == 0 ? [] : json.EnumerateArray().Select((item, i) => new LevelNode(item, this, i.ToString()));

    /// <summary>Finds the first list, in this value or below it, that has more than <paramref name="most"/> entries.</summary>
    public LevelNode? FindLongerList(int most)
    {
        if (json.ValueKind == JsonValueKind.Array)
        {
            if (json.GetArrayLength() > most) return this;
            return json.EnumerateArray().Select((item, i) => IsPlain(item) ? null : new LevelNode(item, this, i.ToString()).FindLongerList(most))
                .FirstOrDefault(list => list != null);
        }

        if (json.ValueKind != JsonValueKind.Object) return null;
        return json.EnumerateObject().Select(member => IsPlain(member.Value) ? null : new LevelNode(member.Value, this, member.Name).FindLongerList(most))
            .FirstOrDefault(list => list != null);
    }

    /// <summary>The members of an object whose keys are numbers.</summary>
    public IEnumerable<(int key, LevelNode value)> NumberedMembers
    {
        get
        {
            if (json.ValueKind != JsonValueKind.Object) throw Error("expected an object");
            foreach (JsonProperty member in json.EnumerateObject())
            {
                if (!int.TryParse(member.Name, NumberStyles.Integer, CultureInfo.InvariantCulture, out int key))
                {
                    throw Error($"the key \"{member.Name}\" is not a number");
                }

                yield return (key, new LevelNode(member.Value, this, member.Name));
            }
        }
    }

    /// <summary>The value as an integer, rounded towards zero. True, false and null count as -1.</summary>
    public int Int => json.ValueKind switch
    {
        // int.MinValue is not allowed, because calculating distances would overflow.
        JsonValueKind.Number when json.TryGetInt32(out int number) && number != int.MinValue => number,
        JsonValueKind.Number when Math.Abs(json.GetDouble()) < int.MaxValue => (int)json.GetDouble(),
        JsonValueKind.Number => throw Error($"{json.GetRawText()} is too large"),
        JsonValueKind.True or JsonValueKind.False or JsonValueKind.Null => -1,
        _ => throw Error("expected a number"),
    };

    public List<int> Ints => [.. Items.Select(item => item.Int)];

    /// <summary>Splits a flat list of numbers into groups of the same size.</summary>
    public IEnumerable<int[]> Groups(int size)
    {
        List<int> numbers = Ints;
        if (numbers.Count % size != 0) throw Error($"expected groups of {size} numbers, found {numbers.Count}");
        return numbers.Chunk(size);
    }

    public InvalidDataException Error(string what) =>
        new(parent == null ? $"{name}: {what}" : $"{LevelName}: {Place}: {what}");

    static bool IsPlain(JsonElement value) => value.ValueKind is not (JsonValueKind.Array or JsonValueKind.Object);

    static JsonElement ParseJson(string text)
    {
        try
        {
            using JsonDocument document = JsonDocument.Parse(text);
            return document.RootElement.Clone();
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"Level({error.LineNumber + 1}): invalid JSON: {error.Message}", error);
        }
    }

    string Place
    {
        get
        {
            List<string> way = [];
            for (LevelNode node = this; node.parent != null; node = node.parent) way.Insert(0, node.name);

            // Both keys contain rows of cells, and in "color" every cell consists of two numbers.
            if (way.Count > 2 && way[0] is "element" or "color")
            {
                int column = int.Parse(way[2]) / (way[0] == "color" ? 2 : 1);
                return $"\"{way[0]}\" at ({column}, {way[1]})";
            }

            return $"\"{way[0]}\"" + string.Concat(way.Skip(1).Select(step => $"[{step}]"));
        }
    }
}
