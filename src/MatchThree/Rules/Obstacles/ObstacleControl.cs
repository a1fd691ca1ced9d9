namespace MatchThree;

/// <summary>What the obstacle rules have in common: the board, and the questions that they keep asking it.</summary>
public abstract class ObstacleControl(MatchDataPool level) : BaseControl
{
    static readonly List<BlockBase> NoElements = [];

    protected readonly MatchDataPool level = level;

    /// <summary>The elements of one kind. The list is the board's own.</summary>
    protected List<BlockBase> elements(MyElement kind) => level.getElementList(kind) ?? NoElements;

    protected MatchItem itemsAt(CoordinateInt cell) => level._items[cell.column, cell.row];
    protected MatchItem itemsAt(BlockBase block) => level._items[block.Column, block.Row];

    /// <summary>The cell lies in the part of the board that is played now, and no curtain hangs before it.</summary>
    protected bool isInPlay(int column, int row) =>
        level.isMatchZoneColumnRow(column, row, true) && level.isMatchValidAtColumnRow(column, row);

    protected bool isInPlay(CoordinateInt cell) => isInPlay(cell.column, cell.row);
    protected bool isInPlay(BlockBase block) => isInPlay(block.Column, block.Row);

    /// <summary>No other rule is busy with the piece, and none counts on finding it as it is.</summary>
    protected static bool isUndisturbed(Pieces pieces) =>
        pieces.isMatchStateNone() && !pieces.BeInSwapping && !pieces.BeInCombining
        && !pieces.isBeEffectMatchLocked() && !pieces.isMoveLocked() && !pieces.isSwapLocked();

    /// <summary>Takes a piece out of play while something is done with it.</summary>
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

    /// <summary>Goes round the list once from a random entry on, to the first that fits.</summary>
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

    /// <summary>Counts an animal that came free without a hit, and lets it leave its cell.</summary>
    protected static void collect(ItemBase animal)
    {
        GameDirector director = GameDirector.getInstance();
        director._scoreControler.itemMatchGetScore(new MatchInfoDef(MatchType_None), animal, animal.Column, animal.Row, 1);
        director._missionControl.completeItemMatchMission(animal, animal.Column, animal.Row, 1);
        post(new MsgItemMatch(animal, MatchType_None));
        animal.MatchState = MatchState_MatchOver;
    }
}
