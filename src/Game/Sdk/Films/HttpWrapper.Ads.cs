namespace Hedgerow;

/// <summary>Decides when to offer films. The server sets where, to whom and how often. Without its settings, or without a film, none are offered.</summary>
public sealed partial class HttpWrapper
{
    /// <summary>Whether to offer a gift for watching a film before a level.</summary>
    public bool IsShowPreLevelAds(int level) => AdsSDKManager.instance.IsPreloadRewardAds()
        && PlanOf<Activity_PreBattleAds>(level) is { } plan
        && MemoryHelper.GetPreLevelAdsPlayTimes() < plan.max_count
        && IsFilmDue(plan, MemoryHelper.GetPreLevelAdsDetectTimes(), MemoryHelper.SetPreLevelAdsDetectTimes);

    /// <summary>Whether the player can watch a film instead of paying coins to continue a lost level. Possible once per level.</summary>
    public bool IsShowRebornAds(int level) => AdsSDKManager.instance.IsPreloadRewardAds()
        && TimedEvents.instance.Running<Activity_RebornAds>() is { } films
        && !(films.gold_enough_free && CanPayToGoOn())
        && PlanOf<Activity_RebornAds>(level) is { } plan
        && MemoryHelper.GetRebornAdsPlayTimes() < plan.max_count
        && BattleManager.instance is null or { GoldRebornCount: 0, AdsRebornCount: 0 }
        && IsFilmDue(plan, MemoryHelper.GetRebornAdsDetectTimes(), MemoryHelper.SetRebornAdsDetectTimes);

    /// <summary>Whether to show an interstitial film after a level. VIPs never see one, nor do players who have spent enough money.</summary>
    public bool IsShowInterstitialAds(EAdsSundrys ads) => AdsSDKManager.instance.IsPreloadInterstitialAds()
        && !IsVip
        && TimedEvents.instance.Running<Activity_InterstitialAds>() is { } films
        && !(films.paid_free > 0 && Player.Total_Paid >= films.paid_free)
        && PlanOf<Activity_InterstitialAds>(Player.MaxPassLevelId) is { } plan
        && MemoryHelper.GetInterstitialAdsPlayTimes() < plan.max_count
        && ads switch
        {
            EAdsSundrys.插屏广告_关卡胜利 => plan.trigger_level_win,
            EAdsSundrys.插屏广告_关卡胜利_三星 => plan.trigger_three_star,
            // Players who watched a film to continue the level don't get another one.
            EAdsSundrys.插屏广告_关卡失败重试界面 => plan.trigger_level_failed && BattleManager.instance is null or { HasPlayRebornRewardAds: false },
            _ => false,
        }
        && IsFilmDue(plan, MemoryHelper.GetInterstitialAdsDetectTimes(), MemoryHelper.SetInterstitialAdsDetectTimes);

    /// <summary>Draws the prop that the player gets for a film before a level; empty if there is none.</summary>
    /// <param name="hasGoldfish">Whether the player already takes goldfish into the level. A second pair would have no effect.</param>
    public static string GetPreAdsAward(bool hasGoldfish)
    {
        ConfigPreLevelAdsAward[] gifts = [.. ConfigUtil.ConfigPreLevelAdsAwardData.Values
            .Where(gift => !hasGoldfish || !CommonHelper.IsGoldfish(gift.Id)).OrderBy(gift => gift.Weight)];
        int drawn = Util.Random.Next(gifts.Sum(gift => gift.Weight));
        return gifts.FirstOrDefault(gift => (drawn -= gift.Weight) < 0)?.Id ?? "";
    }

    static ActivityDetailInfo? PlanOf<T>(int level) where T : AdPlacement =>
        TimedEvents.instance.Running<T>()?.data_split_by_level.Find(plan => plan.min_level <= level && level <= plan.max_level);

    /// <summary>Counts the opportunities of a day. The first in each group of <c>cd_level</c> gets a film.</summary>
    static bool IsFilmDue(ActivityDetailInfo plan, int occasions, Action<int> count)
    {
        if (plan.cd_level <= 0) return false;
        count(occasions + 1);
        return occasions % plan.cd_level == 0;
    }

    static bool CanPayToGoOn() =>
        ConfigUtil.ConfigRebornData.TryGetValue((BattleManager.instance?.GoldRebornCount ?? 0) + 1, out ConfigReborn? row)
            && UserDataManager.instance.IsGoldEnough(row.SpendGold);
}
