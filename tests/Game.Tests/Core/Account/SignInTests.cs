/*
 * Covers signing in to the game's own server: restoring records, choosing between gardens,
 * surviving crashes and waiting for another machine. PlayLevels puts a known record on the server,
 * and StartWith then swaps the local save and restarts, which brings about the situation to be
 * tested. The game signs in twice, over HTTP and on a WebSocket channel, and each has its own
 * state: HttpWrapper.IsLogin and WebSocketWrapper.IsLogined. Tests wait for the one they depend
 * on.
 */
using Hedgerow.Server;

namespace Hedgerow.Tests;

/// <summary>The game with its own server, as players have it by default.</summary>
public sealed class SignInTests : TwoMachinesTest
{
    [Fact]
    public void Progress_is_restored_from_the_server_if_only_an_older_save_is_left()
    {
        PlayLevels(12);
        // Without a user id, this save doesn't belong to another player, so the game shows a
        // message to accept and not the page with two gardens.
        StartWith(new UserData { MaxPassLevelId = 5, Gold = 10 });
        game.RunUntil(() => Permanent_Tips.instance.IsShow());
        // Nothing may be replaced before the player has accepted.
        Assert.Equal(5, Player.MaxPassLevelId.Value);
        Accept();
        // 2527 coins are the 2450 the player had plus the 77 from PlayLevels, so the coins come
        // from the server as well.
        Assert.Equal((12, 2527), (Player.MaxPassLevelId.Value, Player.Gold.Value));
    }

    [Fact]
    public void Items_won_with_another_server_are_kept_with_the_game_s_own()
    {
        PlayLevels(12);
        string id = Player.UserId!;
        HttpWrapper.instance.Logout();
        // The save now looks as if it came from another server. The items are added after that, so
        // only this save has them.
        UserDataManager.instance.SetUserId("whom the other server knows");
        UserDataManager.instance.ChangePropCount("Prop_5=3", ERecordSundryType.None, isBroadcastMessage: false);
        int hammers = UserDataManager.instance.GetItemCount("Prop_5");
        game.Run(1);
        Restart(game);
        game.RunUntil(() => HttpWrapper.instance.IsLogin || Permanent_Tips.instance.IsShow());
        // The game must return to its former id on this server and keep the items. The last
        // comparison rules out that both counts agree merely because nothing was added.
        Assert.Equal((id, hammers, true), (Player.UserId, UserDataManager.instance.GetItemCount("Prop_5"), hammers >= 3));
    }

    [Theory]
    [InlineData("Device", 20)]
    [InlineData("Server", 12)]
    public void The_player_chooses_between_two_gardens_only_once(string choice, int level)
    {
        PlayLevels(12);
        // The id of another player makes the two gardens unrelated, so the game has to ask which
        // one to keep.
        StartWith(new UserData { UserId = "somebody", MaxPassLevelId = 20 });
        Choose(choice);
        Assert.Equal(level, Player.MaxPassLevelId.Value);

        game.Run(1);
        Restart(game);
        // The sign-in completes without an answer here, so the choice was remembered.
        game.RunUntil(() => HttpWrapper.instance is { IsLogin: true });
        Assert.Equal(level, Player.MaxPassLevelId.Value);
    }

    /// <summary>The page or message with the question closes with the scene. The answer is needed to sign in.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("somebody")]
    public void A_question_about_save_data_returns_after_a_change_of_scenes(string id)
    {
        PlayLevels(12);
        StartWith(new UserData { UserId = id, MaxPassLevelId = 5, Gold = 10 });
        // With an empty id the question is a message, and with "somebody" it is the conflict page.
        // Either of them counts.
        game.RunUntil(IsAsked);
        game.Run(1);
        // Changing the scene closes the question unanswered, so the game is not signed in during
        // the battle and must ask again in the city.
        SceneLoader.instance.ChangeScene2Battle([new EnterBattleData { LevelId = 6 }]);
        game.RunUntil(() => Page == nameof(Page_Battle));
        game.Run(2);
        Assert.False(IsAsked());
        SceneLoader.instance.ChangeScene2City();
        game.RunUntil(IsAsked);
        if (id.Length == 0) Accept();
        else Choose("Server");
        Assert.Equal((12, true), (Player.MaxPassLevelId.Value, HttpWrapper.instance.IsLogin));

        static bool IsAsked() => Permanent_Tips.instance.IsShow() || Page == nameof(Page_ArchieveConflict);
    }

