namespace Hedgerow;

/// <summary>Opens pages by their names: at once where nothing stands against it, else in their turn.</summary>
public partial class WindowHandler : Component
{
    const string WINDOW_PREFIX = "Page_";
    const int SORTING_ORDER_INTERVAL = 50;

    /// <summary>The open pages, the lowest first. The last one is the current page.</summary>
    readonly List<UIWindow> _uiWindows = [];

    /// <summary>Requests that wait, the earliest first.</summary>
    readonly List<UIWindow> _willOpenWindows = [];

    UIWindow? _currentLoadingWindow;
    int blocks;

    static SceneHandler Scene => GameManager.instance.Scene;

    /// <summary>Opens a page.</summary>
    /// <param name="args">Handed to the page.</param>
    /// <param name="onFinished">Called when it is open.</param>
    /// <param name="onClosed">Called when it is closed.</param>
    public void ShowWindow(string windowName, object?[]? args = null, Action? onFinished = null, Action? onClosed = null) =>
        SwitchWindow(new UIWindow
        {
            WindowName = windowName,
            Args = args,
            LoadState = EWindowLoadState.Loading,
            OnWindowLoadComplete = onFinished,
            OnWindowClosed = onClosed,
        }, isUseCustomWindowArgs: false);

    /// <summary>Opens the page of a record, with the record's flags in place of the page's own.</summary>
    public void SwitchWindow(UIWindow? window, bool isUseCustomWindowArgs = true)
    {
        if (window is null)
        {
            LogUtil.LogError("No page is named that shall open");
            return;
        }
        string name = window.WindowName;
        if (!CheckWindowNameIsLegal(name)) LogUtil.LogError($"'{name}' is no page: their names begin with {WINDOW_PREFIX}");
        else if (StaysOpen(name) && CurrentWindow is not { IsBlockOpenWindow: true })
        {
            LogUtil.LogWarning($"{name} is open already: what lies over it closes");
            ReturnBack(name, window.OnWindowLoadComplete);
        }
        else if (CanSwitchWindow(window))
        {
            window.IsUseCustomWindowArgs = isUseCustomWindowArgs;
            if (!isUseCustomWindowArgs) window.LoadScene = ScenesOf(name);
            if (CanOpenWindowImmediately(window)) LoadWindow(window);
            else if (_willOpenWindows.Find(window.IsLike) is { } waiting) waiting.Join(window);
            else _willOpenWindows.Add(window);
        }
    }

    /// <summary>Withdraws the first waiting request for a page.</summary>
    public void RemoveWillOpenWindow(string windowName)
    {
        int index = _willOpenWindows.FindIndex(window => window.WindowName == windowName);
        if (index >= 0) _willOpenWindows.RemoveAt(index);
    }

    /// <summary>Whether a request for a page still waits for its turn.</summary>
    public bool IsWaiting(string windowName) => _willOpenWindows.Exists(window => window.WindowName == windowName);

    /// <summary>Whether a page opens as soon as nothing stands against it any more.</summary>
    public bool IsPageDue => _willOpenWindows.Exists(Fits);

    public void ClearWillOpenWindows() => _willOpenWindows.Clear();

    /// <summary>Stops all input of pages and overlays until the answer is disposed or its owner is gone.
    /// The player is free when nobody blocks any more.</summary>
    public IDisposable Block(Component owner)
    {
        blocks++;
        Node.World.Ui.IsOn = false;
        return owner.WhenGone(() => Node.World.Ui.IsOn = --blocks == 0);
    }

    public bool IsInteractEnable() => Node.World.Ui.IsOn;

    public bool IsLoadingWindow() => _currentLoadingWindow is not null;

    /// <summary>A scene has been loaded: tells the current page.</summary>
    public void OnSceneLoadComplete()
    {
        if (CurrentWindow?.TargetUIBase is { } page) page.LoadSceneComplete();
    }

    /// <summary>Pages that wait were meant for the player who goes.</summary>
    public virtual void Logout() => ClearWillOpenWindows();

