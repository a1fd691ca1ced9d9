using System.Runtime.CompilerServices;

namespace Hedgerow;

public enum ECachedAssetLoadState { None, Loading, Loaded, LoadFailed, Release }

/// <summary>Something that is loaded as one piece, with all that keeps it: permanence, groups and things that use it.</summary>
public class CachedAssetInfo
{
    /// <summary>Seconds that it must lie idle before it goes.</summary>
    const int EXPIRE_TIME = 180;

    readonly HashSet<string> _groupNames = [];

    // Holds nothing back: what is gone falls out by itself.
    readonly ConditionalWeakTable<object, object?> _referenceObj = [];
    int _lastAccessTime;

    public required string Name { get; init; }

    /// <summary>Never let go once somebody has asked for that.</summary>
    public bool IsPermanent { get; set; }

    public ECachedAssetLoadState LoadState { get; set; }

    public object? AssetObject { get; set; }

    /// <summary>Notes an access, and for whom it is.</summary>
    public void Access(int time, string groupName, bool isPermanent, object? referenceObj)
    {
        _lastAccessTime = time;
        IsPermanent |= isPermanent;
        if (!string.IsNullOrEmpty(groupName)) _groupNames.Add(groupName);
        if (referenceObj is not null) _referenceObj.TryAdd(referenceObj, null);
    }

    public bool HasCachedTheGroup(string groupName) => _groupNames.Contains(groupName);

    public void RemoveGroup(string groupName, int time)
    {
        _lastAccessTime = time;
        _groupNames.Remove(groupName);
    }

    /// <summary>Whether nobody needs it any more.</summary>
    public bool IsUnused(int time) =>
        !IsPermanent && _groupNames.Count == 0 && time - _lastAccessTime > EXPIRE_TIME
            && LoadState == ECachedAssetLoadState.Loaded && !_referenceObj.Any(static holder => IsThere(holder.Key));

    /// <summary>Lets go of what was loaded. The next load brings it back.</summary>
    public virtual bool Release()
    {
        if (LoadState == ECachedAssetLoadState.Release) return false;
        _groupNames.Clear();
        _referenceObj.Clear();
        AssetObject = null;
        LoadState = ECachedAssetLoadState.Release;
        return true;
    }

    static bool IsThere(object holder) => holder switch
    {
        Life life => !life.IsGone,
        Component component => !component.IsGone,
        _ => true,
    };
}

/// <summary>A bundle: all that it holds is kept or let go together.</summary>
public sealed class CachedABInfo : CachedAssetInfo
{
    /// <summary>The file that it is read from.</summary>
    public required string LoadPath { get; init; }

    /// <summary>The open bundle while it is loaded.</summary>
    public Bundle? AB { get; set; }

    /// <summary>The opening that is under way.</summary>
    public Loading<Bundle>? Request { get; set; }

    public override bool Release()
    {
        if (!base.Release()) return false;
        AB?.Close();
        AB = null;
        return true;
    }
}
