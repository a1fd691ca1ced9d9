/*
 * Feeds JSON texts to the level loader and checks its outcomes: an InvalidDataException, warnings
 * sent to MatchLog.Receiver, or a filled MatchDataPool. Many tests load through
 * TestBoard.LoadJson; two work on the shared GameDirector.getInstance() and call TestBoard.Reset
 * first, so that they start from a known state. The listing tests call LevelDataLoader directly
 * with a dictionary that it fills. In the JSON, "element" and "color" are lists of rows, while
 * messages give a cell as (column, row).
 */
namespace MatchThree.Tests;

public class LevelDataTests
{
    /// <summary>
    /// In "element" the outer index is the row and the inner one the column, so [[[], [], [14, 1]]]
    /// puts element 14 at (2, 0). A row of "color" is flat, two numbers per cell: the "A" in [1, 0,
    /// "A", 0] is the third number and belongs to column 1. The two weights of 2000000000 are each
    /// valid, but their sum exceeds the range of an int and must be rejected as well.
    /// </summary>
    [Theory]
    [InlineData("""{"column": 2, "row": 2, "element": [[[]], [[], [14]]]}""", "\"element\" at (1, 1): element 14 needs a level and 0 options")]
    [InlineData("""{"column": 2, "row": 2, "element": [[[], [], [14, 1]]]}""", "element 14 at (2, 0) lies outside the board (2 × 2)")]
    [InlineData("""{"column": 2, "row": 2, "element": [[[], [33, 0]]]}""", "Ele_JellyCake at (1, 0) extends beyond the board")]
    [InlineData("""{"column": 2, "row": 2, "color": [[0, 0, 0, 0], [1, 0, "A", 0]]}""", "\"color\" at (1, 1): expected a number")]
    [InlineData("""{"column": 2, "row": 2, "color": [[], [], [0, 0]]}""", "piece 0 at (0, 2) lies outside the board (2 × 2)")]
    [InlineData("""{"column": 2, "row": 2, "color": [[0, 0, 65, 0]]}""", "\"color\" at (1, 0): no piece has the number 65")]
    [InlineData("""{"mission": [1, 10, 2]}""", "\"mission\": expected groups of 2 numbers, found 3")]
    [InlineData("""{"missionLimit": [0, 20, 1, 2]}""", "\"missionLimit\": value 5 is missing, the list has 4")]
    [InlineData("""{"curtain": [{"x": 1, "y": 1, "w": 1, "h": 1, "t": 1}]}""", "\"curtain\"[0]: the key \"c\" is missing")]
    [InlineData("""{"collectExpect": [3]}""", "the key \"collectMin\" is missing")]
    [InlineData("""{"fixedDrop": {"top": [1, 0]}}""", "\"fixedDrop\": the key \"top\" is not a number")]
    [InlineData("""{"colorEnable": [1, 1, 1, 1, 1, 1, 1, 1]}""", "\"colorEnable\": 8 colours, but there are only 7")]
    [InlineData("null", "the text is empty")]
    [InlineData("""{"mission": {"a": 1}}""", "\"mission\": expected a list")]
    [InlineData("""{"column": 3000000000}""", "\"column\": 3000000000 is too large")]
    [InlineData("""{"column": -2147483648}""", "\"column\": -2147483648 is too large")]
    [InlineData("""{"row": 60000}""", "\"row\": 60000 cells; a side of the board has 1 to 32")]
    [InlineData("""{"column": -1}""", "\"column\": -1 cells; a side of the board has 1 to 32")]
    [InlineData("""{"colorEnable": [0, 1]}""", "\"colorEnable\": a level needs at least 2 kinds of pieces")]
    [InlineData("""{"colorProbability": [[0, 1, 1], [9, 0, 0]]}""", "\"colorProbability\"[1]: weights must be 0 or more, and at least one above 0")]
    [InlineData("""{"colorProbability": [[0, 2000000000, 2000000000]]}""", "\"colorProbability\"[0]: weights must be 0 or more, and at least one above 0")]
    [InlineData("""{"eggNum": 2147483647}""", "\"eggNum\": 2147483647 pieces to colour; the board has room for 81")]
    [InlineData("""{"element": [[[28, 40000, 1]]]}""", "\"element\" at (0, 0): a bear of size 40000 is larger than the board")]
    [InlineData("""{"multiCBRandomEle": [[], [[28, 32768, 1]]]}""", "\"multiCBRandomEle\"[1][0]: a bear of size 32768 is larger than the board")]
    [InlineData("""{"randomBear": [0, 0, 0, 0, 0, 0, 0, 0, 1, 2]}""", "\"randomBear\": a bear of size 5 is larger than the board")]
    [InlineData("""{"curtain": [{"x": 1, "y": 1, "w": 2000000000, "h": 1, "t": 1, "c": 1}]}""",
        "\"curtain\"[0][w]: 2000000000 columns; the board has room for 9")]
    [InlineData("""{"fixedDrop": {"8": [99, 0]}}""", "\"fixedDrop\": the spawner at (0, 8) drops kind 99; kinds are 1 to 7")]
    [InlineData("""{"column": 12, "focus": [4, 4, 12, 4]}""", "\"focus\": (12, 4) lies outside the board (12 × 9)")]
    [InlineData("""{"giftRandomEle": [15, 1, 1, 51, 1, 0, 59, 1, 1]}""",
        "\"giftRandomEle\": a gift can't turn into element 59; only pieces and obstacles of one cell are possible")]
    [InlineData("""{"transmit": [[0, 0, 2, 4], [1, 0, 2, 4]]}""", "two portals exit at (2, 4): each needs its own cell")]
    public void Invalid_data_is_reported_with_its_key_and_cell(string json, string complaint)
    {
        // Throws demands exactly this type, so an index or overflow error that escapes from the
        // loader fails the test.
        InvalidDataException error = Assert.Throws<InvalidDataException>(() => TestBoard.LoadJson(json));
        Assert.Equal($"Level: {complaint}", error.Message);
    }

