using System.Collections;
using MatchThree;

namespace Hedgerow;

/// <summary>The page of the current level: starts it, shows its progress, and opens the celebration when the goals are met.</summary>
public sealed partial class Page_Battle : MyUIBase
{
    /// <summary>Seconds until all pieces have dropped onto the board. The tutorial waits for them.</summary>
    const float FillTime = 0.5f;

    EnterBattleData _battleData = null!;
    ConfigLevel _levelConfig = null!;

    [Node("Img_Mask")] Node Img_Mask = null!;
    [Node("SafePanel/Bottom")] MotionPlayer Bottom = null!;
    [Node("SafePanel/Bottom/Btn_Pause")] MyButton Btn_Pause = null!;
    [Node("SafePanel/Tran_SkipStep")] Node Tran_SkipStep = null!;
    [Node("SafePanel/Tran_SkipStep/Btn_SkipStep")] MyButton Btn_SkipStep = null!;
    [Node("SafePanel/Tran_SkipStep/Tran_SkipEffect")] Node Tran_SkipEffect = null!;

    public Page_Battle()
    {
        IsCallSystemBack = true;
        LoadScene = ESceneType.BattleScene;
        CacheAssets = [nameof(Sol_Target_BattleMain), nameof(Sol_Prop_BattleMain)];
    }

    public override EWindowType WindowType => EWindowType.FullScreen;

    static BattleManager Battle => BattleManager.instance;

    static GameDirector Director => GameDirector.getInstance();

    /// <summary>Shows the level before it starts.</summary>
    public override void InitData(object?[]? args)
    {
        _battleData = Battle.BattleData;
        if (ConfigUtil.ConfigLevelData.TryGetValue(_battleData.LevelId, out ConfigLevel? level))
        {
            _levelConfig = level;
            ReadyToStartGame();
            Bottom.Play("in_bottom");
        }
        else LogUtil.LogError($"The table of levels has no level {_battleData.LevelId}");
    }

    protected override void OnLoadedUIObj()
    {
        Btn_Pause.Clicked += OnPauseBtnClick;
        Btn_SkipStep.Clicked += OnSkipBtnClick;
        this.Subscribe<List<string>>(DispatcherName.RESTART_GAME, RestartGame);
        this.Subscribe(DispatcherName.MISSION_COMPLETE, OnMissionComplete);
        // For pictures of the board.
        this.Subscribe(DispatcherName.CHANGE_PAGE_BATTLE_ACTIVE_STATE, () => Bottom.Node.Parent!.Alpha = 1 - Bottom.Node.Parent.Alpha);
        this.Subscribe(DispatcherName.BATTLE_STATE_CHANGE, DoPreBattlePropUseCheck);
        this.Subscribe(DispatcherName.MATCH_GUIDE_COMPLETE, () =>
        {
            if (Props.IsUsingProp) CancelProp();
            DoPreBattlePropUseCheck();
        });
        Node.World.Ui.ScreenPressed += SkipPropAnimation;
        OnDestroyed(() => Node.World.Ui.ScreenPressed -= SkipPropAnimation);
        ListenToBar();
        ListenToCounters();
        ListenToSkill();
    }

    protected override void OnSceneLoadComplete()
    {
        UserDataManager.instance.PayForLevel(_battleData);
        StartGame();
    }

    /// <summary>Disables touches on the board while another page covers this one.</summary>
    protected override void OnLoseFocus() => Battle?.EnableTouch(false);

    protected override void OnRefocus(object?[]? args) => Battle?.EnableTouch(true);

    /// <summary>Cancels the selected prop. If there is none, opens the pause page.</summary>
    protected override void OnSystemBack()
    {
        if (_currentClickProp is not null) CancelProp();
        else OnPauseBtnClick();
    }

    void ReadyToStartGame()
    {
        if (_battleData.LevelType == ELevelType.Difficult) HardLevelStyle.Apply(Node);
        Battle.EmptyBoard();
        Img_Mask.IsActive = Tran_SkipStep.IsActive = Tran_PropDes.IsActive = false;
        SetMatchScoreInfo();
        SetMatchSkillInfo();
        LoadRemainLevelTarget();
        LoadLevelIdInfo();
        LoadScoreInfo();
        LoadStepInfo();
        LoadScoreProgressInfo(0, 0);
        LoadPropInfo();
        LoadCollectionInfo();
        Battle.LoadBattleUIData(CreateBattleUIData());
        if (_battleData.OffsetStep != 0) Props.AddStep(_battleData.OffsetStep, showEffect: false);
    }

