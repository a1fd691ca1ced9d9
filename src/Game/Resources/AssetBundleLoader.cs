using System.Collections;

namespace Hedgerow;

/// <summary>Loads assets from bundles, and the bundles' dependencies before them.</summary>
public sealed class AssetBundleLoader : BaseResourceLoader
{
    internal const string ASSETBUNDLEMANIFEST_NAME = "AssetBundleManifest", Ending = ".ab";

    /// <summary>The maximum number of seconds that a bundle waits for its dependencies.</summary>
    const float MaxWait = 10;

    Dictionary<string, CachedABInfo> _cachedABDic = [];
    Dictionary<string, string> _asset2ABDic = [];
    BundleManifest? _assetBundleManifest;

    /// <summary>The name of the bundle that contains an asset; null if there is none.</summary>
    public string? GetABName(string assetName)
    {
        if (assetName == ASSETBUNDLEMANIFEST_NAME) return PathTool.BundleSaveDirName;
        if (assetName == PathTool.Asset2abMapName) return PathTool.Asset2abMapName + Ending;
        if (_asset2ABDic.TryGetValue(assetName, out string? name)) return name;
        LogUtil.LogError($"No bundle contains '{assetName}': add it to the content folder and build again");
        return null;
    }

    protected override ICollection<string> AssetNames => _asset2ABDic.Keys;

    public override IEnumerator Init()
    {
        yield return Loom.RunWorkThreadThenMainThread(() =>
        {
            LoadCachedABDic();
            _assetBundleManifest = ReadOwn<BundleManifest>(ASSETBUNDLEMANIFEST_NAME);
            if (ReadOwn<DataAsset>(PathTool.Asset2abMapName) is { } map)
                _asset2ABDic = JsonHelper.Deserialize<Dictionary<string, string>>(map.Bytes) ?? [];
        });
        // Without these lists no page could open, and the game would hang on the launch page without an error message.
        if (_assetBundleManifest is null) throw new InvalidDataException("The dependencies of the bundles can't be read. Build the content again.");
        if (_asset2ABDic.Count == 0) throw new InvalidDataException("The contents of the bundles can't be read. Build the content again.");
    }

    protected override CachedAssetInfo? GetCachedAssetInfo(string assetName)
    {
        string? name = assetName.Contains(Ending, StringComparison.Ordinal) ? assetName : GetABName(assetName);
        return string.IsNullOrEmpty(name) ? null : GetCachedABInfo(name);
    }

    protected override List<CachedAssetInfo> GetCachedAssetInfoListWithCondition(Func<CachedAssetInfo, bool> condition) =>
        [.. _cachedABDic.Values.Where(condition)];

    protected override object? DoLoadAsset(CachedAssetInfo info, string assetName, Type type)
    {
        var bundle = (CachedABInfo)info;
        LoadSingleAB(bundle);
        if (bundle.AB is null) LogUtil.LogError($"'{assetName}' can't be loaded: its bundle {bundle.Name} is not open");
        // A page and its motions may have the same name but be in different bundles.
        return bundle.AB?.Load(type, assetName) ?? Node.World.Assets.Find(type, assetName) ?? bundle.AB?.Load(assetName);
    }

    public override void Prepare(string template)
    {
        if (GetCachedAssetInfo(template) is not CachedABInfo info) return;
        LoadSingleAB(info);
        if (info.AB is { } bundle) Task.Run(() => bundle.Prepare(typeof(Template), template));
    }

    protected override void LoadAssetAsync(CachedAssetInfo info, string assetName, Action<object?> callBack) =>
        Run(LoadABAssetAsync((CachedABInfo)info, assetName, callBack));

    /// <summary>Records the access for a bundle and all its dependencies.</summary>
    protected override void ChangeAssetInfo(CachedAssetInfo info, string groupName, bool isPermanent, object? referenceObj)
    {
        // A permanent bundle keeps its dependencies too, so no references need to be tracked.
        if (info.IsPermanent) return;
        foreach (CachedABInfo needed in Needs(info.Name)) ChangeAssetInfo(needed, groupName, isPermanent, referenceObj);
        base.ChangeAssetInfo(info, groupName, isPermanent, referenceObj);
    }

    /// <summary>Releases the bundles that depend on this one first.</summary>
    protected override void ReleaseAssetImmediately(CachedAssetInfo info)
    {
        foreach (CachedABInfo other in _cachedABDic.Values)
            if (other.LoadState == ECachedAssetLoadState.Loaded && _assetBundleManifest?.AllDependencies(other.Name).Contains(info.Name) == true)
                base.ReleaseAssetImmediately(other);
        base.ReleaseAssetImmediately(info);
    }

    CachedABInfo? GetCachedABInfo(string abName)
    {
        if (_cachedABDic.TryGetValue(abName, out CachedABInfo? info)) return info;
        LogUtil.LogError($"The list of bundles has no '{abName}'. Build the content again.");
        return null;
    }

