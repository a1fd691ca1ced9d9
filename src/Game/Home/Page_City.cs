namespace Hedgerow;

/// <summary>The home page, shown between levels: the chapter's garden with the hedgehog, the level button, coins and lives.</summary>
public sealed partial class Page_City : MyUIBase
{
    /// <summary>Blend time in seconds when the counters and buttons are called back while they are still moving out.</summary>
    const float TurnTime = 0.05f;

    [Node("SafePanel/Tran_Hide")] MotionPlayer Tran_Hide = null!;
    [Node("SafePanel/Tran_Hide")] PressedAtRest places = null!;
    [Node("SafePanel/Tran_Hide/Btn_Hedgehog")] HomeHedgehog hedgehog = null!;

    [Node("Btn_MapBg")] MyButton Btn_MapBg = null!;

    /// <summary>Whether the counters and buttons are hidden, so that only the garden is visible.</summary>
    bool areControlsHidden;

    public Page_City() => LoadScene = ESceneType.CityScene;

    public override EWindowType WindowType => EWindowType.SceneBaseWindow;

    /// <summary>While more pages are about to open by themselves, only the level button accepts repeated clicks in the same place.
    /// Elsewhere these were meant for the page that has just closed.</summary>
    public override bool AcceptsPressOn(Node part) => AcceptsPresses
        && (!Node.World.Ui.IsWhereLastClicked || !IsMoreDue || Btn_Level.Node == part || Btn_Level.Node.IsParentOf(part));

    public override void InitData(object?[]? args)
    {
        const string timer = "InitData---page_city";
        StopwatchHelper.StartStopwatch(timer);
        LoadGoldInfo();
        LoadEnergyInfo();
        LoadLevelInfo();
        LoadSystemUnlockInfo();
        LoadEvents();
        LoadNews();
        StopwatchHelper.StopStopwatch(timer);
    }

    protected override void OnLoadedUIObj()
    {
        const string timer = "OnLoadedUIObj---page_city";
        StopwatchHelper.StartStopwatch(timer);
        this.Subscribe<string>(DispatcherName.OPEN_WINDOW_COMPLETE, OnPageOpened);
        this.Subscribe<string>(DispatcherName.RELEASE_WINDOW_COMPLETE, OnPageClosed);
        Tran_Hide.Playback.Mix = TurnTime;
        Btn_MapBg.Clicked += OnGardenClick;
        InitEntrances();
        InitGoldPanel();
        InitEnergyPanel();
        InitLevelPanel();
        InitFlights();
        StopwatchHelper.StopStopwatch(timer);
    }

    protected override void Update()
    {
        UpdateCityAction();
        if (IsHeartOutdated)
        {
            IsHeartOutdated = false;
            if (!IsPlayingFlyAnimation && IsFocusWindow) _isCanInfiniteEnergyTimer = true;
            LoadEnergyInfo();
        }
        // Objects that fly to a counter bring it back while the page above is still closing.
        SetControlsHidden(!IsPlayingFlyAnimation && (!GameManager.instance.Window.HasOrGetsFocus(this) || (areControlsHidden && KeepsControlsHidden)));
    }

    /// <summary>The level button and the Enter key work even while input is blocked.</summary>
    protected override void HandleOnScreenClick()
    {
        quietUntil = 0;
        if (GameManager.instance.Window.IsInteractEnable() || GameManager.instance.Scene.IsLoadingScene) return;
        bool isKey = !Node.World.Input.Now.WentUp;
        if (isKey || UiEvents.Handler<IClickHandler>(KeyEventManager.instance.GetRaycastResult()) == Btn_Level.Node) OnLevelBtnClick();
    }

    /// <summary>Opens the list of chapters. Not while the buttons are still moving in, since the press was probably meant for one of them,
    /// and not while something is shown automatically, since the player only wants to speed that up.</summary>
    void OnGardenClick()
    {
        if (!Tran_Hide.Playback.IsPlaying && _cityActions.Count == 0 && flyingGains == 0) GameManager.instance.Window.ShowWindow(nameof(Page_Chapter));
    }

    /// <summary>Moves the counters and buttons in when the garden becomes visible.</summary>
    protected override void OnSceneLoadComplete()
    {
        if (!areControlsHidden) Tran_Hide.Play("in");
        hedgehog.Land();
    }

    protected override void OnRelease() => Permanent_Shade.instance.Close(playAnim: false, null, nameof(Page_City));

    protected override void OnLoseFocus() => ResetLevelBtnState();

    /// <summary>Updates the counters, because other pages may have given awards without letting them fly here.</summary>
    protected override void OnRefocus(object?[]? args)
    {
        LoadGoldInfo();
        IsHeartOutdated = true;
        LoadEntrances();
    }

    /// <summary>Hides the counters and buttons and keeps the garden dark while other pages cover it, or brings everything back.</summary>
    void SetControlsHidden(bool isHidden)
    {
        if (isHidden && !IsQuiet && !IsGardenChanging && GameManager.instance.Window.IsInSight(this)) Permanent_Shade.instance.KeepFor(nameof(Page_City));
        else Permanent_Shade.instance.ReleaseFor(nameof(Page_City));
        if (areControlsHidden == isHidden) return;
        areControlsHidden = isHidden;
        places.IsEnabled = !isHidden;
        Tran_Hide.Play(isHidden ? "out" : "in");
        if (!isHidden) hedgehog.Do("hop");
    }
}
