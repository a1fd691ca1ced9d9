using Levels.Balance;
using Levels.Check;
using Levels.Play;
using Levels.Soak;
using Levels.Text;

try
{
    return args switch
    {
        ["play", string file] => PlayCommand.Run(file, seed: 0),
        ["play", string file, string seed] => PlayCommand.Run(file, ulong.Parse(seed)),
        ["convert", string file] => Print(LevelText.ToJson(file, File.ReadAllText(file))),
        ["soak", string games, .. string[] paths] => SoakCommand.Run(int.Parse(games), paths),
        ["check", _, ..] => CheckCommand.Run(args[1..]),
        ["balance", _, ..] => BalanceCommand.Run(args[1..]),
        _ => Print("""
            Levels play FILE [SEED]       plays a level with the hinted moves and prints the board after each turn
            Levels convert FILE           prints the data that the game loads for a level
            Levels soak GAMES PATH...     plays levels many times with moves and props, and checks the board before each move
            Levels check PATH...          lists the problems of levels that must be fixed before a release
            Levels balance PATH... [GAMES] [--write]
                                          plays levels many times, and calculates suitable move limits and star scores
            """),
    };
}
catch (Exception error) when (error is LevelTextException or InvalidDataException or IOException)
{
    Console.Error.WriteLine(PrintableText.Of(error.Message));
    return 1;
}

static int Print(string text)
{
    Console.WriteLine(text);
    return 0;
}
