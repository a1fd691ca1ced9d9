using MatchThree;

namespace Hedgerow;

/// <summary>The number of pooled objects to create before a level starts.</summary>
static class BattlePreloads
{
    /// <summary>Objects needed by an element: as many as the level has of that element, but at least the last number.</summary>
    static readonly (MyElement Element, int[] Ids, int Least)[] ByElement =
    [
        (Ele_Vine, [170, 57], 10), (Ele_ChocMachine, [169], 1), (Ele_ColourStone, [6, 7, 8, 9, 10, 11], 0),
        (Ele_Gift, [12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22, 23], 0), (Ele_IceBrick, [24, 25, 26, 27, 28], 10),
        (Ele_Ice, [29, 30], 5), (Ele_Jam, [168], 10), (Ele_Snow, [31, 32, 33, 34, 35], 10), (Ele_WhiteChoc, [36, 37, 166], 10),
        (Ele_Liquorice, [39, 40, 41], 0), (Ele_Chocolate, [5, 165], 1), (Ele_BearBottomIce, [156, 87], 0),
        (Ele_Transmit_In, [161], 1), (Ele_Transmit_Out, [162], 1), (Ele_JellyBomb, [175, 67, 157], 0), (Ele_JellyCake, [68, 215], 0),
        (Ele_Egg, [167, 127], 0), (Ele_Mushroom, [105, 106, 189], 0), (Ele_Marshmallow_Lump, [187, 107], 0),
        (Ele_Marshmallow_Net, [186], 0), (Ele_BlackCandy, [103, 104, 188], 0), (Ele_IceBox, [108], 0),
        (Ele_HardStone, [109, 110, 111], 0), (Ele_Fly, [174], 1), (Ele_CollectOut, [196], 1), (Ele_Fence, [101], 1),
        (Ele_Honey, [102, 193], 0), (Ele_MailBox, [192, 160, 118], 0), (Ele_FruitDish, [213], 1), (Ele_Curtain, [214], 1),
        (Ele_Lamp, [194, 119], 0), (Ele_PoppingCandy, [199, 60, 61, 62], 0), (Ele_Shell, [200, 120, 121], 0),
        (Ele_SafeBox, [201, 132, 133, 134, 135, 136], 0), (Ele_Potion, [148, 149, 150, 151, 152, 153, 154, 217], 0), (Ele_Drill, [219], 0),
        (Ele_DoubleBox, [220], 0), (Ele_MagicBox, [225, 230], 0), (Ele_MagicBox, [221, 231], 4), (Ele_MagicStone, [232], 8),
        (Ele_RocketShell, [226, 227, 233], 0), (Ele_Coin, [234], 0), (Ele_CollectionCreator, [222, 235], 0),
    ];

    /// <summary>Objects needed by every level.</summary>
    static readonly (int Count, int[] Ids)[] Always =
    [
        (100, [216]), (25, [2]), (20, [42, 43, 44, 45, 46, 47, 70, 176]), (15, [125, 183]),
        (10, [51, 58, 59, 73, 74, 75, 76, 77, 78, 79, 80, 81, 82, 83, 84, 85, 95, 96, 97, 98, 99, 100, 177, 178, 182, 237]),
        (5, [54, 55, 69, 86, 94, 126, 198]), (4, [123, 124]), (2, [48, 52, 53, 63, 64, 65, 66, 128, 129, 130, 131]),
        (1, [3, 56, 71, 72, 112, 113, 171, 172, 179, 180, 195, 197, 218]),
    ];

    public static Dictionary<int, int> Of(IReadOnlyDictionary<MyElement, int> elements)
    {
        var counts = new Dictionary<int, int>();
        foreach ((int count, int[] ids) in Always)
            foreach (int id in ids) counts[id] = count;
        if (GameDirector.getInstance().isMoveWithMultiDirection()) counts[(int)EBattleAnimatorType.Ani_MoveLine] = 30;
        foreach ((MyElement element, int[] ids, int least) in ByElement)
        {
            if (!elements.TryGetValue(element, out int count)) continue;
            foreach (int id in ids) counts[id] = Math.Max(least, count);
        }
        // Views of pieces are needed first, and all at once.
        counts[(int)EBattleGameObjectType.BattlePieces] = MatchDataPool.TotalNumColumns * MatchDataPool.TotalNumRows;
        return counts;
    }
}
