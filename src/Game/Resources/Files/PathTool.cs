namespace Hedgerow;

/// <summary>Names and places of the game's files.</summary>
public static class PathTool
{
    public const string ABConfigNameWithoutExtension = "ABconfig", GameConfigNameWithoutExtension = "gameconfig";
    public const string ResourcesMap = "resorcesmap", Asset2abMapName = "asset2abmap";

    /// <summary>The folder of the bundles, and the bundle that describes all others.</summary>
    public const string BundleSaveDirName = "AssetBundles";

    /// <summary>How the names of all table files end.</summary>
    public const string TableDataPosFix = "_TableData";

    /// <summary>A list of bundles that are newer than the shipped ones.</summary>
    public static string ABConfigPath_Persistent => Path.Combine(Device.DataFolder, "ABconfig.json");

    /// <summary>Bundles that were shipped with the game.</summary>
    public static string AssetBundlePath => Path.Combine(Device.ContentFolder, BundleSaveDirName);

    /// <summary>Bundles that are newer than those.</summary>
    public static string DownloadAssetBundlePath_Save => Path.Combine(Device.DataFolder, BundleSaveDirName);

    /// <summary>The player's save.</summary>
    public static string UserDataPath => Path.Combine(Device.DataFolder, "UserData");
}
