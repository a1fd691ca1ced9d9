using System.Diagnostics;
using ContentBuilder;
using ContentBuilder.Art;
using Levels.Text;

// Builds the content of the game.
const string Help = """
    ContentBuilder CONTENT OUTPUT [options]

    --game FILE        list of the game's own library and those it needs, for templates that name its classes
    --sources FOLDER   checks the names in its C# files too
    --key FILE         signs the tables; made when there is none
    --icon FILE        draws the program's icon from this picture
    --missing warning  names that nobody authored don't stop the build
    """;
if (args.Length < 2 || args.Length % 2 != 0)
{
    Console.Error.WriteLine(Help);
    return 2;
}
long start = Stopwatch.GetTimestamp();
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
    // The whole story stands above. Written as compilers do, its reason is among the errors of the build.
    Console.Error.WriteLine(error);
    Console.Error.WriteLine(PlainLine.Of($"ContentBuilder: error CONTENT: {error.GetBaseException().Message}"));
    return 1;
}
if (build.Renewed.Count > 0) Console.WriteLine($"Content: {string.Join(", ", build.Renewed.Order())} in {Stopwatch.GetElapsedTime(start).TotalSeconds:0.0} s");
return 0;

string? Option(string name)
{
    int at = Array.IndexOf(args, name);
    return at < 0 ? null : args[at + 1];
}
