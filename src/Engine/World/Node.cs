using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>An object in the world, with a name, a parent, a position and components that define what it does.</summary>
public sealed partial class Node : Lifetime
{
    static int lastId;

    readonly List<Node> children = [];
    readonly List<Component> components = [];
    bool active = true;

    /// <summary>Creates a node below a parent, or below the root of the current world.</summary>
    public Node(string name, Node? parent = null)
    {
        Name = name;
        Id = ++lastId;
        World = parent?.World ?? World.Current;
        Parent = parent ?? World.Root;
        Parent?.children.Add(this);
        IsActiveInTree = Parent?.IsActiveInTree ?? true;
    }

    public string Name { get; set; }

    /// <summary>An id that is unique within this run of the program.</summary>
    public int Id { get; }

    public World World { get; }

    /// <summary>Null only for the world's root.</summary>
    public Node? Parent { get; private set; }

    public IReadOnlyList<Node> Children => children;

    public IReadOnlyList<Component> Components => components;

    /// <summary>The same as a span, for loops over all nodes in every frame. The list must not change meanwhile.</summary>
    internal ReadOnlySpan<Node> ChildSpan => CollectionsMarshal.AsSpan(children);

    internal ReadOnlySpan<Component> ComponentSpan => CollectionsMarshal.AsSpan(components);

    /// <summary>How often a pool has handed out this node. With it, a late return from an earlier use can be recognised and ignored.</summary>
    public int Uses { get; internal set; }

    /// <summary>The active flag of this node alone. <see cref="IsActiveInTree"/> also considers the nodes above.</summary>
    public bool IsActive
    {
        get => active;
        set
        {
            if (active == value || IsGone) return;
            active = value;
            RefreshActive();
        }
    }

    /// <summary>Whether this node and all nodes above it are active.</summary>
    public bool IsActiveInTree { get; private set; }

    /// <summary>Whether routines and motions at and below this node pause while it is inactive. Otherwise, routines end, and the end of a motion
    /// isn't reported.</summary>
    public bool PausesWhenInactive { get; set; }

    /// <summary>Whether the node is only inactive because of nodes that pause what is below them.</summary>
    internal bool IsPaused
    {
        get
        {
            if (IsActiveInTree || IsGone) return false;
            for (Node? node = this; node is not null; node = node.Parent)
                if (!node.active && !node.PausesWhenInactive) return false;
            return true;
        }
    }

    /// <summary>The names from the root to this node, for messages.</summary>
    public string Path => Parent is null or { Parent: null } ? Name : $"{Parent.Path}/{Name}";

