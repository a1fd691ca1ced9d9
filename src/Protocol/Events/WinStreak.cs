namespace Hedgerow;

/// <summary>The win streak event: the more levels are won in a row, the more boosters the next one starts with.</summary>
public sealed class Activity_ContinueVictory : ActivityInfo
{
    /// <summary>Awards in the format of <see cref="AwardText"/>, by the length of the streak. The first entry is for one win.</summary>
    public List<string> buff = [];
}
