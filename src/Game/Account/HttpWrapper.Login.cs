using System.Collections;

namespace Hedgerow;

/// <summary>Signing in: the server shows its copy of the player's record, and what is newer goes on.</summary>
public sealed partial class HttpWrapper
{
    /// <summary>Seconds until the game's own server is started again after it failed, on a full disk for example.</summary>
    const float OwnServerPause = 60;

    /// <summary>The sign-in that counts: the last one, until the player signs out.</summary>
    Proto_LoginReq? _login;

    /// <summary>Whether the garden here is safe where it belongs, and gives way to that of whoever signs in.</summary>
    bool _givesWay;

    /// <summary>What the server said when the player signed in last.</summary>
    public Proto_LoginResp? LoginResp { get; private set; }

    /// <summary>Whose record goes on after a sign-in: the player's own (success), the server's (replace), or the player has to choose (conflict).</summary>
    /// <param name="server">The server's copy; none if it has none that can be read. Then there is nothing to choose.</param>
    public static ELoginState Decide(UserData local, UserData? server, Proto_LoginResp reply, string deviceId)
    {
        if (server is null) return ELoginState.LoginSuccess;
        // Records of earlier builds don't say what they go on from. The last machine does, as long as nobody copies its id with the game's files.
        bool isNewer = server.Runs.LastOrDefault() is { } sent ? local.GoesOnFrom(sent) : deviceId == reply.openudid;
        bool isSamePlayer = string.IsNullOrEmpty(local.UserId) || local.UserId == reply.user_id;
        if (isSamePlayer && (server.ORRD != local.ORRD || server.MaxPassLevelId > local.MaxPassLevelId)) return ELoginState.ArchieveReplace;
        // A garden that was taken along into an account, or out of it, is still the same one.
        if (isSamePlayer ? isNewer : server.IsIn(local)) return ELoginState.LoginSuccess;
        if (local.IsIn(server)) return ELoginState.ArchieveReplace;
        if (server.MaxPassLevelId != local.MaxPassLevelId || server.Gold != local.Gold) return ELoginState.ArchieveConflict;
        // Between two that look alike there is nothing to choose: the one with more items goes on, else the newer one.
        bool isAllHere = local.HasAllOf(server), isAllThere = server.HasAllOf(local);
        if (isAllHere && (!isAllThere || isNewer)) return ELoginState.LoginSuccess;
        return isAllThere ? ELoginState.ArchieveReplace : ELoginState.ArchieveConflict;
    }

    /// <summary>Starts the server that comes with the game, and tells its address. The program sets it.</summary>
    public static Func<Task<string>>? StartOwnServer { get; set; }

    /// <summary>Signs the player in with this build's server, or with the game's own once the first scene stands. Nobody waits for that.</summary>
    public void SignIn()
    {
        if (GameConfig.Current.HasServer) UseServer(GameConfig.Current.RouterUrl);
        else if (StartOwnServer is not null) Run(UseOwnServer(StartOwnServer));
    }

    /// <summary>Signs the player in.</summary>
    /// <param name="givesWay">Whether the garden here is safe where it belongs, so that nobody need choose between it and the player's.</param>
    public void RequestLogin(bool givesWay = false)
    {
        SetLoginState(ELoginState.Loging);
        UserDataManager.instance.GetArchiveRealTime(archive =>
        {
            Proto_LoginReq request = _login = new() { archive = archive, former_device_id = Server?.FormerDeviceId };
            _givesWay = givesWay;
            HttpRequest(request, reply => OnLoginReply(request, reply), enqueue: true);
        });
    }

    /// <summary>Another player goes on here, with the server's copy of their record.</summary>
    public void ChangePlayer(UserData player, string userId, Action? then = null)
    {
        player.UserId = userId;
        player.TakeOwed(Player);
        GameManager.instance.Logout();
        MemoryHelper.Logout();
        UserDataManager.instance.LoadUserData(player, save: true);
        SceneLoader.instance.RefreshCityScene(onComplete: () =>
        {
            RequestLogin();
            then?.Invoke();
        });
    }

