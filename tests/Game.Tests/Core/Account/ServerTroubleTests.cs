/*
 * Lets several players use one server, damages that server, and checks that their records survive
 * and are uploaded later. The list holds one machine for each player, of which only the one in the
 * game field runs: GoTo quits it and boots another from its saved state. Begin and WinLevel return
 * only after a successful upload, so tests know what the server has stored before they harm it.
 * Restart closes the game first and keeps the address.
 */
using Hedgerow.Server;

namespace Hedgerow.Tests;

/// <summary>Players whose server has problems. They lose nothing, and aren't asked anything.</summary>
public sealed class ServerTroubleTests : IAsyncLifetime
{
    /// <summary>Enough levels for the record to need more space than before.</summary>
    const int Levels = 95;

    readonly string folder = Directory.CreateTempSubdirectory("hedgerow").FullName;
    readonly List<TestGame> machines = [];
    TestGame game = null!;
    GameServer server = null!;

    static UserData Player => UserDataManager.instance.UserData;

    string Data => Path.Combine(folder, "players", "players.db");

    public async Task InitializeAsync()
    {
        server = await GameServer.Start(Path.Combine(folder, "players"));
        // Reads the field when called, so a game booted after Restart gets the URL of the new
        // server.
        HttpWrapper.StartOwnServer = () => Task.FromResult(server.RouterUrl);
    }

    public async Task DisposeAsync()
    {
        // The delegate is static and would otherwise remain set for tests that run later in this
        // process.
        HttpWrapper.StartOwnServer = null;
        foreach (TestGame machine in machines) machine.Dispose();
        await server.DisposeAsync();
        // Deleted last, when the machines and the server no longer use their files.
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task Restoring_the_server_from_a_backup_loses_no_progress()
    {
        Begin(12);
        Begin(3);
        string copy = Path.Combine(folder, "copy");
        // The backup contains the players with levels 12 and 3. The third one, who begins below,
        // is missing from it.
        await Restart(() => File.Copy(Data, copy));
        Begin(5);
        for (int machine = 0; machine < machines.Count; machine++)
        {
            GoTo(machine);
            WinLevel();
        }
        // Takes the server back to before the last wins: two players have outdated records there
        // and the third is unknown.
        await Restart(() => File.Copy(copy, Data, overwrite: true));
        foreach ((int machine, int level) in (ReadOnlySpan<(int, int)>)[(0, 13), (1, 4), (2, 6)])
        {
            GoTo(machine);
            // The first player, for example, won level 13 and must therefore have 2450 + 13 = 2463
            // coins. Winning once more proves that uploads work again.
            Assert.Equal((level, 2450 + level), (Player.MaxPassLevelId.Value, Player.Gold.Value));
            WinLevel();
        }
    }

    [Fact]
    public async Task With_a_full_disk_players_continue_and_their_progress_is_stored_later()
    {
        Begin(12);
        Begin(3);
        // SQLite doesn't lower this limit below the current size, so the database stays readable
        // but can't grow, as on a full disk.
        await server.Store.Do(static db => db.Run($"PRAGMA max_page_count = 1"));
        PlayInVain();
        // Signing in requires no disk space.
        GoTo(0);
        PlayInVain();
        await server.Store.Do(static db => db.Run($"PRAGMA max_page_count = 100000"));
        WaitForUpload();
        // This machine has been off since its upload failed, so it must send its progress after
        // the next sign-in without any new change.
        GoTo(1);
        WaitForUpload();
        for (int machine = 0; machine < machines.Count; machine++)
        {
            GoTo(machine);
            Assert.Equal(Levels, Player.MaxPassLevelId.Value);
            // The server has the same record.
            Assert.Contains($"\"MaxPassLevelId\":{{\"Value\":{Levels}}}", HttpWrapper.instance.LoginResp!.archive);
        }

        void PlayInVain()
        {
            // Cleared so that only a refusal from now on counts. The second machine plays levels 4
            // to 95 and the first one 13 to 95, and each waits for status 503.
            game.Lines.Clear();
            for (int level = Player.MaxPassLevelId + 1; level <= Levels; level++) UserDataManager.instance.UpdateLevelData(level, 1000, 3, ELevelType.Normal);
            game.RunUntil(() => game.Lines.Exists(static line => line.EndsWith("upload_archive returned status 503")));
        }
    }

    /// <summary>Starts a new player on a new machine.</summary>
    void Begin(int passed)
    {
        // The field is still null when the first player begins.
        game?.Quit();
        machines.Add(game = new TestGame());
        game.GoHome(passed);
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        WaitForUpload();
    }

    void GoTo(int machine)
    {
        Boot(machine);
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
    }

    void Boot(int machine)
    {
        game.Quit();
        // The new game takes over the old one's saved state and its place in the list, so the
        // index keeps denoting the same player.
        machines[machine] = game = new TestGame(machines[machine]);
        game.GoHome();
    }

    /// <summary>Wins the next level, sets the coins to 2450 plus the number of levels won, and waits until the server has stored both.</summary>
    void WinLevel()
    {
        UserDataManager.instance.UpdateLevelData(Player.MaxPassLevelId + 1, 1000, 3, ELevelType.Normal);
        // Must follow the level, which the sum uses. After level 13 with 2500 coins, the change is
        // 2450 + 13 - 2500 = -37, leaving 2463.
        UserDataManager.instance.ChangeGold(2450 + Player.MaxPassLevelId - Player.Gold, ERecordSundryType.None, isBroadcastMessage: false);
        WaitForUpload();
    }

    void WaitForUpload()
    {
        // Without this, the line of an earlier upload would end the wait at once.
        game.Lines.Clear();
        game.RunUntil(() => game.Lines.Contains("upload_archive (Success) returned status 0"));
        game.Run(1);
    }

    async Task Restart(Action meanwhile)
    {
        game.Quit();
        string address = server.Address;
        await server.DisposeAsync();
        // Runs while the server is stopped, so the database file can be copied or replaced as a
        // whole.
        meanwhile();
        server = await GameServer.Start(Path.Combine(folder, "players"), address);
    }
}
