using System.Collections;

namespace Hedgerow;

/// <summary>The stack of open pages: who is current, in which order they lie, and how they close.</summary>
public partial class WindowHandler
{
    /// <summary>Where a closed page waits out its last frame.</summary>
    const float OffScreen = 10000;

    /// <summary>The current page, or none; unlike <see cref="GetCurrentWindow"/> it says nothing when there is none.</summary>
    internal UIWindow? CurrentWindow => _uiWindows.Count > 0 ? _uiWindows[^1] : null;

    public UIWindow? GetCurrentWindow()
    {
        if (_uiWindows.Count == 0) LogUtil.LogWarning("窗口列表里没有窗口!!!");
        return CurrentWindow;
    }

    public UIBase? GetCurrentUIManager() => GetCurrentWindow()?.TargetUIBase;

    public UIWindow? GetWindow(string windowName) => _uiWindows.Find(window => window.WindowName == windowName);

    public bool ExistWindow(string windowName) => GetWindow(windowName) is not null;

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
            LogUtil.LogWarning("SetMaximumSortingOrder 失败，window 不能为 null！！！");
            return 0;
        }
        int order = GetMaximumSortingOrder(windowType) + SORTING_ORDER_INTERVAL;
        Util.SetCanvasSortingOrder(window, order);
        return order;
    }

    /// <summary>Closes the topmost pages. The last one stays unless none is allowed.</summary>
    /// <param name="callLifeTimeMethod">Whether the pages that come into sight are told.</param>
    /// <param name="args">Handed to them.</param>
    public void ReturnBack(int depth = 1, Action? onFinished = null, bool callLifeTimeMethod = true, bool allowNoWindow = false, object?[]? args = null)
    {
        LogUtil.LogFormat("ReturnBack,depth = {0},callLifeTimeMethod = {1},allowNoWindow = {2}", depth, callLifeTimeMethod, allowNoWindow);
        if (!CheckDepth(ref depth, allowNoWindow)) return;
        LogUtil.LogFormat("ReturnBack Start,depth = {0}", depth);
        var reshown = new List<UIWindow>();
        var closing = new List<UIWindow>();
        for (int i = 0; i < depth; i++)
        {
            UIWindow window = _uiWindows[^1];
            _uiWindows.RemoveAt(_uiWindows.Count - 1);
            reshown.Remove(window);
            reshown.AddRange(window.HidedWindowList);
            closing.Add(window);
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
        LogUtil.LogFormat("ReturnBack,targetWindow = {0},callLifeTimeMethod = {1}", targetWindow, callLifeTimeMethod);
        int index = _uiWindows.FindLastIndex(window => window.WindowName == targetWindow);
        if (index < 0) LogUtil.LogError($"ReturnBack错误!!!没有打开的界面{targetWindow}");
        else if (index == _uiWindows.Count - 1) LogUtil.LogWarning($"无效返回，返回界面和当前界面一致,targetWindow = {targetWindow}");
        else ReturnBack(_uiWindows.Count - 1 - index, onFinished, callLifeTimeMethod, allowNoWindow, args);
    }

    /// <summary>Makes a depth one that the stack can bear; says no where there is none.</summary>
    bool CheckDepth(ref int depth, bool allowNoWindow)
    {
        int count = _uiWindows.Count;
        if (depth <= 0) LogUtil.LogError($"返回深度错误,depth = {depth}，depth应为大于0的整数！");
        else if (count == 0) LogUtil.LogError($"返回深度提醒,depth = {depth},_uiWindows里已经没有窗口!!!");
        if (depth <= 0 || count == 0) return false;
        if (depth < count) return true;
        if (allowNoWindow)
        {
            LogUtil.LogWarning($"depth = {depth},销毁所有界面!!!");
            depth = count;
            return true;
        }
        LogUtil.LogError($"ReturnBack错误!!!depth不合法,如果返回{depth}层，将没有界面!!!");
        if (count < 2)
        {
            LogUtil.LogError("ReturnBack错误!!!depth不合法,只有一层，无法返回!");
            return false;
        }
        LogUtil.LogError("ReturnBack错误!!!depth不合法,容错处理,返回到第一层!");
        depth = count - 1;
        return true;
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
        LogUtil.LogFormat("ReleaseUIWindow,window :{0}", window);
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
