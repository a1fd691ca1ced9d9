namespace Hedgerow;

/// <summary>Covers the way home with a kite that sweeps across the sky.</summary>
public sealed class Permanent_Loading_Kite : LoadingWindow<Permanent_Loading_Kite>
{
    const float ShowDelay = 0.1f;

    [Node("SafePanle/Tran_spine_Kite")] Node Tran_spine_Kite = null!;
    [Node("Tran_Sky/Catcher")] HitArea catcher = null!;
    [Node("")] MotionPlayer leaving = null!;

    Tween? showing;
    bool isLeaving;

    public override bool IsShow() => base.IsShow() && !isLeaving;

    protected override void Created()
    {
        base.Created();
        Tran_spine_Kite.IsActive = false;
    }

    protected override void PlayIn(float showTime) => ShowKite();

    protected override void OnShow()
    {
        isLeaving = false;
        catcher.IsEnabled = true;
        leaving.Play("in");
    }

    protected override void OnClose()
    {
        base.OnClose();
        showing?.Kill();
    }

    /// <summary>The home page works at once; the kite and the sky uncover it.</summary>
    protected override void Disappear()
    {
        isLeaving = true;
        catcher.IsEnabled = false;
        leaving.Play("out", base.Disappear);
    }

    void ShowKite()
    {
        Tran_spine_Kite.IsActive = false;
        showing?.Kill();
        showing = Delay(ShowDelay, () =>
        {
            Tran_spine_Kite.IsActive = true;
            Util.PlaySpine(Tran_spine_Kite, "in");
        });
    }
}
