namespace Hedgerow;

/// <summary>Manages the wrappers of all external services, in the order in which they were started, and forwards requests to them.
/// If no service supports something, the result is null.</summary>
[AutoCreateOnGameStart(Priority = 10)]
public sealed class SDKManager : SingletonBehaviour<SDKManager>
{
    FacebookFriendsData? friends;

    public List<SDKBase> SDKList { get; } = [];

    /// <summary>The service that shows films. If it is null, pages don't offer any.</summary>
    public SDKBase? GetAdsSDK() => SDKList.Find(static sdk => sdk.ShowsFilms);

    /// <summary>The service that players sign in with. If it is null, pages don't offer to sign in.</summary>
    public SDKBase? GetLoginSDK() => SDKList.Find(static sdk => sdk.SignsIn);

    /// <summary>The attribution service, or null if this build reports nothing.</summary>
    public ADJustSDK? AdjustSdk => SDKList.OfType<ADJustSDK>().FirstOrDefault();

    /// <summary>Customer support. Its calls fail in builds without a help page.</summary>
    public AIHelpSDK AIHelpSdk { get; private set; } = null!;

    public bool IsAdjustEnabled => AdjustSdk is not null;

    public bool IsGameAnalyticsEnabled => SDKList.Exists(static sdk => sdk is GASDK);

    public bool IsFacebookEnabled => GetLoginSDK() is not null;

    /// <summary>Whether this build has a help page. If not, pages don't offer it.</summary>
    public bool IsAIHelpEnabled => AIHelpSdk.IsInitialized();

    /// <summary>Always false, because no build signs in with the platform's own accounts.</summary>
    public bool IsAppleSignInEnabled => false;

    /// <summary>Always false, because no build has a second service for films.</summary>
    public bool IsMaxSDKEnabled => false;

    /// <summary>Notifies all services that the language has changed.</summary>
    public void UpdateLanguage(ELanguageType language)
    {
        foreach (SDKBase sdk in SDKList) sdk.UpdateLanguage(language);
    }

    /// <summary>Finds a wrapper by its exact class.</summary>
    public T? GetSDK<T>() where T : SDKBase
    {
        if (SDKList.Find(static sdk => sdk.GetType() == typeof(T)) is T found) return found;
        LogUtil.LogError($"The service {typeof(T).Name} is not in use");
        return null;
    }

    /// <summary>Signs in to an account.</summary>
    /// <param name="needSelfLogin">Not used here: <see cref="LoginSDKManager"/> then signs in to the game's own server too.</param>
    public void LoginFB(Action<SDKLoginResult>? loginSuccess, Action<SDKLoginResult?>? loginFailed, bool needSelfLogin)
    {
        if (GetLoginSDK() is { } sdk) sdk.Login(loginSuccess, loginFailed);
        else loginFailed?.Invoke(null);
    }

    /// <summary>Fails, because no build signs in with the platform's own accounts.</summary>
    public void LoginApple(Action<SDKLoginResult>? loginSuccess, Action<SDKLoginResult?>? loginFailed, bool needSelfLogin)
    {
        LogUtil.LogError("This build can't sign in with an account of the platform");
        loginFailed?.Invoke(null);
    }

    public void LogoutFacebook(Action<string>? logoutSuccess, Action<string>? logoutFailed, string playerId) =>
        GetLoginSDK()?.Logout(logoutSuccess, logoutFailed, playerId);

    /// <summary>Does nothing, because no player can be signed in with these accounts.</summary>
    public void LogoutApple(Action<string>? logoutSuccess, Action<string>? logoutFailed, string playerId) { }

    /// <summary>The ID by which the attribution service identifies this machine; empty if unknown.</summary>
    public string GetAdjustADID() => AdjustSdk?.ADID ?? "";

    /// <summary>The advertising ID of an Apple device; empty if unknown.</summary>
    public string GetAdjustIDFA() => AdjustSdk?.IDFA ?? "";

    /// <summary>The advertising ID of an Android device; empty if unknown.</summary>
    public string GetAdjustGPSADID() => AdjustSdk?.GPSADID ?? "";

