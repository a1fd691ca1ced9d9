using MatchThree;

namespace Hedgerow;

/// <summary>The page after a win: the stars appear one after another and the score counts up. A first press shows everything at once. A press on the button, or
/// any second press, also leaves the page as soon as everything has been shown.</summary>
public sealed class Page_BattleSuccess : MyUIBase
{
    const int MaxStars = 3;

    /// <summary>Seconds from the start of each star's animation until the star hits its place.</summary>
    static readonly float[] hitTimes = [0.07f, 0.15f, 0.15f];

    const float FirstStarTime = 0.45f, ScoreDelay = 0.3f, ScoreTime = 1.2f;
    const int StarOrder = 2;

    /// <summary>Seconds until everything is shown after a press, and seconds to look at it, which the player can't skip.</summary>
    const float HurryTime = 0.15f, LookTime = 0.35f;

    /// <summary>Seconds in which a press doesn't leave the page yet. It may be meant for the button that ends the bonus, which was in the same place.</summary>
    const float EarlyTime = 1;

    /// <summary>Space between one or two goals. More goals need all the room between the characters.</summary>
    const float FewTargetsSpacing = 30;

    /// <summary>After this level, new players go straight to the next one instead of the home page.</summary>
    const int LevelWithoutHome = 1;

    static readonly EAdsSundrys[] filmsAfterWin = [EAdsSundrys.插屏广告_关卡胜利, EAdsSundrys.插屏广告_关卡胜利_三星];

    readonly Node[] stars = new Node[MaxStars], starPlaces = new Node[MaxStars];
    int starCount, landedStars;
    bool isHurried, isEverythingShown, leavesWhenShown, _isLeavingWindow;

    [Node("SafePanel/Tran_NormalLevel")] MotionPlayer Tran_NormalLevel = null!;
    [Node("SafePanel/Tran_NormalLevel/Paper/Txt_Title")] Label Txt_Title = null!;
    [Node("SafePanel/Tran_NormalLevel/Paper/Txt_Score")] RunningNumber Txt_Score = null!;
    [Node("SafePanel/Tran_NormalLevel/Paper/Tran_Targets")] Node Tran_Targets = null!;
    [Node("SafePanel/Tran_NormalLevel/Tran_Star")] MotionPlayer Tran_Star = null!;
    [Node("SafePanel/Tran_NormalLevel/Ribbon/Txt_WellDone")] Label Txt_WellDone = null!;
    [Node("SafePanel/Friends")] MotionPlayer Friends = null!;
    [Node("SafePanel/Tran_ContinueVictory")] StreakPanel Tran_ContinueVictory = null!;
    [Node("SafePanel/Confetti")] Particles confetti = null!;
    [Node("SafePanel/Btn_Continue")] MyButton Btn_Continue = null!;

    public Page_BattleSuccess()
    {
        IsShowShade = IsPlayShadeInAnimation = IsHandleShadeClick = true;
        // The home page often shows awards next.
        CacheAssets = [AwardObjBase.DefaultEffect];
    }

    public override EWindowType WindowType => EWindowType.Popup;

    static BattleManager Battle => BattleManager.instance;

    /// <param name="args">The type of the level, and the stars of this win. The player's record keeps those of the first win.</param>
    public override void InitData(object?[]? args)
    {
        if (Battle.BattleData.LevelType == ELevelType.Difficult) HardLevelStyle.Apply(Node);
        Txt_Title.SetStr("level_id", $"{Battle.CurrentLevelId}");
        Delay(ScoreDelay, () => Txt_Score.RunTo(GameDirector.getInstance().getCurrentScore(), ScoreTime));
        // The score takes longer than the stars.
        Delay(ScoreDelay + ScoreTime, OnEverythingShown);
        starCount = Battle.BattleData.LevelType == ELevelType.Bonus ? 0 : GetArgument<int>(args, 1);
        Txt_WellDone.SetStr($"win_title_{Math.Clamp(starCount, 1, MaxStars)}");
        if (starCount is >= 1 and <= MaxStars) Delay(FirstStarTime, () => ShowStar(0));
        LoadTargets();
        LoadContinuousVictoryInfo();
    }

    protected override void OnAutoLoadedUIObj()
    {
        for (int i = 0; i < MaxStars; i++)
        {
            starPlaces[i] = Tran_Star.Node.Find($"Img_StarBg{i + 1}")!;
            stars[i] = starPlaces[i].Find($"Img_Star{i + 1}")!;
        }
    }

