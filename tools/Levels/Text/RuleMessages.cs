using System.Text.RegularExpressions;

namespace Levels.Text;

/// <summary>
/// Converts messages of the rules into errors at a line of the level file. The rules name properties of the level data, cells counted from
/// the bottom left, and elements as in the code, for example "Level_3: Ele_Ice at (0, 4) is outside the cells of the board".
/// </summary>
/// <param name="places">The setting that has written each property of the level data. All others come from pictures.</param>
sealed partial class RuleMessages(LevelSource source, BoardPicture board, Dictionary<string, Token> places)
{
    public LevelTextException Locate(string message, bool isWarning)
    {
        string name = $"{Path.GetFileNameWithoutExtension(source.File)}: ";
        if (message.StartsWith(name, StringComparison.Ordinal)) message = message[name.Length..];

        Token place = new("", 1, 1);
        if (Key().Match(message) is { Success: true } key)
        {
            place = places.GetValueOrDefault(key.Groups[1].Value, board.Start);
            message = message[key.Length..];
        }
        else if (Cell().Match(message) is { Success: true } cell)
        {
            place = board.SymbolAt(int.Parse(cell.Groups[1].Value), int.Parse(cell.Groups[2].Value), WordFor(Name().Match(message).Value));
            message = message.Remove(cell.Index, cell.Length);
        }
        else if (message.Contains("Mission_"))
        {
            place = places["mission"];
        }

        message = Name().Replace(message, match => $"'{WordFor(match.Value)}'");
        return new LevelTextException(source.File, place.Line, place.Column, message, isWarning);
    }

    static string WordFor(string name) =>
        Words.Elements.FirstOrDefault(word => word.Value.Id.ToString() == name).Key
        ?? Words.Goals.FirstOrDefault(word => word.Value.Mission.ToString() == name).Key
        ?? (name == nameof(Ele_TransBoard) ? "conveyor" : name);

    [GeneratedRegex(@"^""(\w+)""(\[\w+\])*: ")]
    private static partial Regex Key();

    [GeneratedRegex(@" (?:at|through) \((\d+), (\d+)\)")]
    private static partial Regex Cell();

    [GeneratedRegex(@"\b(Ele|Mission)_\w+")]
    private static partial Regex Name();
}
