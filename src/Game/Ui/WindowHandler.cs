namespace Hedgerow;

/// <summary>Opens, stacks and closes the pages.</summary>
public class WindowHandler : Component
{
    /// <summary>Opens a page by its name. There are none yet, so it says so and never reports one as open.</summary>
    public void ShowWindow(string windowName, object?[]? args = null, Action? onFinished = null, Action? onClosed = null) =>
        LogUtil.LogError($"There is no page {windowName} yet");

    /// <summary>Closes the topmost pages.</summary>
    public void ReturnBack(int depth = 1, Action? onFinished = null, bool callLifeTimeMethod = true, bool allowNoWindow = false, object?[]? args = null) { }

    public void OnSceneLoadComplete() { }

    public virtual void Logout() { }
}
