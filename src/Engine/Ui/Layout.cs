using System.Numerics;

namespace Engine;

/// <summary>Places children by a rule, at the end of a step or at once when somebody needs their places now.</summary>
public abstract class Layout : Component
{
    internal bool IsWaiting;
    internal int Depth;
    int seen;

    /// <summary>Asks for a new arrangement at the end of this step.</summary>
    public void Invalidate() => Node.World.Layouts.Add(this);

    /// <summary>Arranges the children now.</summary>
    public abstract void Arrange();

    /// <summary>A number that changes with everything the arrangement depends on.</summary>
    protected abstract int State();

    protected override void Enabled() => Invalidate();

    /// <summary>Looks every step whether something has changed: cheaper than a notice from every size and switch.</summary>
    protected override void LateUpdate()
    {
        if (State() != seen) Invalidate();
    }

    internal void ArrangeAndRemember()
    {
        Arrange();
        seen = State();
    }
}

/// <summary>Keeps its node out of the layout above it, for backgrounds and badges.</summary>
public sealed class OutOfLayout : Component;

/// <summary>The layouts of a world that wait for their turn: inner ones first, since outer ones need their sizes.</summary>
public sealed class Layouts
{
    /// <summary>Two layouts that depend on each other's size end here.</summary>
    const int MostTurns = 1000;

    readonly List<Layout> waiting = [];

    /// <summary>Arranges a node and all below it now, the innermost first.</summary>
    public static void Rebuild(Node node)
    {
        for (int i = 0; i < node.Children.Count; i++)
            if (node.Children[i].IsActive) Rebuild(node.Children[i]);
        for (int i = 0; i < node.Components.Count; i++)
            if (node.Components[i] is Layout { IsEnabled: true } layout) layout.ArrangeAndRemember();
    }

    internal void Add(Layout layout)
    {
        if (layout.IsWaiting) return;
        layout.IsWaiting = true;
        layout.Depth = Depth(layout.Node);
        waiting.Add(layout);
    }

    internal void Flush()
    {
        for (int turn = 0; waiting.Count > 0 && turn < MostTurns; turn++)
        {
            int next = 0;
            for (int i = 1; i < waiting.Count; i++)
                if (waiting[i].Depth > waiting[next].Depth) next = i;
            Layout layout = waiting[next];
            waiting.RemoveAt(next);
            layout.IsWaiting = false;
            if (!layout.IsLive) continue;
            Vector2 before = layout.Node.Box?.Size ?? default;
            layout.ArrangeAndRemember();
            if (layout.Node.Box?.Size != before) layout.Node.Parent?.Get<Layout>()?.Invalidate();
        }
    }

    static int Depth(Node node)
    {
        int depth = 0;
        for (Node? above = node.Parent; above is not null; above = above.Parent) depth++;
        return depth;
    }
}
