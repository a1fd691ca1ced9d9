/*
 * Composes the pictures of a level file into one board and writes it as the arrays of the level
 * data. The constructor takes the size from the picture 'board', parses the legend, then adds the
 * pictures in file order to shared arrays of cells. A symbol becomes content through the picture's
 * own symbols or the legend; elements of one cell are listed at once, while larger ones are first
 * measured as blocks. A table of occupied layers, shared by the pictures, rejects elements that
 * collide. Write then copies the result into a JSON object.
 */
using System.Text.Json.Nodes;

namespace Levels.Text;

/// <summary>The board composed of all pictures in a level file. Rows are counted from the bottom, as in the game.</summary>
sealed partial class BoardPicture
{
    /// <summary>The pictures that show something else than an element.</summary>
    public static readonly string[] OwnNames = [LevelSource.BoardName, "flow", "conveyor", "portal", "focus", "next", "helpers"];

    readonly LevelSource source;
    readonly Grid board;
    readonly Dictionary<char, CellContent> legend = [];

    readonly (int Kind, int Detail)[,] pieces;
    /// <summary>
    /// One list per cell, which the constructor creates. An element that covers several cells is
    /// listed once, in its top left cell, so Count counts it once.
    /// </summary>
    readonly List<(MyElement Id, int Level, List<int> Options)>[,] elements;
    /// <summary>
    /// Tells who holds a layer of a cell, across the pictures; the word is kept to name the
    /// occupant in the error message.
    /// </summary>
    readonly Dictionary<(int Column, int Row, OrderTypeEnum Layer), ElementWord> layers = [];
    readonly JsonArray curtains = [];

    public readonly int Columns;
    public readonly int Rows;

    public BoardPicture(LevelSource source)
    {
        this.source = source;
        board = source.Grids.Find(grid => grid.Name == LevelSource.BoardName)
            ?? throw new LevelTextException(source.File, 1, 1, "the picture 'board' is missing: draw it below a line 'board:'");
        if (board.Rows.Count == 0) throw source.Error(board.Start, "the picture 'board' has no rows");
        (Columns, Rows) = (board.Rows[0].Count, board.Rows.Count);
        pieces = new (int, int)[Columns, Rows];
        elements = new List<(MyElement, int, List<int>)>[Columns, Rows];
        foreach ((int c, int r) in Cells) elements[c, r] = [];

        foreach ((char symbol, List<Token> words) in source.Legend)
        {
            // In the picture 'board', ContentOf tries the fixed symbols before the legend, so a
            // definition for one of them would have no effect there.
            if (OwnSymbol(symbol) != null) throw source.Error(words[0], $"'{symbol}' already has a fixed meaning; use another character");
            legend[symbol] = LegendReader.Read(new WordReader(source, words, words[0]));
        }

        // Needs the finished legend and arrays. The order of the pictures matters for pieces: a
        // later picture replaces the piece that an earlier one put into the same cell.
        foreach (Grid grid in source.Grids) Add(grid);
    }

    IEnumerable<(int Column, int Row)> Cells =>
        from c in Enumerable.Range(0, Columns) from r in Enumerable.Range(0, Rows) select (c, r);

    /// <summary>Counts the elements of a kind on the board.</summary>
    public int Count(MyElement id) => Cells.Sum(cell => elements[cell.Column, cell.Row].Count(element => element.Id == id));

    public Token Start => board.Start;

    /// <summary>Returns the symbol that places an element in a cell: in the element's own picture, otherwise in the picture "board".
    /// Returns the start of the board if there is no such cell.</summary>
    public Token SymbolAt(int column, int row, string element) => !IsInside(column, row) ? Start
        : SymbolAt(source.Grids.Find(grid => grid.Name == element && SymbolAt(grid, column, row).Text != ".") ?? board, column, row);

    /// <summary>
    /// Rows come out bottom first, as they are indexed. The curtains become a child of json, and a
    /// node can have only one parent, so with curtains on the board a second call for another
    /// object throws.
    /// </summary>
    public void Write(JsonObject json)
    {
        json["column"] = Columns;
        json["row"] = Rows;
        json["color"] = Grid((c, r) => [pieces[c, r].Kind, pieces[c, r].Detail], flat: true);
        json["element"] = Grid((c, r) => [.. elements[c, r].SelectMany(e => new[] { (int)e.Id, e.Level }.Concat(e.Options))], flat: false);
        if (curtains.Count > 0) json["curtain"] = curtains;
        if (portals.Count > 0) json["transmit"] = portals;
        if (focus.Count > 0) json["focus"] = focus;
        if (nextPieces.Count > 0) json["fixedDrop"] = nextPieces;
    }

