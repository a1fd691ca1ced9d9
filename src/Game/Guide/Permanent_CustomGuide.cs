using System.Numerics;

namespace Hedgerow;

/// <summary>Directions in which a hand can point.</summary>
public enum ECustomGuideDataArrowDir { Up, Down, Left, Right }

/// <summary>The element that a guide points at. It is the only one that the player can press.</summary>
/// <param name="Id">Identifies the caller that shows the guide.</param>
/// <param name="SelectGo">The element. All others are blocked.</param>
/// <param name="Tips">Localisation key of the gardener's explanation. If empty, the gardener isn't shown.</param>
/// <param name="DialogY">Height of the gardener above the element.</param>
/// <param name="ArrowPos">Position of the hand relative to the centre of the element.</param>
/// <param name="Elsewhere">Called when the player taps anywhere else, for explanations that require no action.
/// Such taps are ignored until there has been time to read the text. If null, they are always ignored.</param>
public sealed record CustomGuideData(string Id, Node SelectGo, string Tips = "", float DialogY = 0, Vector2 ArrowPos = default, Action? Elsewhere = null)
{
    /// <summary>Called when the guide has closed, for whatever reason.</summary>
    public Action? Complete { get; init; }

    /// <summary>The rotation of the hand in degrees.</summary>
    public float ArrowRot { get; init; }

    /// <summary>Information for the caller. The overlay only uses <see cref="ArrowRot"/>.</summary>
    public ECustomGuideDataArrowDir ArrowDir { get; init; }

    /// <summary>Whether the hand and the gardener move with the element.</summary>
    public bool IsFollowSelectGo { get; init; } = true;
}

/// <summary>Shows a hand that taps on an element while the rest of the screen is dark. The caller must close it when the player has done so.</summary>
public sealed class Permanent_CustomGuide : SingletonWindow<Permanent_CustomGuide>
{
    /// <summary>Sorting orders above the dark backdrop: the element, and the hand in front of it.</summary>
    const int Selected = 5, Hand = 6;

    /// <summary>Horizontal position from which on the hand is mirrored, because it would leave the screen on the right.</summary>
    const float AtEdge = 350;

    /// <summary>Seconds that the hand and the gardener take from one element to the next.</summary>
    const float MoveTime = 0.35f;

    CustomGuideData? data;
    double shownSince;

    [Node("Img_Click")] MyButton Img_Click = null!;
    [Node("Tran_Canvas")] Node Tran_Canvas = null!;
    [Node("Tran_Canvas/Tran_DialogContent")] MotionPlayer Tran_DialogContent = null!;
    [Node("Tran_Canvas/Tran_DialogContent/Txt_Des")] Label Txt_Des = null!;
    [Node("Tran_Canvas/Tran_Arrow")] Node Tran_Arrow = null!;
    [Node("Tran_Canvas/Tran_Arrow/Hand")] Node hand = null!;
    [Node("Tran_Canvas/Tran_Arrow/Btn_Hand")] MyButton Btn_Hand = null!;

    public override bool IsBlockSystemBack => true;

    /// <summary>The element that the hand points at, or null while no guide is shown.</summary>
    public Node? Target => IsShow() ? data?.SelectGo : null;

    /// <summary>Shows a guide. If another one is shown, the hand and the gardener move to the new element.</summary>
    public void ShowCustomGuide(CustomGuideData guide)
    {
        bool isThere = Tran_DialogContent.Node.IsActiveInTree;
        Vector2 hand = Tran_Arrow.Position, gardener = Tran_DialogContent.Node.Position;
        End();
        data = guide;
        shownSince = Node.World.RealTime;
        Show();
        Util.SetCanvasSortingOrder(guide.SelectGo, SortingOrder + Selected);
        guide.SelectGo.GetOrAdd<ScrollBlocker>();
        Util.SetCanvasSortingOrder(Tran_Canvas, SortingOrder + Hand);
        Tran_DialogContent.Node.IsActive = guide.Tips.Length > 0;
        if (guide.Tips.Length > 0) Txt_Des.SetStr(guide.Tips);
        // If a tap anywhere is enough, the hand must not catch it.
        Img_Click.IsDefaultButton = guide.Elsewhere is not null;
        Btn_Hand.Node.IsActive = !Img_Click.IsDefaultButton;
        Place();
        if (!isThere) return;
        Tran_DialogContent.Play("say");
        Tran_DialogContent.Node.MoveFrom(gardener, MoveTime).Ease(Eases.InOutQuad);
        Tran_Arrow.MoveFrom(hand, MoveTime).Ease(Eases.InOutQuad);
    }

    /// <summary>Closes the guide if the given caller has shown it.</summary>
    public void CloseCustomGuide(string id)
    {
        if (data?.Id == id) Close();
    }

    protected override void Started()
    {
        Img_Click.Clicked += () =>
        {
            if (data?.Elsewhere is null) Permanent_Guide.Hop(hand);
            else if (Node.World.RealTime - shownSince >= Permanent_Guide.ReadingTime) data.Elsewhere();
        };
        // Pressing the hand presses the element that it points at.
        Btn_Hand.Clicked += () => data?.SelectGo.GetAll<MyButton>().FirstOrDefault()?.Click();
    }

    protected override void OnClose() => End();

    protected override void LateUpdate()
    {
        if (data is null) return;
        // Close the guide if a page covers the element: the player couldn't close that page through the dark backdrop.
        if (!data.SelectGo.Exists() || !data.SelectGo.IsActiveInTree || data.SelectGo.GetAbove<UIBase>() is not { IsFocusWindow: true }) Close();
        else if (data.IsFollowSelectGo) Place();
    }

    void End()
    {
        if (data is not { } ended) return;
        data = null;
        if (ended.SelectGo.Exists())
        {
            Util.DestroyCanvas(ended.SelectGo);
            ended.SelectGo.Get<ScrollBlocker>()?.Remove();
        }
        ended.Complete?.Invoke();
    }

    void Place()
    {
        Vector2 place = Tran_Canvas.ToLocal(data!.SelectGo.WorldPosition);
        Tran_Arrow.Position = place + data.ArrowPos;
        Tran_Arrow.Rotation = data.ArrowRot;
        Tran_Arrow.Scale = new Vector2(Tran_Arrow.Position.X > AtEdge ? -1 : 1, 1);
        Tran_DialogContent.Node.Position = new Vector2(0, place.Y + data.DialogY);
    }
}

/// <summary>Blocks drags and the mouse wheel on an element, so that the list around it doesn't scroll.</summary>
sealed class ScrollBlocker : Component, IDragHandler, IWheelHandler
{
    void IDragHandler.DragBegin(PointerEvent e) { }

    void IDragHandler.Drag(PointerEvent e) { }

    void IDragHandler.DragEnd(PointerEvent e) { }

    void IWheelHandler.PointerWheel(PointerEvent e) { }
}
