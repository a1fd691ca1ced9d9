/*
 * Tests signing in and out on two levels: LoginSDKManager with a service from SDKManager's list,
 * and the social platforms used directly. Network answers for the service and Phone for the
 * device, both within the call, so no test has to run the game between a request and its answer.
 * The results are read from the callbacks collected in heard and from what MemoryHelper has
 * stored. A test that needs Network inserts it into SDKList itself, since the constructor only
 * creates it.
 */
namespace Hedgerow.Tests;

public sealed class SocialTests : IDisposable
{
    readonly TestGame game = new();
    readonly List<string> heard = [];
    readonly Network network;

    public SocialTests()
    {
        game.GoHome(passed: 5);
        network = new Node("Network").Add<Network>();
    }

    static LoginSDKManager Login => LoginSDKManager.instance;

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_signed_in_player_is_identified_by_the_account_until_signing_out()
    {
        SDKManager.instance.SDKList.Insert(0, network);
        Login.LoginSocial(ESocialType.facebook, id => heard.Add(id), heard.Add, needSelfLogin: false);
        SDKManager.instance.GetFriends(friends => heard.Add(friends.data[0].name), heard.Add);
        // The picture address is known because GetFriends has just delivered the friend with id
        // "1". Signing in has also stored the id and counted one binding.
        Assert.Equal(("rose", 1, "https://people.example/1"),
            (MemoryHelper.GetSocialId(), UserDataManager.instance.UserData.Record.BindFBTimes, SDKManager.instance.GetFirendPictureUrl("1")));

        Login.LogoutSocial(ESocialType.facebook, _ => heard.Add("out"), heard.Add, "rose");
        // Signing out must forget the friends as well as the id, or the next player would see
        // pictures from the previous account.
        Assert.Equal(("", null), (MemoryHelper.GetSocialId(), SDKManager.instance.GetFirendPictureUrl("1")));
        Assert.Equal(["rose", "Friend 1", "out"], heard);
    }

    [Fact]
    public void A_cancelled_or_failed_sign_in_leaves_the_player_a_guest()
    {
        // Network isn't in the list yet, so this attempt fails with an empty text, which gives
        // "none " with its trailing space.
        Login.LoginSocial(ESocialType.apple, heard.Add, error => heard.Add($"none {error}"), needSelfLogin: true);
        SDKManager.instance.SDKList.Insert(0, network);
        network.Error = "canceled";
        Login.LoginSocial(ESocialType.facebook, heard.Add, heard.Add, needSelfLogin: true);
        Assert.Equal(["none ", "canceled"], heard);
        // A failure must also take away the loading circle, otherwise it would stay on the screen
        // after the sign-in has ended.
        Assert.Equal((ESocialType.none, false), (MemoryHelper.GetSocialType(), Permanent_CircleLoading.instance.IsShow()));
    }

    [Fact]
    public void An_unknown_kind_of_account_is_an_error()
    {
        Login.LoginSocial(ESocialType.none, heard.Add, heard.Add, needSelfLogin: true);
        Login.LogoutSocial(ESocialType.none, heard.Add, heard.Add, "");
        // Each of the two calls logs one error and invokes neither of its callbacks, so a caller
        // that waits for an answer gets none for this type.
        Assert.Equal((2, 0), (game.Errors.Count, heard.Count));
        game.Errors.Clear();
    }

