using System.Security.Cryptography;
using System.Text;

namespace Hedgerow;

/// <summary>The bundles that the game uses: those installed with it, some of which downloaded ones may replace.</summary>
sealed class BundleSet
{
    static BundleSet? downloaded;

    readonly ABConfig installed;

    BundleSet(ABConfig installed, ABConfig list) => (this.installed, List) = (installed, list);

    /// <summary>The folder of a complete download until the next start installs it. An open bundle must not be replaced.</summary>
    public static string NextFolder => Path.Combine(PathTool.DownloadAssetBundlePath_Save, "next");

    /// <summary>The list that makes a download complete. It is written last and installed last.</summary>
    public static string NextList => Path.Combine(NextFolder, PathTool.ABConfigName);

    /// <summary>The bundles in use since the start. Null if the installed list is missing.</summary>
    public static BundleSet? Current => downloaded ?? (ReadInstalled() is { } installed ? new(installed, installed) : null);

    /// <summary>The list in use.</summary>
    public ABConfig List { get; }

    /// <summary>The version of the game that is installed.</summary>
    public string AppVersion => installed.AppVersion;

    /// <summary>The bundles that are part of this installation.</summary>
    public Dictionary<string, SingleBundleInfo> Installed => installed.BundleInfoList;

    /// <summary>Identifies this installation. An update of the game makes older downloads obsolete.</summary>
    public static string InstalledHash => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(InstalledText ?? "")));

    static string? InstalledText => GameManager.BuiltIn.Load<DataAsset>(PathTool.ABConfigNameWithoutExtension)?.Text;

    /// <summary>Installs a complete download, and returns the bundles to use. Returns null if there are no downloaded ones, which is the usual case.
    /// If they can't be used for any reason, removes them, because the installed ones are complete.
    /// Called before any bundle other than the built-in one is open.</summary>
    public static BundleSet? Install()
    {
        downloaded = null;
        try
        {
            // If this is interrupted, the next start continues, because the list still exists.
            if (File.Exists(NextList))
            {
                foreach (string bundle in Directory.GetFiles(NextFolder).Where(static file => file != NextList))
                    File.Move(bundle, Path.Combine(PathTool.DownloadAssetBundlePath_Save, Path.GetFileName(bundle)), overwrite: true);
                File.Move(NextList, PathTool.ABConfigPath_Persistent, overwrite: true);
            }
            // Also removes what is left of an incomplete download.
            FileHelper.DeleteFolder(NextFolder);
            return File.Exists(PathTool.ABConfigPath_Persistent) ? downloaded = ReadDownloaded() : null;
        }
        catch (Exception error)
        {
            LogUtil.LogWarning($"The downloaded bundles are removed: {error.Message}");
        }
        World.Guard(Remove, "Removing the downloaded bundles");
        return null;
    }

    /// <summary>Throws if any bundle is missing or damaged, or of another version of the format.</summary>
    /// <param name="pathOf">Returns the path of a bundle's file.</param>
    public static void Check(Func<string, string> pathOf)
    {
        var manifest = Bundle.Open(pathOf(PathTool.BundleSaveDirName));
        BundleManifest all = manifest.Load<BundleManifest>(AssetBundleLoader.ASSETBUNDLEMANIFEST_NAME)
            ?? throw new InvalidDataException("the list of bundles is missing");
        manifest.Close();
        foreach (string name in all.Bundles) Bundle.Check(pathOf(name));
        Bundle.Check(pathOf(PathTool.Asset2abMapName + AssetBundleLoader.Ending));
    }

    /// <summary>The path of a bundle's file.</summary>
    public string PathOf(string name) => Path.Combine(IsInstalled(name) ? PathTool.AssetBundlePath : PathTool.DownloadAssetBundlePath_Save, name);

    static void Remove()
    {
        // First the list: without it, the files are not used.
        File.Delete(PathTool.ABConfigPath_Persistent);
        FileHelper.DeleteFolder(PathTool.DownloadAssetBundlePath_Save);
    }

    static ABConfig? ReadInstalled()
    {
        var installed = JsonHelper.DeserializeObject<ABConfig>(InstalledText);
        if (installed is null) LogUtil.LogError("The list of bundles is missing among the built-in data. Build the content again.");
        return installed;
    }

    static BundleSet ReadDownloaded()
    {
        ABConfig installed = ReadInstalled() ?? throw new InvalidDataException("the installed list is missing");
        ABConfig list = JsonHelper.DeserializeObject<ABConfig>(FileHelper.ReadStringFromFile(PathTool.ABConfigPath_Persistent))
            ?? throw new InvalidDataException("their list is damaged");
        if (!list.HasValidNames) throw new InvalidDataException("their list contains invalid names");
        if (list.installedHash.Length > 0 && list.installedHash != InstalledHash) throw new InvalidDataException("the game was updated since");
        var set = new BundleSet(installed, list);
        Check(set.PathOf);
        return set;
    }

    bool IsInstalled(string name) =>
        !List.BundleInfoList.TryGetValue(name, out SingleBundleInfo? listed) || listed.Equals(Installed.GetValueOrDefault(name));
}
