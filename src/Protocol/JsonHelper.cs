using System.Reflection;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using System.Text.RegularExpressions;

namespace Hedgerow;

/// <summary>Whether JSON is written on one line or indented.</summary>
public enum Formatting { None, Indented }

/// <summary>Converts records to JSON and back. Errors are logged and never thrown; the result is then null or empty.</summary>
public static partial class JsonHelper
{
    const int MaxShown = 200;

    /// <summary>The options for all JSON of the game: public fields and properties under their own names, without nulls.</summary>
    public static JsonSerializerOptions Options { get; } = new()
    {
        IncludeFields = true,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        NumberHandling = JsonNumberHandling.AllowReadingFromString | JsonNumberHandling.AllowNamedFloatingPointLiterals,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters =
        {
            new IntegerConverter<int>(), new IntegerConverter<long>(), new BooleanConverter(), new StringConverter(), new DateTimeOffsetConverter(),
        },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { PutFieldsFirst, WriteAsRealClass } },
    };

    static readonly JsonDocumentOptions Tolerant = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    static readonly JsonSerializerOptions Readable = new(Options) { WriteIndented = true };

    /// <summary>Writes a record as JSON. Returns an empty text for null or if an error occurs.</summary>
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

    /// <summary>Reads a record. Returns null for an empty text or if an error occurs.</summary>
    /// <param name="maxInvalidValues">The most invalid values that are skipped. With more, reading fails, because each of them takes long.
    /// Use 0 for texts that anybody can send.</param>
    public static object? DeserializeObject(string? content, Type type, int maxInvalidValues = MaxInvalidValues)
    {
        if (string.IsNullOrEmpty(content)) return null;
        try
        {
            return Read(content, type, maxInvalidValues);
        }
        catch (Exception error)
        {
            ProtocolLog.Error($"Can't read {type.Name} from {MaskedExcerpt(content)}: {error.Message}");
            return null;
        }
    }

    public static T? Deserialize<T>(byte[] data) => (T?)Deserialize(data, typeof(T));

    /// <summary>Reads a record from UTF-8, without a string in between. Unlike the methods above, throws if an error occurs.</summary>
    public static object? Deserialize(byte[] data, Type type)
    {
        if (data.AsSpan().IndexOf("null"u8) < 0) return JsonSerializer.Deserialize(data, type, Options);
        JsonNode? tree = JsonNode.Parse(data, documentOptions: Tolerant);
        DropNulls(tree);
        return tree.Deserialize(type, Options);
    }

    /// <summary>Whether a text has more JSON tokens than <paramref name="than"/>. When parsed, each token takes many times its own size in memory.</summary>
    public static bool HasMoreTokens(string content, int than)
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
            // The text can't be read beyond this error.
            return false;
        }
    }

    static object? Read(string content, Type type, int maxInvalidValues)
    {
        // Nulls are removed first, so that members keep their default values and lists contain no null.
        if (!content.Contains("null", StringComparison.Ordinal))
        {
            try
            {
                return JsonSerializer.Deserialize(content, type, Options);
            }
            catch (Exception) when (maxInvalidValues > 0)
            {
                // Reading the text as a tree finds the invalid member, or that the text is not JSON at all.
            }
        }
        JsonNode? tree = JsonNode.Parse(content, documentOptions: Tolerant);
        DropNulls(tree);
        return tree is null ? null : ReadTree(tree, type, maxInvalidValues);
    }

    static void DropNulls(JsonNode? tree)
    {
        if (tree is JsonArray array)
        {
            array.RemoveAll(static item => item is null);
            foreach (JsonNode? item in array) DropNulls(item);
        }
        if (tree is not JsonObject members) return;
        RemoveAllExcept(members, static value => value is not null);
        foreach ((_, JsonNode? value) in members) DropNulls(value);
    }

    /// <summary>The start of a text for the log, with its strings masked: replies and saves contain secrets.</summary>
    static string MaskedExcerpt(string content)
    {
        string head = content.Length <= MaxShown ? content : $"{content[..MaxShown]}... ({content.Length} characters)";
        return StringValues().Replace(head, ":\"***\"");
    }

    [GeneratedRegex(":\\s*\"[^\"]*\"?")]
    private static partial Regex StringValues();

    static void PutFieldsFirst(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object) return;
        foreach (JsonPropertyInfo member in type.Properties)
            if (member.AttributeProvider is PropertyInfo) member.Order++;
    }

    /// <summary>Writes all members of a record, even where it is declared as its base class.</summary>
    static void WriteAsRealClass(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object || type.Type.IsSealed) return;
        foreach (Type derived in type.Type.Assembly.GetTypes())
            if (derived.IsSubclassOf(type.Type) && derived is { IsAbstract: false, ContainsGenericParameters: false })
                (type.PolymorphismOptions ??= new()).DerivedTypes.Add(new(derived));
    }
}
