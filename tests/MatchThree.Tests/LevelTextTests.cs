/*
 * Checks the text format for levels, from its error messages to the board that it produces. Errors
 * are provoked through LevelText.ToJson, the helper cells are read through LevelText.Read, and the
 * other tests load a text with TestBoard.Load and inspect the resulting MatchDataPool. In the
 * pictures the last line is row 0 and columns count from the left, so "01" in an expected string
 * means column 0, row 1.
 */
using Levels.Text;

namespace MatchThree.Tests;

public class LevelTextTests
{
    const string Head = "moves 20\ngoals 5 A\ncolours A B C D\nstars 1 2 3\n";

    [Theory]
    [InlineData(". .\n. x", "6,3", "'x' is not defined. Add a line like \"x: snow 2\"")]
    [InlineData(". .\n. . .", "6,5", "this row has 3 cells, the board is 2 wide")]
    [InlineData(". x\n. .\nx: snwo 2", "7,4", "unknown element 'snwo'")]
    [InlineData(". x\n. .\nx: snow 2 3", "7,11", "unexpected '3'")]
    [InlineData(". x\n. x\nx: jelly cake", "5,3", "'x' covers 2 × 2 cells; write it in each of them")]
    [InlineData(". .\n. .\nice:\n1 1", "7,1", "the picture 'ice' has 1 rows, the board has 2")]
    [InlineData(". .\n. .\nfrost:\n1 1\n1 1", "7,1", "unknown picture 'frost'")]
    [InlineData(". .\n. .\nportal:\na .\n. .", "8,1", "every portal needs a lower-case letter")]
    [InlineData(". .\n. .\nhelpers:\n* .\n. .", "7,1", "* and | are given together")]
    [InlineData("x .\n. .\nx: chocolate, snow", "5,1", "snow can't be placed: chocolate is already there")]
    [InlineData("x .\n. .\nx: vine, marshmallow 2", "5,1", "marshmallow can't be placed: vine is already there")]
    [InlineData("s s\ns s\nsnow:\n. .\n. 1\ns: safe box", "9,3", "snow can't be placed: safe box is already there")]
    [InlineData(". .\nmoves 3", "6,1", "'moves' is set twice")]
    [InlineData(". .\nmove 3", "6,1", "unknown setting 'move'")]
    [InlineData("board:\n..\n..", "6,1", "put a space between the symbols of a row")]
    [InlineData(". .\n. ..", "6,3", "put a space between the symbols of a row")]
    [InlineData(". .\nboard:\n. .", "6,1", "the picture 'board' is drawn twice")]
    [InlineData("board:\n# . .", "5,1", "the picture 'board' has no rows")]
    [InlineData(". .\nice:\n1 A", "7,3", "'A' has no meaning in this picture")]
    [InlineData(". a\n. .", "5,3", "'a' is not defined. Add a line like \"a: snow 2\", or write the colour as 'A'")]
    [InlineData(". .\ndrops 3 snow", "6,9", "expected something that drops")]
    [InlineData(". .\nodds 3 G", "6,8", "expected a colour")]
    [InlineData(". .\ngifts 5 snow 2, 1 curtain", "6,19", "a gift can't turn into this")]
    public void An_error_is_reported_with_its_position(string text, string place, string complaint)
    {
        LevelTextException error = Assert.Throws<LevelTextException>(() => LevelText.ToJson("Level_3.level", Head + text));
        // Only the beginning is compared, so an entry may give a shortened complaint.
        Assert.StartsWith($"Level_3.level({place}): error: {complaint}", error.Message);
    }

    /// <summary>
    /// @ lies at (0, 0), * at (1, 1) and | at (2, 0). The cells of * and | appear together under
    /// Prop_3, joined by a bar, and separately under Prop_12 and Prop_13. That is why an error case
    /// above refuses * without |.
    /// </summary>
    [Fact]
    public void Helpers_that_the_player_takes_along_use_their_cells() =>
        Assert.Equal("Prop_1=(0,0)+Prop_3=(1,1)|(2,0)+Prop_12=(1,1)+Prop_13=(2,0)",
            LevelText.Read("Level_3.level", Head + "board:\n. . .\n. . .\nhelpers:\n. * .\n@ . |").HelperCells);

