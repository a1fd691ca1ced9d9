namespace Engine;

/// <summary>Keeps nodes of one kind for use again. Each hand-out counts, so that a late return of an earlier use does no harm.</summary>
public sealed class NodePool(Node home, Func<Node?> make)
{
    readonly Stack<Node> free = new();

    /// <summary>Makes nodes ahead of their use.</summary>
    public void Prepare(int count)
    {
        while (free.Count < count && make() is { } node)
        {
            node.IsActive = false;
            free.Push(node);
        }
    }

    /// <summary>Hands out a node, shown and below the pool's home.</summary>
    public Node? Take()
    {
        Node? node = free.Count > 0 ? free.Pop() : make();
        if (node is null) return null;
        node.Uses++;
        node.IsActive = true;
        return node;
    }

    /// <summary>Takes a node back: hidden, under the home, with nothing of its last use still moving it.</summary>
    public void Return(Node node)
    {
        node.World.Tweens.KillBelow(node);
        node.IsActive = false;
        node.SetParent(home, keepPlace: false);
        free.Push(node);
    }
}
