namespace MatchThree;

/// <summary>Creates the ids of blocks and blasts with one counter, so that a block never has the same id as a blast. Id 0 means none.</summary>
public sealed class MatchUUIDCreator
{
    ulong currentUUID = 1;

    internal MatchUUIDCreator()
    {
    }

    public static MatchUUIDCreator getInstance() => RulesContext.Current.Ids;

    public ulong getUUID() => currentUUID++;

    /// <summary>Starts again at 1. Ids from an earlier level are invalid afterwards.</summary>
    public void clearUUID() => currentUUID = 1;
}
