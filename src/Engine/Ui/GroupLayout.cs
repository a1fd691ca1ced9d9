using System.Numerics;

namespace Engine;

/// <summary>The base class of rows, columns and grids. Inactive children are skipped.</summary>
public abstract class GroupLayout : Layout
{
    readonly List<Node> members = [];

    /// <summary>The space between the children and the edges: left, bottom, right, top.</summary>
    public Vector4 Padding { get; set; }

    /// <summary>The alignment of the children if there is space left: (0, 0) is the lower left, (1, 1) the upper right.</summary>
    public Vector2 Align { get; set; } = new(0.5f);

    /// <summary>Whether the rectangle adapts to the width of its content.</summary>
    public bool FitsWide { get; set; }

    /// <summary>Whether the rectangle adapts to the height of its content.</summary>
    public bool FitsHigh { get; set; }

    /// <summary>The size of the content with its padding, when it was last arranged.</summary>
    public Vector2 ContentSize { get; private set; }

    public override void Arrange()
    {
        if (Node.Box is not { } box) return;
        members.Clear();
        foreach (Node child in Node.Children)
            if (Counts(child)) members.Add(child);

        var padding = new Vector2(Padding.X + Padding.Z, Padding.Y + Padding.W);
        Vector2 content = Measure(members, box.Size - padding);
        ContentSize = content + padding;
        Vector2 size = box.Size;
        var fitted = new Vector2(FitsWide ? ContentSize.X : size.X, FitsHigh ? ContentSize.Y : size.Y);
        if (fitted != size) box.Size = fitted;

        Vector2 lowerLeft = box.Min + new Vector2(Padding.X, Padding.Y) + Align * (fitted - ContentSize);
        Place(members, lowerLeft, content);
    }

    /// <summary>Calculates the size that all children take together.</summary>
    protected abstract Vector2 Measure(List<Node> members, Vector2 room);

    /// <summary>Positions the children in an area of that size.</summary>
    protected abstract void Place(List<Node> members, Vector2 lowerLeft, Vector2 size);

    /// <summary>Moves a child so that the lower left corner of its rectangle is at a point.</summary>
    protected static void PutAt(Node child, Vector2 lowerLeft) => child.Position = lowerLeft + child.Box!.Pivot * child.Box.Size;

    protected override int State()
    {
        var state = new HashCode();
        state.Add(Node.Box?.Size);
        state.Add(Padding);
        state.Add(Align);
        IReadOnlyList<Node> children = Node.Children;
        for (int i = 0; i < children.Count; i++)
        {
            Node child = children[i];
            if (!child.IsActive || child.Box is not { } box) continue;
            state.Add(child.Id);
            state.Add(box.Size);
        }
        return state.ToHashCode();
    }

    static bool Counts(Node child) => child is { IsActive: true, Box: not null } && child.Get<OutOfLayout>() is null;
}

/// <summary>Arranges children side by side, starting on the left.</summary>
public sealed class RowLayout : GroupLayout
{
    public float Spacing { get; set; }

    /// <summary>Whether the row is scaled down if its children would take more space than it has.</summary>
    public bool ShrinksToFit { get; set; }

    public override void Arrange()
    {
        base.Arrange();
        if (ShrinksToFit && Node.Box is { } box) Node.Scale = new(MathF.Min(box.Width / ContentSize.X, 1));
    }

    protected override Vector2 Measure(List<Node> members, Vector2 room)
    {
        Vector2 size = new(Spacing * Math.Max(members.Count - 1, 0), 0);
        foreach (Node child in members) size = new Vector2(size.X + child.Box!.Width, MathF.Max(size.Y, child.Box.Height));
        return size;
    }

    protected override void Place(List<Node> members, Vector2 lowerLeft, Vector2 size)
    {
        foreach (Node child in members)
        {
            PutAt(child, lowerLeft + new Vector2(0, (size.Y - child.Box!.Height) * Align.Y));
            lowerLeft.X += child.Box.Width + Spacing;
        }
    }

    protected override int State() => HashCode.Combine(base.State(), Spacing);
}

/// <summary>Arranges children below each other, starting at the top.</summary>
public sealed class ColumnLayout : GroupLayout
{
    public float Spacing { get; set; }

    protected override Vector2 Measure(List<Node> members, Vector2 room)
    {
        Vector2 size = new(0, Spacing * Math.Max(members.Count - 1, 0));
        foreach (Node child in members) size = new Vector2(MathF.Max(size.X, child.Box!.Width), size.Y + child.Box.Height);
        return size;
    }

    protected override void Place(List<Node> members, Vector2 lowerLeft, Vector2 size)
    {
        float top = lowerLeft.Y + size.Y;
        foreach (Node child in members)
        {
            top -= child.Box!.Height;
            PutAt(child, new Vector2(lowerLeft.X + (size.X - child.Box.Width) * Align.X, top));
            top -= Spacing;
        }
    }

    protected override int State() => HashCode.Combine(base.State(), Spacing);
}

/// <summary>Arranges children in cells of the same size, row by row from the upper left.</summary>
public sealed class GridLayout : GroupLayout
{
    public Vector2 CellSize { get; set; } = new(100);

    public Vector2 Spacing { get; set; }

    /// <summary>The number of cells in a row. 0 means as many as fit.</summary>
    public int Columns { get; set; }

    /// <summary>The number of cells in a row when the grid was last arranged.</summary>
    public int ShownColumns { get; private set; } = 1;

    protected override Vector2 Measure(List<Node> members, Vector2 room)
    {
        int fitting = (int)MathF.Max(1, (room.X + Spacing.X + 0.01f) / MathF.Max(CellSize.X + Spacing.X, 0.01f));
        ShownColumns = Columns > 0 ? Columns : fitting;
        int rows = (members.Count + ShownColumns - 1) / ShownColumns;
        var cells = new Vector2(Math.Min(ShownColumns, members.Count), rows);
        return Vector2.Max(cells * (CellSize + Spacing) - Spacing, Vector2.Zero);
    }

    protected override void Place(List<Node> members, Vector2 lowerLeft, Vector2 size)
    {
        for (int i = 0; i < members.Count; i++)
        {
            Vector2 cell = new Vector2(i % ShownColumns, i / ShownColumns + 1) * (CellSize + Spacing);
            members[i].Box!.Size = CellSize;
            PutAt(members[i], new Vector2(lowerLeft.X + cell.X, lowerLeft.Y + size.Y + Spacing.Y - cell.Y));
        }
    }

    protected override int State() => HashCode.Combine(base.State(), Spacing, CellSize, Columns);
}

/// <summary>Adapts its rectangle to the size of its text.</summary>
public sealed class TextFit : Layout
{
    public bool GrowsWide { get; set; }

    public bool GrowsHigh { get; set; }

    /// <summary>The width at which a text that grows sideways is wrapped. 0 means no limit.</summary>
    public float MaxWidth { get; set; }

    public override void Arrange()
    {
        if (Node.Box is not { } box || Node.Get<Label>() is not { } label) return;
        if (GrowsWide) box.Width = MaxWidth > 0 ? MathF.Min(label.PreferredWidth, MaxWidth) : label.PreferredWidth;
        if (GrowsHigh) box.Height = label.PreferredHeight;
    }

    protected override int State() => Node.Get<Label>() is { } label && Node.Box is { } box
        ? HashCode.Combine(label.Version, box.Size, GrowsWide, GrowsHigh, MaxWidth)
        : 0;
}
