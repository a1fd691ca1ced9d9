using System.Collections;
using MatchThree;

namespace Hedgerow;

public enum EBattleStatus
{
    BattleStatus_None = 0,
    BattleStatus_LevelStart = 1,
    BattleStatus_Running = 2,
    BattleStatus_Pause = 3,
    BattleStatus_WaitForReborn = 4,
    BattleStatus_GameOver = 5,
}

/// <summary>The two cells of a swap.</summary>
public readonly record struct SwapPosData((int Column, int Row) Item1, (int Column, int Row) Item2);

/// <summary>Runs one level: loads it into the rules, draws it, drives the rules sixty times a second and takes it through its life.
/// <para>From a tap to a counter: <see cref="TouchManager"/> tells BattleManager.Touch.cs which cells were pressed and dragged;
/// <see cref="GameDirector.trySwapPieces"/> takes the move, and the rules work on it in the next step. What they hit comes back as messages, through
/// <see cref="MsgDispatch"/> to every control (<see cref="BattleControls"/>). <see cref="PiecesMatchControl"/> shows the hit and, for a piece that a goal
/// wants, lets it fly (<see cref="Flights"/>). When it lands, BATTLE_SINGLE_MISSION_UPDATE reaches Page_Battle.Counters.cs, and the widget of the goal ticks.
/// The rules hold the truth and never wait for pictures; counters only follow.</para></summary>
public sealed partial class BattleManager : BattleSingletonControlBase<BattleManager>
{
    /// <summary>Enough for the longest bonus; the rules reach the end of the level long before.</summary>
    const int MaxSkippedSteps = 10_000;

    /// <summary>Resources of a level are held under the name of its page.</summary>
    public const string ResourceGroup = nameof(Page_Battle);

    readonly List<IBattleControl> _battleControlList = [];
    double _gameStarTime;
    int _gameOverStar, _gameOverScore;
    IDisposable? block;

    public BattleManager()
    {
        GameManager.instance.HandleUpdate += OnUpdate;
        GameManager.instance.HandleOnQuit += KeepWin;
    }

    public int CurrentLevelId { get; private set; }
    public EBattleStatus BattleStatus { get; private set; }

    /// <summary>How the level was entered.</summary>
    public EnterBattleData BattleData { get; private set; } = null!;

    /// <summary>Places on the page of the level that effects fly from and to.</summary>
    public BattleUIData CurrentBattleUIData { get; set; } = new();

    /// <summary>Owns every tween, delayed call and effect of this attempt, and ends with it.</summary>
    public Span Attempt { get; private set; } = new();

    /// <summary>Authored curves of fish, by the distance that they lead.</summary>
    public Dictionary<int, FishBezierData> FishBezierDatas { get; } = [];

    public int GoldRebornCount { get; private set; }
    public int AdsRebornCount { get; private set; }
    public bool HasPlayRebornRewardAds { get; set; }
    public bool IsMissionComplete { get; private set; }

    /// <summary>Whether the player has skipped the bonus at the end of the level.</summary>
    public bool IsSkipBattleEndAnimation { get; private set; }

    public int SkillTurnCount { get; set; }
    public int ConsumeStep { get; set; }
    public int RemainStep { get; set; }

    static World World => World.Current;

    /// <summary>Sets up a level over some frames. Whoever runs it sees what fails.</summary>
    public IEnumerator InitData(EnterBattleData data)
    {
        BattleData = data;
        CurrentLevelId = data.LevelId;
        RegisterTouchEvent();
        ResetData();
        LoadMatchThreeLevelData();
        FindSceneNodes();
        LoadControl();
        LoadFishLimitPosInfo();
        LoadFishBezierData();
        // Read now, behind the overlay, not when the first fish takes off.
        BattleHelper.GetFishMovingData();
        // The board is painted while the pools fill.
        bool isPainted = false;
        DrawTile(() => isPainted = true);
        yield return BattlePoolManager.instance.LoadBattlePool();
        LoadBoardInfo();
        DrawElement();
        InitCameraPos();
        InitMaskBackgroundInfo();
        while (!isPainted) yield return null;
    }

    public void LoadBattleUIData(BattleUIData data) => CurrentBattleUIData = data;

