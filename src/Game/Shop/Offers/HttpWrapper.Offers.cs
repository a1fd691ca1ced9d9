using System.Globalization;

namespace Hedgerow;

/// <summary>Offers that depend on what the player has paid so far.</summary>
public sealed partial class HttpWrapper
{
    /// <summary>From the first sum on a player is no new customer, from the second on one who needs no offers.</summary>
    const float FirstPaid = 0.99f, MuchPaid = 9.99f;

    /// <summary>Whether the player has bought more than nothing.</summary>
    public bool HasPaid => UserDataManager.instance.GetTotalPaid() >= FirstPaid;

    /// <summary>The first row of a kind.</summary>
    public ShopInfo? RowOf(string type) => ShopInfos.Find(row => row.type == type);

    /// <summary>What a new customer can still have once.</summary>
    public List<ShopInfo> GetSpecialOffers() => HasPaid ? [] : ShopInfos.FindAll(row => row.type == ShopType.SpecialOffer && !HasPurchased(row.identifier));

    /// <summary>The pack that is offered where something has run out; none for players who are offered none.
    /// Who has the coins for more moves needs no pack.</summary>
    public ShopInfo? GetRebornShopInfo(EPollingPos place)
    {
        if (place == EPollingPos.BattleReborn_Step && (BattleManager.instance.GoldRebornCount > 0 || CanPayToGoOn())) return null;
        if (TimedEvents.instance.Running<Activity_RebornGift>() is not { } gift || Player.MaxPassLevelId < gift.limit_level) return null;
        if (!HasPaid) return RowOf(ShopType.FirstComeback);
        return UserDataManager.instance.GetTotalPaid() < MuchPaid && RowOf(ShopType.SecondComeback) is { } row && !HasPurchased(row.identifier) ? row : null;
    }

    /// <summary>How much cheaper that pack is, as the player's language says it; empty where nothing is said.
    /// In Chinese one names the tenths that are left.</summary>
    public string GetRebornDiscountStr()
    {
        float discount = TimedEvents.instance.Running<Activity_RebornGift>()?.discount ?? 0;
        if (discount <= 0) return "";
        return MemoryHelper.GetLanguageType() is ELanguageType.Zh_cn or ELanguageType.Zh_tw
            ? ((100 - discount) / 10).ToString("0.##", CultureInfo.InvariantCulture)
            : ((int)discount).ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>The season pass, while the player is in a season without it.</summary>
    public ShopInfo? GetBattlePassShopInfo() =>
        TimedEvents.instance.SeasonPass is { IsActivated: false, State: EBattlePassActivityTimeState.Join or EBattlePassActivityTimeState.GetMax }
            ? RowOf(ShopType.SeasonPass)
            : null;
}
