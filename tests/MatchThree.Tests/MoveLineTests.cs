/*
 * Checks how the flow of a board is derived from its drawing: the lines that lead back from the
 * ends of the flow, the cell a piece moves to next, and the faults reported for useless portals,
 * loops and too many paths. The tests load a small board through TestBoard, then query the
 * resulting MatchDataPool or examine the warning or exception. Cells are given as column and row,
 * and row 0 is the bottom line of a drawing.
 */
namespace MatchThree.Tests;

public class MoveLineTests
{
    /// <summary>Lines are lists of cells, from the end of the flow back to its start.</summary>
    [Theory]
    [InlineData("straight down", """
        . .
        . .
        . .
        """, "00 01 02, 10 11 12")]
    [InlineData("two feeders share what lies below them, and the upper one carries the line on", """
        . . -
        . . .
        flow:
        . . .
        . < .
        """, "00 01, 00 10 11, 20")]
    [InlineData("cells that point at each other both end", """
        . .
        flow:
        > <
        """, "00, 10")]
    [InlineData("a portal goes on where the board ends", """
        . .
        . .
        portal:
        . A
        a .
        """, "10 11 00 01")]
    [InlineData("a portal over a cell that flows on is not used from there", """
        . . .
        . . .
        portal:
        a A .
        . . .
        """, "00 01, 10 11, 20 21")]
    [InlineData("an end stops the flow from above", """
        .
        e
        .
        e: end
        """, "00, 01 02")]
    public void The_flow_is_followed_back_from_its_ends(string name, string text, string lines)
    {
        MatchDataPool level = TestBoard.Load(text);
        string found = string.Join(", ", level.totalMoveLineList.Select(line => string.Join(' ', line.Select(pos => $"{pos.column}{pos.row}"))));
        // The joined text is compared, so the order of the lines counts as well as their cells.
        Assert.True(lines == found, $"{name}: {found}");
    }

    [Fact]
    public void Pieces_leave_a_cell_in_its_direction_and_then_through_its_portal()
    {
        MatchDataPool level = TestBoard.Load("""
            . .
            . .
            portal:
            . A
            a .
            """);
        Assert.True(level.findTargetColumnRow(new CoordinateInt(0, 1), out int column, out int row));
        Assert.Equal((0, 0), (column, row));
        // Nothing lies below (0, 0), so its portal leads on to the exit at (1, 1) in the top row.
        Assert.True(level.findTargetColumnRow(new CoordinateInt(0, 0), out column, out row));
        Assert.Equal((1, 1), (column, row));
        Assert.False(level.findTargetColumnRow(new CoordinateInt(1, 0), out _, out _));
    }

    /// <summary>If the portals were ignored, a search along the flow would go back and forth between the two cells forever.</summary>
    [Fact]
    public void Portals_carry_on_two_flows_that_meet()
    {
        MatchDataPool level = TestBoard.Load("""
            . . - . - .
            flow:
            > < . . . .
            portal:
            a b . A . B
            """);
        // The arrow of cell 0 points at cell 1, yet the target is the exit in column 3.
        Assert.True(level.findTargetColumnRow(new CoordinateInt(0, 0), out int column, out _));
        Assert.Equal(3, column);
        Assert.True(level.findTargetColumnRow(new CoordinateInt(1, 0), out column, out _));
        Assert.Equal(5, column);
    }

    [Fact]
    public void An_unreachable_portal_is_reported()
    {
        using TestBoard board = new("board:\nA B C\nB A *\nportal:\na A .\n. . .");
        // The cell below the portal entry takes the pieces first, so the portal has no use.
        Assert.Equal("test: the portal at (0, 1) has no effect: pieces flow on to the next cell", Assert.Single(board.Warnings));
    }

    /// <summary>Every column has two ways into the next one, so the number of paths to the last cell doubles thirteen times.</summary>
    [Fact]
    public void A_flow_with_too_many_paths_is_rejected()
    {
        // Thirteen doublings give 8192 paths, above the limit of 4096; twelve would just reach it.
        string portals = string.Join(", ", Enumerable.Range(0, 13).Select(i => $"[{i}, 0, {i + 1}, 1], [{i}, 0, {i + 1}, 0]"));
        InvalidDataException error =
            Assert.Throws<InvalidDataException>(() => TestBoard.LoadJson($"{{\"column\": 14, \"row\": 2, \"transmit\": [{portals}]}}"));
        Assert.Contains("more than 4096 flow paths", error.Message);
    }

    /// <summary>
    /// In the first case (0, 1) flows to (1, 1), (1, 0), (0, 0) and back to (0, 1).
    /// </summary>
    [Theory]
    [InlineData("closed", """
        . .
        . .
        flow:
        > v
        ^ <
        """)]
    [InlineData("closed by a portal above an end", """
        . . .
        . . .
        . . .
        flow:
        . > v
        . ^ v
        . ^ <
        portal:
        . . a
        . . .
        A . .
        """)]
    public void A_circular_flow_is_rejected(string name, string text)
    {
        InvalidDataException error = Assert.Throws<InvalidDataException>(() => TestBoard.Load(text));
        // The pattern leaves open which cell of the loop is named.
        Assert.Matches(@"^test: the flow of the board forms a loop through \(\d, \d\)$", error.Message);
        Assert.NotEmpty(name);
    }
}
