namespace Hedgerow;

/// <summary>The team's progress bar, in three parts that each end at a box.</summary>
public sealed class TreasureBar : Component
{
    /// <summary>Seconds per part at the usual speed, and the limit for one part. The bar fills faster if it has far to go.</summary>
    const float FillTime = 0.8f, MaxTime = 0.4f;

    readonly ProgressBar?[] parts = new ProgressBar?[Activity_TeamCollection.BoxCount];

    /// <summary>Fills the bar from one score to another.</summary>
    /// <param name="reached">Called with the index of each box that the bar reaches.</param>
    public void Show(IReadOnlyList<ActivityTeamCollectionRoomLevel> boxes, int before, int now, Action<int> reached)
    {
        float delay = 0;
        for (int i = 0; i < parts.Length && i < boxes.Count; i++)
        {
            ProgressBar part = parts[i] ??= Node.Find($"Part_{i + 1}")!.Get<ProgressBar>()!;
            float from = ShareOf(boxes, i, before), to = ShareOf(boxes, i, now);
            part.Value = from;
            if (to <= from) continue;
            (int box, float seconds) = (i, MathF.Min((to - from) * FillTime, MaxTime));
            Delay(delay, () => part.GlideTo(to, seconds).Ease(Eases.Linear).OnDone(() =>
            {
                if (to >= 1) reached(box);
            }));
            delay += seconds;
        }
    }

    /// <summary>Calculates how much of a part a score fills, from 0 to 1.</summary>
    internal static float ShareOf(IReadOnlyList<ActivityTeamCollectionRoomLevel> boxes, int part, int score)
    {
        int start = part == 0 ? 0 : boxes[part - 1].score;
        return Math.Clamp((score - start) / (float)Math.Max(boxes[part].score - start, 1), 0, 1);
    }
}
