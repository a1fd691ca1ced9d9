namespace Hedgerow;

/// <summary>
/// Buying. What is sold is a row in content/data/shop/ShopInfo.json, with its place in the shop in ShopLocalConfig.json beside it.
/// Nobody ever pays: <see cref="Page_PracticePurchase"/> says so and asks.
/// What the player has confirmed stands in the player's record until the server has answered, and leaves it in the same save
/// that brings the goods: whenever the game ends in between, they come once, after the next sign-in.
/// </summary>
public sealed partial class HttpWrapper
{
    /// <summary>Lets the player buy something.</summary>
    /// <param name="source">What the goods are reported as.</param>
    /// <param name="onComplete">Gets what was bought, once the player has it.</param>
    /// <param name="isBroadcastMessage">Whether counters show the goods at once. Otherwise the caller lets them fly there.</param>
    /// <param name="ranOut">What has run out where it is bought, and comes with it: lives, or moves.</param>
    public void StartPay(ERecordSundryType source, ShopInfo row,
        Action<ShopInfo>? onComplete = null, bool isBroadcastMessage = true, EPollingPos? ranOut = null)
    {
        if (!IsLogin) UIController.instance.ShowShopIsAway();
        else GameManager.instance.Window.ShowWindow(nameof(Page_PracticePurchase), [row, (Action)Confirm]);

        void Confirm()
        {
            // Who tries again after an answer that never came means the same purchase.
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

    /// <summary>Brings what was bought when the answer did not come any more.</summary>
    void SettlePurchases()
    {
        foreach (Purchase purchase in Player.OpenPurchases.ToArray())
        {
            bool isHome = GameManager.instance.Window.CurrentWindow?.WindowName == nameof(Page_City);
            Settle(purchase, isHome ? Page_PurchaseScucess.Show : null, isBroadcastMessage: !isHome, isWaiting: false, isNew: false);
        }
    }

    /// <param name="isNew">Whether the server is asked for the first time.</param>
    void Settle(Purchase purchase, Action<ShopInfo>? onComplete, bool isBroadcastMessage, bool isWaiting, bool isNew) =>
        HttpRequest(new Proto_ShopBuyReq { identifier = purchase.Row.identifier, order = purchase.Id }, reply =>
        {
            // Only what never left this machine is over without an answer. The server may have heard of everything else: it is asked again.
            bool isUnsent = isNew && reply.RequestResult is EHttpRequestResult.NoInternet or EHttpRequestResult.NoURL;
            if (reply.RequestResult != EHttpRequestResult.Success && !isUnsent) return;
            if (reply.status == ProtoResponseBase.NotAllowed)
            {
                // The next sign-in may be one that the server knows.
                if (isWaiting) Permanent_Tips.instance.Show("quest_net_fail", "quest_net_text");
                return;
            }
            // A pass belongs to a season. Between two of them it waits for a later sign-in.
            if (reply.status == 0 && purchase.Row.type == ShopType.SeasonPass && !TimedEvents.instance.SeasonPass.IsOn) return;
            if (Player.OpenPurchases.RemoveAll(open => open.Id == purchase.Id) == 0) return;
            UserDataManager.instance.SetUserDataDirty();
            if (isUnsent) return;
            if (reply.status != 0)
            {
                LogUtil.LogWarning($"The server does not sell {purchase.Row.identifier}: status {reply.status}");
                if (isWaiting) Permanent_Tips.instance.Show("shop_sold_out");
                RequestCatalogue();
                return;
            }
            UserDataManager.instance.SetTotalPaid(reply.total_paid);
            // Whoever goes on with the level uses them. Those of a level that was left wait for the next one.
            if (purchase.RanOut == EPollingPos.BattleReborn_Step)
                UserDataManager.instance.ChangePropCount(ItemId.FiveMoves, 1, ERecordSundryType.None, isBroadcastMessage: false);
            if (purchase.RanOut == EPollingPos.EnergyStore_Energy)
                UserDataManager.instance.FillEnergy(ERecordSundryType.复活类型_购买复活礼包, isBroadcastMessage: true);
            OnPaySuccess(purchase.Row, purchase.Source, onComplete, isBroadcastMessage);
        }, showLoading: isWaiting, showTips: isWaiting, alsoFailed: true);

    void OnPaySuccess(ShopInfo row, ERecordSundryType source, Action<ShopInfo>? onComplete, bool isBroadcastMessage)
    {
        UserDataManager player = UserDataManager.instance;
        told.Purchased.Add(row.identifier);
        if (row.type == ShopType.SeasonPass) TimedEvents.instance.SeasonPass.Activate();
        else player.ChangePropCount(row.awards, source, isBroadcastMessage);
        player.SetChargeState(true);
        onComplete?.Invoke(row);
        RequestVipInfo();
        MessageDispatcher.SendMessage(null, DispatcherName.PURCHASE_SUCCESS, row);
    }
}

/// <summary>Something that the player has bought and the server has not confirmed yet.</summary>
public sealed class Purchase : Owed
{
    public ShopInfo Row = new();
    public ERecordSundryType Source;

    /// <summary>What had run out where it was bought, and comes with it.</summary>
    public EPollingPos? RanOut;
}