    /// <summary>
    /// Columns 1 to 3 are entered at the top, row 2. Column 0 has a gap there, so its spawner moves
    /// down to row 1. The cell (2, 0) lies below a gap too but gets none, because the arrow at (3,
    /// 0) feeds it from the side.
    /// </summary>
    [Fact]
    public void Spawners_are_placed_where_the_flow_enters_the_board()
    {
        MatchDataPool level = TestBoard.Load("""
            - . . .
            . . - .
            . . . .
            flow:
            . . . .
            . . . .
            . . . <
            """);
        IEnumerable<string> spawners = level.getElementList(Ele_PiecesCreate)!.Select(item => $"{item.Column}{item.Row}");
        Assert.Equal("01 12 22 32", string.Join(' ', spawners));
    }

    [Fact]
    public void Large_objects_cover_the_cells_with_their_symbol()
    {
        MatchDataPool level = TestBoard.Load("""
            j j k k k b b
            j j k k k b b
            j j k k k b b
            j j k k k b b
            b b b b . . .
            b b b b . . .
            j: jelly cake
            k: curtain 12 B
            b: bear 2, ice 1
            """);
        // The block of j is 2 wide and 4 high, so it splits into two cakes. Each is listed at its
        // upper left cell, in rows 5 and 3.
        Assert.Equal(["03", "05"], level.getElementList(Ele_JellyCake)!.Select(item => $"{item.Column}{item.Row}"));
        // The curtain covers columns 2 to 4 and rows 2 to 5. Two opposite corners are tested, and
        // the first cell to the right of it.
        Assert.True(level.isUnderCurtain(2, 2) && level.isUnderCurtain(4, 5) && !level.isUnderCurtain(5, 5));
        // Two bears of 8 cells each, with ice in every one of them.
        Assert.Equal(16, level.getElementCount(Ele_Ice));

        List<BlockBase> bears = level.getElementList(Ele_BearBottomIce)!;
        // The orientation follows from the drawn shape: 4 × 2 cells at the bottom give a rotated
        // bear, 2 × 4 cells at the right an upright one.
        Assert.Equal([(0, 1, true), (5, 5, false)], bears.Cast<ItemBearBottomIce>().Select(bear => (bear.Column, bear.Row, bear.Rotate)));
    }

    [Fact]
    public void A_belt_follows_its_arrows_and_returns_to_its_start()
    {
        MatchDataPool level = TestBoard.Load("""
            . . . .
            . . . .
            conveyor:
            > . > v
            . . . v
            """);
        // Each step is written as "from>to", with column and row.
        IEnumerable<string> steps = level.getElementList(Ele_TransBoard)!.Cast<ItemTransBoard>()
            .Select(cell => $"{cell.Column}{cell.Row}>{cell.TransColumn}{cell.TransRow}");
        // The arrow at (0, 1) points across the empty (1, 1) to the next arrow at (2, 1). The last
        // cell, (3, 0), has no arrow to point to and so leads back to the start at (0, 1).
        Assert.Equal("30>01, 01>21, 21>31, 31>30", string.Join(", ", steps));
    }

    [Fact]
    public void The_last_letters_are_invisible_portals()
    {
        MatchDataPool level = TestBoard.Load(". . . .\n. . . .\nportal:\n. . A X\na x . .");
        // The first entry is the portal a, which is shown; the second is x, one of the last
        // letters, which is hidden.
        Assert.Equal([true, false], level.getElementList(Ele_Transmit_In)!.Select(portal => ((ItemTransmit)portal).IsShowOnChessboard));
    }

