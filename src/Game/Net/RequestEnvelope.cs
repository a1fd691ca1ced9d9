using System.Runtime.InteropServices;

namespace Hedgerow;

/// <summary>Tells in every request who asks, on which machine and with which build.</summary>
static class RequestEnvelope
{
    public static void Fill(ProtoReqBase request)
    {
        GameConfig build = GameConfig.Current;
        // Nobody learns who asks before the server has said who it is.
        if (HttpWrapper.instance.Server is { } server && UserDataManager.instance.Exists())
        {
            request.user_id = request.AsPlayer ?? UserDataManager.instance.UserData.UserId;
            // A request that is sent again may have been made before the player signed out.
            (request.social_id, request.social_type, request.social_token) = MemoryHelper.GetSocialId() is { Length: > 0 } account
                && MemoryHelper.GetSocialTypeStr() is { Length: > 0 } network
                ? (account, network, MemoryHelper.GetSocialToken()) : (null, null, null);
            request.device_id = server.DeviceId;
        }
        request.client_time = TimeManager.instance.NowTimestamp;
        (request.packagename, request.appversion, request.channel, request.appname) = (build.PackageName, build.VersionName, build.Channel, build.AppName);
        (request.platform, request.country, request.systemversion, request.devicemodle) =
            (CommonHelper.GetProtoPlatform(), Device.Locale.Country, RuntimeInformation.OSDescription, RuntimeInformation.OSArchitecture.ToString());
        request.res_version = MemoryHelper.GetResVersion();
    }
}
