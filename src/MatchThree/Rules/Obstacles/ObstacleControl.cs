namespace MatchThree;

/// <summary>Base class for the rules of obstacles, with the queries that they share.</summary>
public abstract class ObstacleControl(MatchDataPool level) : BaseControl
{
    static readonly List<BlockBase> NoElements = [];

    protected readonly MatchDataPool level = level;

    /// <summary>Returns the elements of one kind. This is the board's own list, not a copy.</summary>
    protected List<BlockBase> elements(MyElement kind) => level.getElementList(kind) ?? NoElements;

    protected MatchItem itemsAt(CoordinateInt cell) => level._items[cell.column, cell.row];
    protected MatchItem itemsAt(BlockBase block) => level._items[block.Column, block.Row];

    /// <summary>Whether the cell is in the active zone and not behind a curtain.</summary>
    protected bool isInPlay(int column, int row) =>
        level.isMatchZoneColumnRow(column, row, true) && level.isMatchValidAtColumnRow(column, row);

    protected bool isInPlay(CoordinateInt cell) => isInPlay(cell.column, cell.row);
    protected bool isInPlay(BlockBase block) => isInPlay(block.Column, block.Row);

    /// <summary>Whether the piece is free to be changed: no other rule is using it or relies on its current state.</summary>
    protected static bool isUndisturbed(Pieces pieces) =>
        pieces.isMatchStateNone() && !pieces.BeInSwapping && !pieces.BeInCombining
        && !pieces.isBeEffectMatchLocked() && !pieces.isMoveLocked() && !pieces.isSwapLocked();

    /// <summary>Locks a piece while a rule changes it: it can't fall, be swapped or be matched until <see cref="release"/> is called.</summary>
    protected static void reserve(Pieces pieces)
    {
        pieces.increaseDropLock(1);
        pieces.increaseSwapLock();
        pieces.increaseBeEffectMatchLock();
        pieces.NormalMatchEnable = false;
    }

    protected static void release(Pieces pieces)
    {
        pieces.decreaseDropLock(1);
        pieces.decreaseSwapLock();
        pieces.decreaseBeEffectMatchLock();
        pieces.NormalMatchEnable = true;
    }

    /// <summary>Picks the first entry that fits, starting at a random position and wrapping around.</summary>
    protected static bool tryPickAtRandom<T>(List<T> list, Func<T, bool> fits, out T picked)
    {
        int start = MatchDataPool.RandomInt(0, list.Count - 1);
        for (int i = 0; i < list.Count; i++)
        {
            picked = list[(start + i) % list.Count];
            if (fits(picked)) return true;
        }

        picked = default!;
        return false;
    }

    /// <summary>Scores an animal that was freed without a hit, counts it towards its goal, and lets it leave its cell.</summary>
    protected static void collect(ItemBase animal)
    {
        GameDirector director = GameDirector.getInstance();
        director._scoreControler.itemMatchGetScore(new MatchInfoDef(MatchType_None), animal, animal.Column, animal.Row, 1);
        director._missionControl.completeItemMatchMission(animal, animal.Column, animal.Row, 1);
        post(new MsgItemMatch(animal, MatchType_None));
        animal.MatchState = MatchState_MatchOver;
    }
}
