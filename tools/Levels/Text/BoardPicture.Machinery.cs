using System.Text.Json.Nodes;

namespace Levels.Text;

// The moving parts of the board: flow directions, spawners, portals, conveyors and the sections of a large board, and the places for helpers.
sealed partial class BoardPicture
{
    const char FirstHiddenPortal = 'x';

    readonly JsonArray portals = [];
    readonly JsonArray focus = [];
    readonly JsonObject nextPieces = [];
    Grid? nextGrid;

    /// <summary>The cells reserved for helpers that the player takes along, in the format of the level table.</summary>
    public string HelperCells { get; private set; } = "";

    /// <summary>Adds spawners where the flow enters the board, unless the level places its own.</summary>
    public void AddSpawners(DropElementTypeEnum drops)
    {
        bool hasOwn = Count(Ele_PiecesCreate) > 0;
        foreach ((int c, int r) in Cells)
        {
            if (hasOwn) FillSpawners(elements[c, r], (int)drops);
            else if (drops != DropElementType_None && IsEntrance(c, r)) elements[c, r].Add((Ele_PiecesCreate, (int)drops, []));
        }

        if (nextGrid != null) AddNextPieces(nextGrid);
    }

    void AddFlow(Grid grid)
    {
        foreach ((int c, int r, Token token) in Symbols(grid))
        {
            elements[c, r].Add((Ele_RoadLine, 0, [(int)Arrow(token)]));
        }
    }

    /// <summary>Adds conveyor belts. They follow the arrows, even across gaps. The last cell of a belt leads back to its start.</summary>
    void AddConveyors(Grid grid)
    {
        Dictionary<(int, int), (Token Symbol, (int, int)? Target)> belt = [];
        foreach ((int c, int r, Token token) in Symbols(grid)) belt[(c, r)] = (token, NextOnBelt(grid, c, r, Arrow(token)));

        HashSet<(int, int)> fed = [.. belt.Values.Where(cell => cell.Target != null).Select(cell => cell.Target!.Value)];
        foreach (((int c, int r), (Token symbol, (int, int)? next)) in belt)
        {
            (int column, int row) = next ?? Beginning((c, r));
            elements[c, r].Add((Ele_TransBoard, (int)Arrow(symbol), [column, row]));
        }

        (int, int) Beginning((int, int) end)
        {
            (int, int) cell = end;
            while (fed.Contains(cell)) cell = belt.First(other => other.Value.Target == cell).Key;
            return cell;
        }
    }

    (int, int)? NextOnBelt(Grid grid, int c, int r, DirectionTypeEnum direction)
    {
        CoordinateInt step = direction.toStep();
        for ((int x, int y) = (c + step.column, r + step.row); IsInside(x, y); (x, y) = (x + step.column, y + step.row))
        {
            if (SymbolAt(grid, x, y).Text != ".") return (x, y);
        }

        return null;
    }

    /// <summary>Adds portals from each lower-case letter to the same letter in upper case. From x on, they are invisible.</summary>
    void AddPortals(Grid grid)
    {
        List<(int Column, int Row, Token Symbol)> symbols = [.. Symbols(grid)];
        foreach ((int c, int r, Token token) in symbols)
        {
            bool isEntrance = char.IsAsciiLetterLower(token.Text[0]);
            string partner = isEntrance ? token.Text.ToUpperInvariant() : token.Text.ToLowerInvariant();
            if (symbols.Count(other => other.Symbol.Text == partner) != 1 || symbols.Count(other => other.Symbol.Text == token.Text) != 1)
            {
                throw source.Error(token, "every portal needs a lower-case letter at its entrance and the same letter in upper case at its exit");
            }

            if (!isEntrance) continue;
            (int column, int row, _) = symbols.Find(other => other.Symbol.Text == partner);
            bool isShown = token.Text[0] < FirstHiddenPortal;
            portals.Add((JsonNode)(isShown ? new JsonArray(c, r, column, row) : new JsonArray(c, r, column, row, 0)));
        }
    }

    /// <summary>Adds the sections of a large board. Digits mark their centres and give the order in which they are played.</summary>
    void AddFocus(Grid grid)
    {
        foreach ((int c, int r, Token token) in Symbols(grid).OrderBy(symbol => symbol.Symbol.Text))
        {
            if (!char.IsAsciiDigit(token.Text[0])) throw source.Error(token, "the parts of a board are numbered 1, 2, 3 ...");
            focus.Add(c);
            focus.Add(r);
        }
    }

