namespace MatchThree;

/// <summary>Defines how the spawners of a level supply one kind of special element.</summary>
public sealed class ElementDropControlData(DropElementTypeEnum dropType, int minNumOnChessboard, int minCreateGap, int maxCreateGap)
{
    public DropElementTypeEnum dropType = dropType;

    /// <summary>The number of elements below which spawners create more. Only the active zone counts.</summary>
    public int minNumOnChessboard = minNumOnChessboard;

    /// <summary>The settings of spawners that have none of their own.</summary>
    public readonly ElementDropExitData defaultExitData = new() { minCreateGap = minCreateGap, maxCreateGap = maxCreateGap };

    /// <summary>The settings of individual spawners, by cell key.</summary>
    public readonly Dictionary<int, ElementDropExitData> fixedExitData = [];

    public ElementDropControlData(DropElementTypeEnum dropType) : this(dropType, 0, 0, 0)
    {
    }

    public ElementDropExitData exitDataOf(int cellKey) => fixedExitData.GetValueOrDefault(cellKey, defaultExitData);
}

/// <summary>Defines how often a spawner creates one kind of special element.</summary>
public sealed class ElementDropExitData
{
    // The range from which the number of other pieces between two of this kind is drawn.
    public int minCreateGap;
    public int maxCreateGap;

    /// <summary>How many of this kind the spawner creates at most; 0 for no limit.</summary>
    public int maxCreateNum;

    /// <summary>The possible levels of the element with their weights. For boosters, the level is the effect of the piece.</summary>
    public readonly List<(int level, int weight)> levelProbability = [];
}
