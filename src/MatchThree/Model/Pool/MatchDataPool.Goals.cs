using MatchThree.Masked;

namespace MatchThree;

// The goals of the level, its limits, and what a game has used and made so far.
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

    /// <summary>The level is about coins: it ends when no move or time is left, and then it is won.</summary>
    public bool CoinLevel;

    /// <summary>The goal that fish aim at first.</summary>
    public MissionTypeEnum MissionMaxPriority;

    /// <summary>An obstacle piece was matched this turn.</summary>
    public bool HavePiecesObstacleMatched;

    /// <summary>Every so many moves, so many chameleon pieces are due; and how many the spawners still owe.</summary>
    public int ChameleonStep;
    public int ChameleonNum;
    public int NeedCreateChameleonNum;

    /// <summary>How many pieces a hatching egg colours at most.</summary>
    public int EggCreateNum = 4;
    public int MagicboxMatchNum;

    /// <summary>Matches break fences.</summary>
    public bool FenceMatchEnable;

    /// <summary>Fences keep a hit from the neighbour cell.</summary>
    public bool FenceBreakMatch;
    public bool ExistFenceThisRound;

    public bool IsCollectMission;
    public int CollectMinNum = 1;
    public int NeedCreateCollectNum;

    // Sweets that spread rest for a turn in which they were hit; those that gifts made do not spread at once.
    public bool HadChocolateMatched;
    public bool HadMarshmallowMatched;
    public bool HadWhiteChocMatched;
    public int CreateChocolateNum;
    public int CreateWhiteChocNum;
    public int CreateMarshmallowNum;

    /// <summary>The level wants all of them gone, however many there are.</summary>
    public bool NeedRemoveAllChocolate;
    public bool NeedRemoveAllMarshmallow;

    public int ExistJamNum;
    public bool SkillStrikedThisRound;

    /// <summary>Every fish piece sends out two fish.</summary>
    public bool DoubleAmountFish;

    public readonly OrderedDictionary<MissionTypeEnum, int> missionTargetList = [];
    public readonly OrderedDictionary<MissionTypeEnum, int> missionProgressList = [];

    /// <summary>The move at which the first, second, ... collectable should appear, counted from 1.</summary>
    public readonly Dictionary<int, int> collectExpectList = [];

    /// <summary>Collectables on the board.</summary>
    public readonly OrderedDictionary<MissionTypeEnum, int> collectCurrentList = [];
    public readonly List<(MyElement type, int priority)> magicboxMatchPriorityList = [];

    // What happened in this frame; posted and emptied at its end.
    public readonly List<RecordScore> scoreRecordList = [];
    public readonly List<RecordMission> missionRecordList = [];
    public readonly OrderedDictionary<StatisticTypeEnum, int> statisticList = [];

    readonly List<MissionTypeEnum> openCollectMissions = [];

    public void preHandleDataAfterLevelDataLoaded()
    {
        if (!IsCollectMission) CollectMinNum = 0;
    }

    /// <summary>Sets goals and limits to their start, once the board of the level is built.</summary>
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

    /// <summary>Counts a move, and what becomes due with it.</summary>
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

    /// <summary>False when chocolate is still asked for and none can come any more.</summary>
    public bool checkMissionPossible() =>
        !missionTargetList.TryGetValue(Mission_Chocolate, out int target)
        || missionProgressList[Mission_Chocolate] >= target
        || checkElementExistInRecord(Ele_Chocolate)
        || checkElementExistInRecord(Ele_ChocMachine)
        || checkElementExistInRecord(Ele_WhiteChoc);

    public int getCollectMissionCollectedNum() => sumOfCollectMissions(missionProgressList);

    public int getCollectMissionTotalNeedNum() => sumOfCollectMissions(missionTargetList);

    public int getCollectMissionCurrentNum() => sumOfCollectMissions(collectCurrentList);

    /// <summary>A collectable that the level still needs on its board; none when it has them all.</summary>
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
        NeedCreateCollectNum = ExistJamNum = ChameleonStep = ChameleonNum = globalLockSwapTimes = 0;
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
