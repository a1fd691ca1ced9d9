/*
 * Converts loosely typed JSON values into strict .NET types, and writes them back in the one
 * normal JSON form of their type. Each converter keeps no state and picks its way of reading by
 * the type of the current token. Values that don't fit raise exceptions such as JsonException,
 * FormatException or OverflowException, which TryRead in JsonHelper catches to tell a bad value
 * from a good one.
 */
using System.Globalization;
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>Reads integers in every form that other programs write: 3, 3.0, 3e0 and "3".</summary>
sealed class IntegerConverter<T> : JsonConverter<T> where T : struct, IBinaryInteger<T>
{
    public override T Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        // Plain integers take this short way. 3.0, 3e0 and numbers beyond the range of long fail
        // TryGetInt64 and go through decimal below.
        if (reader.TokenType == JsonTokenType.Number && reader.TryGetInt64(out long plain)) return T.CreateChecked(plain);
        decimal value = reader.TokenType switch
        {
            JsonTokenType.Number => reader.GetDecimal(),
            JsonTokenType.String => decimal.Parse(reader.GetString()!, NumberStyles.Float, CultureInfo.InvariantCulture),
            _ => throw new JsonException($"{reader.TokenType} is not a number"),
        };
        // "3.0" gives 3, while 3.5 is refused rather than rounded. CreateChecked throws an
        // OverflowException if T is too small, as for 300 in a byte.
        return decimal.IsInteger(value) ? T.CreateChecked(value) : throw new JsonException($"{value} is not a whole number");
    }

    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => writer.WriteNumberValue(decimal.CreateChecked(value));
}

/// <summary>Reads booleans written as true, 1 or "true".</summary>
sealed class BooleanConverter : JsonConverter<bool>
{
    /// <summary>
    /// Any number except 0 is true. The texts "0" and "1" need their own case because bool.Parse
    /// takes only "true" and "false", in any case, and throws a FormatException otherwise.
    /// </summary>
    public override bool Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => reader.TokenType switch
    {
        JsonTokenType.True => true,
        JsonTokenType.False => false,
        JsonTokenType.Number => reader.GetDouble() != 0,
        JsonTokenType.String when reader.GetString() is "0" or "1" => reader.ValueTextEquals("1"),
        JsonTokenType.String => bool.Parse(reader.GetString()!),
        _ => throw new JsonException($"{reader.TokenType} is not a Boolean"),
    };

    public override void Write(Utf8JsonWriter writer, bool value, JsonSerializerOptions options) => writer.WriteBooleanValue(value);
}

/// <summary>Reads a point in time. A date without a time zone counts as UTC, whatever the local time zone is.</summary>
sealed class DateTimeOffsetConverter : JsonConverter<DateTimeOffset>
{
    /// <summary>
    /// AssumeUniversal applies only to text without an offset; a given offset is kept.
    /// </summary>
    public override DateTimeOffset Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
        DateTimeOffset.Parse(reader.GetString()!, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal);

    public override void Write(Utf8JsonWriter writer, DateTimeOffset value, JsonSerializerOptions options) => writer.WriteStringValue(value);
}

/// <summary>Reads strings, and accepts bare numbers and booleans as well.</summary>
sealed class StringConverter : JsonConverter<string>
{
    /// <summary>
    /// Raw text keeps a number as it was written, so 1.0 becomes "1.0" and not "1".
    /// </summary>
    public override string? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => reader.TokenType switch
    {
        JsonTokenType.String => reader.GetString(),
        JsonTokenType.Number or JsonTokenType.True or JsonTokenType.False => JsonElement.ParseValue(ref reader).GetRawText(),
        _ => throw new JsonException($"{reader.TokenType} is not a string"),
    };

    public override void Write(Utf8JsonWriter writer, string value, JsonSerializerOptions options) => writer.WriteStringValue(value);
}
