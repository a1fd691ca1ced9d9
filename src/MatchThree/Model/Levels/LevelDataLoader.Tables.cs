/*
 * Turns the tables of a parsed level text into entries of the shared _level, which the parse
 * methods change in place instead of returning results. Portals and curtains are also put on the
 * board and recorded as elements. All drop settings meet in elementDropControlInfoMap, keyed by
 * element type: parseDropData fills it through addDrop, and parseEffectDropData stores the
 * boosters itself. Entries that don't fit are handled table by table, some with an error from
 * their node and others by being skipped.
 */
namespace MatchThree;

// Reads the tables of a level text into the data pool.
public sealed partial class LevelDataLoader
{
    /// <summary>The count of a goal that asks for every such element on the board.</summary>
    const int AllOfThem = 999;

    void parseColorProbability(LevelNode node)
    {
        foreach (LevelNode entry in node.Items)
        {
            List<int> weights = entry.Ints;
            // The first number is the move count, so a full entry has NumPiecesType + 1 numbers.
            // Refusing empty entries also protects the sort below, which reads the first number of
            // each.
            if (weights.Count is 0 or > NumPiecesType + 1) throw entry.Error($"expected a move count and up to {NumPiecesType} weights");
            _level.colorProbabilityList.Add(weights);
        }

        // Puts the highest move count first: entries for 0, 20 and 10 end up as 20, 10, 0.
        _level.colorProbabilityList.Sort((a, b) => b[0].CompareTo(a[0]));
    }

    void parseFishFixedTargetData(LevelNode node)
    {
        foreach (LevelNode entry in node.Items) _level.fishFixedTargetConfigList.Add((entry[0].Int, entry[1].Int));
    }

    void parseDropData(LevelNode root)
    {
        // Texts before version 3 give plain counts per level and no gaps, so the counts serve as
        // both the minimum and the weights. Coins are read only from version 3 on.
        if (dataVersion < 3)
        {
            if (root.Has("PO_MinNum"))
            {
                int minimum = root["PO_MinNum"].Int;
                addDrop(DropElementType_Liquorice, minimum, 0, 0, [(1, minimum)]);
            }

            addDropByLevel(DropElementType_Walnut, "walnutMinNum_", 3);
            addDropByLevel(DropElementType_IceBox, "iceBoxMinNum_", 2);
            return;
        }

        addPacedDrop(DropElementType_Liquorice, "liq", [(1, 100)]);
        addPacedDrop(DropElementType_Walnut, "wal", levelWeights("walPro_", 3));
        addPacedDrop(DropElementType_IceBox, "iBox", levelWeights("iBoxPro_", 2));
        addPacedDrop(DropElementType_Coin, "coin", [(1, 100)]);

        void addDropByLevel(DropElementTypeEnum type, string prefix, int levels)
        {
            List<(int level, int count)> counts = [];
            for (int i = 1; i <= levels; i++)
            {
                if (root.Has(prefix + i)) counts.Add((i, root[prefix + i].Int));
            }

            // The minimum is the sum over the levels: walnutMinNum_1 = 2 and walnutMinNum_3 = 1
            // give a minimum of 3 with the weights (1, 2) and (3, 1). Without any of the keys, no
            // drop is set up.
            if (counts.Count > 0) addDrop(type, counts.Sum(entry => entry.count), 0, 0, counts);
        }

        void addPacedDrop(DropElementTypeEnum type, string prefix, List<(int, int)> levels)
        {
            // The MinCount key alone decides whether the element gets a drop entry. Gaps or
            // weights without it have no effect, while missing gaps count as 0.
            if (root.Has(prefix + "MinCount"))
            {
                addDrop(type, root[prefix + "MinCount"].Int, intOrZero(prefix + "MinGap"), intOrZero(prefix + "MaxGap"), levels);
            }
        }

        List<(int, int)> levelWeights(string prefix, int levels) =>
            [.. Enumerable.Range(1, levels).Select(i => (i, intOrZero(prefix + i))).Where(entry => entry.Item2 > 0)];

        int intOrZero(string key) => root.Has(key) ? root[key].Int : 0;
    }

