using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Hedgerow;

/// <summary>What pages and requests share about this game: who it is, on which machine, and its levels.</summary>
public static partial class CommonHelper
{
    /// <summary>Who signs in as a guest: the settings' own id, or that of this machine.</summary>
    public static string GetDeviceId() => MemoryHelper.GetTempDeviceId() is { Length: > 0 } id ? id : Device.UniqueId;

    public static string GetAppVersion() => GameConfig.Current.VersionName;

    public static string GetPackageName() => GameConfig.Current.PackageName;

    public static string GetChannel() => GameConfig.Current.Channel;

    /// <summary>The machine's kind as requests name it.</summary>
    public static string GetProtoPlatform() => OperatingSystem.IsWindows() ? "windows" : OperatingSystem.IsMacOS() ? "osx" : "";

    /// <summary>The MD5 of a text. Each byte is written without leading zeros, as servers expect it.</summary>
    public static string Md5HashEncrypt(string plainText, bool isLower = true)
    {
        ArgumentException.ThrowIfNullOrEmpty(plainText);
        string format = isLower ? "x" : "X";
        return string.Concat(MD5.HashData(Encoding.UTF8.GetBytes(plainText)).Select(part => part.ToString(format, CultureInfo.InvariantCulture)));
    }

    public static int GetLevelType(int levelId) => ConfigUtil.ConfigLevelData[levelId].LevelType;

    public static string GetLevelVersion() => ConfigUtil.ConfigGlobalData["LevelVersion"].Value;

    /// <summary>Takes the colours of all pictures and figures at and below a node, or gives them back. Words keep theirs.</summary>
    public static void ComponentAndChildrenToGray(Node node, bool isGray)
    {
        foreach (Visual visual in node.GetAll<Visual>())
            if (visual is Image or Picture or Figure) visual.Paint.Grey = isGray ? 1 : 0;
    }

    /// <summary>Deletes all that this machine keeps of the player, and ends the game if asked to. A developer goes on as the machine that was chosen.</summary>
    public static void DeleteUserData(bool isQuit)
    {
        // What still waits to be written would come back.
        FileHelper.FinishWriting();
        Device.DeleteData();
        string device = MemoryHelper.GetTempDeviceId();
        MemoryHelper.DeleteAll();
        if (device.Length > 0) MemoryHelper.SetTempDeviceId(device);
        if (UserDataManager.instance.Exists()) UserDataManager.instance.LoadUserData();
        if (isQuit) GameManager.instance.QuitGame();
    }

    /// <summary>Opens the page where the game can be had, if this build names one.</summary>
    public static void JumpToApplicationStore()
    {
        Device.OpenPage(GameConfig.Current.StoreUrl);
    }
}
