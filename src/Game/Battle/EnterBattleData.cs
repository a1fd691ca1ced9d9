namespace Hedgerow;

public enum ELevelType { Normal = 0, Difficult = 1, Bonus = 10, EndlessMode = 11 }

/// <summary>Which level is entered, and what the player brings along.</summary>
public sealed class EnterBattleData
{
    public int LevelId;
    public ELevelType LevelType;

    /// <summary>Ids of the props chosen for the start.</summary>
    public List<string> PreLevelProps = [];

    /// <summary>Extra moves.</summary>
    public int OffsetStep;
}
