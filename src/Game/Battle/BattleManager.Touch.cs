using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Turns touches on the board into moves: a drag or two taps swap pieces, a second tap activates a special piece.</summary>
public sealed partial class BattleManager
{
    /// <summary>Seconds that a special piece stays selected, and a plain one, whose selection has no limit in practice.</summary>
    const float SpecialMarkTime = 2, PlainMarkTime = 999_999;
    const int WindowReach = 4;

    /// <summary>A swap starts when the finger has moved by this fraction of a cell, no matter where in the cell the touch began.</summary>
    const float SwapDistance = 0.4f;

    /// <summary>A tap on the tutorial's pointing hand counts for the cell that the hand points to, up to this distance in cells.</summary>
    const float HandReach = 2;

    static readonly CoordinateInt Nowhere = new(-1, -1);

    List<CoordinateInt>? _lockedSwapOrSingleClickPieces, _lockedDoubleClickPieces, _lockedTouchArea;
    CoordinateInt _selected = Nowhere, _touchBegin = Nowhere;
    Vector2 _touchBeginPlace;
    int _countTouchEndedInBoxSelectedPos;
    float _autoHideSelectedTime;
    Node? _selectedTagObject;

    /// <summary>ID of the selected piece, or 0 if none is selected.</summary>
    public ulong SelectedPiecesId { get; private set; }

    /// <summary>The last accepted swap.</summary>
    public SwapPosData LastSwapPos { get; private set; }

    /// <summary>Whether a tutorial is running. Touches are then ignored while pieces move, the selection isn't shown, and every move is reported.</summary>
    public bool IsGuided { get; set; }

    public bool IsTagSelected => IsCell(_selected);

    /// <summary>Whether no message or page covers the board. They can appear at any time, even just before a prop enables input again.
    /// A tutorial is in front of all pages, and the player has to finish it first.</summary>
    bool IsInFront => GameManager.instance.Window is { IsBlockedByOverlay: false } window
        && (IsGuided || window.GetUIBase<Page_Battle>() is { IsFocusWindow: true });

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
        _touchBegin = Nowhere;
        if (!IsInFront || BattleStatus != EBattleStatus.BattleStatus_Running || (IsGuided && director.MatchState != GameState_WaitSwap)) return;
        if (!director.isCurrrentSwapPiecesEnable())
        {
            HideSelectedTag();
            return;
        }
        (int column, int row) = GetTappedCell(position);
        if (!CanTouchPieceAt(column, row)) return;
        if (CanSwapOrSingleClickPieceAt(column, row) && BattlePropUseControl.instance.TryUsePropAtColumnRow(column, row, -1, -1)) return;
        if (BattlePropUseControl.instance.IsAiming)
        {
            // A tap outside the board cancels the prop. Pieces and obstacles that the prop can't hit only react to the tap.
            if (!director.tilesExistAtColumnRow(column, row)) CancelSelectedProp();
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
            _touchBeginPlace = ToBoardCoordinates(position);
            bool isAnswered = _touchBegin.equal(_selected) || (IsTagSelected && CheckIsTwoPosAdjacent(_selected.column, _selected.row, column, row));
            // If a piece next to the one that the tutorial shows were selected, the next tap would swap the two.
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
        if (!IsCell(_touchBegin) || !IsInFront) return;
        Vector2 way = ToBoardCoordinates(position) - _touchBeginPlace;
        if (MathF.Max(MathF.Abs(way.X), MathF.Abs(way.Y)) < SwapDistance) return;
        (int right, int up) = MathF.Abs(way.X) > MathF.Abs(way.Y) ? (MathF.Sign(way.X), 0) : (0, MathF.Sign(way.Y));
        TrySwapPieces(_touchBegin.column, _touchBegin.row, _touchBegin.column + right, _touchBegin.row + up);
    }

    public void OnTouchEnd(Vector2 position, float distance)
    {
        DoCameraMoveSpeedUpCheck();
        if (!IsTagSelected || !IsInFront || TouchManager.instance is { IsCancelled: true }) return;
        (int column, int row) = GetTappedCell(position);
        if (CheckIsTwoPosAdjacent(_selected.column, _selected.row, column, row))
        {
            TrySwapPieces(_selected.column, _selected.row, column, row);
            return;
        }
        if (_selected.column != column || _selected.row != row || !CanDoubleClickPieceAt(column, row)) return;
        // The first touch end belongs to the tap that selected the piece.
        if (++_countTouchEndedInBoxSelectedPos < 2 || !GameDirector.getInstance().tryClickEffectPiecesMatch(column, row)) return;
        HideSelectedTag();
        ReportMoveToGuide();
    }

