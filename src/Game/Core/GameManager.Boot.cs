namespace Hedgerow;

/// <summary>How the game comes into an empty world.</summary>
public sealed partial class GameManager
{
    /// <summary>The bundle that the game starts from: launch page, settings, texts and tables.</summary>
    public const string BuiltInName = "builtin.ab";

    static Task<Bundle>? builtin;
    static bool wasBooted;

    /// <summary>What stands ready before anything is loaded. Any thread may ask.</summary>
    public static Bundle BuiltIn
    {
        get
        {
            if (builtin is null) Prepare();
            return builtin!.Result;
        }
    }

    /// <summary>Reads what the first pictures need. Called before the window opens, so that both go on at once.</summary>
    public static void Prepare()
    {
        Elements.Use(typeof(GameManager).Assembly);
        wasBooted = false;
        builtin = Task.Run(() => Bundle.Open(Path.Combine(PathTool.AssetBundlePath, BuiltInName)));
        builtin.ContinueWith(bundle => bundle.Result.Prepare(typeof(Template), "Page_Launch"), TaskScheduler.Default);
        builtin.ContinueWith(bundle => ConfigUtil.Prepare(bundle.Result), TaskScheduler.Default);
    }

    /// <summary>Puts the game into a world. It starts with the world's first step.</summary>
    public static GameManager Boot(World world)
    {
        // Pictures belong to a world: another one needs a bundle of its own.
        if (wasBooted) Prepare();
        world.Assets.Add(BuiltIn);
        wasBooted = true;
        GameManager manager = new Node("GameManager").Add<GameManager>();
        manager.RootCanvas = Engine.RootCanvas.Create(world);
        return manager;
    }
}