    /// <summary>The index among its parent's children. Later ones are drawn over earlier ones.</summary>
    public int SiblingIndex
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent is null) return;
            Parent.children.Remove(this);
            Parent.children.Insert(Math.Clamp(value, 0, Parent.children.Count), this);
        }
    }

    /// <summary>Adds a component; its creation hook runs before this returns.</summary>
    public T Add<T>() where T : Component, new() => Add(new T());

    /// <summary>Adds a component that already exists.</summary>
    public T Add<T>(T component) where T : Component
    {
        component.Node = this;
        components.Add(component);
        component.Create();
        return component;
    }

    /// <summary>Finds the first component of a type on this node.</summary>
    public T? Get<T>() where T : class
    {
        foreach (Component component in components)
            if (component is T found) return found;
        return null;
    }

    /// <summary>Finds the first component of a type that is only known at run time.</summary>
    public Component? Get(Type type)
    {
        foreach (Component component in components)
            if (type.IsInstanceOfType(component)) return component;
        return null;
    }

    /// <summary>Finds the first component of a type, or adds one.</summary>
    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>Finds the nearest component of a type on this node or above it.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (Node? node = this; node is not null; node = node.Parent)
            if (node.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>Finds all components of a type on this node and below it, including inactive ones, from the top down.</summary>
    public IEnumerable<T> GetAll<T>() where T : class
    {
        foreach (Component component in components)
            if (component is T found) yield return found;
        foreach (Node child in children)
            foreach (T found in child.GetAll<T>()) yield return found;
    }

    /// <summary>Finds the node at a path of child names, such as "SafePanel/Frame/Btn_Close".</summary>
    public Node? Find(string path)
    {
        Node? node = this;
        foreach (Range part in path.AsSpan().Split('/'))
        {
            node = node.Child(path.AsSpan()[part]);
            if (node is null) return null;
        }
        return node;
    }

    /// <summary>Finds the first node with a name anywhere below this one.</summary>
    public Node? FindBelow(string name)
    {
        foreach (Node child in children)
        {
            if (child.Name == name) return child;
            if (child.FindBelow(name) is { } found) return found;
        }
        return null;
    }

    /// <summary>Moves the node to another parent. It keeps either its position in the world or its local one.</summary>
    public void SetParent(Node parent, bool keepPlace = true)
    {
        if (parent == Parent) return;
        for (Node? above = parent; above is not null; above = above.Parent)
            if (above == this) throw new InvalidOperationException($"'{Path}' can't be moved below its own descendant '{parent.Path}'");
        Matrix3x2 place = WorldMatrix;
        Parent?.children.Remove(this);
        Parent = parent;
        parent.children.Add(this);
        Touch();
        if (keepPlace) SetWorldPose(place);
        RefreshActive();
    }

    /// <summary>Whether this is the given node or one below it.</summary>
    public bool IsBelow(Node node)
    {
        for (Node? at = this; at is not null; at = at.Parent)
            if (at == node) return true;
        return false;
    }

    /// <summary>Destroys the node and everything below it immediately.</summary>
    public void Destroy()
    {
        if (IsGone) return;
        End();
        Parent?.children.Remove(this);
    }

    /// <summary>Destroys it after some seconds of real time.</summary>
    public void Destroy(float seconds) => Tween.Delay(this, seconds, Destroy);

    public void DestroyChildren()
    {
        for (int i = children.Count - 1; i >= 0; i = Math.Min(i, children.Count) - 1) children[i].Destroy();
    }

    public override string ToString() => IsGone ? $"{Name} (gone)" : Path;

    internal void Remove(Component component)
    {
        if (!components.Remove(component)) return;
        component.End();
    }

    void End()
    {
        // Hooks may remove siblings. The loops then continue with those that are left.
        for (int i = children.Count - 1; i >= 0; i = Math.Min(i, children.Count) - 1) children[i].End();
        if (IsGone) return;
        IsGone = true;
        IsActiveInTree = false;
        for (int i = components.Count - 1; i >= 0; i = Math.Min(i, components.Count) - 1) components[i].End();
        // The hooks may have added new children, which must not outlive this node.
        for (int i = 0; i < children.Count; i++)
            if (!children[i].IsGone) children[i].End();
    }

    void RefreshActive()
    {
        bool now = active && !IsGone && (Parent?.IsActiveInTree ?? true);
        if (now == IsActiveInTree) return;
        IsActiveInTree = now;
        Notify(components, static component => component.Refresh());
        Notify(children, static child => child.RefreshActive());
    }

    /// <summary>Calls an action for all members of a list that may change meanwhile. After a removal it starts again,
    /// so that none is skipped. A second call for the same member has no effect.</summary>
    static void Notify<T>(List<T> members, Action<T> notify)
    {
        for (int i = 0; i < members.Count;)
        {
            int count = members.Count;
            notify(members[i]);
            i = members.Count < count ? 0 : i + 1;
        }
    }

    Node? Child(ReadOnlySpan<char> name)
    {
        name = name.Trim();
        foreach (Node child in children)
            if (name.SequenceEqual(child.Name.AsSpan().Trim())) return child;
        return null;
    }
}

public static class LifetimeExtensions
{
    /// <summary>Whether an object isn't null and hasn't been destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this Lifetime? lifetime) => lifetime is { IsGone: false };

    /// <summary>Whether a component isn't null and hasn't been removed.</summary>
    public static bool Exists([NotNullWhen(true)] this Component? component) => component is { IsGone: false };
}