    /// <summary>Tries to swap two pieces. Returns whether the rules accepted the move.</summary>
    public bool TrySwapPieces(int fromColumn, int fromRow, int toColumn, int toRow)
    {
        HideSelectedTag();
        // Props may have appeared since the press that started this swap.
        BattlePropUseControl.instance.SkipPropAnimation();
        if (!CanSwapOrSingleClickPieceAt(fromColumn, fromRow) || !CanSwapOrSingleClickPieceAt(toColumn, toRow) || !CanTouchPieceAt(toColumn, toRow))
            return false;
        if (BattlePropUseControl.instance.TryUsePropAtColumnRow(fromColumn, fromRow, toColumn, toRow)) return false;
        if (!GameDirector.getInstance().trySwapPieces(fromColumn, fromRow, toColumn, toRow)) return false;
        LastSwapPos = new SwapPosData((fromColumn, fromRow), (toColumn, toRow));
        ReportMoveToGuide();
        return true;
    }

    /// <summary>Gets the cell at a screen position. Outside the board, its column and row may be negative or past the end.</summary>
    public (int Column, int Row) GetTouchPosColumnRow(Vector2 position)
    {
        Vector2 cell = ToBoardCoordinates(position);
        return ((int)MathF.Floor(cell.X), (int)MathF.Floor(cell.Y));
    }

    /// <summary>Whether a cell is on the board and, on a large board, in the part that is currently played.</summary>
    public bool IsInBoard(int column, int row)
    {
        if (column < 0 || row < 0 || column >= MatchDataPool.TotalNumColumns || row >= MatchDataPool.TotalNumRows) return false;
        return !IsMultiplyChessboard()
            || (Math.Abs(column - _cameraCurrentCoordinate.column) <= WindowReach && Math.Abs(row - _cameraCurrentCoordinate.row) <= WindowReach);
    }

    public static bool CheckIsTwoPosAdjacent(int columnA, int rowA, int columnB, int rowB) => Math.Abs(columnA - columnB) + Math.Abs(rowA - rowB) == 1;

    /// <summary>Whether the tutorial allows swaps and single taps at a cell. If it allows only double taps, all swaps are forbidden, and vice versa.</summary>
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

    /// <summary>Cancels the prop, unless the press is on a button: the prop's own button cancels it by itself.</summary>
    void CancelSelectedProp()
    {
        if (!IsGuided && !World.Current.Ui.HasPress) BattlePropUseControl.instance.ResetPropUseState(delay: 0, success: false);
    }

    void ReportMoveToGuide()
    {
        if (IsGuided) MessageDispatcher.SendMessage(DispatcherName.TRY_SWAP_PIECE_SUCCESS);
    }

    /// <summary>Hides the selection after a while, but never during a touch, which may still become a move.</summary>
    void DetectSelectedSpriteInfo()
    {
        if (_autoHideSelectedTime <= 0 || World.Input.Now.IsDown) return;
        _autoHideSelectedTime -= World.Delta;
        if (_autoHideSelectedTime <= 0) HideSelectedTag();
    }

    /// <summary>Gets the cell under the finger, or the nearest of the cells that the tutorial wants tapped.</summary>
    (int Column, int Row) GetTappedCell(Vector2 position)
    {
        List<CoordinateInt>? wanted = BattlePropUseControl.instance.IsUsingProp ? _lockedSwapOrSingleClickPieces : _lockedDoubleClickPieces;
        if (!IsGuided || wanted is not { Count: > 0 }) return GetTouchPosColumnRow(position);
        Vector2 place = ToBoardCoordinates(position);
        CoordinateInt nearest = wanted.MinBy(Distance);
        return Distance(nearest) < HandReach ? (nearest.column, nearest.row) : GetTouchPosColumnRow(position);

        float Distance(CoordinateInt cell) => Vector2.Distance(place, new Vector2(cell.column + 0.5f, cell.row + 0.5f));
    }

    /// <summary>Converts a screen position into columns and rows, measured from the lower left corner of the board.</summary>
    static Vector2 ToBoardCoordinates(Vector2 position)
    {
        Vector2 place = World.Camera.Node.WorldPosition + (position / ScreenPosHelper.Size * 2 - Vector2.One) * World.Renderer.HalfSize;
        return place / new Vector2(Cof_TileWidth, Cof_TileHeight) + new Vector2(MatchDataPool.TotalNumColumns, MatchDataPool.TotalNumRows) / 2;
    }

    static bool IsCell(CoordinateInt cell) => cell.column >= 0;

    static bool IsAllowed(List<CoordinateInt>? own, List<CoordinateInt>? other, int column, int row) =>
        own is null ? other is null : MatchDataPool.isContainCoordinate(own, new CoordinateInt(column, row));
}
