using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>The distribution channels (stores) for which builds are made.</summary>
[JsonConverter(typeof(JsonStringEnumConverter<EChannelType>))]
public enum EChannelType { Standard, Amazon }

/// <summary>The external services that a channel can use.</summary>
[JsonConverter(typeof(JsonStringEnumConverter<ESDKType>))]
public enum ESDKType { Adjust, GameAnalytics, Aihelp, Facebook, AppleSignIn, MaxSDK, Firebase, AdMob }

/// <summary>The settings of external services that differ between distribution channels, read from content/data/builtin/ChannelSettings.json.
/// The shipped file contains no keys: publishers add those of their own services.</summary>
public sealed class ChannelSettings
{
    /// <summary>The files of each service's plug-in, for build tools.</summary>
    public ChannelSDKConfig SDKConfig = new();

    /// <summary>The channel that this build is for.</summary>
    public EChannelType CurrentChannelType;
    public ChannelDetails ChannelDetails = new();

    /// <summary>The settings of this build. Empty if the file is missing.</summary>
    public static ChannelSettings Instance
    {
        get => field ??= Load();
        internal set;
    }

    /// <summary>The settings of the channel that this build is for, or null if there are none.</summary>
    public Channel? GetCurrentChannel()
    {
        Channel[] found = [.. ChannelDetails.ChannelList.Where(channel => channel.ChannelType == CurrentChannelType)];
        if (found.Length == 1) return found[0];
        LogUtil.LogError($"ChannelSettings.json has {found.Length} entries for the channel {CurrentChannelType} instead of one");
        return null;
    }

    /// <summary>The name of the channel that this build is for; empty if it has no settings.</summary>
    public string GetCurrentChannelName() => GetCurrentChannel()?.GameInfo.Android.ChannelName ?? "";

    static ChannelSettings Load()
    {
        if (JsonHelper.DeserializeObject<ChannelSettings>(GameManager.BuiltIn.Load<DataAsset>(nameof(ChannelSettings))?.Text) is { } settings) return settings;
        LogUtil.LogError("There is no valid 'ChannelSettings' among the built-in data. Build the content again.");
        return new ChannelSettings();
    }
}
