/*
 * Fills a progress bar in two timed steps, driven by the requested minimum time and not by real
 * loading progress.
 */
namespace Hedgerow;

/// <summary>A loading screen with a progress bar.</summary>
public sealed class Permanent_SliderLoading : LoadingWindow<Permanent_SliderLoading>
{
    /// <summary>Seconds until the bar continues from the middle.</summary>
    const float SecondHalf = 1;

    [Node("Sld_Progress")] ProgressBar Sld_Progress = null!;

    Tween? first, second;

    protected override void PlayIn(float showTime) => DoSliderAnim(showTime);

    protected override void OnClose()
    {
        base.OnClose();
        first?.Kill();
        second?.Kill();
    }

    void DoSliderAnim(float showTime)
    {
        first?.Kill();
        second?.Kill();
        // The bar starts between 0.1 and 0.2 and pauses somewhere between there and 0.9, so it
        // never runs backwards.
        float start = 0.1f + Util.Random.NextSingle() * 0.1f;
        float middle = start + Util.Random.NextSingle() * (0.9f - start);
        Sld_Progress.Value = start;
        first = Run(start, middle, showTime / 2);
        // The callback stores the new tween in the same field, so a later Kill stops whichever is
        // pending, delay or movement. With showTime 2, the first step ends after 1 second and this
        // one after 2.
        second = Delay(SecondHalf, () => second = Run(Sld_Progress.Value, 1, showTime / 2));
    }

    Tween Run(float from, float to, float seconds) => Tween.Value(Node, from, to, seconds, value => Sld_Progress.Value = value);
}
