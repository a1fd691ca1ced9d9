using System.Reflection;
using System.Runtime.Loader;
using Engine;

namespace ContentBuilder;

/// <summary>Loads the game's classes so that templates can use them.</summary>
static class GameClasses
{
    /// <summary>The game's own assembly, or null if none was given.</summary>
    public static Assembly? Game { get; set; }

    /// <summary>Loads the game from a file that lists its assembly first, followed by its dependencies.</summary>
    public static void Load(string list)
    {
        string[] files = File.ReadAllLines(list);
        AssemblyLoadContext.Default.Resolving += (context, name) =>
            files.FirstOrDefault(file => Path.GetFileNameWithoutExtension(file) == name.Name) is { } file ? context.LoadFromAssemblyPath(file) : null;
        Game = AssemblyLoadContext.Default.LoadFromAssemblyPath(files[0]);
        Elements.Use(Game);
    }
}
