namespace MatchThree;

/// <summary>
/// Tracks progress towards the goals of the level. All matches, hits and fired pieces are reported here. After a goal has progressed, the
/// turn waits a moment so that the player can see it.
/// </summary>
public sealed class MissionControl(MatchDataPool level) : BaseControl
{
    const float TimeOver = 0.001f;

    /// <summary>What a piece counts towards, indexed by its type.</summary>
    static readonly (MissionTypeEnum mission, StatisticTypeEnum statistic)[] PiecesGoals =
    [
        (Mission_None, Statistic_None),
        (Mission_ColorA, Statistic_PiecesA),
        (Mission_ColorB, Statistic_PiecesB),
        (Mission_ColorC, Statistic_PiecesC),
        (Mission_ColorD, Statistic_PiecesD),
        (Mission_ColorE, Statistic_PiecesE),
        (Mission_ColorF, Statistic_PiecesF),
        (Mission_None, Statistic_None),
        (Mission_CollectA, Statistic_None),
        (Mission_CollectB, Statistic_None),
        (Mission_Liquorice, Statistic_PiecesObstacle),
        (Mission_Walnut, Statistic_Walnut),
        (Mission_Balloon, Statistic_Balloon),
        (Mission_Pearl, Statistic_Shell),
        (Mission_Coin, Statistic_Coin),
    ];

    readonly MatchDataPool level = level;

    /// <summary>Seconds left for the player to watch the progress.</summary>
    float missionDelayTime;

    /// <summary>The goal that a kind of item counts towards, or none.</summary>
    public static MissionTypeEnum goalOf(ItemTypeEnum itemType) => ItemGoal.Of(itemType).Mission;

    /// <summary>The goal that a special piece counts towards when it fires.</summary>
    public static MissionTypeEnum goalOf(PiecesEffectType effectType) => effectType switch
    {
        PiecesEffect_Vertical or PiecesEffect_Horizontal => Mission_EffectHorVer,
        PiecesEffect_Bomb => Mission_EffectBomb,
        PiecesEffect_Color => Mission_EffectColor,
        _ => Mission_None,
    };

    /// <summary>The goal that a piece counts towards by its colour or kind.</summary>
    public static MissionTypeEnum goalOf(PiecesType piecesType) => goalAndStatisticOf(piecesType).mission;

    public static MissionTypeEnum getMissionTypeWithPiecesType(PiecesType piecesType) => goalOf(piecesType);

    public static StatisticTypeEnum getStatisticTypeWithPiecesType(PiecesType piecesType) => goalAndStatisticOf(piecesType).statistic;

    /// <summary>Whether the level still needs pieces of this type.</summary>
    public bool checkPiecesTypeInMission(PiecesType piecesType)
    {
        MissionTypeEnum mission = goalOf(piecesType);
        return mission != Mission_None
            && level.missionTargetList.TryGetValue(mission, out int target)
            && level.missionProgressList[mission] < target;
    }

    public void completeNormalPiecesCollectMissionWithChain(MatchChain chain)
    {
        RecordMission record = ObjectCache.INS().recordMissionSpawn();
        List<Pieces> piecesList = chain.getPiecesList();
        for (int i = 0; i < piecesList.Count; i++)
        {
            if (!piecesList[i].ChainMatchBeResist) completeNormalPiecesCollectMission(piecesList[i], record, 0);
        }

        if (chain.CombineEffectPieces != null)
        {
            record.isPiecesCombine = true;
            record.unifyMissionPos(chain.CombineEffectPieces.Column, chain.CombineEffectPieces.Row);
        }

        if (record.isEmpty()) ObjectCache.INS().recordMissionDeSpawn(record);
        else level.missionRecordList.Add(record);
    }

    /// <summary>Counts one piece and returns whether a goal has progressed. Adds the progress to the given record, or to a new one if null.</summary>
    public bool completeNormalPiecesCollectMission(Pieces pieces, RecordMission? record, int option_1)
    {
        if (pieces.effectType == PiecesEffect_Gift) return false;

        (MissionTypeEnum mission, StatisticTypeEnum statistic) = goalAndStatisticOf(pieces.PiecesType);
        increaseFixedTypeStatistic(statistic, 1);

        bool countsTwice = level._items[pieces.Column, pieces.Row].isHaveFixedItem(Ele_DoubleBox);
        int added = tryCompleteMissionProgress(mission, countsTwice ? 2 : 1);
        if (added > 0)
        {
            MissionUnit unit = new(mission, pieces.Column, pieces.Row, added) { option_1 = option_1 };
            if (record != null) record.increaseMissionUnit(unit);
            else reportUnit(unit);
            pieces.MatchCompleteMission = true;
            completeMissionDelayTime(mission);
        }

        completeEffectPiecesCollectMission(pieces.effectType, pieces.Column, pieces.Row);
        return added > 0;
    }

