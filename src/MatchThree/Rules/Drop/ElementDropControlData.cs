namespace MatchThree;

/// <summary>How the spawners of a level keep one kind of special element on the board.</summary>
public sealed class ElementDropControlData(DropElementTypeEnum dropType, int minNumOnChessboard, int minCreateGap, int maxCreateGap)
{
    public DropElementTypeEnum dropType = dropType;

    /// <summary>Spawners make up for what the zone in play lacks.</summary>
    public int minNumOnChessboard = minNumOnChessboard;

    /// <summary>For spawners without a rule of their own.</summary>
    public readonly ElementDropExitData defaultExitData = new() { minCreateGap = minCreateGap, maxCreateGap = maxCreateGap };

    /// <summary>Rules of single spawners, by the key of their cell.</summary>
    public readonly Dictionary<int, ElementDropExitData> fixedExitData = [];

    public ElementDropControlData(DropElementTypeEnum dropType) : this(dropType, 0, 0, 0)
    {
    }

    public ElementDropExitData exitDataOf(int cellKey) => fixedExitData.GetValueOrDefault(cellKey, defaultExitData);
}

/// <summary>How a spawner paces one kind of special element.</summary>
public sealed class ElementDropExitData
{
    // Pieces that the spawner makes between two of the kind: a random number within these bounds.
    public int minCreateGap;
    public int maxCreateGap;

    /// <summary>The most of the kind that the spawner ever makes; 0 for no end.</summary>
    public int maxCreateNum;

    /// <summary>The level of the element, drawn by weight. For boosters it is the effect of the piece.</summary>
    public readonly List<(int level, int weight)> levelProbability = [];
}
