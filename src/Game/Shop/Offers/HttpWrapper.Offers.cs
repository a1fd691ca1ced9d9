using System.Globalization;

namespace Hedgerow;

/// <summary>Offers that depend on how much the player has paid so far.</summary>
public sealed partial class HttpWrapper
{
    /// <summary>The total payments from which a player is no longer a new customer, and from which there are no more offers.</summary>
    const float FirstPaid = 0.99f, MuchPaid = 9.99f;

    /// <summary>Whether the player has bought anything for money.</summary>
    public bool HasPaid => UserDataManager.instance.GetTotalPaid() >= FirstPaid;

    /// <summary>The first row of a type, or null.</summary>
    public ShopInfo? RowOf(string type) => ShopInfos.Find(row => row.type == type);

    /// <summary>Offers for new customers that the player hasn't bought yet.</summary>
    public List<ShopInfo> GetSpecialOffers() => HasPaid ? [] : ShopInfos.FindAll(row => row.type == ShopType.SpecialOffer && !HasPurchased(row.identifier));

    /// <summary>The pack on offer when moves or lives have run out, or null if the player gets no offer.
    /// Players who have enough coins for more moves, or all lives, don't need one.</summary>
    public ShopInfo? GetRebornShopInfo(EPollingPos place)
    {
        if (place == EPollingPos.BattleReborn_Step && (BattleManager.instance.GoldRebornCount > 0 || CanPayToContinue())) return null;
        if (place == EPollingPos.EnergyStore_Energy && UserDataManager.instance.IsEnergyFull()) return null;
        if (TimedEvents.instance.Running<Activity_RebornGift>() is not { } gift || Player.MaxPassLevelId < gift.limit_level) return null;
        if (!HasPaid) return RowOf(ShopType.FirstComeback);
        return UserDataManager.instance.GetTotalPaid() < MuchPaid && RowOf(ShopType.SecondComeback) is { } row && !HasPurchased(row.identifier) ? row : null;
    }

    /// <summary>The tier of that pack: 2 for players who have bought something, otherwise 1.</summary>
    public int GetRebornShopInfoLevel() => HasPaid && UserDataManager.instance.GetTotalPaid() < MuchPaid ? 2 : 1;

    /// <summary>Counts a bought pack for players who have run out of moves or lives.</summary>
    public void OnRebornPurchased()
    {
        if (TimedEvents.instance.Running<Activity_RebornGift>() is not { } gift) return;
        gift.cur_charge_level++;
        TimedEvents.instance.SetActivityDirty();
    }

    /// <summary>The product that contains a step of the endless treasure, or null.</summary>
    public ShopInfo? GetEndlessTreasureShopInfoByIapName(string iapName) => ShopInfos.Find(row => row.name == iapName);

    /// <summary>The discount of that pack, as written in the player's language, or empty if there is none.
    /// Chinese gives the remaining price in tenths instead of the reduction in percent.</summary>
    public string GetRebornDiscountStr()
    {
        float discount = TimedEvents.instance.Running<Activity_RebornGift>()?.discount ?? 0;
        if (discount <= 0) return "";
        return MemoryHelper.GetLanguageType() is ELanguageType.Zh_cn or ELanguageType.Zh_tw
            ? ((100 - discount) / 10).ToString("0.##", CultureInfo.InvariantCulture)
            : ((int)discount).ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>The season pass, or null if no season is running or the player already has the pass.</summary>
    public ShopInfo? GetBattlePassShopInfo() =>
        TimedEvents.instance.SeasonPass is { IsBattlePassActivate: false, State: EBattlePassActivityTimeState.Join or EBattlePassActivityTimeState.GetMax }
            ? RowOf(ShopType.SeasonPass)
            : null;
}
