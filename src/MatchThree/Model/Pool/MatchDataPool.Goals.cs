using MatchThree.Masked;

namespace MatchThree;

// The goals and limits of the level, and what the game has used and created so far.
public sealed partial class MatchDataPool
{
    // Limits and thresholds, from the level.
    public SafeInt TimeLimit;
    public SafeInt StepLimit;
    public SafeInt OneStarScore;
    public SafeInt TwoStarScore;
    public SafeInt ThreeStarScore;

    public SafeInt CurrentScore;
    public SafeInt MoveStep;
    public SafeInt RemainStep;
    public SafeFloat RemainTime;

    public MissionLimitTypeEnum MissionLimitType;

    /// <summary>Whether the level is about coins: it ends when no moves or time are left, and is then always won.</summary>
    public bool CoinLevel;

    /// <summary>The goal that fish target first.</summary>
    public MissionTypeEnum MissionMaxPriority;

    /// <summary>Whether the first match of this turn has hit liquorice.</summary>
    public bool HavePiecesObstacleMatched;

    /// <summary>Every ChameleonStep moves, ChameleonNum chameleon pieces are due. NeedCreateChameleonNum is how many spawners still have to drop.</summary>
    public int ChameleonStep;
    public int ChameleonNum;
    public int NeedCreateChameleonNum;

    /// <summary>The maximum number of pieces that a hatching egg colours.</summary>
    public int EggCreateNum = 4;
    public int MagicboxMatchNum;

    /// <summary>Whether matches break fences.</summary>
    public bool FenceMatchEnable;

    /// <summary>Whether fences protect a cell from hits in the neighbouring cell.</summary>
    public bool FenceBreakMatch;
    public bool ExistFenceThisRound;

    public bool IsCollectMission;
    public int CollectMinNum = 1;
    public int NeedCreateCollectNum;

    // Sweets that spread pause for a turn if they were hit, or if new ones came out of gifts.
    public bool HadChocolateMatched;
    public bool HadMarshmallowMatched;
    public bool HadWhiteChocMatched;
    public int CreateChocolateNum;
    public int CreateWhiteChocNum;
    public int CreateMarshmallowNum;

    /// <summary>Whether the goal is to remove all of them, however many there are.</summary>
    public bool NeedRemoveAllChocolate;
    public bool NeedRemoveAllMarshmallow;

    public int ExistJamNum;
    public bool SkillStrikedThisRound;

    /// <summary>Whether every fish piece sends out two fish.</summary>
    public bool DoubleAmountFish;

    public readonly OrderedDictionary<MissionTypeEnum, int> missionTargetList = [];
    public readonly OrderedDictionary<MissionTypeEnum, int> missionProgressList = [];

    /// <summary>The move at which each collectable piece should appear. The key is the number of the piece, counted from 1.</summary>
    public readonly Dictionary<int, int> collectExpectList = [];

    /// <summary>The number of collectable pieces on the board, by goal.</summary>
    public readonly OrderedDictionary<MissionTypeEnum, int> collectCurrentList = [];
    public readonly List<(MyElement type, int priority)> magicboxMatchPriorityList = [];

    // The events of the current frame. They are sent and cleared at its end.
    public readonly List<RecordScore> scoreRecordList = [];
    public readonly List<RecordMission> missionRecordList = [];
    public readonly OrderedDictionary<StatisticTypeEnum, int> statisticList = [];

    readonly List<MissionTypeEnum> openCollectMissions = [];

    public void preHandleDataAfterLevelDataLoaded()
    {
        if (!IsCollectMission) CollectMinNum = 0;
    }

    /// <summary>Resets goals and limits to their initial values, after the board of the level has been built.</summary>
    public void initGameStart()
    {
        isLoading = false;
        CurrentScore.SetValue(0);
        MoveStep.SetValue(0);
        NeedCreateChameleonNum = 0;
        HadChocolateMatched = HadMarshmallowMatched = HadWhiteChocMatched = false;
        CreateChocolateNum = CreateWhiteChocNum = CreateMarshmallowNum = 0;

        RemainStep.SetValue(StepLimit.Value);
        RemainTime.SetValue(TimeLimit.Value);
        if (StepLimit.Value > 0) MissionLimitType = MissionLimit_Step;
        else if (TimeLimit.Value > 0) MissionLimitType = MissionLimit_Time;

        if (NeedRemoveAllChocolate)
        {
            missionTargetList[Mission_Chocolate] = getElementCount(Ele_Chocolate) + getElementCount(Ele_WhiteChoc);
        }

        if (NeedRemoveAllMarshmallow) missionTargetList[Mission_Marshmallow] = getElementCount(Ele_Marshmallow_Lump);

        ExistFenceThisRound = checkElementExistInRecord(Ele_Fence);
        clearReports();
        setTotalMoveLine();
    }

