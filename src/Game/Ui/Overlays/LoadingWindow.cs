namespace Hedgerow;

/// <summary>A loading screen that covers a change of scenes for a minimum time.
/// The new scene accepts input as soon as the loading screen closes, and becomes visible during its exit animation.</summary>
public abstract class LoadingWindow<T> : SingletonWindow<T>, ISceneLoading where T : LoadingWindow<T>
{
    /// <summary>Seconds after which the figures appear in front of the sky.</summary>
    const float FigureDelay = 0.1f;

    bool _isLoadingComplete, isLeaving;
    Tween? timer, showing;

    [Node("Tran_Sky/Catcher")] HitArea catcher = null!;

    public event Action? HandleLoadingComplete;

    public override EWindowType WindowType => EWindowType.Loading;
    public override bool IsBlockSystemBack => true;

    public override bool IsShow() => base.IsShow() && !isLeaving;

    public bool CheckIsLoadingComplete() => _isLoadingComplete;

    public void Show(float loadingTime)
    {
        Show();
        Node.World.Renderer.Letterbox.StayDark(true);
        _isLoadingComplete = false;
        timer?.Kill();
        timer = Delay(loadingTime, OnLoadingComplete);
        PlayIn(loadingTime);
    }

    /// <summary>Ends the minimum time and notifies the subscribers.</summary>
    public void OnLoadingComplete()
    {
        _isLoadingComplete = true;
        Action? complete = HandleLoadingComplete;
        HandleLoadingComplete = null;
        complete?.Invoke();
    }

    protected abstract void PlayIn(float showTime);

    /// <summary>Shows the figures in front of the sky after a short delay, unless the loading screen has closed by then.</summary>
    protected void ShowFigures(Action show)
    {
        showing?.Kill();
        showing = Delay(FigureDelay, show);
    }

    /// <summary>Plays the exit animation, then calls <paramref name="gone"/>.</summary>
    protected virtual void PlayOut(Action gone) => gone();

    protected override void OnShow()
    {
        isLeaving = false;
        catcher.IsEnabled = true;
    }

    protected override void OnClose()
    {
        Node.World.Renderer.Letterbox.StayDark(false);
        _isLoadingComplete = false;
        HandleLoadingComplete = null;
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
