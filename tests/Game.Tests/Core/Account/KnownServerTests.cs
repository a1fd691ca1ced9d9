/*
 * Starts real servers on folders of their own and moves one game between them by changing the
 * router address and restarting. A server's folder is its memory: started again on the same folder
 * it is the same server, even at another address, and on a new folder it is a stranger. PlayAt
 * makes a garden and waits for its upload, and RestartAt quits, continues the game's data in a new
 * TestGame and waits for the city.
 */
using Hedgerow.Server;

namespace Hedgerow.Tests;

/// <summary>The game with servers that are run for many players.</summary>
public sealed class KnownServerTests : IAsyncLifetime
{
    readonly string folder = Directory.CreateTempSubdirectory("hedgerow").FullName;
    TestGame game = new();
    GameServer server = null!;

    static UserData Player => UserDataManager.instance.UserData;

    public async Task InitializeAsync() => server = await GameServer.Start(Path.Combine(folder, "A"));

    public async Task DisposeAsync()
    {
        // The game goes before the server it talks to, and the folder last, once neither uses it
        // any longer.
        game.Dispose();
        await server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData("A", true)]
    [InlineData("another server", false)]
    public async Task A_moved_server_is_recognised_and_another_one_has_separate_players(string memory, bool goesOn)
    {
        PlayAt(server, passed: 12);
        // The id and device id are compared after the move; the address is kept to start the first
        // server there again.
        string id = Player.UserId!, machine = Server.DeviceId, first = server.Address;
        Proto_GardenAccountResp account = await new TestClient(server.RouterUrl, machine)
            .Ask(new Proto_GardenAccountReq { name = "Clover", password = "twelve snails", is_new = true });
        // The account was made by a separate client with the game's device id, so the game is
        // bound to it by hand.
        MemoryHelper.BindFB(account.social_id!);
        MemoryHelper.SetSocialToken(account.social_token);
        await server.DisposeAsync();
        // The server doesn't receive these changes until it has moved.
        UserDataManager.instance.UpdateLevelData(13, 1000, 3, ELevelType.Normal);
        UserDataManager.instance.ChangeGold(777, ERecordSundryType.None, isBroadcastMessage: false);
        int gold = Player.Gold;

        server = await GameServer.Start(Path.Combine(folder, memory));
        RestartAt(server.RouterUrl);
        Assert.Equal((goesOn, goesOn, goesOn), (Player.UserId == id, Server.DeviceId == machine, MemoryHelper.IsBindFB()));
        // With the same memory, the level and coins changed while the server was down survive. At
        // a stranger, the player begins with level 0 and 1000 coins.
        Assert.Equal((goesOn ? 13 : 0, goesOn ? gold : 1000), (Player.MaxPassLevelId.Value, Player.Gold.Value));
        if (goesOn) return;

        await server.DisposeAsync();
        // Back at its first address, the old server must find the old garden, including what it
        // hadn't received before the stop.
        server = await GameServer.Start(Path.Combine(folder, "A"), first);
        RestartAt(server.RouterUrl);
        Assert.Equal((id, 13, gold, account.social_id), (Player.UserId, Player.MaxPassLevelId.Value, Player.Gold.Value, MemoryHelper.GetSocialId()));
    }

    [Fact]
    public async Task Each_server_gets_another_device_id_and_an_old_proof_of_identity_is_useless()
    {
        PlayAt(server, passed: 12);
        // With the game's device id, another client logs in as the same player, so a device id is
        // worth protecting.
        var thief = new TestClient(server.RouterUrl, Server.DeviceId);
        Assert.Equal(Player.UserId, (await thief.Login()).user_id);

        await using GameServer other = await GameServer.Start(Path.Combine(folder, "B"));
        Proto_GetRouterResp known = await thief.Ask(new Proto_GetRouterReq { question = "who are you?" });
        // The proof fits the question it was made for and fails for another one, so it can't be
        // replayed.
        Assert.True(ServerIdentity.IsSigned(known.server, known.proof, "who are you?"));
        Assert.False(ServerIdentity.IsSigned(known.server, known.proof, "and now?"));
        RestartAt(other.RouterUrl);
        // Uses the id that the game shows to the other server. The first server knows no garden
        // for it.
        thief = new TestClient(server.RouterUrl, Server.DeviceId);
        Assert.Equal("", (await thief.Login()).archive);
        Assert.NotEqual(Device.UniqueId, Server.DeviceId);
    }

    /// <summary>
    /// Another path, a secure channel or another port on the same host is accepted. Going from
    /// https to http or to another host is refused.
    /// </summary>
    [Theory]
    [InlineData("https://garden.example/get_router", "https://garden.example/login", true)]
    [InlineData("https://garden.example/get_router", "wss://garden.example/channel", true)]
    [InlineData("http://garden.example/get_router", "http://garden.example:81/login", true)]
    [InlineData("https://garden.example/get_router", "http://garden.example/login", false)]
    [InlineData("https://garden.example/get_router", "https://192.168.1.1/login", false)]
    public void A_server_can_only_redirect_requests_to_itself(string router, string address, bool isSent) =>
        Assert.Equal(isSent, KnownServer.IsAllowedAddress(router, address));

    static KnownServer Server => HttpWrapper.instance.Server!;

    void PlayAt(GameServer place, int passed)
    {
        Choose(place.RouterUrl);
        game.GoHome(passed);
        // The log line shows that the garden has reached the server, which may be stopped right
        // after this.
        game.RunUntil(() => HttpWrapper.instance.IsLogin && game.Lines.Contains("upload_archive (Success) returned status 0"));
    }

    void RestartAt(string router)
    {
        game.Run(1);
        game.Quit();
        game = new TestGame(game);
        // Set before booting, so that the game meets the new address from its first request.
        Choose(router);
        GameManager.Boot(game.World);
        game.RunUntil(() => HttpWrapper.instance is { IsLogin: true }
            && GameManager.instance.Scene is { IsLoadingScene: false, CurrentSceneType: ESceneType.CityScene });
    }

    static void Choose(string router) => (GameConfig.Current.RouterUrl, GameConfig.Current.EnableNetwork) = (router, true);
}
