using System.Runtime.InteropServices;

namespace Hedgerow;

/// <summary>Tells in every request who asks, on which machine and with which build.</summary>
static class RequestEnvelope
{
    public static void Fill(ProtoReqBase request)
    {
        GameConfig build = GameConfig.Current;
        if (UserDataManager.instance.Exists())
        {
            request.user_id = UserDataManager.instance.UserData.UserId;
            string socialId = MemoryHelper.GetSocialId(), socialType = MemoryHelper.GetSocialTypeStr();
            if (socialId.Length > 0 && socialType.Length > 0) (request.social_id, request.social_type) = (socialId, socialType);
        }
        request.device_id = CommonHelper.GetDeviceId();
        request.client_time = TimeManager.instance.NowTimestamp;
        (request.packagename, request.appversion, request.channel, request.appname) = (build.PackageName, build.VersionName, build.Channel, build.AppName);
        (request.platform, request.country, request.systemversion, request.devicemodle) = (CommonHelper.GetProtoPlatform(), Device.CountryCode, RuntimeInformation.OSDescription, RuntimeInformation.OSArchitecture.ToString());
        request.res_version = MemoryHelper.GetResVersion();
    }
}
