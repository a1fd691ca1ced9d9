namespace Hedgerow;

/// <summary>Loads the first bundles and starts the game in an empty world.</summary>
public sealed partial class GameManager
{
    const string BuiltInFile = "builtin.ab", CommonFile = "common.ab";

    static Task<Bundle>? installed, builtin, common;
    static Task? check;
    static bool wasBooted;

    /// <summary>The bundle that is available before any other: launch page, settings, texts and tables.
    /// It is always the installed one, so that a download can't replace settings and keys. Thread-safe.</summary>
    public static Bundle BuiltIn => (installed ??= Open(InstalledPath(BuiltInFile))).GetAwaiter().GetResult();

    /// <summary>Same as above, or a newer version that was downloaded. Thread-safe.</summary>
    internal static Bundle NewestBuiltIn => builtin?.GetAwaiter().GetResult() ?? BuiltIn;

    /// <summary>Loads what the first images and the overlays need. Called before the window opens, so that both happen in parallel.</summary>
    public static void Prepare()
    {
        Elements.Use(typeof(GameManager).Assembly);
        ProtocolLog.Receiver = LogUtil.LogError;
        wasBooted = false;
        installed = Open(InstalledPath(BuiltInFile));
        BundleSet? newer = BundleSet.Install();
        builtin = newer is null ? installed : Open(newer.PathOf(BuiltInFile));
        common = Open(newer?.PathOf(CommonFile) ?? InstalledPath(CommonFile));
        // Downloaded bundles have been checked together with the others.
        check = newer is null ? Task.Run(CheckBundles) : Task.CompletedTask;
        Task first = builtin.ContinueWith(bundle => bundle.Result.Prepare(typeof(Template), nameof(Page_Launch)), TaskScheduler.Default);
        builtin.ContinueWith(bundle => ConfigUtil.Prepare(bundle.Result), TaskScheduler.Default);
        first.ContinueWith(_ => Parallel.ForEach(StartUpList.Overlays, overlay => common.Result.Prepare(typeof(Template), overlay.Name)),
            TaskScheduler.Default);
    }

    /// <summary>Adds the game to a world. It starts with the world's first step. Throws if content files are missing or damaged.</summary>
    public static GameManager Boot(World world)
    {
        // Images belong to one world, so another world needs its own bundles.
        if (wasBooted || builtin is null) Prepare();
        check!.GetAwaiter().GetResult();
        world.Assets.Add(builtin!.Result);
        world.Assets.Add(common!.Result);
        wasBooted = true;
        GameManager manager = new Node("GameManager").Add<GameManager>();
        manager.RootCanvas = Engine.RootCanvas.Create(world);
        return manager;
    }

    /// <summary>Checks all bundles at the start. Otherwise a page or level that needs a missing or damaged one would wait for it forever.</summary>
    static void CheckBundles()
    {
        try
        {
            BundleSet.Check(InstalledPath);
        }
        catch (Exception error)
        {
            throw new InvalidDataException($"some of its files are missing or damaged. Install it again. ({error.Message})", error);
        }
    }

    static string InstalledPath(string name) => Path.Combine(PathTool.AssetBundlePath, name);

    static Task<Bundle> Open(string path) => Task.Run(() => Bundle.Open(path));
}
