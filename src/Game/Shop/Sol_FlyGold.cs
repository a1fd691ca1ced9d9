using System.Numerics;

namespace Hedgerow;

/// <summary>A coin that flies to a counter, with its shadow and its trail.</summary>
public sealed class Sol_FlyGold : Component, IWidget
{
    const float TrailTime = 0.3f;

    Node? _trail;

    [Node("Tran_Shadow")] public Node Tran_Shadow = null!;
    [Node("Tran_Gold")] public Node Tran_Gold = null!;

    public void InitData(int sortingOrder, Vector2 startPos)
    {
        Node.WorldPosition = startPos;
        SetEffectSortingOrder(sortingOrder);
    }

    public void SetEffectSortingOrder(int sortingOrder)
    {
        Util.SetCanvasSortingOrder(Node, sortingOrder);
        if (_trail.Exists()) Util.SetParticleSortingOrder(_trail, sortingOrder - 1);
        else _trail = ResourceManager.instance.LoadEffect("fx_common_trail01", Node, sortingOrder - 1);
    }

    /// <summary>Detaches the trail, so that it can fade out after the coin is gone.</summary>
    public void RemoveTrail()
    {
        if (!_trail.Exists()) return;
        _trail.SetParent(GameManager.instance.RootCanvas!.Node);
        Util.StopParticleSystem(_trail);
        _trail.Destroy(TrailTime);
        _trail = null;
    }
}
