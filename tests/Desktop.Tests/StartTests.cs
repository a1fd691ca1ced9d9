using System.Diagnostics;

namespace Desktop.Tests;

public class StartTests
{
    /// <summary>Who starts the game once more sees the window that is open: the second start only calls it, and needs no screen for that.</summary>
    [Fact]
    public async Task A_second_start_finds_the_first()
    {
        // Elsewhere the game can't be kept off the files of this machine's own player.
        if (!OperatingSystem.IsLinux()) return;
        DirectoryInfo home = Directory.CreateTempSubdirectory("hedgerow-start");
        using Process first = Start(home, "xvfb-run", "-a", "dotnet");
        try
        {
            int code = -1;
            for (int tries = 0; tries < 50 && code != 0 && !first.HasExited; tries++)
            {
                await Task.Delay(200);
                if (!File.Exists(Path.Combine(home.FullName, "Hedgerow", "running"))) continue;
                using Process second = Start(home, "dotnet");
                await second.WaitForExitAsync();
                code = second.ExitCode;
            }
            Assert.Equal((0, false), (code, first.HasExited));
        }
        finally
        {
            first.Kill(entireProcessTree: true);
            await first.WaitForExitAsync();
            home.Delete(recursive: true);
        }
    }

    static Process Start(DirectoryInfo home, string program, params string[] arguments)
    {
        var start = new ProcessStartInfo(program, [.. arguments, Path.Combine(AppContext.BaseDirectory, "Hedgerow.dll")]) { RedirectStandardError = true };
        start.Environment["XDG_DATA_HOME"] = home.FullName;
        start.Environment.Remove("DISPLAY");
        Process game = Process.Start(start)!;
        game.ErrorDataReceived += static (_, _) => { };
        game.BeginErrorReadLine();
        return game;
    }
}
