/*
 * Stops or replaces the in-process server, or swaps the HTTP transport for one that loses
 * messages, and then checks which garden and which account the game ends up with. The game, the
 * server, the data folder and the helpers for signing in and changing machines are inherited from
 * TwoMachinesTest. A server started on the "players" folder again knows the earlier accounts,
 * while one started on a new folder knows none. Tests that stop the server put its successor into
 * the inherited field, so that later steps reach it.
 */
using Hedgerow.Server;

namespace Hedgerow.Tests;

/// <summary>When the server or a machine was offline, nothing is lost and no player is kept waiting.</summary>
public sealed class LostServerTests : TwoMachinesTest
{
    [Fact]
    public async Task A_garden_that_can_not_be_uploaded_is_not_left_behind()
    {
        SignInOnNewMachine();
        Choose("Server");
        SaveOnServer();
        // Read once before the server stops, because the delegate below is used during the outage
        // and has to keep returning the same URL.
        string router = server.RouterUrl;
        HttpWrapper.StartOwnServer = () => Task.FromResult(router);
        await server.DisposeAsync();
        // No server can receive level 13, so from here on it exists only on this machine.
        UserDataManager.instance.UpdateLevelData(13, 1000, 3, ELevelType.Normal);
        // Signing out must have no effect as long as the upload fails: the account stays bound and
        // level 13 stays loaded. The second round proves the same after a restart.
        for (int i = 0; i < 2; i++)
        {
            SignOut();
            game.Run(3);
            Assert.Equal((true, 13), (MemoryHelper.IsBindFB(), Player.MaxPassLevelId.Value));
            Restart(game);
            game.RunUntil(() => GameManager.instance.Http.IsUnanswered);
        }

        // Cutting the router URL at its last slash leaves the base address. The server has to
        // listen there again, since the game still uses the old URL.
        server = await GameServer.Start(Path.Combine(folder, "players"), router[..router.LastIndexOf('/')]);
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        SignOut();
        // Level 3 is the garden this machine had before it signed in. Getting 13 back afterwards
        // proves that the delayed sign-out uploaded the level first.
        game.RunUntil(() => Player.MaxPassLevelId == 3 && HttpWrapper.instance.IsLogin);
        SignIn();
        game.RunUntil(() => Player.MaxPassLevelId == 13 && HttpWrapper.instance.IsLogin);

        static void SignOut() => LoginSDKManager.instance.LogoutSocial(ESocialType.facebook, null, null, "");
    }

    /// <summary>
    /// The account's garden has level 12 and the new machine's own has level 3, so the expected
    /// level tells which garden was taken.
    /// </summary>
    [Theory]
    [InlineData("Server", 12)]
    [InlineData("Device", 3)]
    public async Task Losing_the_server_while_choosing_a_garden_loses_nothing(string choice, int level)
    {
        Begin(12);
        SignIn(isNew: true);
        SaveOnServer();
        GoToNewMachine(passed: 3);
        // Remembered before signing in, to prove below that a choice the server never received
        // leaves both the player and the garden as they were.
        string own = Player.UserId!;
        SignIn();
        game.RunUntil(() => Page == nameof(Page_ArchieveConflict));
        string address = server.Address;
        await server.DisposeAsync();
        Pick(choice);
        CloseTips();
        game.RunUntil(() => Page == nameof(Page_City));
        Assert.Equal((own, 3), (Player.UserId, Player.MaxPassLevelId.Value));

        server = await GameServer.Start(Path.Combine(folder, "players"), address);
        // The first choice was not carried out, so the question comes again and has to be answered
        // again.
        Choose(choice);
        Assert.Equal(level, Player.MaxPassLevelId.Value);
    }

    [Fact]
    public void Losing_the_server_after_choosing_the_remote_garden_causes_no_further_question()
    {
        SignInOnNewMachine();
        Choose("Server");
        SaveOnServer();
        GoToOtherMachine();
        // With reachesServer false, the server never gets the upload, so its record stays at the
        // state of SaveOnServer.
        var silent = new LostReplies("upload_archive", reachesServer: false);
        GameManager.instance.Http.Transport = silent;
        CloseTips();
        // The upload is still unanswered here. The player must nevertheless be in the city and
        // able to press things, without the loading circle.
        game.RunUntil(() => silent.HasRequest && Page == nameof(Page_City) && GameManager.instance.Window.IsInteractEnable());
        Assert.False(Permanent_CircleLoading.instance.IsShow());
        UserDataManager.instance.ChangeGold(7, ERecordSundryType.None, isBroadcastMessage: false);
        game.Run(1);
        int gold = Player.Gold;
        Restart(game);
        // An open question about the gardens would prevent the sign-in, so reaching IsLogin shows
        // that none was asked.
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        Assert.Equal(gold, Player.Gold.Value);
    }

