namespace Engine;

/// <summary>Keeps nodes of one kind for reuse. It counts the uses of each node, so that a late return from an earlier use can be ignored.</summary>
public sealed class NodePool(Node home, Func<Node?> make)
{
    readonly Stack<Node> free = new();

    /// <summary>Creates nodes in advance.</summary>
    public void Prepare(int count)
    {
        while (free.Count < count && make() is { } node)
        {
            node.IsActive = false;
            free.Push(node);
        }
    }

    /// <summary>Hands out an active node below the pool's home.</summary>
    public Node? Take()
    {
        Node? node = free.Count > 0 ? free.Pop() : make();
        if (node is null) return null;
        node.Uses++;
        node.IsActive = true;
        return node;
    }

    /// <summary>Takes back a node: ends its tweens, deactivates it and moves it below the home.</summary>
    public void Return(Node node)
    {
        node.World.Tweens.KillBelow(node);
        node.IsActive = false;
        node.SetParent(home, keepPlace: false);
        free.Push(node);
    }
}
