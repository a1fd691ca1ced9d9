using System.Collections;
using System.Text;

namespace Hedgerow;

/// <summary>Signing in. The server sends its copy of the player's save data, and the newer copy is used.</summary>
public sealed partial class HttpWrapper
{
    /// <summary>Seconds before another attempt to start the game's own server after a failure, such as a full disk.</summary>
    const float OwnServerPause = 60;

    /// <summary>Seconds before the player may be asked again which save data to keep, after the account was in use on another machine.</summary>
    const float ClashPause = 300;

    /// <summary>The latest sign-in request; null when signed out. Replies to earlier requests are ignored.</summary>
    Proto_LoginReq? _login;

    /// <summary>Whether the local save data is safe on the server, so that the account's save data may replace it without asking.</summary>
    bool _mayReplaceLocal;

    /// <summary>The server's reply to the latest sign-in.</summary>
    public Proto_LoginResp? LoginResp { get; private set; }

    /// <summary>The id of the player whom the server found at the latest sign-in. It differs from the local one while the player has to choose.</summary>
    public string ServerUserId { get; set; } = "";

    /// <summary>Decides which save data to use after a sign-in: the local copy (success), the server's (replace), or the player's choice (conflict).</summary>
    /// <param name="server">The server's copy; null if there is none that can be read. The local copy is used then.</param>
    public static ELoginState Decide(UserData local, UserData? server, Proto_LoginResp reply, string deviceId)
    {
        if (server is null) return ELoginState.LoginSuccess;
        // Save data from earlier builds has no upload history. The id of the last machine is used instead, which fails if it was copied with the game's files.
        bool isNewer = server.Runs.LastOrDefault() is { } sent ? local.ContinuesFrom(sent) : deviceId == reply.openudid;
        bool isSamePlayer = string.IsNullOrEmpty(local.UserId) || local.UserId == reply.user_id;
        if (isSamePlayer && (server.ORRD != local.ORRD || server.MaxPassLevelId > local.MaxPassLevelId)) return ELoginState.ArchieveReplace;
        // Save data that was taken into an account, or out of it, still has the same history.
        if (isSamePlayer ? isNewer : server.IsIn(local)) return ELoginState.LoginSuccess;
        if (local.IsIn(server)) return ELoginState.ArchieveReplace;
        if (server.MaxPassLevelId != local.MaxPassLevelId || server.Gold != local.Gold) return ELoginState.ArchieveConflict;
        // If the two look alike, don't ask the player: use the copy with more items, else the newer one.
        bool isAllHere = local.HasAllOf(server), isAllThere = server.HasAllOf(local);
        if (isAllHere && (!isAllThere || isNewer)) return ELoginState.LoginSuccess;
        return isAllThere ? ELoginState.ArchieveReplace : ELoginState.ArchieveConflict;
    }

    /// <summary>Starts the server that comes with the game and returns its address. Set by the program.</summary>
    public static Func<Task<string>>? StartOwnServer { get; set; }

    /// <summary>Whether a sign-in is under way, and the server may still reply. False after the first failed attempt.</summary>
    public bool IsSigningIn => LoginState == ELoginState.Loging && !Http.IsUnanswered;

    /// <summary>Signs in to this build's server, or to the game's own once the first scene has loaded. Runs in the background.</summary>
    public void SignIn()
    {
        if (GameConfig.Current.HasServer || StartOwnServer is not null) SetLoginState(ELoginState.Loging);
        if (GameConfig.Current.HasServer) UseServer(GameConfig.Current.RouterUrl);
        else if (StartOwnServer is not null) Run(UseOwnServer(StartOwnServer));
    }

