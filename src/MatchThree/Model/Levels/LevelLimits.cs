namespace MatchThree;

/// <summary>The limits for level texts. Beyond them, building or playing the board could take forever.</summary>
static class LevelLimits
{
    const int MaxSide = 32;
    const int DefaultSide = 9;

    /// <summary>No list of a level needs more entries than the largest board has cells.</summary>
    const int MaxListLength = MaxSide * MaxSide;

    /// <summary>With only one kind, all new pieces would match again and again.</summary>
    const int MinKinds = 2;

    /// <summary>Rejects a level that exceeds the limits, before any part of it is built.</summary>
    public static void Check(LevelNode root)
    {
        int columns = SideOf(root, "column");
        int rows = SideOf(root, "row");
        if (root.FindLongerList(MaxListLength) is { } list) throw list.Error($"{list.Count} entries; no list has more than {MaxListLength}");

        if (root.Has("colorEnable") && root["colorEnable"].Ints.Count(value => value == 1) < MinKinds)
        {
            throw root["colorEnable"].Error($"a level needs at least {MinKinds} kinds of pieces");
        }

        if (root.Has("colorProbability")) CheckWeights(root["colorProbability"]);
        if (root.Has("eggNum")) CheckMost(root["eggNum"], columns * rows, "pieces to colour");
        if (root.Has("curtain")) CheckCurtains(root["curtain"], columns, rows);
        if (root.Has("fixedDrop")) CheckFixedDrops(root["fixedDrop"], rows);
        if (root.Has("focus")) CheckFocus(root["focus"], columns, rows);
    }

    /// <summary>Rejects a bear that fits on the board neither upright nor on its side.</summary>
    public static void CheckBear(LevelNode node, int size)
    {
        (int columns, int rows) = (MatchDataPool.TotalNumColumns, MatchDataPool.TotalNumRows);
        if (size > Math.Min(columns, rows) || size > Math.Max(columns, rows) / 2) throw node.Error($"a bear of size {size} is larger than the board");
    }

    /// <summary>Whether a gift can turn into an element. Large objects and everything that determines where pieces move must exist from the start.
    /// Elements with a negative id, such as curtains, are only created by other properties of a level.</summary>
    public static bool CanComeFromGift(MyElement element) => element is not (< Ele_Init or Ele_PiecesCreate or Ele_Hole or Ele_TransBoard
        or Ele_BearBottomIce or Ele_JellyCake or Ele_FruitDish or Ele_JellyBomb or Ele_SafeBox or Ele_Potion or Ele_CollectionCreator or Ele_Drill);

    static int SideOf(LevelNode root, string key)
    {
        if (!root.Has(key)) return DefaultSide;
        int side = root[key].Int;
        return side is >= 1 and <= MaxSide ? side : throw root[key].Error($"{side} cells; a side of the board has 1 to {MaxSide}");
    }

    static void CheckWeights(LevelNode node)
    {
        foreach (LevelNode entry in node.Items)
        {
            List<int> weights = entry.Ints;
            if (weights.Count < 2) continue;
            long sum = weights.Skip(1).Sum(weight => (long)weight);
            if (weights.Skip(1).Any(weight => weight < 0) || sum is < 1 or > int.MaxValue)
                throw entry.Error("weights must be 0 or more, and at least one above 0");
        }
    }

    static void CheckCurtains(LevelNode node, int columns, int rows)
    {
        foreach (LevelNode entry in node.Items)
        {
            CheckMost(entry["w"], columns, "columns");
            CheckMost(entry["h"], rows, "rows");
        }
    }

    static void CheckFixedDrops(LevelNode node, int rows)
    {
        foreach ((int cell, LevelNode drops) in node.NumberedMembers)
        {
            foreach (int[] pair in drops.Groups(2))
            {
                if (pair[0] is < 1 or > NumPiecesType)
                    throw node.Error($"the spawner at ({cell / rows}, {cell % rows}) drops kind {pair[0]}; kinds are 1 to {NumPiecesType}");
            }
        }
    }

    static void CheckFocus(LevelNode node, int columns, int rows)
    {
        foreach (int[] cell in node.Groups(2))
        {
            if (cell[0] < 0 || cell[0] >= columns || cell[1] < 0 || cell[1] >= rows)
                throw node.Error($"({cell[0]}, {cell[1]}) lies outside the board ({columns} × {rows})");
        }
    }

    static void CheckMost(LevelNode node, int most, string what)
    {
        if (node.Int > most) throw node.Error($"{node.Int} {what}; the board has room for {most}");
    }
}
