namespace Hedgerow;

/// <summary>Binds the player's progress to an account of a social network, and frees it again.</summary>
public sealed class LoginSDKManager : SingletonBehaviour<LoginSDKManager>
{
    /// <summary>Seconds after which the player is let go on without an answer.</summary>
    const float MostWaiting = 20;

    /// <summary>Signs in. Who is signed in is known from then on, also to the game's own server.</summary>
    /// <param name="onSuccess">Gets the player's id in the network.</param>
    /// <param name="needSelfLogin">Whether to sign in with the game's server anew, which links the progress to the account.</param>
    public void LoginSocial(ESocialType type, Action<string>? onSuccess, Action<string>? onFailed, bool needSelfLogin)
    {
        if (type != ESocialType.facebook || SDKManager.instance.GetLoginSDK() is not { } sdk)
        {
            onFailed?.Invoke("");
            return;
        }
        Permanent_CircleLoading.instance.ShowMaxTime(MostWaiting);
        sdk.Login(result =>
        {
            string id = result.UserId ?? "";
            MemoryHelper.BindFB(id);
            MemoryHelper.SetSocialToken(result.Token);
            UserDataManager.instance.BindSocial(type);
            ForgetFriends();
            if (needSelfLogin) HttpWrapper.instance.RequestLogin();
            Permanent_CircleLoading.instance.Close();
            onSuccess?.Invoke(id);
        }, result =>
        {
            Permanent_CircleLoading.instance.Close();
            onFailed?.Invoke(result.Error ?? "");
        });
    }

    /// <summary>Signs out. A machine with a garden of its own goes back to that; elsewhere the progress stays.</summary>
    public void LogoutSocial(ESocialType type, Action<string>? onSuccess, Action<string>? onFailed, string playerId)
    {
        if (type != ESocialType.facebook || SDKManager.instance.GetLoginSDK() is not { } sdk) return;
        sdk.Logout(text =>
        {
            // Other machines shall find what was played last. Without a server the player is not kept waiting for good.
            if (HttpWrapper.instance.IsLogin) HttpWrapper.instance.RequestUploadArchive(reply => Leave(isKept: reply.status == 0), showLoading: true, alsoFailed: true);
            else Leave(isKept: false);

            void Leave(bool isKept)
            {
                GoOnWithoutAccount(isKept);
                onSuccess?.Invoke(text);
            }
        }, onFailed, playerId);
    }

    /// <summary>The game's server does not know the account, or not any more: the machine's own player goes on.</summary>
    public void OnAccountRefused()
    {
        GoOnWithoutAccount(isInAccount: false);
        Permanent_FloatTips.instance.AddFloatTips("account_refused", GameManager.instance.Localize.GetLocalizeValue("account_refused"));
    }

    static void GoOnWithoutAccount(bool isInAccount)
    {
        MemoryHelper.UnbindSocialId();
        ForgetFriends();
        HttpWrapper.instance.RequestLogin(isInAccount);
    }

    /// <summary>Another account has other friends.</summary>
    static void ForgetFriends()
    {
        SDKManager.instance.ForgetFriends();
        WebSocketWrapper.instance.ForgetFriends();
    }
}
