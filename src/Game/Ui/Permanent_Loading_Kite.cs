/*
 * Each entry hides the kite and starts a short delay, kept in `showing`, after which the kite is
 * activated and plays "in"; closing kills that delay.
 */
namespace Hedgerow;

/// <summary>Covers the way home with a kite that sweeps across the sky.</summary>
public sealed class Permanent_Loading_Kite : LoadingWindow<Permanent_Loading_Kite>
{
    const float ShowDelay = 0.1f;

    [Node("SafePanle/Tran_spine_Kite")] Node Tran_spine_Kite = null!;

    Tween? showing;

    protected override string CompleteNote => "OnLoadingComplete——Kite";

    protected override void Created()
    {
        base.Created();
        Tran_spine_Kite.IsActive = false;
    }

    protected override void PlayIn(float showTime) => ShowKite();

    protected override void OnClose()
    {
        base.OnClose();
        // Closing within the first 0.1 s must also cancel the kite's pending start.
        showing?.Kill();
    }

    void ShowKite()
    {
        // OnClose leaves the kite active, so a repeated entry would show it before the delay ends.
        Tran_spine_Kite.IsActive = false;
        showing?.Kill();
        showing = Delay(ShowDelay, () =>
        {
            Tran_spine_Kite.IsActive = true;
            Util.PlaySpine(Tran_spine_Kite, "in");
        });
    }
}
