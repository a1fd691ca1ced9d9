namespace Hedgerow;

/// <summary>A list of all bundles, by their names.</summary>
public sealed class ABConfig
{
    public string AppVersion = "";
    public Dictionary<string, SingleBundleInfo> BundleInfoList = [];
}

/// <summary>A bundle of a list. Two are equal when name and content are; the size is only told.</summary>
public sealed class SingleBundleInfo : IEquatable<SingleBundleInfo>
{
    public string bundleName = "", bundleHash128 = "";
    public float size;

    public bool Equals(SingleBundleInfo? other) => other is not null && bundleName == other.bundleName && bundleHash128 == other.bundleHash128;

    public override bool Equals(object? other) => Equals(other as SingleBundleInfo);

    public override int GetHashCode() => HashCode.Combine(bundleName, bundleHash128);
}
