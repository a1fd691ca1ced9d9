namespace Hedgerow;

/// <summary>The home page, between levels: the chapter's garden with the hedgehog, the next level, coins and lives.</summary>
public sealed partial class Page_City : MyUIBase
{
    [Node("SafePanel/Tran_Hide")] MotionPlayer Tran_Hide = null!;
    [Node("SafePanel/Tran_Hide/Btn_Hedgehog")] HomeHedgehog hedgehog = null!;

    [Node("Btn_MapBg")] MyButton Btn_MapBg = null!;

    /// <summary>Who is called back while still leaving turns round in this time.</summary>
    const float TurnTime = 0.05f;

    /// <summary>Whether only the garden is in sight.</summary>
    bool isAside;

    public Page_City() => LoadScene = ESceneType.CityScene;

    public override EWindowType WindowType => EWindowType.SceneBaseWindow;

    /// <summary>None from the moment in which a page opens, though that may still be on its way up.</summary>
    public override bool TakesPresses => IsFocusWindow && base.TakesPresses;

    public override void InitData(object?[]? args)
    {
        LoadGoldInfo();
        LoadEnergyInfo();
        LoadLevelInfo();
        LoadSystemUnlockInfo();
        LoadEntrances();
    }

    protected override void OnLoadedUIObj()
    {
        this.Hear<string>(DispatcherName.OPEN_WINDOW_COMPLETE, DropActionsOf);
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
        StepAside((!GameManager.instance.Window.IsNext(this) || IsReadingMessage) && !IsPlayingFlyAnimation);
    }

    /// <summary>A press on the level button counts also while nothing answers to presses.</summary>
    protected override void HandleOnScreenClick()
    {
        if (GameManager.instance.Window.IsInteractEnable() || GameManager.instance.Scene.IsLoadingScene) return;
        if (UiEvents.Handler<IClickHandler>(KeyEventManager.instance.GetRaycastResult()) == Btn_Level.Node) OnLevelBtnClick();
    }

    /// <summary>While the buttons are still coming in, a press is meant for one of them.</summary>
    void OnGardenClick()
    {
        if (!Tran_Hide.Playback.IsPlaying) GameManager.instance.Window.ShowWindow("Page_Chapter");
    }

    /// <summary>The garden is uncovered: what stands before it comes in.</summary>
    protected override void OnSceneLoadComplete()
    {
        Tran_Hide.Play("in");
        hedgehog.Land();
    }

    protected override void OnLoseFocus()
    {
        ResetLevelBtnState();
        Permanent_CustomGuide.instance.Close();
    }

    /// <summary>What was given on another page and did not fly shows now.</summary>
    protected override void OnRefocus(object?[]? args)
    {
        LoadGoldInfo();
        if (!IsPlayingFlyAnimation) _isCanInfiniteEnergyTimer = true;
        LoadEnergyInfo();
        LoadEntrances();
    }

    /// <summary>Leaves the garden alone under a page or a message, or comes back to it.</summary>
    void StepAside(bool isAside)
    {
        if (this.isAside == isAside) return;
        this.isAside = isAside;
        Tran_Hide.Play(isAside ? "out" : "in");
        if (!isAside) hedgehog.Do("hop");
    }
}
