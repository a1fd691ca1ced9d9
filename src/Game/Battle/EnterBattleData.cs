namespace Hedgerow;

public enum ELevelType { Normal = 0, Difficult = 1, Bonus = 10, EndlessMode = 11 }

/// <summary>The level to play, and what the player takes into it.</summary>
public sealed class EnterBattleData
{
    public int LevelId;
    public ELevelType LevelType;

    /// <summary>IDs of the props chosen for the start.</summary>
    public List<string> PreLevelProps = [];

    /// <summary>IDs of those props that come from the player's stock.</summary>
    public List<string> PaidProps = [];

    /// <summary>Whether the player loses a life if the level isn't won.</summary>
    public bool CostsLife;

    /// <summary>Extra moves.</summary>
    public int OffsetStep;

    /// <summary>How many times the level counts in events.</summary>
    public int EventFactor => LevelType == ELevelType.Difficult ? ActivityInfo.HardLevelFactor : 1;

    /// <summary>Describes the level for the log. Empty if logging is off.</summary>
    public override string ToString() => LogUtil.CanShowLog() ? $"LevelId = {LevelId} \nLevelType = {LevelType} \nOffsetStep = {OffsetStep} \n" : "";
}