    [Fact]
    public void Planned_pieces_fall_from_the_bottom_of_their_picture()
    {
        MatchDataPool level = TestBoard.Load("""
            . .
            . .
            next:
            . B
            . C
            A g
            g: balloon gift
            """);
        // Lists are keyed by the cell of the spawner, here in the top row 1. Column 0 has a single
        // planned piece, A, which is colour 1.
        Assert.Equal([(1, PiecesEffect_None)], level.fixedDropOutDataList[level.getEncodeColumnRow(0, 1)]);
        // Read upwards, column 1 gives g, C, B, so the gift at the bottom of the picture comes
        // first.
        Assert.Equal(
            [(7, PiecesEffect_Gift), (3, PiecesEffect_None), (2, PiecesEffect_None)],
            level.fixedDropOutDataList[level.getEncodeColumnRow(1, 1)]);
    }

    /// <summary>All elements that a level can name, with the layer that each occupies, and whether the board keeps a list of them.</summary>
    [Theory]
    [InlineData("ice 2", OrderType_Bottom, 2, true)]
    [InlineData("marshmallow 1", OrderType_Bottom, 1, true)]
    [InlineData("snow 5", OrderType_Pieces, 5, true)]
    [InlineData("chocolate", OrderType_Pieces, 1, true)]
    [InlineData("white chocolate 2", OrderType_Pieces, 2, true)]
    [InlineData("chocolate machine", OrderType_Pieces, 1, true)]
    [InlineData("colour stone 3 F", OrderType_Pieces, 3, true)]
    [InlineData("hard stone 2", OrderType_Pieces, 2, true)]
    [InlineData("popping candy 4", OrderType_Pieces, 4, true)]
    [InlineData("black candy 4", OrderType_Pieces, 4, true)]
    [InlineData("honey bear", OrderType_Pieces, 1, true)]
    [InlineData("egg 3", OrderType_Pieces, 3, true)]
    [InlineData("lamp 2", OrderType_Pieces, 2, true)]
    [InlineData("mushroom 2", OrderType_Pieces, 2, true)]
    [InlineData("mail box", OrderType_Pieces, 1, true)]
    [InlineData("cat nest 2 with cat", OrderType_Pieces, 2, true)]
    [InlineData("magic stone 2 left", OrderType_Pieces, 2, false)]
    [InlineData("magic box 2", OrderType_Pieces, 2, true)]
    [InlineData("rocket shell 2 standing", OrderType_Pieces, 2, true)]
    [InlineData("drill 1 right B 10 1", OrderType_Pieces, 1, true)]
    [InlineData("vine", OrderType_Top, 1, true)]
    [InlineData("ice brick 5", OrderType_Top, 5, true)]
    [InlineData("honey 3", OrderType_Top, 3, true)]
    [InlineData("ice box 2", OrderType_Top, 2, true)]
    [InlineData("fly 2", OrderType_Top, 2, true)]
    [InlineData("spawner pieces liquorice", OrderType_None, 5, true)]
    [InlineData("exit", OrderType_None, 0, false)]
    [InlineData("end", OrderType_None, 0, true)]
    [InlineData("jam", OrderType_None, 1, true)]
    [InlineData("fence 2 left", OrderType_None, 2, true)]
    [InlineData("double box", OrderType_None, 1, false)]
    public void Every_element_is_placed_on_its_layer(string element, OrderTypeEnum layer, int itemLevel, bool isListed)
    {
        // Without "spawners none" the top row would get a spawner, which would share the cell with
        // the element under test.
        MatchDataPool level = TestBoard.Load($"""
            x .
            x: A, {element}
            spawners none
            """);
        ItemBase item = level._items[0, 0].getWholeItems()[0];
        Assert.Equal((layer, itemLevel), (item.OrderType, item.ItemLevel));
        // Some kinds have no list at all, which counts as not listed.
        Assert.Equal(isListed, level.getElementList(item.ElementType)?.Contains(item) ?? false);
        // An element that is attached to a piece must refer to the very piece in its cell, which
        // is why the cell is given an A.
        if (item is IAttachedToPiece attached) Assert.Same(level.getPiecesWithPos(0, 0), attached.AttachPieces);
    }
}
