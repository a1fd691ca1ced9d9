/*
 * Turns the JSON text of a level into the starting state of a MatchDataPool.
 * loadLevelFromDataString parses the text, checks its limits, then passes each key that is present
 * to its parser in a fixed order, since the format version and the board size must be known before
 * cells are read. Pieces come from pairs of numbers, elements from flat records of varying length.
 * Invalid data throws as soon as it is met, so after an error the pool can be partly filled.
 */
namespace MatchThree;

/// <summary>Loads the text of a level into a data pool, and finds out what a level contains without building it.</summary>
public sealed partial class LevelDataLoader(MatchDataPool level)
{
    /// <summary>The level of all spawners in the first format: they may drop everything that existed then.</summary>
    const int FirstFormatSpawnerLevel = 15;

    readonly MatchDataPool _level = level;

    /// <summary>The format version of the last level read.</summary>
    public int dataVersion;

    /// <summary>Loads a level into the data pool. If the data is invalid, throws an error that names the key and the cell.</summary>
    public void loadLevelFromDataString(string dataString)
    {
        LevelNode root = LevelNode.Parse(dataString) ?? throw new InvalidDataException("Level: the text is empty");
        _level.LevelName = root.LevelName;
        // Runs before the pool gets anything but the name, so a text that exceeds these limits
        // leaves the rest of the pool as it was.
        LevelLimits.Check(root);

        // Comes before "element", because the version decides how many numbers a vine has and
        // which level spawners get.
        read("eVersion", node => dataVersion = node.Int);
        read("column", node => MatchDataPool.TotalNumColumns = node.Int);
        read("row", node => MatchDataPool.TotalNumRows = node.Int);
        _level.initData();

        read("colorEnable", parseColorEnable);
        read("color", parseColorData);
        read("colorProbability", parseColorProbability);
        read("fishFixedTarget", parseFishFixedTargetData);
        // Gets the whole root instead of the value of one key, so it runs for every level.
        parseDropData(root);
        read("chameleon", node => (_level.ChameleonStep, _level.ChameleonNum) = (node[0].Int, node[1].Int));
        read("eggNum", node => _level.EggCreateNum = node.Int);
        read("element", parseElementData);
        read("transmit", parseTransmitData);
        read("curtain", parseCurtainData);
        read("mission", parseMissionData);
        read("focus", parseFocusData);
        read("randomElement", parseRandomElementData);
        read("collectExpect", node => parseCollectExpectData(node, root["collectMin"]));
        read("randomBear", parseRandomBearData);
        read("giftRandomEle", parseGiftRandomData);
        read("multiCBRandomEle", parseMultiRandomElementData);
        read("magicboxPriority", parseMagicboxPriorityData);
        read("magicboxMatchNum", node => _level.MagicboxMatchNum = node.Int);
        read("fenceMatchEnable", node => _level.FenceMatchEnable = parseSwitch(node, _level.FenceMatchEnable));
        read("fenceBreakMatch", node => _level.FenceBreakMatch = parseSwitch(node, _level.FenceBreakMatch));
        read("misMaxPrio", node => _level.MissionMaxPriority = (MissionTypeEnum)node.Int);
        read("fixedDrop", parseFixedDropData);
        read("dropEffect", parseEffectDropData);
        read("missionLimit", parseMissionLimitData);
        read("skillStartCollectedPieces", node => _level.skillStartCollectedPieces = node.Int);
        read("skillFixedPos", parseSkillFixedReleasePos);

        // A missing key skips its parser and leaves the current value in the pool. A key with a
        // JSON null counts as present, and its Int is then -1.
        void read(string key, Action<LevelNode> parse)
        {
            if (root.Has(key)) parse(root[key]);
        }
    }

    /// <summary>Returns how many numbers follow the id and the level of an element.</summary>
    public int getElementOptionPropertyCount(MyElement type, int dataVersion) => type switch
    {
        Ele_ColourStone or Ele_BearBottomIce or Ele_MagicStone or Ele_RocketShell or Ele_RoadLine or Ele_Fence or Ele_CatNest => 1,
        Ele_TransBoard => 2,
        Ele_Potion or Ele_Drill => 4,
        Ele_Vine => dataVersion > 3 ? 1 : 0,
        _ => 0,
    };

    void parseColorEnable(LevelNode node)
    {
        List<int> values = node.Ints;
        if (values.Count > NumPiecesType) throw node.Error($"{values.Count} colours, but there are only {NumPiecesType}");
        // The position in the list is translated through NormalPiecesTypeOrder. Only a 1 enables a
        // kind, and kinds beyond the end of a short list keep their setting.
        for (int i = 0; i < values.Count; i++) _level.normalPiecesTypeEnable[_level.NormalPiecesTypeOrder[i]] = values[i] == 1;
    }

