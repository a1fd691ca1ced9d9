namespace Hedgerow;

/// <summary>Props that came along go onto the board as soon as there are enough pieces that can become special;
/// those of a win streak first, and all at once.</summary>
public sealed partial class Page_Battle
{
    /// <summary>The plane with the helpers of a streak takes a moment to come.</summary>
    const float StreakTime = 0.2f;

    [Node("SafePanel/Tran_ContinousVictory")] MotionPlayer Tran_ContinousVictory = null!;
    [Node("SafePanel/Tran_ContinousVictory/Txt_Count")] Label Txt_ContinousVictory = null!;

    /// <summary>Takes the props that fit out of a list, the last one first. The others wait.</summary>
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
        int helpers = Props.HasUsedContinuousVictoryProp ? 0 : TimedEvents.instance.WinStreak.Helpers.Count;
        if (helpers > 0 && Director.getCouldChangeToEffectPiecesCount() >= helpers) UseContinuousVictoryProp(helpers);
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
