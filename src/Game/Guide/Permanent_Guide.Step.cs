using System.Collections;
using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Displays a step of the guide.</summary>
public sealed partial class Permanent_Guide
{
    /// <summary>Sorting orders above the dark backdrop: the cells and elements of the step with their effects, the gardener, and the hand.</summary>
    const int CellEffect = 2, Selected = 5, SelectedEffect = 6, Dialog = 10, Pointer = 11;

    /// <summary>Offset of the fingertip from the centre of a cell, so that the hand doesn't cover its content.</summary>
    static readonly Vector2 fingertip = new(0.2f, -0.3f);

    const float HopSize = 1.5f, HopTime = 0.35f;

    /// <summary>The effects of the step, which disappear with it.</summary>
    readonly List<Node> effects = [];

    /// <summary>The gardener's position in the template.</summary>
    Vector2 home;

    Node? highlightedPart;

    /// <summary>Removes the outline of the piece that the player should tap.</summary>
    Action? removeOutline;

    [Node("Tran_Main")] Node Tran_Main = null!;
    [Node("Tran_Main/Img_Mask")] Node Img_Mask = null!;
    [Node("Tran_Main/Img_Click")] MyButton Img_Click = null!;
    [Node("Tran_Main/Tran_Dialog")] Node Tran_Dialog = null!;
    [Node("Tran_Main/Tran_Dialog/Says")] MotionPlayer Says = null!;
    [Node("Tran_Main/Tran_Dialog/Says/Tran_Gardener_Match")] Figure Tran_Gardener_Match = null!;
    [Node("Tran_Main/Tran_Dialog/Says/Txt_Des")] Label Txt_Des = null!;
    [Node("Tran_Main/Tran_Dialog/Btn_OK")] MyButton Btn_OK = null!;
    [Node("Tran_Main/Tran_Dialog/Btn_Skip")] MyButton Btn_Skip = null!;
    [Node("Tran_Main/Tran_Hand")] Node Tran_Hand = null!;
    [Node("Tran_Main/Tran_Hand/Way")] Node Way = null!;
    [Node("Tran_Main/Tran_Hand/Hand")] Figure Hand = null!;
    [Node("Tran_Main/Tran_Arrow")] Node Tran_Arrow = null!;
    [Node("Tran_Main/Tran_Arrow/Btn_Arrow")] MyButton Btn_Arrow = null!;

    /// <summary>The motions of the gardener differ at the top and at the bottom of the screen.</summary>
    string Side => Tran_Dialog.Position.Y > 0 ? "top" : "down";

    static BattleManager? Battle => BattleHelper.IsInBattle ? BattleManager.instance : null;

    protected override void LateUpdate()
    {
        // No message is sent at the end of a swap that matches nothing.
        if (isMoving && GameDirector.getInstance().isWaitingForSwap()) ContinueGuide();
        // The part moves when the window is resized.
        if (highlightedPart.Exists()) PlaceArrow(highlightedPart);
        if (Node.World.Input.Now.WentUp && Tran_Main.IsActive && IsShownFor(ComingTime)) Hop();
    }

    /// <summary>Answers a press that isn't what the step requires: the hand or arrow hops, to show where to press.</summary>
    void Hop()
    {
        Hop(Tran_Hand);
        Hop(Tran_Arrow);
        // The hand fades out between two swipes.
        if (Hand.Playback.Current is { } motion) Hand.Play(motion.Name);
    }

    internal static void Hop(Node pointer)
    {
        // The previous hop may not have ended yet.
        pointer.World.Tweens.KillAll(pointer);
        pointer.Scale = new Vector2(HopSize);
        pointer.ScaleTo(1, HopTime).Ease(Eases.OutBack);
    }

    void Load(ConfigGuide step)
    {
        bool isDark = Tran_Main.IsActiveInTree;
        Tran_Main.IsActive = true;
        LoadDialog(step);
        LoadCharacter(step);
        Btn_OK.Node.IsActive = step.ShowOkBtn == 1;
        Btn_Skip.Node.IsActive = step.ShowSkip == 1;
        Img_Click.Node.IsActive = step.CanClickShade == 1;
        // Another page may have opened meanwhile, for example to confirm a purchase.
        string page = step.TriggerTag == InBattle ? nameof(Page_Battle) : step.TriggerTag;
        if (step.SelectedGameObject.Length > 0) Highlight(GameManager.instance.Window.GetWindow(page)?.TargetUIBase?.GetGameObject(step.SelectedGameObject));
        if (Battle is { } battle) LoadBoard(battle, step);
        else Darken([]);
        // Between two steps, the screen would be brighter or darker for a moment.
        if (isDark) Battle?.FinishShade();
        if (CurrentGuideType == EGuideType.BattleProp && step.PropID.Length == 0) LogUtil.LogError($"Step {step.Id} of the guide needs a PropID");
        if (highlightedPart?.Box is { } box && CurrentGuideType is EGuideType.BattleProp or EGuideType.BattleSkill)
            AddEffect(CurrentGuideType == EGuideType.BattleProp ? "fx_ui_guide_tool" : "fx_ui_guide_skill", highlightedPart, SelectedEffect, box.Center);
    }