    [Fact]
    public void The_shop_does_not_report_a_missing_connection_while_the_player_has_to_choose_a_garden()
    {
        PlayLevels(12);
        game.Quit();
        game = new TestGame(game);
        LostReplies login = new("login");
        game.GoHome(passed: 9, () =>
        {
            // Set before the game signs in, so that its login stays unanswered until the shop has
            // been opened.
            GameManager.instance.Http.Transport = login;
            UserDataManager.instance.SetUserId("somebody");
        });
        game.Press("Btn_Gold_Bottom");
        game.RunUntil(() => login.HasRequest);
        // Delivers the held reply, which brings up the choice of gardens while the shop is waiting
        // for the connection.
        login.Arrive();
        // Waits for either outcome, so that an unwanted message is caught by the assertion below.
        game.RunUntil(() => Page == nameof(Page_ArchieveConflict) || Permanent_Tips.instance.IsShow());
        Assert.False(Permanent_Tips.instance.IsShow());
    }

    [Theory]
    [InlineData("players")]
    [InlineData("a new folder")]
    public async Task A_server_crash_does_not_interrupt_the_player_and_the_game_reconnects(string memory)
    {
        PlayLevels(12);
        game.RunUntil(() => WebSocketWrapper.instance.IsLogined);
        string address = server.Address;
        await server.DisposeAsync();
        game.Errors.Clear();
        // Leaves a change that can't be sent, so there is something to upload once the server is
        // back.
        UserDataManager.instance.ChangeGold(5, ERecordSundryType.None, isBroadcastMessage: false);
        game.RunUntil(() => !WebSocketWrapper.instance.IsLogined);
        // Half a minute without a server must pass without a message or a logged error.
        game.Run(30);
        Assert.False(Permanent_Tips.instance.IsShow());
        Assert.Empty(game.Errors);

        server = await GameServer.Start(Path.Combine(folder, memory), address);
        // Uploads from before the crash must not count. With the new folder, the server has to
        // accept a player it has never seen.
        game.Lines.Clear();
        game.RunUntil(() => WebSocketWrapper.instance.IsLogined && game.Lines.Contains("upload_archive (Success) returned status 0"));
    }

    [Fact]
    public async Task A_server_without_data_recognises_even_idle_players_again()
    {
        PlayLevels(12);
        game.RunUntil(() => WebSocketWrapper.instance.IsLogined);
        // Wait until everything has been sent.
        game.Run(15);
        string id = Player.UserId!, address = server.Address;
        await server.DisposeAsync();
        server = await GameServer.Start(Path.Combine(folder, "a new folder"), address);
        // The empty server gives the player a new id. As nothing is left to upload, the game must
        // notice the loss without any action of the player.
        game.RunUntil(() => Player.UserId != id && WebSocketWrapper.instance.IsLogined);
        Assert.Equal(12, Player.MaxPassLevelId.Value);
    }

    [Fact]
    public void Another_sign_in_only_reconnects_the_channel_for_another_player()
    {
        PlayLevels(12);
        game.RunUntil(() => WebSocketWrapper.instance.IsLogined);
        int connections = 0;
        MessageDispatcher.AddListener(DispatcherName.SOCKET_LOGIN_SUCCESS, _ => connections++);
        // Signs the same player in again over HTTP. The channel must stay connected meanwhile, so
        // the listener has to count 0 new logins.
        HttpWrapper.instance.RequestLogin();
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        game.Run(1);
        Assert.Equal((true, 0), (WebSocketWrapper.instance.IsLogined, connections));
        UserDataManager.instance.SetUserId("somebody");
        // The open channel belongs to the former id, so it has to be connected anew for this one.
        Assert.True(WebSocketWrapper.instance.IsNeedConnect);
    }

    [Fact]
    public void A_server_that_fails_to_start_is_started_again()
    {
        int starts = 0;
        // The counter is 0 only on the first call, which fails. Later calls return the running
        // server's URL.
        HttpWrapper.StartOwnServer = () => starts++ == 0 ? Task.FromException<string>(new IOException("the disk is full")) : Task.FromResult(server.RouterUrl);
        game.GoHome(passed: 3);
        game.RunUntil(() => HttpWrapper.instance.IsLogin, 90);
        Assert.Single(game.Errors, error => error.Contains("the disk is full"));
        game.Errors.Clear();
    }