    [Fact]
    public void No_list_is_longer_than_the_largest_board()
    {
        // One more than 32 × 32, the number of cells of the largest board.
        string list = string.Join(", ", Enumerable.Repeat("[0, 0]", 1025));
        InvalidDataException error = Assert.Throws<InvalidDataException>(() => TestBoard.LoadJson($"{{\"fishFixedTarget\": [{list}]}}"));
        Assert.Equal("Level: \"fishFixedTarget\": 1025 entries; no list has more than 1024", error.Message);
    }

    [Theory]
    [InlineData("", 1)]
    [InlineData("{\n\"column\": 9,\n\"row\": ", 3)]
    public void Malformed_text_is_reported_with_its_line(string text, int line)
    {
        InvalidDataException error = Assert.Throws<InvalidDataException>(() => TestBoard.LoadJson(text));
        // The remainder of the message is left open, so the test does not depend on its wording.
        Assert.StartsWith($"Level({line}): invalid JSON: ", error.Message);
    }

    [Fact]
    public void A_level_that_fails_to_load_does_not_affect_the_next()
    {
        TestBoard.Reset();
        // Here "missionLimit" has three values where at least five are needed, so loading throws.
        // The text also carries a width of 12 and a focus, which must not leak into the next
        // level.
        Assert.Throws<InvalidDataException>(() => GameDirector.getInstance().loadLevelData(
            """{"column": 12, "row": 12, "focus": [4, 4], "colorEnable": [1, 1, 1, 1, 1], "missionLimit": [0, 20, 1]}""", 0, 0));

        // Leaves out "column" and "focus" on purpose: the width has to be the default 9, not the
        // 12 of the failed level, and the focus list has to be empty.
        GameDirector.getInstance().loadLevelData("""{"row": 9, "colorEnable": [1, 1, 1, 1, 1]}""", 0, 0);
        Assert.Equal(9, GameDirector.getInstance()._level._tiles.GetLength(0));
        Assert.Empty(GameDirector.getInstance().getOverSizeChessboardFocusData());
    }

