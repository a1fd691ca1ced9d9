using MatchThree;

namespace Hedgerow;

/// <summary>Counters for moves, score, stars and goals. The rules have the true numbers; goals count down as their pieces arrive.</summary>
public sealed partial class Page_Battle
{
    /// <summary>Number of remaining moves at which the counter starts to warn.</summary>
    const int LastMoves = 5;

    const float ScoreTime = 0.35f;

    /// <summary>Seconds until all flying items have arrived. Bears and letters take the longest.</summary>
    const float RestTime = 3.5f;

    readonly List<Sol_Target_BattleMain> _remainTargets = [];
    int shownMoves;
    Tween? goalCheck;

    [Node("SafePanel/Top/Target/Tran_TargetList_Top")] Node Tran_TargetList_Top = null!;
    [Node("SafePanel/Top/Target/Title/Txt_LevelId")] Label Txt_LevelId = null!;
    [Node("SafePanel/Top/Tran_Step")] MotionPlayer Tran_Step = null!;
    [Node("SafePanel/Top/Tran_Step/Txt_Step")] Label Txt_Step = null!;
    [Node("SafePanel/Top/Tran_Step/Txt_Step/Txt_Step_Light")] Label Txt_Step_Light = null!;
    [Node("SafePanel/Top/Tran_Step/Img_Alarm")] Node Img_Alarm = null!;
    [Node("SafePanel/Top/Tran_Step/Burst")] Particles movesAdded = null!;
    [Node("SafePanel/Top/Img_ScoreProgress")] ProgressBar Img_ScoreProgress = null!;
    [Node("SafePanel/Top/Img_ScoreProgress/Img_Star0")] StarMarker Img_Star0 = null!;
    [Node("SafePanel/Top/Img_ScoreProgress/Img_Star1")] StarMarker Img_Star1 = null!;
    [Node("SafePanel/Top/Img_ScoreProgress/Img_Star2")] StarMarker Img_Star2 = null!;
    [Node("SafePanel/Top/Sign")] MotionPlayer sign = null!;
    [Node("SafePanel/Top/Sign/Txt_Score")] RunningNumber Txt_Score = null!;
    [Node("SafePanel/Top/Tran_Mascot")] Mascot Tran_Mascot = null!;

    /// <summary>Whether the last moves have started and the level is not won yet.</summary>
    bool IsWarning => !Battle.IsMissionComplete && Battle.GoldRebornCount == 0 && shownMoves is >= 1 and <= LastMoves;

    void ListenToCounters()
    {
        this.Subscribe(DispatcherName.BATTLE_STEP_UPDATE, LoadStepInfo);
        this.Subscribe(DispatcherName.BATTLE_STEP_ADD, () =>
        {
            LoadStepInfo();
            movesAdded.Play();
        });
        this.Subscribe<object?[]>(DispatcherName.BATTLE_SCORE_UPDATE, scores =>
        {
            LoadScoreInfo();
            LoadScoreProgressInfo((int)scores[0]!, (int)scores[1]!);
        });
        this.Subscribe<MissionTypeEnum>(DispatcherName.BATTLE_SINGLE_MISSION_UPDATE, goal => UpdateMission(goal, -1, hits: true));
        this.Subscribe<MissionTypeEnum>(DispatcherName.BATTLE_SINGLE_MISSION_UPDATE_NO_FLY, goal => UpdateMission(goal, -1, hits: false));
        this.Subscribe<MissionTypeEnum>(DispatcherName.BATTLE_SINGLE_MISSION_ADD, goal => UpdateMission(goal, 1, hits: false));
        this.Subscribe(DispatcherName.BATTLE_MISSION_UPDATE, RaiseGoals);
        this.Subscribe(DispatcherName.BATTLE_STATE_CHANGE, () =>
        {
            // Each turn may send new bears and letters, so the check starts over.
            goalCheck?.Kill();
            goalCheck = Tween.Delay(Battle.Attempt, RestTime, CheckGoals);
        });
        this.Subscribe(DispatcherName.BATTLE_GAME_OVER, ShowEnd);
    }

    void SetMatchScoreInfo() => Director.resetStarScore(_levelConfig.Score_star1, _levelConfig.Score_star2, _levelConfig.Score_star3);

    void LoadRemainLevelTarget()
    {
        _remainTargets.Clear();
        Tran_TargetList_Top.DestroyChildren();
        foreach ((MissionTypeEnum type, int count) in BattleHelper.GetCurrentLevelRuntimeData()!.MissionDatas)
        {
            if (Sol_Target_BattleMain.Initialization(Tran_TargetList_Top) is not { } goal) continue;
            goal.InitData(type, type == Mission_Coin ? 0 : count);
            _remainTargets.Add(goal);
        }
    }

    void LoadLevelIdInfo() => Txt_LevelId.SetStr("level_id", _battleData.LevelId);

    void LoadScoreInfo()
    {
        Txt_Score.RunTo(Director.getCurrentScore(), ScoreTime);
        if (!sign.Playback.IsPlaying) sign.Play("swing");
    }

    void LoadStepInfo()
    {
        int moves = Director.getRemainStep();
        bool isNew = moves != shownMoves;
        shownMoves = moves;
        Txt_Step.Text = Txt_Step_Light.Text = $"{moves}";
        DoStepNoticeCheck(isNew);
        DoPropUseNoticeCheck();
    }

