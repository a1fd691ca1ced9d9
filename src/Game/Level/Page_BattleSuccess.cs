using MatchThree;

namespace Hedgerow;

/// <summary>The level is won: its stars slam in one after the other, the score runs up. A press before all has come brings the rest at once.
/// One on the button leads on too, as soon as that has been seen, and so does every second press.</summary>
public sealed class Page_BattleSuccess : MyUIBase
{
    const int MostStars = 3;

    /// <summary>When each star hits its place, counted from the start of its motion.</summary>
    static readonly float[] hitTimes = [0.07f, 0.15f, 0.15f];

    const float FirstStarTime = 0.45f, ScoreDelay = 0.3f, ScoreTime = 1.2f;
    const int StarOrder = 2;

    /// <summary>What is hurried arrives within this time, and is looked at for a moment.
    /// Nobody clicks past it: the button that ends the bonus was in the same place.</summary>
    const float HurryTime = 0.15f, LookTime = 0.35f;

    /// <summary>Between one or two goals; more of them need all the room that the friends leave.</summary>
    const float FewTargetsSpacing = 30;

    /// <summary>New players go from the first level straight into the second.</summary>
    const int LevelWithoutHome = 1;

    static readonly EAdsSundrys[] filmsAfterWin = [EAdsSundrys.插屏广告_关卡胜利, EAdsSundrys.插屏广告_关卡胜利_三星];

    readonly Node[] stars = new Node[MostStars], starPlaces = new Node[MostStars];
    int starCount;
    bool isHurried, hasAllCome, leadsOn, _isLeavingWindow;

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

    public Page_BattleSuccess() => IsShowShade = IsPlayShadeInAnimation = IsHandleShadeClick = true;

    public override EWindowType WindowType => EWindowType.Popup;

    static BattleManager Battle => BattleManager.instance;

    /// <param name="args">The kind of the level, and the stars of this win: the player's record keeps those of the first.</param>
    public override void InitData(object?[]? args)
    {
        if (Battle.BattleData.LevelType == ELevelType.Difficult) HardLook.Apply(Node);
        Txt_Title.SetStr("level_id", $"{Battle.CurrentLevelId}");
        Delay(ScoreDelay, () => Txt_Score.RunTo(GameDirector.getInstance().getCurrentScore(), ScoreTime));
        // The score takes longer than any stars.
        Delay(ScoreDelay + ScoreTime, AllCame);
        starCount = Battle.BattleData.LevelType == ELevelType.Bonus ? 0 : Given<int>(args, 1);
        Txt_WellDone.SetStr($"win_title_{Math.Clamp(starCount, 1, MostStars)}");
        if (starCount is >= 1 and <= MostStars) Delay(FirstStarTime, () => ShowStar(0));
        LoadTargets();
        LoadContinuousVictoryInfo();
    }

    protected override void OnAutoLoadedUIObj()
    {
        for (int i = 0; i < MostStars; i++)
        {
            starPlaces[i] = Tran_Star.Node.Find($"Img_StarBg{i + 1}")!;
            stars[i] = starPlaces[i].Find($"Img_Star{i + 1}")!;
        }
    }

    protected override void OnLoadedUIObj() => Btn_Continue.Clicked += GoOn;

    protected override void HandleOnShadeClick()
    {
        if (isHurried || hasAllCome) GoOn();
        else Hurry();
    }

    void GoOn()
    {
        leadsOn = true;
        if (hasAllCome) LeaveWindow();
        else Hurry();
    }

    /// <summary>All stars and the whole score arrive together.</summary>
    void Hurry()
    {
        if (isHurried) return;
        isHurried = true;
        Node.World.Tweens.KillAll(Node);
        Txt_Score.RunTo(GameDirector.getInstance().getCurrentScore(), HurryTime);
        foreach (Node star in stars.Take(starCount)) star.IsActive = true;
        Tran_Star.Play("all", Shine);
        GameManager.instance.Audio.PlayAudio("sfx_battleSuccessStar_1");
        Tran_NormalLevel.Play("hit");
        confetti.Play();
        Delay(HurryTime + LookTime, AllCame);
    }

    void AllCame()
    {
        hasAllCome = true;
        if (leadsOn) LeaveWindow();
    }

    /// <summary>The level ends as soon as the sky covers it.</summary>
    void LeaveWindow()
    {
        if (_isLeavingWindow) return;
        _isLeavingWindow = true;
        if (Array.Find(filmsAfterWin, HttpWrapper.instance.IsShowInterstitialAds) is not EAdsSundrys.None and EAdsSundrys film)
            AdsSDKManager.instance.PlayInterstitialAds(film);
        int level = Battle.CurrentLevelId;
        if (level > LevelWithoutHome)
            SceneLoader.instance.ChangeScene2City(loadingType: ELoadingType.Kite, loadingTime: Permanent_Loading_Kite.SweepTime, isPlaySound: true);
        else SceneLoader.instance.RefreshBattleScene([new EnterBattleData { LevelId = level + 1 }], loadingTime: Permanent_BattleLoading.ArrivalTime);
    }

    /// <summary>Shows one star and then the next; behind the last one light begins to wander over them.</summary>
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
            ResourceManager.instance.LoadEffect("fx_ui_shenglixingxing", starPlaces[index], SortingOrder + StarOrder);
            GameManager.instance.Audio.PlayAudio("sfx_battleSuccessStar_1");
            Tran_NormalLevel.Play("hit");
            if (index + 1 == starCount) confetti.Play();
        });
    }

    void Shine()
    {
        if (starCount > 0) Tran_Star.Play($"light_{starCount}");
    }

    /// <summary>The win counts already. The panel shows how it came, unless the streak could not grow any more.</summary>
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
