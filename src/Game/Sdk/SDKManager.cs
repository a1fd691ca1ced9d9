namespace Hedgerow;

/// <summary>Holds the wrappers of all outside services, in the order in which they started, and asks them for the game.
/// What no service offers is answered with "none".</summary>
public sealed class SDKManager : SingletonBehaviour<SDKManager>
{
    FacebookFriendsData? friends;

    public List<SDKBase> SDKList { get; } = [];

    /// <summary>Who shows films; none where pages offer none.</summary>
    public SDKBase? GetAdsSDK() => SDKList.Find(static sdk => sdk.ShowsFilms);

    /// <summary>With whom players sign in; none where pages don't ask them to.</summary>
    public SDKBase? GetLoginSDK() => SDKList.Find(static sdk => sdk.SignsIn);

    /// <summary>Tells every service that the player has chosen another language.</summary>
    public void UpdateLanguage(ELanguageType language)
    {
        foreach (SDKBase sdk in SDKList) sdk.UpdateLanguage(language);
    }

    /// <summary>The wrapper of exactly this class.</summary>
    public T? GetSDK<T>() where T : SDKBase
    {
        if (SDKList.Find(static sdk => sdk.GetType() == typeof(T)) is T found) return found;
        LogUtil.LogError($"No service {typeof(T).Name} is in use");
        return null;
    }

    /// <summary>The player's friends who play too. They are asked for once in a sign-in.</summary>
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

    /// <summary>Where a friend's picture is found; none for people who are no friends, or before anybody has asked for them.</summary>
    public string? GetFirendPictureUrl(string id) => friends?.data.Find(friend => friend.id == id)?.picture?.data?.url;

    /// <summary>The services that come with the game. A publisher adds those of others here.</summary>
    protected override void Created()
    {
        base.Created();
        SDKList.AddRange([Node.Add(new GardenTheatre()), Node.Add(new GardenAccount())]);
        if (GameConfig.Current.EnableReports) SDKList.AddRange([Node.Add(new GASDK()), Node.Add(new MilestoneSDK()), Node.Add(new SelfSDK())]);
    }

    /// <summary>Another account has other friends.</summary>
    internal void ForgetFriends() => friends = null;

    /// <summary>Opens the answers to common questions, where this build has any.</summary>
    public void CallFAQ()
    {
        if (GameConfig.Current.HelpUrl.Length > 0) Device.OpenPage(GameConfig.Current.HelpUrl);
    }
}

/// <summary>How signing in with an outside account went.</summary>
public sealed class SDKLoginResult
{
    /// <summary>The error of a player who has thought better of it, and needs no telling.</summary>
    public const string Canceled = "Log in canceled!";

    public bool IsLogin;
    public string? Error, UserId;

    /// <summary>The name of an account that has just been made.</summary>
    public string? NewName;

    /// <summary>What the service lets the player in with: it must never be logged.</summary>
    public string? Token;
}

/// <summary>The friends that a social network names.</summary>
public sealed class FacebookFriendsData
{
    public List<FacebookFriendData> data = [];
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
    public string url = "";
}