    /// <summary>Signs the player in.</summary>
    /// <param name="mayReplaceLocal">Whether the local save data is safe on the server, so that the account's may replace it without asking.</param>
    /// <param name="callback">Called with the reply of a successful sign-in. The player may still have to choose which save data to use.</param>
    /// <param name="showLoading">Whether the player waits for the reply, and gets a message if the request fails.</param>
    public void RequestLogin(bool mayReplaceLocal = false, Action<Proto_LoginResp>? callback = null, bool showLoading = false)
    {
        SetLoginState(ELoginState.Loging);
        UserDataManager.instance.GetArchiveRealTime(archive =>
        {
            Proto_LoginReq request = _login = new() { archive = archive };
            _mayReplaceLocal = mayReplaceLocal;
            HttpRequest(request, reply => OnReceiveLoginResp(request, reply, callback), enqueue: true, showLoading: showLoading, showTips: showLoading);
        });
    }

    /// <summary>Signs in again because the server no longer knows the player or has newer data. Does nothing while another sign-in is under way:
    /// its result may be for another account, and the player may have to answer a question first.</summary>
    public void RenewLogin()
    {
        if (IsLogin) RequestLogin();
    }

    /// <summary>Signs in again when the player returns to the game after a while. By then, the other machine may no longer use the account.</summary>
    public void RequestLoginAfterClash()
    {
        // This sign-in has ended. Otherwise, the question would return after the next level.
        _login = null;
        Run(WaitForReturn());

        IEnumerator WaitForReturn()
        {
            yield return Wait.Real(ClashPause);
            bool hasReturned = false;
            using IDisposable resume = this.OnResume(() => hasReturned = true);
            yield return Wait.Until(() => hasReturned);
            if (_login is null) RequestLogin();
        }
    }

    /// <summary>Switches to another player, with the server's copy of their save data.</summary>
    public void ChangePlayer(UserData player, string userId, Action? then = null)
    {
        player.UserId = userId;
        player.TakePendingDeliveries(Player);
        GameManager.instance.Logout();
        MemoryHelper.Logout();
        UserDataManager.instance.LoadUserData(player, save: true);
        SceneLoader.instance.RefreshCityScene(onComplete: () =>
        {
            RequestLogin();
            then?.Invoke();
        });
    }

    /// <summary>Tells the server which player continues on this machine.</summary>
    /// <param name="onReply">Receives whether the server knows that player; null if it does not reply.</param>
    public void RequestResolveConflict(string userId, Action<bool?> onReply) =>
        HttpRequest(new Proto_ResolveConflictReq { select_user_id = userId }, reply => onReply(reply.status < 0 ? null : reply.status == 0),
            showLoading: true, showTips: true, alsoFailed: true);

    /// <summary>Uploads the current save data. Save data that is too large is not sent: the reply has the status
    /// <see cref="ProtoResponseBase.Invalid"/> then.</summary>
    /// <param name="asPlayer">The id of the player to store it for, if not the current one.</param>
    public void RequestUploadArchive(Action<ProtoResponseBase>? callback = null, bool enqueue = false,
        bool showLoading = false, bool showTips = false, bool alsoFailed = false, string? asPlayer = null)
    {
        UserDataManager.instance.NoteUpload();
        UserDataManager.instance.GetArchiveRealTime(archive =>
        {
            if (Encoding.UTF8.GetByteCount(archive) > Proto_UploadArchiveReq.MaxSize)
                callback?.Invoke(new Proto_UploadArchiveResp { status = ProtoResponseBase.Invalid });
            else HttpRequest(new Proto_UploadArchiveReq { archive = archive, UserIdOverride = asPlayer },
                callback, enqueue, showLoading, showTips, alsoFailed: alsoFailed);
        });
    }

    IEnumerator UseOwnServer(Func<Task<string>> start)
    {
        yield return Wait.Until(() => !GameManager.instance.Scene.IsLoadingScene);
        while (true)
        {
            Task<string> address = Task.Run(start);
            yield return Wait.Until(() => address.IsCompleted);
            if (address.IsCompletedSuccessfully)
            {
                UseServer(address.Result, isOwn: true);
                yield break;
            }
            SetLoginState(ELoginState.LoginFailed);
            LogUtil.LogError($"The built-in server failed to start. The game continues without it for now: {address.Exception?.InnerException?.Message}");
            yield return Wait.For(OwnServerPause);
        }
    }

