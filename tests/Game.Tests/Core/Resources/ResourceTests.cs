/*
 * Checks how the resource manager loads, shares and unloads assets and fills its pools. Most tests
 * look at the bundles that are open in the test world to see what is held in memory. Requests,
 * unloading and pools make progress only while the game runs, so the number of steps matters. A
 * test that changes the stored list of bundles or the way of loading calls Start afterwards,
 * because these take effect at boot.
 */
namespace Hedgerow.Tests;

public sealed class ResourceTests : IDisposable
{
    const string Common = "common.ab", Home = "home.ab";

    readonly TestGame game = new();

    public ResourceTests() => game.BootResources();

    static ResourceManager Manager => ResourceManager.instance;

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(EResourceLoadType.AssetBundle)]
    [InlineData(EResourceLoadType.Resources)]
    public void A_list_arrives_in_a_later_frame_with_null_for_failed_assets(EResourceLoadType type)
    {
        // The constructor has already booted with asset bundles, so only the other type needs a
        // new start.
        if (type != EResourceLoadType.AssetBundle) Start(type);
        Dictionary<string, object?>? found = null;
        Manager.LoadAssetListAsync(["Gallery", "heart", "nobody", "sfx_click"], assets => found = assets);
        Assert.Null(found);
        // Loaded while the list is still on its way; the list must later deliver this same object
        // and not a second copy.
        Sprite now = Manager.LoadAsset<Sprite>("heart")!;
        game.RunUntil(() => found is not null);

        Assert.IsType<Template>(found!["Gallery"]);
        Assert.Same(now, found["heart"]);
        Assert.IsType<AudioClip>(found["sfx_click"]);
        // A failed asset has an entry with null. If the key were absent, reading it would throw.
        Assert.Null(found["nobody"]);
        Assert.Null(Manager.LoadAsset<AudioClip>("heart"));
        Assert.Contains("'heart' is of type Sprite, not AudioClip", game.Errors);

        // An empty list is answered within the call, and with null. The variable still holds the
        // earlier dictionary before this line, so it can be null afterwards only if the callback
        // has run.
        Manager.LoadAssetListAsync([], assets => found = assets);
        Assert.Null(found);
    }

    [Fact]
    public void Unused_assets_are_unloaded_after_some_minutes_and_reloaded_on_request()
    {
        Manager.LoadGameObject("InputField", GameManager.instance.RootCanvas!.Node);
        var image = new Node("Picture");
        // The picture is held by the node and by the group. Releasing the group leaves the node as
        // its holder, so the bundle stays open for as long as the node exists.
        Manager.LoadAsset<Sprite>("home_2", image, "Page_Example");
        Manager.ReleaseAssetWithGroupName("Page_Example");
        game.Run(400);
        Assert.True(IsOpen(Home), "a picture is still shown");

        image.Destroy();
        // The time until unloading is game time, so 400 seconds at a scale of 0 don't count.
        game.World.TimeScale = 0;
        game.Run(400);
        Assert.True(IsOpen(Home), "a paused game lets go of nothing");

        game.World.TimeScale = 1;
        game.Run(400);
        Assert.False(IsOpen(Home));
        Assert.True(IsOpen(Common), "pages hold it");
        Assert.NotNull(Manager.LoadAsset<Sprite>("home_2"));
        Assert.True(IsOpen(Home));
    }

    [Fact]
    public void A_synchronous_request_overtakes_an_asynchronous_one()
    {
        object? later = null;
        Manager.LoadAssetAsync("home_3", asset => later = asset);
        // One step gets the asynchronous request going before the synchronous one asks for the
        // same asset.
        game.Run();
        Sprite now = Manager.LoadAsset<Sprite>("home_3")!;
        game.RunUntil(() => later is not null);
        Assert.Same(now, later);
        // Both requests must share one open bundle.
        Assert.Single(game.World.Assets.Open, bundle => bundle.Path.EndsWith(Home));
    }

    [Fact]
    public void A_newer_list_determines_where_a_bundle_is_read_from()
    {
        string list = GameManager.BuiltIn.Load<DataAsset>("ABconfig")!.Text;
        ABConfig newer = JsonHelper.DeserializeObject<ABConfig>(list)!;
        // A different hash marks home.ab as downloaded, so it is read from the folder of
        // downloads. For common.ab only the size differs, which doesn't count, and it is still
        // read from the shipped folder.
        newer.BundleInfoList[Home].bundleHash128 = "newer";
        newer.BundleInfoList[Common].size = 99;
        FileHelper.WriteStringToFile(PathTool.ABConfigPath_Persistent, JsonHelper.SerializeObject(newer));
        Directory.CreateDirectory(PathTool.DownloadAssetBundlePath_Save);
        string moved = Path.Combine(PathTool.DownloadAssetBundlePath_Save, Home);
        File.Copy(Path.Combine(PathTool.AssetBundlePath, Home), moved);

        Start(EResourceLoadType.AssetBundle);
        Assert.NotNull(Manager.LoadAsset<Sprite>("home_2"));
        Assert.NotNull(Manager.LoadAsset<Sprite>("heart"));
        Assert.Contains(game.World.Assets.Open, bundle => bundle.Path == moved);
        Assert.Contains(game.World.Assets.Open, bundle => bundle.Path == Path.Combine(PathTool.AssetBundlePath, Common));
    }

    [Fact]
    public void A_broken_list_leaves_the_shipped_bundles()
    {
        // This is not valid JSON, so the start has to ignore the stored list and go on with the
        // shipped one.
        FileHelper.WriteStringToFile(PathTool.ABConfigPath_Persistent, "{");
        Start(EResourceLoadType.AssetBundle);
        Assert.NotNull(Manager.LoadAsset<Sprite>("home_2"));
    }

    [Fact]
    public void Pools_fill_with_a_few_copies_per_frame_and_pause_after_one_is_taken()
    {
        // Two entries for the same prefab don't add up; the larger one counts. The goal is 8 close
        // buttons and 1 input field, 9 in all, reached with 5 copies in the first frame and 4 in
        // the next.
        Manager.LoadPrefabPool([new("CloseButton", 7), new("InputField", 1), new("CloseButton", 8)]);
        Node root = GameManager.instance.RootCanvas!.Node.Find("PrefabPoolRoot")!;
        game.RunUntil(() => root.Children.Count > 0);
        Assert.Equal(5, root.Children.Count);
        game.Run();
        Assert.Equal(9, root.Children.Count);

        Node taken = Manager.LoadGameObject("CloseButton", GameManager.instance.RootCanvas.Node)!;
        Assert.Equal("CloseButton_1", taken.Name);
        // After a copy is taken, the pool skips a frame before it refills: 8 remain here and the
        // ninth returns one step later.
        game.Run();
        Assert.Equal(8, root.Children.Count);
        game.Run();
        Assert.Equal(9, root.Children.Count);

        Manager.RemovePrefabPool(["CloseButton"]);
        game.Run();
        Assert.Equal("InputField_1", Assert.Single(root.Children).Name);
    }

    void Start(EResourceLoadType type)
    {
        // The nodes of the first boot are destroyed and a step is run before the second boot, so
        // that two sets of managers don't exist side by side.
        game.World.Root.DestroyChildren();
        game.Run();
        game.BootResources(type);
    }

    /// <summary>
    /// Compares the end of the path, since a bundle may be open from the shipped folder or from
    /// that of the downloads.
    /// </summary>
    bool IsOpen(string bundle) => game.World.Assets.Open.Any(open => open.Path.EndsWith(bundle));
}
