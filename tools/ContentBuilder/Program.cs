using System.Diagnostics;
using ContentBuilder;

// Builds the content of the game: ContentBuilder CONTENT OUTPUT [--cache FOLDER] [--sources FOLDER]
if (args.Length < 2)
{
    Console.Error.WriteLine("ContentBuilder CONTENT OUTPUT [--cache FOLDER] [--sources FOLDER]");
    return 2;
}
long start = Stopwatch.GetTimestamp();
var build = new ContentBuild(args[0], args[1], Option("--cache") ?? Path.Combine(args[1], "cache"), Option("--sources"));
if (!build.Run(Console.Error)) return 1;
if (build.Renewed.Count > 0) Console.WriteLine($"Content: {string.Join(", ", build.Renewed.Order())} in {Stopwatch.GetElapsedTime(start).TotalSeconds:0.0} s");
return 0;

string? Option(string name)
{
    int at = Array.IndexOf(args, name);
    return at < 0 ? null : args[at + 1];
}