    /// <summary>
    /// An empty warning means that the level must load silently. In the third case, for instance,
    /// the snow is on the board, so the goal for it can be met.
    /// </summary>
    [Theory]
    [InlineData("\"mission\": [99, 5]", "there is no goal with the number 99")]
    [InlineData("\"mission\": [10, 5]", "the goal Mission_Snow needs items that the level neither contains nor drops")]
    [InlineData("\"element\": [[[15, 1, 14, 1]]], \"mission\": [10, 1, 9, 1, 1, 5]", "")]
    [InlineData("\"giftRandomEle\": [15, 1, 1], \"liqMinCount\": 1, \"eVersion\": 3, \"mission\": [10, 1, 30, 1, 12, 3]", "")]
    [InlineData("\"element\": [[[2, 0, 14, 1]]]", "Ele_Ice at (0, 0) is outside the cells of the board")]
    [InlineData("\"element\": [[[1, 1, 1, 1]]]", "there are two spawners at (0, 0); the second one is ignored")]
    [InlineData("\"element\": [[[15, 0]]]", "Ele_Snow at (0, 0) has level 0, so no hit can remove it")]
    [InlineData("\"element\": [[[22, 1, 15, 1]]]", "Ele_Snow at (0, 0) replaces what is already there")]
    [InlineData("\"color\": [[1, 0]], \"element\": [[[2, 1]]]", "Ele_Hole at (0, 0) replaces what is already there")]
    [InlineData("\"color\": [[1, 0]], \"element\": [[[15, 1]]]", "Ele_Snow at (0, 0) replaces what is already there")]
    public void Suspicious_level_data_causes_warnings(string json, string warning)
    {
        TestBoard.Reset();
        List<string> warnings = [];
        // Installed before loading, since the warnings arise while the level is read.
        MatchLog.Receiver = warnings.Add;
        GameDirector.getInstance().loadLevelData($"{{\"colorEnable\": [1, 1, 1, 1, 1], {json}}}", 0, 0);
        // The whole list is compared, so an additional warning fails the test as much as a missing
        // one.
        Assert.Equal(warning == "" ? [] : [$"Level: {warning}"], warnings);
    }

    [Fact]
    public void A_level_needs_little_more_than_a_size()
    {
        // The fraction of 8.9 is cut off rather than rounded, and the unknown key "comment" causes
        // no error.
        MatchDataPool level = TestBoard.LoadJson("""{"column": 7, "row": 8.9, "comment": "ignored"}""");
        Assert.Equal((7, 8), (level._tiles.GetLength(0), level._tiles.GetLength(1)));
        // No colours are enabled, so there is no kind to draw and the result is -1.
        Assert.Equal(-1, (int)level.randomGetPiecesType(true));
        Assert.Empty(level.missionTargetList);
    }

    /// <summary>
    /// The meaning of the second number depends on the kind. For 11, a walnut, it is the level, and
    /// 0 becomes 1. For the colours it is the effect: 7 keeps colour B and adds a gift, whereas 3
    /// makes a horizontal line without a colour.
    /// </summary>
    [Theory]
    [InlineData("[11, 0]", PiecesType_Walnut, PiecesEffect_None, 1)]
    [InlineData("[11, 3]", PiecesType_Walnut, PiecesEffect_None, 3)]
    [InlineData("[2, 7]", PiecesType_B, PiecesEffect_Gift, 0)]
    [InlineData("[2, 3]", PiecesType_None, PiecesEffect_Horizontal, 0)]
    [InlineData("[0, 5]", PiecesType_None, PiecesEffect_Color, 0)]
    public void A_fixed_piece_has_a_kind_and_an_effect_or_a_level(string cell, PiecesType type, PiecesEffectType effect, int level)
    {
        Pieces piece = TestBoard.LoadJson($"{{\"color\": [{cell}]}}").getPiecesWithPos(0, 0)!;
        Assert.Equal((type, effect, level), (piece.PiecesType, piece.EffectType, piece.ItemLevel));
    }

