namespace Hedgerow;

/// <summary>An award and its row in the item table.</summary>
public sealed record AwardConfig(Award Award, ConfigItem Config);

/// <summary>The look of an award box: its figure and skin.</summary>
public sealed record AwardBoxSpineData(string SpineName, string SkinName);

/// <summary>An entry that is shown like an award but isn't an item.</summary>
public sealed record NotAwardObjData(string IconName, string ItemText, float IconScale);
