namespace Hedgerow;

/// <summary>The introduction to the win streak, with a button that starts the next level.</summary>
public sealed class Page_ContinuousVictoryOpen : PopupPage
{
    [Node("SafePanel/Frame/LeftTime")] Countdown LeftTime = null!;
    [Node("SafePanel/Frame/Btn_Goto")] MyButton Btn_Goto = null!;

    public Page_ContinuousVictoryOpen() => IsHandleShadeClick = true;

    public override void InitData(object?[]? args)
    {
        WinStreak streak = TimedEvents.instance.WinStreak;
        streak.MarkSeen();
        streak.Show(this, LeftTime, closesAtEnd: true);
    }

    protected override void OnLoadedUIObj() => Btn_Goto.Clicked += () => ReturnBack(nameof(Page_City), UIController.instance.GoOn);
}
