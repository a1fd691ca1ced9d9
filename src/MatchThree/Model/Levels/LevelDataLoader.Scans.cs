/*
 * Offers two independent scans, for element kinds and for goals, that each parse the level text
 * anew and fill a dictionary owned by the caller. The element scan draws on the pieces, the board,
 * the drop settings and the goals. The goal scan tallies the board into a temporary dictionary
 * first, because some goals take their count from it. Both go through the same board scan, which
 * counts records with AddElementDic. Text that doesn't parse leaves the caller's dictionary as it
 * was.
 */
namespace MatchThree;

// Finds out what a level contains and what its goals are, without building it.
public sealed partial class LevelDataLoader
{
    /// <summary>Adds the kinds of elements that the level contains. The counts are approximate; only the kinds matter.</summary>
    public void loadElementTypeWithData(string dataString, IDictionary<MyElement, int> elementTypeList)
    {
        if (LevelNode.Parse(dataString) is not { } root) return;
        int version = root["eVersion"].Int;

        if (root.Has("color")) scanPieces(root["color"], elementTypeList);
        // The balloon switch is the last entry, and it is read only if the list has exactly
        // NumPiecesType entries. TryAdd keeps a balloon count that scanPieces has already found.
        if (root.Has("colorEnable") && root["colorEnable"].Ints is { Count: NumPiecesType } colors && colors[^1] == 1)
        {
            elementTypeList.TryAdd(Ele_Balloon, 1);
        }

        if (root.Has("element")) loadElementCountOnChessBoardWithData(root["element"], elementTypeList, version);
        if (root.Has("transmit") && root["transmit"].Count > 0)
        {
            AddElementDic(elementTypeList, Ele_Transmit_In);
            AddElementDic(elementTypeList, Ele_Transmit_Out);
        }

        if (root.Has("curtain") && root["curtain"].Count > 0) AddElementDic(elementTypeList, Ele_Curtain);

        // The drop settings have other key names from version 3 on, so only the names that belong
        // to the version are looked up.
        if (version < 3)
        {
            addWhenAny(Ele_Liquorice, "PO_MinNum");
            addWhenAny(Ele_Waltnut, "walnutMinNum_1", "walnutMinNum_2", "walnutMinNum_3");
            addWhenAny(Ele_IceBox, "iceBoxMinNum_1", "iceBoxMinNum_2");
        }
        else
        {
            addWhenAny(Ele_Liquorice, "liqMinCount");
            addWhenAny(Ele_Waltnut, "walMinCount");
            addWhenAny(Ele_IceBox, "iBoxMinCount");
        }

        addWhenAny(Ele_Chameleon, "chameleon");
        addWhenAny(Ele_BearBottomIce, "randomBear");
        if (root.Has("giftRandomEle"))
        {
            foreach (int[] entry in root["giftRandomEle"].Groups(3)) AddElementDic(elementTypeList, (MyElement)entry[0]);
        }

        if (root.Has("mission")) scanMissionElements(root["mission"], elementTypeList);
        // Must come after the board scan, which finds the machines. A level with three machines
        // and no chocolate gets chocolate with a count of 1.
        if (elementTypeList.ContainsKey(Ele_ChocMachine)) elementTypeList.TryAdd(Ele_Chocolate, 1);

        // Adds the element once for the first key present, whatever its value: with both
        // walnutMinNum_1 and walnutMinNum_3 in the text, the walnut count rises by 1, not 2.
        void addWhenAny(MyElement element, params ReadOnlySpan<string> keys)
        {
            foreach (string key in keys)
            {
                if (!root.Has(key)) continue;
                AddElementDic(elementTypeList, element);
                return;
            }
        }
    }

    /// <summary>Adds the level's goals. If a goal asks for all elements of a kind, they are counted.</summary>
    public void loadMissionWithData(string dataString, IDictionary<MissionTypeEnum, int> missionList)
    {
        if (LevelNode.Parse(dataString) is not { } root) return;

        Dictionary<MyElement, int> elements = [];
        if (root.Has("element")) loadElementCountOnChessBoardWithData(root["element"], elements, root["eVersion"].Int);

        foreach (int[] pair in root["mission"].Groups(2))
        {
            var mission = (MissionTypeEnum)pair[0];
            missionList.TryGetValue(mission, out int count);
            // With AllOfThem, the board tally replaces the sum so far: 4 chocolates and 2 white
            // ones give 6. A jam goal is reduced by the jam on the board, so 50 with 12 jam
            // elements gives 38. Other goals add up: entries of 10 and 5 for one mission give 15,
            // plus whatever the caller's dictionary held.
            missionList[mission] = (mission, pair[1]) switch
            {
                (Mission_Chocolate, AllOfThem) => countOf(Ele_Chocolate) + countOf(Ele_WhiteChoc),
                (Mission_Marshmallow, AllOfThem) => countOf(Ele_Marshmallow_Lump),
                (Mission_Jam, _) => count + pair[1] - countOf(Ele_Jam),
                _ => count + pair[1],
            };
        }

        int countOf(MyElement element) => elements.GetValueOrDefault(element);
    }

    public void AddElementDic(IDictionary<MyElement, int> elementTypeList, MyElement element)
    {
        elementTypeList.TryGetValue(element, out int count);
        elementTypeList[element] = count + 1;
    }

    /// <summary>Counts the elements of a board by kind.</summary>
    void loadElementCountOnChessBoardWithData(LevelNode elementData, IDictionary<MyElement, int> elementTypeList, int dataVersion)
    {
        foreach (LevelNode cell in elementData.Items.SelectMany(row => row.Items))
        {
            foreach (ElementRecord record in readElements(cell, dataVersion)) AddElementDic(elementTypeList, record.type);
        }
    }

    void scanPieces(LevelNode node, IDictionary<MyElement, int> elementTypeList)
    {
        foreach (int[] pair in node.Items.SelectMany(row => row.Groups(2)))
        {
            // The first matching arm wins, so the order matters: a walnut with the gift effect
            // counts as a walnut, but a balloon with it counts as a gift. Pieces that match no arm
            // are not counted.
            MyElement element = ((PiecesType)pair[0], (PiecesEffectType)pair[1]) switch
            {
                (PiecesType_Liquorice, _) => Ele_Liquorice,
                (PiecesType_Walnut, _) => Ele_Waltnut,
                (PiecesType_Shell, _) => Ele_Shell,
                (PiecesType_Coin, _) => Ele_Coin,
                (_, PiecesEffect_Gift) => Ele_Gift,
                (_, PiecesEffect_Chameleon) => Ele_Chameleon,
                (PiecesType_Balloon, _) => Ele_Balloon,
                _ => Ele_None,
            };
            if (element != Ele_None) AddElementDic(elementTypeList, element);
        }
    }

    /// <summary>Adds elements that the goals ask for, because they may appear only during the game.</summary>
    static void scanMissionElements(LevelNode node, IDictionary<MyElement, int> elementTypeList)
    {
        foreach (int[] pair in node.Groups(2))
        {
            MyElement element = (MissionTypeEnum)pair[0] switch
            {
                Mission_CollectA => Ele_CollectA,
                Mission_CollectB => Ele_CollectB,
                Mission_BearBottomIce => Ele_BearBottomIce,
                Mission_BearInHoney => Ele_BearInHoney,
                _ => Ele_None,
            };
            // Replaces a tally from the board with the goal's number instead of adding to it.
            if (element != Ele_None) elementTypeList[element] = pair[1];
        }
    }
}
