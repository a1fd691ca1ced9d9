/*
 * Plays one account on two machines against a real server that keeps its data in a temporary
 * folder. The field game is the machine that runs and otherMachine the one put aside; one quits
 * before the other starts, because the game's singletons belong to whichever runs. A test usually
 * goes through Begin, SignIn and SaveOnServer, changes machine, and then closes the tip about a
 * newer garden with Accept or answers the question between two gardens with Choose. Level and gold
 * tell the gardens apart. RunUntil waits for a visible state, and SilentUploads withholds the
 * server's answers.
 */
using Hedgerow.Server;

namespace Hedgerow.Tests;

/// <summary>A player with an account and two machines, and the real server between them.</summary>
public sealed class TwoMachinesTests : IAsyncLifetime
{
    const string Name = "Clover", Password = "twelve snails";

    readonly string folder = Directory.CreateTempSubdirectory("hedgerow").FullName;
    /// <summary>
    /// otherMachine stays null until a second machine is needed, so GoToOtherMachine may only
    /// follow GoToNewMachine or an assignment.
    /// </summary>
    TestGame game = new(), otherMachine = null!;
    GameServer server = null!;

    /// <summary>
    /// Null while no window is open, so waits on a page name simply go on.
    /// </summary>
    static string? Page => GameManager.instance.Window.CurrentWindow?.WindowName;

    /// <summary>
    /// Fetched on each use, because the running game and its garden change during a test.
    /// </summary>
    static UserData Player => UserDataManager.instance.UserData;

    public async Task InitializeAsync()
    {
        // Static like StartOwnServer, so DisposeAsync has to put both back for other tests.
        Clock.Haste = 1000;
        server = await GameServer.Start(Path.Combine(folder, "players"));
        // Reads the field on each call: a test that assigns a new server thereby leads the next
        // start of the game to it.
        HttpWrapper.StartOwnServer = () => Task.FromResult(server.RouterUrl);
    }