    IEnumerable<CachedABInfo> Needs(string abName) =>
        from name in _assetBundleManifest?.DirectDependencies(abName) ?? []
        let info = GetCachedABInfo(name)
        where info is not null
        select info;

    /// <summary>Determines the path of each bundle: the installed one, or a downloaded one if it is newer.</summary>
    void LoadCachedABDic()
    {
        if (BundleSet.Current is not { } bundles) return;
        Dictionary<string, CachedABInfo> known = bundles.List.BundleInfoList.Values.ToDictionary(static listed => listed.bundleName,
            listed => new CachedABInfo { Name = listed.bundleName, LoadPath = bundles.PathOf(listed.bundleName), Size = listed.size });
        // Bundles opened during start-up are loaded already and stay open.
        foreach (Bundle bundle in Node.World.Assets.Open)
            if (known.TryGetValue(Path.GetFileName(bundle.Path), out CachedABInfo? ready) && ready.LoadPath == bundle.Path)
                (ready.AB, ready.LoadState, ready.IsPermanent) = (bundle, ECachedAssetLoadState.Loaded, true);
        // Assigned last, because the main thread searches the list for unused bundles: it must see all of them or none.
        _cachedABDic = known;
    }

    /// <summary>Reads an asset that describes the other bundles. Its bundle stays open.</summary>
    T? ReadOwn<T>(string assetName) where T : class
    {
        if (GetCachedABInfo(GetABName(assetName)!) is not { } info) return null;
        Settle(info, Open(info.LoadPath));
        info.IsPermanent = true;
        return info.AB?.Load<T>(assetName);
    }

    /// <summary>Opens a bundle and its dependencies immediately. If it is already being opened in the background, waits for that.</summary>
    void LoadSingleAB(CachedABInfo info)
    {
        info.Request?.Complete();
        if (info.LoadState == ECachedAssetLoadState.Loaded) return;
        if (info.LoadState == ECachedAssetLoadState.LoadFailed)
        {
            LogUtil.LogError($"The bundle {info.Name} failed to open before and is not retried");
            return;
        }
        foreach (CachedABInfo needed in Needs(info.Name)) LoadSingleAB(needed);
        Settle(info, Open(info.LoadPath));
        if (info.AB is not null) Node.World.Assets.Add(info.AB);
    }

    /// <summary>Opens a bundle in the background, after its dependencies, which are opened in parallel.</summary>
    IEnumerator LoadSingleABAsync(CachedABInfo info)
    {
        while (info.LoadState == ECachedAssetLoadState.Loading) yield return null;
        if (info.LoadState is ECachedAssetLoadState.Loaded or ECachedAssetLoadState.LoadFailed) yield break;
        info.LoadState = ECachedAssetLoadState.Loading;
        string[] needs = _assetBundleManifest?.DirectDependencies(info.Name) ?? [];
        foreach (CachedABInfo needed in Needs(info.Name)) Run(LoadSingleABAsync(needed));
        for (float waited = 0; !Array.TrueForAll(needs, IsSettled); waited += Node.World.Delta)
        {
            if (waited >= MaxWait)
            {
                LogUtil.LogError($"The bundle {info.Name} is opened without some dependencies, which took more than {MaxWait} s");
                break;
            }
            yield return null;
        }
        // It may have been needed immediately and opened in the meantime.
        if (info.LoadState != ECachedAssetLoadState.Loading) yield break;
        info.Request = Bundle.OpenAsync(info.LoadPath);
        info.Request.Done += bundle =>
        {
            info.Request = null;
            Settle(info, bundle);
            if (bundle is not null) Node.World.Assets.Add(bundle);
        };
        while (info.Request is not null) yield return null;
    }

    IEnumerator LoadABAssetAsync(CachedABInfo info, string assetName, Action<object?> callBack)
    {
        yield return LoadSingleABAsync(info);
        object? asset = null;
        if (info.AB is not null)
        {
            Loading<object> loading = info.AB.LoadAsync<object>(assetName);
            while (!loading.IsDone) yield return null;
            asset = loading.Result;
        }
        if (asset is null) LogUtil.LogError($"The bundle {info.Name} has no '{assetName}'");
        callBack(asset);
    }

    bool IsSettled(string abName) => _cachedABDic.TryGetValue(abName, out CachedABInfo? info)
        && info.LoadState is ECachedAssetLoadState.Loaded or ECachedAssetLoadState.LoadFailed;

    static void Settle(CachedABInfo info, Bundle? bundle)
    {
        info.AB = bundle;
        info.LoadState = bundle is null ? ECachedAssetLoadState.LoadFailed : ECachedAssetLoadState.Loaded;
    }

    static Bundle? Open(string path)
    {
        try
        {
            return Bundle.Open(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            LogUtil.LogError($"Bundle {path} can't be opened: {error.Message}");
            return null;
        }
    }
}
