namespace Hedgerow;

/// <summary>The loading screen on the way to the home page: a kite sweeps across the sky.</summary>
public sealed class Permanent_Loading_Kite : LoadingWindow<Permanent_Loading_Kite>
{
    /// <summary>The minimum loading time in seconds, chosen so that the kite leaves without stopping.</summary>
    internal const float SweepTime = 0.45f;

    [Node("SafePanle/Tran_spine_Kite")] Node Tran_spine_Kite = null!;
    [Node("")] MotionPlayer sky = null!;

    protected override void OnShow()
    {
        base.OnShow();
        sky.Reset();
        Tran_spine_Kite.IsActive = false;
    }

    protected override void PlayIn(float showTime)
    {
        sky.Play("in");
        ShowFigures(() =>
        {
            Tran_spine_Kite.IsActive = true;
            Util.PlaySpine(Tran_spine_Kite, "in");
        });
    }

    protected override void PlayOut(Action gone) => sky.Play("out", gone);
}
