using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Camera movement on boards larger than the screen, which are played part by part.</summary>
public sealed partial class BattleManager
{
    const float Pace = 5, FirstPause = 0.2f, HurrySpeed = 5, HurryTime = 0.3f, HoldTime = 5, CellsShown = 9;

    MatchBGMask _bgMask = null!;
    CoordinateInt _cameraCurrentCoordinate;
    Sequence? _cameraMoveSeq;

    /// <summary>The lower left cell on the screen. On a large board, it changes with the part that is played.</summary>
    public CoordinateInt FirstVisibleCell => IsMultiplyChessboard()
        ? new CoordinateInt(_cameraCurrentCoordinate.column - WindowReach, _cameraCurrentCoordinate.row - WindowReach)
        : new CoordinateInt(0, 0);

    public bool IsMultiplyChessboard() => GameDirector.getInstance().getOverSizeChessboardFocusData().Count > 0;

    /// <summary>Sets the start position of the camera. Large boards are first shown at their last part; the opening tour ends at the first.</summary>
    public void InitCameraPos()
    {
        List<CoordinateInt> focus = GameDirector.getInstance().getOverSizeChessboardFocusData();
        World.Camera.Node.Position = focus.Count == 0 ? Vector2.Zero : BattleHelper.GetPos(focus[^1].column, focus[^1].row);
        if (focus.Count > 0) _cameraCurrentCoordinate = focus[0];
    }

    /// <summary>On large boards, hides everything outside the current part.</summary>
    public void InitMaskBackgroundInfo()
    {
        _bgMask.Center = World.Camera.Node.Position;
        _bgMask.Size = IsMultiplyChessboard() ? new Vector2(Cof_TileWidth, Cof_TileHeight) * CellsShown : Vector2.Zero;
    }

    /// <summary>Shows all parts of a large board before play starts.</summary>
    public void MoveCamera(Action? onComplete)
    {
        List<CoordinateInt> focus = GameDirector.getInstance().getOverSizeChessboardFocusData();
        if (focus.Count > 0) MoveCamera(focus[..^1], onComplete);
    }

    public static float GetCameraMoveTime(Vector2 from, Vector2 to) => Vector2.Distance(from, to) / Pace;

    public static float GetCameraMoveTime(Vector2 to) => GetCameraMoveTime(World.Camera.Node.Position, to);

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
            tour.Append(camera.MoveTo(to, GetCameraMoveTime(from, to)).Ease(Eases.InOutSine).OnStep(InitMaskBackgroundInfo));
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
            // The player may have given up in the meantime.
            ResumeGame();
        });
    }

    /// <summary>Speeds up the camera when the player taps.</summary>
    void DoCameraMoveSpeedUpCheck()
    {
        if (_cameraMoveSeq is { } tour) Tween.Value(Attempt, tour.Speed, HurrySpeed, HurryTime, speed => tour.Speed = speed);
    }
}
