namespace Hedgerow;

/// <summary>How pages let the player pay with coins.</summary>
public static class Purse
{
    /// <summary>Takes coins for something. Who has too few is shown where there are more, and pays nothing.</summary>
    /// <param name="itemId">What is bought, for the report.</param>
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
}
