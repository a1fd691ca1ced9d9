using System.Collections;
using System.Numerics;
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

/// <summary>Runs one level: loads it into the rules, draws it, updates the rules sixty times a second and manages its life cycle.
/// <para>From a tap to a counter: <see cref="TouchManager"/> reports touches to BattleManager.Touch.cs, which turns them into moves.
/// <see cref="GameDirector.trySwapPieces"/> accepts a move, and the rules process it in their next step. They report each hit as a message, through
/// <see cref="MsgDispatch"/>, to every control (<see cref="BattleControls"/>). <see cref="PiecesMatchControl"/> shows the hit and, if the piece counts for a
/// goal, makes it fly (<see cref="Flights"/>). When it lands, BATTLE_SINGLE_MISSION_UPDATE reaches Page_Battle.Counters.cs, which updates the goal's widget.
/// The rules are the source of truth and never wait for animations; counters only follow.</para></summary>
public sealed partial class BattleManager : BattleSingletonControlBase<BattleManager>
{
    /// <summary>Safety limit when the bonus is skipped. Even for the longest bonus, the rules finish the level in far fewer steps.</summary>
    const int MaxSkippedSteps = 10_000;

    /// <summary>The resource group of a level, named after its page.</summary>
    public const string ResourceGroup = nameof(Page_Battle);

    readonly List<IBattleControl> _battleControlList = [];
    double _gameStarTime;
    int _gameOverStar, _gameOverScore;
    IDisposable? block;

    public BattleManager()
    {
        GameManager.instance.HandleUpdate += OnUpdate;
        GameManager.instance.HandleOnQuit += SaveWinOnQuit;
    }

    public int CurrentLevelId { get; private set; }
    public EBattleStatus BattleStatus { get; private set; }

    /// <summary>Centre of the board in the world.</summary>
    public Vector2 ChessBoardCenter => Vector2.Zero;

    /// <summary>How the level was entered.</summary>
    public EnterBattleData BattleData { get; private set; } = null!;

    /// <summary>Positions on the level page that effects fly from and to.</summary>
    public BattleUIData CurrentBattleUIData { get; set; } = new();

    /// <summary>Owns every tween, delayed call and effect of the current attempt. Ending it stops them all.</summary>
    public ManualLifetime Attempt { get; private set; } = new();

    /// <summary>Predefined flight curves of fish, by the distance from start to target.</summary>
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

    /// <summary>Sets up a level over several frames. Exceptions are passed on to the caller.</summary>
    public IEnumerator InitData(EnterBattleData data)
    {
        StopwatchHelper.StartStopwatch("InitBattleData");
        BattleData = data;
        CurrentLevelId = data.LevelId;
        RegisterTouchEvent();
        ResetData();
        LoadMatchThreeLevelData();
        FindSceneNodes();
        LoadControl();
        LoadFishLimitPosInfo();
        LoadFishBezierData();
        // Loads the flight paths now, behind the loading screen, not when the first fish takes off.
        FishMovingBase.LoadFishBezierData();
        // The board is painted while the pools fill.
        bool isPainted = false;
        DrawTile(() => isPainted = true);
        StopwatchHelper.StopStopwatch("InitBattleData");
        yield return BattlePoolManager.instance.LoadBattlePool();
        StopwatchHelper.StartStopwatch("LoadBoardInfo");
        LoadBoardInfo();
        StopwatchHelper.StopStopwatch("LoadBoardInfo");
        DrawElement();
        InitCameraPos();
        InitMaskBackgroundInfo();
        while (!isPainted) yield return null;
    }

    public void LoadBattleUIData(BattleUIData data) => CurrentBattleUIData = data;

    public void StartGame()
    {
        LogUtil.Log($"A level starts:\n{BattleData}");
        BattleStatus = EBattleStatus.BattleStatus_LevelStart;
        GameDirector.getInstance().gameStart();
        EnableTouch(true);
        DoLevelStartRecord();
        TimedEvents.instance.LevelStarted(BattleData);
        _gameStarTime = World.RealTime;
        RemainStep = GameDirector.getInstance().getRemainStep();
        foreach (IBattleControl control in _battleControlList) control.GameStart();
    }

    /// <summary>Starts play after the goals of the level have been shown. On a large board, the camera first moves over all parts.</summary>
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

    /// <summary>Ends a pause. Does nothing while the level is starting or after it is lost.</summary>
    public void ResumeGame()
    {
        if (BattleStatus is EBattleStatus.BattleStatus_None or EBattleStatus.BattleStatus_Pause) BattleStatus = EBattleStatus.BattleStatus_Running;
    }

    public void SetBattleStatus(EBattleStatus status) => BattleStatus = status;

    /// <summary>Called when every goal is met. The final bonus follows.</summary>
    public void OnMissonComplete()
    {
        EnableTouch(false);
        IsMissionComplete = true;
        AimBonus();
        GameManager.instance.Window.ReturnBack(nameof(Page_Battle));
        MessageDispatcher.SendMessage(DispatcherName.MISSION_COMPLETE);
    }

    /// <summary>Ends play after a win or a defeat. The caller decides what follows.</summary>
    public new void GameOver()
    {
        MemoryHelper.AddBattleOverTimes();
        foreach (IBattleControl control in _battleControlList) control.GameOver();
        MessageDispatcher.SendMessage(DispatcherName.BATTLE_GAME_OVER);
    }

