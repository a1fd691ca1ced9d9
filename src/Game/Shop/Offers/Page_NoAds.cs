namespace Hedgerow;

/// <summary>Tells players who have bought nothing yet what friends of the garden have.</summary>
public sealed class Page_NoAds : PopupPage
{
    [Node("SafePanel/Frame/Btn_Goto")] MyButton Btn_Goto = null!;

    public override void InitData(object?[]? args)
    {
        MemoryHelper.SetNoAdsFlag(true);
        this.Hear(DispatcherName.CLOSE_NOADS, OnCloseBtnClick);
        Btn_Goto.Clicked += () => ReturnBack(1, () => UIController.instance.ShowGoldStoreWindow());
    }
}