    public async Task DisposeAsync()
    {
        HttpWrapper.StartOwnServer = null;
        Clock.Haste = 1;
        game.Dispose();
        otherMachine?.Dispose();
        // Tests that dispose the server themselves put a new one into the field, so this meets a
        // running one. The folder goes last because the server keeps its files there.
        await server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData("Server", 12)]
    [InlineData("Device", 3)]
    public void The_garden_that_the_player_chooses_goes_on_on_both_machines(string choice, int level)
    {
        Begin(12);
        SignIn(isNew: true);
        string id = Player.UserId!;
        SaveOnServer();

        GoToNewMachine(passed: 3);
        SignIn();
        Choose(choice);
        // The account's id wins either way; only the garden behind it differs.
        Assert.Equal((id, level), (Player.UserId, Player.MaxPassLevelId.Value));
        UserDataManager.instance.UpdateLevelData(level + 1, 1000, 3, ELevelType.Normal);
        SaveOnServer();

        GoToOtherMachine();
        // With "Server" the first machine's garden has only been continued, so a tip is enough.
        // With "Device" its 12 levels were replaced by a garden of 4, so it has to ask.
        if (choice == "Server") Accept();
        else Choose("Server");
        Assert.Equal((id, level + 1), (Player.UserId, Player.MaxPassLevelId.Value));
        SaveOnServer();
        GoToOtherMachine();
        Accept();
        Assert.Equal((id, level + 1), (Player.UserId, Player.MaxPassLevelId.Value));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Signing_out_leaves_the_garden_and_signing_in_again_finds_it()
    {
        Begin(12);
        SignIn(isNew: true);
        string id = Player.UserId!;
        for (int i = 0; i < 2; i++)
        {
            LoginSDKManager.instance.LogoutSocial(ESocialType.facebook, null, null, "");
            game.RunUntil(() => !MemoryHelper.IsBindFB() && HttpWrapper.instance.IsLogin);
            // The garden and its id stay; only the tie to the account and the token go.
            Assert.Equal((id, 12, false, ""), (Player.UserId, Player.MaxPassLevelId.Value, MemoryHelper.IsBindFB(), MemoryHelper.GetSocialToken()));
            SignIn();
            game.RunUntil(() => HttpWrapper.instance.IsLogin);
            Assert.Equal((id, 12), (Player.UserId, Player.MaxPassLevelId.Value));
        }
        // The new account counts as one and the two rounds add one each.
        Assert.Equal(3, Player.Record.BindFBTimes);
    }

    [Fact]
    public void A_machine_that_was_lent_goes_back_to_its_own_garden()
    {
        Begin(12);
        SignIn(isNew: true);
        SaveOnServer();
        GoToNewMachine(passed: 20);
        string owner = Player.UserId!;
        SaveOnServer();
        SignIn();
        Choose("Server");
        Assert.Equal(12, Player.MaxPassLevelId.Value);

        LoginSDKManager.instance.LogoutSocial(ESocialType.facebook, null, null, "");
        // Waits for the owner's id, since the garden of 20 levels comes back with it.
        game.RunUntil(() => Player.UserId == owner && HttpWrapper.instance.IsLogin);
        Assert.Equal(20, Player.MaxPassLevelId.Value);
        // From now on both know their place.
        SignIn();
        // No Choose this time: having answered once, the machine changes gardens without asking.
        game.RunUntil(() => Player.MaxPassLevelId == 12 && HttpWrapper.instance.IsLogin);
        LoginSDKManager.instance.LogoutSocial(ESocialType.facebook, null, null, "");
        game.RunUntil(() => Player.MaxPassLevelId == 20 && HttpWrapper.instance.IsLogin);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Who_keeps_this_machine_s_garden_in_an_account_has_it_also_after_leaving_that()
    {
        SignInOnNewMachine();
        // The account now holds this machine's garden of 3 levels, so leaving it changes nothing
        // here.
        Choose("Device");
        PlayAndLeave();
        // Played on while signed out; signing in again must take that along without a question.
        SaveOnServer();
        SignIn();
        PlayAndLeave();

        GoToOtherMachine();
        Choose("Server");
        SaveOnServer();
        int gold = Player.Gold;
        GoToOtherMachine();
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        SignIn();
        Accept();
        Assert.Equal(gold, Player.Gold.Value);
        PlayAndLeave();

        void PlayAndLeave()
        {
            SaveOnServer();
            // Read after SaveOnServer has added its 7, and compared once the player has left.
            int gold = Player.Gold;
            LoginSDKManager.instance.LogoutSocial(ESocialType.facebook, null, null, "");
            game.RunUntil(() => !MemoryHelper.IsBindFB() && HttpWrapper.instance.IsLogin);
            Assert.Equal((3, gold), (Player.MaxPassLevelId.Value, Player.Gold.Value));
        }
    }

    [Fact]
    public void Two_who_share_a_machine_keep_a_garden_each()
    {
        Begin(12);
        SignIn(isNew: true);
        SignOut();
        SignIn(isNew: true, name: "Sorrel");
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        UserDataManager.instance.UpdateLevelData(13, 1000, 3, ELevelType.Normal);
        SignOut();
        SignIn();
        SignOut();
        SignIn(name: "Sorrel");
        game.RunUntil(() => Player.MaxPassLevelId == 13 && HttpWrapper.instance.IsLogin);
        Assert.Equal("Sorrel", Player.UserName);

        void SignOut()
        {
            game.RunUntil(() => HttpWrapper.instance.IsLogin);
            LoginSDKManager.instance.LogoutSocial(ESocialType.facebook, null, null, "");
            // Whoever was signed in, the machine falls back to the garden of the first, who began
            // on it.
            game.RunUntil(() => !MemoryHelper.IsBindFB() && Player.MaxPassLevelId == 12 && HttpWrapper.instance.IsLogin);
            Assert.Equal(Name, Player.UserName);
        }
    }

    [Fact]
    public async Task Nobody_leaves_a_garden_behind_that_the_server_can_t_take()
    {
        SignInOnNewMachine();
        Choose("Server");
        SaveOnServer();
        string router = server.RouterUrl;
        // The address is copied first because the lambda from InitializeAsync would ask a disposed
        // server for it.
        HttpWrapper.StartOwnServer = () => Task.FromResult(router);
        await server.DisposeAsync();
        UserDataManager.instance.UpdateLevelData(13, 1000, 3, ELevelType.Normal);
        for (int i = 0; i < 2; i++)
        {
            SignOut();
            game.Run(3);
            // Signing out has no effect while level 13 exists only here.
            Assert.Equal((true, 13), (MemoryHelper.IsBindFB(), Player.MaxPassLevelId.Value));
            Restart(game);
            game.RunUntil(() => GameManager.instance.Http.IsWithoutAnswer);
        }

        // Drops everything from the last slash on, which leaves the address of the server, to
        // start at the same place.
        server = await GameServer.Start(Path.Combine(folder, "players"), router[..router.LastIndexOf('/')]);
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        SignOut();
        game.RunUntil(() => Player.MaxPassLevelId == 3 && HttpWrapper.instance.IsLogin);
        SignIn();
        game.RunUntil(() => Player.MaxPassLevelId == 13 && HttpWrapper.instance.IsLogin);

        static void SignOut() => LoginSDKManager.instance.LogoutSocial(ESocialType.facebook, null, null, "");
    }

    [Fact]
    public async Task A_machine_that_was_lent_is_its_owner_s_again_although_the_account_is_open_elsewhere()
    {
        Begin(12);
        SignIn(isNew: true);
        SaveOnServer();
        using Friend home = new(server.RouterUrl, "home") { Machine = { Token = MemoryHelper.GetSocialToken() } };
        GoToNewMachine(passed: 20);
        string owner = Player.UserId!;
        SaveOnServer();
        // Welcome.isok tells whether the server let this second client in. It tries again until
        // then, so the account is open there before the lent machine signs in.
        do await home.SignIn();
        while (!home.Welcome.isok);
        SignIn();
        Choose("Server");
        // The account is open at home, which shows here as a clash; signing out is the way back to
        // the owner's garden.
        game.RunUntil(() => Page == nameof(Page_AccountClash));
        game.Run(1);
        game.Press("Btn_SignOut");
        // The second question is about the owner's garden, which the server has since the save
        // above.
        Choose("Server");
        game.RunUntil(() => WebSocketWrapper.instance.IsLogined);
        Assert.Equal((owner, 20), (Player.UserId, Player.MaxPassLevelId.Value));
    }

    [Theory]
    [InlineData("Server", 12)]
    [InlineData("Device", 3)]
    public async Task Nothing_is_lost_when_the_server_goes_away_while_the_player_chooses(string choice, int level)
    {
        Begin(12);
        SignIn(isNew: true);
        SaveOnServer();
        GoToNewMachine(passed: 3);
        string own = Player.UserId!;
        SignIn();
        game.RunUntil(() => Page == nameof(Page_ArchieveConflict));
        string address = server.Address;
        await server.DisposeAsync();
        Pick(choice);
        CloseTips();
        game.RunUntil(() => Page == nameof(Page_City));
        // The pick needs the server, so for both choices the machine's own garden stays until it
        // is back.
        Assert.Equal((own, 3), (Player.UserId, Player.MaxPassLevelId.Value));

        // Same folder and address: the game that still runs finds the accounts again.
        server = await GameServer.Start(Path.Combine(folder, "players"), address);
        Choose(choice);
        Assert.Equal(level, Player.MaxPassLevelId.Value);
    }

    [Fact]
    public void A_machine_with_nothing_new_of_its_own_goes_on_with_the_newest_garden_unasked()
    {
        SignInOnNewMachine();
        Choose("Server");
        int gold = Player.Gold;
        SaveOnServer();
        GoToOtherMachine();
        Accept();
        Assert.Equal(gold + 7, Player.Gold.Value);

        // What only this one has is asked about.
        HttpWrapper.instance.Logout();
        // While logged out this change reaches no server, and with the save on the other machine
        // both sides have something new.
        UserDataManager.instance.ChangeGold(5, ERecordSundryType.None, isBroadcastMessage: false);
        GoToOtherMachine();
        Accept();
        SaveOnServer();
        GoToOtherMachine();
        game.RunUntil(() => Page == nameof(Page_ArchieveConflict));
    }

    [Fact]
    public void A_copy_of_a_machine_s_files_writes_nothing_over_what_was_played_in_the_original_since()
    {
        Begin(12);
        SaveOnServer();
        Preferences.Save();
        string copies = Path.Combine(folder, "copies");
        // Copies the state of this moment, which Preferences.Save has just written; the original
        // then plays on.
        foreach (string file in Directory.GetFiles(game.Folder, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(copies, Path.GetRelativePath(game.Folder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        SaveOnServer();
        int gold = Player.Gold;
        game.Quit();
        otherMachine = new TestGame();
        Preferences.Save();
        // The new machine's folder gives way to the copy; Directory.Move needs the target to be
        // absent.
        Directory.Delete(otherMachine.Folder, recursive: true);
        Directory.Move(copies, otherMachine.Folder);
        GoToOtherMachine();
        Accept();
        Assert.Equal(gold, Player.Gold.Value);
        SaveOnServer();
        GoToOtherMachine();
        Accept();
        Assert.Equal(gold + 7, Player.Gold.Value);
    }

    [Fact]
    public async Task What_a_copy_of_the_files_has_written_is_replaced_by_nothing_unasked()
    {
        Begin(12);
        // The same device id makes the server take this client for the machine itself.
        var copy = new TestClient(server.RouterUrl, Device.UniqueId);
        await copy.Login();
        SaveOnServer();
        // Else it might write once more after the copy.
        game.Quit();
        // The upload has the same level but a run of its own, whose id this machine has never
        // sent.
        Assert.Equal(0, await copy.Upload(JsonHelper.SerializeObject(new UserData
        {
            UserId = copy.UserId, MaxPassLevelId = 12, Runs = [new() { Id = "the copy's", Uploads = 1 }],
        })));
        Restart(game);
        game.RunUntil(() => Page == nameof(Page_ArchieveConflict));
    }

    [Fact]
    public void A_record_that_the_server_got_without_being_able_to_say_so_is_still_this_machine_s()
    {
        Begin(12);
        SaveOnServer();
        Restart(game);
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        var server = new SilentUploads(arrive: true);
        GameManager.instance.Http.Transport = server;
        UserDataManager.instance.ChangeGold(7, ERecordSundryType.None, isBroadcastMessage: false);
        game.RunUntil(() => server.HasUpload);
        // A second change while the first is unanswered, so the machine is ahead of the server by
        // its own doing.
        UserDataManager.instance.ChangeGold(7, ERecordSundryType.None, isBroadcastMessage: false);
        game.Run(1);
        int gold = Player.Gold;
        Restart(game);
        // Stops at the question too, so that an unwanted one shows up in the assertion.
        game.RunUntil(() => HttpWrapper.instance.IsLogin || Page == nameof(Page_ArchieveConflict));
        Assert.Equal((true, gold), (HttpWrapper.instance.IsLogin, Player.Gold.Value));
    }

    [Fact]
    public void Who_goes_on_with_a_garden_from_elsewhere_and_loses_the_server_is_asked_nothing_later()
    {
        SignInOnNewMachine();
        Choose("Server");
        SaveOnServer();
        GoToOtherMachine();
        var silent = new SilentUploads();
        GameManager.instance.Http.Transport = silent;
        CloseTips();
        // IsInteractEnable matters: the player must be able to go on though the upload gets no
        // answer.
        game.RunUntil(() => silent.HasUpload && Page == nameof(Page_City) && GameManager.instance.Window.IsInteractEnable());
        Assert.False(Permanent_CircleLoading.instance.IsShow());
        UserDataManager.instance.ChangeGold(7, ERecordSundryType.None, isBroadcastMessage: false);
        game.Run(1);
        int gold = Player.Gold;
        Restart(game);
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        Assert.Equal(gold, Player.Gold.Value);
    }

    [Fact]
    public void What_the_server_got_while_the_game_ended_is_no_reason_for_a_question()
    {
        SignInOnNewMachine();
        Choose("Server");
        SaveOnServer();
        var silent = new SilentUploads(arrive: true);
        GameManager.instance.Http.Transport = silent;
        UserDataManager.instance.ChangeGold(7, ERecordSundryType.None, isBroadcastMessage: false);
        game.RunUntil(() => silent.HasUpload);
        GoToOtherMachine();
        // The other machine goes on from the record whose answer was lost, which leaves the first
        // one nothing of its own.
        Accept();
        SaveOnServer();
        int gold = Player.Gold;
        GoToOtherMachine();
        Accept();
        Assert.Equal(gold, Player.Gold.Value);
    }

    [Fact]
    public void Who_keeps_this_machine_s_garden_and_closes_the_game_while_it_is_sent_still_has_it()
    {
        SignInOnNewMachine();
        game.RunUntil(() => Page == nameof(Page_ArchieveConflict));
        var server = new SilentUploads();
        GameManager.instance.Http.Transport = server;
        Pick("Device");
        game.RunUntil(() => server.HasUpload);
        game.Run(1);
        Restart(game);
        // Nothing reached the server, so the question is put again after the restart.
        Choose("Device");
        Assert.Equal(3, Player.MaxPassLevelId.Value);
    }

    [Fact]
    public async Task A_machine_that_slept_while_the_player_went_on_elsewhere_writes_nothing_over_it()
    {
        Begin(12);
        SignIn(isNew: true);
        SaveOnServer();
        string token = MemoryHelper.GetSocialToken(), player = Player.UserId!;
        var elsewhere = new TestClient(server.RouterUrl, "elsewhere") { Token = token, UserId = player };
        WebSocketWrapper.instance.ClearAllWebSocketData();
        string later = JsonHelper.SerializeObject(new UserData { MaxPassLevelId = 15, Gold = 3 });
        Assert.Equal(player, (await elsewhere.Login()).user_id);
        // The server may answer Elsewhere until it lets go of the first machine; after that the
        // upload must succeed with 0.
        int status;
        while ((status = await elsewhere.Upload(later)) == ErrorInfo.Elsewhere) await Task.Delay(20);
        Assert.Equal(0, status);

        UserDataManager.instance.ChangeGold(7, ERecordSundryType.None, isBroadcastMessage: false);
        // The tip comes rather than an upload of the 12 levels, and the 15 from elsewhere are
        // loaded.
        Accept();
        Assert.Equal(15, Player.MaxPassLevelId.Value);
    }

    [Fact]
    public async Task A_garden_that_the_server_has_forgotten_meanwhile_takes_nothing_from_the_one_here()
    {
        SignInOnNewMachine();
        game.RunUntil(() => Page == nameof(Page_ArchieveConflict));
        string address = server.Address;
        await server.DisposeAsync();
        // The old address with an empty folder: the game reaches a server that knows neither
        // account nor garden.
        server = await GameServer.Start(Path.Combine(folder, "a new folder"), address);
        Choose("Server");
        Assert.Equal((3, false), (Player.MaxPassLevelId.Value, MemoryHelper.IsBindFB()));
    }

    [Fact]
    public async Task Whoever_finds_no_server_or_the_wrong_words_can_try_again_or_leave()
    {
        Begin(12);
        game.RunUntil(() => WebSocketWrapper.instance.IsLogined);
        string address = server.Address;
        await server.DisposeAsync();
        SocialInvitation.Open(static () => { });
        Fill(Password, isNew: true);
        CloseTips();

        server = await GameServer.Start(Path.Combine(folder, "players"), address);
        // This time the account is looked up rather than created, and as the first try never
        // reached the server, the words are wrong.
        game.Press("Btn_Ok");
        CloseTips();
        Assert.Equal(nameof(Page_GardenAccount), Page);
        Assert.True(game.Part("Ipt_Password").Get<TextInput>()!.HasFocus);
        Assert.False(Permanent_CircleLoading.instance.IsShow());
        game.Press("Btn_Close");
        game.RunUntil(() => Page == nameof(Page_FBLoginResult));
        game.Press("Btn_Ok");
        game.RunUntil(() => Page == nameof(Page_FBLoginFirst));
        Assert.Equal((0, ""), (Player.Record.BindFBTimes, MemoryHelper.GetSocialId()));
    }

    [Fact]
    public async Task A_server_that_does_not_know_the_account_any_more_signs_the_player_out_and_nothing_is_lost()
    {
        Begin(12);
        SignIn(isNew: true);
        SaveOnServer();
        await server.DisposeAsync();
        // No address is passed; the restarted game asks StartOwnServer and gets the new one.
        server = await GameServer.Start(Path.Combine(folder, "a new folder"));
        Restart(game);
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        Assert.Equal((12, false), (Player.MaxPassLevelId.Value, MemoryHelper.IsBindFB()));
    }

    [Fact]
    public void The_login_scene_offers_an_account_until_there_is_one_and_leads_home()
    {
        Begin(12);
        SceneLoader.instance.ChangeScene2Luanch();
        game.RunUntil(() => Page == nameof(Page_Login) && !GameManager.instance.Scene.IsLoadingScene);
        game.Press("Btn_FB");
        Fill(Password, isNew: true);
        game.RunUntil(() => Page == nameof(Page_FBLoginResult));
        game.Press("Btn_Ok");
        game.RunUntil(() => Page == nameof(Page_Login));
        Assert.False(game.Part("Btn_FB").IsActive);
        game.Press("Btn_Login");
        game.RunUntil(() => GameManager.instance.Scene is { IsLoadingScene: false, CurrentSceneType: ESceneType.CityScene } && HttpWrapper.instance.IsLogin);
        Assert.Equal(12, Player.MaxPassLevelId.Value);
    }

    [Fact]
    public void Friends_come_as_soon_as_the_player_has_signed_in()
    {
        Begin(40);
        GameManager.instance.Window.ShowWindow(nameof(Page_Rank));
        game.RunUntil(() => Page == nameof(Page_Rank));
        game.Press("Tab_2");
        game.Press("Btn_Connect");
        Fill(Password, isNew: true);
        game.RunUntil(() => Page == nameof(Page_FBLoginResult));
        game.Press("Btn_Ok");
        game.RunUntil(() => Page == nameof(Page_Rank) && game.Part("Scrr_Friends").GetAll<Sol_RankFriend>().Any());
        Assert.False(game.Part("Tran_Loading").IsActive);
        // The friends' list contains the player too, under the account's name.
        Assert.Equal(Name, WebSocketWrapper.instance.FriendRankInfo!.rank_info.Find(friend => friend.IsSelf)!.name);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Nothing_that_lets_a_player_in_is_logged()
    {
        Begin(12);
        SignIn(isNew: true);
        SaveOnServer();
        // The device id belongs here, as a client can log in with it alone.
        string[] secrets = [Password, MemoryHelper.GetSocialToken(), Device.UniqueId];
        Assert.DoesNotContain(game.Lines, line => secrets.Any(line.Contains));
    }

    void Begin(int passed)
    {
        game.GoHome(passed);
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
    }

    void GoToNewMachine(int passed)
    {
        // Quit before the next game is created, as both use the same singletons; the old one stays
        // in otherMachine, from which Restart can go on.
        game.Quit();
        (otherMachine, game) = (game, new TestGame());
        Begin(passed);
    }

    /// <summary>The account's garden has twelve levels, that of the new machine three.</summary>
    void SignInOnNewMachine()
    {
        Begin(12);
        SignIn(isNew: true);
        SaveOnServer();
        GoToNewMachine(passed: 3);
        // Leaves the game on its way to the question, since 12 levels and 3 differ; the caller
        // answers with Choose or Pick.
        SignIn();
    }

    void GoToOtherMachine()
    {
        TestGame before = game;
        before.Quit();
        // Restart overwrites game, hence the copy above. It returns without waiting for login, and
        // the caller handles the tip or question.
        Restart(otherMachine);
        otherMachine = before;
    }

    void Restart(TestGame machine)
    {
        game.Quit();
        game = new TestGame(machine);
        GameManager.Boot(game.World);
        // Waits for the city only, not for login, so that it also works with no server and while a
        // question is open.
        game.RunUntil(() => GameManager.instance.Scene is { IsLoadingScene: false, CurrentSceneType: ESceneType.CityScene });
    }

    /// <summary>Waits until the server has the newest record.</summary>
    void SaveOnServer()
    {
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        // The gold makes a new record necessary, which is why totals in the tests grow by 7 per
        // call.
        UserDataManager.instance.ChangeGold(7, ERecordSundryType.None, isBroadcastMessage: false);
        // An earlier one may still be on its way.
        game.RunUntil(() => Player.SentBelongings.GetValueOrDefault("Gold") == Player.Gold);
        // Forgets earlier answers, so that the success awaited next is one that was logged after
        // the new gold was sent.
        game.Lines.Clear();
        game.RunUntil(() => game.Lines.Contains("upload_archive (Success) is answered with status 0"));
        game.Run(1);
    }

    void Fill(string password, bool isNew, string name = Name)
    {
        game.RunUntil(() => Page is nameof(Page_FBLoginFirst) or nameof(Page_LoginFB));
        game.Press("Btn_OK");
        game.RunUntil(() => Page == nameof(Page_GardenAccount));
        game.Part("Ipt_Name").Get<TextInput>()!.Text = name;
        game.Part("Ipt_Password").Get<TextInput>()!.Text = password;
        // Does not wait for the outcome, because one test has no server at this point on purpose.
        game.Press(isNew ? "Btn_New" : "Btn_Ok");
    }

    void SignIn(bool isNew = false, string name = Name)
    {
        SocialInvitation.Open(static () => { });
        Fill(Password, isNew, name);
        game.RunUntil(() => MemoryHelper.IsBindFB());
        // With two gardens the question may appear instead of the result, and is left open for
        // Choose.
        game.RunUntil(() => Page is nameof(Page_FBLoginResult) or nameof(Page_ArchieveConflict));
        // At once: the server may say any moment that there are two gardens.
        if (GameManager.instance.Window.CurrentWindow!.TargetUIBase is Page_FBLoginResult result) result.OnCloseBtnClick();
    }

    void Choose(string garden)
    {
        game.RunUntil(() => Page == nameof(Page_ArchieveConflict));
        Pick(garden);
        // Page is null while no window is open, which must not pass for the question being over.
        game.RunUntil(() => HttpWrapper.instance.IsLogin && Page is not (null or nameof(Page_ArchieveConflict)));
    }

    void Pick(string garden)
    {
        game.Run(1);
        // Both gardens have a Btn_Keep, so it is looked up below the part that carries the
        // garden's name.
        game.Part(garden).FindBelow("Btn_Keep")!.Get<MyButton>()!.Click();
        // Taking the server's garden gives up the one here, so the game wants the word typed
        // first.
        if (garden != "Server") return;
        game.Part("Ipt_Confirm").Get<TextInput>()!.Text = "Confirm";
        game.Press("Btn_Ok_LoadGame");
    }

    /// <summary>Reads that a newer garden was found.</summary>
    void Accept()
    {
        // If no tip appears the wait is not met, so Accept also checks that the game did tell.
        CloseTips();
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
    }

    void CloseTips()
    {
        game.RunUntil(() => Permanent_Tips.instance.IsShow());
        game.Run(0.5);
        Permanent_Tips.instance.Node.Find("Tran_Frame/Tran_OneBtn/Btn_Center")!.Get<MyButton>()!.Click();
        game.Run(0.5);
    }

    /// <summary>Records are sent and nobody answers, whether they arrive or not.</summary>
    sealed class SilentUploads(bool arrive = false) : HttpTransport
    {
        public bool HasUpload { get; private set; }

        public override bool HasNetwork(string url) => true;

        public override Task<HttpReply> Post(string url, byte[] data)
        {
            // Anything but a record takes the usual way, so login and the rest go on working.
            if (!url.EndsWith("upload_archive")) return Web.Post(url, data);
            // Blocks until the server has replied, so that the record has arrived before HasUpload
            // says so; the reply is dropped.
            if (arrive) Web.Post(url, data).Wait();
            HasUpload = true;
            // A task that nobody completes: to the game the request stays open, neither answered
            // nor failed.
            return new TaskCompletionSource<HttpReply>().Task;
        }
    }
}