    protected virtual void Init() { }

    protected virtual void OnRlease() { }

    /// <summary>Whether the player may see a page at all.</summary>
    protected virtual bool CanSwitchWindow(UIWindow window) => true;

    protected virtual bool CanOpenWindowImmediately(UIWindow window) => CanOpenWindow() && Fits(window);

    protected virtual void DoUpdate() { }

    protected virtual void HandleOnLoadWindowStart(UIWindow window) { }

    protected virtual void HandleOnLoadWindowComplete(UIWindow window) { }

    protected virtual void HandleOnWindowRelease(UIWindow window) { }

    protected virtual void HandleOnWindowFocus(UIWindow window) { }

    protected override void Created()
    {
        GameManager.instance.HandleUpdate += OnUpdate;
        Node.World.Ui.Accepts = static node => node.GetAbove<UIBase>()?.TakesPressOn(node) ?? true;
        Node.World.Ui.SeenSince = static node => node.GetAbove<UIBase>()?.SeenSince ?? 0;
        // The engine's widgets know no sound of this game.
        Node.World.Ui.PlaySound = static sound => GameManager.instance.Audio.PlayAudio(sound == "click" ? "sfx_click" : sound);
        Init();
    }

    protected override void Destroyed()
    {
        if (GameManager.instance.Exists()) GameManager.instance.HandleUpdate -= OnUpdate;
        OnRlease();
    }

    /// <summary>Whether a page is open. One on its way out is closed now: who asks for it again wants a new one.</summary>
    bool StaysOpen(string name)
    {
        GetWindow(name)?.TargetUIBase?.EndLeaving();
        return ExistWindow(name);
    }

    static bool CheckWindowNameIsLegal(string windowName) => windowName.StartsWith(WINDOW_PREFIX, StringComparison.Ordinal);

    /// <summary>Where a page may open. Its constructor says so: it has to be known before the page is loaded.</summary>
    static ESceneType ScenesOf(string name) => Elements.FindType(name) is { } type && type.IsSubclassOf(typeof(UIBase))
        ? ((UIBase)Activator.CreateInstance(type)!).LoadScene
        : ESceneType.All;

    static bool Fits(UIWindow window) => window.LoadScene.HasFlag(Scene.CurrentSceneType);

    void OnUpdate()
    {
        DoOpenWindowCheck();
        DoUpdate();
        FadeCovered();
    }

    /// <summary>Opens the first waiting page that fits the scene, one a frame.</summary>
    void DoOpenWindowCheck()
    {
        if (_willOpenWindows.Count == 0 || !CanOpenWindow()) return;
        int index = _willOpenWindows.FindIndex(Fits);
        if (index < 0) return;
        UIWindow window = _willOpenWindows[index];
        _willOpenWindows.RemoveAt(index);
        if (!IsOpenBy(window)) LoadWindow(window);
    }

    /// <summary>Whether the same page was asked for twice while it had to wait. Then it comes into sight, and both who asked hear of its end.</summary>
    bool IsOpenBy(UIWindow window)
    {
        if (!StaysOpen(window.WindowName) || GetWindow(window.WindowName) is not { } open || !open.IsLike(window)) return false;
        open.OnWindowClosed += window.OnWindowClosed;
        ReturnBack(window.WindowName, window.OnWindowLoadComplete);
        return true;
    }

    bool CanOpenWindow()
    {
        if (_currentLoadingWindow is not null) return false;
        if (Scene.IsLoadingScene && Scene.LoadingState < ESceneLoadingState.LoadSceneWindow) return false;
        // The page of a new scene waits for nobody: who could make it wait lies hidden below the loading screen.
        if (Scene.LoadingState == ESceneLoadingState.LoadSceneWindow) return true;
        if (CurrentWindow is { IsBlockOpenWindow: true }) return false;
        foreach (ISingletonWindow overlay in GameManager.instance.Initializer.PermanentWindows)
            if (overlay.IsBlockOpenWindow && overlay.IsShow()) return false;
        return true;
    }
}
