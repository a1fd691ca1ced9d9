namespace Hedgerow;

/// <summary>This game's pages: some must be unlocked first, slow ones show the loading spinner, and everybody hears of their coming and going.</summary>
public sealed class MyWindowHandler : WindowHandler
{
    /// <summary>Pages that shall open by themselves, one after the other.</summary>
    readonly List<UIWindow> _autoPopupWindows = [];

    UIWindow? _currentLoadingAutoPopupWindow;

    /// <summary>Whether pages open by themselves at all.</summary>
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

    /// <summary>Opens the next page of the list when nothing else is going on.</summary>
    protected override void DoUpdate()
    {
        SceneHandler scene = GameManager.instance.Scene;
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
        if (window == _currentLoadingAutoPopupWindow)
        {
            _currentLoadingAutoPopupWindow = null;
            if (_autoPopupWindows.Count == 0) MessageDispatcher.SendMessage(DispatcherName.AUTO_POPUP_WINDOW_ALL_COMPLETE);
        }
        MessageDispatcher.SendMessage(null, DispatcherName.RELEASE_WINDOW_COMPLETE, window.WindowName);
    }
}