    /// <summary>Counts a special piece that has fired.</summary>
    public void completeEffectPiecesCollectMission(PiecesEffectType effectType, int column, int row) =>
        completeOne(new MissionUnit(goalOf(effectType), column, row, 1));

    /// <summary>Counts a hit that has removed levels from an item.</summary>
    public void completeItemMatchMission(ItemBase item, int column, int row, int decreaseLevel)
    {
        if (!ItemGoal.TryGetForHit(item, out ItemGoal goal)) return;
        if (goal.OnlyWhenGone && item.ItemLevel > 0) return;

        increaseFixedTypeStatistic(goal.Statistic, 1);
        int added = tryCompleteMissionProgress(goal.Mission, goal.EachLevel ? decreaseLevel : 1);
        if (added <= 0) return;

        if (item.ItemType == ItemType_MailBox) GameDirector.getInstance()._mailBoxControl.checkMailBoxClose();
        (int option_1, int option_2) = ItemGoal.OptionsOf(item);
        reportUnit(new MissionUnit(goal.Mission, column, row, added) { option_1 = option_1, option_2 = option_2 });
        completeMissionDelayTime(goal.Mission);
    }

    /// <summary>Counts a swap of two special pieces, or a cell that was covered with jam.</summary>
    public void completeFixedTypeMission(MissionTypeEnum mission, int column, int row)
    {
        if (mission == Mission_None) return;
        increaseFixedTypeStatistic(statisticOfSwap(mission), 1);
        completeOne(new MissionUnit(mission, column, row, 1));
    }

    /// <summary>Adds progress to a goal, up to its target. Returns the amount added.</summary>
    public int tryCompleteMissionProgress(MissionTypeEnum mission, int completeNumber)
    {
        if (!level.missionTargetList.TryGetValue(mission, out int target)) return 0;
        int missing = target - level.missionProgressList[mission];
        if (missing <= 0) return 0;

        int added = Math.Min(missing, completeNumber);
        level.missionProgressList[mission] += added;
        return added;
    }

    public void increaseFixedTypeStatistic(StatisticTypeEnum statistic, int number)
    {
        if (statistic == Statistic_None) return;
        level.statisticList.TryGetValue(statistic, out int count);
        level.statisticList[statistic] = count + number;
    }

    public void completeMissionDelayTime(MissionTypeEnum mission)
    {
        if (!Cof_CompleteMissionDelayTimeInfo.TryGetValue((int)mission, out float delay)) delay = Cof_CompleteMissionDefault;
        missionDelayTime = MathF.Max(missionDelayTime, delay);
    }

    /// <summary>Sets the initial progress of a goal for elements that are already on the board.</summary>
    public void initMissionCompleteNum(MissionTypeEnum mission, int num)
    {
        if (level.missionTargetList.ContainsKey(mission)) level.missionProgressList[mission] = num;
    }

    public override void readyBeforeInitChessBoard()
    {
        if (level.ExistJamNum > 0) initMissionCompleteNum(Mission_Jam, level.ExistJamNum);
    }

    public override void update(float dt)
    {
        if (missionDelayTime > TimeOver) missionDelayTime = MathF.Max(0, missionDelayTime - dt);
    }

    public override bool handleComplete() => missionDelayTime <= TimeOver;

    void completeOne(MissionUnit unit)
    {
        if (tryCompleteMissionProgress(unit.missionType, 1) <= 0) return;
        reportUnit(unit);
        completeMissionDelayTime(unit.missionType);
    }

    void reportUnit(MissionUnit unit)
    {
        RecordMission record = ObjectCache.INS().recordMissionSpawn();
        record.increaseMissionUnit(unit);
        level.missionRecordList.Add(record);
    }

    static (MissionTypeEnum mission, StatisticTypeEnum statistic) goalAndStatisticOf(PiecesType piecesType) =>
        (uint)piecesType < (uint)PiecesGoals.Length ? PiecesGoals[(int)piecesType] : (Mission_None, Statistic_None);

    static StatisticTypeEnum statisticOfSwap(MissionTypeEnum mission) => mission switch
    {
        Mission_SwapHorVer => Statistic_LineWithLine,
        Mission_SwapBombHorVer => Statistic_WrapWithLine,
        Mission_SwapBombBomb => Statistic_WrapWithWrap,
        Mission_SwapColorHorVer => Statistic_ColorWithLine,
        Mission_SwapColorBomb => Statistic_ColorWithWrap,
        Mission_SwapColorColor => Statistic_ColorWithColor,
        Mission_SwapFishHorVer => Statistic_FishWithLine,
        Mission_SwapFishBomb => Statistic_FishWithWrap,
        Mission_SwapFishFish => Statistic_FishWithFish,
        Mission_SwapColorFish => Statistic_ColorWithFish,
        _ => Statistic_None,
    };
}
