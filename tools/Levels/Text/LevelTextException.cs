namespace Levels.Text;

/// <summary>An error in a level file, formatted so that editors and build logs can jump to it.</summary>
public sealed class LevelTextException(string file, int line, int column, string what)
    : Exception($"{file}({line},{column}): error: {what}")
{
    public string File => file;
    public int Line => line;
    public string What => what;
}
