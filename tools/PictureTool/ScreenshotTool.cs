/*
 * Brings the game to one requested subject and saves what it looks like as a PNG. Run opens a
 * silent window and builds the world on a ScriptedPointer around it, so simulated touches and
 * drawing share one backend. It then reaches the subject, replays moves and touches, lets game
 * time pass, and captures frames. Take draws without stepping the world, so the time between
 * frames comes from Advance alone.
 */
using Engine;
using Hedgerow;
using Levels.Check;
using SkiaSharp;

namespace PictureTool;

/// <summary>Opens a window, shows the subject in it and saves screenshots.</summary>
static class ScreenshotTool
{
    /// <summary>The level number under which a level from a file is played.</summary>
    const int FileLevelNumber = 3;

    /// <summary>
    /// Returns 0 once the picture is saved and 1 if ShowAsset can't show the subject. A malformed
    /// number after "home:" or "online:" throws a FormatException, which Program reports.
    /// </summary>
    public static int Run(PictureOptions options)
    {
        using var window = new GameWindow("Hedgerow", options.Size, withSound: false);
        var pointer = new ScriptedPointer(window);
        var world = new World(pointer);
        (Player.Language, Player.Owns) = (options.Language, options.Owns);
        if (options.Subject == "all")
        {
            PageScreenshots.Save(world, () => Take(world, window), options.File);
            return 0;
        }
        if (options.Subject == "game") Player.Boot(world);
        else if (options.Subject.StartsWith("home:")) Player.GoHome(world, int.Parse(options.Subject[5..]));
        else if (options.Subject.StartsWith("online:")) Player.GoOnline(world, int.Parse(options.Subject[7..]));
        else if (options.Subject.StartsWith("level:")) EnterLevel(world, options.Subject[6..], options.Seed);
        else if (!ShowAsset(world, options)) return 1;

        Player.Move(world, options.Moves);
        if (options.Page != "") Player.Open(options.Page);
        // Touches come after the moves and the opened page, so their coordinates refer to the
        // screen those leave behind.
        pointer.Touch(world, options.Touches);
        Advance(world, options.After);
        // Only a subject with exactly two slashes matches: in "figure:mole/wave/jump", ShowAsset
        // has already started "wave", and "jump" starts here, after the wait, so the frames show
        // the change.
        if (options.Subject.StartsWith("figure:") && options.Subject.Split('/') is [_, _, var next]) world.Root.GetAll<Figure>().First().Play(next);
        var frames = new List<SKBitmap>();
        for (int i = 0; i < options.Frames; i++)
        {
            // The first frame has no extra wait, so 3 frames at 0.5 seconds span 1 second.
            if (i > 0) Advance(world, options.Every);
            frames.Add(Cut(Take(world, window), options.Crop));
        }
        Save(frames, options.File);
        Console.WriteLine(Path.GetFullPath(options.File));
        return 0;
    }

    static void EnterLevel(World world, string level, int? seed)
    {
        // Digits alone always mean a level number, even if a file has that name.
        if (int.TryParse(level, out int number)) Player.EnterLevel(world, number, seed);
        else Player.EnterLevel(world, FileLevelNumber, seed, LevelCheck.Read(level).Json);
    }

    static bool ShowAsset(World world, PictureOptions options)
    {
        world.Assets.OpenAll(Path.Combine(Device.ContentFolder, "AssetBundles"));
        Elements.Use(typeof(GameManager).Assembly);
        Node canvas = RootCanvas.Create(world).Node;
        if (options.Behind != "none") AddBackground(world, canvas, options.Behind);
        string[] words = options.Subject.Split(':', 2);
        // Without a colon the subject is a template's name, and a null from Create becomes false.
        if (words.Length == 1) return world.Assets.Create(words[0], canvas) is not null;
        string[] names = words[1].Split('/');
        string markup = words[0] switch
        {
            "figure" => $"""<Figure figure="{names[0]}" size="800 1000" {(names.Length > 1 ? $"play=\"{names[1]}\"" : "")}/>""",
            "effect" => $"""<Particles effect="{names[0]}" play="true"/>""",
            "sprite" => $"""<Image sprite="{names[0]}"/>""",
            _ => "",
        };
        if (markup.Length > 0)
        {
            Template.Parse(markup).Create(canvas);
            return true;
        }
        Console.Error.WriteLine($"'{options.Subject}' is not one of game, home:LEVEL, level:NUMBER, "
            + "a template's name, figure:NAME/MOTION, effect:NAME, sprite:NAME");
        return false;
    }

    static void AddBackground(World world, Node canvas, string sprite)
    {
        var node = new Node("Background", canvas);
        node.AddBox();
        Image image = node.Add<Image>();
        image.Sprite = world.Assets.Find<Sprite>(sprite);
        image.TakeNativeSize();
    }

    static void Advance(World world, float seconds)
    {
        // Stopping at half a step rounds to the nearest whole step and absorbs float error: 1.4
        // steps of time give one step, 1.6 give two.
        for (float left = seconds; left > World.StepTime / 2; left -= World.StepTime) world.Step();
    }

    static SKBitmap Take(World world, GameWindow window)
    {
        SKBitmap? picture = null;
        // Must be set before Draw, because the picture exists only once the window has called
        // this.
        window.Capture = (width, height, pixels) =>
        {
            picture = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
            pixels.CopyTo(picture.GetPixelSpan());
        };
        world.Draw();
        return picture!;
    }

    static SKBitmap Cut(SKBitmap picture, (int Width, int Height)? crop)
    {
        if (crop is not var (width, height)) return picture;
        var middle = new SKBitmap(width, height);
        // Cuts from the centre: 400x200 out of 1000x800 starts at 300,300. The subset shares the
        // picture's pixels, so the picture must stay undisposed.
        picture.ExtractSubset(middle, SKRectI.Create((picture.Width - width) / 2, (picture.Height - height) / 2, width, height));
        return middle;
    }

    /// <summary>
    /// Needs at least one frame, and frames of equal size, because the first sets the height and
    /// the spacing: three frames 400 wide start at 0, 400 and 800.
    /// </summary>
    public static void Save(List<SKBitmap> frames, string file)
    {
        using var strip = new SKBitmap(frames.Sum(frame => frame.Width), frames[0].Height);
        using (var canvas = new SKCanvas(strip))
        {
            for (int i = 0; i < frames.Count; i++) canvas.DrawBitmap(frames[i], i * frames[0].Width, 0, SKSamplingOptions.Default);
        }
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        using FileStream to = File.Create(file);
        strip.Encode(to, SKEncodedImageFormat.Png, 90);
    }
}
