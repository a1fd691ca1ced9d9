using MatchThree;

namespace Hedgerow;

/// <summary>What the level in play still asks for.</summary>
public static class MissingGoals
{
    /// <summary>So much of everything may be missing, and the player was close.</summary>
    const float NearShare = 0.2f;

    static GameDirector Director => GameDirector.getInstance();

    /// <summary>Goals that are not met, and how much of each is missing.</summary>
    public static IEnumerable<(MissionTypeEnum Goal, int Count)> All =>
        Director.getMissionTarget().Select(goal => (goal.Key, goal.Value - Director.getMissionProgress().GetValueOrDefault(goal.Key)))
            .Where(goal => goal.Item2 > 0);

    public static bool AreFew => All.Sum(goal => goal.Count) <= NearShare * Director.getMissionTarget().Values.Sum();
}
