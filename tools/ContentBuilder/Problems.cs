using Engine;

namespace ContentBuilder;

/// <summary>All that is wrong with the content, each with its place, so that one run shows everything.</summary>
sealed class Problems
{
    readonly SortedSet<(string File, int Line, string Message)> found = [];

    public int Count => found.Count;

    public void Add(string file, int line, string message)
    {
        lock (found) found.Add((file, line, message));
    }

    /// <summary>Runs a step; what it finds wrong is noted and the next step may go on.</summary>
    public void Try(Action step)
    {
        try
        {
            step();
        }
        catch (ContentException error)
        {
            Add(error.File, error.Line, error.Message[(error.Message.IndexOf("): ", StringComparison.Ordinal) + 3)..]);
        }
    }

    /// <summary>Writes them as compilers do, so that every editor finds the place.</summary>
    public void Print(TextWriter to)
    {
        foreach ((string file, int line, string message) in found) to.WriteLine($"{Path.GetFullPath(file)}({line}): error CONTENT: {message}");
    }
}
