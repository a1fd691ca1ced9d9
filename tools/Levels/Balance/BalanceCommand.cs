/*
 * Has LevelBalance measure the levels of all given paths together, then prints one line for each.
 * With --write, levels without a fault get their new limit and stars in their own files, and then
 * their rows in the table. A single faulty level makes the exit code 1.
 */
using Levels.Soak;

namespace Levels.Balance;

/// <summary>Finds the move limit and the star scores that give each level its target win rate.</summary>
static class BalanceCommand
{
    const int DefaultGames = 1000;

    public static int Run(string[] arguments)
    {
        bool writes = arguments.Contains("--write");
        int games = DefaultGames;
        List<string> files = [];
        foreach (string argument in arguments)
        {
            // A number sets the most games for each series, and the last one given wins, so a path
            // that is just a number can't be passed.
            if (int.TryParse(argument, out int number)) games = number;
            else if (argument != "--write") files.AddRange(SoakCommand.FindLevels(argument));
        }

        MatchLog.Receiver = _ => { };
        List<LevelBalance> levels = LevelBalance.Measure(files, games);
        foreach (LevelBalance level in levels)
        {
            Console.WriteLine(Describe(level));
            if (writes && level.Fault == "") LevelFile.Write(level);
        }

        if (writes) BalanceTable.Write(levels.FindAll(level => level.Fault == ""));

        return levels.TrueForAll(level => level.Fault == "") ? 0 : 1;
    }

    static string Describe(LevelBalance level)
    {
        string name = Path.GetFileNameWithoutExtension(level.File);
        // A fault can end the measurement before the rates, score and stars are set, so only the
        // fault is shown.
        if (level.Fault != "") return $"{name}: {level.Fault}";
        return $"{name,-9} now {level.MovesInFile} moves, won {level.WinRateInFile:P0}; target {level.WinsWanted} %: "
            + $"{level.Moves} moves, won {level.WinRate:P0}, {level.HintedWinRate:P0} with hints, "
            + $"{level.MovesLeft} left, {level.NarrowTurns:P0} of the turns with {GameParameters.FewMatches} matches or fewer, "
            + $"score {level.Score}, stars {string.Join(' ', level.Stars)}";
    }
}
