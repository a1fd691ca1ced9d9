using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Boards larger than the screen are played part by part; the camera moves between the parts.</summary>
public sealed partial class BattleManager
{
    const float Pace = 5, FirstPause = 0.2f, HurrySpeed = 5, HurryTime = 0.3f, HoldTime = 5, CellsShown = 9.3f;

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

    /// <summary>On large boards only the part that is played shows.</summary>
    public void InitMaskBackgroundInfo()
    {
        _window.Areas.Clear();
        if (!IsMultiplyChessboard()) return;
        const float far = 100;
        Vector2 half = new Vector2(Cof_TileWidth, Cof_TileHeight) * CellsShown / 2, middle = World.Camera.Node.Position;
        Vector2 min = middle - half, max = middle + half;
        _window.Areas.Add((new Vector2(-far, -far), new Vector2(far, min.Y)));
        _window.Areas.Add((new Vector2(-far, max.Y), new Vector2(far, far)));
        _window.Areas.Add((new Vector2(-far, min.Y), new Vector2(min.X, max.Y)));
        _window.Areas.Add((new Vector2(max.X, min.Y), new Vector2(far, max.Y)));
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
