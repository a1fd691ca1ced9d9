namespace Hedgerow;

/// <summary>Accounts on the game's own server, with name and password, in place of a social network.
/// The token of a sign-in is kept in the settings, so the player stays signed in until signing out.</summary>
public sealed class GardenPlatform : ISocialPlatform
{
    /// <summary>The latest sign-in, with the token for the server.</summary>
    public SDKLoginResult? Result { get; private set; }

    public IUserProfile? User => IsLoggedIn ? new GardenUserProfile(MemoryHelper.GetSocialId(), MemoryHelper.GetSocialName()) : null;

    public bool Enabled => true;

    public bool IsInitialized { get; private set; }

    public bool IsLoggedIn => MemoryHelper.IsBindFB() && MemoryHelper.GetSocialToken().Length > 0;

    public void Initialize(Action? done, Action<string>? failed)
    {
        if (IsInitialized) failed?.Invoke("");
        else
        {
            IsInitialized = true;
            done?.Invoke();
        }
    }

    public void QuickSignIn(object? parameters, Action? done, Action<string>? failed)
    {
        if (IsLoggedIn) done?.Invoke();
        else failed?.Invoke("Please sign in first!");
    }

    public void SignIn(object? parameters, Action<string>? done, Action<string>? failed)
    {
        if (!IsInitialized) failed?.Invoke("You should invoke method 'Initialized' first!");
        else if (User is { } user)
        {
            Result = new SDKLoginResult { IsLogin = true, UserId = user.UserIdentifier, Name = user.UserName, Token = MemoryHelper.GetSocialToken() };
            done?.Invoke(user.UserIdentifier);
        }
        else
        {
            // The player has to enter name and password first.
            Permanent_CircleLoading.instance.Close();
            Action<SDKLoginResult> answer = result =>
            {
                Result = result;
                if (result.IsLogin) done?.Invoke(result.UserId ?? "");
                else failed?.Invoke(result.Error ?? "");
            };
            GameManager.instance.Window.ShowWindow(nameof(Page_GardenAccount), [answer]);
        }
    }

    public void GetUserProfile(object? parameters, Action<IUserProfile>? done, Action<string>? failed)
    {
        if (User is { } user) done?.Invoke(user);
        else failed?.Invoke("Please sign in first!");
    }

    /// <summary>Gets the player's friends who also play the game.</summary>
    public static void GetFriends(object? parameters, Action<FacebookFriendsData>? done, Action<string>? failed) =>
        HttpWrapper.instance.HttpRequest(new Proto_GardenFriendsReq(), reply =>
        {
            if (reply.status == 0) done?.Invoke(new FacebookFriendsData { data = reply.friends.ConvertAll(static id => new FacebookFriendData { id = id }) });
            else failed?.Invoke($"{reply.status}");
        }, alsoFailed: true);

    public void SignOut(Action? done)
    {
        if (IsLoggedIn) MemoryHelper.UnbindSocialId();
        done?.Invoke();
    }
}

/// <summary>The profile of an account on the game's own server. These accounts have no e-mail address.</summary>
public sealed class GardenUserProfile(string id, string name) : IUserProfile
{
    public string UserIdentifier => id;

    public string AvatarImageUrl => GameConfig.Current.PictureUrl.Replace("{0}", id, StringComparison.Ordinal);

    public string UserName => name;

    public string Email => "";
}
