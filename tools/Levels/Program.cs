/*
 * Picks a command by the shape of the argument list and returns its exit code. Arguments that fit
 * no pattern print the usage, with code 0 if there were none and 2 otherwise. The listed kinds of
 * exception become one message on standard error and code 1, while others end the program
 * unhandled.
 */
using Levels.Balance;
using Levels.Check;
using Levels.Play;
using Levels.Soak;
using Levels.Text;

const string Usage = """
    Levels play FILE [SEED]       plays a level with the hinted moves and prints the board after each turn
    Levels convert FILE           prints the data that the game loads for a level
    Levels soak GAMES PATH...     plays levels many times with moves and props, and checks the board before each move
    Levels check PATH...          lists the problems of levels that must be fixed before a release
    Levels balance PATH... [GAMES] [--write]
                                  plays levels many times, and calculates suitable move limits and star scores
    """;

try
{
    switch (args)
    {
        case ["play", string file]:
            return PlayCommand.Run(file, seed: 0);
        // A seed that isn't an unsigned number, such as -1, fails the guard and ends at the usage.
        // An explicit 0 plays like no seed.
        case ["play", string file, string seed] when ulong.TryParse(seed, out ulong number):
            return PlayCommand.Run(file, number);
        case ["convert", string file]:
            Console.WriteLine(LevelText.ToJson(file, File.ReadAllText(file)));
            return 0;
        // The discard demands at least one path, so "soak 5" alone prints the usage.
        case ["soak", string games, _, ..] when int.TryParse(games, out int number):
            return SoakCommand.Run(number, args[2..]);
        case ["check", _, ..]:
            return CheckCommand.Run(args[1..]);
        case ["balance", _, ..]:
            return BalanceCommand.Run(args[1..]);
        default:
            Console.WriteLine(Usage);
            return args.Length == 0 ? 0 : 2;
    }
}
catch (Exception error) when (error is LevelTextException or InvalidDataException or IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine(PrintableText.Of(error.Message));
    return 1;
}