    /// <summary>Counts a move, and requests the new pieces that are due with it.</summary>
    public void consumeStep()
    {
        MoveStep += 1;
        int moves = MoveStep.Value;

        if (MissionLimitType == MissionLimit_Step)
        {
            RemainStep -= 1;
            MsgStepConsume msg = ObjectCache.INS()._MsgStepConsume;
            msg.consumeStep = 1;
            msg.totalConsumeStep = moves;
            msg.remainStep = RemainStep.Value;
            MsgDispatch.getInstance().postMsg(Msg_StepConsume, msg);
        }

        int collectables = getCollectMissionCollectedNum() + getCollectMissionCurrentNum();
        if (collectables < getCollectMissionTotalNeedNum()
            && collectExpectList.TryGetValue(collectables + 1, out int dueMove) && dueMove == moves)
        {
            NeedCreateCollectNum++;
        }

        if (ChameleonStep > 0 && ChameleonNum > 0) NeedCreateChameleonNum = moves % ChameleonStep == 0 ? ChameleonNum : 0;
    }

    public void decreaseRemainTime(float dt)
    {
        if (MissionLimitType != MissionLimit_Time || RemainTime.Value <= 0) return;
        RemainTime.SetValue(Math.Max(RemainTime.Value - dt, 0));
    }

    public bool checkLimitOver() => MissionLimitType switch
    {
        MissionLimit_Step => RemainStep.Value <= 0,
        MissionLimit_Time => RemainTime.Value <= 0,
        _ => true,
    };

    public bool checkMissionComplete()
    {
        foreach ((MissionTypeEnum mission, int target) in missionTargetList)
        {
            if (missionProgressList[mission] < target) return false;
        }

        return true;
    }

    /// <summary>Returns false if the goals still need chocolate, but no more can appear.</summary>
    public bool checkMissionPossible() =>
        !missionTargetList.TryGetValue(Mission_Chocolate, out int target)
        || missionProgressList[Mission_Chocolate] >= target
        || checkElementExistInRecord(Ele_Chocolate)
        || checkElementExistInRecord(Ele_ChocMachine)
        || checkElementExistInRecord(Ele_WhiteChoc);

    public int getCollectMissionCollectedNum() => sumOfCollectMissions(missionProgressList);

    public int getCollectMissionTotalNeedNum() => sumOfCollectMissions(missionTargetList);

    public int getCollectMissionCurrentNum() => sumOfCollectMissions(collectCurrentList);

    /// <summary>Picks a random goal whose collectable pieces are still missing on the board. Returns Mission_None if there is none.</summary>
    public MissionTypeEnum randomGetMissionCollectType()
    {
        openCollectMissions.Clear();
        foreach ((MissionTypeEnum mission, int target) in missionTargetList)
        {
            if (mission is not (Mission_CollectA or Mission_CollectB)) continue;
            int had = collectCurrentList.GetValueOrDefault(mission) + missionProgressList.GetValueOrDefault(mission);
            if (had < target) openCollectMissions.Add(mission);
        }

        return openCollectMissions.Count == 0
            ? Mission_None
            : openCollectMissions[RandomInt(0, openCollectMissions.Count - 1)];
    }

    public PiecesType getPiecesTypeOfCollectMissionType(MissionTypeEnum mission) => mission switch
    {
        Mission_CollectA => PiecesType_CollectA,
        Mission_CollectB => PiecesType_CollectB,
        _ => PiecesType_None,
    };

    public MissionTypeEnum getCollectMissionTypeOfPiecesType(PiecesType type) => type switch
    {
        PiecesType_CollectA => Mission_CollectA,
        PiecesType_CollectB => Mission_CollectB,
        _ => Mission_None,
    };

    /// <summary>The part of <see cref="initData"/> that concerns goals and limits.</summary>
    void initGoalData()
    {
        MoveStep.SetValue(0);
        TimeLimit.SetValue(0);
        StepLimit.SetValue(0);
        OneStarScore.SetValue(0);
        TwoStarScore.SetValue(0);
        ThreeStarScore.SetValue(0);
        CurrentScore.SetValue(0);

        MissionMaxPriority = Mission_None;
        CollectMinNum = 1;
        EggCreateNum = 4;
        FenceMatchEnable = Cof_FenceMatchEnable;
        FenceBreakMatch = Cof_FenceBreakNormalRoundMatch;
        NeedCreateCollectNum = ExistJamNum = ChameleonStep = ChameleonNum = globalLockSwapTimes = globalLockDropTimes = 0;
        CoinLevel = IsCollectMission = DoubleAmountFish = HavePiecesObstacleMatched = false;
        NeedRemoveAllChocolate = NeedRemoveAllMarshmallow = ExistFenceThisRound = SkillStrikedThisRound = false;

        missionTargetList.Clear();
        missionProgressList.Clear();
        collectExpectList.Clear();
        collectCurrentList.Clear();
        magicboxMatchPriorityList.Clear();
        clearReports();
    }

    void clearReports()
    {
        scoreRecordList.Clear();
        missionRecordList.Clear();
        statisticList.Clear();
    }

    static int sumOfCollectMissions(OrderedDictionary<MissionTypeEnum, int> list) =>
        list.GetValueOrDefault(Mission_CollectA) + list.GetValueOrDefault(Mission_CollectB);
}
