using System.Collections;

namespace Hedgerow;

/// <summary>The stack of open pages: who is current, in which order they lie, and how they close.</summary>
public partial class WindowHandler
{
    /// <summary>Where a closed page waits out its last frame.</summary>
    const float OffScreen = 10000;

    /// <summary>How long a page takes to fade away below another, or to come back.</summary>
    const float AsideTime = 0.12f;

    /// <summary>The current page, or none.</summary>
    internal UIWindow? CurrentWindow => _uiWindows.Count > 0 ? _uiWindows[^1] : null;

    public UIWindow? GetCurrentWindow() => CurrentWindow;

    public UIBase? GetCurrentUIManager() => GetCurrentWindow()?.TargetUIBase;

    public UIWindow? GetWindow(string windowName) => _uiWindows.Find(window => window.WindowName == windowName);

    public bool ExistWindow(string windowName) => GetWindow(windowName) is not null;

    /// <summary>Whether a page is the current one, or will be as soon as the one above it has left.
    /// What waits for the other to close may open a page itself.</summary>
    public bool IsNext(UIBase page) => page.IsFocusWindow
        || (_uiWindows is [.., var below, { TargetUIBase: { IsLeaving: true, LeadsOn: false }, HidedWindowList.Count: 0, OnWindowClosed: null }]
            && below.TargetUIBase == page);

    /// <summary>Whether a page is to be seen around those that lie on it.</summary>
    public bool IsInSight(UIBase page)
    {
        for (int i = _uiWindows.Count - 1; i >= 0 && _uiWindows[i].TargetUIBase != page; i--)
            if (_uiWindows[i].WindowType == EWindowType.FullScreen) return false;
        return true;
    }

    /// <summary>The topmost open page of a class.</summary>
    public T? GetUIBase<T>() where T : UIBase => (T?)_uiWindows.FindLast(window => window.TargetUIBase is T)?.TargetUIBase;

    /// <summary>The order on which the next window of a layer lies.</summary>
    public int GetMaximumSortingOrder(EWindowType windowType)
    {
        UIWindow? highest = null;
        foreach (UIWindow window in _uiWindows)
            if (window.WindowType == windowType && (highest is null || window.SortingOrder > highest.SortingOrder)) highest = window;
        if (highest is null) return (int)windowType;
        highest.SortingOrder = Math.Max(highest.SortingOrder, (int)windowType);
        return highest.SortingOrder;
    }

    /// <summary>Lays a thing that is no page over the pages of a layer. Returns its order.</summary>
    public int SetMaximumSortingOrder(EWindowType windowType, Node? window)
    {
        if (!window.Exists())
        {
            LogUtil.LogWarning($"Nothing is given to lie over the pages of {windowType}");
            return 0;
        }
        int order = GetMaximumSortingOrder(windowType) + SORTING_ORDER_INTERVAL;
        Util.SetCanvasSortingOrder(window, order);
        return order;
    }

    /// <summary>Closes the topmost pages. The first one stays unless none is allowed.</summary>
    /// <param name="callLifeTimeMethod">Whether the pages that come into sight are told.</param>
    /// <param name="args">Handed to them.</param>
    /// <param name="from">The page to begin with in place of the topmost one.</param>
    public void ReturnBack(int depth = 1, Action? onFinished = null, bool callLifeTimeMethod = true,
        bool allowNoWindow = false, object?[]? args = null, UIBase? from = null)
    {
        int end = from is null ? _uiWindows.Count : _uiWindows.FindIndex(window => window.TargetUIBase == from) + 1;
        if (from is not null && end == 0)
        {
            // Others have closed it already.
            onFinished?.Invoke();
            return;
        }
        if (!CheckDepth(ref depth, end, allowNoWindow)) return;
        List<UIWindow> closing = _uiWindows.GetRange(end - depth, depth);
        closing.Reverse();
        _uiWindows.RemoveRange(end - depth, depth);
        List<UIWindow> reshown = [.. closing.SelectMany(window => window.HidedWindowList).Except(closing)];
        // What a page above has covered stays covered.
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
        onFinished?.Invoke();
    }

    /// <summary>Closes all pages above the topmost one of a name.</summary>
    public void ReturnBack(string targetWindow, Action? onFinished = null, bool callLifeTimeMethod = true, bool allowNoWindow = false, object?[]? args = null)
    {
        int index = _uiWindows.FindLastIndex(window => window.WindowName == targetWindow);
        if (index < 0) LogUtil.LogError($"{targetWindow} is not open: nothing closes above it");
        else if (index == _uiWindows.Count - 1) LogUtil.Log($"{targetWindow} is the current page: nothing closes above it");
        else ReturnBack(_uiWindows.Count - 1 - index, onFinished, callLifeTimeMethod, allowNoWindow, args);
    }

    /// <summary>Makes a depth one that the stack can bear; says no where there is none.</summary>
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

    /// <summary>Lets pages fade away below those that want the screen for themselves, and come back after the last of these.</summary>
    void FadeCovered()
    {
        const float most = World.StepTime / AsideTime;
        float alpha = 1;
        for (int i = _uiWindows.Count - 1; i >= 0 && _uiWindows[i].WindowType != EWindowType.SceneBaseWindow; i--)
        {
            UIBase page = _uiWindows[i].TargetUIBase!;
            // Some leave together with what lay on them.
            if (!page.IsLeaving) page.Node.Alpha += Math.Clamp(alpha - page.Node.Alpha, -most, most);
            alpha = MathF.Min(alpha, page.AlphaBelow);
        }
    }

    void Refocus(UIWindow top, bool callLifeTimeMethod, object?[]? args)
    {
        SetFocusWindow(top);
        if (!callLifeTimeMethod) return;
        top.TargetUIBase?.RefocusAndNotReshow(args);
        top.TargetUIBase?.Refocus(args);
    }

    /// <summary>Shows pages again, the lowest first. The topmost page gets the focus, also when it was in sight all the time.</summary>
    void Reshow(List<UIWindow> windows, bool callLifeTimeMethod, object?[]? args)
    {
        // Their age would not do: one that had to wait is older than those it lies on.
        windows.Sort((a, b) => _uiWindows.IndexOf(a).CompareTo(_uiWindows.IndexOf(b)));
        UIWindow top = _uiWindows[^1];
        foreach (UIWindow window in windows)
        {
            window.WindowObj!.IsActive = true;
            bool isTop = window == top;
            if (isTop) SetFocusWindow(window);
            if (!callLifeTimeMethod || window.TargetUIBase is not { } page) continue;
            if (isTop)
            {
                page.ReshowAndRefocus(args);
                page.Refocus(args);
            }
            else page.ReshowAndNotRefocus(args);
            page.Reshow(args);
        }
        if (!windows.Contains(top)) Refocus(top, callLifeTimeMethod, args);
    }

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
        Tell(window.OnWindowClosed, window);
        window.Release();
        HandleOnWindowRelease(window);
        Run(DelayWindowSourcesRelease(window));
    }

    /// <summary>Tells whoever asked for a page. What goes wrong there must not keep other pages, or the next scene, from coming.</summary>
    static void Tell(Action? callback, UIWindow window)
    {
        if (callback is not null) World.Guard(callback, $"What follows {window.WindowName}");
    }

    static IEnumerator DelayWindowSourcesRelease(UIWindow window)
    {
        window.WindowObj!.SetLocalPositionX(OffScreen);
        yield return null;
        window.Destroy();
    }
}
