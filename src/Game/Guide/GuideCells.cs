using System.Globalization;
using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Parses positions as written in the guide's table.</summary>
static class GuideCells
{
    /// <summary>Parses cells of the board: "3_4|4_4" by column and row from the lower left,
    /// or "Snow" for all cells that contain an item of that kind when the step is shown.</summary>
    public static List<CoordinateInt> Of(string text)
    {
        if (text.Length == 0) return [];
        if (!IsList(text)) return [.. Board().Where(cell => Contains(cell, text))];
        var cells = new List<CoordinateInt>();
        foreach (string item in text.Split('|', StringSplitOptions.RemoveEmptyEntries))
        {
            if (item.Split('_') is [var column, var row] && int.TryParse(column, CultureInfo.InvariantCulture, out int x)
                && int.TryParse(row, CultureInfo.InvariantCulture, out int y)) cells.Add(new CoordinateInt(x, y));
            else LogUtil.LogError($"'{item}' in the guide's '{text}' is not a cell: write it as column_row");
        }
        return cells;
    }

    /// <summary>Whether a text lists cells by column and row, instead of naming a kind of item.</summary>
    public static bool IsList(string text) => text.Length > 0 && char.IsDigit(text[0]);

    /// <summary>Returns the cells that a swap would match, including the two swapped cells.</summary>
    public static List<CoordinateInt> MatchedBy(CoordinateInt from, CoordinateInt to)
    {
        List<CoordinateInt> cells = [from, to];
        foreach (CoordinateInt end in (CoordinateInt[])[from, to])
        {
            int inLines = 0;
            foreach ((int x, int y) in ((int, int)[])[(1, 0), (0, 1)])
            {
                CoordinateInt[] line = [.. Run(end, -x, -y).Reverse(), end, .. Run(end, x, y)];
                if (line.Length < 3) continue;
                cells.AddRange(line);
                inLines += line.Length;
            }
            // A match of more than three in a line, or one with a corner, never includes a square.
            if (inLines > 3) continue;
            foreach ((int x, int y) in ((int, int)[])[(1, 1), (1, -1), (-1, 1), (-1, -1)])
            {
                CoordinateInt[] square = [end, new(end.column + x, end.row), new(end.column, end.row + y), new(end.column + x, end.row + y)];
                if (Array.TrueForAll(square, cell => Colour(cell) is not PiecesType_None && Colour(cell) == Colour(end))) cells.AddRange(square);
            }
        }
        return [.. cells.Distinct()];

        IEnumerable<CoordinateInt> Run(CoordinateInt cell, int x, int y)
        {
            PiecesType colour = Colour(cell);
            while (colour != PiecesType_None && Colour(cell = new(cell.column + x, cell.row + y)) == colour) yield return cell;
        }

        PiecesType Colour(CoordinateInt cell)
        {
            CoordinateInt before = cell.equal(from) ? to : cell.equal(to) ? from : cell;
            return GameDirector.getInstance().piecesAtColumnRow(before.column, before.row)?.PiecesType ?? PiecesType_None;
        }
    }

    /// <summary>Parses a position such as "(0,-600,0)", in page units. Missing or invalid parts are 0.</summary>
    public static Vector2 Place(string text) => Vector(text).AsVector2();

    /// <summary>Parses a position or three angles in degrees. Missing or invalid parts are 0.</summary>
    public static Vector3 Vector(string text)
    {
        string[] parts = text.Trim('(', ')').Split(',');
        return new(Part(0), Part(1), Part(2));

        float Part(int index) => float.TryParse(parts.ElementAtOrDefault(index), CultureInfo.InvariantCulture, out float value) ? value : 0;
    }

    static IEnumerable<CoordinateInt> Board()
    {
        for (int row = 0; row < MatchDataPool.TotalNumRows; row++)
            for (int column = 0; column < MatchDataPool.TotalNumColumns; column++) yield return new CoordinateInt(column, row);
    }

    static bool Contains(CoordinateInt cell, string kind)
    {
        GameDirector director = GameDirector.getInstance();
        // A curtain belongs to its first cell but also covers others.
        if (kind == "Curtain") return director.isUnderCurtain(cell.column, cell.row);
        return director.itemsAtColumnRow(cell.column, cell.row)?.getWholeItems().Exists(item => $"{item.ItemType}" == $"ItemType_{kind}") == true
            || director.piecesAtColumnRow(cell.column, cell.row) is { } piece
            && ($"{piece.PiecesType}" == $"PiecesType_{kind}" || $"{piece.EffectType}" == $"PiecesEffect_{kind}");
    }
}
