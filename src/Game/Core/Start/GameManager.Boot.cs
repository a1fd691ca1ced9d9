namespace Hedgerow;

/// <summary>How the game comes into an empty world.</summary>
public sealed partial class GameManager
{
    static Task<Bundle>? builtin, common;
    static Task? check;
    static bool wasBooted;

    /// <summary>What stands ready before anything is loaded: launch page, settings, texts and tables. Any thread may ask.</summary>
    public static Bundle BuiltIn
    {
        get
        {
            if (builtin is null) Prepare();
            return builtin!.GetAwaiter().GetResult();
        }
    }

    /// <summary>Reads what the first pictures and the overlays need. Called before the window opens, so that both go on at once.</summary>
    public static void Prepare()
    {
        Elements.Use(typeof(GameManager).Assembly);
        ProtocolLog.Receiver = LogUtil.LogError;
        wasBooted = false;
        builtin = Open("builtin.ab");
        common = Open("common.ab");
        check = Task.Run(CheckBundles);
        Task first = builtin.ContinueWith(bundle => bundle.Result.Prepare(typeof(Template), nameof(Page_Launch)), TaskScheduler.Default);
        builtin.ContinueWith(bundle => ConfigUtil.Prepare(bundle.Result), TaskScheduler.Default);
        first.ContinueWith(_ => Parallel.ForEach(StartUpList.Overlays, overlay => common.Result.Prepare(typeof(Template), overlay.Name)),
            TaskScheduler.Default);

        static Task<Bundle> Open(string name) => Task.Run(() => Bundle.Open(Path.Combine(PathTool.AssetBundlePath, name)));
    }

    /// <summary>Puts the game into a world. It starts with the world's first step. Throws when its content is not complete.</summary>
    public static GameManager Boot(World world)
    {
        // Pictures belong to a world: another one needs bundles of its own.
        if (wasBooted || builtin is null) Prepare();
        check!.GetAwaiter().GetResult();
        world.Assets.Add(builtin!.Result);
        world.Assets.Add(common!.Result);
        wasBooted = true;
        GameManager manager = new Node("GameManager").Add<GameManager>();
        manager.RootCanvas = Engine.RootCanvas.Create(world);
        return manager;
    }

    /// <summary>A bundle that is missing or damaged would else show when a page or a level waits for it, and that would wait for ever.</summary>
    static void CheckBundles()
    {
        string Place(string name) => Path.Combine(PathTool.AssetBundlePath, name);
        try
        {
            BundleManifest all = Bundle.Open(Place(PathTool.BundleSaveDirName)).Load<BundleManifest>(AssetBundleLoader.ASSETBUNDLEMANIFEST_NAME)
                ?? throw new InvalidDataException("the list of bundles is missing");
            foreach (string name in all.Bundles) Bundle.Check(Place(name));
            Bundle.Check(Place(PathTool.Asset2abMapName + AssetBundleLoader.Ending));
        }
        catch (Exception error)
        {
            throw new InvalidDataException($"some of its files are missing or damaged. Install it again. ({error.Message})", error);
        }
    }
}
