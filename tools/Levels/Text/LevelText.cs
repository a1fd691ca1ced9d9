using System.Text.Json;
using System.Text.Json.Nodes;

namespace Levels.Text;

/// <summary>Converts a level drawn as text into the data that the rules load. See content/levels/README.md for the format.</summary>
public static class LevelText
{
    /// <summary>The latest version of the level data format.</summary>
    const int Version = 4;

    static readonly JsonSerializerOptions Compact = new() { WriteIndented = false };

    /// <param name="file">The file name, used in error messages and as the level's name.</param>
    public static string ToJson(string file, string text) => Read(file, text).Json;

    /// <summary>Converts a level, and also returns what the game needs to know before it is played.</summary>
    public static LevelInfo Read(string file, string text)
    {
        LevelSource source = new(file, text);
        JsonObject json = new() { ["name"] = Path.GetFileNameWithoutExtension(file), ["eVersion"] = Version };

        BoardPicture board = new(source);
        LevelSettings settings = new(source, board, json);
        settings.Read();
        board.AddSpawners(settings.Drops);
        board.Write(json);
        return settings.Info with { Json = json.ToJsonString(Compact), Locate = new RuleMessages(source, board, settings.Places).Locate };
    }
}
