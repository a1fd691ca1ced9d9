/*
 * Fills the page from a timed pack's catalogue row, keeps the buy button in step with whether the
 * pack is still on, and passes the purchase to HttpWrapper, which calls back once the goods are in
 * the player's data.
 */
namespace Hedgerow;

/// <summary>Offers a limited-time pack.</summary>
public sealed class Page_LimitPack : PopupPage
{
    [Node("SafePanel/Frame/Txt_Title")] Label Txt_Title = null!;
    [Node("SafePanel/Frame/Image_Icon/Img_Coins")] Image Img_Coins = null!;
    [Node("SafePanel/Frame/Txt_Gold")] Label Txt_Gold = null!;
    [Node("SafePanel/Frame/Tran_Awards")] Node Tran_Awards = null!;
    [Node("SafePanel/Frame/Countdown")] Countdown countdown = null!;
    [Node("SafePanel/Frame/Btn_Buy")] MyButton Btn_Buy = null!;
    [Node("SafePanel/Frame/Btn_Buy/Txt_Price")] Label Txt_Price = null!;

    /// <param name="args">The pack. By default, <see cref="TimedEvents.LimitPack"/>.</param>
    public override void InitData(object?[]? args)
    {
        // Only an array of exactly one TimedPack selects that pack; null, empty or longer
        // arguments fall back to the default.
        TimedPack offer = args is [TimedPack given] ? given : TimedEvents.instance.LimitPack;
        if (!offer.IsOn || offer.Row is not { } row)
        {
            // The offer ended just when the player opened the page.
            ReturnBack();
            return;
        }
        Txt_Title.SetStr(row.title);
        Img_Coins.ShowLogo(row);
        (Award? coins, List<Award> others) = row.Parts();
        Txt_Gold.ShowCoins(coins);
        new WidgetRow<Sol_Award_LimitPack>(Tran_Awards).Show(others, static (widget, award) => widget.LoadData(award));
        Txt_Price.Text = row.PriceText();
        offer.Show(this, countdown);
        // Timed packs share this message, so the handler checks IsOn again instead of assuming
        // that this offer has ended.
        this.Subscribe(offer.Message, () => Btn_Buy.Node.IsActive = offer.IsOn);
        Btn_Buy.Clicked += () =>
        {
            RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_限时礼包_购买项按钮, [row.identifier]);
            // The counters are not told about the goods here, because OnBought presents them.
            HttpWrapper.instance.StartPay(ERecordSundryType.来源_内购, row, OnBought, isBroadcastMessage: false);
        };
    }

    /// <summary>
    /// OnPaySuccess has already added the awards, so adding them here would grant them twice.
    /// </summary>
    void OnBought(ShopInfo row) => ReturnBack(1, () => new GeneralAwardData(CommonHelper.ConvertAwards(row.awards)).Show());
}
