using System.Reflection;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using System.Text.RegularExpressions;

namespace Hedgerow;

/// <summary>Whether JSON is written in one line or for people.</summary>
public enum Formatting { None, Indented }

/// <summary>Turns records into JSON and back. Failures are logged and give nothing; they never reach the caller.</summary>
public static partial class JsonHelper
{
    const int MostShown = 200;

    /// <summary>The game's one form of JSON: public fields and properties under their own names, nulls left out.</summary>
    public static JsonSerializerOptions Options { get; } = new()
    {
        IncludeFields = true,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        NumberHandling = JsonNumberHandling.AllowReadingFromString | JsonNumberHandling.AllowNamedFloatingPointLiterals,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new WholeNumber<int>(), new WholeNumber<long>(), new Flag(), new PlainText(), new PointInTime() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { PutFieldsFirst, WriteAsRealClass } },
    };

    static readonly JsonSerializerOptions Readable = new(Options) { WriteIndented = true };

    /// <summary>The text of a record; empty for none, and for one that can't be written.</summary>
    public static string SerializeObject(object? obj, Formatting formatting = Formatting.None)
    {
        if (obj is null) return "";
        try
        {
            return JsonSerializer.Serialize(obj, obj.GetType(), formatting == Formatting.Indented ? Readable : Options);
        }
        catch (Exception error)
        {
            ProtocolLog.Error($"{obj.GetType().Name} can't be written as JSON: {error.Message}");
            return "";
        }
    }

    public static T? DeserializeObject<T>(string? content) => (T?)DeserializeObject(content, typeof(T));

    /// <summary>Reads a record; none for an empty text, and for one that can't be read.</summary>
    /// <param name="mostOdd">After so many parts that don't fit nobody reads further: each takes long.</param>
    public static object? DeserializeObject(string? content, Type type, int mostOdd = MostOdd)
    {
        if (string.IsNullOrEmpty(content)) return null;
        try
        {
            return Read(content, type, mostOdd);
        }
        catch (Exception error)
        {
            ProtocolLog.Error($"No {type.Name} can be read from {Shown(content)}: {error.Message}");
            return null;
        }
    }

    /// <summary>Whether a text has more parts than anybody would send. Each takes many times its room in memory while the text is read.</summary>
    public static bool HasMoreParts(string content, int than)
    {
        var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(content), new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
        try
        {
            while (than-- >= 0)
                if (!reader.Read()) return false;
            return true;
        }
        catch (JsonException)
        {
            // Nobody reads further than that.
            return false;
        }
    }

    static object? Read(string content, Type type, int mostOdd)
    {
        // A member that is null in the text keeps what its record was made with, and no list holds a null.
        if (!content.Contains("null", StringComparison.Ordinal))
        {
            try
            {
                return JsonSerializer.Deserialize(content, type, Options);
            }
            catch (Exception)
            {
                // The tree tells which member is odd, or that the text is no JSON at all.
            }
        }
        JsonNode? tree = JsonNode.Parse(content, documentOptions: new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
        DropNulls(tree);
        return tree is null ? null : ReadTree(tree, type, mostOdd);
    }

    static void DropNulls(JsonNode? tree)
    {
        if (tree is JsonArray array)
        {
            array.RemoveAll(static item => item is null);
            foreach (JsonNode? item in array) DropNulls(item);
        }
        if (tree is not JsonObject members) return;
        Keep(members, static value => value is not null);
        foreach ((_, JsonNode? value) in members) DropNulls(value);
    }

    /// <summary>The head of a text without its words: replies and saves hold what no log may.</summary>
    static string Shown(string content)
    {
        string head = content.Length <= MostShown ? content : $"{content[..MostShown]}... ({content.Length} characters)";
        return Words().Replace(head, ":\"***\"");
    }

    [GeneratedRegex(":\\s*\"[^\"]*\"?")]
    private static partial Regex Words();

    static void PutFieldsFirst(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object) return;
        foreach (JsonPropertyInfo member in type.Properties)
            if (member.AttributeProvider is PropertyInfo) member.Order++;
    }

    /// <summary>Writes all members of a record also where it stands as something more general.</summary>
    static void WriteAsRealClass(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object || type.Type.IsSealed) return;
        foreach (Type derived in type.Type.Assembly.GetTypes())
            if (derived.IsSubclassOf(type.Type) && derived is { IsAbstract: false, ContainsGenericParameters: false })
                (type.PolymorphismOptions ??= new()).DerivedTypes.Add(new(derived));
    }
}
