/*
 * Prints the faults that LevelCheck finds in the given levels, then their total; a single one
 * makes the exit code 1.
 */
using Levels.Play;
using Levels.Soak;
using Levels.Text;

namespace Levels.Check;

/// <summary>Reports the faults that prevent levels from shipping.</summary>
static class CheckCommand
{
    public static int Run(string[] paths)
    {
        ShippedTuning.Apply();
        int count = 0;
        foreach (string file in paths.SelectMany(SoakCommand.FindLevels))
        {
            foreach (LevelTextException fault in LevelCheck.FindFaults(file, File.ReadAllText(file)))
            {
                Console.WriteLine(PrintableText.Of(fault.Message));
                // Warnings count as well, because FindFaults returns them together with the
                // errors.
                count++;
            }
        }

        Console.WriteLine(count == 0 ? "no problems found" : $"problems found: {count}");
        return count == 0 ? 0 : 1;
    }
}
