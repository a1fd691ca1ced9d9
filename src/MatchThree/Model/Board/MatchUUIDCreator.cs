namespace MatchThree;

/// <summary>Numbers blocks and blasts from one counter, so that no block ever shares its id with a blast. Id 0 means none.</summary>
public sealed class MatchUUIDCreator
{
    static readonly MatchUUIDCreator s_MatchUUIDCreator = new();

    ulong currentUUID = 1;

    MatchUUIDCreator()
    {
    }

    public static MatchUUIDCreator getInstance() => s_MatchUUIDCreator;

    public ulong getUUID() => currentUUID++;

    /// <summary>Starts again at 1; ids of an earlier level mean nothing afterwards.</summary>
    public void clearUUID() => currentUUID = 1;
}
