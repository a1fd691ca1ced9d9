using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Displays a step of the guide.</summary>
public sealed partial class Permanent_Guide
{
    /// <summary>Sorting orders above the dark backdrop: the elements of the step, the gardener, and the hand.</summary>
    const int Selected = 5, Dialog = 10, Pointer = 11;

    /// <summary>Offset of the fingertip from the centre of a cell, so that the hand doesn't cover its content.</summary>
    static readonly Vector2 fingertip = new(0.2f, -0.3f);

    Node? highlightedPart;

    /// <summary>Removes the outline of the piece that the player should tap.</summary>
    Action? removeOutline;

    [Node("Tran_Main")] Node Tran_Main = null!;
    [Node("Tran_Main/Img_Mask")] Node Img_Mask = null!;
    [Node("Tran_Main/Img_Click")] MyButton Img_Click = null!;
    [Node("Tran_Main/Tran_Dialog")] Node Tran_Dialog = null!;
    [Node("Tran_Main/Tran_Dialog/Says/Txt_Des")] Label Txt_Des = null!;
    [Node("Tran_Main/Tran_Dialog/Btn_OK")] MyButton Btn_OK = null!;
    [Node("Tran_Main/Tran_Dialog/Btn_Skip")] MyButton Btn_Skip = null!;
    [Node("Tran_Main/Tran_Hand")] Node Tran_Hand = null!;
    [Node("Tran_Main/Tran_Hand/Way")] Node Way = null!;
    [Node("Tran_Main/Tran_Hand/Hand")] Figure Hand = null!;
    [Node("Tran_Main/Tran_Arrow")] Node Tran_Arrow = null!;
    [Node("Tran_Main/Tran_Arrow/Btn_Arrow")] MyButton Btn_Arrow = null!;

    static BattleManager? Battle => BattleHelper.IsInBattle ? BattleManager.instance : null;

    protected override void LateUpdate()
    {
        // No message is sent at the end of a swap that matches nothing.
        if (isMoving && GameDirector.getInstance().isWaitingForSwap()) ContinueGuide();
        // The part moves when the window is resized.
        if (highlightedPart.Exists()) PlaceArrow(highlightedPart);
    }

    void Load(ConfigGuide step)
    {
        Tran_Main.IsActive = true;
        Tran_Dialog.Position = GuideCells.Place(step.DialogPos);
        Util.SetCanvasSortingOrder(Tran_Dialog, SortingOrder + Dialog);
        Txt_Des.SetStr(step.GuidDes);
        Btn_OK.Node.IsActive = step.ShowOkBtn == 1;
        Btn_Skip.Node.IsActive = step.ShowSkip == 1;
        Img_Click.Node.IsActive = step.CanClickShade == 1;
        if (step.SelectedGameObject.Length > 0) Highlight(GameManager.instance.Window.CurrentWindow?.TargetUIBase?.GetGameObject(step.SelectedGameObject));
        if (Battle is { } battle) LoadBoard(battle, step);
        else Darken([]);
    }

    /// <summary>Highlights the cells of the step and accepts only the move that it requires.</summary>
    void LoadBoard(BattleManager battle, ConfigGuide step)
    {
        List<CoordinateInt> swap = GuideCells.Of(step.SwapPos), tap = GuideCells.Of(step.DoubleClickPos),
            use = GuideCells.Of(step.PropUsePos), seen = GuideCells.Of(step.SelectPos);
        Darken(use.Count > 0 ? use : [.. seen, .. swap is [var one, var other] ? GuideCells.MatchedBy(one, other) : tap]);
        battle.IsGuided = IsBattleGuiding;
        battle.EnableTouch(swap.Count + tap.Count + use.Count > 0);
        // An explanation can be left with any move once there was time to read it.
        if (step.CanClickShade == 1) Tween.Delay(battle.Attempt, ReadingTime, () =>
        {
            if (CurrentGuideConfig == step) battle.EnableTouch(true);
        });
        if (use.Count + swap.Count > 0) battle.LockSwapOrSingleClickPieces(use.Count > 0 ? use : swap);
        else if (tap.Count > 0) battle.LockDoubleClickPieces(tap);
        if (swap is [var from, var to]) Point(from, BattleHelper.GetPos(to.column, to.row) - BattleHelper.GetPos(from.column, from.row));
        else if (tap.Count > 0)
        {
            Point(tap[0], Vector2.Zero);
            Pieces? special = GameDirector.getInstance().piecesAtColumnRow(tap[0].column, tap[0].row);
            removeOutline = BattlePoolManager.instance.CreateReturnAction(BattleHelper.GetEffectPiecesOutline(special));
        }
        // A prop hits most of the cells from the one in the middle.
        else if (use.Count > 0) Point(use[use.Count / 2], Vector2.Zero);
    }

    void Unload()
    {
        Lighten();
        Tran_Hand.IsActive = Tran_Arrow.IsActive = false;
        if (highlightedPart.Exists()) Util.DestroyCanvas(highlightedPart);
        highlightedPart = null;
        if (Battle is not { } battle) return;
        removeOutline?.Invoke();
        removeOutline = null;
        battle.IsGuided = false;
        // The tap that ended the step has also selected a piece, without the player seeing it.
        battle.HideSelectedTag();
        battle.ClearAllLockedPieces();
        battle.EnableTouch(true);
    }

    void Darken(List<CoordinateInt> bright)
    {
        Img_Mask.IsActive = bright.Count == 0;
        if (bright.Count == 0) return;
        Battle!.SetClipInfo(bright, SortingOrder - 1);
        MsgSwapTipsInfoControl.instance.DrawHintLine(bright);
    }

    void Lighten()
    {
        if (Battle is null) return;
        Battle.ShowClipNode(false);
        MsgSwapTipsInfoControl.instance.ClearTipsLine();
    }

    /// <summary>Draws a part of the page above the dark backdrop, with an arrow that points at it from the centre of the screen.</summary>
    void Highlight(Node? part)
    {
        if (part is null) return;
        highlightedPart = part;
        Util.SetCanvasSortingOrder(part, SortingOrder + Selected);
        Util.SetCanvasSortingOrder(Tran_Arrow, SortingOrder + Pointer);
        Tran_Arrow.IsActive = true;
        PlaceArrow(part);
    }

    void PlaceArrow(Node part)
    {
        bool isHigh = Tran_Main.ToLocal(part.WorldPosition).Y > 0;
        Tran_Arrow.Rotation = isHigh ? 180 : 0;
        Tran_Arrow.Position = Tran_Arrow.Parent!.ToLocal(part.WorldPosition) + new Vector2(0, (part.Box?.Height ?? 0) / (isHigh ? -2 : 2));
    }

    /// <summary>Shows the hand swiping from a cell in a direction, or tapping on the cell if the direction is zero.</summary>
    void Point(CoordinateInt cell, Vector2 way)
    {
        Util.SetCanvasSortingOrder(Tran_Hand, SortingOrder + Pointer);
        Tran_Hand.IsActive = true;
        Vector2 place = BattleHelper.GetPos(cell.column, cell.row);
        Tran_Hand.WorldPosition = way == Vector2.Zero ? place + fingertip : place;
        Way.IsActive = way != Vector2.Zero;
        Way.WorldPosition = place + way / 2;
        Way.Rotation = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;
        Hand.Play(way == Vector2.Zero ? "click" : way.X > 0 ? "right" : way.X < 0 ? "left" : way.Y > 0 ? "up" : "down");
    }
}
