using Engine;
using Levels.Text;

namespace ContentBuilder;

/// <summary>All that is wrong with the content, each with its place, so that one run shows everything.</summary>
/// <param name="missingIsWarning">Whether names that nobody authored are only told, so that half-made things can be tried.</param>
sealed class Problems(bool missingIsWarning)
{
    readonly SortedSet<(string File, int Line, string Message, bool IsWarning)> found = [];
    readonly HashSet<string> later = [], asked = [], uncertain = [];
    string laterFile = "";

    /// <summary>Whether anything stops the build.</summary>
    public bool AreSerious => found.Any(problem => !problem.IsWarning);

    public void Add(string file, int line, string message, bool isWarning = false)
    {
        lock (found) found.Add((file, line, message, isWarning));
    }

    void Add(ContentException error) => Add(error.File, error.Line, error.What);

    /// <summary>Something that holds names of these kinds can't be read: those that are missing may stand in it.</summary>
    public void Doubt(params ReadOnlySpan<string> kinds)
    {
        lock (uncertain) uncertain.UnionWith([.. kinds, "asset"]);
    }

    /// <summary>Notes a name that nobody authored, unless the list of things to come has it.</summary>
    public void Miss(string kind, string name, string file, int line, string hint = "")
    {
        asked.Add($"{kind} {name}");
        if (!later.Contains($"{kind} {name}") && !uncertain.Contains(kind)) Add(file, line, $"there is no {kind} '{name}'{hint}", missingIsWarning);
    }

    /// <summary>Reads the list of names that are asked for already and authored later: "template Page_Example" on a line.</summary>
    public void ReadLater(string file)
    {
        laterFile = file;
        if (!File.Exists(file)) return;
        foreach (LineReader line in LineReader.Lines(File.ReadAllText(file), file)) later.Add($"{line.Word("the kind")} {line.Word("the name")}");
    }

    /// <summary>Finds what stands on that list for no reason any more.</summary>
    public void CheckLater()
    {
        foreach (string name in later.Except(asked)) Add(laterFile, 1, $"nobody misses '{name}' any more: take it off this list", isWarning: true);
    }

    /// <summary>Runs a step; what it finds wrong is noted and the next step may go on.</summary>
    /// <param name="kinds">The names that it reads: one mistake there shall not be told again by everybody who uses them.</param>
    public void Try(Action step, params ReadOnlySpan<string> kinds)
    {
        try
        {
            step();
        }
        catch (ContentException error)
        {
            Add(error);
            if (kinds.Length > 0) Doubt(kinds);
        }
        // Steps that work on many files at once have their mistakes in a bundle.
        catch (AggregateException errors)
        {
            errors.Flatten().Handle(error =>
            {
                if (error is ContentException known) Add(known);
                return error is ContentException;
            });
        }
    }

    /// <summary>Writes them as compilers do, so that every editor finds the place.</summary>
    public void Print(TextWriter to)
    {
        foreach ((string file, int line, string message, bool isWarning) in found)
            to.WriteLine(PlainLine.Of($"{Path.GetFullPath(file)}({line}): {(isWarning ? "warning" : "error")} CONTENT: {message}"));
    }
}
