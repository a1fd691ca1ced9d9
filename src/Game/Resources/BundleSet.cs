using System.Security.Cryptography;
using System.Text;

namespace Hedgerow;

/// <summary>The bundles that the game uses: those installed with it, some of which downloaded ones may replace.</summary>
sealed class BundleSet
{
    readonly ABConfig installed;

    BundleSet(ABConfig installed, ABConfig? newer) => (this.installed, List) = (installed, newer ?? installed);

    /// <summary>The folder of a complete download until the next start installs it. An open bundle must not be replaced.</summary>
    public static string NextFolder => Path.Combine(PathTool.DownloadAssetBundlePath_Save, "next");

    /// <summary>The list that makes a download complete. It is written last and installed last.</summary>
    public static string NextList => Path.Combine(NextFolder, PathTool.ABConfigName);

    /// <summary>The list in use.</summary>
    public ABConfig List { get; }

    /// <summary>Whether the list is that of a download.</summary>
    public bool HasDownloads => List != installed;

    /// <summary>The version of the game that is installed.</summary>
    public string AppVersion => installed.AppVersion;

    /// <summary>The bundles that are part of this installation.</summary>
    public Dictionary<string, SingleBundleInfo> Installed => installed.BundleInfoList;

    static string? InstalledText => GameManager.BuiltIn.Load<DataAsset>(PathTool.ABConfigNameWithoutExtension)?.Text;

    /// <summary>Identifies this installation. An update of the game makes older downloads obsolete.</summary>
    public static string InstalledHash => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(InstalledText ?? "")));

    /// <summary>Installs a complete download, and returns the bundles to use. Returns null if nothing was ever downloaded, which is the usual case.
    /// Called before any bundle other than the built-in one is open.</summary>
    public static BundleSet? Install()
    {
        try
        {
            // If this is interrupted, the next start continues, because the list still exists.
            if (File.Exists(NextList))
            {
                foreach (string bundle in Directory.GetFiles(NextFolder).Where(static file => file != NextList))
                    File.Move(bundle, Path.Combine(PathTool.DownloadAssetBundlePath_Save, Path.GetFileName(bundle)), overwrite: true);
                File.Move(NextList, PathTool.ABConfigPath_Persistent, overwrite: true);
            }
            if (!File.Exists(PathTool.ABConfigPath_Persistent)) return null;
            if (Read() is { HasDownloads: true } bundles) return bundles;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            LogUtil.LogWarning($"The downloaded bundles can't be installed: {error.Message}");
        }
        World.Guard(Remove, "Removing the downloaded bundles");
        return null;
    }

    /// <summary>Removes all downloaded bundles. The next start uses the installed ones.</summary>
    public static void Remove()
    {
        // First the list: without it, the files are not used.
        File.Delete(PathTool.ABConfigPath_Persistent);
        FileHelper.DeleteFolder(PathTool.DownloadAssetBundlePath_Save);
    }

    /// <summary>Reads the lists. If any downloaded bundle can't be used, uses only the installed ones, which are complete.
    /// Returns null if the installed list is missing.</summary>
    public static BundleSet? Read()
    {
        if (JsonHelper.DeserializeObject<ABConfig>(InstalledText) is not { } installed)
        {
            LogUtil.LogError("The list of bundles is missing among the built-in data. Build the content again.");
            return null;
        }
        if (!File.Exists(PathTool.ABConfigPath_Persistent)) return new(installed, null);
        try
        {
            ABConfig newer = JsonHelper.DeserializeObject<ABConfig>(FileHelper.ReadStringFromFile(PathTool.ABConfigPath_Persistent))
                ?? throw new InvalidDataException("their list is damaged");
            if (!newer.HasValidNames) throw new InvalidDataException("their list contains invalid names");
            if (newer.installedHash.Length > 0 && newer.installedHash != InstalledHash) throw new InvalidDataException("the game was updated since");
            var set = new BundleSet(installed, newer);
            foreach (string name in newer.BundleInfoList.Keys.Where(name => !set.IsInstalled(name))) Bundle.Check(set.PathOf(name));
            return set;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            LogUtil.LogWarning($"The downloaded bundles are not used: {error.Message}");
            return new(installed, null);
        }
    }

    /// <summary>The path of a bundle's file.</summary>
    public string PathOf(string name) => Path.Combine(IsInstalled(name) ? PathTool.AssetBundlePath : PathTool.DownloadAssetBundlePath_Save, name);

    bool IsInstalled(string name) =>
        !List.BundleInfoList.TryGetValue(name, out SingleBundleInfo? listed) || listed.Equals(Installed.GetValueOrDefault(name));
}
