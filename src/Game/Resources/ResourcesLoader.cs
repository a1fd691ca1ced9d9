/*
 * Loads single assets from folders of content, guided by a map from asset names to paths. Init
 * reads that map from the built-in assets and creates one cache entry for each name, so it must
 * finish before anything else is requested. Synchronous and background loads then share these
 * entries: both find the asset's folder through the map, open it if needed and store the result in
 * the entry.
 */
using System.Collections;

namespace Hedgerow;

/// <summary>Loads and releases assets individually.
/// Useful during development; the released game uses <see cref="AssetBundleLoader"/>.</summary>
public sealed class ResourcesLoader : BaseResourceLoader
{
    readonly Dictionary<string, CachedAssetInfo> _cachedAssetDic = [];

    /// <summary>The path of each asset: its folder and name.</summary>
    Dictionary<string, string> _assetName2pathDic = [];

    protected override ICollection<string> AssetNames => _assetName2pathDic.Keys;

    public override IEnumerator Init()
    {
        yield return JsonHelper.DeserializeObjectAsync<Dictionary<string, string>>(GameManager.BuiltIn.Load<DataAsset>(PathTool.ResourcesMap)!.Bytes,
            map => _assetName2pathDic = map ?? []);
        // Add throws on a name that is already there, so Init can fill the cache only once.
        foreach (string name in _assetName2pathDic.Keys) _cachedAssetDic.Add(name, new CachedAssetInfo { Name = name });
    }

    protected override CachedAssetInfo? GetCachedAssetInfo(string assetName)
    {
        if (_cachedAssetDic.TryGetValue(assetName, out CachedAssetInfo? info)) return info;
        // An empty name gives null without a message.
        if (assetName.Length > 0) LogUtil.LogError($"No folder contains '{assetName}': add it to the content folder and build again");
        return null;
    }

    protected override List<CachedAssetInfo> GetCachedAssetInfoListWithCondition(Func<CachedAssetInfo, bool> condition) =>
        [.. _cachedAssetDic.Values.Where(condition)];

    protected override object? DoLoadAsset(CachedAssetInfo info, string assetName, Type type)
    {
        // A cached object of another type doesn't count: it is loaded again as the requested type
        // and replaced in the entry.
        if (info.LoadState == ECachedAssetLoadState.Loaded && type.IsInstanceOfType(info.AssetObject)) return info.AssetObject;
        Bundle folder = Folder(assetName);
        return info.AssetObject = folder.Load(type, assetName) ?? folder.Load(assetName);
    }

    protected override void LoadAssetAsync(CachedAssetInfo info, string assetName, Action<object?> callBack) => Run(LoadAsync(info, assetName, callBack));

    /// <summary>
    /// A request for an asset that is already being loaded waits and then shares that result. After
    /// a failed load, the callback gets null without another attempt.
    /// </summary>
    IEnumerator LoadAsync(CachedAssetInfo info, string assetName, Action<object?> callBack)
    {
        while (info.LoadState == ECachedAssetLoadState.Loading) yield return null;
        if (info.LoadState is ECachedAssetLoadState.None or ECachedAssetLoadState.Release)
        {
            // Set before the first yield, so that other routines see it and wait.
            info.LoadState = ECachedAssetLoadState.Loading;
            Loading<object> loading = Folder(assetName).LoadAsync<object>(assetName);
            while (!loading.IsDone) yield return null;
            info.AssetObject = loading.Result;
            info.LoadState = loading.Result is null ? ECachedAssetLoadState.LoadFailed : ECachedAssetLoadState.Loaded;
        }
        if (info.AssetObject is null) LogUtil.LogError($"'{assetName}' can't be loaded");
        callBack(info.AssetObject);
    }

    /// <summary>The path of an asset below the folder of bundles, or null if there is no such asset.</summary>
    public string? GetAssetLoadPath(string assetName)
    {
        if (_assetName2pathDic.TryGetValue(assetName, out string? path)) return path;
        LogUtil.LogWarning($"The asset '{assetName}' has no path: build the content again");
        return null;
    }

    /// <summary>Opens the folder of an asset. It stays open and is shared.</summary>
    Bundle Folder(string assetName)
    {
        // With the path "Icons/Gold", the folder to open is "Icons" below the folder of bundles.
        string path = Path.Combine(PathTool.AssetBundlePath, Path.GetDirectoryName(GetAssetLoadPath(assetName))!);
        return Node.World.Assets.Open.FirstOrDefault(bundle => bundle.Path == path) ?? Node.World.Assets.Add(Bundle.Open(path));
    }
}
