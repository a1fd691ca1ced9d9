namespace Hedgerow;

/// <summary>A reward with its row of the item table.</summary>
public sealed record AwardConfig(Award Award, ConfigItem Config);

/// <summary>How a reward box looks: its figure and the skin of it.</summary>
public sealed record AwardBoxSpineData(string SpineName, string SkinName);

/// <summary>A row among awards that is no item.</summary>
public sealed record NotAwardObjData(string IconName, string ItemText, float IconScale);
