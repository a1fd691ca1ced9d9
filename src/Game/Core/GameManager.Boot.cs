namespace Hedgerow;

/// <summary>How the game comes into an empty world.</summary>
public sealed partial class GameManager
{
    static Task<Bundle>? builtin;

    /// <summary>Reads what the first picture needs. Called before the window opens, so that both go on at once.</summary>
    public static void Prepare()
    {
        Elements.Use(typeof(GameManager).Assembly);
        builtin = Task.Run(() => Bundle.Open(Path.Combine(Device.ContentFolder, "AssetBundles", "builtin.ab")));
        builtin.ContinueWith(bundle => bundle.Result.Prepare(typeof(Template), "Page_Launch"), TaskScheduler.Default);
        // The first record that is read costs more than a hundred others.
        Task.Run(() => JsonHelper.DeserializeObject<GameConfig>("{}"));
    }

    /// <summary>Puts the game into a world. It starts with the world's first step.</summary>
    public static GameManager Boot(World world)
    {
        if (builtin is null) Prepare();
        world.Assets.Add(builtin!.Result);
        builtin = null;
        GameManager manager = new Node("GameManager").Add<GameManager>();
        manager.RootCanvas = Engine.RootCanvas.Create(world);
        return manager;
    }
}
