namespace Hedgerow;

/// <summary>Uses the props taken into the level as soon as enough pieces can become special. Those of a win streak come first, all at once.</summary>
public sealed partial class Page_Battle
{
    /// <summary>Seconds until the win streak is shown. Its plane takes a moment to arrive.</summary>
    const float StreakTime = 0.2f;

    [Node("SafePanel/Tran_ContinousVictory")] MotionPlayer Tran_ContinousVictory = null!;
    [Node("SafePanel/Tran_ContinousVictory/Txt_Count")] Label Txt_ContinousVictory = null!;

    /// <summary>Removes the props that can be used now from a list, starting with the last one, and returns them. The others have to wait.</summary>
    internal static List<string> GetPreLevelProps(List<string> waiting, int pieces)
    {
        var taken = new List<string>();
        for (int i = waiting.Count - 1; i >= 0; i--)
        {
            int needed = BattlePropUseControl.PiecesOf(waiting[i]);
            if (needed > pieces) continue;
            pieces -= needed;
            taken.Add(waiting[i]);
            waiting.RemoveAt(i);
        }
        return taken;
    }

    void DoPreBattlePropUseCheck()
    {
        if (Director.m_MatchState != GameState_WaitSwap || Permanent_Guide.instance.IsGuiding) return;
        int count = Props.HasUsedContinuousVictoryProp ? 0 : TimedEvents.instance.WinStreak.GetContinuousVictoryAwardProp().Count;
        if (count > 0 && Director.getCouldChangeToEffectPiecesCount() >= count) UseContinuousVictoryProp(count);
        else UsePreLevelProp();
    }

    void UseContinuousVictoryProp(int wins)
    {
        Tween flame = Tween.Delay(Battle.Attempt, StreakTime, () =>
        {
            Txt_ContinousVictory.Text = $"{wins}";
            Tran_ContinousVictory.Node.IsActive = true;
            Tran_ContinousVictory.Play("in");
        });
        Props.UseContinuousAwardProp(() =>
        {
            flame.Kill();
            Tran_ContinousVictory.Play("out", () => Tran_ContinousVictory.Node.IsActive = false);
            UsePreLevelProp();
        });
    }

    void UsePreLevelProp()
    {
        List<string> props = GetPreLevelProps(_battleData.PreLevelProps, Director.getCouldChangeToEffectPiecesCount());
        if (props.Count > 0) Props.UsePropBeforeLevel(props);
    }
}
