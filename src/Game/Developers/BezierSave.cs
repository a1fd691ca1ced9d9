/*
 * Builds a grid of cells, loads the known curves from a JSON file, and lets the developer shape
 * one cubic curve at a time. The nodes themselves hold the curve being edited: an end belongs to
 * the cell that is its parent, and a handle is described by its position in the grid. Saving
 * copies these into the list and writes the whole list back, while loading does the reverse and
 * starts a preview. The cells have to exist before an end can be put into one, so Started creates
 * them first.
 */
using System.Numerics;

namespace Hedgerow;

/// <summary>A tool for drawing the flight curves of fish: drag both ends onto cells, and bend the curve with its two handles.
/// Saves to <see cref="PathTool.FishBezierConfigPath"/>, which the next build adds to the game.</summary>
public sealed class BezierSave : Component, IDragHandler
{
    /// <summary>
    /// Both limits are included, which makes 16 cells in each direction and 256 in all.
    /// </summary>
    const int FirstCell = -8, LastCell = 7;

    /// <summary>Canvas units per world unit. Points are stored as they lie on a board whose cell (0,0) is at the origin.</summary>
    const float UnitsInWorld = 100;

    const float SaveDelay = 0.1f;

    /// <summary>The start and its neighbours. Fish need no curve to them.</summary>
    static readonly (int X, int Y)[] near = [(0, 0), (1, 0), (-1, 0), (0, 1), (0, -1)];

    /// <summary>
    /// Maps the node of a cell to its coordinates. Save looks up the parents of both ends here, so
    /// an end that lies directly in the grid has no coordinates and can't be saved.
    /// </summary>
    readonly Dictionary<Node, (int X, int Y)> cells = [];
    /// <summary>
    /// Null until Started has read the file, and afterwards if the file yields no list. Save then
    /// refuses to write, which keeps the contents of the file for correction by hand.
    /// </summary>
    List<FishBezierData>? curves;
    Node? held;
    /// <summary>
    /// Offset from the pointer to the held node, so that the node doesn't jump to the pointer when
    /// a drag begins.
    /// </summary>
    Vector2 grip;
    /// <summary>
    /// Progress of the preview along the curve, from 0 to 1. At 1 it rests, so none runs when the
    /// tool opens.
    /// </summary>
    float share = 1;

    [Node("Grid")] readonly Node Grid = null!;
    [Node("Grid/Cells")] readonly Node Cells = null!;
    [Node("Grid/Curve")] readonly DrawBezier Curve = null!;
    [Node("Grid/Start")] readonly Node Start = null!;
    [Node("Grid/End")] readonly Node End = null!;
    [Node("Grid/Point1")] readonly Node Point1 = null!;
    [Node("Grid/Point2")] readonly Node Point2 = null!;
    [Node("Grid/Target")] readonly Node Target = null!;
    [Node("Txt_Message")] readonly Label Txt_Message = null!;
    [Node("Ipt_ToX")] readonly TextInput Ipt_ToX = null!;
    [Node("Ipt_ToY")] readonly TextInput Ipt_ToY = null!;
    [Node("Btn_Save")] readonly MyButton Btn_Save = null!;
    [Node("Btn_Preview")] readonly MyButton Btn_Preview = null!;
    [Node("Btn_LoadPreview")] readonly MyButton Btn_LoadPreview = null!;
    [Node("Btn_CheckRest")] readonly MyButton Btn_CheckRest = null!;
    [Node("Btn_NextRest")] readonly MyButton Btn_NextRest = null!;
    [Node("Btn_Close")] readonly MyButton Btn_Close = null!;

    /// <summary>The file with all curves.</summary>
    public string FilePath { get; set; } = PathTool.FishBezierConfigPath;

    /// <summary>Offsets that still need a curve.</summary>
    IEnumerable<(int X, int Y)> Rest =>
        from cell in cells.Values
        where !near.Contains(cell) && curves?.Exists(curve => (curve.ToX - curve.StartX, curve.ToY - curve.StartY) == cell) != true
        select cell;

    void IDragHandler.DragBegin(PointerEvent e)
    {
        // A drag that begins on anything else, such as a cell, holds nothing, and the later drag
        // events then do nothing.
        held = e.Target is { } target && (target == Start || target == End || target == Point1 || target == Point2) ? target : null;
        if (held is null) return;
        // Takes an end out of its cell. If it is dropped outside the grid, it remains a child of
        // the grid, and Save asks for a cell.
        held.SetParent(Grid);
        grip = held.WorldPosition - e.Start;
    }

    void IDragHandler.Drag(PointerEvent e)
    {
        if (held is not null) held.WorldPosition = e.Place + grip;
    }

    void IDragHandler.DragEnd(PointerEvent e)
    {
        // Only the ends snap to cells. The handles stay where they are dropped.
        if (held == Start || held == End) PutIntoCell(held, Grid.ToLocal(held.WorldPosition));
        held = null;
    }

    protected override void Started()
    {
        for (int y = FirstCell; y <= LastCell; y++)
            for (int x = FirstCell; x <= LastCell; x++) AddCell(x, y);
        (Curve.From, Curve.Pos1, Curve.Pos2, Curve.To) = (Start, Point1, Point2, End);
        PutIntoCell(Start, Vector2.Zero);
        PutIntoCell(End, End.Position);
        Btn_Save.Clicked += Save;
        Btn_Preview.Clicked += Preview;
        Btn_LoadPreview.Clicked += LoadAndPreview;
        Btn_CheckRest.Clicked += CheckRest;
        Btn_NextRest.Clicked += ShowNextRest;
        Btn_Close.Clicked += () => Node.Destroy();

        // A missing file counts as an empty list, so that the first curve can be saved. With no
        // curves, 251 are left to draw: 256 cells without the start and its four neighbours.
        string file = FileHelper.ReadStringFromFile(FilePath) ?? "[]";
        curves = JsonHelper.DeserializeObject<List<FishBezierData>>(file);
        Say(curves is null ? $"{FilePath} is not a list of curves: correct it first" : $"{curves.Count} curves, {Rest.Count()} to draw");
    }

