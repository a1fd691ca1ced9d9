namespace Hedgerow;

/// <summary>What a step of the guide is about.</summary>
public enum EGuideType
{
    None,

    /// <summary>A move, after whose matches the guide goes on.</summary>
    BasicMatch,

    /// <summary>Something to look at.</summary>
    BattleTarget,

    /// <summary>A helper at the foot of the board: first its button, then the cells that it is for.</summary>
    BattleProp,
    BattleSkill,

    /// <summary>A helper to take into the level.</summary>
    LevelDetailProp,
    BattleStep,
}

/// <summary>
/// Shows new players the way, a step at a time: the gardener says what to do, and only what it is about stays bright.
/// The steps are the rows of ConfigGuide; those of one level and one page are a guide.
/// </summary>
public sealed partial class Permanent_Guide : SingletonWindow<Permanent_Guide>
{
    /// <summary>Where guides are shown: in a level, and on the page before it.</summary>
    public const string InBattle = "Battle", BeforeLevel = nameof(Page_LevelDetail);

    /// <summary>Who presses anywhere before that has not read the step: the press was meant for what was there before.</summary>
    internal const float ReadingTime = 1.5f;

    /// <summary>Until the gardener and her words are there, nobody can have answered them.</summary>
    const float ComingTime = 0.4f;

    readonly Queue<ConfigGuide> coming = [];

    /// <summary>When the step came.</summary>
    double shownSince;

    /// <summary>The player has made a move, and the board has yet to rest.</summary>
    bool isMoving;

    /// <summary>The step that is shown.</summary>
    public ConfigGuide? CurrentGuideConfig { get; private set; }

    public EGuideType CurrentGuideType { get; private set; }

    public bool IsGuiding => CurrentGuideConfig is not null;

    public bool IsBattleGuiding => CurrentGuideType is not (EGuideType.None or EGuideType.LevelDetailProp);

    public override bool IsBlockSystemBack => true;

    /// <summary>An award that comes late would lie between the hand and the page at which it points.</summary>
    public override bool IsBlockOpenWindow => CurrentGuideType == EGuideType.LevelDetailProp;

    static GuideInfo Saved => UserDataManager.instance.UserData.Guide;

    /// <summary>Whether a guide waits there that the player has not had yet.</summary>
    public static bool IsTriggerGuideByLevelId(int levelId, string triggerTag) =>
        GetConfigs(levelId, triggerTag).Exists(step => step.IsGuideOnce != 1 || !Saved.Guides.Contains(step.Id));

    /// <summary>The steps of a guide, in their order.</summary>
    public static List<ConfigGuide> GetConfigs(int levelId, string triggerTag) =>
        [.. ConfigUtil.ConfigGuideData.Values
            .Where(step => step.IsOpen == 1 && step.TriggerLevelId == levelId && step.TriggerTag == triggerTag).OrderBy(step => step.Order)];

    /// <summary>Shows the first step of a guide, and gives what it has to give.</summary>
    public void StartGuide(int levelId, string triggerTag)
    {
        List<ConfigGuide> steps = GetConfigs(levelId, triggerTag);
        if (IsGuiding || steps.Count == 0)
        {
            LogUtil.LogError(IsGuiding
                ? $"The guide of level {levelId} has to wait for step {CurrentGuideConfig!.Id} of another"
                : $"Level {levelId} has no guide for {triggerTag}");
            return;
        }
        coming.Clear();
        steps.ForEach(coming.Enqueue);
        ShowNext();
    }

    /// <summary>The player has done what the step wants, or has seen enough of it.</summary>
    public void ContinueGuide()
    {
        if (!IsGuiding) LogUtil.LogError("There is no guide that could go on");
        else if (coming.Count > 0) ShowNext();
        else CompleteGuide();
    }

    /// <summary>This guide does not come again, also when the game is closed before its end.</summary>
    public void Remember()
    {
        if (CurrentGuideConfig is not { } shown) return;
        Saved.Guides.AddRange(GetConfigs(shown.TriggerLevelId, shown.TriggerTag).Select(step => step.Id).Except(Saved.Guides).ToArray());
        UserDataManager.instance.SetUserDataDirty();
    }

    /// <summary>Takes all pictures away until the guide goes on.</summary>
    public void HideAll()
    {
        Tran_Main.IsActive = false;
        Lighten();
    }

    protected override void Created()
    {
        base.Created();
        Btn_OK.Clicked += () =>
        {
            if (IsShownFor(ComingTime)) ContinueGuide();
        };
        Img_Click.Clicked += () =>
        {
            if (IsShownFor(ReadingTime)) ContinueGuide();
        };
        // Who taps on the arrow means what it points at.
        Btn_Arrow.Clicked += () =>
        {
            if (IsShownFor(ComingTime)) raised?.Get<MyButton>()?.Click();
        };
        Btn_Skip.Clicked += () =>
        {
            if (!IsShownFor(ComingTime)) return;
            RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_消除引导_跳过引导按钮, []);
            CompleteGuide();
        };
        this.Hear(DispatcherName.TRY_SWAP_PIECE_SUCCESS, () =>
        {
            if (CurrentGuideType != EGuideType.BasicMatch && CurrentGuideConfig is not { CanClickShade: 1 }) return;
            HideAll();
            isMoving = true;
        });
        this.Hear<object?[]>(DispatcherName.RESET_PROP_STATE, use =>
        {
            if (CurrentGuideType != EGuideType.BattleProp || CurrentGuideConfig is not { } step) return;
            HideAll();
            Tween.Delay(BattleManager.instance.Attempt, (float)use[0]!, () =>
            {
                if (CurrentGuideConfig == step) ContinueGuide();
            });
        });
        // A move may win or lose the level, after which nothing rests any more. Who lost is shown the way again.
        this.Hear(DispatcherName.MISSION_COMPLETE, CompleteGuide);
        this.Hear(DispatcherName.BATTLE_GAME_OVER, Close);
    }

    /// <summary>A guide that is left with its page was not had: it comes again.</summary>
    protected override void OnClose() => ClearStep();

    void ShowNext()
    {
        ClearStep();
        Show();
        ConfigGuide step = CurrentGuideConfig = coming.Dequeue();
        CurrentGuideType = Enum.Parse<EGuideType>(step.GuideType);
        shownSince = Node.World.RealTime;
        if (!Saved.RealTimeGuides.Contains(step.Id))
        {
            Saved.RealTimeGuides.Add(step.Id);
            if (step.AwardProp.Length > 0) UserDataManager.instance.ChangePropCount(step.AwardProp, ERecordSundryType.来源_道具引导, isBroadcastMessage: true);
            UserDataManager.instance.SetUserDataDirty();
            RecordManager.instance.RecordNewbieGuide(step.Id, step.GuidDes);
        }
        if (IsUsedUp(step.AwardProp.Split('=')[0])) CompleteGuide();
        else Load(step);
    }

    /// <summary>Whether a present was given before, and is gone: there is nothing left to try.</summary>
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

    /// <summary>The guide is over: its steps were done, or the player does without them.</summary>
    void CompleteGuide()
    {
        if (!IsGuiding) return;
        Remember();
        Close();
        MessageDispatcher.SendMessage(DispatcherName.MATCH_GUIDE_COMPLETE);
    }
}
