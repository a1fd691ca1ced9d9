using System.Numerics;
using System.Reflection;

namespace Hedgerow;

/// <summary>Helpers for nodes, their sorting orders and their particles.</summary>
public static partial class Util
{
    /// <summary>Destroys a node. Does nothing if it is null.</summary>
    public static void DestroyGameObject(Node? node)
    {
        if (node.Exists()) node.Destroy();
    }

    public static void DestroyGameObject(IEnumerable<Node?>? nodes)
    {
        foreach (Node? node in nodes?.ToArray() ?? []) DestroyGameObject(node);
    }

    /// <summary>Removes all components of a type from a node, and optionally from the active nodes below it.</summary>
    public static void DestroyComponent<T>(Node? node, bool isSubtree = false) where T : Component
    {
        if (!node.Exists()) return;
        IEnumerable<T> all = isSubtree ? node.GetAll<T>().Where(found => found.Node == node || found.Node.IsActiveInTree) : node.Components.OfType<T>();
        foreach (T component in all.ToArray()) component.Remove();
    }

    /// <summary>Gives a node a canvas with its own sorting order, unless it has one.</summary>
    public static Canvas AddCanvas(Node node) => node.Get<Canvas>() ?? node.Add(new Canvas { Order = 0 });

    /// <summary>Gives a node and everything below it its own sorting order.</summary>
    public static void SetCanvasSortingOrder(Node? node, int order)
    {
        if (node.Exists()) AddCanvas(node).Order = order;
    }

    /// <summary>Removes a node's own sorting order, so that it uses that of the canvas above it.</summary>
    public static void DestroyCanvas(Node? node) => DestroyComponent<Canvas>(node);

    /// <summary>The sorting order that a node inherits from the canvases above it; -1 if there are none.</summary>
    public static int GetFirstCanvasParentSortingOrder(Node node) => node.Parent is { } parent ? OrderAt(parent) : -1;

    /// <summary>Sets the sorting order of everything that a node draws, and optionally of everything below it.</summary>
    public static void SetRendererSortingOrder(Node node, int order, bool includeChildren = false, bool includeInactive = false)
    {
        if (!SetOrder(node, order, includeChildren, includeInactive)) LogUtil.LogWarning($"'{node.Path}' draws nothing: ignoring sorting order {order}");
    }

    /// <summary>Renumbers the sorting orders at and below a node from a base, in their current sequence. Equal orders stay equal by default.</summary>
    public static void SetParticleSortingOrder(Node? node, int baseOrder, bool allDifferent = false)
    {
        if (!node.Exists()) return;
        if (node.Children.Count == 0 && node.Components.Count == 1 && node.Components[0] is Visual only)
        {
            only.Order = baseOrder;
            return;
        }
        (Visual Visual, int Order)[] visuals =
            [.. node.GetAll<Visual>().Select(visual => (visual, visual.Order ?? OrderAt(visual.Node))).OrderBy(item => item.Item2)];
        if (visuals.Length == 0) LogUtil.LogWarning($"'{node.Path}' draws nothing: ignoring sorting order {baseOrder}");
        for (int i = 0, order = baseOrder; i < visuals.Length; i++)
        {
            if (i > 0 && (allDifferent || visuals[i].Order != visuals[i - 1].Order)) order++;
            visuals[i].Visual.Order = order;
        }
    }

    public static void SetParticleLocalScale(Node node, Vector2 scale, bool includeChildren = false)
    {
        node.Scale = scale;
        for (int i = 0; includeChildren && i < node.Children.Count; i++) SetParticleLocalScale(node.Children[i], scale, true);
    }

    /// <summary>Starts all active particle effects at and below a node.</summary>
    public static void PlayParticleSystem(Node? node)
    {
        foreach (Particles particles in ActiveParticles(node)) particles.Play();
    }

    public static void StopParticleSystem(Node? node)
    {
        foreach (Particles particles in ActiveParticles(node)) particles.Stop();
    }

    /// <summary>Seconds until the last particle disappears; -1 if an effect is endless or there are none.</summary>
    public static float GetParticleSystemDuration(Node? node)
    {
        float longest = -1;
        foreach (Particles particles in ActiveParticles(node))
        {
            if (particles.Effect is not { } effect) continue;
            if (effect.Duration < 0) return -1;
            longest = MathF.Max(longest, effect.Duration);
        }
        if (longest < 0 && node is not null) LogUtil.LogError($"'{node.Path}' has no particles, so their duration is unknown");
        return longest;
    }

    /// <summary>Updates all layouts at and below a node immediately.</summary>
    public static void RefreshImmediately(Node? node)
    {
        if (node.Exists()) Layouts.Rebuild(node);
    }

    /// <summary>Finds the node in a field of a page by the field's name. The field can contain the node or one of its components.</summary>
    public static Node? GetGameObject(object? owner, string memberName)
    {
        const BindingFlags all = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        object? value = owner?.GetType().GetField(memberName, all)?.GetValue(owner);
        Node? node = value as Node ?? (value as Component)?.Node;
        if (node.Exists()) return node;
        LogUtil.LogError($"{owner?.GetType().Name ?? "Nothing"} has no member '{memberName}' with a node");
        return null;
    }

    /// <summary>Uses plain loops for speed, because it runs for every falling piece in each frame.</summary>
    static bool SetOrder(Node node, int order, bool includeChildren, bool includeInactive)
    {
        bool found = false;
        for (int i = 0; i < node.Components.Count; i++)
        {
            if (node.Components[i] is not Visual visual) continue;
            visual.Order = order;
            found = true;
        }
        for (int i = 0; includeChildren && i < node.Children.Count; i++)
            if (includeInactive || node.Children[i].IsActiveInTree) found |= SetOrder(node.Children[i], order, true, includeInactive);
        return found;
    }

    static IEnumerable<Particles> ActiveParticles(Node? node) =>
        node.Exists() ? node.GetAll<Particles>().Where(particles => particles.Node.IsActiveInTree) : [];

    static int OrderAt(Node node)
    {
        for (Node? above = node; above is not null; above = above.Parent)
            if (above.Get<Canvas>() is { Order: { } order }) return order;
        return -1;
    }
}
