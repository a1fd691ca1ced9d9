using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A thing in the world: a name, a place under a parent, a pose, and components that make it do something.</summary>
public sealed partial class Node : Life
{
    static int lastId;

    readonly List<Node> children = [];
    readonly List<Component> components = [];
    bool active = true;

    /// <summary>Makes a node under a parent; without one it stands in the running world's root.</summary>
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

    /// <summary>A number that no other node of this run ever had.</summary>
    public int Id { get; }

    public World World { get; }

    /// <summary>None only for the world's root.</summary>
    public Node? Parent { get; private set; }

    public IReadOnlyList<Node> Children => children;

    public IReadOnlyList<Component> Components => components;

    /// <summary>The same for loops that run over all nodes in every frame and change none.</summary>
    internal ReadOnlySpan<Node> ChildSpan => CollectionsMarshal.AsSpan(children);

    internal ReadOnlySpan<Component> ComponentSpan => CollectionsMarshal.AsSpan(components);

    /// <summary>How often a pool has handed it out. A late return that names an earlier use is ignored.</summary>
    public int Uses { get; internal set; }

    /// <summary>The active flag of this node alone. <see cref="IsActiveInTree"/> also asks the nodes above.</summary>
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

    /// <summary>Whether this node and all above it have their active flags set.</summary>
    public bool IsActiveInTree { get; private set; }

    /// <summary>Names from the root down to it, for messages.</summary>
    public string Path => Parent is null or { Parent: null } ? Name : $"{Parent.Path}/{Name}";

    /// <summary>Its place among its parent's children; later ones are drawn over earlier ones.</summary>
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

    /// <summary>Adds a component that was made beforehand.</summary>
    public T Add<T>(T component) where T : Component
    {
        component.Node = this;
        components.Add(component);
        component.Create();
        return component;
    }

    /// <summary>The first component of a kind on this node.</summary>
    public T? Get<T>() where T : class
    {
        foreach (Component component in components)
            if (component is T found) return found;
        return null;
    }

    /// <summary>The first component of a class that is known only at run time.</summary>
    public Component? Get(Type type)
    {
        foreach (Component component in components)
            if (type.IsInstanceOfType(component)) return component;
        return null;
    }

    /// <summary>The first component of a kind, added now if there is none.</summary>
    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>The nearest component of a kind on this node or above it.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (Node? node = this; node is not null; node = node.Parent)
            if (node.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>Every component of a kind on this node and below it, inactive ones included, from the root down.</summary>
    public IEnumerable<T> GetAll<T>() where T : class
    {
        foreach (Component component in components)
            if (component is T found) yield return found;
        foreach (Node child in children)
            foreach (T found in child.GetAll<T>()) yield return found;
    }

    /// <summary>The node at a path of child names, like "SafePanel/Frame/Btn_Close".</summary>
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

    /// <summary>The first node of a name anywhere below.</summary>
    public Node? FindBelow(string name)
    {
        foreach (Node child in children)
        {
            if (child.Name == name) return child;
            if (child.FindBelow(name) is { } found) return found;
        }
        return null;
    }

    /// <summary>Puts it under another parent, keeping either its place in the world or its local pose.</summary>
    public void SetParent(Node parent, bool keepPlace = true)
    {
        if (parent == Parent) return;
        for (Node? above = parent; above is not null; above = above.Parent)
            if (above == this) throw new InvalidOperationException($"'{Path}' can't be put under '{parent.Path}', which is part of it");
        Matrix3x2 place = WorldMatrix;
        Parent?.children.Remove(this);
        Parent = parent;
        parent.children.Add(this);
        Touch();
        if (keepPlace) SetWorldPose(place);
        RefreshActive();
    }

    /// <summary>Whether this node is another one, or stands somewhere under that.</summary>
    public bool IsBelow(Node node)
    {
        for (Node? at = this; at is not null; at = at.Parent)
            if (at == node) return true;
        return false;
    }

    /// <summary>Takes it and all below it out of the world, now.</summary>
    public void Destroy()
    {
        if (IsGone) return;
        End();
        Parent?.children.Remove(this);
    }

    /// <summary>Destroys it after some seconds of real time.</summary>
    public void Destroy(float seconds) => Tween.Delay(this, seconds, Destroy);

    /// <summary>Destroys every child.</summary>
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
        // Hooks may take away others beside them: then these loops go on from what is left.
        for (int i = children.Count - 1; i >= 0; i = Math.Min(i, children.Count) - 1) children[i].End();
        if (IsGone) return;
        IsGone = true;
        IsActiveInTree = false;
        for (int i = components.Count - 1; i >= 0; i = Math.Min(i, components.Count) - 1) components[i].End();
        // What the last hooks of the others have put below it would live on in a world that is gone.
        for (int i = 0; i < children.Count; i++)
            if (!children[i].IsGone) children[i].End();
    }

    void RefreshActive()
    {
        bool now = active && !IsGone && (Parent?.IsActiveInTree ?? true);
        if (now == IsActiveInTree) return;
        IsActiveInTree = now;
        Tell(components, static component => component.Refresh());
        Tell(children, static child => child.RefreshActive());
    }

    /// <summary>Calls all of a list that changes meanwhile:
    /// who is left out because others went is told all the same, and who knows already does nothing the second time.</summary>
    static void Tell<T>(List<T> members, Action<T> tell)
    {
        for (int i = 0; i < members.Count;)
        {
            int count = members.Count;
            tell(members[i]);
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

public static class LifeExtensions
{
    /// <summary>Whether something is there and has not been destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this Life? life) => life is { IsGone: false };

    /// <summary>Whether a component is there and has not been removed.</summary>
    public static bool Exists([NotNullWhen(true)] this Component? component) => component is { IsGone: false };
}
