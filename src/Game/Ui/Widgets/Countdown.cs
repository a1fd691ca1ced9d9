namespace Hedgerow;

/// <summary>The time that something has left, with an alarm clock that ticks beside it: <c>countdown.Show("MEDAL_END_COUNTDOWN")</c>.</summary>
public sealed class Countdown : Component
{
    Sol_Clock_Yellow? clock;
    bool hasEnded;

    [Node("Tran_Clock")] Node Tran_Clock = null!;
    [Node("Txt_LeftTime")] Label Txt_LeftTime = null!;

    /// <summary>Minutes and seconds only, for what never lasts long.</summary>
    public bool IsShort { get; set; }

    /// <summary>Size of the clock beside the usual one.</summary>
    public float ClockSize { get; set; } = 1;

    /// <summary>Follows a countdown by its name until it is over, which it says then.</summary>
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

    /// <summary>Says that it is over, however long that countdown still runs.</summary>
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
