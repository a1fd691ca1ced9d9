using Engine;
using Levels.Text;

namespace ContentBuilder;

/// <summary>Collects all errors in the content with their locations, so that one run reports everything.</summary>
/// <param name="missingIsWarning">Whether missing names are only warnings, so that unfinished features can be tried.</param>
sealed class Problems(bool missingIsWarning)
{
    readonly SortedSet<(string File, int Line, string Message, bool IsWarning)> found = [];
    bool isIncomplete;

    /// <summary>Whether any problem stops the build.</summary>
    public bool HasErrors => found.Any(problem => !problem.IsWarning);

    public void Add(string file, int line, string message, bool isWarning = false)
    {
        lock (found) found.Add((file, line, message, isWarning));
    }

    /// <summary>Reports a name that isn't in the content, unless it may be in a file that can't be read.</summary>
    public void ReportMissing(string kind, string name, string file, int line, string hint = "")
    {
        if (!isIncomplete) Add(file, line, $"there is no {kind} '{name}'{hint}", missingIsWarning);
    }

    /// <summary>Runs a step and records its errors, so that the next step can run. Returns whether there were none.</summary>
    public bool Try(Action step)
    {
        try
        {
            step();
            return true;
        }
        catch (ContentException error)
        {
            Add(error);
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
        return false;
    }

    void Add(ContentException error)
    {
        isIncomplete = true;
        Add(error.File, error.Line, error.What);
    }

    /// <summary>Writes all problems in the format of compiler messages, so that editors can jump to them.</summary>
    public void Print(TextWriter to)
    {
        foreach ((string file, int line, string message, bool isWarning) in found)
            to.WriteLine(PrintableText.Of($"{Path.GetFullPath(file)}({line}): {(isWarning ? "warning" : "error")} CONTENT: {message}"));
    }
}
