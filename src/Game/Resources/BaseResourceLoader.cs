using System.Collections;

namespace Hedgerow;

/// <summary>Loads assets by name, tracks their users and releases unused ones.</summary>
public abstract class BaseResourceLoader : Component
{
    const int MAX_ASSET_LOAD_COUNT = 1000, MAX_RELEASE_COUNT_PER_FRAME = 5;
    const float FirstReleaseCheck = 10, ReleaseCheckRate = 180, FirstUnload = 60, UnloadRate = 300;

    /// <summary>Seconds without input after which a short stutter goes unnoticed.</summary>
    const float Rest = 5;

    readonly Queue<AssetReqInfo> _assetRequestQueue = [];
    readonly List<CachedAssetInfo> _willReleaseAssets = [];
    int _assetLoadingCount, _time;
    float _timer;

    /// <summary>Initialises the loader. Must be complete before anything is loaded.</summary>
    public virtual IEnumerator Init()
    {
        yield break;
    }

    /// <summary>Loads an asset synchronously.</summary>
    public T? LoadAsset<T>(string assetName, string groupName, bool isPermanent, object? referenceObj) where T : class
    {
        if (GetCachedAssetInfo(assetName) is not { } info) return null;
        ChangeAssetInfo(info, groupName, isPermanent, referenceObj);
        try
        {
            object? asset = DoLoadAsset(info, assetName, typeof(T));
            if (asset is T found) return found;
            LogUtil.LogError(asset is null ? $"'{assetName}' can't be loaded" : $"'{assetName}' is of type {asset.GetType().Name}, not {typeof(T).Name}");
        }
        catch (Exception error)
        {
            Log.Error($"'{assetName}' can't be loaded", error);
        }
        return null;
    }

    /// <summary>Loads several assets in the background and passes on the results by name in a later frame.</summary>
    public void LoadAssetAsync(IReadOnlyCollection<string>? assetNames,
        Action<Dictionary<string, object?>?>? callBack, string groupName, bool isPermanent, object? referenceObj)
    {
        if (assetNames is not { Count: > 0 })
        {
            callBack?.Invoke(null);
            return;
        }
        var assets = new Dictionary<string, object?>();
        int left = assetNames.Count;
        foreach (string name in assetNames)
        {
            _assetRequestQueue.Enqueue(new AssetReqInfo(name, asset =>
            {
                assets[name] = asset;
                if (--left == 0) callBack?.Invoke(assets);
            }, groupName, isPermanent, referenceObj));
        }
    }

    /// <summary>Removes a group from all its assets. Those that nothing else uses are released later.</summary>
    public void ReleaseAssetWithGroupName(string groupName)
    {
        foreach (CachedAssetInfo info in GetCachedAssetInfoListWithCondition(info => info.HasCachedTheGroup(groupName))) RemoveGroup(info, groupName);
    }

    /// <summary>The names of all assets that meet a condition.</summary>
    public List<string> GetAssetListWithCondition(Func<string, bool> condition) => [.. AssetNames.Where(condition)];

    /// <summary>Loads what a template needs on worker threads in advance.</summary>
    public virtual void Prepare(string template) { }

    public bool Exists(string assetName) => AssetNames.Contains(assetName);

    protected override void Created()
    {
        Run(Repeat(FirstReleaseCheck, ReleaseCheckRate, DoAssetReleaseCheck));
        Run(UnloadUnusedAssets());
    }

    protected override void Update()
    {
        Timing();
        DoAsyncLoadAssetCheck();
    }

    bool IsAssetLoadingCountMax => _assetLoadingCount >= MAX_ASSET_LOAD_COUNT;

    /// <summary>The names of all assets that can be loaded.</summary>
    protected abstract ICollection<string> AssetNames { get; }

    /// <summary>Finds the unit that contains an asset. Logs an error and returns null if the name is unknown.</summary>
    protected abstract CachedAssetInfo? GetCachedAssetInfo(string assetName);

    protected abstract List<CachedAssetInfo> GetCachedAssetInfoListWithCondition(Func<CachedAssetInfo, bool> condition);

