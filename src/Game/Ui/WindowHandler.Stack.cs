using System.Collections;

namespace Hedgerow;

/// <summary>The stack of open pages: finds, sorts and closes them.</summary>
public partial class WindowHandler
{
    /// <summary>Horizontal position that keeps a closed page out of view during its last frame.</summary>
    const float OffScreen = 10000;

    /// <summary>Seconds that a page takes to fade out below another one, or to fade back in.</summary>
    const float AsideTime = 0.12f;

    /// <summary>The topmost open page, or null.</summary>
    internal UIWindow? CurrentWindow => _uiWindows.Count > 0 ? _uiWindows[^1] : null;

    public UIWindow? GetCurrentWindow() => CurrentWindow;

    public UIBase? GetCurrentUIManager() => GetCurrentWindow()?.TargetUIBase;

    public UIWindow? GetWindow(string windowName) => _uiWindows.Find(window => window.WindowName == windowName);

    public bool ExistWindow(string windowName) => GetWindow(windowName) is not null;

    /// <summary>Whether a page has the focus, or gets it as soon as the closing page above it is gone.
    /// False if that page has a callback, which may open another page.</summary>
    public bool HasOrGetsFocus(UIBase page) => page.IsFocusWindow
        || (_uiWindows is [.., var below, { TargetUIBase: { IsClosing: true, HasCloseCallback: false }, HidedWindowList.Count: 0, OnWindowClosed: null }]
            && below.TargetUIBase == page);

    /// <summary>Whether a page is at least partly visible: no full-screen page lies above it, except for one that is closing.</summary>
    public bool IsInSight(UIBase page)
    {
        for (int i = _uiWindows.Count - 1; i >= 0 && _uiWindows[i].TargetUIBase != page; i--)
            if (_uiWindows[i] is { WindowType: EWindowType.FullScreen, TargetUIBase: not { IsClosing: true } }) return false;
        return true;
    }

    /// <summary>The pages above the topmost page of that name, lowest first. Empty if it isn't open.</summary>
    internal IEnumerable<UIWindow> PagesAbove(string windowName) =>
        _uiWindows.FindLastIndex(window => window.WindowName == windowName) is >= 0 and int index ? _uiWindows.Skip(index + 1) : [];

    /// <summary>The page below the topmost one, or null if the given page isn't the topmost one.</summary>
    internal UIBase? PageBelow(UIBase page) => _uiWindows is [.., var below, var top] && top.TargetUIBase == page ? below.TargetUIBase : null;

    /// <summary>The topmost open page of a class.</summary>
    public T? GetUIBase<T>() where T : UIBase => (T?)_uiWindows.FindLast(window => window.TargetUIBase is T)?.TargetUIBase;

    /// <summary>The highest sorting order in use in a layer, or the lowest one of the layer if it is empty.</summary>
    public int GetMaximumSortingOrder(EWindowType windowType)
    {
        UIWindow? highest = null;
        foreach (UIWindow window in _uiWindows)
            if (window.WindowType == windowType && (highest is null || window.SortingOrder > highest.SortingOrder)) highest = window;
        if (highest is null) return (int)windowType;
        highest.SortingOrder = Math.Max(highest.SortingOrder, (int)windowType);
        return highest.SortingOrder;
    }

    /// <summary>Places a node that isn't a page above all pages of a layer. Returns its sorting order.</summary>
    public int SetMaximumSortingOrder(EWindowType windowType, Node? window)
    {
        if (!window.Exists())
        {
            LogUtil.LogWarning($"Can't place a node above the pages of {windowType}: it is missing");
            return 0;
        }
        int order = GetMaximumSortingOrder(windowType) + SORTING_ORDER_INTERVAL;
        Util.SetCanvasSortingOrder(window, order);
        return order;
    }

