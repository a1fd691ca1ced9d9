namespace Hedgerow;

/// <summary>An overlay that covers the change from one scene to another for a shortest time.</summary>
public interface ISceneLoading
{
    /// <summary>Whether that time is over.</summary>
    bool CheckIsLoadingComplete();

    /// <summary>Shows it for at least some seconds of real time.</summary>
    void Show(float loadingTime);

    /// <summary>Takes it away and then goes on.</summary>
    void Close(Action? onComplete);
}
