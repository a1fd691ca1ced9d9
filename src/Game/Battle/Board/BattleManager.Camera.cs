using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Camera movement on boards larger than the screen, which are played part by part.</summary>
public sealed partial class BattleManager
{
    const float Pace = 5, FirstPause = 0.2f, HurrySpeed = 5, HurryTime = 0.3f, HoldTime = 5, CellsShown = 9;

    /// <summary>Width of the soft edge around the visible part, as much as fits on the screen, and of the opaque area beyond it.</summary>
    const float EdgeWidth = 0.36f, FarAway = 100;
    const int EdgeSteps = 10;

    CoordinateInt _cameraCurrentCoordinate;
    Sequence? _cameraMoveSeq;

    public bool IsMultiplyChessboard() => GameDirector.getInstance().getOverSizeChessboardFocusData().Count > 0;

    /// <summary>Sets the start position of the camera. Large boards are first shown at their last part; the opening tour ends at the first.</summary>
    public void InitCameraPos()
    {
        List<CoordinateInt> focus = GameDirector.getInstance().getOverSizeChessboardFocusData();
        World.Camera.Node.Position = focus.Count == 0 ? Vector2.Zero : BattleHelper.GetPos(focus[^1].column, focus[^1].row);
        if (focus.Count > 0) _cameraCurrentCoordinate = focus[0];
    }

    /// <summary>On large boards, hides everything outside the current part behind a soft edge.</summary>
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

    /// <summary>Adds a cover in the shape of a frame around a rectangle.</summary>
    void AddFrame(Vector2 middle, Vector2 half, Vector2 width, float alpha)
    {
        Vector2 min = middle - half, max = middle + half, low = min - width, high = max + width;
        _window.Areas.Add((low, new Vector2(high.X, min.Y), alpha));
        _window.Areas.Add((new Vector2(low.X, max.Y), high, alpha));
        _window.Areas.Add((new Vector2(low.X, min.Y), new Vector2(min.X, max.Y), alpha));
        _window.Areas.Add((new Vector2(max.X, min.Y), new Vector2(high.X, max.Y), alpha));
    }

    /// <summary>Shows all parts of a large board before play starts.</summary>
    public void MoveCamera(Action? onComplete)
    {
        List<CoordinateInt> focus = GameDirector.getInstance().getOverSizeChessboardFocusData();
        if (focus.Count > 0) MoveCamera(focus[..^1], onComplete);
    }

    /// <summary>Moves the camera over a list of cells, from the last to the first.</summary>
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

    /// <summary>Moves the camera to the next part of the board. The rules wait until it arrives.</summary>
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

    /// <summary>Speeds up the camera when the player taps.</summary>
    void DoCameraMoveSpeedUpCheck()
    {
        if (_cameraMoveSeq is { } tour) Tween.Value(Attempt, tour.Speed, HurrySpeed, HurryTime, speed => tour.Speed = speed);
    }
}
