namespace Hedgerow;

/// <summary>Opens pages by name: at once if possible, otherwise as soon as their turn comes.</summary>
public partial class WindowHandler : Component
{
    const string WINDOW_PREFIX = "Page_";

    /// <summary>The distance between two pages. The shade of a page is halfway between.</summary>
    internal const int SORTING_ORDER_INTERVAL = 50;

    /// <summary>The open pages, lowest first. The last one is the current page.</summary>
    readonly List<UIWindow> _uiWindows = [];

    /// <summary>Queued requests, oldest first.</summary>
    readonly List<UIWindow> _willOpenWindows = [];

    /// <summary>The owners of all blocks of input, one entry for each block.</summary>
    readonly List<Component> blocks = [];

    UIWindow? _currentLoadingWindow;

    static SceneHandler Scene => GameManager.instance.Scene;

    /// <summary>Opens a page.</summary>
    /// <param name="args">Passed to the page.</param>
    /// <param name="onFinished">Called when the page is open.</param>
    /// <param name="onClosed">Called when the page is closed.</param>
    public void ShowWindow(string windowName, object?[]? args = null, Action? onFinished = null, Action? onClosed = null) =>
        SwitchWindow(new UIWindow
        {
            WindowName = windowName,
            Args = args,
            LoadState = EWindowLoadState.Loading,
            OnWindowLoadComplete = onFinished,
            OnWindowClosed = onClosed,
        }, isUseCustomWindowArgs: false);

