using System.Text.Json;
using System.Text.Json.Nodes;

namespace Levels.Text;

/// <summary>Turns a level drawn as text into the data that the rules load. content/levels/README.md shows the format.</summary>
public static class LevelText
{
    /// <summary>The newest format of level data.</summary>
    const int Version = 4;

    static readonly JsonSerializerOptions Compact = new() { WriteIndented = false };

    /// <param name="file">The name of the file, for complaints and for the level's own name.</param>
    public static string ToJson(string file, string text) => Read(file, text).Json;

    /// <summary>The data of a level together with what the game knows about it before it is played.</summary>
    public static LevelCard Read(string file, string text)
    {
        LevelSource source = new(file, text);
        JsonObject json = new() { ["name"] = Path.GetFileNameWithoutExtension(file), ["eVersion"] = Version };

        BoardPicture board = new(source);
        LevelSettings settings = new(source, board, json);
        settings.Read();
        board.AddSpawners(settings.Drops);
        board.Write(json);
        return settings.Card with { Json = json.ToJsonString(Compact) };
    }
}
