using Engine;
using Levels.Text;

namespace ContentBuilder;

/// <summary>Collects all errors in the content with their locations, so that one run reports everything.</summary>
/// <param name="missingIsWarning">Whether missing names are only warnings, so that unfinished features can be tried.</param>
sealed class Problems(bool missingIsWarning)
{
    readonly SortedSet<(string File, int Line, string Message, bool IsWarning)> found = [];
    readonly HashSet<string> uncertain = [];

    /// <summary>Whether any problem stops the build.</summary>
    public bool HasErrors => found.Any(problem => !problem.IsWarning);

    public void Add(string file, int line, string message, bool isWarning = false)
    {
        lock (found) found.Add((file, line, message, isWarning));
    }

    void Add(ContentException error) => Add(error.File, error.Line, error.What);

    /// <summary>Suppresses missing names of these kinds, because a file that may define them can't be read.</summary>
    public void SuppressMissing(params ReadOnlySpan<string> kinds)
    {
        lock (uncertain) uncertain.UnionWith([.. kinds, "asset"]);
    }

    /// <summary>Reports a name that isn't in the content.</summary>
    public void ReportMissing(string kind, string name, string file, int line, string hint = "")
    {
        if (!uncertain.Contains(kind)) Add(file, line, $"there is no {kind} '{name}'{hint}", missingIsWarning);
    }

    /// <summary>Runs a step and records its errors, so that the next step can run.</summary>
    /// <param name="kinds">The kinds of names that the step reads. After an error, missing names of these kinds aren't reported.</param>
    public void Try(Action step, params ReadOnlySpan<string> kinds)
    {
        try
        {
            step();
        }
        catch (ContentException error)
        {
            Add(error);
            if (kinds.Length > 0) SuppressMissing(kinds);
        }
        // Parallel steps wrap their errors.
        catch (AggregateException errors)
        {
            errors.Flatten().Handle(error =>
            {
                if (error is ContentException known) Add(known);
                return error is ContentException;
            });
        }
    }

    /// <summary>Writes all problems in the format of compiler messages, so that editors can jump to them.</summary>
    public void Print(TextWriter to)
    {
        foreach ((string file, int line, string message, bool isWarning) in found)
            to.WriteLine(PrintableText.Of($"{Path.GetFullPath(file)}({line}): {(isWarning ? "warning" : "error")} CONTENT: {message}"));
    }
}
