/*
 * Sells the season pass and follows the purchase through to its confirmation. InitData ties the
 * page to the season's countdown and registers ShowButton for changes of the season's data, and
 * ShowButton picks the button from the time left and the ownership of the pass. Activate starts
 * the payment, whose callback leaves the page before it announces the purchase.
 */
namespace Hedgerow;

/// <summary>Shows the benefits of the season pass and lets the player activate it.</summary>
public class Page_BattlePassActivityBuy : PopupPage
{
    [Node("SafePanel/Tran_Content/Btn_Activate")] MyButton Btn_Activate = null!;
    [Node("SafePanel/Tran_Content/Btn_Finish")] MyButton Btn_Finish = null!;
    [Node("SafePanel/Tran_Content/Time")] Countdown Time = null!;

    public Page_BattlePassActivityBuy() => IsHandleShadeClick = true;

    static SeasonPass Season => TimedEvents.instance.SeasonPass;

    public override void InitData(object?[]? args)
    {
        Season.Show(this, Time);
        this.Watch(DispatcherName.UPDATE_BATTLEPASSACTIVITY_DATA, ShowButton);
    }

    protected override void OnLoadedUIObj()
    {
        Btn_Activate.Clicked += Activate;
        Btn_Finish.Clicked += static () => Permanent_FloatTips.instance.ShowFloatTips(new FloatTipsData
        {
            Content = GameManager.instance.Localize.GetLocalizeValue("rise_text03"),
        });
    }

    /// <summary>Hides the activation button if the player has the pass,
    /// and replaces it after the season has ended, because the pass is no longer available.</summary>
    void ShowButton()
    {
        // Zero seconds left already counts as ended. With 60 seconds left and the pass owned, both
        // buttons are hidden; with 0 left, Btn_Finish shows even to an owner.
        bool isRunning = CustomTimer.instance.GetLeftTime(Season.Countdown) > 0;
        Btn_Activate.Node.IsActive = isRunning && !Season.IsBattlePassActivate;
        Btn_Finish.Node.IsActive = !isRunning;
    }

    void Activate()
    {
        // Without a shop row there is nothing to pay for, so neither the click record nor the
        // payment is reached.
        if (HttpWrapper.instance.RowOf(ShopType.SeasonPass) is not { } pass)
        {
            GameManager.instance.Window.ShowWindow(nameof(Page_NoNetTips));
            return;
        }
        RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_通行证_购买项按钮, [pass.identifier]);
        // The ranOut position is passed only while a lost level can still be continued, otherwise
        // null.
        HttpWrapper.instance.StartPay(ERecordSundryType.复活类型_购买通行证, pass,
            _ => ReturnBack(1, static () =>
            {
                MessageDispatcher.SendMessage(DispatcherName.BUY_BATTLEPASS_COMPLETE);
                GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassBuyOver));
            }),
            ranOut: BattleHelper.CanContinueLevel ? EPollingPos.BattleReborn_Step : null);
    }
}
