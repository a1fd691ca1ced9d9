namespace Hedgerow;

/// <summary>A screen that covers the change to another scene for a shortest time.
/// The new scene works as soon as this closes, and comes into sight while its picture leaves.</summary>
public abstract class LoadingWindow<T> : SingletonWindow<T>, ISceneLoading where T : LoadingWindow<T>
{
    /// <summary>What flies before the sky comes this long after it.</summary>
    const float FigureDelay = 0.1f;

    bool _isLoadingComplete, isLeaving;
    Tween? timer, showing;

    [Node("Tran_Sky/Catcher")] HitArea catcher = null!;

    public override EWindowType WindowType => EWindowType.Loading;
    public override bool IsBlockSystemBack => true;

    public override bool IsShow() => base.IsShow() && !isLeaving;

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

    /// <summary>Shows what flies before the sky, unless the way has ended by then.</summary>
    protected void ShowBeforeSky(Action show)
    {
        showing?.Kill();
        showing = Delay(FigureDelay, show);
    }

    /// <summary>Lets the picture leave, and tells when it has gone.</summary>
    protected virtual void PlayOut(Action gone) => gone();

    protected override void OnShow()
    {
        isLeaving = false;
        catcher.IsEnabled = true;
    }

    protected override void OnClose()
    {
        Node.World.Renderer.Surround.StayDark(false);
        _isLoadingComplete = false;
        timer?.Kill();
        showing?.Kill();
    }

    protected override void Disappear()
    {
        isLeaving = true;
        catcher.IsEnabled = false;
        PlayOut(() =>
        {
            if (isLeaving) base.Disappear();
        });
    }
}
