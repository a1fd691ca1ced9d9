namespace Hedgerow;

/// <summary>Names and paths of the game's files.</summary>
public static class PathTool
{
    public const string ABConfigNameWithoutExtension = "ABconfig", GameConfigNameWithoutExtension = "gameconfig";
    public const string ResourcesMap = "resorcesmap", Asset2abMapName = "asset2abmap";

    /// <summary>The name of the folder with the bundles, and of the bundle that describes all others.</summary>
    public const string BundleSaveDirName = "AssetBundles";

    /// <summary>The suffix of all table file names.</summary>
    public const string TableDataPosFix = "_TableData";

    public static string ABConfigName => ABConfigNameWithoutExtension + ".json";

    /// <summary>The list of bundles that replace shipped ones.</summary>
    public static string ABConfigPath_Persistent => Path.Combine(Device.DataFolder, ABConfigName);

    /// <summary>The folder of the shipped bundles.</summary>
    public static string AssetBundlePath => Path.Combine(Device.ContentFolder, BundleSaveDirName);

    /// <summary>The folder of downloaded bundles that replace shipped ones.</summary>
    public static string DownloadAssetBundlePath_Save => Path.Combine(Device.DataFolder, BundleSaveDirName);

    /// <summary>The player's save file.</summary>
    public static string UserDataPath => Path.Combine(Device.DataFolder, "UserData");
}
