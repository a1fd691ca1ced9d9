using Engine;

namespace Hedgerow;

/// <summary>The first thing that a player sees: the garden, the name of the game and its hedgehog.</summary>
public static class Launch
{
    /// <summary>Folder of all built content, next to the program.</summary>
    public static readonly string ContentFolder = Path.Combine(AppContext.BaseDirectory, "content", "AssetBundles");

    /// <summary>Shows the launch picture in a world that has nothing yet.</summary>
    public static void Open(World world)
    {
        world.Assets.Add(Bundle.Open(Path.Combine(ContentFolder, "builtin.ab")));
        world.Assets.Create("Page_Launch", RootCanvas.Create(world).Node);
    }
}
