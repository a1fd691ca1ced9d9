using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>The settings of every channel. A channel without settings is null.</summary>
public sealed class ChannelDetails
{
    List<Channel>? _channelList;

    public Channel_Standard? Standard;
    public Channel_Amazon? Amazon;

    [JsonIgnore]
    public IReadOnlyList<Channel> ChannelList => _channelList ??= [.. new Channel?[] { Standard, Amazon }.OfType<Channel>()];
}

/// <summary>The base class for settings with plug-in files. Build tools copy the files from one folder to the other.</summary>
public abstract class ChannelSettingEntity
{
    public string ExternalFilesPath = "", LocalFilesPath = "";

    public override string ToString() => $"\nExternalFilesPath = {ExternalFilesPath}\nLocalFilesPath = {LocalFilesPath}\n";
}

/// <summary>The settings of a distribution channel: the identity of the game, and the keys of external services.</summary>
public abstract class Channel(EChannelType type) : ChannelSettingEntity
{
    public ChannelGameInfo GameInfo = new();
    public List<ESDKType> ActiveSDKList = [];
    public ChannelSDK_Adjust Adjust = new();
    public ChannelSDK_GameAnalytics GameAnalytics = new();
    public ChannelSDK_AIHelp AIHelp = new();
    public ChannelSDK_Facebook Facebook = new();
    public ChannelSDK_AppleSignIn AppleSignIn = new();
    public ChannelSDK_MaxSDK MaxSDK = new();
    public ChannelSDK_Firebase Firebase = new();
    public ChannelSDK_AdMob AdMob = new();

    [JsonIgnore]
    public EChannelType ChannelType => type;
}

public sealed class Channel_Standard() : Channel(EChannelType.Standard);

public sealed class Channel_Amazon() : Channel(EChannelType.Amazon);

/// <summary>The identity of the game on each platform. Desktops use the entry for Android.</summary>
public sealed class ChannelGameInfo
{
    public ChannelAndroidInfo Android = new();
    public ChannelIOSInfo IOS = new();
}

public abstract class ChannelPlatformInfoBase
{
    public string ChannelName = "", AppName = "", PackageName = "", IconPath = "";
}

/// <summary>Adds the settings with which build tools sign a package. Its passwords don't belong into the game.</summary>
public sealed class ChannelAndroidInfo : ChannelPlatformInfoBase
{
    /// <summary>The path of the key store, and the alias of the key in it.</summary>
    public string Android签名路径 = "", Android签名别名 = "";

    /// <summary>The folder of downloaded plug-in libraries.</summary>
    public string DownloadedSDKAARSPath = "";
}

/// <summary>Adds the settings with which build tools export the game for Apple devices.</summary>
public sealed class ChannelIOSInfo : ChannelPlatformInfoBase
{
    public string PlistPath = "", AppleDeveloperTeamID = "", IOSManualProvisioningProfileID = "", XcodeConfigPath = "";
    public string ExportOptionsPath_AppStore = "", ExportOptionsPath_Adhoc = "", ExportOptionsPath_Development = "";
}
