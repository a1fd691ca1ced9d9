/*
 * Uses the curve tool as a developer would: opens it from the developer panel, drags its handles
 * with the mouse, presses its buttons, and checks the saved JSON and the message shown. Part finds
 * nodes by name below the tool; the cells of the grid are nodes named after their coordinates,
 * such as "(3,-2)". Open sets the tool's file before it runs frames, so that the tests work on a
 * file in their own folder.
 */
using System.Numerics;

namespace Hedgerow.Tests;

/// <summary>The tool that draws the flight curves of fish, used with the mouse.</summary>
public sealed class BezierSaveTests : IDisposable
{
    readonly TestGame game = new();

    Node Tool => game.World.Root.FindBelow(nameof(BezierSave))!;

    string Message => Part("Txt_Message").Get<Label>()!.Text;

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_curve_is_drawn_saved_and_loaded()
    {
        string file = Path.Combine(game.Folder, "curves.json");
        Open(file);
        Assert.Contains("251", Message);
        Drag("End", Part("(3,-2)").WorldPosition);
        Drag("Point1", Part("(1,2)").WorldPosition);
        Press("Btn_Save");
        FishBezierData saved = Assert.Single(JsonHelper.DeserializeObject<List<FishBezierData>>(File.ReadAllText(file))!);
        Assert.Equal((0, 0, 3, -2), (saved.StartX, saved.StartY, saved.ToX, saved.ToY));
        // The ends are saved as cell numbers, but the points between them in a unit of which a
        // cell measures about 1.12. The cell (1,2) therefore gives 1.12 and 2 × 1.12 = 2.24.
        Assert.Equal(1.12f, saved.Point1X, 0.05f);
        Assert.Equal(2.24f, saved.Point1Y, 0.05f);

        // Only curves from the centre can be loaded.
        Drag("Start", Part("(1,0)").WorldPosition);
        Drag("End", Part("(2,2)").WorldPosition);
        Press("Btn_Save");
        Load("2", "2");
        Assert.Contains("no curve", Message);

        // Outside the grid, the curve has no end.
        Drag("End", Part("Btn_Save").WorldPosition);
        Press("Btn_Save");
        Assert.Contains("cells", Message);

        Press("Btn_Close");
        Open(file);
        // The number was 251 at first. Two saves within the grid were made since; the one outside
        // it must not count.
        Assert.Contains("249", Message);
        Load("3", "-2");
        // Loading hangs the handle below its cell, so the parent's name tells where it is.
        Assert.Equal("(3,-2)", Part("End").Parent!.Name);
        game.Run(1);
        // After a second, the preview's target must have reached the end of the curve.
        Assert.True(Vector2.Distance(Part("Target").WorldPosition, Part("End").WorldPosition) < 0.01f);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_damaged_file_is_not_overwritten()
    {
        string file = Path.Combine(game.Folder, "curves.json");
        // JSON that breaks off can't be read as a list, and saving over it would lose what a
        // developer might still rescue.
        File.WriteAllText(file, "[{");
        Open(file);
        Press("Btn_Save");
        Assert.Equal("[{", File.ReadAllText(file));
    }

    void Open(string file)
    {
        GameConfig.Current.EnableGoldenFinger = true;
        // A second call within a test finds the panel already there and must not start the game
        // again.
        if (Permanent_GoldenFinger.instance is null) game.GoHome(passed: 12);
        Permanent_GoldenFinger.instance!.Normal.Single(entry => entry.Name == "Btn_BezierSave").Do("");
        Tool.Get<BezierSave>()!.FilePath = file;
        game.Run(0.2);
    }

    Node Part(string name) => Tool.FindBelow(name)!;

    void Load(string column, string row)
    {
        Part("Ipt_ToX").Get<TextInput>()!.Text = column;
        Part("Ipt_ToY").Get<TextInput>()!.Text = row;
        Press("Btn_LoadPreview");
    }

    void Press(string button) => game.Press(Part(button), 0.3);

    /// <summary>
    /// The mouse moves in pixels, so the position in the world is converted first.
    /// </summary>
    void Drag(string name, Vector2 to) => game.Drag(Part(name), game.World.Renderer.ToPixel(to), 0.1);
}
