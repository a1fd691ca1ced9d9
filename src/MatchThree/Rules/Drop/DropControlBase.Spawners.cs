/*
 * Decides what each free spawner produces and keeps the quotas behind that choice. piecesCreateNew
 * refreshes remainDropCreateElementNum once per batch, then createPiecesAt handles one spawner at
 * a time. choosePieces notes the kinds it picked in recordCreatedDropElement, and after the piece
 * exists recordCreatedElement books them, so later spawners of the batch see the reduced quota.
 * findDropKinds must have run before, as it lists the kinds whose quotas are refreshed.
 */
namespace MatchThree;

// What a spawner creates when its cell is free: pieces set by the level first, then elements that the board lacks, then a plain colour.
public abstract partial class DropControlBase
{
    /// <summary>Boosters have no minimum number on the board. Only the intervals of their spawners limit them.</summary>
    const int AlwaysWanted = 99999;

    /// <summary>How many more of each kind the spawners should create.</summary>
    readonly Dictionary<DropElementTypeEnum, int> remainDropCreateElementNum = [];

    /// <summary>The kinds that this level drops besides plain pieces.</summary>
    readonly List<DropElementTypeEnum> existDropInfoElementList = [];

    /// <summary>The kinds that the piece being created counts as.</summary>
    readonly List<DropElementTypeEnum> recordCreatedDropElement = [];

    /// <summary>Creates one piece at each spawner in the list, in random order, and clears the list.</summary>
    protected void piecesCreateNew(List<ItemPiecesCreate> spawners)
    {
        updateRemainDropNum();
        // Read before the loop, which empties the list.
        slideLoopGuard.countNewPieces(spawners.Count);
        while (spawners.Count > 0)
        {
            // The random order decides which spawner gets a scarce kind. With one coin wanted and
            // three free spawners, a fixed order would favour the first in the list.
            int index = MatchDataPool.RandomInt(0, spawners.Count - 1);
            ItemPiecesCreate spawner = spawners[index];
            spawners.RemoveAt(index);
            createPiecesAt(spawner);
        }
    }

    void createPiecesAt(ItemPiecesCreate spawner)
    {
        // Must be empty before the choice, or the kinds of the previous piece would be booked
        // again for this one.
        recordCreatedDropElement.Clear();
        PiecesType type = choosePieces(spawner, out PiecesEffectType effect, out int level, out int iceBoxLevel);

        int column = spawner.Column;
        int row = spawner.Row;
        CoordinateInt direction = _level.getMoveDirection(column, row);
        Pieces pieces = _level.createPiecesAtColumnRow(column, row, type, effect, level);
        // The piece starts one cell back against the flow. With direction (0, -1) and the spawner
        // at (3, 8), it comes in from (3, 9).
        pieces.CurrentPos = _level.pointForColumnRow(column - direction.column, row - direction.row);
        if (DropVersionCode == 1) piecesIntoDropping(pieces, DropType_Vertical, false, true);
        else piecesStartingMove(pieces, direction);

        if (iceBoxLevel > 0)
        {
            ItemBase? iceBox = _level.createElementAtColumnRow(column, row, Ele_IceBox, iceBoxLevel);
            // Put at the piece's starting position, so that it doesn't show in the cell before the
            // piece arrives.
            if (iceBox != null) iceBox.CurrentPos = pieces.CurrentPos;
        }

        // Raised before the kinds are booked, because booking stores the spawner's total as the
        // point from which the next interval counts.
        spawner.increaseCreateEleCount(1);
        foreach (DropElementTypeEnum kind in recordCreatedDropElement) recordCreatedElement(spawner, kind, type);
    }

    PiecesType choosePieces(ItemPiecesCreate spawner, out PiecesEffectType effect, out int level, out int iceBoxLevel)
    {
        effect = PiecesEffect_None;
        level = 1;
        iceBoxLevel = 0;

        // A piece set by the level returns before any kind is noted, so it uses up no quota and
        // gets no ice box.
        if (takeFixedDrop(spawner, out PiecesType type, out effect)) return type;

        if (getRemainDropNum(DropElementType_Collect) > 0 && spawner.checkDropAvailable(DropElementType_Collect))
        {
            MissionTypeEnum mission = _level.randomGetMissionCollectType();
            // Without a mission to collect for, the choice goes on with the other kinds.
            if (mission != Mission_None)
            {
                recordCreatedDropElement.Add(DropElementType_Collect);
                return _level.getPiecesTypeOfCollectMissionType(mission);
            }
        }

        // The order gives priority: the first kind that passes its checks is taken, and the later
        // ones aren't tried.
        if (tryChooseKind(spawner, DropElementType_Liquorice, out level)) return PiecesType_Liquorice;
        if (tryChooseKind(spawner, DropElementType_Walnut, out level)) return PiecesType_Walnut;
        if (tryChooseKind(spawner, DropElementType_Coin, out level)) return PiecesType_Coin;

        // The failed attempts above have left level at 0, but a plain piece needs level 1.
        level = 1;
        type = drawColour(spawner);
        if (getRemainDropNum(DropElementType_ChameleonPieces) > 0 && spawner.checkDropAvailable(DropElementType_ChameleonPieces))
        {
            recordCreatedDropElement.Add(DropElementType_ChameleonPieces);
            effect = PiecesEffect_Chameleon;
        }
        else if (tryChooseKind(spawner, DropElementType_Booster, out int boosterEffect))
        {
            // For boosters, the drawn level is the number of the effect.
            effect = (PiecesEffectType)boosterEffect;
        }

        // An ice box can come on top of a chameleon or a booster, so one piece may count as two
        // kinds. It is skipped while the cell holds a cover that stays. A failed attempt leaves
        // iceBoxLevel at 0, which means none.
        if (!isCoverWaiting(spawner.Column, spawner.Row)) tryChooseKind(spawner, DropElementType_IceBox, out iceBoxLevel);
        return type;
    }

