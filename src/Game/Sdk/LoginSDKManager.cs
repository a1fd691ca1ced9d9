namespace Hedgerow;

/// <summary>Links the player's progress to an account, and unlinks it.</summary>
[AutoCreateOnGameStart(Priority = 30)]
public sealed class LoginSDKManager : SingletonBehaviour<LoginSDKManager>
{
    /// <summary>Seconds after which the player can continue without a reply.</summary>
    const float MaxWait = 20;

    /// <summary>Whether the last sign-in has created the account.</summary>
    public bool IsNewAccount { get; private set; }

    /// <summary>Signs in to an account, which is then also used on the game's own server.</summary>
    /// <param name="onSuccess">Receives the player's id in the social network.</param>
    /// <param name="needSelfLogin">Whether to sign in to the game's server again, which links the progress to the account.</param>
    public void LoginSocial(ESocialType type, Action<string>? onSuccess, Action<string>? onFailed, bool needSelfLogin)
    {
        if (type is not (ESocialType.facebook or ESocialType.apple))
        {
            LogUtil.LogError($"Can't sign in: '{type}' is not a kind of account");
            return;
        }
        Permanent_CircleLoading.instance.ShowMaxTime(MaxWait);
        Action<Action<SDKLoginResult>, Action<SDKLoginResult?>, bool> login =
            type == ESocialType.apple ? SDKManager.instance.LoginApple : SDKManager.instance.LoginFB;
        login(result =>
        {
            if (needSelfLogin) UploadProgress(Enter);
            else Enter(isStored: false);

            void Enter(bool isStored)
            {
                string id = result.UserId ?? "";
                IsNewAccount = result.IsNew;
                if (type == ESocialType.apple) MemoryHelper.BindApple(id);
                else MemoryHelper.BindFB(id);
                MemoryHelper.SetSocialToken(result.Token);
                MemoryHelper.SetSocialName(result.Name);
                UserDataManager.instance.BindSocial(type);
                ForgetFriends();
                // Only the machine's own save data may be replaced, because it returns after signing out. The player may want to take any other along.
                if (needSelfLogin)
                    HttpWrapper.instance.RequestLogin(mayReplaceLocal: isStored && MemoryHelper.GetOwnPlayerId() == UserDataManager.instance.UserData.UserId);
                // Only now, so that the previous player keeps their name.
                if (result is { IsNew: true, Name: { } name }) TakeName(name);
                Permanent_CircleLoading.instance.Close();
                onSuccess?.Invoke(id);
            }
        }, result =>
        {
            LogUtil.Log($"Not signed in: {result}");
            Permanent_CircleLoading.instance.Close();
            onFailed?.Invoke(result?.Error ?? "");
        }, needSelfLogin);
    }

    /// <summary>Signs out. The save data stays on this machine, unless the machine has save data of its own, which then returns.
    /// If the server does not reply, the player stays signed in, because otherwise one of the two would be lost.</summary>
    public void LogoutSocial(ESocialType type, Action<string>? onSuccess, Action<string>? onFailed, string playerId)
    {
        if (type == ESocialType.apple)
        {
            SDKManager.instance.LogoutApple(onSuccess, onFailed, playerId);
            return;
        }
        if (type != ESocialType.facebook)
        {
            LogUtil.LogError($"Can't sign out: '{type}' is not a kind of account");
            return;
        }
        UploadProgress(isStored => SDKManager.instance.LogoutFacebook(text =>
        {
            ContinueWithoutAccount(mayReplaceLocal: isStored);
            onSuccess?.Invoke(text);
        }, onFailed, playerId), onNoReply: () =>
        {
            Permanent_FloatTips.Say("common_no_network");
            onFailed?.Invoke("");
        });
    }

    /// <summary>Signs out because the game's server does not know the account, or no longer does. The machine's own player continues.</summary>
    public void OnAccountRefused()
    {
        ContinueWithoutAccount(mayReplaceLocal: false);
        Permanent_FloatTips.Say("account_refused");
    }

    /// <summary>Uploads the latest progress before the player or the account changes.</summary>
    /// <param name="then">Receives whether the server has stored it.</param>
    /// <param name="onNoReply">Called instead if the server does not reply.</param>
    static void UploadProgress(Action<bool> then, Action? onNoReply = null)
    {
        HttpWrapper server = HttpWrapper.instance;
        if (server.IsLogin) server.RequestUploadArchive(reply => Report(reply.status == 0, noReply: reply.status < 0), showLoading: true, alsoFailed: true);
        else Report(isStored: false, noReply: GameManager.instance.Http.IsUnanswered);

        void Report(bool isStored, bool noReply)
        {
            if (noReply && onNoReply is not null) onNoReply();
            else then(isStored);
        }
    }

    static void ContinueWithoutAccount(bool mayReplaceLocal)
    {
        MemoryHelper.UnbindSocialId();
        ForgetFriends();
        HttpWrapper.instance.RequestLogin(mayReplaceLocal);
    }

    /// <summary>Uses the name of a new account for the player too, so that friends can recognise them.</summary>
    static void TakeName(string name)
    {
        UserDataManager player = UserDataManager.instance;
        if (!player.UserData.Record.IsChangedUserName && !DirtyWordsManager.instance.IsForbidden(name)) player.SetUserName(name, isChosen: false);
    }

    /// <summary>Clears the lists of friends, because another account has other friends.</summary>
    static void ForgetFriends()
    {
        SDKManager.instance.ForgetFriends();
        WebSocketWrapper.instance.ForgetFriends();
    }
}
