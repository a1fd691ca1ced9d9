/*
 * Tests PictureTool as a separate process, through its exit code, its error output and the picture
 * it writes. Run starts it and collects the result for both tests: one expects a varied picture of
 * the requested size, the other a failure explained in a single line.
 */
using System.Diagnostics;
using SkiaSharp;

namespace Desktop.Tests;

public class WindowTests
{
    /// <summary>Opens the real window, on a virtual screen if there is no other, and checks what it shows.</summary>
    [WindowTheory]
    [InlineData("game", 540, 960)]
    [InlineData("online:12", 540, 960)]
    [InlineData("Gallery", 900, 600)]
    public async Task The_window_shows_the_game(string subject, int width, int height)
    {
        string file = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid():N}.png");
        (int code, string errors) = await Run([subject, file, "--size", $"{width}x{height}", "--after", "0.7"]);
        Assert.True(code == 0, errors);

        using SKBitmap picture = SKBitmap.Decode(file);
        File.Delete(file);
        Assert.Equal((width, height), (picture.Width, picture.Height));
        var colors = new HashSet<SKColor>();
        // Samples a strip 200 pixels wide in the middle, every 8 pixels: 25 columns by 120 rows,
        // or 3000 points, at a height of 960. An evenly filled window stays far below 300 colours.
        for (int y = 0; y < height; y += 8)
            for (int x = width / 2 - 100; x < width / 2 + 100; x += 8) colors.Add(picture.GetPixel(x, y));
        Assert.True(colors.Count > 300, $"Only {colors.Count} colours are seen");
    }

    [Fact]
    public async Task Without_a_screen_the_program_exits_with_one_line_of_explanation()
    {
        // Only Linux can run without a screen.
        if (!OperatingSystem.IsLinux()) return;
        (int code, string errors) = await Run(["game", "never.png"], screen: ":987");
        Assert.Equal(1, code);
        Assert.StartsWith("Can't open a window", Assert.Single(errors.Split('\n', StringSplitOptions.RemoveEmptyEntries)));
    }

    static async Task<(int Code, string Errors)> Run(string[] arguments, string? screen = null)
    {
        var start = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "PictureTool.dll"), .. arguments])
        {
            RedirectStandardError = true, RedirectStandardOutput = true,
        };
        if (screen is not null) start.Environment["DISPLAY"] = screen;
        // Wayland's library prints a warning if this variable isn't set.
        start.Environment.TryAdd("XDG_RUNTIME_DIR", Path.GetTempPath());
        using Process run = Process.Start(start)!;
        // Reading starts before the wait for the other stream, because a full error pipe would
        // block the process and its output would never end.
        Task<string> errors = run.StandardError.ReadToEndAsync();
        // Output ends when the process closes it, so a hanging program fails the test after a
        // minute.
        await run.StandardOutput.ReadToEndAsync().WaitAsync(TimeSpan.FromMinutes(1));
        await run.WaitForExitAsync();
        return (run.ExitCode, await errors);
    }
}
