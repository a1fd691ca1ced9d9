namespace Hedgerow;

/// <summary>Event progress that the player loses if the level is lost.</summary>
/// <param name="Name">Localisation key of its name as used within a sentence.</param>
public sealed record Stake(string Icon, int Count, string Name);

/// <summary>An event award that the player would earn by winning the level.</summary>
/// <param name="Icon">Icon of the item that is collected for the award.</param>
/// <param name="Needed">Number of items that the award requires.</param>
/// <param name="Name">Localisation key of its name as used within a sentence.</param>
public sealed record ReachableAward(string Icon, int Needed, AwardBoxBaseData Prize, string Name);

/// <summary>What leaving a level costs besides a life: the event progress that is lost, and an award that was within reach.</summary>
public sealed record LevelStakes(IReadOnlyList<Stake> Lost, ReachableAward? Missed = null);