    /// <summary>Adds the places of helpers. One brings a rainbow, another a bomb and a line, and some only one of those two.</summary>
    void AddHelpers(Grid grid)
    {
        Dictionary<string, string> cells = [];
        foreach ((int c, int r, Token token) in Symbols(grid))
        {
            if (token.Text is not ("@" or "*" or "|")) throw source.Error(token, "helpers bring @ a rainbow, * a bomb and | a line");
            if (!cells.TryAdd(token.Text, $"({c},{r})")) throw source.Error(token, $"'{token.Text}' is placed twice");
        }

        List<string> places = [];
        if (cells.TryGetValue("@", out string? rainbow)) places.Add($"Prop_1={rainbow}");
        if (cells.TryGetValue("*", out string? bomb) != cells.TryGetValue("|", out string? line))
            throw source.Error(grid.Start, "* and | are given together: place both");
        if (bomb != null) places.AddRange([$"Prop_3={bomb}|{line}", $"Prop_12={bomb}", $"Prop_13={line}"]);
        HelperCells = string.Join('+', places);
    }

    /// <summary>Adds the first pieces that fall into each column, drawn as if they were waiting above the board.</summary>
    void AddNextPieces(Grid grid)
    {
        for (int c = 0; c < Columns; c++)
        {
            JsonArray pieces = [];
            for (int i = grid.Rows.Count - 1; i >= 0 && grid.Rows[i][c].Text != "."; i--)
            {
                Token token = grid.Rows[i][c];
                (int kind, int effect) = ContentOf(token, symbol => symbol is >= 'A' and <= 'F' ? symbol.ToString() : null).Piece;
                if (kind is (< 1 or > 6) and not (int)PiecesType_Balloon) throw source.Error(token, "only colours and balloons can be next pieces");

                // Spawners number the colours, with the balloon as the seventh.
                pieces.Add(kind == (int)PiecesType_Balloon ? 7 : kind);
                pieces.Add(effect);
            }

            if (pieces.Count == 0) continue;
            int row = Enumerable.Range(0, Rows).Reverse().FirstOrDefault(r => elements[c, r].Exists(e => e.Id == Ele_PiecesCreate), -1);
            if (row < 0) throw source.Error(grid.Rows[^1][c], "there is no spawner in this column");
            nextPieces[(row + c * Rows).ToString()] = pieces;
        }
    }

    /// <summary>Whether no cell is upstream, and nothing flows in from the side or from a portal.</summary>
    bool IsEntrance(int c, int r)
    {
        if (!IsCell(c, r) || portals.Any(portal => portal![2]!.GetValue<int>() == c && portal[3]!.GetValue<int>() == r)) return false;

        foreach (CoordinateInt side in FourCoorDirectionList)
        {
            if (IsCell(c + side.column, r + side.row) && Flow(c + side.column, r + side.row) == -side) return false;
        }

        CoordinateInt flow = Flow(c, r);
        for ((int x, int y) = (c - flow.column, r - flow.row); IsInside(x, y); (x, y) = (x - flow.column, y - flow.row))
        {
            if (IsCell(x, y)) return false;
        }

        return true;
    }

    static void FillSpawners(List<(MyElement Id, int Level, List<int> Options)> cell, int drops)
    {
        for (int i = 0; i < cell.Count; i++)
        {
            if (cell[i] is (Ele_PiecesCreate, 0, _)) cell[i] = (Ele_PiecesCreate, drops, []);
        }
    }

    CoordinateInt Flow(int c, int r)
    {
        foreach ((MyElement id, _, List<int> options) in elements[c, r])
        {
            if (id == Ele_RoadLine) return ((DirectionTypeEnum)options[0]).toStep();
        }

        return CoorDirection_Bottom;
    }

    bool IsInside(int c, int r) => c >= 0 && c < Columns && r >= 0 && r < Rows;

    bool IsCell(int c, int r) => IsInside(c, r) && !elements[c, r].Exists(element => element.Id == Ele_Hole);

    DirectionTypeEnum Arrow(Token token) => Words.Arrows.TryGetValue(token.Text[0], out DirectionTypeEnum direction)
        ? direction
        : throw source.Error(token, "expected an arrow: v ^ < >");
}
