namespace Hedgerow;

/// <summary>Accounts on the game's own server, for builds without a social network. They give access to the same save data on every machine.</summary>
public sealed class GardenAccount : SDKBase
{
    public override bool SignsIn => true;

    public override void Login(Action<SDKLoginResult>? loginSuccess, Action<SDKLoginResult>? loginFailed)
    {
        // The player has to enter name and password first.
        Permanent_CircleLoading.instance.Close();
        Action<SDKLoginResult> answer = result => (result.IsLogin ? loginSuccess : loginFailed)?.Invoke(result);
        GameManager.instance.Window.ShowWindow(nameof(Page_GardenAccount), [answer]);
    }

    public override void Logout(Action<string>? logoutSuccess, Action<string>? logoutFailed, string playerId) => logoutSuccess?.Invoke("");

    public override void GetFriends(Action<FacebookFriendsData>? completedCallback, Action<string>? failedCallback) =>
        HttpWrapper.instance.HttpRequest(new Proto_GardenFriendsReq(), reply =>
        {
            if (reply.status == 0)
                completedCallback?.Invoke(new FacebookFriendsData { data = reply.friends.ConvertAll(static id => new FacebookFriendData { id = id }) });
            else failedCallback?.Invoke($"{reply.status}");
        }, alsoFailed: true);
}
