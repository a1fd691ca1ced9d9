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
            if (needSelfLogin) KeepGarden(Enter);
            else Enter(isKept: false);

            void Enter(bool isKept)
            {
                string id = result.UserId ?? "";
                MemoryHelper.BindFB(id);
                MemoryHelper.SetSocialToken(result.Token);
                UserDataManager.instance.BindSocial(type);
                ForgetFriends();
                // The machine's own garden comes back when the player signs out. Any other may be what they want to bring along.
                if (needSelfLogin)
                    HttpWrapper.instance.RequestLogin(givesWay: isKept && MemoryHelper.GetOwnGarden() == UserDataManager.instance.UserData.UserId);
                // Not earlier: whoever had the garden before keeps their name.
                if (result.NewName is { } name) TakeName(name);
                Permanent_CircleLoading.instance.Close();
                onSuccess?.Invoke(id);
            }
        }, result =>
        {
            Permanent_CircleLoading.instance.Close();
            onFailed?.Invoke(result.Error ?? "");
        });
    }

    /// <summary>Signs out. The garden stays, unless it only visited a machine with one of its own: that comes back.
    /// While the server does not answer the player stays signed in: one of the two would be lost.</summary>
    public void LogoutSocial(ESocialType type, Action<string>? onSuccess, Action<string>? onFailed, string playerId)
    {
        if (type != ESocialType.facebook || SDKManager.instance.GetLoginSDK() is not { } sdk) return;
        KeepGarden(isKept => sdk.Logout(text =>
        {
            GoOnWithoutAccount(givesWay: isKept);
            onSuccess?.Invoke(text);
        }, onFailed, playerId), onSilence: () =>
        {
            Permanent_FloatTips.Say("common_no_network");
            onFailed?.Invoke("");
        });
    }

    /// <summary>The game's server does not know the account, or not any more: the machine's own player goes on.</summary>
    public void OnAccountRefused()
    {
        GoOnWithoutAccount(givesWay: false);
        Permanent_FloatTips.Say("account_refused");
    }

    /// <summary>Gives the server what was played last, for whoever goes on with it.</summary>
    /// <param name="then">Hears whether the server has it.</param>
    /// <param name="onSilence">What follows instead while the server does not answer.</param>
    static void KeepGarden(Action<bool> then, Action? onSilence = null)
    {
        HttpWrapper server = HttpWrapper.instance;
        if (server.IsLogin) server.RequestUploadArchive(reply => Go(reply.status == 0, isSilent: reply.status < 0), showLoading: true, alsoFailed: true);
        else Go(isKept: false, isSilent: GameManager.instance.Http.IsWithoutAnswer);

        void Go(bool isKept, bool isSilent)
        {
            if (isSilent && onSilence is not null) onSilence();
            else then(isKept);
        }
    }

    static void GoOnWithoutAccount(bool givesWay)
    {
        MemoryHelper.UnbindSocialId();
        ForgetFriends();
        HttpWrapper.instance.RequestLogin(givesWay);
    }

    /// <summary>Friends shall see who it is.</summary>
    static void TakeName(string name)
    {
        UserDataManager player = UserDataManager.instance;
        if (!player.UserData.Record.IsChangedUserName && !DirtyWordsManager.instance.IsForbidden(name)) player.SetUserName(name, isChosen: false);
    }

    /// <summary>Another account has other friends.</summary>
    static void ForgetFriends()
    {
        SDKManager.instance.ForgetFriends();
        WebSocketWrapper.instance.ForgetFriends();
    }
}
