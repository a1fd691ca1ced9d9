namespace Hedgerow;

/// <summary>The home page, between levels: the chapter's garden with the hedgehog, the next level, coins and lives.</summary>
public sealed partial class Page_City : MyUIBase
{
    [Node("SafePanel/Tran_Hide")] MotionPlayer Tran_Hide = null!;
    [Node("SafePanel/Tran_Hide/Btn_Hedgehog")] HomeHedgehog hedgehog = null!;

    [Node("Btn_MapBg")] MyButton Btn_MapBg = null!;
    [Node("SafePanel/Tran_Hide/Tran_DownBtnBar/Btn_Chapter")] MyButton Btn_Chapter = null!;

    public Page_City() => LoadScene = ESceneType.CityScene;

    public override EWindowType WindowType => EWindowType.SceneBaseWindow;

    public override void InitData(object?[]? args)
    {
        StopwatchHelper.StartStopwatch("InitData---page_city");
        LoadGoldInfo();
        LoadEnergyInfo();
        LoadLevelInfo();
        StopwatchHelper.StopStopwatch("InitData---page_city");
    }

    protected override void OnLoadedUIObj()
    {
        StopwatchHelper.StartStopwatch("OnLoadedUIObj---page_city");
        MessageDispatcher.AddListener(DispatcherName.GOLD_CHANGE, OnGoldChange);
        MessageDispatcher.AddListener(DispatcherName.ENERGE_CHANGE, OnReceiveEnergyChangeMsg);
        MessageDispatcher.AddListener(DispatcherName.OPEN_WINDOW_COMPLETE, ReceiveOpenWindowCompleteMsg);
        Btn_Chapter.Clicked += ShowChapters;
        Btn_MapBg.Clicked += ShowChapters;
        InitSettings();
        InitGoldPanel();
        InitEnergyPanel();
        InitLevelPanel();
        StopwatchHelper.StopStopwatch("OnLoadedUIObj---page_city");
    }

    protected override void Update() => UpdateCityAction();

    /// <summary>The garden is uncovered: what stands before it comes in.</summary>
    protected override void OnSceneLoadComplete()
    {
        Tran_Hide.Play("in");
        hedgehog.Land();
    }

    protected override void OnLoseFocus()
    {
        ResetLevelBtnState();
        hedgehog.BeHere(false);
    }

    protected override void OnRefocus(object?[]? args) => hedgehog.BeHere(true);

    protected override void OnRelease()
    {
        MessageDispatcher.RemoveListener(DispatcherName.GOLD_CHANGE, OnGoldChange);
        MessageDispatcher.RemoveListener(DispatcherName.ENERGE_CHANGE, OnReceiveEnergyChangeMsg);
        MessageDispatcher.RemoveListener(DispatcherName.OPEN_WINDOW_COMPLETE, ReceiveOpenWindowCompleteMsg);
        ReleaseEnergyPanel();
    }

    static void ShowChapters() => GameManager.instance.Window.ShowWindow("Page_Chapter");
}
