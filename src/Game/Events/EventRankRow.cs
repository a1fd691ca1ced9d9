namespace Hedgerow;

/// <summary>A player in the ranking of an event, with their score.</summary>
public sealed class EventRankRow : RankRow
{
    /// <summary>Seconds between the entrances of two rows.</summary>
    public const float Gap = 0.06f;

    [Node("Txt_Score")] Label Txt_Score = null!;

    protected override (string OwnSprite, string Sprite, string TeamColour, bool IsVipGolden) Look => ("rank_row_own", "rank_row_other", "8b3928", true);

    /// <summary>Plays the entrance of a row or heading after a delay in seconds, and then its idle motion.</summary>
    public static void Enter(MotionPlayer row, float delay, bool isPinned)
    {
        row.Node.Alpha = 0;
        Tween.Delay(row.Node, delay, () =>
        {
            row.Node.Alpha = 1;
            row.Play(isPinned ? "rise" : "in", () => row.Play("breath"));
        });
    }

    public void ShowScore(int score, bool isSelf)
    {
        Txt_Score.Text = $"{score}";
        Txt_Score.Color = ColourOf(isSelf);
    }
}
