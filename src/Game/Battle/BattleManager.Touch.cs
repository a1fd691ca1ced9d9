using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Turns presses on the board into moves: a drag or two taps swap, a second tap fires a special piece.</summary>
public sealed partial class BattleManager
{
    /// <summary>How long a special piece stays marked; a plain one stays until something else happens.</summary>
    const float SpecialMarkTime = 2, PlainMarkTime = 999_999;
    const int WindowReach = 4;

    /// <summary>A swap begins when the finger has moved by this share of a cell, wherever in the cell it went down.</summary>
    const float SwapDistance = 0.4f;

    /// <summary>Who taps on the hand of a guide means the cell at which it points. So many cells away it still lies.</summary>
    const float HandReach = 2;

    static readonly CoordinateInt Nowhere = new(-1, -1);

    List<CoordinateInt>? _lockedSwapOrSingleClickPieces, _lockedDoubleClickPieces, _lockedTouchArea;
    CoordinateInt _selected = Nowhere, _touchBegin = Nowhere;
    Vector2 _touchBeginPlace;
    int _countTouchEndedInBoxSelectedPos;
    float _autoHideSelectedTime;
    Node? _selectedTagObject;

    /// <summary>Number of the marked piece, 0 for none.</summary>
    public ulong SelectedPiecesId { get; private set; }

    /// <summary>The swap that was accepted last.</summary>
    public SwapPosData LastSwapPos { get; private set; }

    /// <summary>Whether a guide leads the player by the hand: it shows the way itself, waits for the board, and hears of every move.</summary>
    public bool IsGuided { get; set; }

    public bool IsTagSelected => IsCell(_selected);

    public void RegisterTouchEvent()
    {
        if (TouchManager.instance is not { } touch) return;
        touch.OneTouchBeginHandler += OnTouchBegin;
        touch.OneTouchMovedHandler += OnTouchMoved;
        touch.OneTouchEndedHandler += OnTouchEnd;
    }

    public void DeregisterTouchEvent()
    {
        if (TouchManager.instance is not { } touch) return;
        touch.OneTouchBeginHandler -= OnTouchBegin;
        touch.OneTouchMovedHandler -= OnTouchMoved;
        touch.OneTouchEndedHandler -= OnTouchEnd;
    }

    public void OnTouchBegin(Vector2 position, float distance)
    {
        GameDirector director = GameDirector.getInstance();
        if (BattleStatus != EBattleStatus.BattleStatus_Running || (IsGuided && director.MatchState != GameState_WaitSwap)) return;
        _touchBegin = Nowhere;
        if (!director.isCurrrentSwapPiecesEnable())
        {
            HideSelectedTag();
            return;
        }
        (int column, int row) = GetMeantCell(position);
        if (!CanTouchPieceAt(column, row)) return;
        if (CanSwapOrSingleClickPieceAt(column, row) && BattlePropUseControl.instance.TryUsePropAtColumnRow(column, row, -1, -1)) return;
        if (BattlePropUseControl.instance.IsAiming)
        {
            // Who taps beside the board lays the helper back. What it can't strike answers the finger.
            if (!director.tilesExistAtColumnRow(column, row)) LayHelperBack();
            else if (director.getClickRespondItemAtColumnRow(column, row) is { } obstacle) ClickElement(obstacle);
            else ViewOf(director.piecesAtColumnRow(column, row))?.PlayCommonAnimation("Ani_Pieces_Touch");
            return;
        }
        if (!director.isValidColumnRow(column, row) || !IsInBoard(column, row))
        {
            if (IsTagSelected) TrySwapPieces(_selected.column, _selected.row, column, row);
            return;
        }
        if (director.isExistSwapEnablePieces(column, row))
        {
            _touchBegin = new CoordinateInt(column, row);
            _touchBeginPlace = CellsTo(position);
            bool isAnswered = _touchBegin.equal(_selected) || (IsTagSelected && CheckIsTwoPosAdjacent(_selected.column, _selected.row, column, row));
            // A mark beside the piece that a guide shows would take the next tap for a swap.
            bool isAllowed = CanSwapOrSingleClickPieceAt(column, row) || CanDoubleClickPieceAt(column, row);
            if (!isAnswered && isAllowed) ShowSelectedTag(column, row);
            return;
        }
        if (director.getClickRespondItemAtColumnRow(column, row) is not { } item) return;
        ClickElement(item);
        HideSelectedTag();
    }

