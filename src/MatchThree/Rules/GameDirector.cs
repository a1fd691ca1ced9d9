using System.Diagnostics.CodeAnalysis;

namespace MatchThree;

/// <summary>
/// The one object through which a host plays a level: it owns the board and every rule control, loads a level, runs it frame
/// by frame and tears it down. What happens on the way is told by messages.
/// </summary>
public sealed partial class GameDirector
{
    /// <summary>Every level has all of these controls; one whose element is missing simply has nothing to do.</summary>
    static readonly MyElement[] ElementsWithControl =
    [
        Ele_JellyBomb, Ele_JellyCake, Ele_BearBottomIce, Ele_Chocolate, Ele_Mushroom, Ele_Lamp, Ele_Marshmallow_Lump,
        Ele_BlackCandy, Ele_Egg, Ele_BearInHoney, Ele_Cat, Ele_MailBox, Ele_Curtain, Ele_CollectionCreator, Ele_Drill,
    ];

    static GameDirector? s_GameDirector;

    /// <summary>What works while the board is matching, in the order in which it works.</summary>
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
    public readonly CollectPiecesControl _collectPiecesControl;

    // Made when a level is loaded.
    public MarshmallowControl? _marshmallowControler;
    public ItemCurtainControl? _itemCurtainControl;
    public BlackCandyControl? _blackCandyControler;
    public EggControl? _eggControl;
    public BearInHoneyControl? _bearInHoneyControl;
    public JellyBombControl? _jellyBombControl;
    public JellyCakeControl? _jellyCakeControl;
    public BearBottomIceControl? _bearBottomIceControl;
    public ChocolateControl? _chocolateControl;
    public MushroomControl? _mushroomControl;
    public LampControl? _lampControl;
    public CatControl? _catControl;
    public MailBoxControl? _mailBoxControl;
    public CollectionCreatorControl? _collectionCreatroControl;
    public DrillControl? _drillControl;

    /// <summary>Only on boards that are larger than the window through which they are played.</summary>
    public OverSizeChessboardControl? _overSizeChessboardControl;

    bool frameRunning;
    bool exitAfterFrame;

    GameDirector()
    {
        // The reused messages have to exist before the first control posts one.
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
            Cof_DropModel == 1 ? new DropControl(_level) : new DropControlV2(_level),
            _itemControler,
            _collectPiecesControl,
            new GiftPiecesControl(_level),
            new MagicBoxControl(_level),
            new RocketShellControl(_level),
            _skillControler,
            _missionControl,
        ]);
    }

    /// <summary>The director of the running game, made on first use. The tuning values must be read before.</summary>
    public static GameDirector getInstance() => s_GameDirector ??= new GameDirector();

    /// <summary>
    /// Builds the board that the level text describes, around the given centre in board space. A text that cannot be played ends the
    /// game with an <see cref="InvalidDataException"/>: a half-built board would mix with the next one.
    /// </summary>
    public void loadLevelData(string dataString, float centerX, float centerY)
    {
        if (exitAfterFrame) throw new InvalidOperationException("The game is left when the running frame ends; load the next level after that");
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

    /// <summary>Lets the new board settle; the first turn follows.</summary>
    public void gameStart() => MatchState = GameState_Matching;

    /// <summary>Drops the game; the next <see cref="getInstance"/> starts a fresh one. Within a frame, it waits for the frame's end.</summary>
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
        if (s_GameDirector == this) s_GameDirector = null;
        ObjectCache.INS().exitGame();
    }

    void buildLevel(string dataString, float centerX, float centerY)
    {
        MatchState = GameState_None;
        MatchUUIDCreator.getInstance().clearUUID();
        _level.CenterPos = new MatchVec2(centerX, centerY);
        _levelDataLoader.loadLevelFromDataString(dataString);
        _level.preHandleDataAfterLevelDataLoaded();

        createControlWithExistedElement();
        foreach (BaseControl control in controlerList) control.initData();
        _level.initGameStart();
        foreach (BaseControl control in controlerList) control.readyBeforeInitChessBoard();
        _matchControler.initPieces();
        _itemControler.setItemAttachWithPieces();
        _itemControler.processTransBoard();
        foreach (BaseControl control in controlerList) control.readyAfterInitChessBoard();

        clearTurnFlags();
        allMissionHadComplete = false;
        missionImpossible = false;
        sectionForShowTime = 0;
    }

    void createControlWithExistedElement()
    {
        foreach (MyElement element in ElementsWithControl) createControlWithElement(element);
        if (_level.focusPointWithOverSizeChessboard.Count > 0) makeControl(ref _overSizeChessboardControl, level => new(level));
    }

    void createControlWithElement(MyElement element)
    {
        switch (element)
        {
            case Ele_Chocolate or Ele_WhiteChoc: makeControl(ref _chocolateControl, level => new(level)); break;
            case Ele_Egg: makeControl(ref _eggControl, level => new(level)); break;
            case Ele_BearBottomIce: makeControl(ref _bearBottomIceControl, level => new(level)); break;
            case Ele_JellyCake: makeControl(ref _jellyCakeControl, level => new(level)); break;
            case Ele_Marshmallow_Lump or Ele_Marshmallow_Net: makeControl(ref _marshmallowControler, level => new(level)); break;
            case Ele_Honey or Ele_BearInHoney: makeControl(ref _bearInHoneyControl, level => new(level)); break;
            case Ele_BlackCandy: makeControl(ref _blackCandyControler, level => new(level)); break;
            case Ele_Lamp: makeControl(ref _lampControl, level => new(level)); break;
            case Ele_Mushroom: makeControl(ref _mushroomControl, level => new(level)); break;
            case Ele_JellyBomb: makeControl(ref _jellyBombControl, level => new(level)); break;
            case Ele_CatNest or Ele_Cat: makeControl(ref _catControl, level => new(level)); break;
            case Ele_MailBox: makeControl(ref _mailBoxControl, level => new(level)); break;
            case Ele_CollectionCreator: makeControl(ref _collectionCreatroControl, level => new(level)); break;
            case Ele_Drill: makeControl(ref _drillControl, level => new(level)); break;
            case Ele_Curtain: makeControl(ref _itemCurtainControl, level => new(level)); break;
        }
    }

    void makeControl<T>([NotNull] ref T? control, Func<MatchDataPool, T> make) where T : BaseControl
    {
        if (control != null) return;
        control = make(_level);
        controlerList.Add(control);
    }
}
