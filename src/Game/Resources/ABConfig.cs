namespace Hedgerow;

/// <summary>A list of all bundles by name.</summary>
public sealed class ABConfig
{
    public string AppVersion = "";
    public Dictionary<string, SingleBundleInfo> BundleInfoList = [];
}

/// <summary>An entry of the bundle list. Compared by name and hash; the size is for information only.</summary>
public sealed class SingleBundleInfo : IEquatable<SingleBundleInfo>
{
    public string bundleName = "", bundleHash128 = "";
    public float size;

    public bool Equals(SingleBundleInfo? other) => other is not null && bundleName == other.bundleName && bundleHash128 == other.bundleHash128;

    public override bool Equals(object? other) => Equals(other as SingleBundleInfo);

    public override int GetHashCode() => HashCode.Combine(bundleName, bundleHash128);
}
