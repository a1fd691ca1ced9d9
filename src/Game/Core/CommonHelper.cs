using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Hedgerow;

/// <summary>Shared helpers for pages and requests: the identity of the game and the machine, and level data.</summary>
public static partial class CommonHelper
{
    /// <summary>The id for signing in as a guest: the one from the settings if set, else this machine's id.</summary>
    public static string GetDeviceId() => MemoryHelper.GetTempDeviceId() is { Length: > 0 } id ? id : Device.UniqueId;

    public static string GetAppVersion() => GameConfig.Current.VersionName;

    public static string GetPackageName() => GameConfig.Current.PackageName;

    /// <summary>The name of the store or channel that this build is for; empty if its settings are missing.</summary>
    public static string GetChannel() => ChannelSettings.Instance.GetCurrentChannelName();

    /// <summary>The name of the folder for one version of the game's files on a server.</summary>
    public static string CombineVersionFoldName(string package, string platform, string appVersion, string resVersion) =>
        $"{package}_{platform}_{appVersion}" + (resVersion.Length > 0 ? $"_{resVersion}" : "");

    /// <summary>The platform name used in requests.</summary>
    public static string GetProtoPlatform() => OperatingSystem.IsWindows() ? "windows" : OperatingSystem.IsMacOS() ? "osx" : "";

    /// <summary>The MD5 hash of a text as hex digits. Each byte is written without a leading zero, as servers expect it.</summary>
    public static string Md5HashEncrypt(string plainText, bool isLower = true)
    {
        ArgumentException.ThrowIfNullOrEmpty(plainText);
        string format = isLower ? "x" : "X";
        return string.Concat(Md5HashEncrypt(Encoding.UTF8.GetBytes(plainText)).Select(part => part.ToString(format, CultureInfo.InvariantCulture)));
    }

    /// <summary>The MD5 hash of some data. Throws if there is none.</summary>
    public static byte[] Md5HashEncrypt(byte[] plainText) =>
        plainText is { Length: > 0 } ? MD5.HashData(plainText) : throw new ArgumentException("There is no data to hash", nameof(plainText));

    public static int GetLevelType(int levelId) => ConfigUtil.ConfigLevelData[levelId].LevelType;

    public static string GetLevelVersion() => ConfigUtil.ConfigGlobalData["LevelVersion"].Value;

    /// <summary>The bundles of a new list that an old one lacks, or has with other content.</summary>
    public static Dictionary<string, SingleBundleInfo> GetChangedBundleInfo(
        Dictionary<string, SingleBundleInfo> newBundles, Dictionary<string, SingleBundleInfo> oldBundles) =>
        newBundles.Values.Where(bundle => !bundle.Equals(oldBundles.GetValueOrDefault(bundle.bundleName))).ToDictionary(static bundle => bundle.bundleName);

    /// <summary>Turns everything at and below a node grey, or restores the colours.</summary>
    public static void ComponentAndChildrenToGray(Node node, bool isGray)
    {
        foreach (Visual visual in node.GetAll<Visual>()) visual.Paint.Grey = isGray ? 1 : 0;
    }

    /// <summary>Deletes all of the player's data on this machine, and optionally quits the game. Keeps the device id that a developer has chosen.</summary>
    public static void DeleteUserData(bool isQuit)
    {
        // Finish pending writes first: they would restore deleted files.
        FileHelper.FlushWrites();
        Device.DeleteData();
        string device = MemoryHelper.GetTempDeviceId();
        MemoryHelper.DeleteAll();
        if (device.Length > 0) MemoryHelper.SetTempDeviceId(device);
        if (UserDataManager.instance.Exists()) UserDataManager.instance.LoadUserData();
        if (isQuit) GameManager.instance.QuitGame();
    }

    /// <summary>Opens the game's store page in the browser, if this build has one.</summary>
    public static void JumpToApplicationStore()
    {
        Device.OpenPage(GameConfig.Current.StoreUrl);
    }
}
