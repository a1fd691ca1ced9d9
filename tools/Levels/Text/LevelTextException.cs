namespace Levels.Text;

/// <summary>A mistake in a level text, written so that editors and builds can jump to it.</summary>
public sealed class LevelTextException(string file, int line, int column, string what)
    : Exception($"{file}({line},{column}): error: {what}")
{
    public string File => file;
    public int Line => line;
    public string What => what;
}
