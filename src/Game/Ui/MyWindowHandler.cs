namespace Hedgerow;

/// <summary>The window handler of this game. Keeps locked pages closed, shows the loading spinner for slow ones,
/// opens queued pages automatically, and sends messages when pages open and close.</summary>
public sealed class MyWindowHandler : WindowHandler
{
    /// <summary>Pages waiting to open automatically, one after another.</summary>
    readonly List<UIWindow> _autoPopupWindows = [];

    UIWindow? _currentLoadingAutoPopupWindow;

    /// <summary>Whether pages may open automatically.</summary>
    public bool EnableAutoPopupWindow { get; set; }

    public void AddAutoPopupWindow(UIWindow window)
    {
        _autoPopupWindows.Add(window);
    }

    protected override bool CanSwitchWindow(UIWindow window)
    {
        if (UserDataManager.instance.IsSystemUnlock(window.WindowName)) return true;
        UIController.instance.ShowNotUnlock(window.WindowName);
        LogUtil.Log($"{window.WindowName} stays closed: the player has not unlocked it");
        return false;
    }

    /// <summary>Opens the next automatic page if the previous one is closed, nothing is loading and no level is being played.</summary>
    protected override void DoUpdate()
    {
        SceneHandler scene = GameManager.instance.Scene;
        // The page was refused, failed to load, or is no longer requested.
        if (_currentLoadingAutoPopupWindow is { } current && !IsOpenOrWaiting(current)) EndAutoPopup();
        if (_autoPopupWindows.Count == 0 || !EnableAutoPopupWindow || IsLoadingWindow() || scene.IsLoadingScene
            || _currentLoadingAutoPopupWindow is not null || scene.CurrentSceneType == ESceneType.BattleScene) return;
        UIWindow next = _autoPopupWindows.MinBy(window => ConfigUtil.ConfigAutoPopupWindowData.GetValueOrDefault(window.WindowName)?.Order ?? 0)!;
        _autoPopupWindows.Remove(next);
        _currentLoadingAutoPopupWindow = next;
        SwitchWindow(next);
    }

    protected override void HandleOnLoadWindowStart(UIWindow window)
    {
        if (window.IsShowLoading && Permanent_CircleLoading.instance.Exists()) Permanent_CircleLoading.instance.Show();
    }

    protected override void HandleOnLoadWindowComplete(UIWindow window)
    {
        if (window.IsShowLoading && Permanent_CircleLoading.instance.Exists()) Permanent_CircleLoading.instance.Close();
        MessageDispatcher.SendMessage(null, DispatcherName.OPEN_WINDOW_COMPLETE, window.WindowName);
    }

    protected override void HandleOnWindowRelease(UIWindow window)
    {
        if (window == _currentLoadingAutoPopupWindow) EndAutoPopup();
        MessageDispatcher.SendMessage(null, DispatcherName.RELEASE_WINDOW_COMPLETE, window.WindowName);
    }

    /// <summary>Lets the next automatic page open, or reports that there are no more.</summary>
    void EndAutoPopup()
    {
        _currentLoadingAutoPopupWindow = null;
        if (_autoPopupWindows.Count == 0) MessageDispatcher.SendMessage(DispatcherName.AUTO_POPUP_WINDOW_ALL_COMPLETE);
    }
}
