/*
 * Picks the cell a fish flies to by running a chain of searches, each tried only if the one before
 * found nothing. The chain goes from the target fixed by the level through open goals, curtain
 * collections and other listed elements to two random fallbacks. Every search starts by rebuilding
 * the flags of excluded cells, which most of the later steps read through isExcluded or isFree.
 * Marks set by strikeTargetPos live on the board rather than here, and they steer later fish to
 * other cells. CoordinateInt.None means "nothing found" throughout.
 */
namespace MatchThree;

/// <summary>Chooses the target of a fish: one that helps an open goal, or else an obstacle, or else any cell.</summary>
public sealed partial class FishControl(MatchDataPool level)
{
    /// <summary>
    /// The last priority that the goal search tries. A larger value returned by getMissionPriority
    /// would never be reached by its loop.
    /// </summary>
    const int LowestPriority = 4;

    /// <summary>Targets set by the level, by the id of the fish piece.</summary>
    readonly Dictionary<long, int> fishFixedTargetInfoMap = [];
    /// <summary>
    /// Keys of cells excluded from each search. A key may occur twice without harm, because it only
    /// sets the same flag again.
    /// </summary>
    readonly List<int> neverBeTargetPosList = [];

    /// <summary>Whether each cell is excluded from the current search, indexed by cell key.</summary>
    bool[] currentNotBeTargetPosList = [];
    readonly List<BlockBase> elementInMatchZoneList = [];
    /// <summary>
    /// False until the first search, which allocates the flags and collects the cells of the
    /// permanently excluded elements.
    /// </summary>
    bool prepareFlag;

    /// <summary>Assigns the targets set by the level to the fish on the new board.</summary>
    public void readyAfterInitChessBoard()
    {
        // Drops what is left from an earlier board, since unused entries stay in the map until
        // then.
        fishFixedTargetInfoMap.Clear();
        foreach ((int fishKey, int targetKey) in level.fishFixedTargetConfigList)
        {
            CoordinateInt start = level.getDecodeColumnRow(fishKey);
            // An entry counts only if a fish stands on its start cell at this moment; otherwise it
            // is skipped.
            if (level.getPiecesWithPos(start.column, start.row) is { EffectType: PiecesEffect_Fish } fish)
            {
                // The id is cast to long to match fishPiecesID, where a negative value means that
                // no piece launched the fish. If two entries name the same fish, the last one
                // wins.
                fishFixedTargetInfoMap[(long)fish.ObjUUID] = targetKey;
            }
        }
    }

    /// <summary>Excludes these cells as targets for the rest of the level.</summary>
    public void increasePosNeverBeFishTarget(List<CoordinateInt> posList)
    {
        foreach (CoordinateInt pos in posList)
        {
            // Cells outside the board are dropped here, because prepareForFind later uses the keys
            // as array indexes without checking them again.
            if (level.isValidColumnRow(pos.column, pos.row)) neverBeTargetPosList.Add(keyOf(pos));
        }
    }

    /// <summary>Chooses a target and stores it in <paramref name="info"/>. Returns (-1, -1) if there is none.</summary>
    public CoordinateInt findTargetPos(ref FishFlyInfo info, List<CoordinateInt> excluded)
    {
        // Must come first, because the searches below rely on the flags it sets. The fixed target
        // is the exception: it is used even if its cell is excluded.
        prepareForFind(info, excluded);

        CoordinateInt target = findFixedTarget(info.fishPiecesID);
        if (target == CoordinateInt.None) target = findTargetPosWithMission(ref info);
        if (target == CoordinateInt.None) target = findTargetPosWithCurtain();
        if (target == CoordinateInt.None) target = findTargetPosWithOtherFixedEle();
        if (target == CoordinateInt.None) target = randomTargetPosWhole();
        if (target == CoordinateInt.None) target = forceRandomNotEmptyTargetPos();

        info.targetColumn = target.column;
        info.targetRow = target.row;
        return target;
    }

