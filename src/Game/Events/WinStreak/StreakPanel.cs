namespace Hedgerow;

/// <summary>The current win streak, and the props that each win adds to the next level. Shown before and after a level.</summary>
public sealed class StreakPanel : Component
{
    /// <summary>Delay before a win is shown, and duration of the bar's animation, in seconds.</summary>
    const float WinTime = 1, RunTime = 1;

    readonly StreakMarker[] markers = new StreakMarker[WinStreak.MaxWins];

    [Node("Img_Progress")] ProgressBar Img_Progress = null!;
    [Node("Txt_Progress")] Label Txt_Progress = null!;
    [Node("Tran_ContinueVictoryTips")] Node Tran_ContinueVictoryTips = null!;

    static WinStreak Streak => TimedEvents.instance.WinStreak;

    /// <summary>Shows the streak and animates its latest change, if there is one. The panel is hidden while the event isn't running.</summary>
    public void Show(int before, int now)
    {
        Node.IsActive = Streak.IsOn;
        if (!Streak.IsOn) return;
        for (int i = 0; i < WinStreak.MaxWins; i++)
        {
            markers[i] ??= Tran_ContinueVictoryTips.Find($"Tran_ContinueVictory{i + 1}")!.Get<StreakMarker>()!;
            markers[i].Fill(Streak.PropsOf(i + 1), isLit: i + 1 == before);
        }
        ShowWins(before);
        Img_Progress.Value = (float)before / WinStreak.MaxWins;
        if (now > before) Delay(WinTime, () => RunTo(before, now));
        else if (now < before) RunTo(before, now);
    }

    void RunTo(int before, int now)
    {
        const string sound = "sfx_streak_up_level";
        if (now > before) GameManager.instance.Audio.PlayAudio(sound);
        Img_Progress.GlideTo((float)now / WinStreak.MaxWins, RunTime).OnDone(() =>
        {
            if (now < before) GameManager.instance.Audio.PlayAudio(sound);
            ShowWins(now);
            if (before > 0) markers[before - 1].Light(false);
            if (now > 0) markers[now - 1].Light(true);
        });
    }

    void ShowWins(int wins) => Txt_Progress.Text = $"{wins}/{WinStreak.MaxWins}";
}

/// <summary>A flower with the props for a given number of wins. It opens in yellow while the player has them.</summary>
public sealed class StreakMarker : Component
{
    const float ChangeTime = 0.5f;

    [Node("Lit")] Node lit = null!;
    [Node("Helpers")] Node icons = null!;
    [Node("Burst")] Particles burst = null!;

    public void Fill(IReadOnlyList<string> props, bool isLit)
    {
        lit.Alpha = isLit ? 1 : 0;
        ShowColour(lit.Alpha);
        for (int i = 0; i < icons.Children.Count; i++)
        {
            Node icon = icons.Children[i];
            icon.IsActive = i < props.Count;
            if (icon.IsActive) SpriteLoader.instance.LoadSprite(icon, ConfigUtil.ConfigItemData.GetValueOrDefault(props[i])?.Icon ?? "");
        }
    }

    public void Light(bool isOn)
    {
        lit.FadeTo(isOn ? 1 : 0, ChangeTime);
        Tween.Value(Node, isOn ? 0 : 1, isOn ? 1 : 0, ChangeTime, ShowColour);
        if (isOn) burst.Play();
    }

    /// <summary>Greys out props that the player doesn't have.</summary>
    void ShowColour(float share)
    {
        foreach (Image icon in icons.GetAll<Image>()) icon.Paint.Grey = 1 - share;
    }
}
