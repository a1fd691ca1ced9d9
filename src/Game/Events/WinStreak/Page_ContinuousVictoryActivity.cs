namespace Hedgerow;

/// <summary>The page of the win streak: a flower for one, two and three wins, each with its props. The flower of the current streak is open.</summary>
public sealed class Page_ContinuousVictoryActivity : PopupPage
{
    /// <summary>Delay in seconds before a change of the streak is shown, so that the plane has arrived.</summary>
    const float ComeTime = 0.7f;

    /// <summary>Position of the flowers while none of them is open, and time to move. More would take the first one out of the scene.</summary>
    const float RestX = -18, MoveTime = 0.5f;

    readonly StreakMarker[] markers = new StreakMarker[WinStreak.MaxWins];

    [Node("SafePanel/Frame/Tran_Spines")] Node Tran_Spines = null!;
    [Node("SafePanel/Frame/Plane")] MotionPlayer Plane = null!;
    [Node("SafePanel/Frame/Plane/Figure")] Figure planeFigure = null!;
    [Node("SafePanel/Frame/LeftTime")] Countdown LeftTime = null!;
    [Node("SafePanel/Frame/Txt_Des")] Label Txt_Des = null!;
    [Node("SafePanel/Frame/Btn_Goto")] MyButton Btn_Goto = null!;
    [Node("SafePanel/Frame/Btn_Info")] MyButton Btn_Info = null!;

    static WinStreak Streak => TimedEvents.instance.WinStreak;

    public override void InitData(object?[]? args)
    {
        int shown = MemoryHelper.GetIsPlayContinuousVictoryAniFlag() ? Streak.WinsBefore : Streak.IsJoined ? Streak.Wins : 0;
        Streak.MarkSeen();
        for (int i = 0; i < markers.Length; i++)
        {
            markers[i] = Tran_Spines.Find($"Awards{i + 1}")!.Get<StreakMarker>()!;
            markers[i].Fill(Streak.PropsOf(i + 1), isLit: i + 1 == shown);
        }
        ShowWins(shown);
        Tran_Spines.SetLocalPositionX(XOf(shown));
        Streak.Show(this, LeftTime, closesAtEnd: true);
    }

    protected override void OnLoadedUIObj()
    {
        Btn_Goto.Clicked += () => ReturnBack(nameof(Page_City), UIController.instance.GoOn);
        Btn_Info.Opens(nameof(Page_ContinuousVictoryOpen));
    }

    /// <summary>Moves the light to the flower of the new streak. Each change is shown only once.</summary>
    protected override void OnAllComeInAnimationComplete()
    {
        if (!MemoryHelper.GetIsPlayContinuousVictoryAniFlag()) return;
        MemoryHelper.SetIsPlayContinuousVictoryAniFlag(false);
        Delay(ComeTime, ShowChange);
    }

    static float XOf(int wins) => wins > 0 ? 0 : RestX;

    void ShowChange()
    {
        (int before, int now) = (Streak.WinsBefore, Streak.Wins);
        GameManager.instance.Audio.PlayAudio(now > 0 ? "sfx_streak_up_main" : "sfx_streak_up_level");
        if (before > 0) markers[before - 1].Light(false);
        if (now > 0) markers[now - 1].Light(true);
        ShowWins(now);
        Tran_Spines.MoveTo(Tran_Spines.Position with { X = XOf(now) }, MoveTime);
        Plane.Play(now > 0 ? "load" : "empty");
    }

    void ShowWins(int wins)
    {
        planeFigure.Play(wins > 0 ? $"fly_{wins}" : "empty");
        Txt_Des.SetStr($"streak_text_{wins}");
    }
}
