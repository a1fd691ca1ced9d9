namespace Hedgerow;

/// <summary>The types of steps in a guide.</summary>
public enum EGuideType
{
    None,

    /// <summary>A move. The guide continues after its matches.</summary>
    BasicMatch,

    /// <summary>An explanation that requires no action.</summary>
    BattleTarget,

    /// <summary>Using a prop below the board: first its button, then its target cells.</summary>
    BattleProp,
    BattleSkill,

    /// <summary>Choosing a prop before the level.</summary>
    LevelDetailProp,
    BattleStep,
}

/// <summary>
/// Guides new players step by step: the gardener explains what to do, and everything else on the screen is dark.
/// The steps are the rows of ConfigGuide. All steps for the same level and page form one guide.
/// </summary>
public sealed partial class Permanent_Guide : SingletonWindow<Permanent_Guide>
{
    /// <summary>Where guides are shown: in a level, and on the page before it.</summary>
    public const string InBattle = "Battle", BeforeLevel = nameof(Page_LevelDetail);

    /// <summary>Seconds during which a press anywhere is ignored: the player can't have read the step yet, and was aiming at what was there before.</summary>
    internal const float ReadingTime = 1.5f;

    /// <summary>IDs reserved for the steps of guides that explain the goldfish.</summary>
    const int FirstGoldfishStep = 1002100, LastGoldfishStep = 1002199;

    /// <summary>Seconds until the gardener and the text have appeared. Until then, buttons are ignored.</summary>
    const float ComingTime = 0.4f;

    readonly Queue<ConfigGuide> pendingSteps = [];

    /// <summary>Time at which the current step was shown.</summary>
    double shownSince;

    /// <summary>Whether the player has made a move and the board hasn't settled yet.</summary>
    bool isMoving;

    /// <summary>The current step, or null.</summary>
    public ConfigGuide? CurrentGuideConfig { get; private set; }

    public EGuideType CurrentGuideType { get; private set; }

    public bool IsGuiding => CurrentGuideConfig is not null;

    public bool IsBattleGuiding => CurrentGuideType is not (EGuideType.None or EGuideType.LevelDetailProp);

    public override bool IsBlockSystemBack => true;

    /// <summary>Blocks other windows. A late award page would open between the hand and the page that it points at.</summary>
    public override bool IsBlockOpenWindow => CurrentGuideType == EGuideType.LevelDetailProp;

    static GuideInfo Saved => UserDataManager.instance.UserData.Guide;

    /// <summary>Whether there is a guide for this level and page that the player hasn't seen yet.</summary>
    public static bool IsTriggerGuideByLevelId(int levelId, string triggerTag) =>
        GetConfigs(levelId, triggerTag).Exists(step => step.IsGuideOnce != 1 || !Saved.Guides.Contains(step.Id));

    /// <summary>Whether a guide starts when a level does. Guides that explain the goldfish only start if the player has chosen it.</summary>
    public static bool StartsInBattle(int levelId, List<string> props) => IsTriggerGuideByLevelId(levelId, InBattle)
        && (GetConfigs(levelId, InBattle)[0].Id is < FirstGoldfishStep or > LastGoldfishStep || props.Exists(CommonHelper.IsGoldfish));

    /// <summary>Returns the steps of a guide in order.</summary>
    public static List<ConfigGuide> GetConfigs(int levelId, string triggerTag) =>
        [.. ConfigUtil.ConfigGuideData.Values
            .Where(step => step.IsOpen == 1 && step.TriggerLevelId == levelId && step.TriggerTag == triggerTag).OrderBy(step => step.Order)];

    /// <summary>Starts a guide by showing its first step. Each step grants its award when it is shown for the first time.</summary>
    public void StartGuide(int levelId, string triggerTag)
    {
        List<ConfigGuide> steps = GetConfigs(levelId, triggerTag);
        if (IsGuiding || steps.Count == 0)
        {
            LogUtil.LogError(IsGuiding
                ? $"The guide of level {levelId} can't start during step {CurrentGuideConfig!.Id} of another"
                : $"Level {levelId} has no guide for {triggerTag}");
            return;
        }
        pendingSteps.Clear();
        steps.ForEach(pendingSteps.Enqueue);
        ShowNext();
    }

    /// <summary>Shows the next step, or completes the guide after the last one.</summary>
    public void ContinueGuide()
    {
        if (!IsGuiding) LogUtil.LogError("No guide is running that could continue");
        else if (pendingSteps.Count > 0)
        {
            if (CurrentGuideConfig!.DialogOut.Length > 0) LeaveDialog();
            ShowNext();
        }
        else CompleteGuide();
    }

