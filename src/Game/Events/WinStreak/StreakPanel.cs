namespace Hedgerow;

/// <summary>The wins in a row, and the helpers that each of them brings into the next level. Levels show it before and after them.</summary>
public sealed class StreakPanel : Component
{
    /// <summary>A win waits until the player looks; then the bar runs.</summary>
    const float WinTime = 1, RunTime = 1;

    readonly StreakMarker[] markers = new StreakMarker[WinStreak.MostWins];

    [Node("Img_Progress")] ProgressBar Img_Progress = null!;
    [Node("Txt_Progress")] Label Txt_Progress = null!;
    [Node("Tran_ContinueVictoryTips")] Node Tran_ContinueVictoryTips = null!;

    static WinStreak Streak => TimedEvents.instance.WinStreak;

    /// <summary>Shows a streak that has just changed, or stands as it was. Without the event the panel is not there.</summary>
    public void Show(int before, int now)
    {
        Node.IsActive = Streak.IsOn;
        if (!Streak.IsOn) return;
        for (int i = 0; i < WinStreak.MostWins; i++)
        {
            markers[i] ??= Tran_ContinueVictoryTips.Find($"Tran_ContinueVictory{i + 1}")!.Get<StreakMarker>()!;
            markers[i].Fill(Streak.HelpersOf(i + 1), isLit: i + 1 == before);
        }
        ShowWins(before);
        Img_Progress.Value = (float)before / WinStreak.MostWins;
        if (now > before) Delay(WinTime, () => RunTo(before, now));
        else if (now < before) RunTo(before, now);
    }

    void RunTo(int before, int now)
    {
        if (now > before) GameManager.instance.Audio.PlayAudio("sfx_streak_up_level");
        Img_Progress.GlideTo((float)now / WinStreak.MostWins, RunTime).OnDone(() =>
        {
            ShowWins(now);
            if (before > 0) markers[before - 1].Light(false);
            if (now > 0) markers[now - 1].Light(true);
        });
    }

    void ShowWins(int wins) => Txt_Progress.Text = $"{wins}/{WinStreak.MostWins}";
}

/// <summary>A flower with the helpers of so many wins. It opens in yellow while the player has them.</summary>
public sealed class StreakMarker : Component
{
    const float ChangeTime = 0.5f;

    [Node("Lit")] Node lit = null!;
    [Node("Helpers")] Node helpers = null!;
    [Node("Burst")] Particles burst = null!;

    public void Fill(IReadOnlyList<string> props, bool isLit)
    {
        lit.Alpha = isLit ? 1 : 0;
        ShowColour(lit.Alpha);
        for (int i = 0; i < helpers.Children.Count; i++)
        {
            Node icon = helpers.Children[i];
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

    /// <summary>Helpers that the player does not have are grey.</summary>
    void ShowColour(float share)
    {
        foreach (Image icon in helpers.GetAll<Image>()) icon.Paint.Grey = 1 - share;
    }
}
