namespace Hedgerow;

/// <summary>Payments with coins.</summary>
public static class CoinPayment
{
    /// <summary>Charges the player some coins. If they have too few, opens the coin shop instead and returns false.</summary>
    /// <param name="itemId">The item bought, for analytics.</param>
    public static bool Pay(int price, ERecordSundryType source, string itemId = "", int count = 0)
    {
        if (!UserDataManager.instance.IsGoldEnough(price))
        {
            UIController.instance.ShowGoldStoreWindow();
            return false;
        }
        UserDataManager.instance.ChangeGold(-price, source, itemId, count, isBroadcastMessage: true);
        return true;
    }

    /// <summary>Continues when the player has seen the price being deducted. Blocks input until then.</summary>
    public static void WaitForCounter(Component page, Action then)
    {
        IDisposable block = GameManager.instance.Window.Block(page);
        page.Delay(Sol_CommonGold.PayTime, () =>
        {
            block.Dispose();
            then();
        });
    }
}
