using System.Runtime.InteropServices;

namespace Hedgerow;

/// <summary>Adds the player, the machine and the build to each request.</summary>
static class RequestEnvelope
{
    /// <summary>The account that the player is signed in with: its id, its kind and the token that proves it. Either all of them or none.</summary>
    public static (string? Id, string? Type, string? Token) Account =>
        MemoryHelper.GetSocialId() is { Length: > 0 } account && MemoryHelper.GetSocialTypeStr() is { Length: > 0 } network
            ? (account, network, MemoryHelper.GetSocialToken()) : (null, null, null);

    /// <summary>Sets the common members of a request. Called before each attempt.</summary>
    public static void InitProto(this ProtoReqBase request)
    {
        GameConfig build = GameConfig.Current;
        // The player's identity is not sent until the server has identified itself.
        if (HttpWrapper.instance.Server is { } server && UserDataManager.instance.Exists())
        {
            request.user_id = request.UserIdOverride ?? UserDataManager.instance.UserData.UserId;
            // Set the account to null too: a request that is retried may have been created before the player signed out.
            (request.social_id, request.social_type, request.social_token) = Account;
            request.device_id = server.DeviceId;
            if (SDKManager.instance.Exists()) AddProfile(request, SDKManager.instance);
        }
        request.client_time = TimeManager.instance.NowTimestamp;
        (request.packagename, request.appversion, request.channel, request.appname) = (build.PackageName, build.VersionName, build.Channel, build.AppName);
        (request.platform, request.country) = (CommonHelper.GetProtoPlatform(), CountryCodeHandler.instance.GetCountryCode());
        (request.systemversion, request.devicemodle) = (RuntimeInformation.OSDescription, RuntimeInformation.OSArchitecture.ToString());
        request.res_version = MemoryHelper.GetResVersion();
    }

    static void AddProfile(ProtoReqBase request, SDKManager services)
    {
        (request.adjust_adid, request.adjust_gpsadid, request.adjust_idfa) =
            (services.GetAdjustADID(), services.GetAdjustGPSADID(), services.GetAdjustIDFA());
        (request.fb_name, request.fb_email, request.fb_gender, request.fb_age) =
            (services.GetFacebookUserName(), services.GetFacebookUserEamil(), services.GetFacebookUserGender(), services.GetFacebookUserAge());
    }
}
