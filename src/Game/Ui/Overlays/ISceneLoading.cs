namespace Hedgerow;

/// <summary>An overlay that covers a change of scenes for a minimum time.</summary>
public interface ISceneLoading
{
    /// <summary>Raised once when the minimum time is over. Subscriptions end with it, and whenever the overlay closes.</summary>
    event Action? HandleLoadingComplete;

    /// <summary>Whether the minimum time is over.</summary>
    bool CheckIsLoadingComplete();

    /// <summary>Shows the overlay without an animation or a minimum time.</summary>
    void Show();

    /// <summary>Shows the overlay for at least the given number of seconds in real time.</summary>
    void Show(float loadingTime);

    void Close();

    /// <summary>Closes the overlay, then calls <paramref name="onComplete"/>.</summary>
    void Close(Action? onComplete);
}
