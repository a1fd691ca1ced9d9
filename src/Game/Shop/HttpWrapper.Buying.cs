namespace Hedgerow;

/// <summary>
/// Buying. What the player has confirmed stands in the player's record until the server has answered, and leaves it in the same save
/// that brings the goods: whenever the game ends in between, they come once, after the next sign-in.
/// </summary>
public sealed partial class HttpWrapper
{
    /// <summary>Lets the player buy something.</summary>
    /// <param name="source">What the goods are reported as.</param>
    /// <param name="onComplete">Gets what was bought, once the player has it.</param>
    /// <param name="isBroadcastMessage">Whether counters show the goods at once. Otherwise the caller lets them fly there.</param>
    public void StartPay(ERecordSundryType source, ShopInfo row, Action<ShopInfo>? onComplete = null, bool isBroadcastMessage = true)
    {
        if (!IsLogin) UIController.instance.ShowShopIsAway();
        else GameManager.instance.Window.ShowWindow("Page_PracticePurchase", [row, (Action)Confirm]);

        void Confirm()
        {
            // Who tries again after an answer that never came means the same purchase.
            if (Player.OpenPurchases.Find(open => open.Row.identifier == row.identifier) is not { } purchase)
            {
                purchase = new Purchase { Id = Guid.NewGuid().ToString("N"), Row = row, Source = source };
                Player.OpenPurchases.Add(purchase);
                UserDataManager.instance.SetUserDataDirty();
            }
            Settle(purchase, onComplete, isBroadcastMessage, isWaiting: true);
        }
    }

    /// <summary>Brings what was bought when the answer did not come any more.</summary>
    void SettlePurchases()
    {
        foreach (Purchase purchase in Player.OpenPurchases.ToArray())
        {
            bool isHome = GameManager.instance.Window.CurrentWindow?.WindowName == nameof(Page_City);
            Settle(purchase, isHome ? Page_PurchaseScucess.Show : null, isBroadcastMessage: !isHome, isWaiting: false);
        }
    }

    void Settle(Purchase purchase, Action<ShopInfo>? onComplete, bool isBroadcastMessage, bool isWaiting) =>
        HttpRequest(new Proto_ShopBuyReq { identifier = purchase.Row.identifier, order = purchase.Id }, reply =>
        {
            // The server may have heard of it: it is asked again.
            if (reply.RequestResult is EHttpRequestResult.Failed or EHttpRequestResult.TimeOut) return;
            if (Player.OpenPurchases.RemoveAll(open => open.Id == purchase.Id) == 0) return;
            UserDataManager.instance.SetUserDataDirty();
            if (reply.status != 0)
            {
                LogUtil.LogWarning($"The server does not sell {purchase.Row.identifier}: status {reply.status}");
                return;
            }
            UserDataManager.instance.SetTotalPaid(reply.total_paid);
            OnPaySuccess(purchase.Row, purchase.Source, onComplete, isBroadcastMessage);
        }, showLoading: isWaiting, showTips: isWaiting, alsoFailed: true);

    void OnPaySuccess(ShopInfo row, ERecordSundryType source, Action<ShopInfo>? onComplete, bool isBroadcastMessage)
    {
        UserDataManager player = UserDataManager.instance;
        purchased.Add(row.identifier);
        if (row.type == ShopType.SeasonPass) TimedEvents.instance.SeasonPass.Activate();
        else player.ChangePropCount(row.awards, source, isBroadcastMessage);
        player.SetChargeState(true);
        onComplete?.Invoke(row);
        RequestVipInfo();
        MessageDispatcher.SendMessage(null, DispatcherName.PURCHASE_SUCCESS, row);
    }
}

/// <summary>Something that the player has bought and the server has not confirmed yet.</summary>
public sealed class Purchase
{
    /// <summary>The number under which the server sells it once.</summary>
    public string Id = "";
    public ShopInfo Row = new();
    public ERecordSundryType Source;
}
