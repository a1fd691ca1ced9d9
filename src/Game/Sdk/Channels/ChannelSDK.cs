using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>The keys of an external service in one distribution channel.</summary>
public abstract class ChannelSDKBase : ChannelSettingEntity
{
    SDKConfigBase? _sdkConfig;

    [JsonIgnore]
    public abstract ESDKType SDKType { get; }

    /// <summary>The plug-in files of this service, which are the same in all channels.</summary>
    [JsonIgnore]
    public SDKConfigBase SDKConfig => _sdkConfig ??= ChannelSettings.Instance.SDKConfig.SDKConfigList.First(config => config.SDKType == SDKType);
}

/// <summary>Attribution.</summary>
public sealed class ChannelSDK_Adjust : ChannelSDKBase
{
    public string AppToken = "";

    public override ESDKType SDKType => ESDKType.Adjust;
}

/// <summary>Game analytics.</summary>
public sealed class ChannelSDK_GameAnalytics : ChannelSDKBase
{
    public string AndroidGameKey = "", AndroidSecretKey = "", IOSGameKey = "", IOSSecretKey = "";

    public override ESDKType SDKType => ESDKType.GameAnalytics;
}

/// <summary>Customer support.</summary>
public sealed class ChannelSDK_AIHelp : ChannelSDKBase
{
    public string AppKey = "", Domain = "", AndroidAppId = "", IOSAppId = "";

    public override ESDKType SDKType => ESDKType.Aihelp;
}

/// <summary>The social network that players sign in with.</summary>
public sealed class ChannelSDK_Facebook : ChannelSDKBase
{
    public string AppName = "", AppId = "";

    public override ESDKType SDKType => ESDKType.Facebook;
}

/// <summary>Accounts of the platform.</summary>
public sealed class ChannelSDK_AppleSignIn : ChannelSDKBase
{
    public override ESDKType SDKType => ESDKType.AppleSignIn;
}

/// <summary>A second service for films, which no build uses.</summary>
public sealed class ChannelSDK_MaxSDK : ChannelSDKBase
{
    public string AppLovinSDKKey = "";
    public string AndroidRewardedAdUnit = "", AndroidInterstitialAdUnit = "", IOSRewardedAdUnit = "", IOSInterstitialAdUnit = "";
    public string AdMobAndroidAppId = "", AdMobIosAppId = "";
    public List<MaxSDKMediation> MaxSDKMediationList = [];

    public override ESDKType SDKType => ESDKType.MaxSDK;
}

/// <summary>App analytics.</summary>
public sealed class ChannelSDK_Firebase : ChannelSDKBase
{
    public override ESDKType SDKType => ESDKType.Firebase;
}

/// <summary>Films.</summary>
public sealed class ChannelSDK_AdMob : ChannelSDKBase
{
    public string AdMobAndroidAppId = "", AdMobIosAppId = "";
    public string AndroidRewardedAdUnit = "", AndroidInterstitialAdUnit = "", IOSRewardedAdUnit = "", IOSInterstitialAdUnit = "";
    public List<AdMobMediation> AdMobMediationList = [];

    public override ESDKType SDKType => ESDKType.AdMob;
}