    /// <summary>Tells the server which player goes on on this machine.</summary>
    /// <param name="onReply">Hears whether that one is known here; nothing while the server does not answer.</param>
    public void RequestResolveConflict(string userId, Action<bool?> onReply) =>
        HttpRequest(new Proto_ResolveConflictReq { select_user_id = userId }, reply => onReply(reply.status < 0 ? null : reply.status == 0),
            showLoading: true, showTips: true, alsoFailed: true);

    /// <summary>Gives the server the player's record as it is now.</summary>
    /// <param name="asPlayer">Whose it becomes, where it is not the player's own.</param>
    public void RequestUploadArchive(Action<ProtoResponseBase>? callback = null, bool enqueue = false,
        bool showLoading = false, bool showTips = false, bool alsoFailed = false, string? asPlayer = null)
    {
        UserDataManager.instance.NoteUpload();
        UserDataManager.instance.GetArchiveRealTime(archive => HttpRequest(new Proto_UploadArchiveReq
        {
            archive = archive, AsPlayer = asPlayer,
        }, callback, enqueue, showLoading, showTips, alsoFailed: alsoFailed));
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
            LogUtil.LogError($"The game's own server does not start, and the game goes on without it for now: {address.Exception?.InnerException?.Message}");
            yield return Wait.For(OwnServerPause);
        }
    }

    /// <summary>Signs in whoever belongs to a server.</summary>
    void Meet(KnownServer server)
    {
        if (server.IsAnother) Run(ChangeTurns(server));
        else if (MemoryHelper.IsBindFB() && !server.HasAccount) LoginSDKManager.instance.OnAccountRefused();
        else RequestLogin();
    }

    /// <summary>Who belongs to another server makes room for the player whom this one knows, or for a new one.</summary>
    IEnumerator ChangeTurns(KnownServer server)
    {
        ClearQueue();
        UserDataManager player = UserDataManager.instance;
        SceneHandler scene = GameManager.instance.Scene;
        // Who has only begun loses nothing with their level, and would not come home soon.
        yield return Wait.Until(() => !scene.IsLoadingScene && (scene.CurrentSceneType == ESceneType.CityScene || player.UserData.MaxPassLevelId == 0));
        player.SaveArchive();
        FileHelper.FinishWriting();
        GameManager.instance.Logout();
        server.TakeTurn();
        player.LoadUserData();
        SceneLoader.instance.ChangeScene2City(onComplete: static () => Permanent_FloatTips.Say("server_left"),
            loadingType: ELoadingType.Kite, loadingTime: Permanent_Loading_Kite.SweepTime);
        RequestLogin();
    }

    static IEnumerator WaitForHome()
    {
        SceneHandler scene = GameManager.instance.Scene;
        yield return Wait.Until(() => scene is { CurrentSceneType: ESceneType.CityScene, IsLoadingScene: false });
    }

    void OnLoginReply(Proto_LoginReq request, Proto_LoginResp reply)
    {
        // Who has signed out or changed accounts meanwhile asks anew.
        if (request != _login || (request.social_token ?? "") != MemoryHelper.GetSocialToken()) return;
        LoginResp = reply;
        if (reply.status == Proto_LoginResp.DeleteArchive) Run(DeleteArchiveAndRelogin());
        else if (reply.status == ProtoResponseBase.NotAllowed && MemoryHelper.IsBindFB()) LoginSDKManager.instance.OnAccountRefused();
        else if (reply.status != 0 || string.IsNullOrEmpty(reply.user_id)) SetLoginState(ELoginState.LoginFailed);
        else
        {
            Server!.Remember();
            if (reply.social_token is not null) MemoryHelper.SetSocialToken(reply.social_token);
            UserDataManager.instance.SetServerUserDataJsonObject(reply.archive ?? "");
            JsonHelper.DeserializeObjectWithCallback<UserData>(reply.archive, server => Run(Settle(request, server, reply)));
        }
    }

    IEnumerator Settle(Proto_LoginReq request, UserData? server, Proto_LoginResp reply)
    {
        if (request != _login) yield break;
        UserDataManager player = UserDataManager.instance;
        bool GivesWay() => _givesWay && server is not null && player.UserData.UserId != reply.user_id
            && player.UserData.IsSent && !server.IsIn(player.UserData);
        ELoginState Outcome() => GivesWay() ? ELoginState.ArchieveReplace : Decide(player.UserData, server, reply, Server!.DeviceId);
        ELoginState outcome = Outcome();
        if (outcome != ELoginState.LoginSuccess)
        {
            SetLoginState(outcome);
            yield return WaitForHome();
            if (request != _login) yield break;
            // A level that was passed meanwhile may have changed whose record is newer.
            outcome = Outcome();
        }
        if (outcome == ELoginState.ArchieveConflict) UIController.instance.ShowArchiveConflictWindow(server!, reply.user_id!);
        else if (GivesWay())
        {
            bool isLeaving = !MemoryHelper.IsBindFB();
            if (isLeaving) MemoryHelper.SetOwnGarden(reply.user_id!);
            // Nobody shall think that what they played is gone.
            ChangePlayer(server!, reply.user_id!, then: isLeaving ? static () => Permanent_FloatTips.Say("account_left") : null);
        }
        else if (outcome == ELoginState.ArchieveReplace)
        {
            void Replace() => ReplaceLocalArchiveWithServerArcheve(server!, reply);
            Permanent_Tips.instance.Show("common_notice", "login_newdata_text", Replace, onBack: Replace);
        }
        else
        {
            if (player.UserData.UserId != reply.user_id)
            {
                // A new player begins with a copy. Whoever had the garden before keeps theirs.
                if (server is null) player.ForgetUploads();
                player.SetUserId(reply.user_id!);
            }
            OnLoginSuccess(reply);
        }
    }

    void ReplaceLocalArchiveWithServerArcheve(UserData server, Proto_LoginResp reply)
    {
        server.UserId = reply.user_id;
        server.TakeOwed(Player);
        // A copy from before settings lay in the record leaves the player those that are here.
        if (server.Settings.Count == 0) server.Settings = UserDataManager.instance.UserData.Settings;
        Logout();
        UserDataManager.instance.LoadUserData(server, save: true);
        // The server knows this garden already: nobody has to wait until it has heard that it goes on here.
        SceneLoader.instance.RefreshCityScene();
        RequestUploadArchive(_ => OnLoginSuccess(reply), enqueue: true);
    }

    /// <summary>Forgets the player on this machine and signs in again: what the server knows goes on.</summary>
    internal IEnumerator DeleteArchiveAndRelogin()
    {
        SetLoginState(ELoginState.ArchieveDeletedAndRelogin);
        yield return WaitForHome();
        GameManager.instance.Logout();
        CommonHelper.DeleteUserData(isQuit: false);
        SceneLoader.instance.RefreshCityScene();
        RequestLogin();
    }

    void OnLoginSuccess(Proto_LoginResp reply)
    {
        SetLoginState(ELoginState.LoginSuccess);
        UserDataManager player = UserDataManager.instance;
        DoRequestAwardSync();
        RequestActivityList();
        RequestGetEmail();
        RequestVipInfo();
        LearnPurchases(reply);
        SettleFilms();
        WebSocketWrapper.instance.Connect();
        player.SetShopMaxLevel(reply.shop_max_level);
        RequestServerTime();
        OnUserInfoChanged();
        player.SetUserLoginDayData();
        MessageDispatcher.SendMessage(DispatcherName.LOGIN_SUCCESS);
        RecordManager.instance.RecordLoginSuccess();
    }
}
