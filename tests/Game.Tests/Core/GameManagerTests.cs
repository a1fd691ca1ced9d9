/*
 * Checks how the design is fitted to a screen and how GameManager reports window events, survives
 * failing handlers and stays the only instance. Apart from the first test, a TestGame is created
 * before the manager, which is added to a bare node instead of booting the whole game. Frames are
 * then run by hand, and the simulated machine supplies focus and minimizing.
 */
namespace Hedgerow.Tests;

public class GameManagerTests
{
    /// <summary>
    /// The design measures 1080 × 1920. The canvas takes the smaller of the two ratios and the
    /// background the larger, so that it leaves no gap. For 1536 × 2048 these are 2048 / 1920 =
    /// 1.0667 and 1536 / 1080 = 1.4222; the canvas is then 1536 / 1.0667 = 1440 wide, and the
    /// background grows by 1440 / 1080 = 1.3333 within it.
    /// </summary>
    [Theory]
    [InlineData(1080, 2400, 1080, 2400, 1, 1.25)]
    [InlineData(1536, 2048, 1440, 1920, 1.0667, 1.3333)]
    [InlineData(540, 960, 1080, 1920, 0.5, 1)]
    public void The_design_fits_every_screen(float width, float height, float canvasWidth, float canvasHeight, float canvas, float background)
    {
        ScreenFit fit = ScreenFit.Of(width, height);
        Assert.Equal(canvasWidth, fit.Width, 0.01f);
        Assert.Equal(canvasHeight, fit.Height, 0.01f);
        Assert.Equal(canvas, fit.Canvas, 0.0001f);
        Assert.Equal(background, fit.Background, 0.0001f);
    }

    /// <summary>
    /// The first "resume" comes from the start itself. Minimizing implies losing focus, so "away"
    /// alone gives "lose pause", and coming back gives one "resume" even if window and focus return
    /// separately. Steps joined by "+" happen within the same frame.
    /// </summary>
    [Theory]
    [InlineData("", "resume")]
    [InlineData("leave come", "resume lose resume")]
    [InlineData("leave away back come", "resume lose pause resume")]
    [InlineData("leave+away back+come", "resume lose pause resume")]
    [InlineData("away back", "resume lose pause resume")]
    public void Focus_and_pause_events_follow_the_window(string steps, string events)
    {
        using var game = new TestGame();
        GameManager manager = new Node("GameManager").Add<GameManager>();
        var heard = new List<string>();
        manager.HandleOnResume += () => heard.Add("resume");
        manager.HandleOnPause += () => heard.Add("pause");
        manager.HandleOnLoseFocus += () => heard.Add("lose");
        game.Run();

        foreach (string step in steps.Split(' '))
        {
            // The order of these checks matters for joined steps: "leave+away" loses focus before
            // minimizing, and "back+come" regains it before the window is restored.
            if (step.Contains("leave")) game.Machine.SetFocus(false);
            if (step.Contains("come")) game.Machine.SetFocus(true);
            if (step.Contains("away")) game.Machine.Minimize(true);
            if (step.Contains("back")) game.Machine.Minimize(false);
            game.Run();
        }
        Assert.Equal(events, string.Join(' ', heard));
    }

    [Fact]
    public void A_failing_handler_stops_neither_the_others_nor_saving()
    {
        using var game = new TestGame();
        GameManager manager = new Node("GameManager").Add<GameManager>();
        int frames = 0;
        // The failing handler is added first, so the counter only advances if the exception
        // doesn't end the round.
        manager.HandleUpdate += Fail;
        manager.HandleUpdate += () => frames++;
        manager.HandleOnQuit += Fail;
        Preferences.SetString("Test", "1");
        game.Run(2);
        // No frame runs after this change, so quitting itself has to write it, although a quit
        // handler fails.
        Preferences.SetString("Test", "2");
        manager.OnApplicationQuit();
        // Two seconds at 60 frames each make about 120; the range leaves room for frames that take
        // longer.
        Assert.InRange(frames, 100, 120);
        Assert.Contains("\"2\"", File.ReadAllText(Path.Combine(game.Folder, "preferences.json")));

        static void Fail() => throw new InvalidOperationException("a broken listener");
    }

    [Fact]
    public void A_second_manager_does_not_replace_the_first()
    {
        using var game = new TestGame();
        GameManager first = new Node("First").Add<GameManager>();
        new Node("Second").Add<GameManager>();
        Assert.Same(first, GameManager.instance);
        Assert.Contains(game.Lines, line => line.Contains("the one on 'First' is used"));
    }
}
