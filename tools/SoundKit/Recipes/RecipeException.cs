namespace SoundKit;

/// <summary>A recipe that cannot be played. The message begins with its file and line.</summary>
public sealed class RecipeException(string file, int line, string message) : Exception($"{file}:{line}: {message}");