    protected override void Update()
    {
        if (share >= 1) return;
        // The limit of 1 makes the target finish exactly on the end of the curve before the
        // preview rests.
        share = MathF.Min(share + World.StepTime, 1);
        // The nodes are read anew in each frame, so dragging one during the preview changes the
        // path at once.
        Target.WorldPosition = BezierHelper.GetBezierPoint([Start, Point1, Point2, End], share);
    }

    void AddCell(int x, int y)
    {
        Node cell = Node.World.Assets.Create("BezierCell", Cells)!;
        // PutIntoCell finds cells by this name, so both formats must stay the same.
        cell.Name = $"({x},{y})";
        cell.Position = PlaceOf(x, y);
        cells.Add(cell, (x, y));
    }

    static Vector2 PlaceOf(int x, int y) => new Vector2(x * Cof_TileWidth, y * Cof_TileHeight) * UnitsInWorld;

    /// <summary>Puts an end of the curve into the cell at a position in the grid. Outside the grid, it stays where it is.</summary>
    void PutIntoCell(Node end, Vector2 place)
    {
        // Reverses PlaceOf and rounds to whole cells: 2.6 tile widths and 1.2 tile heights give
        // the cell named (3,1).
        var index = new Vector2(MathF.Round(place.X / UnitsInWorld / Cof_TileWidth), MathF.Round(place.Y / UnitsInWorld / Cof_TileHeight));
        if (Cells.Find($"({index.X},{index.Y})") is not { } cell) return;
        end.SetParent(cell);
        end.Position = Vector2.Zero;
    }

    void Save()
    {
        if (curves is null) Say($"{FilePath} is not a list of curves: correct it, then open this tool again");
        else if (!cells.TryGetValue(Start.Parent!, out (int X, int Y) from) || !cells.TryGetValue(End.Parent!, out (int X, int Y) to))
            Say("Drag both ends of the curve onto cells");
        else
        {
            // A curve between the same two cells is overwritten, so each pair is stored once. The
            // cells are stored as they are, but Rest compares differences: a curve from (1,1) to
            // (3,1) covers the offset (2,0).
            FishBezierData? curve = curves.Find(known => (known.StartX, known.StartY, known.ToX, known.ToY) == (from.X, from.Y, to.X, to.Y));
            if (curve is null) curves.Add(curve = new FishBezierData { StartX = from.X, StartY = from.Y, ToX = to.X, ToY = to.Y });
            (curve.Point1X, curve.Point1Y) = (Point1.Position.X / UnitsInWorld, Point1.Position.Y / UnitsInWorld);
            (curve.Point2X, curve.Point2Y) = (Point2.Position.X / UnitsInWorld, Point2.Position.Y / UnitsInWorld);
            // The tool may be closed before the file is written.
            Tween.Delay(Node.World.Root, SaveDelay, () => FileHelper.WriteStringToFile(FilePath, JsonHelper.SerializeObject(curves)));
            Say($"Saved the curve from {Start.Parent!.Name} to {End.Parent!.Name}");
        }
    }

    void Preview() => share = 0;

    /// <summary>
    /// Finds only curves that start at (0,0), since the inputs name just the target. The handles
    /// are multiplied by the same 100 that Save divides by: a stored 2.5 becomes 250 canvas units.
    /// </summary>
    void LoadAndPreview()
    {
        if (curves is not { Count: > 0 })
        {
            Say("No curve has been saved yet");
            return;
        }
        if (!int.TryParse(Ipt_ToX.Text, out int x) || !int.TryParse(Ipt_ToY.Text, out int y)
            || curves.Find(known => (known.StartX, known.StartY, known.ToX, known.ToY) == (0, 0, x, y)) is not { } curve)
        {
            Say($"There is no curve to ({Ipt_ToX.Text},{Ipt_ToY.Text})");
            return;
        }
        PutIntoCell(Start, Vector2.Zero);
        PutIntoCell(End, PlaceOf(x, y));
        Point1.Position = new Vector2(curve.Point1X, curve.Point1Y) * UnitsInWorld;
        Point2.Position = new Vector2(curve.Point2X, curve.Point2Y) * UnitsInWorld;
        Preview();
    }

    void CheckRest()
    {
        (int X, int Y)[] rest = [.. Rest];
        foreach ((int x, int y) in rest) LogUtil.LogWarning($"There is no curve to ({x},{y})");
        Say(rest.Length == 0 ? "All curves are drawn" : $"{rest.Length} curves are missing. The log names them.");
    }

    /// <summary>
    /// Rest is evaluated anew on each press, so a target is offered again until a curve with its
    /// offset is saved. Only the end moves; the start and the handles keep their places.
    /// </summary>
    void ShowNextRest()
    {
        // The start is in the list of cells that need no curve, so it stands for none.
        (int x, int y) = Rest.FirstOrDefault();
        if ((x, y) == (0, 0)) Say("All curves are drawn");
        else
        {
            PutIntoCell(End, PlaceOf(x, y));
            Say($"The curve to ({x},{y}) is missing");
        }
    }

    void Say(string message) => Txt_Message.Text = message;
}