    /// <summary>Marks a chosen target, so that the next fish chooses another one. The code that hits the cell must remove the mark.</summary>
    public void strikeTargetPos(int column, int row, float duration)
    {
        // The mark makes isFree false for this cell, so searches that want a free cell pass over
        // it.
        level.increaseStateAtColumnRow(column, row, ChessBoardState_SingleMatch, 1);

        // One hit affects the whole item, so mark its other cells as well.
        if (level._items[column, row].piecesOrderItem is not (ItemJellyBomb or ItemSafeBox or ItemCollectionCreator)) return;
        foreach (ItemMultiLink part in ((ItemMultiLink)level._items[column, row].piecesOrderItem!).getAllObject())
        {
            // The chosen cell was marked above. A second mark would need a second removal.
            if (part.Column == column && part.Row == row) continue;
            level.increaseStateAtColumnRow(part.Column, part.Row, ChessBoardState_SingleMatch, 1);
            // Only the other cells get a timed task, which receives the duration. The mark on the
            // chosen cell is left to the code that hits it.
            GameDirector.getInstance()._taskControl.addTaskChangeState(
                duration, part.Column, part.Row, ChessBoardState_SingleMatch, true);
        }
    }

    /// <summary>Whether a fish can target this part of an item that covers several cells.</summary>
    public static bool isItemMultiLinkBeTargetEnable(ItemMultiLink part) => part switch
    {
        ItemPotion potion => potion.getPotionTypeList()[potion.SortIndex] != PiecesType_None,
        ItemCollectionCreator creator => creator.getRemainCollectionCreateNum() > 0,
        ItemJellyCake or ItemFruitDish or ItemJellyBomb or ItemSafeBox => part.ItemLevel > 0,
        _ => true,
    };

    /// <summary>
    /// Rebuilds the exclusions for one fish: the permanent cells, the caller's cells, the fish's
    /// own start cell, and the elements that can't be targeted in their present state.
    /// </summary>
    void prepareForFind(FishFlyInfo info, List<CoordinateInt> excluded)
    {
        if (!prepareFlag)
        {
            // The cells of these three kinds are read once, at the first search, and later
            // searches reuse the stored keys.
            prepareFlag = true;
            currentNotBeTargetPosList = new bool[MatchDataPool.TotalNumColumns * MatchDataPool.TotalNumRows];
            addNeverBeTarget(Ele_ChocMachine);
            addNeverBeTarget(Ele_MagicBox);
            addNeverBeTarget(Ele_RocketShell);
        }

        // The array is reused, so without this the exclusions made for the previous fish would
        // also apply to this one.
        Array.Clear(currentNotBeTargetPosList);
        foreach (int key in neverBeTargetPosList) currentNotBeTargetPosList[key] = true;
        foreach (CoordinateInt pos in excluded) exclude(pos);
        exclude(new CoordinateInt(info.startColumn, info.startRow));

        foreach (BlockBase mushroom in elementsOf(Ele_Mushroom))
        {
            // Only mushrooms at level 1 are excluded. One at level 2 stays a possible target until
            // it drops to 1, as levels are read anew for each fish.
            if (mushroom.ItemLevel == 1) exclude(mushroom);
        }

        foreach (BlockBase block in elementsOf(Ele_Curtain)) excludeCurtain((ItemCurtain)block);
        excludeBareCollectPieces(Ele_CollectA);
        excludeBareCollectPieces(Ele_CollectB);
    }

    void addNeverBeTarget(MyElement kind)
    {
        foreach (BlockBase block in elementsOf(kind)) neverBeTargetPosList.Add(level.getEncodeColumnRow(block.Column, block.Row));
    }

    /// <summary>
    /// Column is the curtain's first column and Row its highest row. With Column 2, Row 5, Width 3
    /// and Height 2, this excludes columns 2 to 4 in rows 4 and 5.
    /// </summary>
    void excludeCurtain(ItemCurtain curtain)
    {
        for (int c = curtain.Column; c < curtain.Column + curtain.Width; c++)
        {
            for (int r = curtain.Row - curtain.Height + 1; r <= curtain.Row; r++) exclude(new CoordinateInt(c, r));
        }
    }

