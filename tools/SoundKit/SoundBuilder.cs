using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

namespace SoundKit;

/// <summary>A sound or tune of the game, and its rendered file.</summary>
public readonly record struct BuiltSound(string Name, string File);

/// <summary>Renders all recipes in a folder (*.sounds and *.music) into audio files.</summary>
public static class SoundBuilder
{
    /// <summary>The file that records the fingerprint of each recipe.</summary>
    const string ListName = "sounds.built";

    /// <summary>Renders all recipes that changed, deletes files without a recipe, and returns all sounds.</summary>
    /// <exception cref="RecipeException">There is an error in a recipe.</exception>
    public static IReadOnlyList<BuiltSound> Build(string sourceFolder, string outputFolder)
    {
        List<IRecipe> recipes = Read(sourceFolder);
        Directory.CreateDirectory(outputFolder);
        string list = Path.Combine(outputFolder, ListName);
        Dictionary<string, string> before = File.Exists(list)
            ? File.ReadLines(list).Select(line => line.Split('\t')).Where(pair => pair.Length == 2).ToDictionary(pair => pair[0], pair => pair[1])
            : [];

        Dictionary<string, string> now = recipes.ToDictionary(recipe => recipe.File, Fingerprint);
        foreach (string file in before.Keys.Except(now.Keys)) File.Delete(Path.Combine(outputFolder, file));

        // Tunes take longest, so start with them.
        var changed = recipes.Where(recipe => !before.TryGetValue(recipe.File, out string? print) || print != now[recipe.File]
            || !File.Exists(Path.Combine(outputFolder, recipe.File))).OrderBy(recipe => recipe is not Tune).ToList();
        Parallel.ForEach(Partitioner.Create(changed, EnumerablePartitionerOptions.NoBuffering), recipe =>
        {
            string file = Path.Combine(outputFolder, recipe.File);
            File.WriteAllBytes(file + ".new", recipe.Render());
            File.Move(file + ".new", file, overwrite: true);
        });
        if (changed.Count > 0 || before.Count != now.Count) File.WriteAllLines(list, now.Select(pair => $"{pair.Key}\t{pair.Value}"));
        return [.. recipes.Select(recipe => new BuiltSound(recipe.Name, Path.Combine(outputFolder, recipe.File)))];
    }

    /// <summary>Reads all sounds and tunes in a folder, sorted by name.</summary>
    internal static List<IRecipe> Read(string folder)
    {
        List<Line> lines = [.. Find(folder, "*.sounds").SelectMany(Line.ReadAll)];
        Dictionary<string, Instrument> instruments = SoundReader.ReadInstruments(lines);
        List<IRecipe> recipes = [.. SoundReader.ReadSounds(lines, instruments)];
        foreach (string file in Find(folder, "*.music"))
        {
            List<Line> tune = Line.ReadAll(file);
            recipes.Add(tune.Count > 0 ? TuneReader.Read(tune, instruments) : throw new RecipeException(file, 1, "The tune is empty."));
        }
        return [.. recipes.OrderBy(recipe => recipe.Name, StringComparer.Ordinal)];
    }

    /// <summary>Finds files in a folder and below, except hidden ones, such as the locks of editors.</summary>
    static IEnumerable<string> Find(string folder, string pattern) =>
        Directory.EnumerateFiles(folder, pattern, new EnumerationOptions { RecurseSubdirectories = true }).Order(StringComparer.Ordinal);

    /// <summary>Returns a hash that changes with the recipe and with the code that renders it.</summary>
    static string Fingerprint(IRecipe recipe) =>
        Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes($"{typeof(SoundBuilder).Module.ModuleVersionId}\n{recipe.Source}")))[..32];
}