    /// <summary>Continues the level after a defeat.</summary>
    public void Reborn(int rebornType, int addStep, bool changeRebornCount, bool changeAdsRebornCount, int costGold)
    {
        if (changeRebornCount) GoldRebornCount++;
        if (changeAdsRebornCount) AdsRebornCount++;
        RunGame();
        GameDirector.getInstance().increaseStepToContinue(addStep);
        RemainStep = GameDirector.getInstance().getRemainStep();
        if (addStep > 0) MessageDispatcher.SendMessage(DispatcherName.BATTLE_STEP_ADD, $"{addStep}");
        DoRebornRecord(rebornType, costGold);
    }

    /// <summary>Skips the bonus at the end of the level: runs it without showing it, up to the result.</summary>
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
        ElementRootObject.Alpha = 1;
        ResetData();
        LoadMatchThreeLevelData();
        LoadFishLimitPosInfo();
        DrawElement();
        InitCameraPos();
        InitMaskBackgroundInfo();
    }

    /// <summary>Leaves the level and releases its controls.</summary>
    public void QuitGame()
    {
        MsgDispatch.getInstance().clearMsgReceive();
        EndAttempt();
        DeregisterTouchEvent();
        ClearAllLockedPieces();
        // This control is in the list too: its release clears the singleton during the loop.
        foreach (IBattleControl control in _battleControlList.ToArray()) World.Guard(control.Release, $"Releasing {control.GetType().Name}");
        // If the level could not be read, the list is still empty.
        if (instance is not null) Release();
    }

    public void EnableTouch(bool isTrue)
    {
        if (TouchManager.instance is { } touch) touch.EnableTouch = isTrue;
    }

    public void EnableUIClick(bool isTrue)
    {
        block?.Dispose();
        WindowHandler window = GameManager.instance.Window;
        block = isTrue ? null : window.Block(window.GetUIBase<Page_Battle>() ?? (Component)window);
    }

    public void EnableTouchAndClick(bool isTrue)
    {
        EnableTouch(isTrue);
        EnableUIClick(isTrue);
    }

    /// <summary>Enables input again after it was blocked, unless the level has been won in the meantime.</summary>
    public void RestoreInput()
    {
        if (!GameDirector.getInstance().checkAllMissionComplete()) EnableTouchAndClick(true);
    }

    protected override void DoRelease()
    {
        ReleaseBoard();
        GameManager.instance.HandleUpdate -= OnUpdate;
        GameManager.instance.HandleOnQuit -= SaveWinOnQuit;
        EnableUIClick(true);
    }

    /// <summary>Saves the win if the player closes the game before the result is shown. A level is won as soon as its goals are met, even if pieces are
    /// still falling.</summary>
    void SaveWinOnQuit()
    {
        // While the camera moves over a large board, the level is paused.
        bool isPlaying = BattleStatus is EBattleStatus.BattleStatus_Running or EBattleStatus.BattleStatus_Pause;
        if (!isPlaying || !GameDirector.getInstance().checkAllMissionComplete()) return;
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
        // Lets the last counter finish before the celebration covers it.
        if (director.m_MatchNextState == GameState_AllComplete) director.setCurrentStateTime(MathF.Max(director.stateKeepTime, Flights.TimeLeft));
        DetectSelectedSpriteInfo();
    }

    /// <summary>Ends the current game of the rules and everything that is still running in it.</summary>
    void EndAttempt()
    {
        Attempt.End();
        Attempt = new ManualLifetime();
        // This includes the delayed calls that would have enabled input again.
        EnableUIClick(true);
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
        CollectItemType = TimedEvents.instance.CollectedItem;
    }

    void LoadMatchThreeLevelData()
    {
        LevelRuntimeData level = BattleHelper.GetCurrentLevelRuntimeData()
            ?? throw new InvalidDataException($"Level {CurrentLevelId} is missing or invalid");
        GameDirector.getInstance().loadLevelData(level.LevelJsonStr, ChessBoardCenter.X, ChessBoardCenter.Y);
    }

    /// <summary>Loads the flight curves of fish, which are the same for every level. The file is optional.</summary>
    void LoadFishBezierData()
    {
        FishBezierDatas.Clear();
        if (ResourceManager.instance.LoadAsset<DataAsset>("FishBezierConfig", groupName: ResourceGroup) is not { } file) return;
        foreach (FishBezierData curve in JsonHelper.DeserializeObject<List<FishBezierData>>(file.Text) ?? [])
            if (!FishBezierDatas.TryAdd(curve.Key, curve))
                LogUtil.LogError($"FishBezierConfig has two curves for the distance ({curve.ToX - curve.StartX}, {curve.ToY - curve.StartY})");
    }

    /// <summary>Loads the cells that fish must not target, written as "(2,3)+(4,5)".</summary>
    void LoadFishLimitPosInfo()
    {
        if (!ConfigUtil.ConfigLevelData.TryGetValue(CurrentLevelId, out ConfigLevel? level) || level.FishExceptPos.Length == 0) return;
        GameDirector.getInstance()
            .increasePosNeverBeFishTarget(BattleHelper.ReadCells(level.FishExceptPos, '+', $"ConfigLevel {CurrentLevelId}: FishExceptPos"));
    }
}
