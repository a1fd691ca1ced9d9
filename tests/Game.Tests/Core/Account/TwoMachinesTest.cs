/*
 * Runs a real server inside the test process and points the game's HTTP wrapper at it, so that
 * derived tests can move one player between two simulated machines. `game` is the machine in use
 * and `otherMachine` the one that was left. A move quits the machine in use first and then swaps
 * the two fields. The server has to run before a game goes home, because the hook set in
 * InitializeAsync supplies its address.
 */
using Hedgerow.Server;

namespace Hedgerow.Tests;

/// <summary>Base class for tests with one player, two machines and the real server between them.</summary>
public abstract class TwoMachinesTest : IAsyncLifetime
{
    private protected const string Name = "Clover", Password = "twelve snails";

    private protected readonly string folder = Directory.CreateTempSubdirectory("hedgerow").FullName;
    private protected TestGame game = new(), otherMachine = null!;
    private protected GameServer server = null!;

    private protected static string? Page => GameManager.instance.Window.CurrentWindow?.WindowName;

    private protected static UserData Player => UserDataManager.instance.UserData;

    public async Task InitializeAsync()
    {
        server = await GameServer.Start(Path.Combine(folder, "players"));
        HttpWrapper.StartOwnServer = () => Task.FromResult(server.RouterUrl);
    }

    /// <summary>
    /// The static hook is cleared first, so it can't lead a later test to a stopped server. The
    /// folder goes last because the server keeps its players in it. `otherMachine` is still null in
    /// tests that never changed machines.
    /// </summary>
    public async Task DisposeAsync()
    {
        HttpWrapper.StartOwnServer = null;
        game.Dispose();
        otherMachine?.Dispose();
        await server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }

    private protected void Begin(int passed)
    {
        game.GoHome(passed);
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
    }

    private protected void GoToNewMachine(int passed)
    {
        // The right side of the swap below is evaluated first, so the game that was just quit
        // lands in `otherMachine` and the new one in `game`.
        game.Quit();
        (otherMachine, game) = (game, new TestGame());
        Begin(passed);
    }

    /// <summary>Signs in on a new machine. The account's garden has twelve levels, that of the new machine three.</summary>
    private protected void SignInOnNewMachine()
    {
        Begin(12);
        SignIn(isNew: true);
        SaveOnServer();
        GoToNewMachine(passed: 3);
        SignIn();
    }

    private protected void GoToOtherMachine()
    {
        // Restart replaces `game`, so the machine being left has to be remembered here. Restart
        // also quits `game`, which is the same machine at that point, so Quit has to bear a second
        // call.
        TestGame before = game;
        before.Quit();
        Restart(otherMachine);
        otherMachine = before;
    }

    /// <summary>
    /// Passing `game` itself restarts the same machine, since the argument keeps the old object
    /// while the field gets the new one.
    /// </summary>
    private protected void Restart(TestGame machine)
    {
        game.Quit();
        game = new TestGame(machine);
        game.GoHome();
    }

    /// <summary>Waits until the server has the latest record.</summary>
    private protected void SaveOnServer()
    {
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
        // Changes the record, so that there is something new to upload.
        UserDataManager.instance.ChangeGold(7, ERecordSundryType.None, isBroadcastMessage: false);
        // An earlier upload may still be in progress.
        game.RunUntil(() => Player.SentBelongings.GetValueOrDefault("Gold") == Player.Gold);
        // Drops the success lines of earlier uploads, so that the wait below needs one logged from
        // here on.
        game.Lines.Clear();
        game.RunUntil(() => game.Lines.Contains("upload_archive (Success) returned status 0"));
        game.Run(1);
    }

    private protected void Fill(string password, bool isNew, string name = Name) => game.FillAccount(name, password, isNew);

    private protected void SignIn(bool isNew = false, string name = Name) => game.SignIn(name, Password, isNew);

    private protected void Pick(string garden) => game.PickGarden(garden);

    private protected void CloseTips() => game.CloseTips();

    private protected void Choose(string garden)
    {
        Pick(garden);
        // No page at all counts as not finished, just like the conflict page.
        game.RunUntil(() => HttpWrapper.instance.IsLogin && Page is not (null or nameof(Page_ArchieveConflict)));
    }

    /// <summary>Confirms the message that a newer garden was found.</summary>
    private protected void Accept()
    {
        CloseTips();
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
    }
}