    /// <summary>
    /// Stores the weights as the default for exits, and replaces an earlier entry for the same
    /// element type.
    /// </summary>
    void addDrop(DropElementTypeEnum type, int minimum, int minGap, int maxGap, List<(int, int)> levels)
    {
        ElementDropControlData data = new(type, minimum, minGap, maxGap);
        data.defaultExitData.levelProbability.AddRange(levels);
        _level.elementDropControlInfoMap[type] = data;
    }

    void parseTransmitData(LevelNode node)
    {
        foreach (LevelNode entry in node.Items)
        {
            List<int> v = entry.Ints;
            if (v.Count < 4) continue;
            // The fifth number is optional: a portal with only four is shown, and one with a fifth
            // is shown only if that is 1.
            bool isShown = v.Count == 4 || v[4] == 1;
            addPortal(new ItemTransmit(v[0], v[1], v[2], v[3], TransmitType_In), isShown);
            // The same two cells in swapped order, so that each end names the other as its
            // partner.
            addPortal(new ItemTransmit(v[2], v[3], v[0], v[1], TransmitType_Out), isShown);
            // Keeps the exits ordered by row and then column, whatever their order in the text:
            // row 2, column 5 comes before row 3, column 0.
            _level.getElementList(Ele_Transmit_Out)!.Sort((a, b) => (a.Row, a.Column).CompareTo((b.Row, b.Column)));
        }
    }

    void addPortal(ItemTransmit portal, bool isShown)
    {
        portal.IsShowOnChessboard = isShown;
        _level.addItemAtColumnRow(portal, portal.Column, portal.Row);
        _level.recordElement(portal);
    }

    void parseCurtainData(LevelNode node)
    {
        foreach (LevelNode entry in node.Items)
        {
            ItemCurtain curtain = new(
                entry["x"].Int, entry["y"].Int, entry["w"].Int, entry["h"].Int, (PiecesType)entry["t"].Int, entry["c"].Int);
            _level.addItemAtColumnRow(curtain, curtain.Column, curtain.Row);
            _level.recordElement(curtain);
        }
    }

    void parseMissionData(LevelNode node)
    {
        foreach (int[] pair in node.Groups(2))
        {
            var mission = (MissionTypeEnum)pair[0];
            // A later entry for the same mission replaces the earlier target, but the flags below
            // are only ever switched on, so one matching entry is enough. A target of AllOfThem is
            // stored as it is.
            _level.missionTargetList[mission] = pair[1];
            _level.missionProgressList[mission] = 0;

            _level.IsCollectMission |= mission is Mission_CollectA or Mission_CollectB;
            _level.CoinLevel |= mission == Mission_Coin;
            _level.NeedRemoveAllChocolate |= mission == Mission_Chocolate && pair[1] == AllOfThem;
            _level.NeedRemoveAllMarshmallow |= mission == Mission_Marshmallow && pair[1] == AllOfThem;
        }
    }

    void parseFocusData(LevelNode node) => _level.focusPointWithOverSizeChessboard.AddRange(cells(node));

    void parseSkillFixedReleasePos(LevelNode node) => _level.skillLaunchAtFixedPos.AddRange(cells(node));

    void parseRandomElementData(LevelNode node)
    {
        foreach (int[] pair in node.Groups(2))
        {
            PiecesEffectType effect = (MyElement)pair[0] switch
            {
                Ele_Horizontal => PiecesEffect_Horizontal,
                Ele_Vectical => PiecesEffect_Vertical,
                Ele_Bomb => PiecesEffect_Bomb,
                Ele_Color => PiecesEffect_Color,
                _ => PiecesEffect_None,
            };
            if (effect != PiecesEffect_None) _level.randomAddEffectList.Add((effect, pair[1]));
        }
    }

    void parseCollectExpectData(LevelNode expect, LevelNode minimum)
    {
        int number = 1;
        // Keys start at 1: the values 12 and 8 are stored as 1 → 12 and 2 → 8.
        foreach (int move in expect.Ints) _level.collectExpectList[number++] = move;
        _level.CollectMinNum = minimum.Int;
    }

    void parseRandomBearData(LevelNode node)
    {
        foreach (int[] pair in node.Groups(2))
        {
            _level.randomBearDataList.Add((pair[0], pair[1]));
            // The position of a pair, counted from 1, is the bear's level, so the third pair is
            // checked as level 3. Pairs with a count of 0 skip the check but stay in the list, or
            // later pairs would move to a wrong level.
            if (pair[0] > 0) LevelLimits.CheckBear(node, _level.randomBearDataList.Count);
        }
    }

