namespace Hedgerow;

/// <summary>The loading spinner. It blocks all presses immediately, but may show its wheel only after a delay.</summary>
public sealed class Permanent_CircleLoading : SingletonWindow<Permanent_CircleLoading>
{
    [Node("Tran_Content")] Node Tran_Content = null!;

    Tween? closing, showing;

    public override EWindowType WindowType => EWindowType.Internet;
    public override bool IsBlockSystemBack => true;

    /// <summary>Shows the spinner for at most <paramref name="maxTime"/> seconds.</summary>
    public void ShowMaxTime(float maxTime)
    {
        Show();
        closing?.Kill();
        closing = Delay(maxTime, Close).GameTime();
    }

    /// <summary>Blocks presses now, but shows the wheel only if the spinner is still open after <paramref name="time"/> seconds.</summary>
    public void ShowDelay(float time = 0.5f)
    {
        Show();
        Tran_Content.IsActive = false;
        showing?.Kill();
        showing = Delay(time, () => Tran_Content.IsActive = true).GameTime();
    }

    protected override void OnShow() => Tran_Content.IsActive = true;

    protected override void OnClose()
    {
        closing?.Kill();
        showing?.Kill();
    }
}