    PiecesType drawColour(ItemPiecesCreate spawner)
    {
        PiecesType drawn = _level.randomGetPiecesType(true);
        MatchControl matchControl = GameDirector.getInstance()._matchControler;
        // The colour is compared at the place where the piece will stop, not at the spawner, so
        // restingPlace is handed over for that.
        return matchControl.AvoidsNewMatches
            ? matchControl.chooseNonMatchingColour(drawn, new CoordinateInt(spawner.Column, spawner.Row), restingPlace)
            : drawn;
    }

    /// <summary>Finds the cell where a piece will come to rest: it moves one cell along the flow for each gap ahead of it.</summary>
    CoordinateInt restingPlace(CoordinateInt pos)
    {
        // ahead scouts the whole path, while pos moves one cell for each gap found. From row 5
        // with gaps at rows 4 and 2 and pieces at rows 3, 1 and 0, pos ends at row 3, because the
        // three pieces will fill rows 2 to 0.
        CoordinateInt ahead = pos;
        while (_level.findTargetColumnRow(ahead, out int column, out int row) && isCouldPassPieces(column, row))
        {
            ahead = new CoordinateInt(column, row);
            // A piece that is being matched counts as a gap, since only one in the normal state
            // keeps its place in the queue.
            if (_level._chessBoard[column, row]?.isMatchStateNone() == true) continue;
            // The result needs no check: pos follows the same path behind ahead, so its next cell
            // is known to exist.
            _level.findTargetColumnRow(pos, out column, out row);
            pos = new CoordinateInt(column, row);
        }

        return pos;
    }

    /// <summary>Takes the next piece that the level has set for this spawner, if any.</summary>
    bool takeFixedDrop(ItemPiecesCreate spawner, out PiecesType type, out PiecesEffectType effect)
    {
        type = PiecesType_None;
        effect = PiecesEffect_None;
        int key = _level.getEncodeColumnRow(spawner.Column, spawner.Row);
        if (!_level.fixedDropOutDataList.TryGetValue(key, out var drops) || drops.Count == 0) return false;

        (int colorIndex, effect) = drops[0];
        // Colour numbers in the level data start at 1 and the list at 0, so colour 1 is entry 0.
        type = _level.NormalPiecesTypeOrder[colorIndex - 1];
        drops.RemoveAt(0);
        if (drops.Count == 0) _level.fixedDropOutDataList.Remove(key);
        return true;
    }

    /// <summary>
    /// Notes the kind only on success, so refused attempts change no quota or interval.
    /// </summary>
    bool tryChooseKind(ItemPiecesCreate spawner, DropElementTypeEnum kind, out int level)
    {
        if (!checkCreateElement(spawner, kind, out level)) return false;
        recordCreatedDropElement.Add(kind);
        return true;
    }

    bool checkCreateElement(ItemPiecesCreate spawner, DropElementTypeEnum kind, out int level)
    {
        level = 0;
        if (!_level.elementDropControlInfoMap.TryGetValue(kind, out ElementDropControlData? control)) return false;

        // Also stops spawners that only create boosters: in the end show every special piece fires, so they would keep it going forever.
        if (kind == DropElementType_Booster && getRemainDropNum(kind) <= 0) return false;

        int key = _level.getEncodeColumnRow(spawner.Column, spawner.Row);
        ElementDropExitData exitData = control.exitDataOf(key);
        // A spawner limited to this kind skips the quota, maximum and interval checks and goes
        // straight to the draw.
        if (!spawner.checkDropElementOnly(kind))
        {
            if (getRemainDropNum(kind) <= 0 || !spawner.checkDropAvailable(kind)) return false;
            if (isDropElementHadToMax(spawner, kind, control, key)) return false;

            int gap = getCreateElementInterval(spawner, kind, exitData);
            // With an interval of 5 and the last drop at a total of 8, a total of 12 is refused
            // and 13 is accepted.
            if (spawner.getTotalDropCount() - spawner.getTotalDropWhenLastDrop(kind) < gap) return false;
        }

        int drawn = _level.randomGetLevelWithConfig(exitData.levelProbability);
        // The draw may also yield nothing. The spawner then falls back to the next choice, and its
        // interval stays as it is.
        if (drawn <= 0) return false;
        level = drawn;
        return true;
    }