    void StartGame()
    {
        Battle.StartGame();
        bool isGuided = Permanent_Guide.StartsInBattle(_battleData.LevelId, _battleData.PreLevelProps);
        if (_battleData.PreLevelProps.Find(CommonHelper.IsGoldfish) is not { } fish)
        {
            LoadStartLevelTarget(isGuided);
            return;
        }
        _battleData.PreLevelProps.RemoveAll(CommonHelper.IsGoldfish);
        Props.UsePropBeforeLevel([fish], () => LoadStartLevelTarget(isGuided));
    }

    /// <summary>Starts the tutorial if the level has one. Otherwise, shows the goals.</summary>
    void LoadStartLevelTarget(bool isGuided)
    {
        if (isGuided) Node.World.Routines.Start(Battle.Attempt, StartGuide());
        else ShowGoals();
    }

    IEnumerator StartGuide()
    {
        Battle.EnableTouch(false);
        Battle.FillBoard();
        if (newProp is { } prop)
        {
            newProp = null;
            yield return prop.PlayUnlock();
        }
        else yield return Wait.Real(FillTime);
        // The fish would be seen in front of the tutorial's dark background, and the tutorial in front of an award that has just appeared.
        yield return Wait.Until(() => Props.FishTimeLeft <= 0 && IsInFront);
        Battle.StartGameAfterLevelStart(() => Permanent_Guide.instance.StartGuide(_battleData.LevelId, Permanent_Guide.InBattle));
    }

    void ShowGoals() =>
        GameManager.instance.Window.ShowWindow(nameof(Page_BattleLevelStart), onClosed: () => Battle?.StartGameAfterLevelStart(() =>
        {
            UnlockNewProp();
            DoPreBattlePropUseCheck();
        }));

    /// <summary>Skips the animation of props when the player presses anything. The press still counts for its target, so a swap is made at once.</summary>
    static void SkipPropAnimation(PointerEvent press) => Props?.SkipPropAnimation();

    /// <summary>Opens the pause page, from which the player can give up. It isn't available before the level has started or after it is won.</summary>
    void OnPauseBtnClick()
    {
        if (Battle.BattleStatus != EBattleStatus.BattleStatus_Running || Battle.IsMissionComplete) return;
        Props.SkipPropAnimation();
        RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_战斗界面_暂停按钮, []);
        GameManager.instance.Window.ShowWindow(nameof(Page_BattlePause), [_battleData]);
    }

    /// <summary>Celebrates, then turns the remaining moves into a bonus.</summary>
    void OnMissionComplete()
    {
        ResetSkillNoticeInfo();
        ResetPropNoticeInfo();
        Bottom.Play("out_bottom");
        DoStepNoticeCheck(isNew: false);
        Battle.EnableTouchAndClick(false);
        GameManager.instance.Window.ShowWindow(nameof(Page_BattleMissionComplete), onClosed: () =>
        {
            // The player has left the level, which closes all pages.
            if (Battle is null) return;
            Battle.EnableTouchAndClick(true);
            LoadSkipInfo();
        });
    }

    void LoadSkipInfo()
    {
        bool canSkip = Director.getMatchControl().checkNeedIntoShowTime();
        Img_Mask.IsActive = !canSkip;
        Tran_SkipStep.IsActive = canSkip;
        if (!canSkip) return;
        Btn_SkipStep.IsInteractable = true;
        Tran_SkipEffect.DestroyChildren();
        Tran_SkipEffect.IsActive = true;
        ResourceManager.instance.LoadEffect("fx_ui_continue", Tran_SkipEffect);
    }

    /// <summary>Skips the bonus after a tap anywhere. The Enter key counts as a tap, and also skips the animation of props.
    /// The end of a press doesn't: it may have closed the guide, after which the props arrive.</summary>
    protected override void HandleOnScreenClick()
    {
        if (!Node.World.Input.Now.WentUp) Props?.SkipPropAnimation();
        if ((Tran_SkipStep.IsActive || Img_Mask.IsActive) && Director.MatchState != GameState_None) OnSkipBtnClick();
    }

    void OnSkipBtnClick()
    {
        Battle.SetIsSkipBalance();
        Btn_SkipStep.IsInteractable = false;
        Tran_SkipEffect.IsActive = false;
    }

    /// <summary>Restarts the level with other props.</summary>
    void RestartGame(List<string> props)
    {
        _battleData.PreLevelProps = props;
        Battle.RestartGame();
        ReadyToStartGame();
        StartGame();
    }
}