    protected override void OnLoadedUIObj() => Btn_Continue.Clicked += GoOn;

    protected override void HandleOnShadeClick()
    {
        if (isHurried || isEverythingShown) GoOn();
        else Hurry();
    }

    void GoOn()
    {
        leavesWhenShown |= Node.World.RealTime - SeenSince > EarlyTime;
        if (isEverythingShown) LeaveWindow();
        else Hurry();
    }

    /// <summary>Shows the full score and the stars that haven't landed yet at once.</summary>
    void Hurry()
    {
        if (isHurried) return;
        isHurried = true;
        Node.World.Tweens.KillAll(Node);
        Txt_Score.RunTo(GameDirector.getInstance().getCurrentScore(), HurryTime);
        Delay(HurryTime + LookTime, OnEverythingShown);
        if (landedStars == starCount) return;
        foreach (Node star in stars.Take(starCount)) star.IsActive = true;
        Tran_Star.Play($"all_from_{landedStars + 1}", Shine);
        GameManager.instance.Audio.PlayAudio("sfx_battleSuccessStar_1");
        Tran_NormalLevel.Play("hit");
        confetti.Play();
    }

    void OnEverythingShown()
    {
        isEverythingShown = true;
        // Leaving closes all pages. If an award has appeared since the player's press, the player has to press again after it.
        if (leavesWhenShown && IsInFront) LeaveWindow();
    }

    /// <summary>Leaves the level. The scene changes as soon as the sky of the loading screen covers it.</summary>
    void LeaveWindow()
    {
        if (_isLeavingWindow) return;
        _isLeavingWindow = true;
        if (Array.Find(filmsAfterWin, CanShow) is not EAdsSundrys.None and EAdsSundrys film)
            AdsSDKManager.instance.PlayInterstitialAds(film);
        int level = Battle.CurrentLevelId;
        if (level > LevelWithoutHome)
            SceneLoader.instance.ChangeScene2City(loadingType: ELoadingType.Kite, loadingTime: Permanent_Loading_Kite.SweepTime, isPlaySound: true);
        else SceneLoader.instance.RefreshBattleScene([new EnterBattleData { LevelId = level + 1 }], loadingTime: Permanent_BattleLoading.ArrivalTime);

        bool CanShow(EAdsSundrys film) =>
            (film != EAdsSundrys.插屏广告_关卡胜利_三星 || starCount == MaxStars) && HttpWrapper.instance.IsShowInterstitialAds(film);
    }

    /// <summary>Shows a star, then the next one. After the last one, a light starts to move across them.</summary>
    void ShowStar(int index)
    {
        stars[index].IsActive = true;
        Tran_Star.Play($"Page_BattleSuccess_Tran_Star_Star{index + 1}_Ani", () =>
        {
            if (index + 1 < starCount) ShowStar(index + 1);
            else Shine();
        });
        Delay(hitTimes[index], () =>
        {
            landedStars = index + 1;
            ResourceManager.instance.LoadEffect("fx_ui_shenglixingxing", starPlaces[index], SortingOrder + StarOrder);
            GameManager.instance.Audio.PlayAudio("sfx_battleSuccessStar_1");
            Tran_NormalLevel.Play("hit");
            if (landedStars == starCount) confetti.Play();
        });
    }

    void Shine()
    {
        if (starCount > 0) Tran_Star.Play($"light_{starCount}");
    }

    /// <summary>Shows the win streak, which already includes this win. The panel animates the step, unless the streak is at its maximum.</summary>
    void LoadContinuousVictoryInfo()
    {
        int wins = MemoryHelper.GetContinuousVictoryTimes();
        bool isFull = wins == MemoryHelper.GetLastContinuousVictoryTimes();
        Tran_ContinueVictory.Show(isFull ? wins : Math.Max(wins - 1, 0), wins);
        if (!Tran_ContinueVictory.Node.IsActive) Friends.Play("stand");
    }

    void LoadTargets()
    {
        foreach (MissionTypeEnum type in GameDirector.getInstance().getMissionTarget().Keys)
            Sol_Target_BattleSucess.Initialization(Tran_Targets)?.InitData(type);
        if (Tran_Targets.Children.Count < 3) Tran_Targets.Get<RowLayout>()!.Spacing = FewTargetsSpacing;
    }
}
