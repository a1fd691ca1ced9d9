using System.Diagnostics;
using SkiaSharp;

namespace Desktop.Tests;

public class WindowTests
{
    /// <summary>Opens the real window, on a virtual screen where there is none, and looks at what it shows.</summary>
    [Theory]
    [InlineData("game", 540, 960)]
    [InlineData("Gallery", 900, 600)]
    public async Task The_window_shows_a_lively_picture(string subject, int width, int height)
    {
        string file = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid():N}.png");
        var start = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "PictureTool.dll"), subject, file, "--size", $"{width}x{height}", "--after", "0.7"]) { RedirectStandardError = true, RedirectStandardOutput = true };
        using Process run = Process.Start(start)!;
        Task<string> errors = run.StandardError.ReadToEndAsync();
        await run.StandardOutput.ReadToEndAsync().WaitAsync(TimeSpan.FromMinutes(1));
        await run.WaitForExitAsync();
        Assert.True(run.ExitCode == 0, await errors);

        using SKBitmap picture = SKBitmap.Decode(file);
        File.Delete(file);
        Assert.Equal((width, height), (picture.Width, picture.Height));
        var colors = new HashSet<SKColor>();
        for (int y = 0; y < height; y += 8)
            for (int x = width / 2 - 100; x < width / 2 + 100; x += 8) colors.Add(picture.GetPixel(x, y));
        Assert.True(colors.Count > 300, $"Only {colors.Count} colours are seen");
    }
}