    [Fact]
    public void An_account_stays_signed_in_until_signing_out()
    {
        ISocialPlatform accounts = SocialPlatformHub.GetSocialPlatform(GardenAccount.FB_NAME)!;
        // Nothing is stored yet, so the quick way fails and no platform counts as signed in.
        accounts.QuickSignIn(null, () => heard.Add("in"), _ => heard.Add("guest"));
        Assert.Null(SocialPlatformHub.GetLoginedSocialPlatform(out string name));

        // The id and the token are stored by hand, as an earlier session would have left them.
        // QuickSignIn then succeeds, and SignIn returns the stored "rose".
        MemoryHelper.BindFB("rose");
        MemoryHelper.SetSocialToken("secret");
        accounts.QuickSignIn(null, () => heard.Add("in"), heard.Add);
        accounts.SignIn(null, heard.Add, heard.Add);
        Assert.Same(accounts, SocialPlatformHub.GetLoginedSocialPlatform(out name));
        Assert.Equal((GardenAccount.FB_NAME, "rose"), (name, accounts.User?.UserIdentifier));

        accounts.SignOut(() => heard.Add("out"));
        // The profile is requested after signing out and must fail, which proves that the platform
        // has dropped its user.
        accounts.GetUserProfile(null, user => heard.Add(user.UserIdentifier), heard.Add);
        Assert.Equal(["guest", "in", "rose", "out", "Please sign in first!"], heard);
    }

    [Theory]
    [InlineData("a desktop", "ready, failed , Please sign in first!")]
    [InlineData("a phone", "ready, rose, Rose")]
    [InlineData("a phone that knows the player", "ready, rose, ")]
    public void The_device_confirms_who_signs_in(string device, string expected)
    {
        // The factory is static, so it is replaced before the platform is created. The desktop
        // case keeps the default one, and its sign-in fails with an empty text: "failed " joined
        // with ", " gives "failed , ".
        if (device != "a desktop") ASAuthenticationContext.CreateManager = static () => new Phone();
        // With a stored id the phone only confirms that "rose" is still valid. GetCredentialState
        // carries no name, so the profile's name is empty and the expected text ends in ", ".
        if (device.EndsWith("knows the player")) MemoryHelper.SetValue(AppleSignInPlatform.AppleIdPrefsKey, "rose");
        var accounts = new AppleSignInPlatform();
        accounts.Initialize(() => heard.Add("ready"), heard.Add);
        accounts.SignIn(null, heard.Add, error => heard.Add($"failed {error}"));
        accounts.GetUserProfile(null, user => heard.Add(user.UserName), heard.Add);
        Assert.Equal(expected, string.Join(", ", heard));
    }

    /// <summary>
    /// The object does hold a token, but the text lists just the other three values. A null Error
    /// is printed as nothing between its two spaces.
    /// </summary>
    [Fact]
    public void The_log_never_contains_a_token() =>
        Assert.Equal("IsLogin = True \nUserId = rose \nError =  \n", new SDKLoginResult { IsLogin = true, UserId = "rose", Token = "secret" }.ToString());

    sealed class Phone : IDeviceSignIn
    {
        public void Login(bool isQuick, Action<DeviceCredential?> done, Action<string> failed) => done(new DeviceCredential("rose", "Rose"));

        public void GetCredentialState(string user, Action<bool> done, Action<string> failed) => done(user == "rose");

        public void Update() { }
    }

    sealed class Network : SDKBase
    {
        public string? Error;
        /// <summary>
        /// Numbers the friend by request. "Friend 1" therefore also shows that signing in had not
        /// fetched the list before the test asked for it.
        /// </summary>
        int lists;

        public override bool SignsIn => true;

        /// <summary>
        /// Error alone decides the outcome: it selects the callback and sets IsLogin to match. The
        /// id is "rose" even in a failed result, so a caller that ignored IsLogin would be noticed.
        /// </summary>
        public override void Login(Action<SDKLoginResult>? loginSuccess, Action<SDKLoginResult>? loginFailed) =>
            (Error is null ? loginSuccess : loginFailed)?.Invoke(new SDKLoginResult { IsLogin = Error is null, UserId = "rose", Error = Error });

        public override void Logout(Action<string>? logoutSuccess, Action<string>? logoutFailed, string playerId) => logoutSuccess?.Invoke("");

        public override void GetFriends(Action<FacebookFriendsData>? completedCallback, Action<string>? failedCallback) =>
            completedCallback?.Invoke(new FacebookFriendsData
            {
                data = [new() { id = "1", name = $"Friend {++lists}", picture = new() { data = new() { url = "https://people.example/1" } } }],
            });
    }
}