    /// <summary>Warns the player about the last moves: the counter pulses in a warning colour, each move has a sound, and the hedgehog looks worried.</summary>
    void DoStepNoticeCheck(bool isNew)
    {
        Txt_Step_Light.Node.IsActive = Img_Alarm.IsActive = IsWarning;
        if (IsWarning)
        {
            Tran_Step.Play("Page_Battle_Txt_Step_Anim");
            if (isNew) GameManager.instance.Audio.PlayAudio("sfx_last_moves");
        }
        else if (isNew) Tran_Step.Play("change");
        LoadMood();
    }

    /// <summary>Gets the fraction of the bar that a score fills. Each star takes a third of the bar, regardless of the points between them.</summary>
    internal static float ShareOf(int score, params int[] stars)
    {
        int reached = stars.Count(star => score >= star);
        if (reached == stars.Length) return 1;
        int from = reached == 0 ? 0 : stars[reached - 1];
        return (reached + (float)(score - from) / (stars[reached] - from)) / stars.Length;
    }

    void LoadScoreProgressInfo(int previous, int current)
    {
        CheckStar(Img_Star0, Director.getOneStarScore());
        CheckStar(Img_Star1, Director.getTwoStarScore());
        CheckStar(Img_Star2, Director.getThreeStarScore());
        Img_ScoreProgress.GlideTo(ShareOf(current, Director.getOneStarScore(), Director.getTwoStarScore(), Director.getThreeStarScore()), ScoreTime);

        void CheckStar(StarMarker star, int score)
        {
            if (current < score) star.Dim();
            else if (previous < score) star.Light();
        }
    }

    void UpdateMission(MissionTypeEnum type, int change, bool hits)
    {
        if (_remainTargets.Find(goal => goal.MissionType == type) is not { } target)
        {
            LogUtil.LogError($"Level {_battleData.LevelId} has no counter for {type}");
            return;
        }
        // More pieces may arrive than the goal requires.
        int before = target.Remain, shown = before + change, known = CountOf(type);
        int count = type == Mission_Coin ? Math.Min(shown, known) : Math.Max(shown, known);
        if (count != before) target.ChangeCount(count);
        bool isDone = count == 0 && before > 0;
        if (isDone) GameManager.instance.Audio.PlayAudio("sfx_goal_done");
        if (isDone || hits) Tran_Mascot.React(isDone ? "cheer" : "nod");
        if (hits) target.DoTargetHitAni();
    }

    /// <summary>Raises the counters of goals that now require more, such as all chocolate after a gift has brought some. Counters are only lowered when the
    /// collected pieces arrive.</summary>
    void RaiseGoals()
    {
        foreach (Sol_Target_BattleMain goal in _remainTargets)
        {
            int known = CountOf(goal.MissionType);
            if (known > goal.Remain && goal.MissionType != Mission_Coin) goal.ChangeCount(known);
        }
    }

    /// <summary>Gets the remaining number of a goal from the rules. For coins, it is the number collected.</summary>
    static int CountOf(MissionTypeEnum type)
    {
        int done = Director.getMissionProgress().GetValueOrDefault(type);
        return type == Mission_Coin ? done : Director.getMissionTarget().GetValueOrDefault(type) - done;
    }

    /// <summary>Corrects the counters if they differ from the rules when the board is at rest and nothing is flying.</summary>
    void CheckGoals()
    {
        if (!Director.isWaitingForSwap() || Battle.Flights.IsAnyFlying) return;
        foreach (Sol_Target_BattleMain goal in _remainTargets)
        {
            int known = CountOf(goal.MissionType);
            if (goal.Remain == known) continue;
            LogUtil.LogWarning($"Level {_battleData.LevelId}: {goal.MissionType} showed {goal.Remain}, but {known} are left. "
                + "The page missed a message about this goal");
            goal.ChangeCount(known);
        }
    }

    /// <summary>Highlights the goals that are not met when the moves have run out.</summary>
    void ShowEnd()
    {
        LoadMood();
        if (Battle.BattleStatus != EBattleStatus.BattleStatus_WaitForReborn) return;
        foreach (Sol_Target_BattleMain goal in _remainTargets)
            if (goal.Remain > 0) goal.Miss();
    }

    /// <summary>Sets the hedgehog's mood according to the state of the level.</summary>
    void LoadMood() => Tran_Mascot.Mood =
        Battle.IsMissionComplete ? "cheer"
        : Battle.BattleStatus is EBattleStatus.BattleStatus_GameOver or EBattleStatus.BattleStatus_WaitForReborn ? "sad"
        : IsWarning ? "worry" : "breathe";

    BattleUIData CreateBattleUIData()
    {
        var places = new BattleUIData
        {
            SortingOrder = SortingOrder,
            StepObj = Txt_Step.Node,
            SkillCollectionPosObj = Img_Collection.Node,
            MascotObj = Tran_Mascot.Node,
            LevelProps = _levelProps,
        };
        foreach (Sol_Target_BattleMain goal in _remainTargets) places.MissionDic[goal.MissionType] = goal.Icon.Node;
        return places;
    }
}