    /// <summary>Excludes collectable pieces without a cover. Hits can't break them, only their covers.</summary>
    void excludeBareCollectPieces(MyElement kind)
    {
        foreach (BlockBase pieces in elementsOf(kind))
        {
            if (!level._items[pieces.Column, pieces.Row].isHaveTopOrderItem()) exclude(pieces);
        }
    }

    void exclude(BlockBase block) => exclude(new CoordinateInt(block.Column, block.Row));

    /// <summary>
    /// Ignores positions outside the board, so callers may pass coordinates such as (-1, -1).
    /// </summary>
    void exclude(CoordinateInt pos)
    {
        if (level.isValidColumnRow(pos.column, pos.row)) currentNotBeTargetPosList[keyOf(pos)] = true;
    }

    CoordinateInt findFixedTarget(long fishPiecesID)
    {
        // Remove takes the entry out while reading it, so a fixed target is tried once. It is used
        // up even if the cell turns out not to be in play.
        if (fishPiecesID < 0 || !fishFixedTargetInfoMap.Remove(fishPiecesID, out int key)) return CoordinateInt.None;
        CoordinateInt target = level.getDecodeColumnRow(key);
        return isInPlay(target) ? target : CoordinateInt.None;
    }

    CoordinateInt findTargetPosWithMission(ref FishFlyInfo info)
    {
        // On a coin level the goal list isn't consulted at all.
        if (level.CoinLevel)
        {
            info.targetForMission = Mission_Coin;
            return findTargetPosWithMission(Mission_Coin);
        }

        List<MissionTypeEnum> open = [];
        foreach ((MissionTypeEnum mission, int need) in level.missionTargetList)
        {
            // Jam is a useful goal only for a fish that carries jam.
            if (mission == Mission_Jam && !info.attachJam) continue;
            // A goal without recorded progress counts as 0, so it is open whenever it needs at
            // least 1.
            if (level.missionProgressList.GetValueOrDefault(mission) < need) open.Add(mission);
        }

        // Goals of equal priority are tried in the order of this list, so randomizing it varies
        // which of them is served first.
        open = MatchDataPool.GetRandomList(open);
        for (int priority = 0; priority <= LowestPriority; priority++)
        {
            foreach (MissionTypeEnum mission in open)
            {
                if (getMissionPriority(mission) != priority) continue;
                CoordinateInt target = findTargetPosWithMission(mission);
                if (target == CoordinateInt.None) continue;
                info.targetForMission = mission;
                return target;
            }
        }

        return CoordinateInt.None;
    }

    /// <summary>
    /// Lower numbers are tried first. The level's preferred goal gets 0 whatever its kind, so a
    /// preferred jam goal moves from 4 to 0.
    /// </summary>
    int getMissionPriority(MissionTypeEnum mission)
    {
        if (mission == level.MissionMaxPriority) return 0;
        return mission switch
        {
            >= Mission_ColorA and <= Mission_ColorF => 3,
            Mission_CollectA or Mission_CollectB => 2,
            Mission_Jam => LowestPriority,
            _ => 1,
        };
    }

    CoordinateInt findTargetPosWithCurtain()
    {
        foreach (BlockBase block in elementsOf(Ele_Curtain))
        {
            ItemCurtain curtain = (ItemCurtain)block;
            // A curtain that has nothing left to collect gives no reason to hit its piece type.
            // The others are tried in list order, without a random start.
            if (curtain.CollectCount <= 0) continue;
            CoordinateInt target = findTargetPosWithPiecesType(curtain.CollectType);
            if (target != CoordinateInt.None) return target;
        }

        return CoordinateInt.None;
    }

    CoordinateInt findTargetPosWithOtherFixedEle()
    {
        List<MyElement> present = [];
        foreach (MyElement kind in level.findTargetFixedOtherElementList)
        {
            if (level.checkElementExistInRecord(kind)) present.Add(kind);
        }

        return findFirstFrom(present, findTargetPosWithElement);
    }

