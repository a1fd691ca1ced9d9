namespace Levels.Text;

/// <summary>An element in the cells of one sign, with its level and options.</summary>
sealed record Element(ElementWord Word, int Level, List<int> Options);

/// <summary>All that one sign puts into a cell: a piece, elements, or both.</summary>
sealed class CellContent
{
    /// <summary>The piece of the starting board as its kind and its effect or level; two zeros for a random one.</summary>
    public (int Kind, int Detail) Piece;
    public readonly List<Element> Elements = [];
}

/// <summary>Understands what the legend says about a sign.</summary>
static class LegendReader
{
    /// <summary>Reads parts like "B", "C gift", "walnut 2", "ice 2" or "colour stone 3 A", with commas between them.</summary>
    public static CellContent Read(WordReader reader)
    {
        CellContent content = new();
        reader.Each(() =>
        {
            if (reader.TryName(Words.Elements, out ElementWord word)) content.Elements.Add(ReadElement(reader, word));
            else if (TryPiece(reader, out (int, int) piece)) content.Piece = piece;
            else throw reader.Error($"nothing is called '{reader.Here.Text}'; elements are {string.Join(", ", Words.Elements.Keys)}");
        });
        return content;
    }

    static bool TryPiece(WordReader reader, out (int Kind, int Detail) piece)
    {
        piece = default;
        if (reader.TryName(Words.Pieces, out PiecesType kind))
        {
            bool hasLevel = kind is not (PiecesType_CollectA or PiecesType_CollectB);
            piece = ((int)kind, hasLevel && reader.TryInt(out int level) ? level : hasLevel ? 1 : 0);
            return true;
        }

        bool isColour = reader.TryName(Words.Colours, out PiecesType colour);
        bool isSpecial = reader.TryName(Words.Effects, out PiecesEffectType effect);
        piece = ((int)colour, (int)effect);
        return isColour || isSpecial;
    }

    static Element ReadElement(WordReader reader, ElementWord word)
    {
        int level = reader.TryInt(out int number) ? number : 1;
        List<int> options = [];
        foreach (string option in word.Options.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            switch (option)
            {
                case "colour":
                    options.Add((int)reader.Name(Words.Colours, "a colour"));
                    break;
                case "side":
                    options.Add(reader.Name(Words.FenceSides, "a side"));
                    break;
                case "direction":
                    options.Add(reader.Name(Words.Directions, "a direction"));
                    break;
                case "number":
                    options.Add(reader.Int("a number"));
                    break;
                case "place":
                    options.Add(reader.TryTake("standing") ? (int)Place_Vertical : (int)Place_Horizontal);
                    break;
                case "cat":
                    options.Add(reader.TryTake("with") && reader.TryTake("cat") ? 1 : 0);
                    break;
                case "drops":
                    // Without words for it, the spawner drops whatever the level needs.
                    DropElementTypeEnum drops = DropElementType_None;
                    while (reader.TryName(Words.Drops, out DropElementTypeEnum drop)) drops |= drop;
                    level = (int)drops;
                    break;
                case "unused":
                    options.Add(0);
                    break;
            }
        }

        return new Element(word, level, options);
    }
}
