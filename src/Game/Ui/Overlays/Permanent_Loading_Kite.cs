namespace Hedgerow;

/// <summary>Covers the way home with a kite that sweeps across the sky.</summary>
public sealed class Permanent_Loading_Kite : LoadingWindow<Permanent_Loading_Kite>
{
    /// <summary>It comes in and goes on without a halt.</summary>
    internal const float SweepTime = 0.45f;

    const float ShowDelay = 0.1f;

    [Node("SafePanle/Tran_spine_Kite")] Node Tran_spine_Kite = null!;
    [Node("")] MotionPlayer sky = null!;

    Tween? showing;

    protected override void Created()
    {
        base.Created();
        Tran_spine_Kite.IsActive = false;
    }

    protected override void PlayIn(float showTime)
    {
        sky.Play("in");
        ShowKite();
    }

    protected override void PlayOut(Action gone) => sky.Play("out", gone);

    protected override void OnClose()
    {
        base.OnClose();
        showing?.Kill();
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