    [Fact]
    public void Older_formats_keep_their_meaning()
    {
        // One text read under several versions: the cell at (0, 0) has a spawner with the value 4,
        // and the cell at (1, 0) holds a vine and ice.
        const string board = "\"element\": [[[1, 4], [16, 1, 14, 2]]]";
        MatchDataPool first = TestBoard.LoadJson($"{{\"eVersion\": 1, {board}, \"PO_MinNum\": 3}}");
        // Version 1 turns the spawner value 4 into 15; version 2 below keeps it as 4.
        Assert.Equal(15, first._items[0, 0].getFixedTypeItem(Ele_PiecesCreate)!.ItemLevel);
        Assert.Equal(2, first._items[1, 0].getFixedTypeItem(Ele_Ice)!.ItemLevel);
        // The minimum comes from the key "PO_MinNum", which this version applies to liquorice.
        Assert.Equal(3, first.elementDropControlInfoMap[DropElementType_Liquorice].minNumOnChessboard);

        MatchDataPool second = TestBoard.LoadJson($"{{\"eVersion\": 2, {board}}}");
        Assert.Equal(4, second._items[0, 0].getFixedTypeItem(Ele_PiecesCreate)!.ItemLevel);

        // Since version 4 of the format, a vine is followed by its side, so the ice after it has no level here.
        Assert.Throws<InvalidDataException>(() => TestBoard.LoadJson($"{{\"eVersion\": 4, {board}}}"));
    }

    [Fact]
    public void The_elements_of_a_level_can_be_listed_without_loading_it()
    {
        // The loader adds its findings to this dictionary.
        Dictionary<MyElement, int> elements = [];
        new LevelDataLoader(new MatchDataPool()).loadElementTypeWithData("""
            {
                "eVersion": 4, "colorEnable": [1, 1, 1, 1, 0, 0, 1], "color": [[11, 1, 3, 7]],
                "element": [[[38, 2], [26, 1]]], "transmit": [[0, 0, 1, 0], [2, 0, 3, 0]],
                "liqMinCount": 2, "randomBear": [3, 0], "mission": [24, 6]
            }
            """, elements);
        // The values are not all amounts: two portals are given in "transmit", yet entrance and
        // exit are listed with 1.
        Assert.Equal(new Dictionary<MyElement, int>
        {
            [Ele_Waltnut] = 1,
            [Ele_Gift] = 1,
            [Ele_Balloon] = 1,
            [Ele_Marshmallow_Lump] = 1,
            [Ele_ChocMachine] = 1,
            [Ele_Transmit_In] = 1,
            [Ele_Transmit_Out] = 1,
            [Ele_Liquorice] = 1,
            [Ele_BearBottomIce] = 6,
            [Ele_Chocolate] = 1,
        }, elements);
    }

    /// <summary>
    /// Jam already on the board is deducted: 10 wanted, 2 present, 8 left. A count of 999 is
    /// replaced by what the level contains, here 2 and in the next case 0. Two entries for the same
    /// goal are added, 20 + 5 = 25.
    /// </summary>
    [Theory]
    [InlineData("""{"eVersion": 3, "mission": [25, 10], "element": [[[34, 1], [34, 1]]]}""", Mission_Jam, 8)]
    [InlineData("""{"eVersion": 3, "mission": [11, 999], "element": [[[22, 1], [31, 2]]]}""", Mission_Chocolate, 2)]
    [InlineData("""{"mission": [11, 999]}""", Mission_Chocolate, 0)]
    [InlineData("""{"mission": [1, 20, 1, 5]}""", Mission_ColorA, 25)]
    public void The_goals_of_a_level_can_be_listed_without_loading_it(string json, MissionTypeEnum mission, int count)
    {
        OrderedDictionary<MissionTypeEnum, int> goals = [];
        new LevelDataLoader(new MatchDataPool()).loadMissionWithData(json, goals);
        Assert.Equal(count, goals[mission]);
    }
}
