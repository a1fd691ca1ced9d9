using MatchThree;

namespace Hedgerow;

/// <summary>The door to every level: its goals, the props to take along, and the life that it needs. After a lost level it shows how far that came.</summary>
public sealed partial class Page_LevelDetail : PopupPage
{
    LevelDetailData _levelDetailData = null!;

    [Node("SafePanel/Tran_Ani")] Node Tran_Ani = null!;
    [Node("SafePanel/Tran_Ani/Frame/Txt_Title")] Label Txt_LevelId = null!;
    [Node("SafePanel/Tran_Ani/Btn_StartGame")] MyButton Btn_StartGame = null!;
    [Node("SafePanel/Tran_Ani/Btn_StartGame/Txt_Label")] Label Txt_StartGame = null!;
    [Node("SafePanel/Tran_Ani/Tran_Target")] Node Tran_Target = null!;
    [Node("SafePanel/Tran_Ani/Tran_Target/Txt_Target")] Node Txt_Target = null!;
    [Node("SafePanel/Tran_Ani/Tran_Target/Txt_Retry")] Label Txt_Retry = null!;
    [Node("SafePanel/Tran_Ani/Tran_Target/Tran_TargetList")] Node Tran_TargetList = null!;
    [Node("SafePanel/Tran_Ani/Tran_LevelTag")] Node Tran_LevelTag = null!;
    [Node("SafePanel/Tran_ContinueVictory")] StreakPanel Tran_ContinueVictory = null!;
    [Node("SafePanel/Tran_Ani/Tran_Mascot")] Mascot Tran_Mascot = null!;

    public override Node PlayCommonAnimationObj => Tran_Ani;

    static UserDataManager User => UserDataManager.instance;

    bool IsHard => _levelDetailData.LevelType == ELevelType.Difficult;

    public override void InitData(object?[]? args)
    {
        _levelDetailData = Given<LevelDetailData>(args);
        LoadRetryInfo();
        LoadTarget();
        LoadPropInfo();
        this.Watch(DispatcherName.CONTINUOUS_VICTORY_ACTIVITY_UPDATE, LoadActivityTips);
        if (IsHard) HardLook.Apply(Node);
        Txt_LevelId.SetStr("level_id", _levelDetailData.LevelId);
        LoadLevelTagInfo();
    }

    /// <summary>Back to the home page, which after a lost level must be loaded first.</summary>
    public override void OnCloseBtnClick()
    {
        if (!_levelDetailData.IsRetry) ReturnBack(1);
        else if (HttpWrapper.instance.IsShowInterstitialAds(EAdsSundrys.插屏广告_关卡失败重试界面))
            AdsSDKManager.instance.PlayInterstitialAds(EAdsSundrys.插屏广告_关卡失败重试界面, BackToCity);
        else BackToCity();
    }

    protected override void OnLoadedUIObj()
    {
        Btn_StartGame.Clicked += OnStartGameBtnClick;
        this.Hear<string>(DispatcherName.PREBATTLE_ADS_2_BATTLE, DoGotoCheck);
        ListenToProps();
    }

    void LoadRetryInfo()
    {
        bool isRetry = _levelDetailData.IsRetry;
        Txt_StartGame.SetStr(isRetry ? "level_fail02" : "level_play");
        Txt_Retry.Node.IsActive = isRetry;
        Txt_Target.IsActive = !isRetry;
        // Sad for a moment, then it waves the player on.
        Tran_Mascot.React(isRetry ? "sad" : "wave");
        if (!isRetry) return;
        Txt_Retry.SetStr(MissingGoals.AreFew ? "level_retry" : "level_retry_far");
        GameManager.instance.Audio.PlayAudio("sfx_battleFailed");
    }

    void LoadTarget()
    {
        GameDirector director = GameDirector.getInstance();
        OrderedDictionary<MissionTypeEnum, int> goals = _levelDetailData.IsRetry
            ? director.getMissionTarget()
            : BattleHelper.GetLevelRuntimeData(_levelDetailData.LevelId)?.MissionDatas ?? [];
        foreach ((MissionTypeEnum type, int count) in goals)
        {
            if (Sol_Target_LevelDetail.Initialization(Tran_TargetList) is not { } goal) continue;
            goal.InitData(type, count, _levelDetailData);
            if (_levelDetailData.IsRetry) goal.SetCompleteState(director.getMissionProgress().GetValueOrDefault(type) >= count);
        }
    }

    /// <summary>A streak that was lost with the level runs back before the player's eyes.</summary>
    void LoadActivityTips()
    {
        int wins = MemoryHelper.GetContinuousVictoryTimes();
        Tran_ContinueVictory.Show(_levelDetailData.IsRetry && wins == 0 ? MemoryHelper.GetLastContinuousVictoryTimes() : wins, wins);
    }

    void LoadLevelTagInfo()
    {
        bool isDoubled = User.IsDuringInfiniteDoubleBuff();
        if (IsHard || isDoubled) Sol_LevelTag.Initialization(Tran_LevelTag)?.InitData(isDoubled, IsHard, isBonusLevel: false);
    }

    void OnStartGameBtnClick()
    {
        bool isFree = User.IsDuringInfiniteEnergy();
        if (!isFree && !User.HasEnergy())
        {
            GameManager.instance.Window.ShowWindow(nameof(Page_EnergyStore), [_levelDetailData.IsRetry]);
            return;
        }
        // The life is only owed: a level that is won costs none.
        MemoryHelper.SetBattleEnergyFlag(!isFree);
        MemoryHelper.SetEnterBattleFlag();
        MemoryHelper.AddEnterBattleTimes();
        // One offer is enough on the way from home into a level.
        bool hasSeenOffer = GameManager.instance.Window.GetUIBase<Page_City>() is { HasOpenedPage: true };
        if (!hasSeenOffer && HttpWrapper.instance.IsShowPreLevelAds(_levelDetailData.LevelId))
            GameManager.instance.Window.ShowWindow(nameof(Page_LevelDetailAds), [_levelDetailData, Chosen.Any(CommonHelper.IsGoldfish)]);
        else DoGotoCheck();
    }

    /// <param name="gift">A prop on top of the chosen ones, which the player never owned; empty for none.</param>
    void DoGotoCheck(string gift = "")
    {
        List<string> props = TakeProps();
        if (gift.Length > 0) props.Add(gift);
        if (_levelDetailData.IsRetry)
        {
            // Goldfish that come along fly before the goals are shown, a guide takes their place: both in the light.
            if (!props.Exists(CommonHelper.IsGoldfish) && !Permanent_Guide.IsTriggerGuideByLevelId(_levelDetailData.LevelId, Permanent_Guide.InBattle))
                Permanent_Shade.instance.KeepFor(nameof(Page_BattleLevelStart));
            ReturnBack(nameof(Page_Battle), () => MessageDispatcher.SendMessage(this, DispatcherName.RESTART_GAME, props));
            return;
        }
        var level = new EnterBattleData
        {
            LevelId = _levelDetailData.LevelId,
            LevelType = _levelDetailData.LevelType,
            PreLevelProps = props,
            OffsetStep = _levelDetailData.OffsetStep,
        };
        SceneLoader.instance.ChangeScene2Battle([level], loadingType: ELoadingType.Battle, loadingTime: Permanent_BattleLoading.ArrivalTime, isPlaySound: true);
    }

    static void BackToCity()
    {
        MemoryHelper.DeleteEnterBattleFlag();
        SceneLoader.instance.ChangeScene2City(loadingType: ELoadingType.Kite, loadingTime: Permanent_Loading_Kite.SweepTime, isPlaySound: true);
    }
}
