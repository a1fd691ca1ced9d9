/*
 * Turns the command line into one content build and reports the outcome as an exit code: 0 for
 * success, 1 for a failed build or an exception, 2 for wrong usage. The icon is drawn only after
 * the build succeeds.
 */
using System.Diagnostics;
using ContentBuilder;
using ContentBuilder.Art;
using Levels.Text;

// Builds the content of the game.
const string Help = """
    ContentBuilder CONTENT OUTPUT [options]

    --game FILE        list of the game's library and its dependencies, whose classes templates can use
    --sources FOLDER   also checks the asset names in its C# files
    --key FILE         key that signs the tables; created if missing
    --icon FILE        picture for the program's icon
    --missing warning  reports missing assets as warnings instead of errors
    """;
// Two folders and then pairs of name and value always make an even count, so "CONTENT OUTPUT
// --key" with its three arguments gets the help.
if (args.Length < 2 || args.Length % 2 != 0)
{
    Console.Error.WriteLine(Help);
    return 2;
}
long start = Stopwatch.GetTimestamp();
// Must come before the build: TableContent makes no tables while GameClasses.Game is null.
if (Option("--game") is { } game) GameClasses.Load(game);
var build = new ContentBuild(args[0], args[1], Option("--sources"),
    Option("--missing") == "warning", Option("--key") ?? Path.Combine(args[1], "PrivateKey.txt"));
try
{
    if (!build.Run(Console.Error)) return 1;
    if (Option("--icon") is { } picture) ProgramIcon.Draw(picture, Path.Combine(args[1], "Hedgerow.ico"));
}
catch (Exception error)
{
    // The full exception comes first. In compiler format, its message also appears among the build errors.
    Console.Error.WriteLine(error);
    Console.Error.WriteLine(PrintableText.Of($"ContentBuilder: error CONTENT: {error.GetBaseException().Message}"));
    return 1;
}
if (build.Rebuilt.Count > 0) Console.WriteLine($"Content: {string.Join(", ", build.Rebuilt.Order())} in {Stopwatch.GetElapsedTime(start).TotalSeconds:0.0} s");
return 0;

string? Option(string name)
{
    // The first match wins if an option is repeated.
    int at = Array.IndexOf(args, name);
    return at < 0 ? null : args[at + 1];
}