    /// <summary>Closes the topmost pages. Unless <paramref name="allowNoWindow"/> is set, the lowest page stays open.</summary>
    /// <param name="callLifeTimeMethod">Whether to call the lifecycle methods of the pages that reappear.</param>
    /// <param name="args">Passed to those methods.</param>
    /// <param name="from">The first page to close, if it isn't the topmost one.</param>
    public void ReturnBack(int depth = 1, Action? onFinished = null, bool callLifeTimeMethod = true,
        bool allowNoWindow = false, object?[]? args = null, UIBase? from = null)
    {
        int end = from is null ? _uiWindows.Count : _uiWindows.FindIndex(window => window.TargetUIBase == from) + 1;
        if (from is not null && end == 0)
        {
            // The page is closed already.
            onFinished?.Invoke();
            return;
        }
        if (!CheckDepth(ref depth, end, allowNoWindow)) return;
        List<UIWindow> closing = _uiWindows.GetRange(end - depth, depth);
        closing.Reverse();
        _uiWindows.RemoveRange(end - depth, depth);
        List<UIWindow> reshown = [.. closing.SelectMany(window => window.HidedWindowList).Except(closing)];
        // Pages that are also covered by another page above stay hidden.
        if (_uiWindows.Find(above => above.HidedWindowList.RemoveAll(closing.Contains) > 0) is { } cover)
        {
            cover.HidedWindowList.AddRange(reshown);
            reshown.Clear();
        }
        if (CurrentWindow is { } top)
        {
            if (reshown.Count == 0) Refocus(top, callLifeTimeMethod, args);
            else Reshow(reshown, callLifeTimeMethod, args);
        }
        foreach (UIWindow window in closing) ReleaseUIWindow(window);
        Call(onFinished, closing[0]);
    }

    /// <summary>Closes all pages above the topmost page of that name.</summary>
    public void ReturnBack(string targetWindow, Action? onFinished = null, bool callLifeTimeMethod = true, bool allowNoWindow = false, object?[]? args = null)
    {
        int index = _uiWindows.FindLastIndex(window => window.WindowName == targetWindow);
        if (index < 0) LogUtil.LogError($"{targetWindow} is not open: nothing closes above it");
        else if (index == _uiWindows.Count - 1) LogUtil.Log($"{targetWindow} is the current page: nothing closes above it");
        else ReturnBack(_uiWindows.Count - 1 - index, onFinished, callLifeTimeMethod, allowNoWindow, args);
    }

    /// <summary>Limits a depth to the number of pages that may close. Returns false if there are none.</summary>
    static bool CheckDepth(ref int depth, int count, bool allowNoWindow)
    {
        if (depth <= 0 || count == 0)
        {
            LogUtil.LogError($"{depth} pages can't close: {count} are open");
            return false;
        }
        if (depth < count) return true;
        if (!allowNoWindow)
        {
            LogUtil.LogError($"{depth} of {count} pages can't close: the first one stays");
            count--;
        }
        depth = count;
        return depth > 0;
    }

    /// <summary>Fades out hidden popups, popups below those that reduce <see cref="UIBase.AlphaBelow"/> and those below a message box.
    /// Fades them in again when the pages above close. Full-screen pages stay visible until another one has covered them.</summary>
    void FadeCovered()
    {
        const float most = World.StepTime / AsideTime;
        float alpha = 1, popupAlpha = Permanent_Tips.instance is { IsHidingPopups: true } ? 0 : 1;
        bool isUncovered = false, isCovered = false;
        for (int i = _uiWindows.Count - 1; i >= 0 && _uiWindows[i].WindowType != EWindowType.SceneBaseWindow; i--)
        {
            UIBase page = _uiWindows[i].TargetUIBase!;
            if (page.WindowType == EWindowType.FullScreen)
            {
                page.Node.InactiveAlpha = isCovered || page.IsClosing ? 0 : 1;
                isCovered |= !page.IsMoving;
                isUncovered = false;
                continue;
            }
            // Don't fade in a page that closes together with the one above it.
            float target = page.WindowType == EWindowType.Popup ? MathF.Min(alpha, popupAlpha) : alpha;
            if (!page.IsClosing) page.Node.Alpha += Math.Clamp(target - page.Node.Alpha, -most, most);
            alpha = MathF.Min(alpha, page.AlphaBelow);
            page.Node.InactiveAlpha += Math.Clamp((page.Node.IsActive || isUncovered ? 1 : 0) - page.Node.InactiveAlpha, -most, most);
            isUncovered = page.IsUncovering;
        }
    }

