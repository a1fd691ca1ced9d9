namespace Hedgerow;

/// <summary>A story of the puppet theatre between two scenes. The player can leave it at any time.
/// It lies above the loading screen, which stays closed behind it, so that nothing of the new scene is missed.</summary>
public sealed class InterstitialFilm : SingletonWindow<InterstitialFilm>
{
    const float FadeTime = 0.2f;

    [Node("Show")] PuppetTheatre show = null!;
    [Node("Show/Theatre/Opening")] Node scenery = null!;
    [Node("SafePanel/Btn_Close")] MyButton Btn_Close = null!;

    bool isLeaving;

    public override EWindowType WindowType => EWindowType.Internet;
    public override bool IsCallSystemBack => true;
    public override bool IsCloseWhenChangeScene => false;
    public override bool IsBlockOpenWindow => true;

    public override bool IsShow() => base.IsShow() && !isLeaving;

    protected override void Created()
    {
        base.Created();
        List<ISingletonWindow> overlays = GameManager.instance.Initializer.PermanentWindows;
        overlays.Insert(0, this);
        this.OnDestroyed(() => overlays.Remove(this));
        Btn_Close.Clicked += Close;
    }

    protected override void OnShow()
    {
        GameManager.instance.Scene.KeepCovered(this);
        Node.Alpha = 0;
        Node.FadeTo(1, FadeTime);
        // Otherwise it would shine through the curtain while the theatre fades in.
        scenery.Alpha = 0;
        Delay(FadeTime, () => scenery.Alpha = 1);
        show.Play(MemoryHelper.GetInterstitialAdsPlayTimes());
        Delay(PuppetTheatre.Length, show.End);
        Delay(PuppetTheatre.Length + PuppetTheatre.CheerTime, Close);
    }

    protected override void Disappear()
    {
        isLeaving = true;
        GameManager.instance.Audio.StopAudio(PuppetTheatre.Music);
        Node.FadeTo(0, FadeTime).OnDone(Node.Destroy);
    }
}
