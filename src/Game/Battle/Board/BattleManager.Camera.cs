using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Boards larger than the screen are played part by part; the camera moves between the parts.</summary>
public sealed partial class BattleManager
{
    const float Pace = 5, FirstPause = 0.2f, HurrySpeed = 5, HurryTime = 0.3f, HoldTime = 5, CellsShown = 9;

    /// <summary>The edge of the part that shows: as wide as the screen leaves room for, in so many steps.</summary>
    const float EdgeWidth = 0.36f, FarAway = 100;
    const int EdgeSteps = 10;

    CoordinateInt _cameraCurrentCoordinate;
    Sequence? _cameraMoveSeq;

    public bool IsMultiplyChessboard() => GameDirector.getInstance().getOverSizeChessboardFocusData().Count > 0;

    /// <summary>Large boards are shown from their last part; the look around ends at the first.</summary>
    public void InitCameraPos()
    {
        List<CoordinateInt> focus = GameDirector.getInstance().getOverSizeChessboardFocusData();
        World.Camera.Node.Position = focus.Count == 0 ? Vector2.Zero : BattleHelper.GetPos(focus[^1].column, focus[^1].row);
        if (focus.Count > 0) _cameraCurrentCoordinate = focus[0];
    }

    /// <summary>On large boards only the part that is played shows. What lies beyond fades away.</summary>
    public void InitMaskBackgroundInfo()
    {
        _window.Areas.Clear();
        if (!IsMultiplyChessboard()) return;
        Vector2 middle = World.Camera.Node.Position, half = new Vector2(Cof_TileWidth, Cof_TileHeight) * CellsShown / 2;
        for (int i = 1; i <= EdgeSteps; i++)
        {
            var outer = new Vector2(i < EdgeSteps ? EdgeWidth / EdgeSteps : FarAway);
            AddFrame(middle, half, outer, i / (float)EdgeSteps);
            half += outer;
        }
    }

    /// <summary>Covers a frame around a rectangle.</summary>
    void AddFrame(Vector2 middle, Vector2 half, Vector2 width, float alpha)
    {
        Vector2 min = middle - half, max = middle + half, low = min - width, high = max + width;
        _window.Areas.Add((low, new Vector2(high.X, min.Y), alpha));
        _window.Areas.Add((new Vector2(low.X, max.Y), high, alpha));
        _window.Areas.Add((new Vector2(low.X, min.Y), new Vector2(min.X, max.Y), alpha));
        _window.Areas.Add((new Vector2(max.X, min.Y), new Vector2(high.X, max.Y), alpha));
    }

    /// <summary>Looks around a large board before it is played.</summary>
    public void MoveCamera(Action? onComplete)
    {
        List<CoordinateInt> focus = GameDirector.getInstance().getOverSizeChessboardFocusData();
        if (focus.Count > 0) MoveCamera(focus[..^1], onComplete);
    }

    /// <summary>Moves over cells, the last one first.</summary>
    public void MoveCamera(List<CoordinateInt> cells, Action? onComplete)
    {
        EnableUIClick(false);
        Node camera = World.Camera.Node;
        Vector2 from = camera.Position;
        Sequence tour = new Sequence(Attempt).Wait(FirstPause);
        for (int i = cells.Count - 1; i >= 0; i--)
        {
            Vector2 to = BattleHelper.GetPos(cells[i].column, cells[i].row);
            tour.Append(camera.MoveTo(to, Vector2.Distance(from, to) / Pace).Ease(Eases.Linear).OnStep(InitMaskBackgroundInfo));
            from = to;
        }
        _cameraMoveSeq = tour;
        tour.OnDone(() =>
        {
            EnableUIClick(true);
            _cameraMoveSeq = null;
            onComplete?.Invoke();
        });
    }

    /// <summary>A part is done: the rules wait while the camera goes on to the next.</summary>
    public void MoveCamera(int column, int row)
    {
        _cameraCurrentCoordinate = new CoordinateInt(column, row);
        GameDirector.getInstance().stateKeepTime = HoldTime;
        PauseGame();
        MoveCamera([_cameraCurrentCoordinate], () =>
        {
            GameDirector.getInstance().stateKeepTime = 0;
            RunGame();
        });
    }

    /// <summary>A tap hurries the camera.</summary>
    void DoCameraMoveSpeedUpCheck()
    {
        if (_cameraMoveSeq is { } tour) Tween.Value(Attempt, tour.Speed, HurrySpeed, HurryTime, speed => tour.Speed = speed);
    }
}
