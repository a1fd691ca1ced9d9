namespace Hedgerow;

/// <summary>
/// Purchases. Everything for sale is a row in content/data/shop/ShopInfo.json. Its place in the shop is defined in ShopLocalConfig.json beside it.
/// No real money is involved, and <see cref="Page_PracticePurchase"/> tells the player so before they confirm.
/// A confirmed purchase is stored in the player's data until the server has replied. It is removed in the same save that adds the goods,
/// so they arrive exactly once, after the next sign-in, even if the game ends at any point in between.
/// </summary>
public sealed partial class HttpWrapper
{
    /// <summary>Seconds until the page that follows a purchase uses the shade, even if the page of the offer closes first.</summary>
    const float FollowTime = 0.25f;

    /// <summary>Starts a purchase.</summary>
    /// <param name="source">The source under which the goods are reported.</param>
    /// <param name="onComplete">Called with the purchased row when the player has received the goods.</param>
    /// <param name="isBroadcastMessage">Whether the counters show the goods at once. Otherwise the caller lets the goods fly to them.</param>
    /// <param name="ranOut">The resource that the player has run out of, lives or moves. The purchase includes it.</param>
    public void StartPay(ERecordSundryType source, ShopInfo row,
        Action<ShopInfo>? onComplete = null, bool isBroadcastMessage = true, EPollingPos? ranOut = null)
    {
        if (!IsLogin) UIController.instance.ShowShopIsAway();
        else GameManager.instance.Window.ShowWindow(nameof(Page_PracticePurchase), [row, (Action)Confirm]);

        void Confirm()
        {
            // If the server never replied, another try counts as the same purchase.
            Purchase? purchase = Player.OpenPurchases.Find(open => open.Row.identifier == row.identifier);
            bool isNew = purchase is null;
            if (purchase is null)
            {
                purchase = new Purchase { Id = Guid.NewGuid().ToString("N"), Row = row, Source = source };
                Player.OpenPurchases.Add(purchase);
            }
            purchase.RanOut = ranOut;
            UserDataManager.instance.SetUserDataDirty();
            Settle(purchase, onComplete, isBroadcastMessage, isWaiting: true, isNew);
        }
    }

    /// <summary>Completes purchases for which the server's reply never arrived.</summary>
    void CompletePurchases()
    {
        // A newer version of the game may have sold items on another machine that this one doesn't know yet.
        foreach (Purchase purchase in Player.OpenPurchases.FindAll(static open => CommonHelper.KnowsItems(open.Row.awards)))
            Settle(purchase, null, isBroadcastMessage: true, isWaiting: false, isNew: false);
    }

    /// <param name="isNew">Whether this is the first request for the purchase.</param>
    void Settle(Purchase purchase, Action<ShopInfo>? onComplete, bool isBroadcastMessage, bool isWaiting, bool isNew) =>
        HttpRequest(new Proto_ShopBuyReq { identifier = purchase.Row.identifier, order = purchase.Id }, reply =>
        {
            Delay(FollowTime, static () => Permanent_Shade.instance.ReleaseFor(nameof(Purchase)));
            // Only a request that was never sent can be dropped without a reply. The server may have received any other, so it is sent again later.
            bool isUnsent = isNew && reply.RequestResult is EHttpRequestResult.NoInternet or EHttpRequestResult.NoURL;
            if (reply.RequestResult != EHttpRequestResult.Success && !isUnsent) return;
            if (reply.status == ProtoResponseBase.NotAllowed)
            {
                // Keep the purchase: the server may accept the next sign-in.
                if (isWaiting) Permanent_Tips.instance.Show("quest_net_fail", "quest_net_text");
                return;
            }
            // A season pass needs a season. Between two seasons, keep the purchase for a later sign-in.
            if (reply.status == 0 && purchase.Row.type == ShopType.SeasonPass && !TimedEvents.instance.SeasonPass.IsOn) return;
            if (Player.OpenPurchases.RemoveAll(open => open.Id == purchase.Id) == 0) return;
            UserDataManager.instance.SetUserDataDirty();
            if (isUnsent) return;
            if (reply.status != 0)
            {
                LogUtil.LogWarning($"The server rejected the purchase of {purchase.Row.identifier}: status {reply.status}");
                if (isWaiting) Permanent_Tips.instance.Show("shop_sold_out");
                RequestCatalogue();
                return;
            }
            // Thank for a late purchase only if the player is at home now, not in the next level. The season pass has its own celebration.
            if (!isWaiting && purchase.Row.type != ShopType.SeasonPass && GameManager.instance.Scene.CurrentSceneType == ESceneType.CityScene)
            {
                Page_City? home = GameManager.instance.Window.GetUIBase<Page_City>();
                bool hasLives = purchase.RanOut == EPollingPos.EnergyStore_Energy;
                onComplete = ThankInTurn(home, hasLives ? Page_PurchaseScucess.ShowWithLives : Page_PurchaseScucess.Show);
                // The page in front of the home page may show the coins.
                isBroadcastMessage = home is { IsInFront: false };
            }
            UserDataManager.instance.SetTotalPaid(reply.total_paid);
            // The moves are used if the player continues the level. If the level was left, they are kept for the next one.
            if (purchase.RanOut == EPollingPos.BattleReborn_Step)
                UserDataManager.instance.ChangePropCount(ItemId.FiveMoves, 1, ERecordSundryType.None, isBroadcastMessage: false);
            if (purchase.RanOut == EPollingPos.EnergyStore_Energy)
                UserDataManager.instance.FillEnergy(ERecordSundryType.复活类型_购买复活礼包, isBroadcastMessage);
            OnPaySuccess(purchase.Row, purchase.Source, onComplete, isBroadcastMessage);
        }, showLoading: isWaiting, showTips: isWaiting, alsoFailed: true);

    /// <summary>Lets the player close the open page first. Several purchases are shown one after another.</summary>
    /// <param name="home">The home page, or null if it hasn't opened yet.</param>
    static Action<ShopInfo> ThankInTurn(Page_City? home, Action<ShopInfo> thank) => home is null ? thank : row =>
        home.AddCityAction(ECityActionId.ThankForPurchase, ECityActionType.OpenWindow, data =>
        {
            thank(row);
            home.CompleteCityAction(data);
        }, isAllowDumplicated: true, openWindowName: nameof(Page_PurchaseScucess));

    void OnPaySuccess(ShopInfo row, ERecordSundryType source, Action<ShopInfo>? onComplete, bool isBroadcastMessage)
    {
        UserDataManager player = UserDataManager.instance;
        serverState.Purchased.Add(row.identifier);
        if (row.type is ShopType.FirstComeback or ShopType.SecondComeback) OnRebornPurchased();
        if (row.type == ShopType.LimitPack) MessageDispatcher.SendMessage(DispatcherName.LIMIT_PACK_PURCHASE_COMPLETE);
        if (row.type == ShopType.SeasonPass) TimedEvents.instance.SeasonPass.Activate();
        else player.ChangePropCount(row.awards, source, isBroadcastMessage);
        player.SetChargeState(true);
        onComplete?.Invoke(row);
        RequestVipInfo();
        MessageDispatcher.SendMessage(null, DispatcherName.PURCHASE_SUCCESS, row);
    }
}

/// <summary>A purchase that the server hasn't confirmed yet.</summary>
public sealed class Purchase : PendingDelivery
{
    public ShopInfo Row = new();
    public ERecordSundryType Source;

    /// <summary>The resource that the player had run out of, if any. The purchase includes it.</summary>
    public EPollingPos? RanOut;
}
