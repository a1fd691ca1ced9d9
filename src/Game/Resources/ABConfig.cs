namespace Hedgerow;

/// <summary>A list of all bundles by name.</summary>
public sealed class ABConfig
{
    /// <summary>The version of the game that the bundles were made for.</summary>
    public string AppVersion = "";
    public Dictionary<string, SingleBundleInfo> BundleInfoList = [];

    /// <summary>In the list of downloaded bundles, the hash of the installed list that it replaces.</summary>
    public string installedHash = "";

    /// <summary>Whether every name is that of a bundle file, so that none leads out of the folder of bundles.</summary>
    internal bool HasValidNames => BundleInfoList.All(static row => row.Key == row.Value?.bundleName
        && (row.Key == PathTool.BundleSaveDirName || row.Key.EndsWith(AssetBundleLoader.Ending, StringComparison.Ordinal))
        && row.Key.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter is '_' or '-' or '.'));
}

/// <summary>An entry of the bundle list. Compared by name and hash; the size is for information only.</summary>
public sealed class SingleBundleInfo : IEquatable<SingleBundleInfo>
{
    public string bundleName = "", bundleHash128 = "";

    /// <summary>In megabytes.</summary>
    public float size;

    /// <summary>The SHA-256 hash of the file, in lists for download. The hash above only changes with the content.</summary>
    public string fileHash = "";

    public bool Equals(SingleBundleInfo? other) => other is not null && bundleName == other.bundleName && bundleHash128 == other.bundleHash128;

    public override bool Equals(object? other) => Equals(other as SingleBundleInfo);

    public override int GetHashCode() => HashCode.Combine(bundleName, bundleHash128);

    public override string ToString() => LogUtil.CanShowLog() ? $"bundleName = {bundleName},bundleHash128 = {bundleHash128},size = {size}" : "";
}
