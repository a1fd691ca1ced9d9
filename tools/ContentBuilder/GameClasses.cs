using System.Reflection;
using System.Runtime.Loader;
using Engine;

namespace ContentBuilder;

/// <summary>Makes the classes of the game known, so that templates may name them.</summary>
static class GameClasses
{
    /// <summary>The game's own library, if one was given.</summary>
    public static Assembly? Game { get; set; }

    /// <summary>Takes a file that lists the game's own library and, below it, those that it needs.</summary>
    public static void Load(string list)
    {
        string[] files = File.ReadAllLines(list);
        AssemblyLoadContext.Default.Resolving += (context, name) =>
            files.FirstOrDefault(file => Path.GetFileNameWithoutExtension(file) == name.Name) is { } file ? context.LoadFromAssemblyPath(file) : null;
        Game = AssemblyLoadContext.Default.LoadFromAssemblyPath(files[0]);
        Elements.Use(Game);
    }
}