    [Fact]
    public void The_game_s_own_server_is_not_reached_through_the_system_proxy()
    {
        System.Net.IWebProxy own = System.Net.Http.HttpClient.DefaultProxy;
        // Nothing is expected to listen on this port, so a request sent through the proxy would
        // fail and the wait below would not end.
        System.Net.Http.HttpClient.DefaultProxy = new System.Net.WebProxy("http://127.0.0.1:1");
        try
        {
            game.GoHome(passed: 3);
            game.RunUntil(() => WebSocketWrapper.instance.IsLogined);
        }
        finally
        {
            // The default proxy applies to the whole process, so it is restored even if the test
            // fails.
            System.Net.Http.HttpClient.DefaultProxy = own;
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task The_game_waits_while_another_machine_is_in_use_and_then_continues(bool isServerLost)
    {
        PlayLevels(12);
        string id = Player.UserId!, device = Accounts.DigestOf("another machine");
        game.Quit();
        // Registers the second machine for this player directly in the database, so that it can
        // sign in without a password. Devices are stored by the digest of their name.
        using (var players = new Database(Path.Combine(folder, "players", "players.db"))) players.Run($"INSERT INTO devices VALUES ({device}, {id}, 1)");
        var login = new Proto_LoginSocketReq { user_id = id, device_id = "another machine" };
        // The other machine occupies the account until this block ends. Disposing its connection
        // is what lets the game continue.
        using (await SignInElsewhere(login))
        {
            Restart(game);
            game.RunUntil(() => Page == nameof(Page_AccountClash));
            game.Run(10);
            if (isServerLost)
            {
                string address = server.Address;
                await server.DisposeAsync();
                // Without a server nobody is known to occupy the account, so the page about the
                // other machine must disappear.
                game.RunUntil(IsFree);
                server = await GameServer.Start(Path.Combine(folder, "players"), address);
                // The machine on which the player is playing can still connect after this one.
                game.Run(8);
                (await SignInElsewhere(login)).Dispose();
            }
        }
        game.RunUntil(() => WebSocketWrapper.instance.IsLogined && IsFree());

        // No page at all, as during a change of scenes, doesn't count as free.
        static bool IsFree() => Page is not (null or nameof(Page_AccountClash));
    }

    /// <summary>Signs in on another machine. The server may need a moment to notice that the game here has ended.</summary>
    async Task<WebSocketClient> SignInElsewhere(Proto_LoginSocketReq login) => (await TestClient.Until(async () =>
    {
        // The waiting code continues on another thread and not inside the socket's message
        // handler. TrySetResult keeps the first answer and ignores later messages.
        var answer = new TaskCompletionSource<string>(TaskCreationOptions.RunContinuationsAsynchronously);
        // Turns the router's URL into that of the channel: the scheme becomes ws and the last part
        // changes from get_router to channel.
        var other = new WebSocketClient(server.RouterUrl.Replace("http", "ws").Replace("get_router", "channel"))
        {
            HandleOnMessageReceived = text => answer.TrySetResult(text),
        };
        other.Connect();
        other.SendMessage(JsonHelper.SerializeObject(login));
        // An accepted connection is handed to the caller, who must dispose it. A refused one is
        // closed here, and null makes Until try again.
        if (ChannelMessages.ReadReply(await answer.Task.WaitAsync(TestClient.MaxWaiting)) is { isok: true }) return other;
        other.Dispose();
        return null;
    }, static other => other is not null))!;

    /// <summary>Passes some levels and waits until the server has stored them.</summary>
    void PlayLevels(int passed)
    {
        game.GoHome(passed);
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        // Gives the game something to upload and marks the stored record by its coins.
        UserDataManager.instance.ChangeGold(77, ERecordSundryType.None, isBroadcastMessage: false);
        game.RunUntil(() => game.Lines.Contains("upload_archive (Success) returned status 0"));
    }

    void StartWith(UserData save)
    {
        // The game must end before the file is replaced, or it could save its own state over it.
        game.Quit();
        FileHelper.WriteStringToFile(PathTool.UserDataPath, JsonHelper.SerializeObject(save));
        Restart(game);
    }
}
