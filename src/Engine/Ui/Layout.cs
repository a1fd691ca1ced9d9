using System.Numerics;

namespace Engine;

/// <summary>Positions children automatically: at the end of a step, or immediately if the caller needs their positions now.</summary>
public abstract class Layout : Component
{
    internal bool IsWaiting;
    internal int Depth;
    int seen;

    /// <summary>Requests a new arrangement at the end of this step.</summary>
    public void Invalidate() => Node.World.Layouts.Add(this);

    /// <summary>Arranges the children now.</summary>
    public abstract void Arrange();

    /// <summary>A hash of everything that the arrangement depends on.</summary>
    protected abstract int State();

    protected override void Enabled() => Invalidate();

    /// <summary>Checks for changes in every step, which is cheaper than an event for every size and active flag.</summary>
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

/// <summary>Excludes its node from the layout above it, for backgrounds and badges.</summary>
public sealed class OutOfLayout : Component;

/// <summary>The pending layouts of a world. Inner ones are arranged first, because outer ones need their sizes.</summary>
public sealed class Layouts
{
    /// <summary>The maximum number of arrangements per step. It stops two layouts that depend on each other's size.</summary>
    const int MaxTurns = 1000;

    readonly List<Layout> waiting = [];

    /// <summary>Arranges a node and everything below it now, the innermost first.</summary>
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
        for (int turn = 0; waiting.Count > 0 && turn < MaxTurns; turn++)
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