    /// <summary>
    /// The limit applies only to spawners with their own entry, and a maximum of 0 or less means no
    /// limit.
    /// </summary>
    static bool isDropElementHadToMax(ItemPiecesCreate spawner, DropElementTypeEnum kind, ElementDropControlData control, int key) =>
        control.fixedExitData.TryGetValue(key, out ElementDropExitData? own)
        && own.maxCreateNum > 0
        && spawner.getSumElementDrop(kind) >= own.maxCreateNum;

    static int getCreateElementInterval(ItemPiecesCreate spawner, DropElementTypeEnum kind, ElementDropExitData exitData)
    {
        int gap = spawner.getIntervalWithElementDrop(kind);
        // -1 means that no interval is set. A drawn one is kept until the kind is created, because
        // drawing again at each attempt would favour short intervals.
        if (gap != -1) return gap;
        gap = MatchDataPool.RandomInt(exitData.minCreateGap, exitData.maxCreateGap);
        spawner.setIntervalWithElementDrop(kind, gap);
        return gap;
    }

    void recordCreatedElement(ItemPiecesCreate spawner, DropElementTypeEnum kind, PiecesType type)
    {
        // Spawners limited to one kind may create it with nothing left in the quota, so the number
        // is kept from going below zero.
        if (getRemainDropNum(kind) > 0) remainDropCreateElementNum[kind]--;
        spawner.increaseSumElementDrop(kind);
        spawner.setIntervalWithElementDrop(kind, -1);
        spawner.setTotalDropWhenLastDrop(kind, spawner.getTotalDropCount());

        if (kind == DropElementType_ChameleonPieces) _level.NeedCreateChameleonNum--;
        if (kind != DropElementType_Collect) return;
        _level.NeedCreateCollectNum--;
        MissionTypeEnum mission = _level.getCollectMissionTypeOfPiecesType(type);
        // A mission that isn't in the list yet counts as 0 and starts at 1.
        _level.collectCurrentList[mission] = _level.collectCurrentList.GetValueOrDefault(mission) + 1;
    }

    /// <summary>
    /// Kinds without an entry count as 0, so they fail the quota checks.
    /// </summary>
    int getRemainDropNum(DropElementTypeEnum kind) => remainDropCreateElementNum.GetValueOrDefault(kind);

    void updateRemainDropNum()
    {
        foreach (DropElementTypeEnum kind in existDropInfoElementList)
        {
            // The conditional case for liquorice has to stand before the general one, which would
            // otherwise match first.
            remainDropCreateElementNum[kind] = kind switch
            {
                DropElementType_Collect => _level.checkElementExistInRecord(Ele_CollectionCreator) ? 0 : _level.NeedCreateCollectNum,
                DropElementType_Liquorice when Cof_ObstacleControl == 1 && _level.HavePiecesObstacleMatched => 0,
                DropElementType_Liquorice => calculateRemainDropNum(kind, Ele_Liquorice),
                DropElementType_ChameleonPieces => _level.NeedCreateChameleonNum,
                DropElementType_Walnut => calculateRemainDropNum(kind, Ele_Waltnut),
                DropElementType_IceBox => calculateRemainDropNum(kind, Ele_IceBox),
                DropElementType_Coin => calculateRemainDropNum(kind, Ele_Coin),
                DropElementType_Booster => GameDirector.getInstance().checkAllMissionComplete() ? 0 : AlwaysWanted,
                _ => 0,
            };
        }
    }

    /// <summary>
    /// With a minimum of 3 and 1 on the board, 2 are wanted; with 5 on the board the result is 0,
    /// not -2. The lookup needs an entry for the kind, which exists because findDropKinds takes
    /// these kinds from the keys of the same map.
    /// </summary>
    int calculateRemainDropNum(DropElementTypeEnum kind, MyElement element) =>
        Math.Max(0, _level.elementDropControlInfoMap[kind].minNumOnChessboard - _level.getElementCountInMatchZone(element));

    void findDropKinds()
    {
        // Cleared first, so that running initData again doesn't keep the kinds of an earlier
        // level.
        existDropInfoElementList.Clear();
        if (_level.CollectMinNum > 0) existDropInfoElementList.Add(DropElementType_Collect);
        if (_level.ChameleonNum > 0) existDropInfoElementList.Add(DropElementType_ChameleonPieces);
        existDropInfoElementList.AddRange(_level.elementDropControlInfoMap.Keys);
    }
}
