namespace Hedgerow;

/// <summary>Something of an event that a lost level takes from the player.</summary>
/// <param name="Name">Key of what it is called within a sentence.</param>
public sealed record Stake(string Icon, int Count, string Name);

/// <summary>An award of an event that winning the level would bring.</summary>
/// <param name="Icon">What is collected for it.</param>
/// <param name="Needed">How much of it.</param>
/// <param name="Name">Key of what it is called within a sentence.</param>
public sealed record NearAward(string Icon, int Needed, string Award, string Name);

/// <summary>What leaving a level costs beyond its life: what is lost, and the award that was near.</summary>
public sealed record LevelStakes(IReadOnlyList<Stake> Lost, NearAward? Missed = null);
