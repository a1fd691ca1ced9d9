using System.Numerics;

namespace Hedgerow;

/// <summary>The one thing that a player shall press now.</summary>
/// <param name="Id">Who guides.</param>
/// <param name="SelectGo">The thing; all others are out of reach.</param>
/// <param name="Tips">Key of what the gardener says to it; without one she stays away.</param>
/// <param name="DialogY">How far above the thing she stands.</param>
/// <param name="ArrowPos">Where the hand points, seen from the middle of the thing.</param>
/// <param name="Elsewhere">What a tap beside the thing does: who only has something to look at may tap anywhere, once it can be read.
/// Without it such a tap does nothing.</param>
public sealed record CustomGuideData(string Id, Node SelectGo, string Tips = "", float DialogY = 0, Vector2 ArrowPos = default, Action? Elsewhere = null);

/// <summary>A hand taps on something while the rest of the screen lies in the dark. Whoever shows it closes it when the player has followed.</summary>
public sealed class Permanent_CustomGuide : SingletonWindow<Permanent_CustomGuide>
{
    /// <summary>Above the dark: the thing, and over it the hand.</summary>
    const int Selected = 5, Hand = 6;

    /// <summary>Further right the hand would leave the screen: there it comes from the left.</summary>
    const float AtEdge = 350;

    CustomGuideData? data;
    double shownSince;

    [Node("Img_Click")] MyButton Img_Click = null!;
    [Node("Tran_Canvas")] Node Tran_Canvas = null!;
    [Node("Tran_Canvas/Tran_DialogContent")] MotionPlayer Tran_DialogContent = null!;
    [Node("Tran_Canvas/Tran_DialogContent/Txt_Des")] Label Txt_Des = null!;
    [Node("Tran_Canvas/Tran_Arrow")] Node Tran_Arrow = null!;
    [Node("Tran_Canvas/Tran_Arrow/Btn_Hand")] MyButton Btn_Hand = null!;

    public override bool IsBlockSystemBack => true;

    /// <summary>What it points at; none while nobody is guided.</summary>
    public Node? Target => IsShow() ? data?.SelectGo : null;

    public void ShowCustomGuide(CustomGuideData guide)
    {
        Lower();
        data = guide;
        shownSince = Node.World.RealTime;
        Show();
        Util.SetCanvasSortingOrder(guide.SelectGo, SortingOrder + Selected);
        guide.SelectGo.GetOrAdd<HeldStill>();
        Util.SetCanvasSortingOrder(Tran_Canvas, SortingOrder + Hand);
        Tran_DialogContent.Node.IsActive = guide.Tips.Length > 0;
        if (guide.Tips.Length > 0) Txt_Des.SetStr(guide.Tips);
        // Where any tap will do, the hand is in no one's way.
        Img_Click.IsWayOn = guide.Elsewhere is not null;
        Btn_Hand.Node.IsActive = !Img_Click.IsWayOn;
        Place();
    }

    /// <summary>Ends the guiding of somebody; another's goes on.</summary>
    public void CloseCustomGuide(string id)
    {
        if (data?.Id == id) Close();
    }

    protected override void Started()
    {
        Img_Click.Clicked += () =>
        {
            if (Node.World.RealTime - shownSince >= Permanent_Guide.ReadingTime) data?.Elsewhere?.Invoke();
        };
        // Who taps on the hand means what it points at.
        Btn_Hand.Clicked += () => data?.SelectGo.GetAll<MyButton>().FirstOrDefault()?.Click();
    }

    protected override void OnClose() => Lower();

    protected override void LateUpdate()
    {
        if (data is null) return;
        // A page over the thing could not be closed from below the dark.
        if (data.SelectGo.Exists() && data.SelectGo.IsActiveInTree && data.SelectGo.GetAbove<UIBase>() is { IsFocusWindow: true }) Place();
        else Close();
    }

    void Lower()
    {
        if (data?.SelectGo is { } thing && thing.Exists())
        {
            Util.DestroyCanvas(thing);
            thing.Get<HeldStill>()?.Remove();
        }
        data = null;
    }

    void Place()
    {
        Vector2 place = Tran_Canvas.ToLocal(data!.SelectGo.WorldPosition);
        Tran_Arrow.Position = place + data.ArrowPos;
        Tran_Arrow.Scale = new Vector2(Tran_Arrow.Position.X > AtEdge ? -1 : 1, 1);
        Tran_DialogContent.Node.Position = new Vector2(0, place.Y + data.DialogY);
    }
}

/// <summary>Keeps a thing in its place: no drag on it and no wheel moves the list around it.</summary>
sealed class HeldStill : Component, IDragHandler, IWheelHandler
{
    void IDragHandler.DragBegin(PointerEvent e) { }

    void IDragHandler.Drag(PointerEvent e) { }

    void IDragHandler.DragEnd(PointerEvent e) { }

    void IWheelHandler.PointerWheel(PointerEvent e) { }
}
