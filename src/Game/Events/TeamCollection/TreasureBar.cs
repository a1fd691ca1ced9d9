namespace Hedgerow;

/// <summary>What the team has collected: a bar in three parts, each of which ends at a box.</summary>
public sealed class TreasureBar : Component
{
    /// <summary>How long a whole part takes to fill, and the longest that one is waited for.</summary>
    const float FillTime = 0.8f, LongestTime = 0.4f;

    readonly ProgressBar?[] parts = new ProgressBar?[3];

    /// <summary>Shows how far the bar is filled.</summary>
    /// <param name="reached">Called with the number of each box at which it arrives on the way.</param>
    public void Show(IReadOnlyList<ActivityTeamCollectionRoomLevel> boxes, int before, int now, Action<int> reached)
    {
        float delay = 0;
        for (int i = 0; i < parts.Length && i < boxes.Count; i++)
        {
            ProgressBar part = parts[i] ??= Node.Find($"Part_{i + 1}")!.Get<ProgressBar>()!;
            float from = ShareOf(boxes, i, before), to = ShareOf(boxes, i, now);
            part.Value = from;
            if (to <= from) continue;
            (int box, float seconds) = (i, MathF.Min((to - from) * FillTime, LongestTime));
            Delay(delay, () => part.GlideTo(to, seconds).Ease(Eases.Linear).OnDone(() =>
            {
                if (to >= 1) reached(box);
            }));
            delay += seconds;
        }
    }

    /// <summary>How much of a part a score fills.</summary>
    internal static float ShareOf(IReadOnlyList<ActivityTeamCollectionRoomLevel> boxes, int part, int score)
    {
        int start = part == 0 ? 0 : boxes[part - 1].score;
        return Math.Clamp((score - start) / (float)Math.Max(boxes[part].score - start, 1), 0, 1);
    }
}
