using System.Diagnostics;

namespace Desktop.Tests;

public sealed class StartTests : IDisposable
{
    readonly DirectoryInfo home = Directory.CreateTempSubdirectory("hedgerow-start");
    readonly List<Process> games = [];

    /// <summary>Starting the game again shows the window that is already open. If that one is closing, the new game waits for it and opens its own.</summary>
    [LinuxFact("xvfb-run")]
    public async Task A_second_start_activates_the_running_game_unless_it_is_closing()
    {
        Process first = StartWindow();
        await AssertAnswers(first);

        using (Process end = Process.Start("kill", ["-TERM", File.ReadAllText(Path.Combine(home.FullName, "pid")).Trim()])) await end.WaitForExitAsync();
        Process next = StartWindow();
        await first.WaitForExitAsync();
        await AssertAnswers(next);
    }

    public void Dispose()
    {
        foreach (Process game in games)
        {
            game.Kill(entireProcessTree: true);
            game.WaitForExit();
            game.Dispose();
        }
        home.Delete(recursive: true);
    }

    /// <summary>Checks that another start only activates the existing window, which works without a screen.</summary>
    async Task AssertAnswers(Process window)
    {
        int code = -1;
        for (int tries = 0; tries < 50 && code != 0 && !window.HasExited; tries++)
        {
            await Task.Delay(200);
            if (!File.Exists(Path.Combine(home.FullName, "Hedgerow", "running"))) continue;
            Process call = Start("dotnet");
            await call.WaitForExitAsync();
            code = call.ExitCode;
        }
        Assert.Equal((0, false), (code, window.HasExited));
    }

    /// <summary>Starts the game on a virtual screen. It writes its process id to a file, because the process started here is xvfb-run.</summary>
    Process StartWindow() => Start("xvfb-run", "-a", "sh", "-c", "echo $$ > \"$XDG_DATA_HOME/pid\"; exec dotnet \"$0\"");

    Process Start(string program, params string[] arguments)
    {
        var start = new ProcessStartInfo(program, [.. arguments, Path.Combine(AppContext.BaseDirectory, "Hedgerow.dll")]) { RedirectStandardError = true };
        start.Environment["XDG_DATA_HOME"] = home.FullName;
        start.Environment.Remove("DISPLAY");
        Process game = Process.Start(start)!;
        game.ErrorDataReceived += static (_, _) => { };
        game.BeginErrorReadLine();
        games.Add(game);
        return game;
    }
}
