using System.Globalization;

namespace Hedgerow;

/// <summary>Awards as text, like "Prop_2=1+InfiniteEnergy=0.5": so they stand in tables, letters and replies.</summary>
public static class AwardText
{
    /// <summary>Reads awards. What is wrong is logged and left out.</summary>
    /// <param name="isItem">Whether there is an item of that id.</param>
    public static List<Award> Read(string? text, Func<string, bool> isItem)
    {
        var awards = new List<Award>();
        foreach (string part in (text ?? "").Split('+', StringSplitOptions.RemoveEmptyEntries))
            if (ReadOne(part, isItem) is { } award) awards.Add(award);
        return awards;
    }

    public static string Write(IEnumerable<Award>? awards) => string.Join('+', (awards ?? []).Select(award => $"{award.Id}={Count(award.Count)}"));

    /// <summary>A count without an exponent, whose "+" would part the awards.</summary>
    public static string Count(float count) => MathF.Truncate(count) == count && MathF.Abs(count) < 1e18f
        ? ((long)count).ToString(CultureInfo.InvariantCulture)
        : count.ToString("0.#######", CultureInfo.InvariantCulture);

    /// <summary>Reads one award like "Prop_2=1". An award gives: counts of nothing or less are none.</summary>
    static Award? ReadOne(string text, Func<string, bool> isItem)
    {
        string[] parts = text.Split('=');
        if (parts.Length != 2) ProtocolLog.Error($"'{text}' is no award: write ITEM=COUNT");
        else if (!isItem(parts[0])) ProtocolLog.Error($"The award '{text}' names no item of the item table");
        else if (!float.TryParse(parts[1], NumberStyles.Float, CultureInfo.InvariantCulture, out float count) || !float.IsFinite(count) || count <= 0)
            ProtocolLog.Error($"The award '{text}' needs a count above 0");
        else return new Award(parts[0], count);
        return null;
    }
}
