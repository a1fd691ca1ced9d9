namespace Hedgerow;

/// <summary>Names and paths of the game's files.</summary>
public static class PathTool
{
    public const string ABConfigNameWithoutExtension = "ABconfig", GameConfigNameWithoutExtension = "gameconfig";
    public const string ResourcesMap = "resorcesmap", Asset2abMapName = "asset2abmap";

    /// <summary>The name of the folder with the bundles, and of the bundle that describes all others.</summary>
    public const string BundleSaveDirName = "AssetBundles";

    public const string TableDataName = "TableData";

    /// <summary>The suffix of all table file names.</summary>
    public const string TableDataPosFix = "_" + TableDataName;

    public const string GameConfigName = GameConfigNameWithoutExtension + ".json", BattleSoundsConfigName = "BattleSoundsConfig";

    /// <summary>The folder of additional content that players can download, and its list.</summary>
    public const string DlcSaveDirName = "DlcRes", DLCConfigName = "DLCconfig.json";

    public static string ABConfigName => ABConfigNameWithoutExtension + ".json";

    /// <summary>The list of bundles that replace shipped ones.</summary>
    public static string ABConfigPath_Persistent => Path.Combine(Device.HomeFolder, ABConfigName);

    /// <summary>The folder of the shipped bundles.</summary>
    public static string AssetBundlePath => Path.Combine(Device.ContentFolder, BundleSaveDirName);

    /// <summary>The folder of downloaded bundles that replace shipped ones.
    /// Not among the player's files, which can be deleted or moved while the game reads bundles.</summary>
    public static string DownloadAssetBundlePath_Save => Path.Combine(Device.HomeFolder, BundleSaveDirName);

    /// <summary>The player's save file.</summary>
    public static string UserDataPath => Path.Combine(Device.DataFolder, "UserData");

    /// <summary>The flight curves of fish, for <see cref="BezierSave"/>: in the sources if the game runs from there, otherwise next to the save file.</summary>
    public static string FishBezierConfigPath
    {
        get
        {
            const string name = "FishBezierConfig.json";
            for (DirectoryInfo? folder = new(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
                if (Path.Combine(folder.FullName, "content", "data", name) is var source && File.Exists(source)) return source;
            return Path.Combine(Device.DataFolder, name);
        }
    }

    /// <summary>The folder of downloaded additional content.</summary>
    public static string DlcResPersistentLoadPath => Path.Combine(Device.HomeFolder, DlcSaveDirName);

    /// <summary>The folder of additional content that ships with the game.</summary>
    public static string DlcAssetBundlePath => Path.Combine(Device.ContentFolder, DlcSaveDirName);

    public static string DLCConfigPath_Streaming => Path.Combine(DlcAssetBundlePath, DLCConfigName);

    public static string DLCConfigPath_Persistent => Path.Combine(DlcResPersistentLoadPath, DLCConfigName);

    public static string DLCConfigPath_StreamingPrefix => GetWWWPathPrefix() + DLCConfigPath_Streaming;

    public static string DLCConfigPath_PersistentPrefix => GetWWWPathPrefix() + DLCConfigPath_Persistent;

    /// <summary>The prefix that turns a local path into an address.</summary>
    public static string GetWWWPathPrefix() => OperatingSystem.IsWindows() ? "file://" : "";
}
