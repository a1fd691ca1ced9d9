using System.Collections;

namespace Hedgerow;

/// <summary>Loads assets by name, knows who uses them and lets go of what nobody needs.</summary>
public abstract class BaseResourceLoader : Component
{
    const int MAX_ASSET_LOAD_COUNT = 1000, MAX_RELEASE_COUNT_PER_FRAME = 5;
    const float FirstReleaseCheck = 10, ReleaseCheckRate = 180, FirstUnload = 60, UnloadRate = 300;

    /// <summary>Seconds without a press after which nobody sees the game stand still for a moment.</summary>
    const float Rest = 5;

    readonly Queue<AssetReqInfo> _assetRequestQueue = [];
    readonly List<CachedAssetInfo> _willReleaseAssets = [];
    int _assetLoadingCount, _time;
    float _timer;

    /// <summary>Gets it ready. Nothing can be loaded before.</summary>
    public virtual IEnumerator Init()
    {
        yield break;
    }

    /// <summary>Loads an asset now.</summary>
    public T? LoadAsset<T>(string assetName, string groupName, bool isPermanent, object? referenceObj) where T : class
    {
        if (GetCachedAssetInfo(assetName) is not { } info) return null;
        ChangeAssetInfo(info, groupName, isPermanent, referenceObj);
        try
        {
            object? asset = DoLoadAsset(info, assetName, typeof(T));
            if (asset is T found) return found;
            LogUtil.LogError(asset is null ? $"'{assetName}' can't be loaded" : $"'{assetName}' is a {asset.GetType().Name}, no {typeof(T).Name}");
        }
        catch (Exception error)
        {
            Log.Error($"'{assetName}' can't be loaded", error);
        }
        return null;
    }

    /// <summary>Loads a list without holding up the game and hands over what came of each name, in a later frame.</summary>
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

    /// <summary>Takes a group off all that it keeps. What nobody else needs goes later.</summary>
    public void ReleaseAssetWithGroupName(string groupName)
    {
        foreach (CachedAssetInfo info in GetCachedAssetInfoListWithCondition(info => info.HasCachedTheGroup(groupName))) info.RemoveGroup(groupName, _time);
    }

    /// <summary>The names that can be loaded and fulfil a condition.</summary>
    public List<string> GetAssetListWithCondition(Func<string, bool> condition) => [.. AssetNames.Where(condition)];

    /// <summary>Gets ready on other threads what a template needs.</summary>
    public virtual void Prepare(string template) { }

    public bool Exists(string assetName) => AssetNames.Contains(assetName);

    protected override void Created()
    {
        Run(Repeat(FirstReleaseCheck, ReleaseCheckRate, DoAssetReleaseCheck));
        Run(UnloadUnusedAssets());
    }

    protected override void Update()
    {
        if ((_timer += Node.World.Delta) >= 1)
        {
            _time++;
            _timer = 0;
        }
        DoAsyncLoadAssetCheck();
    }

    /// <summary>The asset index: the names of all that can be loaded.</summary>
    protected abstract ICollection<string> AssetNames { get; }

    /// <summary>The piece that holds an asset; none, with a word in the log, for names that nobody knows.</summary>
    protected abstract CachedAssetInfo? GetCachedAssetInfo(string assetName);

    protected abstract List<CachedAssetInfo> GetCachedAssetInfoListWithCondition(Func<CachedAssetInfo, bool> condition);

    protected abstract object? DoLoadAsset(CachedAssetInfo info, string assetName, Type type);

    /// <summary>Loads an asset on the side and calls back once, with none when that failed.</summary>
    protected abstract void LoadAssetAsync(CachedAssetInfo info, string assetName, Action<object?> callBack);

    protected virtual void ChangeAssetInfo(CachedAssetInfo info, string groupName, bool isPermanent, object? referenceObj)
    {
        info.Access(_time, groupName, isPermanent, referenceObj);
        _willReleaseAssets.Remove(info);
    }

    protected virtual void ReleaseAssetImmediately(CachedAssetInfo info)
    {
        if (info.IsUnused(_time)) info.Release();
        _willReleaseAssets.Remove(info);
    }

    void DoAsyncLoadAssetCheck()
    {
        if (_assetRequestQueue.Count == 0) return;
        // Loads that end at once may ask for more: those wait for the next frame.
        for (int started = 0; started < MAX_ASSET_LOAD_COUNT && _assetLoadingCount < MAX_ASSET_LOAD_COUNT
            && _assetRequestQueue.TryDequeue(out AssetReqInfo? request); started++) Start(request);
    }

    void Start(AssetReqInfo request)
    {
        if (GetCachedAssetInfo(request.AssetName) is not { } info)
        {
            request.CallBack(null);
            return;
        }
        _assetLoadingCount++;
        ChangeAssetInfo(info, request.GroupName, request.IsPermanent, request.ReferenceObj);
        LoadAssetAsync(info, request.AssetName, asset =>
        {
            _assetLoadingCount--;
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

    /// <summary>Lets go of a few things a frame, so that no frame stutters.</summary>
    IEnumerator ReleaseAssets()
    {
        for (int released = 1; _willReleaseAssets.Count > 0; released++)
        {
            ReleaseAssetImmediately(_willReleaseAssets[0]);
            if (released % MAX_RELEASE_COUNT_PER_FRAME == 0) yield return null;
        }
    }

    /// <summary>Pictures that nobody shows any more are let go with the garbage; a quiet game makes too little of it to do so by itself.</summary>
    IEnumerator UnloadUnusedAssets()
    {
        yield return Wait.For(FirstUnload);
        while (true)
        {
            // One after the other: a player who never rests must not be met by several at once.
            yield return Wait.Until(() => Node.World.RealTime - Node.World.Input.LastUse >= Rest);
            Node.World.Assets.FreeUnused();
            yield return Wait.For(UnloadRate);
        }
    }

    /// <summary>Game time only: while the game is paused nothing goes.</summary>
    static IEnumerator Repeat(float first, float rate, Action action)
    {
        yield return Wait.For(first);
        while (true)
        {
            action();
            yield return Wait.For(rate);
        }
    }

    /// <summary>An asset that somebody waits for.</summary>
    sealed record AssetReqInfo(string AssetName, Action<object?> CallBack, string GroupName, bool IsPermanent, object? ReferenceObj);
}
