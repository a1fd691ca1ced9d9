/*
 * Checks row, column and grid layouts against sums of known sizes, in a headless world whose root
 * canvas is new for each test. Make adds a layout to a sized node, and Part adds plain sized
 * children to it. Each test sets up the properties and children, lets world.Step or
 * Layouts.Rebuild arrange them, and then reads boxes, positions or scales.
 */
using System.Numerics;

namespace Engine.Tests;

public class LayoutTests
{
    readonly World world = new(new HeadlessBackend());
    readonly Node root;

    public LayoutTests() => root = RootCanvas.Create(world).Node;

    [Fact]
    public void A_row_skips_hidden_children_and_fits_its_content()
    {
        RowLayout row = Make<RowLayout>("row", root, 500, 100);
        (row.Spacing, row.Padding, row.FitsWide) = (10, new Vector4(20, 0, 30, 0), true);
        Node[] parts = [Part(row.Node, 100, 50), Part(row.Node, 60, 50), Part(row.Node, 80, 100)];
        parts[1].IsActive = false;
        world.Step();
        Assert.Equal(20 + 100 + 10 + 80 + 30, row.Node.Box!.Width, 3);
        // Positions are centres, measured from the middle of the row, which is 240 wide: -120 + 20
        // + 50 = -50, then 0 + 10 + 40 = 50.
        Assert.Equal([-50, 50], [parts[0].Position.X, parts[2].Position.X]);
        Assert.Equal(0, parts[0].Position.Y, 3);

        parts[1].IsActive = true;
        world.Step();
        // The shown part adds its 60 and one more gap of 10.
        Assert.Equal(310, row.Node.Box.Width, 3);
    }

    [Theory]
    [InlineData(2, 1)]
    [InlineData(4, 0.5)]
    public void A_row_shrinks_only_if_its_content_is_too_wide(int parts, float scale)
    {
        RowLayout row = Make<RowLayout>("row", root, 230, 100);
        (row.Spacing, row.ShrinksToFit) = (20, true);
        for (int i = 0; i < parts; i++) Part(row.Node, 100, 50);
        world.Step();
        // Two parts need 220 of the 230 and keep their scale. Four need 460, so the row shrinks to
        // 230 / 460 = 0.5.
        Assert.Equal(new Vector2(scale), row.Node.Scale);
    }

    [Fact]
    public void A_column_adapts_to_its_text_immediately()
    {
        ColumnLayout outer = Make<ColumnLayout>("outer", root, 400, 10);
        ColumnLayout inner = Make<ColumnLayout>("inner", outer.Node, 400, 10);
        (outer.FitsHigh, inner.FitsHigh) = (true, true);
        Label label = Part(inner.Node, 400, 10).Add<Label>();
        label.GrowsHigh = true;
        foreach (string text in (string[])["one", "one\ntwo", "one\ntwo\nthree"])
        {
            label.Text = text;
            // No step runs in this loop, so this one call has to resize the inner column before
            // the outer one.
            Layouts.Rebuild(outer.Node);
            Assert.Equal(label.PreferredHeight, outer.Node.Box!.Height, 3);
        }
        label.Text = "one";
        world.Step();
        Assert.Equal(label.PreferredHeight, outer.Node.Box!.Height, 3);
    }

    [Theory]
    [InlineData(0, 3)]
    [InlineData(2, 2)]
    public void A_grid_wraps_into_rows_from_the_top_left(int columns, int expected)
    {
        GridLayout grid = Make<GridLayout>("grid", root, 340, 500);
        (grid.CellSize, grid.Spacing, grid.Columns, grid.Align) = (new Vector2(100, 80), new Vector2(10, 20), columns, new Vector2(0, 1));
        Node[] cells = [.. Enumerable.Range(0, 4).Select(_ => Part(grid.Node, 1, 1))];
        world.Step();
        // With 0 columns the width decides: three cells take 320 of 340, four would take 430.
        Assert.Equal(expected, grid.ShownColumns);
        // Half a cell inwards from the corner at (-170, 250). The next cells follow 110 to the
        // right and 100 down.
        Assert.Equal(new Vector2(-120, 210), cells[0].Position);
        Assert.Equal(new Vector2(-10, 210), cells[1].Position);
        Assert.Equal(new Vector2(-120, 110), cells[expected].Position);
    }

    static T Make<T>(string name, Node parent, float width, float height) where T : Layout, new()
    {
        var node = new Node(name, parent);
        node.AddBox().Size = new Vector2(width, height);
        return node.Add<T>();
    }

    static Node Part(Node parent, float width, float height)
    {
        var node = new Node("part", parent);
        node.AddBox().Size = new Vector2(width, height);
        return node;
    }
}
