namespace Hedgerow;

/// <summary>A screen that covers the change to another scene for a shortest time.</summary>
public abstract class LoadingWindow<T> : SingletonWindow<T>, ISceneLoading where T : LoadingWindow<T>
{
    bool _isLoadingComplete;
    Tween? timer;

    public override EWindowType WindowType => EWindowType.Loading;
    public override bool IsBlockSystemBack => true;

    public bool CheckIsLoadingComplete() => _isLoadingComplete;

    public void Show(float loadingTime)
    {
        Show();
        Node.World.Renderer.Surround.StayDark(true);
        _isLoadingComplete = false;
        timer?.Kill();
        timer = Delay(loadingTime, () => _isLoadingComplete = true);
        PlayIn(loadingTime);
    }

    protected abstract void PlayIn(float showTime);

    protected override void OnClose()
    {
        Node.World.Renderer.Surround.StayDark(false);
        _isLoadingComplete = false;
        timer?.Kill();
    }
}