    /// <summary>Signs in the player who belongs to a server.</summary>
    void SignInTo(KnownServer server)
    {
        if (server.IsAnother) Run(SwitchPlayer(server));
        else if (MemoryHelper.IsBindFB() && !server.HasAccount) LoginSDKManager.instance.OnAccountRefused();
        else RequestLogin();
    }

    /// <summary>Replaces the player of another server with the one whom this server knows, or with a new one.</summary>
    IEnumerator SwitchPlayer(KnownServer server)
    {
        ClearQueue();
        SetLoginState(ELoginState.ArchieveReplace);
        UserDataManager player = UserDataManager.instance;
        SceneHandler scene = GameManager.instance.Scene;
        // Don't wait for new players to return home: they lose nothing if their first level ends, and it could take long.
        yield return Wait.Until(() => !scene.IsLoadingScene && (scene.CurrentSceneType == ESceneType.CityScene || player.UserData.MaxPassLevelId == 0));
        player.SaveArchive();
        FileHelper.FlushWrites();
        GameManager.instance.Logout();
        server.SwitchPlayerFiles();
        player.LoadUserData();
        SceneLoader.instance.ChangeScene2City(onComplete: static () => Permanent_FloatTips.Say("server_left"),
            loadingType: ELoadingType.Kite, loadingTime: Permanent_Loading_Kite.SweepTime);
        RequestLogin();
    }

    static bool IsHome => GameManager.instance.Scene is { CurrentSceneType: ESceneType.CityScene, IsLoadingScene: false };

    static Wait WaitForHome() => Wait.Until(static () => IsHome);

    void OnReceiveLoginResp(Proto_LoginReq request, Proto_LoginResp reply, Action<Proto_LoginResp>? callback)
    {
        // Ignore the reply if the player has signed out or changed accounts in the meantime.
        if (request != _login || (request.social_token ?? "") != MemoryHelper.GetSocialToken()) return;
        LoginResp = reply;
        if (reply.status == Proto_LoginResp.DeleteArchive) Run(DeleteArchiveAndRelogin());
        else if (reply.status == ProtoResponseBase.NotAllowed && MemoryHelper.IsBindFB()) LoginSDKManager.instance.OnAccountRefused();
        else if (reply.status != 0 || string.IsNullOrEmpty(reply.user_id)) SetLoginState(ELoginState.LoginFailed);
        else
        {
            ServerUserId = reply.user_id;
            Server!.Remember();
            if (reply.social_token is not null) MemoryHelper.SetSocialToken(reply.social_token);
            UserDataManager.instance.SetServerUserDataJsonObject(reply.archive ?? "");
            JsonHelper.DeserializeObjectWithCallback<UserData>(reply.archive, server => Run(Settle(request, server, reply)));
        }
        if (reply.status == 0) callback?.Invoke(reply);
    }

