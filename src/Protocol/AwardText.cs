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

    public static string Write(IEnumerable<Award>? awards) => string.Join('+', (awards ?? []).Select(award => $"{award.Id}={Count(award.Count)}"));

    /// <summary>Formats a count without an exponent, whose "+" would separate two awards.</summary>
    public static string Count(float count) => MathF.Truncate(count) == count && MathF.Abs(count) < 1e18f
        ? ((long)count).ToString(CultureInfo.InvariantCulture)
        : count.ToString("0.#######", CultureInfo.InvariantCulture);

    /// <summary>Parses one award like "Prop_2=1". The count must be above 0.</summary>
    static Award? ReadOne(string text, Func<string, bool> isItem)
    {
        string[] parts = text.Split('=');
        if (parts.Length != 2) ProtocolLog.Error($"'{text}' is not an award: write ITEM=COUNT");
        else if (!isItem(parts[0])) ProtocolLog.Error($"The item of the award '{text}' is not in the item table");
        else if (!float.TryParse(parts[1], NumberStyles.Float, CultureInfo.InvariantCulture, out float count) || !float.IsFinite(count) || count <= 0)
            ProtocolLog.Error($"The award '{text}' needs a count above 0");
        else return new Award(parts[0], count);
        return null;
    }
}
