namespace Hedgerow;

/// <summary>The loading spinner: catches all presses at once and shows its wheel, at once or after a while.</summary>
public sealed class Permanent_CircleLoading : SingletonWindow<Permanent_CircleLoading>
{
    [Node("Tran_Content")] Node Tran_Content = null!;

    Tween? closing, showing;

    public override EWindowType WindowType => EWindowType.Internet;
    public override bool IsBlockSystemBack => true;

    /// <summary>Shows it for some seconds at most.</summary>
    public void ShowMaxTime(float maxTime)
    {
        Show();
        Tran_Content.IsActive = true;
        closing?.Kill();
        closing = Delay(maxTime, Close).GameTime();
    }

    /// <summary>Shows its wheel only when it is still needed after some seconds.</summary>
    public void ShowDelay(float time)
    {
        Show();
        Tran_Content.IsActive = false;
        showing?.Kill();
        showing = Delay(time, () => Tran_Content.IsActive = true).GameTime();
    }

    protected override void OnClose()
    {
        closing?.Kill();
        showing?.Kill();
        Tran_Content.IsActive = true;
    }
}
