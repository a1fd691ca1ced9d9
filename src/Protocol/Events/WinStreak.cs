namespace Hedgerow;

/// <summary>The win streak: each level won in a row brings more helpers into the next one.</summary>
public sealed class Activity_ContinueVictory : ActivityInfo
{
    /// <summary>Award texts by the length of the streak: the first is for one win.</summary>
    public List<string> buff = [];
}
