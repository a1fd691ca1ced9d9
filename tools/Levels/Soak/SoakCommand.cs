using Levels.Play;
using Levels.Text;

namespace Levels.Soak;

/// <summary>Plays levels many times with different random seeds, and reports all faults.</summary>
static class SoakCommand
{
    /// <param name="paths">Level files, or folders of them.</param>
    public static int Run(int games, string[] paths)
    {
        ShippedTuning.Apply();
        int faults = 0;
        foreach (string file in paths.SelectMany(FindLevels))
        {
            string json = LevelText.ToJson(file, File.ReadAllText(file));
            int won = 0, moves = 0;
            for (int seed = 0; seed < games; seed++)
            {
                SoakRun run = new(json, seed);
                if (run.Play() is { } fault)
                {
                    faults++;
                    Console.WriteLine($"{file}, game {seed}, {fault}");
                }
                else if (run.Won)
                {
                    won++;
                }

                moves += run.Turns;
            }

            Console.WriteLine($"{file}: {games} games, {won} won, {moves} moves");
        }

        return faults == 0 ? 0 : 1;
    }

    /// <summary>Returns a level file, or all those in a folder, except hidden ones, such as the locks of editors.</summary>
    public static IEnumerable<string> FindLevels(string path)
    {
        if (!Directory.Exists(path)) return [path];
        string[] files = Directory.GetFiles(path, "*.level", new EnumerationOptions { RecurseSubdirectories = true });
        return files.Length > 0 ? files.Order() : throw new IOException($"'{path}' contains no .level files");
    }
}
