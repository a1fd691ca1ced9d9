/*
 * Shows the streak on the home page and catches up with changes made during levels. OnLoad first
 * displays the old count if the tips flag is set, then queues a gain or a loss, whose handler
 * clears the flag and plays the animation. Opening a page is decided separately, by the window
 * flag or a missing introduction.
 */
namespace Hedgerow;

/// <summary>The home page button of the win streak. Its flame shows the number of wins and animates each change once.</summary>
public sealed class StreakEntrance : HomeEntrance<Page_ContinuousVictoryActivity>
{
    /// <summary>Time until a new win has dropped in, and how long the home page waits after a lost streak, in seconds.</summary>
    const float DropTime = 0.75f, LossTime = 1;

    [Node("Img_Icon/Flame")] Figure Flame = null!;
    [Node("Img_Icon/Txt_Wins")] Label Txt_Wins = null!;

    static WinStreak Streak => TimedEvents.instance.WinStreak;

    protected override bool IsOpen => Streak.IsOn;

    protected override TimedEvent Event => Streak;

    protected internal override void OnClick() => GameManager.instance.Window.ShowWindow(Streak.IsJoined ? Page : nameof(Page_ContinuousVictoryOpen));

    protected override void OnLoad()
    {
        bool hasChanged = MemoryHelper.GetPlayContinuousVictoryTipsFlag();
        // After a second win this shows 1, and TakeWin later changes it to 2.
        ShowWins(hasChanged ? Streak.WinsBefore : Streak.Wins);
        if (hasChanged && Streak.Wins > 0)
            ShowGain(new CollectedEventItems
            {
                Action = ECityActionId.ShowContinuousVictoryTips, Count = 1, Sprite = "icon_streak", CanDouble = false, Take = _ => TakeWin(),
            });
        else if (hasChanged) Home.AddCityAction(ECityActionId.ShowContinuousVictoryTips, ECityActionType.Normal, ShowLoss, actionTime: LossTime, owner: this);
        if (Streak.ShouldOpen) OpenInTurn(ECityActionId.ShowContinuousVictoryWindow,
            Streak.IsJoined ? Page : nameof(Page_ContinuousVictoryOpen), static () => Streak.ShouldOpen, about: Streak.Wins);
    }

    bool TakeWin()
    {
        // Cleared before the delay, so that loading the button again doesn't replay the win.
        MemoryHelper.SetPlayContinuousVictoryTipsFlag(false);
        Tween.Delay(Node, DropTime, () =>
        {
            ShowWins(Streak.Wins);
            Flame.Play("grow", () => Flame.Play("breath"));
        });
        return true;
    }

    void ShowLoss(CityActionData data)
    {
        MemoryHelper.SetPlayContinuousVictoryTipsFlag(false);
        // Wins is 0 here after a loss, so WinsBefore gives the stored last count.
        if (Streak.IsOn && Streak.WinsBefore > 0)
        {
            GameManager.instance.Audio.PlayAudio("sfx_streak_up_main");
            Txt_Wins.Node.FadeTo(0, LossTime / 2);
            Flame.Play("lose", () => Flame.Play("breath"));
        }
        // Completes the action even if there was nothing to animate.
        Home.CompleteCityAction(data);
    }

    void ShowWins(int wins)
    {
        Txt_Wins.Text = wins > 0 ? $"{wins}" : "";
        // Makes the label visible again after ShowLoss has faded it out.
        Txt_Wins.Node.Alpha = 1;
    }
}