    /// <summary>Opens the requested page. By default, the flags of the request replace the page's own.</summary>
    public void SwitchWindow(UIWindow? window, bool isUseCustomWindowArgs = true)
    {
        if (window is null)
        {
            LogUtil.LogError("Can't open a page without a name");
            return;
        }
        string name = window.WindowName;
        if (!CheckWindowNameIsLegal(name))
        {
            LogUtil.LogError($"'{name}' is not a page: names of pages start with {WINDOW_PREFIX}");
            return;
        }
        FinishClosing();
        if (ExistWindow(name) && CurrentWindow is not { TargetUIBase.IsBlockOpenWindow: true })
        {
            LogUtil.LogWarning($"{name} is already open: closing the pages above it");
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

    /// <summary>Cancels the oldest queued request for a page.</summary>
    public void RemoveWillOpenWindow(string windowName)
    {
        int index = _willOpenWindows.FindIndex(window => window.WindowName == windowName);
        if (index >= 0) _willOpenWindows.RemoveAt(index);
    }

    /// <summary>Whether a request for a page is queued.</summary>
    public bool IsWaiting(string windowName) => _willOpenWindows.Exists(window => window.WindowName == windowName);

    /// <summary>Whether a request has led to an open page or is still queued.</summary>
    protected bool IsOpenOrWaiting(UIWindow window) => _uiWindows.Contains(window) || _willOpenWindows.Contains(window);

    /// <summary>Whether a queued page may open in the current scene. It opens as soon as nothing blocks it.</summary>
    public bool IsPageDue => _willOpenWindows.Exists(Fits);

    /// <summary>Whether a message or another overlay needs the player's attention first. Until it closes, no page opens,
    /// and clicks and keys aren't meant for the pages below.</summary>
    public bool IsBlockedByOverlay
    {
        get
        {
            foreach (ISingletonWindow overlay in GameManager.instance.Initializer.PermanentWindows)
                if (overlay.IsBlockOpenWindow && overlay.IsShow()) return true;
            return false;
        }
    }

    public void ClearWillOpenWindows() => _willOpenWindows.Clear();

    /// <summary>Blocks all input to pages and overlays until the result is disposed or the owner is destroyed. The block has no effect while a message
    /// or another page is in front of the owner's page. If there are several blocks, input stays off until the last one ends.</summary>
    public IDisposable Block(Component owner)
    {
        blocks.Add(owner);
        UpdateInput();
        return owner.OnDestroyed(() =>
        {
            blocks.Remove(owner);
            UpdateInput();
        });
    }

    public bool IsInteractEnable() => blocks.Count == 0 || !blocks.Exists(IsBlocking);

    public bool IsLoadingWindow() => _currentLoadingWindow is not null;

    /// <summary>Notifies all pages that a scene has been loaded. An award may already have opened above the page of the scene.</summary>
    public void OnSceneLoadComplete()
    {
        foreach (UIWindow window in _uiWindows.ToArray()) Notify(window, static page => page.LoadSceneComplete());
    }

    /// <summary>Clears the queue, since its pages were meant for the player who logs out.</summary>
    public virtual void Logout() => ClearWillOpenWindows();

    protected virtual void Init() { }

    protected virtual void OnRlease() { }

    /// <summary>Whether the player has access to a page.</summary>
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
        Node.World.Ui.Accepts = static node => node.GetAbove<UIBase>()?.AcceptsPressOn(node) ?? true;
        Node.World.Ui.SeenSince = static node => node.GetAbove<UIBase>()?.SeenSince ?? 0;
        // The engine's widgets use a different name for the click sound.
        Node.World.Ui.PlaySound = static sound => GameManager.instance.Audio.PlayAudio(sound == "click" ? "sfx_click" : sound);
        Init();
    }

    protected override void Destroyed()
    {
        if (GameManager.instance.Exists()) GameManager.instance.HandleUpdate -= OnUpdate;
        OnRlease();
    }

    /// <summary>Any message or page that has appeared or closed in this frame may have suspended or resumed a block.</summary>
    protected override void LateUpdate() => UpdateInput();

    void UpdateInput() => Node.World.Ui.IsOn = IsInteractEnable();

    /// <summary>Messages and pages can appear at any time, even while the page below blocks input for an animation or an action.
    /// These may only continue when the player has closed what is in front, so a page never blocks that.</summary>
    bool IsBlocking(Component owner)
    {
        if (owner.Node.GetAbove<UIBase>() is not { } page) return true;
        UIWindow? front = _uiWindows.FindLast(open => open.TargetUIBase == page || open.TargetUIBase is { IsClosing: false });
        return front?.TargetUIBase == page && !IsBlockedByOverlay;
    }

    static bool CheckWindowNameIsLegal(string windowName) => windowName.StartsWith(WINDOW_PREFIX, StringComparison.Ordinal);

    /// <summary>The scenes in which a page may open. They are needed before the page is loaded, so they are read from a temporary instance.</summary>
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

    /// <summary>Opens the first queued page that may open in this scene, at most one per frame. All of them wait for the new scene's own page,
    /// which would cover them.</summary>
    void DoOpenWindowCheck()
    {
        if (!IsPageDue || Scene.LoadingState == ESceneLoadingState.LoadSceneWindow || !CanOpenWindow()) return;
        FinishClosing();
        int index = _willOpenWindows.FindIndex(Fits);
        if (index < 0 || !CanOpenWindow()) return;
        UIWindow window = _willOpenWindows[index];
        _willOpenWindows.RemoveAt(index);
        if (!IsOpenBy(window)) LoadWindow(window);
    }

    /// <summary>Whether an identical request has already opened the page. If so, closes the pages above it and adds the callbacks of this request.</summary>
    bool IsOpenBy(UIWindow window)
    {
        if (GetWindow(window.WindowName) is not { } open || !open.IsLike(window)) return false;
        open.OnWindowClosed += window.OnWindowClosed;
        ReturnBack(window.WindowName, window.OnWindowLoadComplete);
        return true;
    }

    bool CanOpenWindow()
    {
        if (_currentLoadingWindow is not null) return false;
        if (Scene.IsLoadingScene && Scene.LoadingState < ESceneLoadingState.LoadSceneWindow) return false;
        // The new scene's own page never waits: pages that could block it are hidden below the loading screen.
        if (Scene.LoadingState == ESceneLoadingState.LoadSceneWindow) return true;
        return CurrentWindow is not { TargetUIBase.IsBlockOpenWindow: true } && !IsBlockedByOverlay;
    }
}
