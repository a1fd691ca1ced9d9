using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>Keeps everything that comes and goes on the board for use again: pieces, effects, figures, scores.</summary>
public sealed class BattlePoolManager : BattleSingletonControlBase<BattlePoolManager>
{
    const int FrameBudget = 50;

    readonly Dictionary<int, NodePool> pools = [];

    /// <summary>The number of the pool to which each thing goes back that is out now.</summary>
    readonly Dictionary<Node, int> spawned = [];

    Node? home;

    /// <summary>What is out of the pool now.</summary>
    public IReadOnlyCollection<Node> Spawned => spawned.Keys;

    /// <summary>Makes ahead what the current level will need, spread over some frames.</summary>
    public IEnumerator LoadBattlePool()
    {
        home = new Node("BATTLE_POOL_NAME");
        Dictionary<int, int> counts = BattlePreloads.Of(BattleHelper.GetCurrentLevelRuntimeData()!.ElementDatas);
        string[] names = [.. counts.Keys.Select(id => BattlePoolHelper.BattlePrefabs[id]).Distinct()];
        yield return StopwatchHelper.Timed("PreloadBattleRes", ResourceManager.instance.ILoadAssetListAsync(names, groupName: BattleManager.ResourceGroup));
        yield return StopwatchHelper.Timed("CreateBattlePool", CreateBattlePool(counts));
    }

    /// <summary>Takes a thing out of the pool by its number. None means that nobody authored it.</summary>
    public Node? SpawnGameObject(int id, bool setDefaultValue = true)
    {
        if (PoolOf(id)?.Take() is not { } node) return null;
        spawned[node] = id;
        if (!setDefaultValue) return node;
        node.Position = Vector2.Zero;
        node.Rotation = 0;
        node.Scale = Vector2.One;
        node.Alpha = 1;
        return node;
    }

    public Node? SpawnParticle(EBattleParticleType type, bool setDefaultValue = true) => SpawnGameObject((int)type, setDefaultValue);
    public Node? SpawnAnimator(EBattleAnimatorType type, bool setDefaultValue = true) => SpawnGameObject((int)type, setDefaultValue);
    public Node? SpawnSpine(EBattleSpineType type, bool setDefaultValue = true) => SpawnGameObject((int)type, setDefaultValue);

    /// <summary>A plain sprite.</summary>
    public Node SpawnSprite(bool setDefaultValue = true) => SpawnGameObject((int)EBattleGameObjectType.Sprite, setDefaultValue)!;

    /// <summary>The view of a piece, with nothing on it yet.</summary>
    public BattlePieces SpawnBattlePieces(bool setDefaultValue = true)
    {
        BattlePieces view = SpawnGameObject((int)EBattleGameObjectType.BattlePieces, setDefaultValue)!.Get<BattlePieces>()!;
        view.ResetData();
        return view;
    }

    /// <summary>Takes a thing back now. An element is also forgotten by the battle manager.</summary>
    public void DespawnGameObject(Node? node, bool isElement = false)
    {
        if (home is null || !node.Exists() || !spawned.Remove(node, out int id)) return;
        node.Get<BattlePieces>()?.ResetData();
        DespawnBelow(node);
        // Whoever waited for an event of this use shall not hear those of the next.
        node.Get<Figure>()?.Playback.ClearListeners();
        if (isElement) BattleManager.instance?.RemoveElementObject(node);
        pools[id].Return(node);
    }

    /// <summary>What takes a thing back later, if it is still in the same use by then.</summary>
    public Action Returning(Node? node, bool isElement = false)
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

    /// <summary>Takes a thing back when its motion has come to its end.</summary>
    public void DespawnAnimatorOnComplete(MotionPlayer player, Action? onComplete = null)
    {
        Node node = player.Node;
        int uses = node.Uses;
        Action leave = Returning(node);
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

    /// <summary>What still hangs on a thing goes back with it; else it would come out again with the next use.</summary>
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