    [Fact]
    public void Closing_the_game_while_the_chosen_local_garden_is_uploaded_keeps_it()
    {
        SignInOnNewMachine();
        game.RunUntil(() => Page == nameof(Page_ArchieveConflict));
        // This local variable hides the inherited server, which keeps running but gets no upload.
        var server = new LostReplies("upload_archive", reachesServer: false);
        GameManager.instance.Http.Transport = server;
        Pick("Device");
        game.RunUntil(() => server.HasRequest);
        game.Run(1);
        Restart(game);
        // The server never confirmed the first choice, so the question returns after the restart,
        // and the local garden with level 3 is still there to be chosen.
        Choose("Device");
        Assert.Equal(3, Player.MaxPassLevelId.Value);
    }

    [Fact]
    public async Task A_machine_that_wakes_up_does_not_overwrite_newer_progress()
    {
        Begin(12);
        SignIn(isNew: true);
        SaveOnServer();
        string token = MemoryHelper.GetSocialToken(), player = Player.UserId!;
        // Plays the same account under another device name, using the token the game got when it
        // signed in.
        var elsewhere = new TestClient(server.RouterUrl, "elsewhere") { Token = token, UserId = player };
        // Drops the game's channel, as on a machine that sleeps, while its outdated garden stays
        // in memory.
        WebSocketWrapper.instance.ClearAllWebSocketData();
        string later = JsonHelper.SerializeObject(new UserData { MaxPassLevelId = 15, Gold = 3 });
        Assert.Equal(player, (await elsewhere.Login()).user_id);
        // The server may count the game as signed in for a moment longer, so the upload is
        // repeated while it is refused for that reason. Status 0 means it was stored.
        Assert.Equal(0, await TestClient.Until(() => elsewhere.Upload(later), static status => status != ErrorInfo.SignedInElsewhere));

        // The sleeping machine now has a change of its own, yet the newer garden with level 15
        // must win over it.
        UserDataManager.instance.ChangeGold(7, ERecordSundryType.None, isBroadcastMessage: false);
        Accept();
        Assert.Equal(15, Player.MaxPassLevelId.Value);
    }

    [Fact]
    public async Task A_garden_deleted_on_the_server_does_not_affect_the_local_one()
    {
        SignInOnNewMachine();
        game.RunUntil(() => Page == nameof(Page_ArchieveConflict));
        string address = server.Address;
        await server.DisposeAsync();
        // The address is the same but the folder is empty, so the garden offered on the open page
        // no longer exists on the server.
        server = await GameServer.Start(Path.Combine(folder, "a new folder"), address);
        Choose("Server");
        // The choice can't be fulfilled: the local garden with level 3 stays and the account is no
        // longer bound.
        Assert.Equal((3, false), (Player.MaxPassLevelId.Value, MemoryHelper.IsBindFB()));
    }

    [Fact]
    public async Task A_failed_sign_in_can_be_repeated_or_cancelled()
    {
        Begin(12);
        game.RunUntil(() => WebSocketWrapper.instance.IsLogined);
        string address = server.Address;
        await server.DisposeAsync();
        SocialInvitation.Open(static () => { });
        Fill(Password, isNew: true);
        CloseTips();

        server = await GameServer.Start(Path.Combine(folder, "players"), address);
        // The page kept what was typed during the failed attempt, so pressing the button again is
        // enough to repeat it.
        game.Press("Btn_Ok");
        game.RunUntil(() => Permanent_Tips.instance.IsShow());
        // Going back closes only the message. The page stays open, with the focus in the password
        // field and no loading circle left over.
        GameManager.instance.Initializer.HandleSystemBack();
        Assert.Equal(nameof(Page_GardenAccount), Page);
        Assert.True(game.Part("Ipt_Password").Get<TextInput>()!.HasFocus);
        Assert.False(Permanent_CircleLoading.instance.IsShow());
        // A player who closes the page gets no error message.
        game.Press("Btn_Close");
        game.Run(1);
        Assert.Equal(nameof(Page_FBLoginFirst), Page);
        // A cancelled sign-in must leave no trace, neither a counted binding nor a stored account.
        Assert.Equal((0, ""), (Player.Record.BindFBTimes, MemoryHelper.GetSocialId()));
    }

    [Fact]
    public async Task An_account_deleted_on_the_server_signs_the_player_out_without_loss()
    {
        Begin(12);
        SignIn(isNew: true);
        SaveOnServer();
        await server.DisposeAsync();
        server = await GameServer.Start(Path.Combine(folder, "a new folder"));
        Restart(game);
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        // The server no longer knows the account, so the binding is removed, but the garden with
        // level 12 stays on the machine.
        Assert.Equal((12, false), (Player.MaxPassLevelId.Value, MemoryHelper.IsBindFB()));
    }
}