    /// <summary>Shows the text. The gardener comes in, unless she is still there from the previous step.</summary>
    void LoadDialog(ConfigGuide step)
    {
        bool isThere = Tran_Dialog.IsActive;
        Tran_Dialog.IsActive = Says.Node.IsActive = true;
        Tran_Dialog.Position = GuideCells.Place(step.DialogPos);
        Util.SetCanvasSortingOrder(Tran_Dialog, SortingOrder + Dialog);
        Txt_Des.SetStr(step.GuidDes);
        Says.Play(isThere ? "say" : $"{Side}_in");
    }

    /// <summary>Places the gardener and plays her motion. If the step doesn't name her, she stands beside the text and breathes.</summary>
    void LoadCharacter(ConfigGuide step)
    {
        Node gardener = Tran_Gardener_Match.Node;
        bool isNamed = step.Character1 == gardener.Name;
        Vector3 angles = GuideCells.Vector(isNamed ? step.Character1Rotation : "");
        gardener.Position = isNamed && step.Character1Pos.Length > 0 ? GuideCells.Place(step.Character1Pos) : home;
        (gardener.Rotation, gardener.Scale) = (angles.Z, new Vector2(MathF.Cos(angles.Y * MathF.PI / 180), 1));
        if (isNamed && step.Character1Action.Length > 0) Tran_Gardener_Match.Play(step.Character1Action, () => Tran_Gardener_Match.Play("breathe"));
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
        else if (use.Count > 0)
        {
            // The table chooses the target by listing it first. Of all cells with something of a kind, a prop hits most from the one in the middle.
            CoordinateInt target = use[GuideCells.IsList(step.PropUsePos) ? 0 : use.Count / 2];
            Point(target, Vector2.Zero);
            if (step.PropID != ItemId.Glove) AddEffect("fx_ui_guide_click", null, CellEffect, BattleHelper.GetPos(target.column, target.row));
        }
    }

    void AddEffect(string name, Node? parent, int order, Vector2 place = default)
    {
        if (ResourceManager.instance.LoadEffect(name, parent, SortingOrder + order, place) is { } effect) effects.Add(effect);
    }

    /// <summary>Fades out the buttons and lets the gardener leave. A copy of her plays the motion,
    /// so that the next step or move doesn't have to wait.</summary>
    void LeaveDialog()
    {
        if (!Tran_Dialog.IsActiveInTree) return;
        Tran_Dialog.IsActive = Says.Node.IsActive = false;
        if (ResourceManager.instance.LoadGameObject("GardenerSays", GameManager.instance.RootCanvas!.Node, Tran_Dialog.Position) is not { } leaving) return;
        Util.SetCanvasSortingOrder(leaving, SortingOrder + Dialog);
        leaving.Find("Txt_Des")!.Get<Label>()!.Text = Txt_Des.Text;
        leaving.Get<MotionPlayer>()!.Play($"{Side}_out", leaving.Destroy);
    }

    void Unload()
    {
        Lighten();
        Tran_Hand.IsActive = Tran_Arrow.IsActive = false;
        Node? explained = highlightedPart;
        highlightedPart = null;
        if (explained.Exists()) GameManager.instance.Run(PutBack(explained));
        if (Battle is not { } battle) return;
        removeOutline?.Invoke();
        removeOutline = null;
        battle.IsGuided = false;
        // The tap that ended the step has also selected a piece, without the player seeing it.
        battle.HideSelectedTag();
        battle.ClearAllLockedPieces();
        battle.EnableTouch(true);
    }

    /// <summary>Puts an element back behind the dark backdrop. If the guide has ended, waits until the backdrop has faded out or another page opens,
    /// because the element would be dark for a moment.</summary>
    IEnumerator PutBack(Node part)
    {
        while (!Node.IsActive && Node.InactiveAlpha > 0 && part.GetAbove<UIBase>() is { IsFocusWindow: true }) yield return null;
        // The next guide may already explain it.
        if (part != highlightedPart) Util.DestroyCanvas(part);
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
        foreach (Node effect in effects) effect.Destroy();
        effects.Clear();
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
        Tran_Arrow.WorldPosition = part.Box is { } box ? part.ToWorld(new Vector2(box.Center.X, isHigh ? box.Min.Y : box.Max.Y)) : part.WorldPosition;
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
        Way.Rotation = Util.AngleOf(way);
        Hand.Play(way == Vector2.Zero ? "click" : way.X > 0 ? "right" : way.X < 0 ? "left" : way.Y > 0 ? "up" : "down");
    }
}