    public void StartGame()
    {
        BattleStatus = EBattleStatus.BattleStatus_LevelStart;
        GameDirector.getInstance().gameStart();
        EnableTouch(true);
        DoLevelStartRecord();
        TimedEvents.instance.LevelStarted(BattleData);
        _gameStarTime = World.RealTime;
        RemainStep = GameDirector.getInstance().getRemainStep();
        foreach (IBattleControl control in _battleControlList) control.GameStart();
    }

    /// <summary>The level's goals have been shown: play begins, on a large board after a look around it.</summary>
    public void StartGameAfterLevelStart(Action? onComplete = null)
    {
        if (IsMultiplyChessboard()) MoveCamera(Begin);
        else Begin();

        void Begin()
        {
            RunGame();
            onComplete?.Invoke();
        }
    }

    public void RunGame() => BattleStatus = EBattleStatus.BattleStatus_Running;

    public void PauseGame()
    {
        if (BattleStatus != EBattleStatus.BattleStatus_LevelStart) BattleStatus = EBattleStatus.BattleStatus_Pause;
    }

    /// <summary>Ends a pause. A level that has not begun, or is lost, stays as it is.</summary>
    public void ResumeGame()
    {
        if (BattleStatus is EBattleStatus.BattleStatus_None or EBattleStatus.BattleStatus_Pause) BattleStatus = EBattleStatus.BattleStatus_Running;
    }

    public void SetBattleStatus(EBattleStatus status) => BattleStatus = status;

    /// <summary>Every goal is met; the bonus follows.</summary>
    public void OnMissonComplete()
    {
        EnableTouch(false);
        IsMissionComplete = true;
        AimBonus();
        GameManager.instance.Window.ReturnBack(nameof(Page_Battle));
        MessageDispatcher.SendMessage(DispatcherName.MISSION_COMPLETE);
    }

    /// <summary>Play has ended, won or lost. What follows is up to the caller.</summary>
    public new void GameOver()
    {
        MemoryHelper.AddBattleOverTimes();
        foreach (IBattleControl control in _battleControlList) control.GameOver();
        MessageDispatcher.SendMessage(DispatcherName.BATTLE_GAME_OVER);
    }

    /// <summary>Goes on after a defeat.</summary>
    public void Reborn(int rebornType, int addStep, bool changeRebornCount, bool changeAdsRebornCount, int costGold)
    {
        if (changeRebornCount) GoldRebornCount++;
        if (changeAdsRebornCount) AdsRebornCount++;
        RunGame();
        GameDirector.getInstance().increaseStepToContinue(addStep);
        if (addStep > 0) MessageDispatcher.SendMessage(DispatcherName.BATTLE_STEP_ADD, $"{addStep}");
        DoRebornRecord(rebornType, costGold);
    }

    /// <summary>Runs the bonus at the end of the level unseen, up to its result.</summary>
    public void SetIsSkipBalance()
    {
        if (IsSkipBattleEndAnimation) return;
        GameManager.instance.Audio.StopAudio(EAudioType.Effect);
        IsSkipBattleEndAnimation = true;
        MsgDispatch.getInstance().setMsgDispatchLimit([Msg_GameOver]);
        GameDirector director = GameDirector.getInstance();
        for (int step = 0; step < MaxSkippedSteps && director.m_MatchState != GameState_GameOver; step++) director.matchGameLoop(World.Delta);
    }

    public void RestartGame()
    {
        foreach (IBattleControl control in _battleControlList) control.GameRestart();
        EndAttempt();
        BattlePoolManager.instance.DespawnAll();
        ResetData();
        LoadMatchThreeLevelData();
        LoadFishLimitPosInfo();
        DrawElement();
        InitCameraPos();
        InitMaskBackgroundInfo();
    }

    /// <summary>Leaves the level for good.</summary>
    public void QuitGame()
    {
        MsgDispatch.getInstance().clearMsgReceive();
        EndAttempt();
        DeregisterTouchEvent();
        ClearAllLockedPieces();
        // Releasing this control clears the singleton while the list is still being walked.
        foreach (IBattleControl control in _battleControlList.ToArray()) World.Guard(control.Release, $"The end of {control.GetType().Name}");
        // A level that could not be read has no controls yet.
        if (instance is not null) Release();
    }

