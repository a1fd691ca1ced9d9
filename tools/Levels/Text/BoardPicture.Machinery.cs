using System.Text.Json.Nodes;

namespace Levels.Text;

// What moves on the board: the direction of fall, spawners, portals, conveyors, and the parts of a large board. And where helpers go that come along.
sealed partial class BoardPicture
{
    const char FirstHiddenPortal = 'x';

    readonly JsonArray portals = [];
    readonly JsonArray focus = [];
    readonly JsonObject nextPieces = [];
    Grid? nextGrid;

    /// <summary>The cells that wait for helpers taken into the level, as the table of levels has them.</summary>
    public string HelperCells { get; private set; } = "";

    /// <summary>Puts a spawner where the flow enters the board, unless the level places its own.</summary>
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
        foreach ((int c, int r, Token token) in Signs(grid))
        {
            elements[c, r].Add((Ele_RoadLine, 0, [(int)Arrow(token)]));
        }
    }

    /// <summary>A belt hands its cells on along the arrows, over gaps too; where an arrow leads to no more belt, it begins again.</summary>
    void AddConveyors(Grid grid)
    {
        Dictionary<(int, int), (Token Sign, (int, int)? Target)> belt = [];
        foreach ((int c, int r, Token token) in Signs(grid)) belt[(c, r)] = (token, NextOnBelt(grid, c, r, Arrow(token)));

        HashSet<(int, int)> fed = [.. belt.Values.Where(cell => cell.Target != null).Select(cell => cell.Target!.Value)];
        foreach (((int c, int r), (Token sign, (int, int)? next)) in belt)
        {
            (int column, int row) = next ?? Beginning((c, r));
            elements[c, r].Add((Ele_TransBoard, (int)Arrow(sign), [column, row]));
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
            if (SignAt(grid, x, y).Text != ".") return (x, y);
        }

        return null;
    }

    /// <summary>What enters at a small letter comes out at the same letter written large. The last letters are portals that nobody sees.</summary>
    void AddPortals(Grid grid)
    {
        List<(int Column, int Row, Token Sign)> signs = [.. Signs(grid)];
        foreach ((int c, int r, Token token) in signs)
        {
            bool isEntrance = char.IsAsciiLetterLower(token.Text[0]);
            string partner = isEntrance ? token.Text.ToUpperInvariant() : token.Text.ToLowerInvariant();
            if (signs.Count(other => other.Sign.Text == partner) != 1 || signs.Count(other => other.Sign.Text == token.Text) != 1)
            {
                throw source.Error(token, "every portal needs one small letter where pieces enter and the same large one where they come out");
            }

            if (!isEntrance) continue;
            (int column, int row, _) = signs.Find(other => other.Sign.Text == partner);
            bool isShown = token.Text[0] < FirstHiddenPortal;
            portals.Add((JsonNode)(isShown ? new JsonArray(c, r, column, row) : new JsonArray(c, r, column, row, 0)));
        }
    }

    /// <summary>Digits give the order in which the parts of a large board are played; each stands in the middle of its part.</summary>
    void AddFocus(Grid grid)
    {
        foreach ((int c, int r, Token token) in Signs(grid).OrderBy(sign => sign.Sign.Text))
        {
            if (!char.IsAsciiDigit(token.Text[0])) throw source.Error(token, "the parts of a board are numbered 1, 2, 3 ...");
            focus.Add(c);
            focus.Add(r);
        }
    }

    /// <summary>A helper brings a rainbow, another one a bomb and a line. Some bring only one of these two.</summary>
    void AddHelpers(Grid grid)
    {
        Dictionary<string, string> cells = [];
        foreach ((int c, int r, Token token) in Signs(grid))
        {
            if (token.Text is not ("@" or "*" or "|")) throw source.Error(token, "helpers bring @ a rainbow, * a bomb and | a line");
            if (!cells.TryAdd(token.Text, $"({c},{r})")) throw source.Error(token, $"there is one place for '{token.Text}'");
        }

        List<string> places = [];
        if (cells.TryGetValue("@", out string? rainbow)) places.Add($"Prop_1={rainbow}");
        if (cells.TryGetValue("*", out string? bomb) != cells.TryGetValue("|", out string? line))
            throw source.Error(grid.Start, "* and | come together: give both a place");
        if (bomb != null) places.AddRange([$"Prop_3={bomb}|{line}", $"Prop_12={bomb}", $"Prop_13={line}"]);
        HelperCells = string.Join('+', places);
    }

    /// <summary>The pieces that fall first into each column, drawn as if they waited above the board.</summary>
    void AddNextPieces(Grid grid)
    {
        for (int c = 0; c < Columns; c++)
        {
            JsonArray pieces = [];
            for (int i = grid.Rows.Count - 1; i >= 0 && grid.Rows[i][c].Text != "."; i--)
            {
                Token token = grid.Rows[i][c];
                (int kind, int effect) = ContentOf(token, sign => sign is >= 'A' and <= 'F' ? sign.ToString() : null).Piece;
                if (kind is (< 1 or > 6) and not (int)PiecesType_Balloon) throw source.Error(token, "only colours can be planned to fall");

                // Spawners count the colours, and the balloon is the seventh.
                pieces.Add(kind == (int)PiecesType_Balloon ? 7 : kind);
                pieces.Add(effect);
            }

            if (pieces.Count == 0) continue;
            int row = Enumerable.Range(0, Rows).Reverse().FirstOrDefault(r => elements[c, r].Exists(e => e.Id == Ele_PiecesCreate), -1);
            if (row < 0) throw source.Error(grid.Rows[^1][c], "no spawner stands in this column");
            nextPieces[(row + c * Rows).ToString()] = pieces;
        }
    }

    /// <summary>Nothing of the board lies upstream, and nothing flows in from the side or from a portal.</summary>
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
        : throw source.Error(token, "arrows are v ^ < >");
}