    void Refocus(UIWindow top, bool callLifeTimeMethod, object?[]? args)
    {
        SetFocusWindow(top);
        if (!callLifeTimeMethod) return;
        Notify(top, page => page.RefocusAndNotReshow(args));
        if (StaysOnTop(top)) Notify(top, page => page.Refocus(args));
    }

    /// <summary>Shows hidden pages again, lowest first. The topmost page gets the focus, even if it was visible all the time.</summary>
    void Reshow(List<UIWindow> windows, bool callLifeTimeMethod, object?[]? args)
    {
        // Don't sort by age: a page that was queued is older than the pages below it.
        windows.Sort((a, b) => _uiWindows.IndexOf(a).CompareTo(_uiWindows.IndexOf(b)));
        UIWindow top = _uiWindows[^1];
        foreach (UIWindow window in windows) window.WindowObj!.IsActive = true;
        SetFocusWindow(top);
        // Don't show the rest of the exit animation of a page that was hidden meanwhile.
        FinishClosing();
        if (!callLifeTimeMethod || !StaysOnTop(top)) return;
        foreach (UIWindow window in windows)
        {
            if (window == top)
            {
                Notify(window, page => page.ReshowAndRefocus(args));
                if (StaysOnTop(top)) Notify(window, page => page.Refocus(args));
            }
            else Notify(window, page => page.ReshowAndNotRefocus(args));
            if (!StaysOnTop(top)) return;
            Notify(window, page => page.Reshow(args));
        }
        if (!windows.Contains(top)) Refocus(top, callLifeTimeMethod, args);
    }

    /// <summary>Whether a page that gets the focus keeps it. It may have closed or opened another page when it was notified.
    /// Further calls would then bring back its panel and its shade.</summary>
    bool StaysOnTop(UIWindow top) => top == CurrentWindow && top.TargetUIBase is { IsClosing: false };

    void SetFocusWindow(UIWindow? focus)
    {
        foreach (UIWindow window in _uiWindows)
        {
            window.IsFocusWindow = window == focus;
            if (window.TargetUIBase is not null) window.TargetUIBase.IsFocusWindow = window.IsFocusWindow;
        }
        if (focus is not null) HandleOnWindowFocus(focus);
    }

    void ReleaseUIWindow(UIWindow window)
    {
        LogUtil.Log($"{window.WindowName} closes");
        ResourceManager.instance.ReleaseAssetWithGroupName(window.WindowName);
        UIBase page = window.TargetUIBase!;
        World.Guard(page.Release, window.WindowName);
        page.Remove();
        Call(window.OnWindowClosed, window);
        window.Release();
        HandleOnWindowRelease(window);
        Run(DelayWindowSourcesRelease(window));
    }

    /// <summary>Calls back the code that opened a page. An exception there must not keep other pages or the next scene from loading.</summary>
    static void Call(Action? callback, UIWindow window)
    {
        if (callback is not null) World.Guard(callback, $"The callback of {window.WindowName}");
    }

    /// <summary>Calls a lifecycle method of a page. An exception there must not keep the other pages from opening and closing.</summary>
    static void Notify(UIWindow window, Action<UIBase> call)
    {
        if (window.TargetUIBase is { } page) World.Guard(() => call(page), window.WindowName);
    }

    static IEnumerator DelayWindowSourcesRelease(UIWindow window)
    {
        window.WindowObj!.SetLocalPositionX(OffScreen);
        yield return null;
        window.Destroy();
    }
}
