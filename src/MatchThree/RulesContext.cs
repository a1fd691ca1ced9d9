namespace MatchThree;

/// <summary>
/// The state of the game being played: its director, its messages, its random numbers and the size of its board. All threads of a host
/// share one context by default; a thread that plays games of its own can get a separate one.
/// </summary>
public sealed class RulesContext
{
    static readonly RulesContext Shared = new();

    [ThreadStatic] static RulesContext? own;

    internal GameDirector? Director;
    internal MatchControl? MatchControl;
    internal ObjectCache? Cache;
    internal readonly MsgDispatch Messages = new();
    internal readonly MatchUUIDCreator Ids = new();
    internal ulong RandomState = MatchDataPool.FirstSeed;

    internal int Columns, Rows;
    internal readonly BoardRange Board = new();
    internal readonly BoardRange Zone = new();

    RulesContext()
    {
    }

    internal static RulesContext Current => own ?? Shared;

    /// <summary>Gives the current thread a context of its own, whose games are invisible to other threads.</summary>
    public static void UseSeparateContext() => own ??= new RulesContext();
}
