namespace Hedgerow;

/// <summary>Tells players who haven't bought anything yet about the benefits of VIPs.</summary>
public sealed class Page_NoAds : PopupPage
{
    [Node("SafePanel/Frame/Btn_Goto")] MyButton Btn_Goto = null!;

    public override void InitData(object?[]? args)
    {
        MemoryHelper.SetNoAdsFlag(true);
        this.Subscribe(DispatcherName.CLOSE_NOADS, OnCloseBtnClick);
        Btn_Goto.Clicked += () => ReturnBack(1, () => UIController.instance.ShowGoldStoreWindow());
    }
}