    /// <summary>
    /// With flat, the numbers of all cells follow each other in the row: 9 columns with 2 numbers
    /// each give 18 entries. Otherwise each cell keeps its own array, which may be empty.
    /// </summary>
    JsonArray Grid(Func<int, int, List<int>> cell, bool flat)
    {
        JsonArray rows = [];
        for (int r = 0; r < Rows; r++)
        {
            JsonArray row = [];
            for (int c = 0; c < Columns; c++)
            {
                JsonArray numbers = [.. cell(c, r).Select(number => (JsonNode)number)];
                // The cast picks the overload that adds the node itself. The single numbers are
                // cloned because they already belong to another array.
                if (!flat) row.Add((JsonNode)numbers);
                else foreach (JsonNode? number in numbers) row.Add(number!.DeepClone());
            }

            rows.Add((JsonNode)row);
        }

        return rows;
    }

    void Add(Grid grid)
    {
        CheckSize(grid);
        switch (grid.Name)
        {
            case LevelSource.BoardName:
                AddContents(grid, OwnSymbol);
                break;
            case "fence":
                AddContents(grid, symbol => Words.FenceSymbols.GetValueOrDefault(symbol));
                break;
            case "flow":
                AddFlow(grid);
                break;
            case "conveyor":
                AddConveyors(grid);
                break;
            case "portal":
                AddPortals(grid);
                break;
            case "focus":
                AddFocus(grid);
                break;
            case "next":
                nextGrid = grid;
                break;
            case "helpers":
                AddHelpers(grid);
                break;
            default:
                // Here, digits are levels.
                AddContents(grid, symbol => char.IsAsciiDigit(symbol) ? $"{grid.Name} {symbol}" : null);
                break;
        }
    }

    static string? OwnSymbol(char symbol) => Words.BoardSymbols.GetValueOrDefault(symbol) ?? (symbol is >= 'A' and <= 'F' ? symbol.ToString() : null);

    void CheckSize(Grid grid)
    {
        foreach (List<Token> row in grid.Rows)
        {
            if (row.Count != Columns) throw source.Error(row[^1], $"this row has {row.Count} cells, the board is {Columns} wide");
        }

        if (grid.Rows.Count != Rows && grid.Name != "next")
        {
            throw source.Error(grid.Start, $"the picture '{grid.Name}' has {grid.Rows.Count} rows, the board has {Rows}");
        }
    }

    /// <summary>Adds a picture whose symbols stand for cell contents. Its own symbols take precedence over the legend.</summary>
    void AddContents(Grid grid, Func<char, string?> ownSymbols)
    {
        // Marks the blocks found in this picture, so that the remaining cells of a block don't
        // start a new one.
        bool[,] taken = new bool[Columns, Rows];
        foreach ((int c, int r, Token token) in Symbols(grid))
        {
            CellContent content = ContentOf(token, ownSymbols);
            if (content.Piece != default) pieces[c, r] = content.Piece;
            foreach (Element element in content.Elements)
            {
                if (element.Word.Shape == Shape.Cell)
                {
                    TakeLayers(c, r, token, element);
                    elements[c, r].Add((element.Word.Id, element.Level, element.Options));
                }
                else if (!taken[c, r])
                {
                    AddBlock(grid, c, r, token, element, taken);
                }
            }
        }
    }

    CellContent ContentOf(Token token, Func<char, string?> ownSymbols)
    {
        char symbol = token.Text[0];
        if (ownSymbols(symbol) is { } words)
        {
            // Each word gets the position of the symbol, so that an error points into the picture.
            // In a picture 'snow', the symbol 2 gives the words 'snow' and '2'.
            List<Token> tokens = [.. words.Split(' ').Select(word => token with { Text = word })];
            return LegendReader.Read(new WordReader(source, tokens, token));
        }

        if (OwnSymbol(symbol) != null) throw source.Error(token, $"'{symbol}' has no meaning in this picture");
        return legend.GetValueOrDefault(symbol) ?? throw source.Error(token, $"'{symbol}' is not defined. Add a line like \"{symbol}: snow 2\""
            + (symbol is >= 'a' and <= 'f' ? $", or write the colour as '{char.ToUpperInvariant(symbol)}'" : ""));
    }