    IEnumerator Settle(Proto_LoginReq request, UserData? server, Proto_LoginResp reply)
    {
        if (request != _login) yield break;
        UserDataManager player = UserDataManager.instance;
        bool ReplacesLocal() => _mayReplaceLocal && server is not null && player.UserData.UserId != reply.user_id
            && player.UserData.IsSent && !server.IsIn(player.UserData);
        ELoginState Outcome() => ReplacesLocal() ? ELoginState.ArchieveReplace : Decide(player.UserData, server, reply, Server!.DeviceId);
        ELoginState outcome = Outcome();
        if (outcome != ELoginState.LoginSuccess)
        {
            SetLoginState(outcome);
            yield return WaitForHome();
            if (request != _login) yield break;
            // A level that was passed in the meantime may have changed which copy is newer.
            outcome = Outcome();
        }
        if (outcome == ELoginState.ArchieveConflict)
        {
            UIController.instance.ShowArchiveConflictWindow(server!, reply.user_id!);
            yield return AskAgain();
        }
        else if (ReplacesLocal())
        {
            bool isLeaving = !MemoryHelper.IsBindFB();
            if (isLeaving) MemoryHelper.SetOwnPlayerId(reply.user_id!);
            // Tell players that they have left the account, so that they don't think their progress is lost.
            ChangePlayer(server!, reply.user_id!, then: isLeaving ? static () => Permanent_FloatTips.Say("account_left") : null);
        }
        else if (outcome == ELoginState.ArchieveReplace)
        {
            Permanent_Tips.instance.Show("common_notice", "login_newdata_text", () =>
            {
                if (request == _login && IsHome) ReplaceLocalArchiveWithServerArcheve(server!, reply);
            }, isRequired: true);
            yield return AskAgain();
        }
        else
        {
            if (player.UserData.UserId != reply.user_id)
            {
                // The new player starts with a copy of the save data. The previous player keeps theirs on the server.
                if (server is null) player.ForgetUploads();
                player.SetUserId(reply.user_id!);
            }
            OnLoginSuccess(reply);
        }

        // A change of scenes closes the question. Without an answer, the player would stay signed out.
        IEnumerator AskAgain()
        {
            yield return Wait.Until(() => request != _login || GameManager.instance.Scene.IsLoadingScene);
            if (request != _login) yield break;
            GameManager.instance.Window.RemoveWillOpenWindow(nameof(Page_ArchieveConflict));
            yield return Settle(request, server, reply);
        }
    }

    void ReplaceLocalArchiveWithServerArcheve(UserData server, Proto_LoginResp reply)
    {
        server.UserId = reply.user_id;
        server.TakePendingDeliveries(Player);
        Logout();
        UserDataManager.instance.LoadUserData(server, save: true);
        // The server already has this save data, so the player need not wait until the upload is confirmed.
        SceneLoader.instance.RefreshCityScene();
        RequestUploadArchive(_ => OnLoginSuccess(reply), enqueue: true);
    }

    /// <summary>Deletes the player's data on this machine and signs in again, which restores the server's copy.</summary>
    internal IEnumerator DeleteArchiveAndRelogin()
    {
        SetLoginState(ELoginState.ArchieveDeletedAndRelogin);
        yield return WaitForHome();
        GameManager.instance.Logout();
        CommonHelper.DeleteUserData(isQuit: false);
        SceneLoader.instance.RefreshCityScene();
        RequestLogin();
    }

    /// <summary>Activates a season pass that the player has received on another machine.
    /// Never removes one, because the server may not know about it yet.</summary>
    /// <param name="tag">The player's <see cref="UserTag"/> flags on the server. They don't name the season, so it must still be running.</param>
    void CheckUserState(int tag)
    {
        if (CommonHelper.IsPassUser(tag)
            && TimedEvents.instance.SeasonPass.State is EBattlePassActivityTimeState.Join or EBattlePassActivityTimeState.GetMax)
            UserDataManager.instance.SetBattlePassActivityPassState(true);
    }

    void OnLoginSuccess(Proto_LoginResp reply)
    {
        SetLoginState(ELoginState.LoginSuccess);
        UserDataManager player = UserDataManager.instance;
        CheckUserState(reply.user_tag);
        DoRequestAwardSync();
        RequestActivityList();
        RequestGetEmail();
        RequestVipInfo();
        StorePurchases(reply);
        SettleFilms();
        TeamManager.instance.DoConnectServerCheck();
        player.SetShopMaxLevel(reply.shop_max_level);
        RequestServerTime();
        RequestUpdateUserInfo();
        player.SetUserLoginDayData();
        MessageDispatcher.SendMessage(DispatcherName.LOGIN_SUCCESS);
        RecordManager.instance.RecordLoginSuccess();
    }
}
