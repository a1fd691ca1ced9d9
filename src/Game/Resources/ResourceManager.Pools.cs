using System.Reflection;

namespace Hedgerow;

/// <summary>Pools of large templates. Copies are created in advance, a few per frame, so that their pages open without delay.
/// A page declares its pools in a static property named PoolAssets. Each copy costs memory: measure it with bench after adding some.</summary>
public sealed partial class ResourceManager
{
    const int INSTANTIATE_MAX_PER_FRAME = 5;

    readonly OrderedDictionary<string, UIPrefabPoolEntity> _prefabPoolDic = [];
    bool _canAddGameObjectToPrefabPool, _getGameObjectThisFrame;

    /// <summary>Creates the pools of all pages and loads their templates. The copies are created in the following frames.</summary>
    public void LoadPrefabPool() => LoadPrefabPool(Util.GetChildClassList(typeof(UIBase))!.SelectMany(static page =>
        page.GetProperty("PoolAssets", BindingFlags.Static | BindingFlags.Public)?.GetValue(null) as List<UIPrefabPoolEntity> ?? []));

    /// <summary>Creates the given pools. If there are two for a template, the larger number of copies applies.</summary>
    internal void LoadPrefabPool(IEnumerable<UIPrefabPoolEntity> pools)
    {
        var root = new Node("PrefabPoolRoot", GameManager.instance.RootCanvas!.Node) { SiblingIndex = 0, IsActive = false };
        root.AddBox();
        foreach (UIPrefabPoolEntity pool in pools)
        {
            if (_prefabPoolDic.TryAdd(pool.PrefabName, pool)) pool.InitPool(root);
            else if (_prefabPoolDic[pool.PrefabName] is var first && first.Capacity < pool.Capacity) first.ChangeCapacity(pool.Capacity);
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
