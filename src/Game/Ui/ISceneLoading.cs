namespace Hedgerow;

/// <summary>An overlay that covers the change from one scene to another for a shortest time.</summary>
public interface ISceneLoading
{
    /// <summary>Heard once, when that time is over.</summary>
    event Action? HandleLoadingComplete;

    /// <summary>Whether that time is over and the overlay still shown.</summary>
    bool CheckIsLoadingComplete();

    void Show();

    /// <summary>Shows it for at least some seconds.</summary>
    void Show(float loadingTime);

    void Close();
    void Close(Action? onComplete);
}
