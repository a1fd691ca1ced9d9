using Engine;
using SoundKit;

namespace ContentBuilder;

/// <summary>Has the sounds and tunes rendered from their recipes.</summary>
static class SoundContent
{
    public static List<Piece> Read(string content, string cache, Problems problems)
    {
        // Debug and release builds of the renderer take each other's work for outdated: each has a folder of its own.
        string folder = Path.Combine(cache, $"sounds-{typeof(SoundBuilder).Module.ModuleVersionId:N}");
        Directory.CreateDirectory(folder);
        Directory.SetLastWriteTimeUtc(folder, DateTime.UtcNow);
        try
        {
            using FileStream mine = Wait(Path.Combine(folder, "busy"));
            return [.. SoundBuilder.Build(content, folder).Select(sound =>
            {
                bool isTune = sound.File.EndsWith(".qoa", StringComparison.Ordinal);
                return Piece.Of(isTune ? "music" : "sounds", isTune ? AssetKind.Music : AssetKind.Sound, [sound.Name], File.ReadAllBytes(sound.File));
            })];
        }
        catch (RecipeException error)
        {
            problems.Add(error.File, error.Line, error.Problem);
            return [];
        }
    }

    /// <summary>Two builds at once would render into the same files: the later one waits.</summary>
    static FileStream Wait(string file)
    {
        while (true)
        {
            try
            {
                return new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException)
            {
                Thread.Sleep(50);
            }
        }
    }
}
