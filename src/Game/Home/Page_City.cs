namespace Hedgerow;

/// <summary>The home page, between levels: the chapter's garden with the hedgehog, the next level, coins and lives.</summary>
public sealed partial class Page_City : MyUIBase
{
    /// <summary>Who is called back while still leaving turns round in this time.</summary>
    const float TurnTime = 0.05f;

    [Node("SafePanel/Tran_Hide")] MotionPlayer Tran_Hide = null!;
    [Node("SafePanel/Tran_Hide")] PressedAtRest places = null!;
    [Node("SafePanel/Tran_Hide/Btn_Hedgehog")] HomeHedgehog hedgehog = null!;

    [Node("Btn_MapBg")] MyButton Btn_MapBg = null!;

    /// <summary>Whether only the garden is in sight.</summary>
    bool isAside;

    public Page_City() => LoadScene = ESceneType.CityScene;

    public override EWindowType WindowType => EWindowType.SceneBaseWindow;

    /// <summary>None from the moment in which a page opens, though that may still be on its way up.</summary>
    public override bool TakesPresses => IsFocusWindow && base.TakesPresses;

    /// <summary>While more comes by itself, who clicks on and on in one place means what has just gone, unless the level button is there.</summary>
    public override bool TakesPressOn(Node part) => TakesPresses
        && (!Node.World.Ui.IsWhereLastClicked || !IsMoreDue || Btn_Level.Node == part || Btn_Level.Node.IsParentOf(part));

    public override void InitData(object?[]? args)
    {
        LoadGoldInfo();
        LoadEnergyInfo();
        LoadLevelInfo();
        LoadSystemUnlockInfo();
        LoadEvents();
        LoadNews();
    }

    protected override void OnLoadedUIObj()
    {
        this.Hear<string>(DispatcherName.OPEN_WINDOW_COMPLETE, OnPageOpened);
        this.Hear<string>(DispatcherName.RELEASE_WINDOW_COMPLETE, OnPageClosed);
        Tran_Hide.Playback.Mix = TurnTime;
        Btn_MapBg.Clicked += OnGardenClick;
        InitEntrances();
        InitGoldPanel();
        InitEnergyPanel();
        InitLevelPanel();
        InitFlights();
    }

    protected override void Update()
    {
        UpdateCityAction();
        // What flies to a counter calls it back from under the page that is just closing.
        StepAside(!IsPlayingFlyAnimation && (!GameManager.instance.Window.IsNext(this) || (isAside && (IsPageDue || IsGardenChanging))));
    }

    /// <summary>A press on the level button counts also while nothing answers to presses, and so does Enter.</summary>
    protected override void HandleOnScreenClick()
    {
        quietUntil = 0;
        if (GameManager.instance.Window.IsInteractEnable() || GameManager.instance.Scene.IsLoadingScene) return;
        bool isKey = !Node.World.Input.Now.WentUp;
        if (isKey || UiEvents.Handler<IClickHandler>(KeyEventManager.instance.GetRaycastResult()) == Btn_Level.Node) OnLevelBtnClick();
    }

    /// <summary>While the buttons are still coming in, a press is meant for one of them. While something shows by itself, it shall hurry that.</summary>
    void OnGardenClick()
    {
        if (!Tran_Hide.Playback.IsPlaying && _cityActions.Count == 0 && flyingGains == 0) GameManager.instance.Window.ShowWindow(nameof(Page_Chapter));
    }

    /// <summary>The garden is uncovered: what stands before it comes in.</summary>
    protected override void OnSceneLoadComplete()
    {
        Tran_Hide.Play("in");
        hedgehog.Land();
    }

    protected override void OnRelease() => Permanent_Shade.instance.Close(playAnim: false, null, nameof(Page_City));

    protected override void OnLoseFocus() => ResetLevelBtnState();

    /// <summary>What was given on another page and did not fly shows now.</summary>
    protected override void OnRefocus(object?[]? args)
    {
        LoadGoldInfo();
        if (!IsPlayingFlyAnimation) _isCanInfiniteEnergyTimer = true;
        LoadEnergyInfo();
        LoadEntrances();
    }

    /// <summary>Leaves the garden alone and dark as long as pages lie over it, one after the other, or comes back to it.</summary>
    void StepAside(bool isAside)
    {
        if (isAside && !IsQuiet && !IsGardenChanging && GameManager.instance.Window.IsInSight(this)) Permanent_Shade.instance.KeepFor(nameof(Page_City));
        else Permanent_Shade.instance.LetGo(nameof(Page_City));
        if (this.isAside == isAside) return;
        this.isAside = isAside;
        places.IsEnabled = !isAside;
        Tran_Hide.Play(isAside ? "out" : "in");
        if (!isAside) hedgehog.Do("hop");
    }
}
