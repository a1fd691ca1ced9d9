namespace Hedgerow;

/// <summary>A countdown with a ticking alarm clock beside it: <c>countdown.Show("MEDAL_END_COUNTDOWN")</c>.</summary>
public sealed class Countdown : Component
{
    Sol_Clock_Yellow? clock;
    bool hasEnded;

    [Node("Tran_Clock")] Node Tran_Clock = null!;
    [Node("Txt_LeftTime")] Label Txt_LeftTime = null!;

    /// <summary>Whether to show only minutes and seconds, for countdowns that never last long.</summary>
    public bool IsShort { get; set; }

    /// <summary>Scale of the clock, relative to its normal size.</summary>
    public float ClockSize { get; set; } = 1;

    /// <summary>Shows a countdown, given by its name, and a "finished" text when it is over.</summary>
    public void Show(string timer, Action? whenOver = null)
    {
        if (clock is null && Sol_Clock_Yellow.Initialization(Tran_Clock) is { } made)
        {
            clock = made;
            clock.Node.Scale *= ClockSize;
        }
        hasEnded = false;
        bool isRunning = this.Follow(timer, left =>
        {
            if (hasEnded) return;
            clock?.SetState(left);
            Txt_LeftTime.Text = IsShort ? CountdownText.Minutes(left) : CountdownText.Of(left);
        }, () =>
        {
            Finish();
            whenOver?.Invoke();
        });
        if (!isRunning) Finish();
    }

    /// <summary>Shows the "finished" text, even if the countdown is still running.</summary>
    public void End()
    {
        hasEnded = true;
        Finish();
    }

    void Finish()
    {
        Txt_LeftTime.SetStr("key_finished");
        clock?.ResetState();
    }
}
