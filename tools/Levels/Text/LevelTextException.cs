namespace Levels.Text;

/// <summary>An error in a level file, formatted so that editors and build logs can jump to it.</summary>
/// <param name="isWarning">Whether the level can be played nevertheless.</param>
public sealed class LevelTextException(string file, int line, int column, string what, bool isWarning = false)
    : Exception($"{file}({line},{column}): {(isWarning ? "warning" : "error")}: {what}")
{
    public string File => file;
    public int Line => line;
    public string What => what;
    public bool IsWarning => isWarning;
}
