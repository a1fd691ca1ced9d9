using MatchThree;

namespace Hedgerow;

/// <summary>The page before each level: shows its goals, offers props, and requires a life. After a defeat, it shows which goals were met.</summary>
public sealed partial class Page_LevelDetail : PopupPage
{
    LevelDetailData _levelDetailData = null!;

    [Node("SafePanel/Tran_Ani")] Node Tran_Ani = null!;
    [Node("SafePanel/Tran_Ani/Frame/Txt_Title")] Label Txt_LevelId = null!;
    [Node("SafePanel/Tran_Ani/Btn_StartGame")] MyButton Btn_StartGame = null!;
    [Node("SafePanel/Tran_Ani/Btn_StartGame/Txt_Label")] Label Txt_StartGame = null!;
    [Node("SafePanel/Tran_Ani/Tran_Target/Txt_Target")] Node Txt_Target = null!;
    [Node("SafePanel/Tran_Ani/Tran_Target/Txt_Retry")] Label Txt_Retry = null!;
    [Node("SafePanel/Tran_Ani/Tran_Target/Tran_TargetList")] Node Tran_TargetList = null!;
    [Node("SafePanel/Tran_Ani/Tran_LevelTag")] Node Tran_LevelTag = null!;
    [Node("SafePanel/Tran_ContinueVictory")] StreakPanel Tran_ContinueVictory = null!;
    [Node("SafePanel/Tran_Ani/Tran_Mascot")] Mascot Tran_Mascot = null!;

    public Page_LevelDetail() => LoadScene = ESceneType.CityScene | ESceneType.BattleScene;

    public static List<UIPrefabPoolEntity> PoolAssets => [new(nameof(Page_LevelDetail), 1)];

    static UserDataManager User => UserDataManager.instance;

    bool IsHard => _levelDetailData.LevelType == ELevelType.Difficult;

    public override void InitData(object?[]? args)
    {
        _levelDetailData = GetArgument<LevelDetailData>(args);
        LoadRetryInfo();
        LoadTarget();
        LoadPropInfo();
        this.Watch(DispatcherName.CONTINUOUS_VICTORY_ACTIVITY_UPDATE, LoadActivityTips);
        if (IsHard) HardLevelStyle.Apply(Node);
        Txt_LevelId.SetStr("level_id", _levelDetailData.LevelId);
        LoadLevelTagInfo();
    }

    /// <summary>Returns to the home page, which has to be loaded first after a defeat.</summary>
    public override void OnCloseBtnClick()
    {
        if (!_levelDetailData.IsRetry) ReturnBack(1);
        else if (HttpWrapper.instance.IsShowInterstitialAds(EAdsSundrys.插屏广告_关卡失败重试界面))
            AdsSDKManager.instance.PlayInterstitialAds(EAdsSundrys.插屏广告_关卡失败重试界面, BackToCity, static _ => BackToCity());
        else BackToCity();
    }

    protected override void OnLoadedUIObj()
    {
        Btn_StartGame.Clicked += OnStartGameBtnClick;
        this.Subscribe<string>(DispatcherName.PREBATTLE_ADS_2_BATTLE, DoGotoCheck);
        ListenToProps();
    }

    void LoadRetryInfo()
    {
        bool isRetry = _levelDetailData.IsRetry;
        // The player may have clicked once too often to leave the level. Players who have just chosen a helper for it want to play.
        Btn_StartGame.IsCostly = isRetry && _levelDetailData.InitSelectedProps is null;
        Txt_StartGame.SetStr(isRetry ? "level_fail02" : "level_play");
        Txt_Retry.Node.IsActive = isRetry;
        Txt_Target.IsActive = !isRetry;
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

    /// <summary>Shows the win streak. If it was lost with the level, the panel animates the loss.</summary>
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
        if (!User.IsDuringInfiniteEnergy() && !User.HasEnergy())
        {
            GameManager.instance.Window.ShowWindow(nameof(Page_EnergyStore), [_levelDetailData.IsRetry]);
            return;
        }
        // The player sees no more than one offer between the home page and a level.
        bool hasSeenOffer = GameManager.instance.Window.GetUIBase<Page_City>() is { HasOpenedPage: true };
        if (!hasSeenOffer && HttpWrapper.instance.IsShowPreLevelAds(_levelDetailData.LevelId))
            GameManager.instance.Window.ShowWindow(nameof(Page_LevelDetailAds), [_levelDetailData, Chosen.Any(CommonHelper.IsGoldfish)]);
        else DoGotoCheck();
    }

    /// <param name="gift">An extra prop that doesn't come from the player's stock, or an empty string.</param>
    void DoGotoCheck(string gift = "")
    {
        List<string> props = [.. Chosen];
        if (User.GetItemCount(ItemId.FiveMoves) > 0) props.Add(ItemId.FiveMoves);
        var level = new EnterBattleData
        {
            LevelId = _levelDetailData.LevelId,
            LevelType = _levelDetailData.LevelType,
            PreLevelProps = props,
            PaidProps = props.FindAll(id => !User.IsInfiniteProp(id)),
            CostsLife = !User.IsDuringInfiniteEnergy(),
            OffsetStep = _levelDetailData.OffsetStep,
        };
        if (HttpWrapper.instance.HasBonusMoves) props.Add(ItemId.ThreeMoves);
        if (gift.Length > 0) props.Add(gift);
        if (_levelDetailData.IsRetry)
        {
            // Keeps the shade for the page with the goals. The goldfish and the tutorial come before or instead of it, and need a bright screen.
            if (!props.Exists(CommonHelper.IsGoldfish) && !Permanent_Guide.StartsInBattle(_levelDetailData.LevelId, props))
                Permanent_Shade.instance.KeepFor(nameof(Page_BattleLevelStart));
            BattleManager.instance!.ClearBoard();
            // The offer of a film may be in front of this page. The page in front plays the exit animation.
            GameManager.instance.Window.GetCurrentUIManager()!
                .ReturnBack(nameof(Page_Battle), () =>
                {
                    User.PayForLevel(level);
                    MessageDispatcher.SendMessage(this, DispatcherName.RESTART_GAME, props);
                });
            return;
        }
        SceneLoader.instance.ChangeScene2Battle([level], loadingType: ELoadingType.Battle, loadingTime: Permanent_BattleLoading.ArrivalTime, isPlaySound: true);
    }

    static void BackToCity()
    {
        MemoryHelper.DeleteEnterBattleFlag();
        SceneLoader.instance.ChangeScene2City(loadingType: ELoadingType.Kite, loadingTime: Permanent_Loading_Kite.SweepTime, isPlaySound: true);
    }
}
