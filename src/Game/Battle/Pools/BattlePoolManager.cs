using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>Pools everything that appears and disappears on the board: pieces, effects, figures and scores.</summary>
public sealed class BattlePoolManager : BattleSingletonControlBase<BattlePoolManager>
{
    const int FrameBudget = 50;

    readonly Dictionary<int, NodePool> pools = [];

    /// <summary>The objects in use, each with the ID of the pool that it returns to.</summary>
    readonly Dictionary<Node, int> spawned = [];

    Node? home;

    /// <summary>The objects in use.</summary>
    public IReadOnlyCollection<Node> Spawned => spawned.Keys;

    /// <summary>Creates the objects that the current level will need, spread over several frames. Does nothing if they exist already.</summary>
    public IEnumerator LoadBattlePool()
    {
        if (home is not null) yield break;
        home = new Node("BATTLE_POOL_NAME");
        Dictionary<int, int> counts = BattlePreloads.Of(BattleHelper.GetCurrentLevelRuntimeData()!.ElementDatas);
        string[] names = [.. counts.Keys.Select(id => BattlePoolHelper.BattlePrefabs[id]).Distinct()];
        yield return StopwatchHelper.Timed("PreloadBattleRes", ResourceManager.instance.ILoadAssetListAsync(names, groupName: BattleManager.ResourceGroup));
        yield return StopwatchHelper.Timed("CreateBattlePool", CreateBattlePool(counts));
    }

    /// <summary>Takes an object from a pool. Returns null if the ID has no template.</summary>
    public Node? SpawnGameObject(int id, bool setDefaultValue = true)
    {
        if (PoolOf(id)?.Take() is not { } node) return null;
        spawned[node] = id;
        if (!setDefaultValue) return node;
        node.Position = Vector2.Zero;
        node.Rotation = 0;
        node.Scale = Vector2.One;
        node.Alpha = 1;
        node.Depth = 0;
        return node;
    }

    public Node? SpawnParticle(EBattleParticleType type, bool setDefaultValue = true) => SpawnGameObject((int)type, setDefaultValue);
    public Node? SpawnAnimator(EBattleAnimatorType type, bool setDefaultValue = true) => SpawnGameObject((int)type, setDefaultValue);
    public Node? SpawnSpine(EBattleSpineType type, bool setDefaultValue = true) => SpawnGameObject((int)type, setDefaultValue);

    /// <summary>Takes a plain sprite from its pool.</summary>
    public Node SpawnSprite(bool setDefaultValue = true) => SpawnGameObject((int)EBattleGameObjectType.Sprite, setDefaultValue)!;

    /// <summary>Takes an empty view of a piece from its pool.</summary>
    public BattlePieces SpawnBattlePieces(bool setDefaultValue = true)
    {
        BattlePieces view = SpawnGameObject((int)EBattleGameObjectType.BattlePieces, setDefaultValue)!.Get<BattlePieces>()!;
        view.ResetData();
        return view;
    }

    /// <summary>Takes a label for event items from its pool, and shows it.</summary>
    public BattleCollectItem SpawnBattleCollectItem(BattleCollectData data, bool setDefaultValue = true)
    {
        BattleCollectItem label = SpawnGameObject((int)EBattleGameObjectType.BattleCollectItem, setDefaultValue)!.Get<BattleCollectItem>()!;
        label.ResetData(data);
        return label;
    }

    /// <summary>Returns an object to its pool. The view of an element is also removed from the battle manager.</summary>
    public void DespawnGameObject(Node? node, bool isElement = false)
    {
        if (home is null || !node.Exists() || !spawned.Remove(node, out int id)) return;
        node.Get<BattlePieces>()?.ResetData();
        DespawnBelow(node);
        // The next use must not follow the same figure, nor send events to the same listeners.
        Util.ResetBoneFlower(node.Get<PartFollower>());
        node.Get<Figure>()?.Playback.ClearListeners();
        if (isElement) BattleManager.instance?.RemoveElementObject(node);
        pools[id].Return(node);
    }

    /// <summary>Gets an action that returns an object to its pool later, unless it has been reused by then.</summary>
    public Action CreateReturnAction(Node? node, bool isElement = false)
    {
        int uses = node?.Uses ?? 0;
        return () =>
        {
            if (node?.Uses == uses) DespawnGameObject(node, isElement);
        };
    }

    public void DespawnAll()
    {
        foreach (Node node in spawned.Keys.ToArray()) DespawnGameObject(node);
    }

    /// <summary>Returns an object to its pool when its animation ends.</summary>
    public void DespawnAnimatorOnComplete(MotionPlayer player, Action? onComplete = null)
    {
        Node node = player.Node;
        int uses = node.Uses;
        Action leave = CreateReturnAction(node);
        UIController.instance.Run(Watch());

        IEnumerator Watch()
        {
            while (player.Exists() && node.Uses == uses && player.Playback.IsPlaying)
            {
                if (!node.IsActiveInTree) yield break;
                yield return null;
            }
            leave();
            onComplete?.Invoke();
        }
    }

    protected override void DoRelease()
    {
        DespawnAll();
        home?.Destroy();
        home = null;
        pools.Clear();
    }

    /// <summary>Returns pooled objects that are still attached to a node. Otherwise, they would reappear when the node is used again.</summary>
    void DespawnBelow(Node node)
    {
        for (int i = node.Children.Count - 1; i >= 0; i--)
        {
            Node child = node.Children[i];
            if (spawned.ContainsKey(child)) DespawnGameObject(child, isElement: true);
            else DespawnBelow(child);
        }
    }

    IEnumerator CreateBattlePool(Dictionary<int, int> counts)
    {
        int made = 0;
        foreach ((int id, int count) in counts)
        {
            if (PoolOf(id) is not { } pool) continue;
            for (int ready = 0; ready < count;)
            {
                int share = Math.Min(count - ready, FrameBudget - made);
                pool.Prepare(ready += share);
                made += share;
                if (made < FrameBudget) continue;
                made = 0;
                yield return null;
            }
        }
    }

    NodePool? PoolOf(int id)
    {
        if (pools.TryGetValue(id, out NodePool? pool)) return pool;
        if (home is null) return null;
        if (!BattlePoolHelper.BattlePrefabs.TryGetValue(id, out string? name))
        {
            LogUtil.LogError($"The pool has no template for {id}: add it to {nameof(BattlePoolHelper)}.{nameof(BattlePoolHelper.BattlePrefabs)}");
            return null;
        }
        if (ResourceManager.instance.LoadAsset<Template>(name, groupName: BattleManager.ResourceGroup) is not { } template) return null;
        return pools[id] = new NodePool(home, () => template.Create(home));
    }
}