    /// <summary>The e-mail address of the signed-in account; empty if unknown.</summary>
    public string GetFacebookUserEamil() => GetLoginSDK()?.Email ?? "";

    /// <summary>The name of the signed-in account; empty if unknown.</summary>
    public string GetFacebookUserName() => GetLoginSDK()?.Name ?? "";

    /// <summary>The gender that the signed-in account states; empty if unknown.</summary>
    public string GetFacebookUserGender() => GetLoginSDK()?.Gender ?? "";

    /// <summary>The age that the signed-in account states, or 0.</summary>
    public int GetFacebookUserAge() => GetLoginSDK()?.Age ?? 0;

    /// <summary>Gets the player's friends who also play the game. Requested only once per sign-in.</summary>
    public void GetFriends(Action<FacebookFriendsData>? completedCallback, Action<string>? failedCallback)
    {
        if (friends is not null) completedCallback?.Invoke(friends);
        else if (GetLoginSDK() is not { } sdk) failedCallback?.Invoke("");
        else
        {
            sdk.GetFriends(found =>
            {
                friends = found;
                completedCallback?.Invoke(found);
            }, failedCallback);
        }
    }

    /// <summary>The address of a friend's picture; null for other players, or before the friends have been requested.</summary>
    public string? GetFirendPictureUrl(string id) => friends?.data.Find(friend => friend.id == id)?.picture?.data?.url;

    /// <summary>Adds the services that come with the game. Publishers can add external ones here.</summary>
    protected override void Created()
    {
        base.Created();
        bool reports = GameConfig.Current.EnableReports;
        if (reports) SDKList.Add(Node.Add(new ADJustSDK()));
        SDKList.AddRange([AIHelpSdk = Node.Add(new AIHelpSDK()), Node.Add(new GardenTheatre()), Node.Add(new GardenAccount())]);
        if (reports) SDKList.AddRange([Node.Add(new MilestoneSDK()), Node.Add(new GASDK()), Node.Add(new SelfSDK())]);
    }

    /// <summary>Clears the list of friends, because another account has other friends.</summary>
    internal void ForgetFriends() => friends = null;

    /// <summary>Opens the FAQ page.</summary>
    public void CallFAQ() => AIHelpSdk.CallFAQ();

    /// <summary>Opens a conversation with a chatbot.</summary>
    public void CallRobot() => AIHelpSdk.CallRobot();

    /// <summary>Opens a conversation with the support team.</summary>
    public void CallManual() => AIHelpSdk.CallManual();
}

/// <summary>The result of signing in with an external account.</summary>
public sealed class SDKLoginResult
{
    /// <summary>The error if the player has cancelled the sign-in. No message is needed for it.</summary>
    public const string Canceled = "Log in canceled!";

    public bool IsLogin;
    public string? Error, UserId;

    /// <summary>The name of the account; null if unknown.</summary>
    public string? Name;

    /// <summary>Whether the account was newly created.</summary>
    public bool IsNew;

    /// <summary>The token with which the service accepts the player. It must never be logged.</summary>
    public string? Token;

    /// <summary>The result for the log, without the token. Empty if the log doesn't include it.</summary>
    public override string ToString() => LogUtil.CanShowLog() ? $"IsLogin = {IsLogin} \nUserId = {UserId} \nError = {Error} \n" : "";
}

/// <summary>The friends list from a social network.</summary>
public sealed class FacebookFriendsData
{
    public List<FacebookFriendData> data = [];
    public PagingData? paging;
    public SummaryData? summary;
}

public sealed class FacebookFriendData
{
    public string id = "", name = "";
    public FacebookFriendPictureData? picture;
}

public sealed class FacebookFriendPictureData
{
    public FacebookPictureData? data;
}

public sealed class FacebookPictureData
{
    public int height, width;

    /// <summary>Whether the player has no picture of their own.</summary>
    public bool is_silhouette;
    public string url = "";
}

public sealed class SummaryData
{
    public string total_count = "";
}
