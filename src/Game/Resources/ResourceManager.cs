using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>The one door to everything that was authored: loads it by name, creates copies of templates, lets go of what a group no longer needs.</summary>
public sealed partial class ResourceManager : SingletonBehaviour<ResourceManager>
{
    BaseResourceLoader? _resourceLoader;

    /// <summary>Chooses the loader and gets it ready. Nothing can be loaded before.</summary>
    public IEnumerator Init()
    {
        _resourceLoader ??= GameManager.instance.ResourceLoadType switch
        {
            EResourceLoadType.AssetBundle => Node.Add(new AssetBundleLoader()),
            EResourceLoadType.Resources => Node.Add(new ResourcesLoader()),
            EResourceLoadType type => throw new InvalidOperationException($"Nothing loads assets by way of {type}"),
        };
        yield return _resourceLoader.Init();
        // Motions and particles find what they show, also in bundles that nobody has opened yet.
        Node.World.FindSprite = name => Node.World.Assets.Find<Sprite>(name) ?? LoadAsset<Sprite>(name);
    }

    /// <summary>Loads an asset now; none where that fails, which the log tells.</summary>
    /// <param name="referenceObj">A node or component that uses it: the asset stays while that is there.</param>
    /// <param name="groupName">Whoever loads for a page names the page: the asset stays until the group is released.</param>
    public T? LoadAsset<T>(string assetName, object? referenceObj = null, string groupName = "", bool isPermanent = false) where T : class =>
        Loader.LoadAsset<T>(assetName, groupName, isPermanent, referenceObj);

    /// <summary>Loads an asset without holding up the game. The callback comes in a later frame.</summary>
    public void LoadAssetAsync(string assetName, Action<object?> callBack, string groupName = "", bool isPermanent = false, object? referenceObj = null) =>
        LoadAssetListAsync([assetName], assets => callBack(assets![assetName]), groupName, isPermanent, referenceObj);

    /// <summary>Loads several assets and calls back once, with none for each that failed.</summary>
    public void LoadAssetListAsync(IReadOnlyCollection<string> assetNames, Action<Dictionary<string, object?>?>? callBack,
        string groupName = "", bool isPermanent = false, object? referenceObj = null) =>
        Loader.LoadAssetAsync(assetNames, callBack, groupName, isPermanent, referenceObj);

    /// <summary>The same as a routine that ends when all have come.</summary>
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

    /// <summary>Whether somebody has authored an asset of that name.</summary>
    public bool Exists(string assetName) => Loader.Exists(assetName);

    /// <summary>The names of all assets that fulfil a condition.</summary>
    public List<string> GetAssetNameList(Func<string, bool> condition) => Loader.GetAssetListWithCondition(condition);

    /// <summary>Decodes on the side what a template shows, so that it opens at once.</summary>
    public void Prepare(string template) => Loader.Prepare(template);

    /// <summary>Creates a copy of a template, or takes a ready one from its pool, and switches it on.</summary>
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

    /// <summary>Creates an effect and starts it, in a sorting order of its own unless that is -1.</summary>
    public Node? LoadEffect(string effectName, Node? parent = null, int sortingOrder = -1,
        Vector2 localPosition = default, string groupName = "", bool isPermanent = false)
    {
        Node? node = LoadGameObject(effectName, parent, localPosition, groupName, isPermanent);
        if (node is null) return null;
        // On a page it measures as the page does.
        if (parent?.Box is not null) node.AddBox();
        if (sortingOrder != -1) Util.SetParticleSortingOrder(node, sortingOrder);
        Util.PlayParticleSystem(node);
        return node;
    }

    /// <summary>Tells that a group needs nothing any more. What nobody else uses goes some minutes later.</summary>
    public void ReleaseAssetWithGroupName(string groupName) => Loader.ReleaseAssetWithGroupName(groupName);

    BaseResourceLoader Loader => _resourceLoader ?? throw new InvalidOperationException("Nothing can be loaded before the resources are ready");
}
