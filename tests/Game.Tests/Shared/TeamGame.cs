using Hedgerow.Server;

namespace Hedgerow.Tests;

/// <summary>The game with its own server, and another player on the same server who is controlled by the test.</summary>
sealed class TeamGame : IAsyncDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("hedgerow").FullName;
    GameServer server = null!;

    public TestGame Game { get; } = new();

    public static async Task<TeamGame> Start()
    {
        var game = new TeamGame();
        game.server = await GameServer.Start(game.folder);
        HttpWrapper.StartOwnServer = () => Task.FromResult(game.server.RouterUrl);
        try
        {
            game.Game.GoHome(passed: 40, static () =>
            {
                UserDataManager.instance.UserData.UserName = "Fern";
                UserDataManager.instance.UserData.Record.IsChangedUserName = true;
            });
            game.WaitUntilHere();
            return game;
        }
        catch
        {
            // The next test must not find this server.
            await game.DisposeAsync();
            throw;
        }
    }

    public void WaitUntilHere() => Game.RunUntil(static () => WebSocketWrapper.instance.IsLogined && TeamManager.instance.TeamRankDatas is not null);

    /// <summary>Signs in another player.</summary>
    public async Task<ChannelPlayer> Invite(string name, int level = 50)
    {
        var friend = new ChannelPlayer(server.RouterUrl, name);
        await friend.SignIn(level);
        return friend;
    }

    /// <summary>Lets another player create a team, and joins it.</summary>
    public async Task JoinTeamOf(ChannelPlayer captain)
    {
        string team = (await captain.Ask(new Proto_CreateTeamReq { name = "Gardeners", badge = 4, isopen = true })).team_id!;
        WebSocketWrapper.instance.RequestJoinTeam(team);
        Game.RunUntil(static () => TeamManager.instance.IsInTeam);
    }

    /// <summary>Removes a player or team, or blocks a name, as the operator of the server.</summary>
    public void Moderate(string command, string name) => Moderation.Run([command, name, folder]);

    /// <summary>Stops the server to simulate a lost connection, and restarts it with the same data.</summary>
    public async Task Interrupt(Action? meanwhile = null)
    {
        string address = server.Address;
        await server.DisposeAsync();
        Game.RunUntil(static () => !WebSocketWrapper.instance.IsLogined);
        meanwhile?.Invoke();
        server = await GameServer.Start(folder, address);
    }

    public async ValueTask DisposeAsync()
    {
        HttpWrapper.StartOwnServer = null;
        Game.Dispose();
        await server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }
}
