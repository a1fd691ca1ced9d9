using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>The entry point for all content: loads assets by name, instantiates templates and releases what a group no longer needs.</summary>
[AutoCreateOnGameStart(Priority = 80)]
public sealed partial class ResourceManager : SingletonBehaviour<ResourceManager>
{
    BaseResourceLoader? _resourceLoader;

    /// <summary>Creates and initialises the loader. Must be complete before anything is loaded.</summary>
    public IEnumerator Init()
    {
        _resourceLoader ??= GameManager.instance.ResourceLoadType switch
        {
            EResourceLoadType.AssetBundle => Node.Add(new AssetBundleLoader()),
            EResourceLoadType.Resources => Node.Add(new ResourcesLoader()),
            EResourceLoadType type => throw new InvalidOperationException($"There is no asset loader for {type}"),
        };
        yield return _resourceLoader.Init();
        // Motions and particles must find their sprites even in bundles that are not open yet.
        Node.World.FindSprite = name => Node.World.Assets.Find<Sprite>(name) ?? LoadAsset<Sprite>(name);
    }

    /// <summary>Loads an asset synchronously. Logs an error and returns null on failure.</summary>
    /// <param name="referenceObj">A node or component that uses the asset, which stays loaded as long as that exists.</param>
    /// <param name="groupName">Keeps the asset loaded until this group is released. Pages use their own name.</param>
    public T? LoadAsset<T>(string assetName, object? referenceObj = null, string groupName = "", bool isPermanent = false) where T : class =>
        Loader.LoadAsset<T>(assetName, groupName, isPermanent, referenceObj);

    /// <summary>Loads an asset in the background and calls back in a later frame.</summary>
    public void LoadAssetAsync(string assetName, Action<object?> callBack, string groupName = "", bool isPermanent = false, object? referenceObj = null) =>
        LoadAssetListAsync([assetName], assets => callBack(assets![assetName]), groupName, isPermanent, referenceObj);

    /// <summary>Loads several assets in the background and calls back once, with null for each that failed.</summary>
    public void LoadAssetListAsync(IReadOnlyCollection<string> assetNames, Action<Dictionary<string, object?>?>? callBack,
        string groupName = "", bool isPermanent = false, object? referenceObj = null) =>
        Loader.LoadAssetAsync(assetNames, callBack, groupName, isPermanent, referenceObj);

    /// <summary>Same as above, as a routine that ends when all assets are loaded.</summary>
    public IEnumerator ILoadAssetListAsync(IReadOnlyCollection<string> assetNames, Action<Dictionary<string, object?>?>? callBack = null,
        string groupName = "", bool isPermanent = false, object? referenceObj = null) =>
        Loom.WaitFor(done => LoadAssetListAsync(assetNames, assets =>
        {
            done();
            callBack?.Invoke(assets);
        }, groupName, isPermanent, referenceObj));

    public IEnumerator ILoadAssetAsync(string assetName, Action<object?> callBack,
        string groupName = "", object? referenceObj = null, bool isPermanent = false) =>
        ILoadAssetListAsync([assetName], assets => callBack(assets![assetName]), groupName, isPermanent, referenceObj);

    /// <summary>Whether an asset with this name exists.</summary>
    public bool Exists(string assetName) => Loader.Exists(assetName);

    /// <summary>The names of all assets that meet a condition.</summary>
    public List<string> GetAssetNameList(Func<string, bool> condition) => Loader.GetAssetListWithCondition(condition);

    /// <summary>Decodes the contents of a template in the background, so that it opens without delay.</summary>
    public void Prepare(string template) => Loader.Prepare(template);

    /// <summary>Instantiates a template, or takes a copy from its pool, and activates it.</summary>
    public Node? LoadGameObject(string assetName, Node? parent = null, Vector2 localPosition = default, string groupName = "", bool isPermanent = false)
    {
        if (string.IsNullOrEmpty(assetName))
        {
            LogUtil.LogError("A template needs a name");
            return null;
        }
        Node? node;
        if (_prefabPoolDic.TryGetValue(assetName, out UIPrefabPoolEntity? pool))
        {
            node = pool.GetGameObject(parent);
            _getGameObjectThisFrame = true;
        }
        else node = LoadAsset<Template>(assetName, parent, groupName, isPermanent)?.Create(parent ?? GameManager.instance.Scene?.Root);
        if (node is null)
        {
            LogUtil.LogError($"There is no template '{assetName}'");
            return null;
        }
        node.Position = localPosition;
        node.IsActive = true;
        return node;
    }

    /// <summary>Creates and starts an effect, with its own sorting order unless that is -1.</summary>
    public Node? LoadEffect(string effectName, Node? parent = null, int sortingOrder = -1,
        Vector2 localPosition = default, string groupName = "", bool isPermanent = false)
    {
        Node? node = LoadGameObject(effectName, parent, localPosition, groupName, isPermanent);
        if (node is null) return null;
        // On a page, the effect uses the units of the page.
        if (parent?.Box is not null) node.AddBox();
        if (sortingOrder != -1) Util.SetParticleSortingOrder(node, sortingOrder);
        Util.PlayParticleSystem(node);
        return node;
    }

    /// <summary>Releases all assets of a group. Those that nothing else uses are unloaded some minutes later.</summary>
    public void ReleaseAssetWithGroupName(string groupName) => Loader.ReleaseAssetWithGroupName(groupName);

    /// <summary>Does nothing: unused assets are released by time, not all at once.</summary>
    public void ReleaseAllAssetsWithoutPermanent() { }

    BaseResourceLoader Loader => _resourceLoader ?? throw new InvalidOperationException("Nothing can be loaded before the resources are ready");
}
