using Engine;
using SoundKit;

namespace ContentBuilder;

/// <summary>Renders sounds and music from their recipes.</summary>
static class SoundContent
{
    /// <summary>Output of another version of the renderer is deleted if no build has used it for this long.</summary>
    static readonly TimeSpan KeptTime = TimeSpan.FromDays(7);

    public static List<Piece> Read(string content, string cache)
    {
        // Debug and release builds of the renderer would treat each other's output as outdated, so each has its own folder.
        string folder = Path.Combine(cache, $"sounds-{typeof(SoundBuilder).Module.ModuleVersionId:N}");
        Directory.CreateDirectory(folder);
        Directory.SetLastWriteTimeUtc(folder, DateTime.UtcNow);
        foreach (DirectoryInfo old in new DirectoryInfo(cache).EnumerateDirectories("sounds-*").Where(old => old.LastWriteTimeUtc < DateTime.UtcNow - KeptTime))
            old.Delete(recursive: true);
        try
        {
            return [.. SoundBuilder.Build(content, folder).Select(sound =>
            {
                bool isTune = sound.File.EndsWith(".qoa", StringComparison.Ordinal);
                return Piece.Of(isTune ? "music" : "sounds", isTune ? AssetKind.Music : AssetKind.Sound, [sound.Name], File.ReadAllBytes(sound.File));
            })];
        }
        catch (RecipeException error)
        {
            throw new ContentException(error.File, error.Line, error.Problem);
        }
    }
}
