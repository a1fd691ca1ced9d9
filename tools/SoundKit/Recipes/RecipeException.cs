namespace SoundKit;

/// <summary>An error in a recipe. The message starts with its file and line.</summary>
public sealed class RecipeException(string file, int line, string problem) : Exception($"{file}:{line}: {problem}")
{
    public string File => file;
    public int Line => line;
    public string Problem => problem;
}