    public void OnTouchMoved(Vector2 position, float distance)
    {
        if (!IsCell(_touchBegin)) return;
        Vector2 way = CellsTo(position) - _touchBeginPlace;
        if (MathF.Max(MathF.Abs(way.X), MathF.Abs(way.Y)) < SwapDistance) return;
        (int right, int up) = MathF.Abs(way.X) > MathF.Abs(way.Y) ? (MathF.Sign(way.X), 0) : (0, MathF.Sign(way.Y));
        TrySwapPieces(_touchBegin.column, _touchBegin.row, _touchBegin.column + right, _touchBegin.row + up);
    }

    public void OnTouchEnd(Vector2 position, float distance)
    {
        DoCameraMoveSpeedUpCheck();
        if (!IsTagSelected) return;
        (int column, int row) = GetMeantCell(position);
        if (CheckIsTwoPosAdjacent(_selected.column, _selected.row, column, row))
        {
            TrySwapPieces(_selected.column, _selected.row, column, row);
            return;
        }
        if (_selected.column != column || _selected.row != row || !CanDoubleClickPieceAt(column, row)) return;
        // The first end belongs to the tap that marked the piece.
        if (++_countTouchEndedInBoxSelectedPos < 2 || !GameDirector.getInstance().tryClickEffectPiecesMatch(column, row)) return;
        HideSelectedTag();
        TellGuide();
    }

    /// <summary>Asks the rules for a swap; says whether it was accepted.</summary>
    public bool TrySwapPieces(int fromColumn, int fromRow, int toColumn, int toRow)
    {
        HideSelectedTag();
        if (!CanSwapOrSingleClickPieceAt(fromColumn, fromRow) || !CanSwapOrSingleClickPieceAt(toColumn, toRow) || !CanTouchPieceAt(toColumn, toRow))
            return false;
        if (BattlePropUseControl.instance.TryUsePropAtColumnRow(fromColumn, fromRow, toColumn, toRow)) return false;
        if (!GameDirector.getInstance().trySwapPieces(fromColumn, fromRow, toColumn, toRow)) return false;
        LastSwapPos = new SwapPosData((fromColumn, fromRow), (toColumn, toRow));
        TellGuide();
        return true;
    }

    /// <summary>The cell under a point of the screen; outside of the board it may lie before 0 or past the end.</summary>
    public (int Column, int Row) GetTouchPosColumnRow(Vector2 position)
    {
        Vector2 cell = CellsTo(position);
        return ((int)MathF.Floor(cell.X), (int)MathF.Floor(cell.Y));
    }

    /// <summary>Whether a cell is on the board and, on a large one, in the part that is played now.</summary>
    public bool IsInBoard(int column, int row)
    {
        if (column < 0 || row < 0 || column >= MatchDataPool.TotalNumColumns || row >= MatchDataPool.TotalNumRows) return false;
        return !IsMultiplyChessboard()
            || (Math.Abs(column - _cameraCurrentCoordinate.column) <= WindowReach && Math.Abs(row - _cameraCurrentCoordinate.row) <= WindowReach);
    }

    public static bool CheckIsTwoPosAdjacent(int columnA, int rowA, int columnB, int rowB) => Math.Abs(columnA - columnB) + Math.Abs(rowA - rowB) == 1;

    /// <summary>The guide may allow only some cells. Allowing second taps alone forbids swaps, and the other way round.</summary>
    public bool CanSwapOrSingleClickPieceAt(int column, int row) => IsAllowed(_lockedSwapOrSingleClickPieces, _lockedDoubleClickPieces, column, row);

    public bool CanDoubleClickPieceAt(int column, int row) => IsAllowed(_lockedDoubleClickPieces, _lockedSwapOrSingleClickPieces, column, row);

    public bool CanTouchPieceAt(int column, int row) =>
        _lockedTouchArea is null or { Count: 0 } || MatchDataPool.isContainCoordinate(_lockedTouchArea, new CoordinateInt(column, row));

