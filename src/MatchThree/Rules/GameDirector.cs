namespace MatchThree;

/// <summary>
/// The entry point for playing a level. Owns the board and all rule controls, loads a level, runs it frame by frame and tears it down.
/// Everything that happens is reported through messages.
/// </summary>
public sealed partial class GameDirector
{
    /// <summary>The controls that are updated while the board is matching, in update order.</summary>
    public readonly List<BaseControl> controlerList = [];

    public readonly MatchDataPool _level;
    public readonly LevelDataLoader _levelDataLoader;

    public readonly MatchControl _matchControler;
    public readonly MissionControl _missionControl;
    public readonly ItemControl _itemControler;
    public readonly TileControl _tileControler;
    public readonly ItemFenceControl _itemFenceControler;
    public readonly StepClearControl _stepClearControl;
    public readonly TaskControl _taskControl;
    public readonly SkillManager _skillControler;
    public readonly ScoreControl _scoreControler;
    public readonly SwapTipsControl _swapTipsControl;
    public readonly MoveLineTipsControl _moveLineTipsControl;
    public readonly PiecesOperateControl _piecesOperateControl;
    public readonly DropControlBase _dropControl;
    public readonly CollectPiecesControl _collectPiecesControl;

    // Rules of individual obstacles. They do nothing on levels without that obstacle.
    public readonly JellyBombControl _jellyBombControl;
    public readonly JellyCakeControl _jellyCakeControl;
    public readonly BearBottomIceControl _bearBottomIceControl;
    public readonly ChocolateControl _chocolateControl;
    public readonly MushroomControl _mushroomControl;
    public readonly LampControl _lampControl;
    public readonly MarshmallowControl _marshmallowControler;
    public readonly BlackCandyControl _blackCandyControler;
    public readonly EggControl _eggControl;
    public readonly BearInHoneyControl _bearInHoneyControl;
    public readonly CatControl _catControl;
    public readonly MailBoxControl _mailBoxControl;
    public readonly ItemCurtainControl _itemCurtainControl;
    public readonly CollectionCreatorControl _collectionCreatroControl;
    public readonly DrillControl _drillControl;

    /// <summary>Null unless the board is larger than the visible area.</summary>
    public OverSizeChessboardControl? _overSizeChessboardControl;

    bool frameRunning;
    bool exitAfterFrame;

    GameDirector()
    {
        // The cached messages must exist before the first control posts one.
        _ = ObjectCache.INS();

        _level = new MatchDataPool();
        _levelDataLoader = new LevelDataLoader(_level);
        _matchControler = new MatchControl(_level);
        _itemControler = new ItemControl(_level);
        _itemFenceControler = new ItemFenceControl(_level);
        _stepClearControl = new StepClearControl(_level);
        _scoreControler = new CommonScoreControl(_level);
        _skillControler = new SkillManager(_level);
        _swapTipsControl = new SwapTipsControl(_level, _matchControler);
        _moveLineTipsControl = new MoveLineTipsControl(_level);
        _piecesOperateControl = new PiecesOperateControl(_level);
        _collectPiecesControl = new CollectPiecesControl(_level);
        _missionControl = new MissionControl(_level);
        _taskControl = new TaskControl(_level);
        _tileControler = new TileControl(_level);

        controlerList.AddRange(
        [
            _taskControl,
            _tileControler,
            _piecesOperateControl,
            _matchControler,
            _itemFenceControler,
            _dropControl = Cof_DropModel == 1 ? new DropControl(_level) : new DropControlV2(_level),
            _itemControler,
            _collectPiecesControl,
            new GiftPiecesControl(_level),
            new MagicBoxControl(_level),
            new RocketShellControl(_level),
            _skillControler,
            _missionControl,
            _jellyBombControl = new JellyBombControl(_level),
            _jellyCakeControl = new JellyCakeControl(_level),
            _bearBottomIceControl = new BearBottomIceControl(_level),
            _chocolateControl = new ChocolateControl(_level),
            _mushroomControl = new MushroomControl(_level),
            _lampControl = new LampControl(_level),
            _marshmallowControler = new MarshmallowControl(_level),
            _blackCandyControler = new BlackCandyControl(_level),
            _eggControl = new EggControl(_level),
            _bearInHoneyControl = new BearInHoneyControl(_level),
            _catControl = new CatControl(_level),
            _mailBoxControl = new MailBoxControl(_level),
            _itemCurtainControl = new ItemCurtainControl(_level),
            _collectionCreatroControl = new CollectionCreatorControl(_level),
            _drillControl = new DrillControl(_level),
        ]);
    }

    /// <summary>The director of the running game, created on first use. The tuning values must be loaded before that.</summary>
    public static GameDirector getInstance() => RulesContext.Current.Director ??= new GameDirector();

    /// <summary>
    /// Builds the board described by the level text, centred on the given point in board space. If the text is invalid, ends the game and
    /// throws an <see cref="InvalidDataException"/>: a half-built board would mix with the next one.
    /// </summary>
    public void loadLevelData(string dataString, float centerX, float centerY)
    {
        if (exitAfterFrame) throw new InvalidOperationException("The level closes at the end of this frame: load the next one after that");
        try
        {
            buildLevel(dataString, centerX, centerY);
        }
        catch
        {
            exitGame();
            throw;
        }
    }

    /// <summary>Starts matching, so that the new board can settle. The first turn follows.</summary>
    public void gameStart() => MatchState = GameState_Matching;

    /// <summary>Ends the game; the next <see cref="getInstance"/> creates a new one. During a frame, this is postponed until its end.</summary>
    public void exitGame()
    {
        if (frameRunning)
        {
            exitAfterFrame = true;
            return;
        }

        _level.deleteData();
        foreach (BaseControl control in controlerList) control.deleteData();
        controlerList.Clear();
        _intoNextStateHandler = null;
        m_MatchState = GameState_None;

        MsgDispatch.getInstance().clearMsgDispatchLimit();
        if (RulesContext.Current.Director == this) RulesContext.Current.Director = null;
        ObjectCache.INS().exitGame();
    }

    void buildLevel(string dataString, float centerX, float centerY)
    {
        MatchState = GameState_None;
        MatchUUIDCreator.getInstance().clearUUID();
        _level.CenterPos = new MatchVec2(centerX, centerY);
        _levelDataLoader.loadLevelFromDataString(dataString);
        _level.preHandleDataAfterLevelDataLoaded();

        if (_level.focusPointWithOverSizeChessboard.Count > 0) controlerList.Add(_overSizeChessboardControl = new OverSizeChessboardControl(_level));
        foreach (BaseControl control in controlerList) control.initData();
        _level.initGameStart();
        foreach (BaseControl control in controlerList) control.readyBeforeInitChessBoard();
        _matchControler.initPieces();
        _itemControler.setItemAttachWithPieces();
        _itemControler.processTransBoard();
        foreach (BaseControl control in controlerList) control.readyAfterInitChessBoard();
        LevelWarnings.Check(_level);

        clearTurnFlags();
        allMissionHadComplete = false;
        missionImpossible = false;
        sectionForShowTime = 0;
    }
}
