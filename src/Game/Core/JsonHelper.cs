using System.Collections;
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
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { PutFieldsFirst } },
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
            LogUtil.LogError($"{obj.GetType().Name} can't be written as JSON: {error.Message}");
            return "";
        }
    }

    /// <summary>Hands over the text of a record as it stands now, in the next frame; at once for none.</summary>
    public static void SerializeObjectWithCallback(object? obj, Action<string> onComplete, Formatting formatting = Formatting.None)
    {
        // Written here and now: a worker would read the record while the game goes on changing it.
        string text = SerializeObject(obj, formatting);
        if (obj is null) onComplete(text);
        else Loom.QueueOnMainThread(() => onComplete(text));
    }

    public static T? DeserializeObject<T>(string? content) => (T?)DeserializeObject(content, typeof(T));

    /// <summary>Reads a record; none for an empty text, and for one that can't be read.</summary>
    public static object? DeserializeObject(string? content, Type type)
    {
        if (string.IsNullOrEmpty(content)) return null;
        try
        {
            return Read(content, type);
        }
        catch (Exception error)
        {
            LogUtil.LogError($"No {type.Name} can be read from {Shown(content)}: {error.Message}");
            return null;
        }
    }

    /// <summary>Reads a record on a worker and hands it over on the main thread.</summary>
    public static void DeserializeObjectWithCallback<T>(string? content, Action<T?> onComplete)
    {
        if (string.IsNullOrEmpty(content)) onComplete(default);
        else DeserializeObjectWithCallback(content, typeof(T), record => onComplete((T?)record));
    }

    public static void DeserializeObjectWithCallback(string? content, Type type, Action<object?> onComplete)
    {
        if (!Loom.IsRunning)
        {
            LogUtil.LogError($"No {type.Name} can be read on a worker while no game runs");
            return;
        }
        object? record = null;
        Loom.RunWorkThreadThenMainThread(() => record = DeserializeObject(content, type), () => onComplete(record));
    }

    public static void DeserializeObjectWithCallback<T>(byte[] data, Action<T?> onComplete) =>
        DeserializeObjectWithCallback(Encoding.UTF8.GetString(data), typeof(T), record => onComplete((T?)record));

    /// <summary>A routine that ends when the record has been read and handed over.</summary>
    public static IEnumerator DeserializeObjectAsync<T>(string? content, Action<T?>? onComplete) =>
        Loom.WaitFor(done => DeserializeObjectWithCallback<T>(content, record =>
        {
            done();
            onComplete?.Invoke(record);
        }));

    public static IEnumerator DeserializeObjectAsync<T>(byte[] data, Action<T?>? onComplete) =>
        DeserializeObjectAsync(Encoding.UTF8.GetString(data), onComplete);

    /// <summary>Reads a record from UTF-8 text. Unlike the others it throws what goes wrong.</summary>
    public static T? Deserialize<T>(byte[] data) => (T?)Deserialize(data, typeof(T));

    public static object? Deserialize(byte[] data, Type type) => JsonSerializer.Deserialize(data, type, Options);

    /// <summary>JSON for the log: without the values that others could sign in with.</summary>
    public static string WithoutSecrets(string content) => Secrets().Replace(content, "$1\"***\"");

    static object? Read(string content, Type type)
    {
        if (!content.Contains("null", StringComparison.Ordinal)) return JsonSerializer.Deserialize(content, type, Options);
        // A member that is null in the text keeps what its record was made with.
        JsonNode? tree = JsonNode.Parse(content, documentOptions: new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
        DropNulls(tree);
        return tree.Deserialize(type, Options);
    }

    static void DropNulls(JsonNode? tree)
    {
        if (tree is JsonArray array)
            foreach (JsonNode? item in array) DropNulls(item);
        if (tree is not JsonObject members) return;
        foreach ((string name, JsonNode? value) in members.ToArray())
        {
            if (value is null) members.Remove(name);
            else DropNulls(value);
        }
    }

    /// <summary>The head of a text without its words: replies and saves hold what no log may.</summary>
    static string Shown(string content)
    {
        string head = content.Length <= MostShown ? content : $"{content[..MostShown]}... ({content.Length} characters)";
        return Words().Replace(head, ":\"***\"");
    }

    [GeneratedRegex(":\\s*\"[^\"]*\"?")]
    private static partial Regex Words();

    [GeneratedRegex("(\"(?:device_id|social_id|fb_email)\"\\s*:\\s*)\"(?:[^\"\\\\]|\\\\.)*\"")]
    private static partial Regex Secrets();

    static void PutFieldsFirst(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object) return;
        foreach (JsonPropertyInfo member in type.Properties)
            if (member.AttributeProvider is PropertyInfo) member.Order++;
    }
}