    public void LockSwapOrSingleClickPieces(List<CoordinateInt>? cells) => _lockedSwapOrSingleClickPieces = cells;
    public void LockDoubleClickPieces(List<CoordinateInt>? cells) => _lockedDoubleClickPieces = cells;
    public void LockTouchablePieces(List<CoordinateInt>? cells) => _lockedTouchArea = cells;
    public void ClearAllLockedPieces() => _lockedSwapOrSingleClickPieces = _lockedDoubleClickPieces = _lockedTouchArea = null;

    public void ShowSelectedTag(int column, int row)
    {
        _selected = new CoordinateInt(column, row);
        SelectedPiecesId = GameDirector.getInstance().piecesAtColumnRow(column, row)?.ObjUUID ?? 0;
        _countTouchEndedInBoxSelectedPos = 0;
        if (IsGuided) return;
        GameManager.instance.Audio.PlayAudio("sfx_selectpieces");
        GetElementObject(SelectedPiecesId)?.Get<BattlePieces>()?.PlayCommonAnimation("Ani_Pieces_Touch");
        _selectedTagObject ??= ResourceManager.instance.LoadGameObject("SeletedTag", ElementRootObject, groupName: ResourceGroup)!;
        _selectedTagObject.IsActive = true;
        _selectedTagObject.WorldPosition = BattleHelper.GetPos(column, row);
        _autoHideSelectedTime = GameDirector.getInstance().isPiecesCouldDoubleClickMatch(column, row) ? SpecialMarkTime : PlainMarkTime;
    }

    public void HideSelectedTag()
    {
        if (_selectedTagObject.Exists()) _selectedTagObject.IsActive = false;
        SelectedPiecesId = 0;
        _selected = _touchBegin = Nowhere;
        _countTouchEndedInBoxSelectedPos = 0;
    }

    /// <summary>A press on the helper's own button does so by itself.</summary>
    void LayHelperBack()
    {
        if (!IsGuided && !World.Current.Ui.HasPress) BattlePropUseControl.instance.ResetPropUseState(delay: 0, success: false);
    }

    void TellGuide()
    {
        if (IsGuided) MessageDispatcher.SendMessage(DispatcherName.TRY_SWAP_PIECE_SUCCESS);
    }

    void DetectSelectedSpriteInfo()
    {
        if (_autoHideSelectedTime <= 0) return;
        _autoHideSelectedTime -= World.Delta;
        if (_autoHideSelectedTime <= 0) HideSelectedTag();
    }

    /// <summary>The cell under the finger, or the nearest of those that a guide wants tapped.</summary>
    (int Column, int Row) GetMeantCell(Vector2 position)
    {
        List<CoordinateInt>? wanted = BattlePropUseControl.instance.IsUsingProp ? _lockedSwapOrSingleClickPieces : _lockedDoubleClickPieces;
        if (!IsGuided || wanted is not { Count: > 0 }) return GetTouchPosColumnRow(position);
        Vector2 place = CellsTo(position);
        CoordinateInt nearest = wanted.MinBy(Distance);
        return Distance(nearest) < HandReach ? (nearest.column, nearest.row) : GetTouchPosColumnRow(position);

        float Distance(CoordinateInt cell) => Vector2.Distance(place, new Vector2(cell.column + 0.5f, cell.row + 0.5f));
    }

    /// <summary>How many columns and rows lie between the lower left corner of the board and a point of the screen.</summary>
    static Vector2 CellsTo(Vector2 position)
    {
        Vector2 place = World.Camera.Node.WorldPosition + (position / ScreenPosHelper.Size * 2 - Vector2.One) * World.Renderer.HalfSize;
        return place / new Vector2(Cof_TileWidth, Cof_TileHeight) + new Vector2(MatchDataPool.TotalNumColumns, MatchDataPool.TotalNumRows) / 2;
    }

    static bool IsCell(CoordinateInt cell) => cell.column >= 0;

    static bool IsAllowed(List<CoordinateInt>? own, List<CoordinateInt>? other, int column, int row) =>
        own is null ? other is null : MatchDataPool.isContainCoordinate(own, new CoordinateInt(column, row));
}
