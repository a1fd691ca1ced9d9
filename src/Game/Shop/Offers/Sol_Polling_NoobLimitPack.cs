namespace Hedgerow;

/// <summary>The pack for newcomers, with the time left to buy it.</summary>
public sealed class Sol_Polling_NoobLimitPack : PackItemBase, IWidget, IPollingPack
{
    [Node("Tran_Content/LeftTime")] Countdown LeftTime = null!;
    [Node("Tran_Content/Btn_BuyGray")] Node Btn_BuyGray = null!;
    [Node("Tran_Content/Btn_BuyGray/Txt_Price")] Label Txt_PriceGray = null!;

    public void Load(PollingPackItemData pack)
    {
        InitData(pack.ShopInfo);
        HandleBuyBtnClick = () => Buy(pack.ShopInfo);
        Txt_PriceGray.Text = pack.ShopInfo.PriceText();
        LeftTime.Show(TimedEvents.instance.NewcomerPack.Countdown, whenOver: () =>
        {
            Btn_Buy.Node.IsActive = false;
            Btn_BuyGray.IsActive = true;
        });
    }

    protected override void OnInitData(ShopInfo row, List<Award> others) =>
        new WidgetRow<Sol_Award_Polling_NoobLimitPack>(Tran_PropAward).Show(others, static (widget, award) => widget.LoadData(award));

    /// <summary>Buys the pack. The player then returns to the page below, to use the coins there.</summary>
    static void Buy(ShopInfo row)
    {
        RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_限时礼包_购买项按钮, [row.identifier]);
        HttpWrapper.instance.StartPay(ERecordSundryType.来源_内购, row, static bought => Page_PurchaseScucess.Show(bought, staysOnPage: true));
    }
}
