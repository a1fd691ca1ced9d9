namespace Hedgerow;

/// <summary>Pools of large templates. Copies are created in advance, a few per frame, so that their pages open without delay.</summary>
public sealed partial class ResourceManager
{
    const int INSTANTIATE_MAX_PER_FRAME = 5;

    readonly OrderedDictionary<string, UIPrefabPoolEntity> _prefabPoolDic = [];
    bool _canAddGameObjectToPrefabPool, _getGameObjectThisFrame;

    /// <summary>The templates to pool and the number of copies. If a template is listed twice, the larger number applies.</summary>
    internal static List<(string PrefabName, int Capacity)> PoolAssets { get; } = [(nameof(Page_LevelDetail), 1)];

    /// <summary>Creates the pools and loads their templates. The copies are created in the following frames.</summary>
    public void LoadPrefabPool()
    {
        var root = new Node("PrefabPoolRoot", GameManager.instance.RootCanvas!.Node) { SiblingIndex = 0, IsActive = false };
        root.AddBox();
        foreach ((string name, int capacity) in PoolAssets)
        {
            if (!_prefabPoolDic.TryGetValue(name, out UIPrefabPoolEntity? pool))
            {
                pool = new UIPrefabPoolEntity(name, capacity);
                pool.InitPool(root);
                _prefabPoolDic.Add(name, pool);
            }
            else if (pool.Capacity < capacity) pool.ChangeCapacity(capacity);
        }
        if (_prefabPoolDic.Count == 0) return;
        LoadAssetListAsync(_prefabPoolDic.Keys, templates =>
        {
            foreach ((string name, UIPrefabPoolEntity pool) in _prefabPoolDic) pool.SetOriginGameObject(templates![name] as Template);
            _canAddGameObjectToPrefabPool = true;
        }, UIPrefabPoolEntity.GROUP_NAME, isPermanent: true);
    }

    /// <summary>Removes the pools of some templates, including their unused copies.</summary>
    public void RemovePrefabPool(IReadOnlyCollection<string>? removeList)
    {
        if (removeList is not { Count: > 0 })
        {
            LogUtil.LogError("Can't remove pools: no templates are given");
            return;
        }
        foreach (string name in removeList)
        {
            if (_prefabPoolDic.Remove(name, out UIPrefabPoolEntity? pool)) pool.Release();
            else LogUtil.LogError($"The template '{name}' has no pool to remove");
        }
    }

    protected override void Update()
    {
        if (!_canAddGameObjectToPrefabPool) return;
        // Skip this frame if a page has just taken copies, because opening it is work enough.
        if (_getGameObjectThisFrame)
        {
            _getGameObjectThisFrame = false;
            return;
        }
        int left = INSTANTIATE_MAX_PER_FRAME;
        for (int i = 0; i < _prefabPoolDic.Count && left > 0; i++)
        {
            UIPrefabPoolEntity pool = _prefabPoolDic.GetAt(i).Value;
            if (!pool.NeedAddGameObject()) continue;
            int count = Math.Min(pool.GetNeedAddGameObjectCount(), left);
            pool.AddGameObject(count);
            left -= count;
        }
    }
}
