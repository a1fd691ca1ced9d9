using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>The plug-in files of all external services, for build tools.</summary>
public sealed class ChannelSDKConfig
{
    List<SDKConfigBase>? _sdkConfigList;

    public SDKConfig_Adjust Adjust = new();
    public SDKConfig_GameAnalytics GameAnalytics = new();
    public SDKConfig_Aihelp Aihelp = new();
    public SDKConfig_Facebook Facebook = new();
    public SDKConfig_AppleSignIn AppleSignIn = new();
    public SDKConfig_Max MaxSDK = new();
    public SDKConfig_Firebase Firebase = new();
    public SDKConfig_AdMob AdMob = new();

    [JsonIgnore]
    public IReadOnlyList<SDKConfigBase> SDKConfigList => _sdkConfigList ??= [Adjust, GameAnalytics, Aihelp, Facebook, AppleSignIn, MaxSDK, Firebase, AdMob];
}

/// <summary>The plug-in files of an external service.</summary>
public abstract class SDKConfigBase(ESDKType type) : ChannelSettingEntity
{
    /// <summary>The build symbol that switches the service's code on.</summary>
    public string DefineSymbol = "";

    [JsonIgnore]
    public ESDKType SDKType => type;

    public override string ToString() => $"{base.ToString()}SDKType = {SDKType}\nDefineSymbol = {DefineSymbol}\n";
}

public sealed class SDKConfig_Adjust() : SDKConfigBase(ESDKType.Adjust);

public sealed class SDKConfig_GameAnalytics() : SDKConfigBase(ESDKType.GameAnalytics);

public sealed class SDKConfig_Aihelp() : SDKConfigBase(ESDKType.Aihelp);

public sealed class SDKConfig_Facebook() : SDKConfigBase(ESDKType.Facebook);

public sealed class SDKConfig_AppleSignIn() : SDKConfigBase(ESDKType.AppleSignIn);

public sealed class SDKConfig_Max() : SDKConfigBase(ESDKType.MaxSDK)
{
    public List<MaxSDKMediationConfig> MediationConfigList = [];
}

public sealed class SDKConfig_Firebase() : SDKConfigBase(ESDKType.Firebase);

public sealed class SDKConfig_AdMob() : SDKConfigBase(ESDKType.AdMob)
{
    public List<AdMobMediationConfig> MediationConfigList = [];
}

/// <summary>The ad networks that supply the films, by their numbers in the service for films.</summary>
public enum EAdMobMediationType { Network0, Network1, Network2, Network3, Network4, Network5, Network6, Network7, Network8, Network9 }

/// <summary>Same as above, for the second service.</summary>
public enum EMaxSDKMediationType { Network0, Network1, Network2, Network3, Network4, Network5, Network6, Network7, Network8, Network9 }

/// <summary>An ad network that a channel uses.</summary>
public sealed class AdMobMediation
{
    public EAdMobMediationType AdMobMediationType;
}

/// <summary>The plug-in folder of an ad network.</summary>
public sealed class AdMobMediationConfig
{
    public EAdMobMediationType AdMobMediationType;
    public string RelativePath = "";
}

/// <summary>An ad network that a channel uses.</summary>
public sealed class MaxSDKMediation
{
    public EMaxSDKMediationType MaxSDKMediationType;
}

/// <summary>The plug-in folder of an ad network.</summary>
public sealed class MaxSDKMediationConfig
{
    public EMaxSDKMediationType MaxSDKMediationType;
    public string RelativePath = "";
}