    /// <summary>Adds an element that covers several cells with the same symbol. The given cell is its top left one.</summary>
    void AddBlock(Grid grid, int c, int r, Token token, Element element, bool[,] taken)
    {
        // Matters for bears: level 1 covers 1 × 2 or 2 × 1 cells, level 2 covers 2 × 4 or 4 × 2.
        // Upright is tried first.
        int size = element.Level;
        (int width, int height) = element.Word.Shape switch
        {
            Shape.Square => (2, 2),
            Shape.Bear when IsFree(size, 2 * size) => (size, 2 * size),
            Shape.Bear => (2 * size, size),
            _ => Largest(),
        };
        // Catches squares and lying bears that don't fit; the other sizes have already been
        // tested.
        if (!IsFree(width, height)) throw source.Error(token, $"'{token.Text}' covers {width} × {height} cells; write it in each of them");
        for (int i = 0; i < width; i++)
        {
            for (int j = 0; j < height; j++)
            {
                taken[c + i, r - j] = true;
                TakeLayers(c + i, r - j, token, element);
            }
        }

        // Curtains go into an array of their own and not into elements, so Count doesn't see them.
        // Their word must supply an option, as the first one is read.
        if (element.Word.Shape == Shape.Curtain)
        {
            curtains.Add(new JsonObject
            {
                ["x"] = c,
                ["y"] = r,
                ["w"] = width,
                ["h"] = height,
                ["t"] = element.Options[0],
                ["c"] = element.Level,
            });
            return;
        }

        // The picture decides how a bear lies, so its only option is computed here: 1 for upright,
        // 0 for lying.
        List<int> options = element.Word.Shape == Shape.Bear ? [width < height ? 1 : 0] : element.Options;
        elements[c, r].Add((element.Word.Id, element.Level, options));

        bool IsFree(int columns, int rows)
        {
            for (int i = 0; i < columns; i++)
            {
                for (int j = 0; j < rows; j++)
                {
                    if (c + i >= Columns || r - j < 0 || taken[c + i, r - j] || SymbolAt(grid, c + i, r - j).Text != token.Text) return false;
                }
            }

            return true;
        }

        (int, int) Largest()
        {
            // Widens along the top row first, then goes down while the full width fits. Three
            // equal symbols above two more give a 3 × 1 block, and the lower two start one of 2 ×
            // 1.
            int columns = 1;
            while (IsFree(columns + 1, 1)) columns++;
            int rows = 1;
            while (IsFree(columns, rows + 1)) rows++;
            return (columns, rows);
        }
    }

    /// <summary>Reserves the element's layer. A cell has room for one element below its piece, one instead of it and one above it.</summary>
    void TakeLayers(int c, int r, Token token, Element element)
    {
        Take(MatchDataPool.layerOf(element.Word.Id));

        // A large marshmallow comes with a net.
        if (element is { Word.Id: Ele_Marshmallow_Lump, Level: 2 }) Take(MatchDataPool.layerOf(Ele_Marshmallow_Net));

        void Take(OrderTypeEnum layer)
        {
            // An element without a layer never collides. One with a layer can't be put into the
            // same cell twice, even from two pictures.
            if (layer == OrderType_None || layers.TryAdd((c, r, layer), element.Word)) return;
            throw source.Error(token, $"{NameOf(element.Word)} can't be placed: {NameOf(layers[(c, r, layer)])} is already there");
        }

        static string NameOf(ElementWord word) => Words.Elements.First(entry => entry.Value == word).Key;
    }

    /// <summary>Returns the symbols of a picture, starting at the top left, without the dots, which have no meaning.</summary>
    IEnumerable<(int Column, int Row, Token Symbol)> Symbols(Grid grid)
    {
        // AddBlock relies on this order: the first cell of a block to be met must be its top left
        // one.
        for (int r = Rows - 1; r >= 0; r--)
        {
            for (int c = 0; c < Columns; c++)
            {
                Token symbol = SymbolAt(grid, c, r);
                if (symbol.Text != ".") yield return (c, r, symbol);
            }
        }
    }

    /// <summary>
    /// Pictures store the top row first, so on a board of 9 rows, row 0 is grid.Rows[8]. Nothing is
    /// checked here: the cell must be inside the board.
    /// </summary>
    Token SymbolAt(Grid grid, int column, int row) => grid.Rows[Rows - 1 - row][column];
}
