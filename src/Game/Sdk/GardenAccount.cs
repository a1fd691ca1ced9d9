namespace Hedgerow;

/// <summary>The wrapper of <see cref="GardenPlatform"/>, for builds without a social network.
/// Accounts give access to the same save data on every machine.</summary>
public sealed class GardenAccount : SDKBase
{
    /// <summary>The name of the provider in <see cref="SocialPlatformHub"/>.</summary>
    public const string FB_NAME = "facebook";

    readonly GardenPlatform platform = new();

    public override bool SignsIn => true;

    public override string? Name => platform.User?.UserName;

    public override string? Email => platform.User?.Email;

    public override void Login(Action<SDKLoginResult>? loginSuccess, Action<SDKLoginResult>? loginFailed) =>
        platform.SignIn(null, _ => loginSuccess?.Invoke(platform.Result!), error => loginFailed?.Invoke(new SDKLoginResult { Error = error }));

    public override void Logout(Action<string>? logoutSuccess, Action<string>? logoutFailed, string playerId) =>
        platform.SignOut(() => logoutSuccess?.Invoke(""));

    public override void GetFriends(Action<FacebookFriendsData>? completedCallback, Action<string>? failedCallback) =>
        GardenPlatform.GetFriends(null, completedCallback, failedCallback);

    protected override void Created()
    {
        SocialPlatformHub.AddSocialPlatform(FB_NAME, platform);
        platform.Initialize(null, null);
    }
}
