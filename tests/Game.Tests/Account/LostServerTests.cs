/*
 * Takes the server away at awkward moments, or lets uploads go unanswered, and checks which garden
 * the player is left with and whether the game can still be used. Starting a server again on the
 * folder "players" brings the accounts back, while a new folder gives one that knows nobody. The
 * old address is passed where the running game has to find the server again. A restart replaces
 * the game, so its singletons are read anew after it.
 */
using Hedgerow.Server;

namespace Hedgerow.Tests;

/// <summary>The server or a machine was away: nothing is lost, and nobody is kept waiting.</summary>
public sealed class LostServerTests : TwoMachinesTest
{
    [Fact]
    public async Task Nobody_leaves_a_garden_behind_that_the_server_can_t_take()
    {
        SignInOnNewMachine();
        Choose("Server");
        SaveOnServer();
        string router = server.RouterUrl;
        // Holds the address in a local, so that a game restarted while the server is down still
        // looks for it there.
        HttpWrapper.StartOwnServer = () => Task.FromResult(router);
        await server.DisposeAsync();
        UserDataManager.instance.UpdateLevelData(13, 1000, 3, ELevelType.Normal);
        // Tried once before and once after a restart: signing out must not work while level 13
        // exists here alone.
        for (int i = 0; i < 2; i++)
        {
            SignOut();
            game.Run(3);
            Assert.Equal((true, 13), (MemoryHelper.IsBindFB(), Player.MaxPassLevelId.Value));
            Restart(game);
            game.RunUntil(() => GameManager.instance.Http.IsWithoutAnswer);
        }

        // Cutting the last path segment off the router's URL gives the address to start on, so the
        // game finds the server where it was.
        server = await GameServer.Start(Path.Combine(folder, "players"), router[..router.LastIndexOf('/')]);
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        SignOut();
        game.RunUntil(() => Player.MaxPassLevelId == 3 && HttpWrapper.instance.IsLogin);
        SignIn();
        // Level 13 comes back from the server, so what was played without it was sent before
        // signing out.
        game.RunUntil(() => Player.MaxPassLevelId == 13 && HttpWrapper.instance.IsLogin);

        static void SignOut() => LoginSDKManager.instance.LogoutSocial(ESocialType.facebook, null, null, "");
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
        // Whichever garden was picked, the pick could not be carried out, so the machine's own one
        // stays.
        Assert.Equal((own, 3), (Player.UserId, Player.MaxPassLevelId.Value));

        server = await GameServer.Start(Path.Combine(folder, "players"), address);
        // The question is put again, and now the choice counts.
        Choose(choice);
        Assert.Equal(level, Player.MaxPassLevelId.Value);
    }

    [Fact]
    public void Who_goes_on_with_a_garden_from_elsewhere_and_loses_the_server_is_asked_nothing_later()
    {
        SignInOnNewMachine();
        Choose("Server");
        SaveOnServer();
        GoToOtherMachine();
        var silent = new SilentUploads();
        // Replaced before the tip is closed, so that the upload that follows gets no answer.
        GameManager.instance.Http.Transport = silent;
        CloseTips();
        game.RunUntil(() => silent.HasUpload && Page == nameof(Page_City) && GameManager.instance.Window.IsInteractEnable());
        Assert.False(Permanent_CircleLoading.instance.IsShow());
        UserDataManager.instance.ChangeGold(7, ERecordSundryType.None, isBroadcastMessage: false);
        game.Run(1);
        int gold = Player.Gold;
        Restart(game);
        // Login has to come without Choose, and with the gold changed while the server was silent.
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        Assert.Equal(gold, Player.Gold.Value);
    }

    [Fact]
    public void Who_keeps_this_machine_s_garden_and_closes_the_game_while_it_is_sent_still_has_it()
    {
        SignInOnNewMachine();
        game.RunUntil(() => Page == nameof(Page_ArchieveConflict));
        // Hides the field of the same name up to the end of the method.
        var server = new SilentUploads();
        GameManager.instance.Http.Transport = server;
        Pick("Device");
        game.RunUntil(() => server.HasUpload);
        game.Run(1);
        Restart(game);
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
        // The server may answer Elsewhere for a while, so the upload is repeated until it gives
        // another status, which has to be 0.
        Assert.Equal(0, await TestClient.Until(() => elsewhere.Upload(later), static status => status != ErrorInfo.Elsewhere));

        // The change makes this machine want to send its 12 levels, but it must take over the 15
        // instead.
        UserDataManager.instance.ChangeGold(7, ERecordSundryType.None, isBroadcastMessage: false);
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
        server = await GameServer.Start(Path.Combine(folder, "a new folder"), address);
        // The chosen garden no longer exists, so the 3 levels here stay and the account is
        // dropped.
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
        // Now the server answers but has no such account, since creating it failed above; the page
        // stays open for another try.
        game.Press("Btn_Ok");
        CloseTips();
        Assert.Equal(nameof(Page_GardenAccount), Page);
        Assert.True(game.Part("Ipt_Password").Get<TextInput>()!.HasFocus);
        Assert.False(Permanent_CircleLoading.instance.IsShow());
        // Whoever leaves knows it, and is not told that it did not work.
        game.Press("Btn_Close");
        game.Run(1);
        Assert.Equal(nameof(Page_FBLoginFirst), Page);
        Assert.Equal((0, ""), (Player.Record.BindFBTimes, MemoryHelper.GetSocialId()));
    }

    [Fact]
    public async Task A_server_that_does_not_know_the_account_any_more_signs_the_player_out_and_nothing_is_lost()
    {
        Begin(12);
        SignIn(isNew: true);
        SaveOnServer();
        await server.DisposeAsync();
        server = await GameServer.Start(Path.Combine(folder, "a new folder"));
        Restart(game);
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        // Losing the account must not cost the 12 levels.
        Assert.Equal((12, false), (Player.MaxPassLevelId.Value, MemoryHelper.IsBindFB()));
    }
}