    /// <summary>Marks the current guide as seen, so that it isn't shown again even if the game is closed before its end.</summary>
    public void MarkGuideSeen()
    {
        if (CurrentGuideConfig is not { } shown) return;
        Saved.Guides.AddRange(GetConfigs(shown.TriggerLevelId, shown.TriggerTag).Select(step => step.Id).Except(Saved.Guides).ToArray());
        UserDataManager.instance.SetUserDataDirty();
    }

    /// <summary>Hides the step until the guide continues.</summary>
    public void HideAll()
    {
        LeaveDialog();
        Tran_Main.IsActive = false;
        Lighten();
    }

    protected override void Created()
    {
        base.Created();
        home = Tran_Gardener_Match.Node.Position;
        Tran_Main.IsActive = Tran_Dialog.IsActive = false;
        Btn_OK.Clicked += () =>
        {
            if (IsShownFor(ComingTime)) ContinueGuide();
        };
        Img_Click.Clicked += () =>
        {
            if (IsShownFor(ReadingTime)) ContinueGuide();
        };
        // Pressing the arrow presses the element that it points at.
        Btn_Arrow.Clicked += () =>
        {
            if (IsShownFor(ComingTime)) highlightedPart?.Get<MyButton>()?.Click();
        };
        Btn_Skip.Clicked += () =>
        {
            if (!IsShownFor(ComingTime)) return;
            RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_消除引导_跳过引导按钮, []);
            CompleteGuide();
        };
        this.Subscribe(DispatcherName.TRY_SWAP_PIECE_SUCCESS, () =>
        {
            if (CurrentGuideType != EGuideType.BasicMatch && CurrentGuideConfig is not { CanClickShade: 1 }) return;
            HideAll();
            isMoving = true;
        });
        this.Subscribe<object?[]>(DispatcherName.RESET_PROP_STATE, use =>
        {
            if (CurrentGuideType != EGuideType.BattleProp || CurrentGuideConfig is not { } step) return;
            HideAll();
            Tween.Delay(BattleManager.instance.Attempt, (float)use[0]!, () =>
            {
                if (CurrentGuideConfig == step) ContinueGuide();
            });
        });
        // A move may end the level, after which the board never settles. If the level is lost, the guide is shown again.
        this.Subscribe(DispatcherName.MISSION_COMPLETE, CompleteGuide);
        this.Subscribe(DispatcherName.BATTLE_GAME_OVER, Close);
    }

    /// <summary>Hides the step before the window, so that it fades out.</summary>
    protected override void Disappear()
    {
        Tran_Main.IsActive = Tran_Dialog.IsActive = false;
        base.Disappear();
    }

    /// <summary>Clears the step without marking the guide as seen: if the player leaves the page early, the guide is shown again.</summary>
    protected override void OnClose() => ClearStep();

    void ShowNext()
    {
        ClearStep();
        Show();
        ConfigGuide step = CurrentGuideConfig = pendingSteps.Dequeue();
        if (!Enum.TryParse(step.GuideType, out EGuideType type))
        {
            LogUtil.LogError($"Step {step.Id} of the guide is skipped: there is no {nameof(EGuideType)} '{step.GuideType}'");
            ContinueGuide();
            return;
        }
        CurrentGuideType = type;
        shownSince = Node.World.RealTime;
        if (!Saved.RealTimeGuides.Contains(step.Id))
        {
            Saved.RealTimeGuides.Add(step.Id);
            if (step.AwardProp.Length > 0) UserDataManager.instance.ChangePropCount(step.AwardProp, ERecordSundryType.来源_道具引导, isBroadcastMessage: true);
            UserDataManager.instance.SetUserDataDirty();
            RecordManager.instance.RecordNewbieGuide(step.Id, step.StepDes);
        }
        if (CurrentGuideType is EGuideType.BattleProp or EGuideType.LevelDetailProp && IsUsedUp(step.AwardProp.Split('=')[0])) CompleteGuide();
        else Load(step);
    }

    /// <summary>Whether the prop of the step was granted earlier and has been used up, so that there is nothing left to try.</summary>
    static bool IsUsedUp(string prop) => prop.Length > 0 && UserDataManager.instance.GetItemCount(prop) == 0
        && !UserDataManager.instance.IsInfinitePorpActive(CommonHelper.GetNormalProp2InfiniteProp(prop));

    bool IsShownFor(float seconds) => Node.World.RealTime - shownSince >= seconds;

    void ClearStep()
    {
        Unload();
        isMoving = false;
        CurrentGuideConfig = null;
        CurrentGuideType = EGuideType.None;
    }

    /// <summary>Ends the guide, because all steps are done or the player doesn't need them.</summary>
    void CompleteGuide()
    {
        if (!IsGuiding) return;
        LeaveDialog();
        MarkGuideSeen();
        Close();
        MessageDispatcher.SendMessage(DispatcherName.MATCH_GUIDE_COMPLETE);
    }
}
