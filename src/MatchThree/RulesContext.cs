namespace MatchThree;

/// <summary>
/// What belongs to the one game that is played: its director, its messages, its chance and the size of its board. Every thread of a host
/// shares the same one; a thread that plays games of its own asks for another.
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
    internal ulong Chance = MatchDataPool.FirstSeed;

    internal int Columns, Rows;
    internal readonly BoardRange Board = new();
    internal readonly BoardRange Zone = new();

    RulesContext()
    {
    }

    internal static RulesContext Current => own ?? Shared;

    /// <summary>From now on, this thread plays games that no other thread sees.</summary>
    public static void UseOwn() => own ??= new RulesContext();
}