    void parseGiftRandomData(LevelNode node)
    {
        foreach (int[] entry in node.Groups(3))
        {
            // An entry without a weight is never drawn.
            if (entry[2] > 0 && !LevelLimits.CanComeFromGift((MyElement)entry[0]))
                throw node.Error($"a gift can't turn into element {entry[0]}; only pieces and obstacles of one cell are possible");

            // There are no fish unless square matches are enabled.
            if ((MyElement)entry[0] == Ele_Fish && Cof_MatchSquare != 2) continue;
            _level.giftRandomDataList.Add(new GiftPiecesRandomEle((MyElement)entry[0], entry[1], entry[2]));
        }
    }

    void parseMultiRandomElementData(LevelNode node)
    {
        foreach (LevelNode group in node.Items)
        {
            List<MultiCBRandomEle> elements = [];
            foreach (LevelNode entry in group.Items)
            {
                MultiCBRandomEle element = new((MyElement)entry[0].Int, entry[1].Int, entry[2].Int);
                if (element.count == 0) continue;
                if (element.type == Ele_BearBottomIce) LevelLimits.CheckBear(entry, element.level);
                elements.Add(element);
            }

            // A group is added even if all its entries had a count of 0, so that the index in the
            // list still matches the group's position in the text.
            _level.multiCBRandomElementConfigList.Add(elements);
        }
    }

    /// <summary>
    /// Sorts by the second number, lowest first; entries with equal numbers keep their order from
    /// the text.
    /// </summary>
    void parseMagicboxPriorityData(LevelNode node) =>
        _level.magicboxMatchPriorityList.AddRange(node.Groups(2).OrderBy(pair => pair[1]).Select(pair => ((MyElement)pair[0], pair[1])));

    void parseFixedDropData(LevelNode node)
    {
        _level.fixedDropOutDataList.Clear();
        foreach ((int cell, LevelNode drops) in node.NumberedMembers)
        {
            _level.fixedDropOutDataList[cell] = [.. drops.Groups(2).Select(pair => (pair[0], (PiecesEffectType)pair[1]))];
        }
    }

    void parseEffectDropData(LevelNode node)
    {
        ElementDropControlData boosters = new(DropElementType_Booster);
        foreach ((int cell, LevelNode values) in node.NumberedMembers)
        {
            List<int> v = values.Ints;
            // Five weights, two gaps and a maximum are needed, so a shorter entry is skipped and
            // its cell gets no settings of its own.
            if (v.Count < 8) continue;
            ElementDropExitData exit = new() { minCreateGap = v[5], maxCreateGap = v[6], maxCreateNum = v[7] };
            // For boosters, the first number of each pair is an effect type and not a level.
            // Values of 10, 0, 5, 0, 0, 3, 6, 2 give horizontal a weight of 10 and bomb 5, with
            // gaps from 3 to 6 and a maximum of 2.
            exit.levelProbability.AddRange(
            [
                ((int)PiecesEffect_Horizontal, v[0]), ((int)PiecesEffect_Vertical, v[1]), ((int)PiecesEffect_Bomb, v[2]),
                ((int)PiecesEffect_Color, v[3]), ((int)PiecesEffect_Fish, v[4]),
            ]);
            boosters.fixedExitData[cell] = exit;
        }

        _level.elementDropControlInfoMap[DropElementType_Booster] = boosters;
    }

    void parseMissionLimitData(LevelNode node)
    {
        _level.TimeLimit.SetValue(node[0].Int);
        _level.StepLimit.SetValue(node[1].Int);
        _level.OneStarScore.SetValue(node[2].Int);
        _level.TwoStarScore.SetValue(node[3].Int);
        _level.ThreeStarScore.SetValue(node[4].Int);
    }

    /// <summary>1 means on and 2 means off. Any other value keeps the current setting.</summary>
    static bool parseSwitch(LevelNode node, bool current) => node.Int switch { 1 => true, 2 => false, _ => current };

    /// <summary>
    /// Reads a flat list of numbers as column and row in turn: 3, 4, 5, 6 gives the cells (3, 4)
    /// and (5, 6).
    /// </summary>
    static IEnumerable<CoordinateInt> cells(LevelNode node) => node.Groups(2).Select(pair => new CoordinateInt(pair[0], pair[1]));
}
