namespace MatchThree;

/// <summary>Numbers blocks and blasts from one counter, so that no block ever shares its id with a blast. Id 0 means none.</summary>
public sealed class MatchUUIDCreator
{
    ulong currentUUID = 1;

    internal MatchUUIDCreator()
    {
    }

    public static MatchUUIDCreator getInstance() => RulesContext.Current.Ids;

    public ulong getUUID() => currentUUID++;

    /// <summary>Starts again at 1; ids of an earlier level mean nothing afterwards.</summary>
    public void clearUUID() => currentUUID = 1;
}