    void parseColorData(LevelNode node)
    {
        int row = 0;
        foreach (LevelNode cells in node.Items)
        {
            int column = 0;
            // A row is a flat list of pairs: [3, 0, 0, 2] puts 3 and 0 in column 0, and 0 and 2 in
            // column 1. An odd count throws.
            foreach (int[] pair in cells.Groups(2))
            {
                // The column isn't advanced yet, so 2 * column is the index of the first number of
                // this cell. For column 3 that is entry 6, which the error message halves again.
                if (!Enum.IsDefined((PiecesType)pair[0])) throw cells[2 * column].Error($"no piece has the number {pair[0]}");
                parseColorCell(column++, row, pair[0], pair[1]);
            }

            row++;
        }
    }

    /// <summary>Creates a piece of the starting board. An effect without a colour is stored for the random piece that the cell gets later.</summary>
    void parseColorCell(int column, int row, int first, int second)
    {
        var type = (PiecesType)first;
        if (!_level.isValidColumnRow(column, row)) throw _level.outsideError(column, row, $"piece {first}");
        // An empty cell still has to lie on the board, as the check above runs first, but it isn't
        // recorded as set.
        if (first == 0 && second == 0) return;

        _level.recordWellSetPiecesPosList.Add(new CoordinateInt(column, row));
        var effect = (PiecesEffectType)second;
        bool isColourless = effect == PiecesEffect_Color
            || (Cof_EffectWithColor == 2 && effect is PiecesEffect_Fish or PiecesEffect_Vertical or PiecesEffect_Horizontal or PiecesEffect_Bomb);

        if (type == PiecesType_None && !isColourless)
        {
            _level.recordAddEffectList.Add(new RecordPiecesEffect(column, row, effect));
        }
        else if (type is PiecesType_Liquorice or PiecesType_Walnut or PiecesType_Shell or PiecesType_Coin)
        {
            // For these types the second number isn't an effect. It is passed as the last argument
            // and raised to at least 1, so 0 and 1 both give 1.
            _level.createPiecesAtColumnRow(column, row, type, PiecesEffect_None, Math.Max(second, 1));
        }
        else
        {
            _level.createPiecesAtColumnRow(column, row, type, effect, 0);
        }

        MissionTypeEnum mission = _level.getCollectMissionTypeOfPiecesType(type);
        if (mission != Mission_None) _level.collectCurrentList[mission] = _level.collectCurrentList.GetValueOrDefault(mission) + 1;
    }

    void parseElementData(LevelNode node)
    {
        int row = 0;
        foreach (LevelNode cells in node.Items)
        {
            int column = 0;
            foreach (LevelNode cell in cells.Items)
            {
                foreach (ElementRecord record in readElements(cell, dataVersion))
                {
                    // The level of a bear is its size. On a 9 × 9 board 4 passes and 5 throws,
                    // because the longer side must hold the size twice.
                    if (record.type == Ele_BearBottomIce) LevelLimits.CheckBear(cell, record.level);
                    createElement(column, row, record);
                }

                column++;
            }

            row++;
        }
    }

    void createElement(int column, int row, ElementRecord record)
    {
        (MyElement type, int level, int o1, int o2, int o3, int o4) = record;
        if (type == Ele_PiecesCreate && dataVersion < 2) level = FirstFormatSpawnerLevel;

        // A large lump comes with its net.
        if (type == Ele_Marshmallow_Lump && level == 2)
        {
            _level.createElementAtColumnRow(column, row, Ele_Marshmallow_Net, 1, o1, o2, o3, o4);
        }

        _level.createElementAtColumnRow(column, row, type, level, o1, o2, o3, o4);
    }

    /// <summary>Reads the elements of a cell. Each consists of an id, a level and the options of its kind.</summary>
    IEnumerable<ElementRecord> readElements(LevelNode cell, int version)
    {
        int count = cell.Count;
        for (int i = 0; i < count;)
        {
            var type = (MyElement)cell[i].Int;
            int options = getElementOptionPropertyCount(type, version);
            // With 2 options a record takes 4 numbers: at i = 0 a cell with only 3 throws,
            // otherwise the next record starts at 4.
            if (i + 2 + options > count) throw cell.Error($"element {(int)type} needs a level and {options} options");

            yield return new ElementRecord(type, cell[i + 1].Int, option(1), option(2), option(3), option(4));
            i += 2 + options;

            // Option 1 comes right after the level, at i + 2. Options that the kind lacks are 0,
            // so the next record isn't read by mistake.
            int option(int number) => number <= options ? cell[i + 1 + number].Int : 0;
        }
    }

    readonly record struct ElementRecord(MyElement type, int level, int o1, int o2, int o3, int o4);
}
