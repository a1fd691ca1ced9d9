using System.Globalization;

namespace Hedgerow;

/// <summary>Reads and writes awards as text, like "Prop_2=1+InfiniteEnergy=0.5". Tables, letters and server replies use this format.</summary>
public static class AwardText
{
    /// <summary>Parses awards. Invalid entries are logged and skipped.</summary>
    /// <param name="isItem">Returns whether an item with this id exists.</param>
    public static List<Award> Read(string? text, Func<string, bool> isItem)
    {
        var awards = new List<Award>();
        foreach (string part in (text ?? "").Split('+', StringSplitOptions.RemoveEmptyEntries))
            if (ReadOne(part, isItem) is { } award) awards.Add(award);
        return awards;
    }

    /// <summary>Describes the first mistake in a text with awards. Returns null if the text is valid.</summary>
    /// <param name="isItem">Returns whether an item with this id exists.</param>
    public static string? MistakeIn(string? text, Func<string, bool> isItem)
    {
        if (string.IsNullOrEmpty(text)) return "There is no award: write ITEM=COUNT";
        return text.Split('+').Select(part => Parse(part, isItem).Mistake).FirstOrDefault(static mistake => mistake is not null);
    }

    public static string Write(IEnumerable<Award>? awards) => string.Join('+', (awards ?? []).Select(award => $"{award.Id}={Count(award.Count)}"));

    /// <summary>Formats a count without an exponent, whose "+" would separate two awards.</summary>
    public static string Count(float count) => MathF.Truncate(count) == count && MathF.Abs(count) < 1e18f
        ? ((long)count).ToString(CultureInfo.InvariantCulture)
        : count.ToString("0.#######", CultureInfo.InvariantCulture);

    /// <summary>Parses one award like "Prop_2=1". The count must be above 0.</summary>
    public static Award? ReadOne(string text, Func<string, bool> isItem)
    {
        (Award? award, string? mistake) = Parse(text, isItem);
        if (mistake is not null) ProtocolLog.Error(mistake);
        return award;
    }

    static (Award? Award, string? Mistake) Parse(string text, Func<string, bool> isItem)
    {
        string[] parts = text.Split('=');
        if (parts.Length != 2) return (null, $"'{text}' is not an award: write ITEM=COUNT");
        if (!isItem(parts[0])) return (null, $"The item of the award '{text}' is not in the item table");
        // "1,000" is a thousand, but "1,5" isn't fifteen.
        bool hasThousands = parts[1].Split('.')[0].Split(',').Skip(1).All(static group => group.Trim().Length == 3);
        NumberStyles style = NumberStyles.Float | (hasThousands ? NumberStyles.AllowThousands : NumberStyles.None);
        return !float.TryParse(parts[1], style, CultureInfo.InvariantCulture, out float count) || !float.IsFinite(count) || count <= 0
            ? (null, $"The award '{text}' needs a count above 0")
            : (new Award(parts[0], count), null);
    }
}
