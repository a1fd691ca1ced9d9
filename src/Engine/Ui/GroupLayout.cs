using System.Numerics;

namespace Engine;

/// <summary>What rows, columns and grids share. Children that are hidden are passed over.</summary>
public abstract class GroupLayout : Layout
{
    readonly List<Node> members = [];

    /// <summary>Room between the children and the edges: left, bottom, right, top.</summary>
    public Vector4 Padding { get; set; }

    /// <summary>Where the children stand if there is room left: (0, 0) is the lower left, (1, 1) the upper right.</summary>
    public Vector2 Align { get; set; } = new(0.5f);

    /// <summary>Whether the rectangle takes the width of its content.</summary>
    public bool FitsWide { get; set; }

    /// <summary>Whether the rectangle takes the height of its content.</summary>
    public bool FitsHigh { get; set; }

    /// <summary>Size of the content with its padding, as it was arranged last.</summary>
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

    /// <summary>Size of all children as they will stand.</summary>
    protected abstract Vector2 Measure(List<Node> members, Vector2 room);

    /// <summary>Puts the children into an area of that size.</summary>
    protected abstract void Place(List<Node> members, Vector2 lowerLeft, Vector2 size);

    /// <summary>Puts the lower left corner of a child's rectangle at a point.</summary>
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

/// <summary>Places children side by side, the first one left.</summary>
public sealed class RowLayout : GroupLayout
{
    public float Spacing { get; set; }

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

/// <summary>Places children one below the other, the first one on top.</summary>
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

/// <summary>Places children in cells of one size, row by row from the upper left.</summary>
public sealed class GridLayout : GroupLayout
{
    public Vector2 CellSize { get; set; } = new(100);

    public Vector2 Spacing { get; set; }

    /// <summary>Cells in a row; 0 takes as many as fit.</summary>
    public int Columns { get; set; }

    /// <summary>Cells in a row as they were arranged last.</summary>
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

/// <summary>Gives its rectangle the size of the text in it.</summary>
public sealed class TextFit : Layout
{
    public bool GrowsWide { get; set; }

    public bool GrowsHigh { get; set; }

    /// <summary>A text that grows sideways breaks its lines at this width; 0 is none.</summary>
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
