using System.Numerics;

namespace Hedgerow;

/// <summary>Loads pages: creates the template and its class, hides or closes the pages below, and initialises the new page.</summary>
public partial class WindowHandler
{
    /// <summary>Blocks input while a page is being created.</summary>
    IDisposable? loadingBlock;

    /// <summary>Closes all pages that are playing their exit animation. Otherwise, the next page would hide them, and they would be shown again later.
    /// Check afterwards whether that page can open: callbacks of the closed ones may have opened another page or a message.</summary>
    void FinishClosing()
    {
        // From top to bottom, because a page that reappears may close, too.
        for (int i = _uiWindows.Count - 1; i >= 0; i--)
            if (i < _uiWindows.Count) _uiWindows[i].TargetUIBase!.FinishClosing();
    }

    /// <summary>Loads a page synchronously. While it is initialised, it may open another page.</summary>
    void LoadWindow(UIWindow window)
    {
        LogUtil.Log($"{window.WindowName} opens");
        _currentLoadingWindow = window;
        loadingBlock = Block(this);
        HandleOnLoadWindowStart(window);
        SetFocusWindow(null);
        bool isCreated = false;
        // Whatever fails here, input must work again afterwards.
        World.Guard(() => isCreated = CreatePage(window), window.WindowName);
        OnLoadWindowComplete(window, isCreated);
    }

    /// <summary>Adds a page to the stack. Returns false if its template or its class is missing.</summary>
    bool CreatePage(UIWindow window)
    {
        window.WindowObj = CreateWindowObj(window.WindowName);
        if (window.WindowObj is not { } node || LoadUIBase(window.WindowName) is not { } type) return false;
        window.TargetUIBase = (UIBase)(node.Get(type) ?? node.Add((Component)Activator.CreateInstance(type)!));
        SetWindowDataWithUIBase(window, window.TargetUIBase);
        foreach (string asset in window.CacheAssets ?? []) ResourceManager.instance.Prepare(asset);
        HandleFormerWindow(window);
        _uiWindows.Add(window);
        return true;
    }

    Node? CreateWindowObj(string windowName)
    {
        // Load it without a parent, so that the template belongs only to the page's own asset group.
        if (ResourceManager.instance.LoadGameObject(windowName, groupName: windowName) is not { } node) return null;
        node.IsActive = false;
        // Another page can appear at any time, for example after a purchase. What it interrupts must continue afterwards.
        node.PausesWhenInactive = true;
        node.Name = windowName;
        node.SetParent(GameManager.instance.RootCanvas!.Node, keepPlace: false);
        node.Scale = Vector2.One;
        node.AddBox().Stretch();
        return node;
    }

    static Type? LoadUIBase(string windowName)
    {
        if (!CheckWindowNameIsLegal(windowName)) return null;
        Type? type = Elements.FindType(windowName);
        if (type is null) LogUtil.LogError($"There is no class for the page {windowName}");
        else if (!type.IsSubclassOf(typeof(UIBase))) LogUtil.LogError($"The class {windowName} is not a page: derive it from {nameof(MyUIBase)}");
        else return type;
        return null;
    }

    static void SetWindowDataWithUIBase(UIWindow window, UIBase page)
    {
        window.WindowType = page.WindowType;
        if (window.IsUseCustomWindowArgs) UIWindow.CopyData(window, page);
        else UIWindow.CopyData(page, window);
    }

    void OnLoadWindowComplete(UIWindow window, bool success)
    {
        _currentLoadingWindow = null;
        loadingBlock?.Dispose();
        if (success)
        {
            window.LoadState = EWindowLoadState.Loaded;
            DoInitWindowData(window);
        }
        else
        {
            window.Destroy();
            // Otherwise the visible page would no longer react to input.
            SetFocusWindow(CurrentWindow);
        }
        HandleOnLoadWindowComplete(window);
    }

    void DoInitWindowData(UIWindow window)
    {
        UIBase page = window.TargetUIBase!;
        window.SortingOrder = page.SortingOrder = GetMaximumSortingOrder(window.WindowType) + SORTING_ORDER_INTERVAL;
        Util.SetCanvasSortingOrder(window.WindowObj, window.SortingOrder);
        SetFocusWindow(window);
        window.WindowObj!.IsActive = true;
        if (!World.Guard(page.LoadUIObj, window.WindowName) && _uiWindows.Count > 1)
        {
            // Close the page, since its buttons may not work.
            ReturnBack(from: page);
            return;
        }
        // The page may have closed itself already.
        if (window.TargetUIBase is null) return;
        World.Guard(() => page.InitData(window.Args), window.WindowName);
        Call(window.OnWindowLoadComplete, window);
    }

    /// <summary>Closes or hides the pages below a new one, as its flags require.</summary>
    void HandleFormerWindow(UIWindow window)
    {
        if (_uiWindows.Count == 0) return;
        if (window.IsDestroyAllFormerWindow)
        {
            ReturnBack(_uiWindows.Count, callLifeTimeMethod: false, allowNoWindow: true);
            return;
        }
        if (window.IsDestroyLastOneFormerWindow) ReturnBack(1, callLifeTimeMethod: false);
        if (window.IsHideAllFormerWindow)
        {
            HideWindow(window, _uiWindows);
            return;
        }
        // A full-screen page hides all pages but the home page, which stays active behind it. The hit area keeps clicks from reaching it.
        if (window.WindowType == EWindowType.FullScreen && _uiWindows.Exists(static former => former.WindowType == EWindowType.SceneBaseWindow))
            window.WindowObj!.GetOrAdd<HitArea>();
        List<UIWindow> covered = _uiWindows.FindAll(former => window.WindowType == EWindowType.FullScreen
            ? former.WindowType != EWindowType.SceneBaseWindow
            : window.IsHideSameWindowTypeWindow && former.WindowType == window.WindowType);
        HideWindow(window, covered);
        if (CurrentWindow is not { } top) return;
        if (!window.IsHideLastOneFormerWindow)
        {
            Notify(top, static page => page.LoseFocusAndNotHide());
            Notify(top, static page => page.LoseFocus());
        }
        else if (!covered.Contains(top)) HideWindow(window, [top]);
    }

    void HideWindow(UIWindow window, List<UIWindow> covered)
    {
        for (int i = 0; i < covered.Count; i++)
        {
            UIWindow former = covered[i];
            if (!former.WindowObj!.IsActiveInTree || window.HidedWindowList.Contains(former)) continue;
            if (i == covered.Count - 1)
            {
                Notify(former, static page => page.HideAndLoseFocus());
                Notify(former, static page => page.LoseFocus());
            }
            else Notify(former, static page => page.Hide());
            if (!_uiWindows.Contains(former)) continue;
            former.WindowObj.IsActive = false;
            window.HidedWindowList.Add(former);
        }
    }
}
