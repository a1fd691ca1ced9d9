using MatchThree;

namespace Hedgerow;

/// <summary>The goals of the current level that are not met yet.</summary>
public static class MissingGoals
{
    /// <summary>If no more than this fraction of all goals is missing, the player was close.</summary>
    const float NearShare = 0.2f;

    static GameDirector Director => GameDirector.getInstance();

    /// <summary>Goals that are not met, each with the missing number.</summary>
    public static IEnumerable<(MissionTypeEnum Goal, int Count)> All =>
        Director.getMissionTarget().Select(goal => (goal.Key, goal.Value - Director.getMissionProgress().GetValueOrDefault(goal.Key)))
            .Where(goal => goal.Item2 > 0);

    public static bool AreFew => All.Sum(goal => goal.Count) <= NearShare * Director.getMissionTarget().Values.Sum();
}
