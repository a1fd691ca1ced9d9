using System.Runtime.CompilerServices;

namespace Hedgerow;

public enum ECachedAssetLoadState { None, Loading, Loaded, LoadFailed, Release }

/// <summary>An asset or bundle, loaded and released as a unit, with everything that keeps it loaded: a permanent flag, groups and its users.</summary>
public class CachedAssetInfo
{
    /// <summary>Seconds without access before it may be released.</summary>
    const int EXPIRE_TIME = 180;

    readonly HashSet<string> _groupNames = [];

    // Weak references: they don't keep the objects alive.
    readonly ConditionalWeakTable<object, object?> _referenceObj = [];
    int _lastAccessTime;

    public required string Name { get; init; }

    /// <summary>Whether it is never released. Stays set once any caller has requested it.</summary>
    public bool IsPermanent { get; set; }

    public ECachedAssetLoadState LoadState { get; set; }

    public object? AssetObject { get; set; }

    /// <summary>The size in megabytes, for the log.</summary>
    public float Size { get; init; } = 0.01f;

    /// <summary>How much an asynchronous load counts towards the limit of concurrent loads.</summary>
    public int CostAssetLoadingCount { get; init; } = 1;

    public bool HasGroupName => _groupNames.Count > 0;

    /// <summary>Whether any object that uses it still exists.</summary>
    public bool ExistReferenceObj => _referenceObj.Any(static holder => IsThere(holder.Key));

    /// <summary>Records an access and who needs it.</summary>
    public void Access(int time, string groupName, bool isPermanent, object? referenceObj)
    {
        ResetAccessTime(time);
        IsPermanent |= isPermanent;
        if (!string.IsNullOrEmpty(groupName)) _groupNames.Add(groupName);
        if (referenceObj is not null) _referenceObj.TryAdd(referenceObj, null);
    }

    public void ResetAccessTime(int time) => _lastAccessTime = time;

    public bool IsExpired(int time) => time - _lastAccessTime > EXPIRE_TIME;

    public bool HasCachedTheGroup(string groupName) => _groupNames.Contains(groupName);

    public void RemoveGroup(string groupName) => _groupNames.Remove(groupName);

    /// <summary>Whether it is no longer needed and can be released.</summary>
    public bool IsUnused(int time) =>
        !IsPermanent && !HasGroupName && IsExpired(time) && LoadState == ECachedAssetLoadState.Loaded && !ExistReferenceObj;

    /// <summary>Releases what was loaded. It is loaded again when needed.</summary>
    public virtual bool Release()
    {
        if (LoadState == ECachedAssetLoadState.Release) return false;
        LogUtil.Log($"Unused for some minutes and unloaded: {this}");
        _groupNames.Clear();
        _referenceObj.Clear();
        AssetObject = null;
        LoadState = ECachedAssetLoadState.Release;
        return true;
    }

    /// <summary>Describes it for the log; empty while the log is off.</summary>
    public override string ToString() => !LogUtil.CanShowLog() ? "" : $"{Name}, {LoadState}, {Size} MB{(IsPermanent ? ", permanent" : "")}"
        + string.Concat(_groupNames.Select(static group => $", group {group}"))
        + string.Concat(_referenceObj.Where(static holder => IsThere(holder.Key)).Select(static holder => $", used by {holder.Key}"));

    static bool IsThere(object holder) => holder switch
    {
        Lifetime life => !life.IsGone,
        Component component => !component.IsGone,
        _ => true,
    };
}

/// <summary>A bundle. All its assets are kept or released together.</summary>
public sealed class CachedABInfo : CachedAssetInfo
{
    /// <summary>The path of its file.</summary>
    public required string LoadPath { get; init; }

    /// <summary>The open bundle; null while it is not loaded.</summary>
    public Bundle? AB { get; set; }

    /// <summary>The pending request that opens it; null if there is none.</summary>
    public Loading<Bundle>? Request { get; set; }

    public override string ToString() => LogUtil.CanShowLog() ? $"{base.ToString()}, from {LoadPath}" : "";

    public override bool Release()
    {
        if (!base.Release()) return false;
        AB?.Close();
        AB = null;
        return true;
    }
}
