/*
 * Starts the game on its home page, opens the asset bundles and collects the names of the page
 * templates in them. Each page is then created once per language, run until it has settled,
 * photographed through the caller's function and destroyed before the next one. The pictures of
 * one page are saved together under its name.
 */
using Engine;
using Hedgerow;
using SkiaSharp;

namespace PictureTool;

/// <summary>Renders every page template in every language, one file per page, to show which texts are too long.</summary>
static class PageScreenshots
{
    /// <summary>Seconds after which the opening animation of every page has ended.</summary>
    const float Settled = 1;

    const int OverAll = 9000;

    static readonly ELanguageType[] Languages = [.. Enum.GetValues<ELanguageType>().Where(language => language != ELanguageType.None)];

    public static void Save(World world, Func<SKBitmap> take, string folder)
    {
        Player.GoHome(world, 12);
        Permanent_GoldenFinger.instance?.Close();
        world.Assets.OpenAll(Path.Combine(Device.ContentFolder, "AssetBundles"));
        Node canvas = GameManager.instance.RootCanvas!.Node;
        // Distinct keeps a name that occurs more than once from being rendered again, and the
        // sorting makes the order of the run repeatable.
        string[] pages = [.. world.Assets.Open.SelectMany(bundle => bundle.Contents)
            .Where(asset => asset.Kind == AssetKind.Template && asset.Name.StartsWith("Page_", StringComparison.Ordinal))
            .Select(asset => asset.Name).Distinct().Order()];
        foreach (string page in pages)
        {
            var pictures = new List<SKBitmap>();
            foreach (ELanguageType language in Languages)
            {
                GameManager.instance.Localize.SetCurrentLanguage(language);
                Node node = world.Assets.Create(page, canvas)!;
                Util.SetCanvasSortingOrder(node, OverAll);
                // Counts game time in fixed steps, not real time, so a slow machine gets the same
                // picture.
                for (float left = Settled; left > 0; left -= World.StepTime) world.Step();
                pictures.Add(take());
                node.Destroy();
            }
            ScreenshotTool.Save(pictures, Path.Combine(folder, $"{page}.png"));
            Console.WriteLine(page);
        }
    }
}
