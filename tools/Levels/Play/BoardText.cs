using System.Text;
using Levels.Text;

namespace Levels.Play;

/// <summary>Prints a running game's board with the symbols of the level format.</summary>
public static class BoardText
{
    const char Blocked = '+';

    static readonly Dictionary<PiecesEffectType, char> EffectSymbols = new()
    {
        [PiecesEffect_Vertical] = '|',
        [PiecesEffect_Horizontal] = '=',
        [PiecesEffect_Bomb] = '*',
        [PiecesEffect_Fish] = '~',
        [PiecesEffect_Color] = '@',
    };

    static readonly Dictionary<PiecesType, char> OtherSymbols = new()
    {
        [PiecesType_Balloon] = 'o',
        [PiecesType_CollectA] = 'a',
        [PiecesType_CollectB] = 'b',
        [PiecesType_Liquorice] = 'l',
        [PiecesType_Walnut] = 'w',
        [PiecesType_Shell] = 's',
        [PiecesType_Coin] = 'c',
    };

    /// <summary>Draws the pieces: letters are colours, "-" is a hole, "_" an empty cell, "+" a cell blocked by an obstacle.</summary>
    public static string Pieces(MatchDataPool level) => Draw((c, r) =>
    {
        if (level._tiles[c, r] == null) return '-';
        if (level._chessBoard[c, r] is not { } pieces) return level._items[c, r].isHavePiecesOrderItem() ? Blocked : '_';
        if (EffectSymbols.TryGetValue(pieces.EffectType, out char symbol) || OtherSymbols.TryGetValue(pieces.PiecesType, out symbol)) return symbol;
        return pieces.isBaseColorTypePieces() ? (char)('A' + (pieces.PiecesType - PiecesType_A)) : '?';
    });

    /// <summary>Draws the levels of one kind of element, named as in level files.</summary>
    public static string Elements(MatchDataPool level, string name)
    {
        MyElement id = Words.Elements[name].Id;
        return Draw((c, r) => level._items[c, r].getFixedTypeItem(id) is { } item ? (char)('0' + Math.Clamp(item.ItemLevel, 0, 9)) : '.');
    }

    /// <summary>Draws the pieces, and next to them one picture for each kind of element on the board.</summary>
    public static string Everything(MatchDataPool level)
    {
        List<(string Name, string[] Lines)> pictures = [("board", Pieces(level).Split('\n'))];
        foreach ((string name, ElementWord word) in Words.Elements)
        {
            if (word.Id is Ele_PiecesCreate or Ele_Hole or Ele_Empty or Ele_RoadFinal) continue;
            string picture = Elements(level, name);
            if (picture.Any(char.IsAsciiDigit)) pictures.Add((name, picture.Split('\n')));
        }

        StringBuilder text = new();
        for (int i = -1; i < pictures[0].Lines.Length; i++)
        {
            IEnumerable<string> line = pictures.Select(picture =>
                (i < 0 ? picture.Name : picture.Lines[i]).PadRight(Math.Max(picture.Lines[0].Length, picture.Name.Length)));
            text.AppendLine(string.Join("   ", line).TrimEnd());
        }

        return text.ToString();
    }

    static string Draw(Func<int, int, char> symbol)
    {
        IEnumerable<int> columns = Enumerable.Range(0, MatchDataPool.TotalNumColumns);
        IEnumerable<int> rows = Enumerable.Range(0, MatchDataPool.TotalNumRows).Reverse();
        return string.Join('\n', rows.Select(r => string.Join(' ', columns.Select(c => symbol(c, r)))));
    }
}
