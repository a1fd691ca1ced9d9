namespace Hedgerow;

/// <summary>This game's pages: some must be unlocked first, slow ones show the busy sign, and everybody hears of their coming and going.</summary>
public sealed class MyWindowHandler : WindowHandler
{
    protected override void HandleOnLoadWindowStart(UIWindow window)
    {
        if (window.IsShowLoading && Permanent_CircleLoading.instance.Exists()) Permanent_CircleLoading.instance.Show();
    }

    protected override void HandleOnLoadWindowComplete(UIWindow window)
    {
        if (window.IsShowLoading && Permanent_CircleLoading.instance.Exists()) Permanent_CircleLoading.instance.Close();
        MessageDispatcher.SendMessage(null, DispatcherName.OPEN_WINDOW_COMPLETE, window.WindowName);
    }

    protected override void HandleOnWindowRelease(UIWindow window) =>
        MessageDispatcher.SendMessage(null, DispatcherName.RELEASE_WINDOW_COMPLETE, window.WindowName);
}