    protected abstract object? DoLoadAsset(CachedAssetInfo info, string assetName, Type type);

    /// <summary>Loads an asset in the background and calls back once, with null on failure.</summary>
    protected abstract void LoadAssetAsync(CachedAssetInfo info, string assetName, Action<object?> callBack);

    protected virtual void ChangeAssetInfo(CachedAssetInfo info, string groupName, bool isPermanent, object? referenceObj)
    {
        info.Access(_time, groupName, isPermanent, referenceObj);
        RemoveFromReleaseList(info);
    }

    protected virtual void ReleaseAssetImmediately(CachedAssetInfo info)
    {
        if (info.IsUnused(_time)) info.Release();
        RemoveFromReleaseList(info);
    }

    /// <summary>Removes an asset from those that are about to be released. Returns false if it was not among them.</summary>
    protected bool RemoveFromReleaseList(CachedAssetInfo info) => _willReleaseAssets.Remove(info);

    void RemoveGroup(CachedAssetInfo info, string groupName)
    {
        info.ResetAccessTime(_time);
        info.RemoveGroup(groupName);
    }

    /// <summary>Counts whole seconds of game time.</summary>
    void Timing()
    {
        if ((_timer += Node.World.Delta) < 1) return;
        _time++;
        _timer = 0;
    }

    void ChangeAssetLoadingCount(int change) => _assetLoadingCount += change;

    void DoAsyncLoadAssetCheck()
    {
        if (_assetRequestQueue.Count == 0) return;
        // Callbacks of loads that complete at once may request more assets. Those wait for the next frame.
        for (int started = 0; started < MAX_ASSET_LOAD_COUNT && !IsAssetLoadingCountMax
            && _assetRequestQueue.TryDequeue(out AssetReqInfo? request); started++) Start(request);
    }

    void Start(AssetReqInfo request)
    {
        if (GetCachedAssetInfo(request.AssetName) is not { } info)
        {
            request.CallBack(null);
            return;
        }
        ChangeAssetLoadingCount(info.CostAssetLoadingCount);
        ChangeAssetInfo(info, request.GroupName, request.IsPermanent, request.ReferenceObj);
        LoadAssetAsync(info, request.AssetName, asset =>
        {
            ChangeAssetLoadingCount(-info.CostAssetLoadingCount);
            request.CallBack(asset);
        });
    }

    void DoAssetReleaseCheck()
    {
        List<CachedAssetInfo> unused = GetCachedAssetInfoListWithCondition(info => info.IsUnused(_time));
        if (unused.Count == 0) return;
        _willReleaseAssets.AddRange(unused.Except(_willReleaseAssets));
        Run(ReleaseAssets());
    }

    /// <summary>Releases a few assets per frame to avoid stutter.</summary>
    IEnumerator ReleaseAssets()
    {
        for (int released = 1; _willReleaseAssets.Count > 0; released++)
        {
            ReleaseAssetImmediately(_willReleaseAssets[0]);
            if (released % MAX_RELEASE_COUNT_PER_FRAME == 0) yield return null;
        }
    }

    /// <summary>Frees images that are no longer shown. This takes a garbage collection, which rarely happens by itself while the game is quiet.</summary>
    IEnumerator UnloadUnusedAssets()
    {
        yield return Wait.For(FirstUnload);
        while (true)
        {
            // One wait after the other: if the player never pauses, collections must not pile up.
            yield return Wait.Until(() => Node.World.RealTime - Node.World.Input.LastUse >= Rest);
            GameManager.instance.Audio.DoReleaseAudioCheck();
            Node.World.FreeUnused();
            yield return Wait.For(UnloadRate);
        }
    }

    /// <summary>Repeats an action in game time, so that nothing is released while the game is paused.</summary>
    static IEnumerator Repeat(float first, float rate, Action action)
    {
        yield return Wait.For(first);
        while (true)
        {
            action();
            yield return Wait.For(rate);
        }
    }

    /// <summary>A queued request for an asset.</summary>
    sealed record AssetReqInfo(string AssetName, Action<object?> CallBack, string GroupName, bool IsPermanent, object? ReferenceObj);
}
