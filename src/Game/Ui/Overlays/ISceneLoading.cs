namespace Hedgerow;

/// <summary>An overlay that covers a change of scenes for a minimum time.</summary>
public interface ISceneLoading
{
    /// <summary>Whether the minimum time is over.</summary>
    bool CheckIsLoadingComplete();

    /// <summary>Shows the overlay for at least the given number of seconds in real time.</summary>
    void Show(float loadingTime);

    /// <summary>Closes the overlay, then calls <paramref name="onComplete"/>.</summary>
    void Close(Action? onComplete);
}