    public void EnableTouch(bool isTrue)
    {
        if (TouchManager.instance is { } touch) touch.EnableTouch = isTrue;
    }

    public void EnableUIClick(bool isTrue)
    {
        block?.Dispose();
        block = isTrue ? null : GameManager.instance.Window.Block(GameManager.instance.Window);
    }

    public void EnableTouchAndClick(bool isTrue)
    {
        EnableTouch(isTrue);
        EnableUIClick(isTrue);
    }

    /// <summary>Lets the player press again after something that allowed none, unless the level is won by now.</summary>
    public void GiveInputBack()
    {
        if (!GameDirector.getInstance().checkAllMissionComplete()) EnableTouchAndClick(true);
    }

    protected override void DoRelease()
    {
        ReleaseBoard();
        GameManager.instance.HandleUpdate -= OnUpdate;
        GameManager.instance.HandleOnQuit -= KeepWin;
        EnableUIClick(true);
    }

    /// <summary>A level is won with its goals, also when the window is closed during the bonus.</summary>
    void KeepWin()
    {
        if (!IsMissionComplete) return;
        SetIsSkipBalance();
        GameDirector.getInstance().matchGameLoop(World.Delta);
        UserDataManager.instance.SaveArchive();
    }

    void OnUpdate()
    {
        FitBackground();
        if (BattleStatus != EBattleStatus.BattleStatus_Running) return;
        GameDirector director = GameDirector.getInstance();
        director.matchGameLoop(World.Delta);
        // The player sees the last counter tick before the celebration covers it.
        if (director.m_MatchNextState == GameState_AllComplete) director.setCurrentStateTime(MathF.Max(director.stateKeepTime, Flights.TimeLeft));
        DetectSelectedSpriteInfo();
    }

    /// <summary>Ends the rules' game and all that was under way in it.</summary>
    void EndAttempt()
    {
        Attempt.End();
        Attempt = new Span();
        Flights = new Flights();
        GameDirector.getInstance().exitGame();
        _elementObjectCache.Clear();
        _elementIds.Clear();
        _lineFlyObjectCache.Clear();
    }

    void ResetData()
    {
        HideSelectedTag();
        BattleStatus = EBattleStatus.BattleStatus_None;
        IsMissionComplete = IsSkipBattleEndAnimation = false;
        SkillTurnCount = GoldRebornCount = AdsRebornCount = ConsumeStep = RemainStep = 0;
        _gameOverStar = _gameOverScore = _collectItemCount = 0;
        CollectItemType = TimedEvents.instance.Gathers;
    }

    void LoadMatchThreeLevelData()
    {
        LevelRuntimeData level = BattleHelper.GetCurrentLevelRuntimeData()
            ?? throw new InvalidDataException($"Level {CurrentLevelId} is not there and can't be played");
        GameDirector.getInstance().loadLevelData(level.LevelJsonStr, 0, 0);
    }

    /// <summary>The same for every level; a level without the file has none.</summary>
    void LoadFishBezierData()
    {
        FishBezierDatas.Clear();
        if (ResourceManager.instance.LoadAsset<DataAsset>("FishBezierConfig", groupName: ResourceGroup) is not { } file) return;
        foreach (FishBezierData curve in JsonHelper.DeserializeObject<List<FishBezierData>>(file.Text) ?? [])
            if (!FishBezierDatas.TryAdd(curve.Key, curve))
                LogUtil.LogError($"FishBezierConfig: two curves lead ({curve.ToX - curve.StartX}, {curve.ToY - curve.StartY}) cells away");
    }

    /// <summary>Cells that fish leave alone are written "(2,3)+(4,5)".</summary>
    void LoadFishLimitPosInfo()
    {
        if (!ConfigUtil.ConfigLevelData.TryGetValue(CurrentLevelId, out ConfigLevel? level) || level.FishExceptPos.Length == 0) return;
        GameDirector.getInstance()
            .increasePosNeverBeFishTarget(BattleHelper.ReadCells(level.FishExceptPos, '+', $"ConfigLevel {CurrentLevelId}: FishExceptPos"));
    }
}
