namespace Hedgerow;

/// <summary>The amount that rises from an award when it is collected, and disappears after two seconds.</summary>
public sealed class Sol_GoldFlyTips : Component, IWidget
{
    const float Rise = 100, RiseTime = 2, FadeTime = 0.8f, StayTime = 1.2f;

    [Node("Txt_GetGold")] Label Txt_GetGold = null!;

    public void InitData(AwardObjBase sol, int sortingOrder)
    {
        Node text = Txt_GetGold.Node;
        Txt_GetGold.SetPropStr(sol.Award);
        Util.SetCanvasSortingOrder(text, sortingOrder);
        text.WorldPosition = sol.Node.WorldPosition;
        text.Alpha = 0;
        text.FadeTo(1, FadeTime);
        text.MoveBy(new(0, Rise), RiseTime);
        Delay(StayTime, () => text.FadeTo(0, FadeTime).OnDone(Node.Destroy));
    }
}
