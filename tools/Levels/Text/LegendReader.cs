namespace Levels.Text;

/// <summary>An element that a symbol stands for, with its level and options.</summary>
sealed record Element(ElementWord Word, int Level, List<int> Options);

/// <summary>The content that a symbol puts into a cell: a piece, elements, or both.</summary>
sealed class CellContent
{
    /// <summary>The piece on the initial board: its kind, and its effect or level. Two zeros stand for a random piece.</summary>
    public (int Kind, int Detail) Piece;
    public readonly List<Element> Elements = [];
}

/// <summary>Parses the definitions of symbols in the legend.</summary>
static class LegendReader
{
    /// <summary>Parses comma-separated parts such as "B", "C gift", "walnut 2", "ice 2" or "colour stone 3 A".</summary>
    public static CellContent Read(WordReader reader)
    {
        CellContent content = new();
        reader.Each(() =>
        {
            if (reader.TryName(Words.Elements, out ElementWord word)) content.Elements.Add(ReadElement(reader, word));
            else if (TryPiece(reader, out (int, int) piece)) content.Piece = piece;
            else throw reader.Error($"unknown element '{reader.Here.Text}'; use {string.Join(", ", Words.Elements.Keys)}");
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
                    // If no drops are listed, the spawner drops whatever the level needs.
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
