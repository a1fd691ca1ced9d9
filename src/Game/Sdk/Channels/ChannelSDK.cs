using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>The keys of an external service in one distribution channel.</summary>
public abstract class ChannelSDKBase(ESDKType type) : ChannelSettingEntity
{
    SDKConfigBase? _sdkConfig;

    [JsonIgnore]
    public ESDKType SDKType => type;

    /// <summary>The plug-in files of this service, which are the same in all channels.</summary>
    [JsonIgnore]
    public SDKConfigBase SDKConfig => _sdkConfig ??= ChannelSettings.Instance.SDKConfig.SDKConfigList.First(config => config.SDKType == SDKType);
}

/// <summary>Attribution.</summary>
public sealed class ChannelSDK_Adjust() : ChannelSDKBase(ESDKType.Adjust)
{
    public string AppToken = "";
}

/// <summary>Game analytics.</summary>
public sealed class ChannelSDK_GameAnalytics() : ChannelSDKBase(ESDKType.GameAnalytics)
{
    public string AndroidGameKey = "", AndroidSecretKey = "", IOSGameKey = "", IOSSecretKey = "";
}

/// <summary>Customer support.</summary>
public sealed class ChannelSDK_AIHelp() : ChannelSDKBase(ESDKType.Aihelp)
{
    public string AppKey = "", Domain = "", AndroidAppId = "", IOSAppId = "";
}

/// <summary>The social network that players sign in with.</summary>
public sealed class ChannelSDK_Facebook() : ChannelSDKBase(ESDKType.Facebook)
{
    public string AppName = "", AppId = "";
}

/// <summary>Accounts of the platform.</summary>
public sealed class ChannelSDK_AppleSignIn() : ChannelSDKBase(ESDKType.AppleSignIn);

/// <summary>A second service for films, which no build uses.</summary>
public sealed class ChannelSDK_MaxSDK() : ChannelSDKBase(ESDKType.MaxSDK)
{
    public string AppLovinSDKKey = "";
    public string AndroidRewardedAdUnit = "", AndroidInterstitialAdUnit = "", IOSRewardedAdUnit = "", IOSInterstitialAdUnit = "";
    public string AdMobAndroidAppId = "", AdMobIosAppId = "";
    public List<MaxSDKMediation> MaxSDKMediationList = [];
}

/// <summary>App analytics.</summary>
public sealed class ChannelSDK_Firebase() : ChannelSDKBase(ESDKType.Firebase);

/// <summary>Films.</summary>
public sealed class ChannelSDK_AdMob() : ChannelSDKBase(ESDKType.AdMob)
{
    public string AdMobAndroidAppId = "", AdMobIosAppId = "";
    public string AndroidRewardedAdUnit = "", AndroidInterstitialAdUnit = "", IOSRewardedAdUnit = "", IOSInterstitialAdUnit = "";
    public List<AdMobMediation> AdMobMediationList = [];
}