    /// <summary>Finds a random cell that isn't empty. If all of them have already been chosen as targets, returns one of them anyway.</summary>
    CoordinateInt randomTargetPosWhole()
    {
        List<CoordinateInt> candidates = [];
        foreach (CoordinateInt pos in zoneCells())
        {
            if (level._tiles[pos.column, pos.row] == null || isExcluded(pos)) continue;
            // A cell without a piece still qualifies if it holds an item.
            if (level._chessBoard[pos.column, pos.row] != null || !level._items[pos.column, pos.row].isNotAnyOrderItem()) candidates.Add(pos);
        }

        if (candidates.Count == 0) return CoordinateInt.None;
        CoordinateInt last = CoordinateInt.None;
        CoordinateInt free = findFirstFrom(candidates, pos =>
        {
            // Remembers the latest candidate visited. If all are marked, the walk visits every
            // one: with 4 candidates and start 2 it goes 2, 3, 0, 1 and falls back to 1.
            last = pos;
            return isSingleStruck(pos) ? CoordinateInt.None : pos;
        });
        return free == CoordinateInt.None ? last : free;
    }

    /// <summary>
    /// Last resort that ignores both exclusions and marks. It asks only for a tile without a
    /// pieces-order item, and doesn't check that a piece is there.
    /// </summary>
    CoordinateInt forceRandomNotEmptyTargetPos() => findFirstFrom(
        [.. zoneCells()],
        pos => level._tiles[pos.column, pos.row] != null && !level._items[pos.column, pos.row].isHavePiecesOrderItem() ? pos : CoordinateInt.None);

    /// <summary>Returns the cells of the active zone, column by column, each from the bottom up.</summary>
    IEnumerable<CoordinateInt> zoneCells()
    {
        for (int c = level.Zone.StartColumn; c <= level.Zone.EndColumn; c++)
        {
            for (int r = level.Zone.StartRow; r <= level.Zone.EndRow; r++) yield return new CoordinateInt(c, r);
        }
    }

    /// <summary>Returns the target of the first entry that has one, starting at a random position and wrapping around.</summary>
    static CoordinateInt findFirstFrom<T>(List<T> list, Func<T, CoordinateInt> find)
    {
        if (list.Count == 0) return CoordinateInt.None;

        // With 5 entries and start 3, the order is 3, 4, 0, 1, 2, so each entry is tried at most
        // once.
        int start = MatchDataPool.RandomInt(0, list.Count - 1);
        for (int i = 0; i < list.Count; i++)
        {
            CoordinateInt target = find(list[(start + i) % list.Count]);
            if (target != CoordinateInt.None) return target;
        }

        return CoordinateInt.None;
    }

    CoordinateInt findFreeFrom(List<CoordinateInt> cells) =>
        findFirstFrom(cells, pos => isFree(pos) ? pos : CoordinateInt.None);

    /// <summary>
    /// Turns a missing list into an empty one, so callers can loop without a null check.
    /// </summary>
    List<BlockBase> elementsOf(MyElement kind) => level.getElementList(kind) ?? [];

    int keyOf(CoordinateInt pos) => level.getEncodeColumnRow(pos.column, pos.row);

    /// <summary>
    /// The position must lie on the board, because its key indexes the array directly.
    /// </summary>
    bool isExcluded(CoordinateInt pos) => currentNotBeTargetPosList[keyOf(pos)];

    bool isSingleStruck(CoordinateInt pos) => level.getExistStateAtColumnRow(pos.column, pos.row, ChessBoardState_SingleMatch);

    bool isFree(CoordinateInt pos) => !isSingleStruck(pos) && !isExcluded(pos);

    bool isInPlay(CoordinateInt pos) =>
        level.isMatchZoneColumnRow(pos.column, pos.row, true) && level.isMatchValidAtColumnRow(pos.column, pos.row);
}
