namespace Hedgerow;

/// <summary>When films are offered. The server says where, to whom and how often; without its word, or without a film, never.</summary>
public sealed partial class HttpWrapper
{
    /// <summary>Whether a gift for a film is offered before a level.</summary>
    public bool IsShowPreLevelAds(int level) => AdsSDKManager.instance.IsPreloadRewardAds()
        && PlanOf<Activity_PreBattleAds>(level) is { } plan
        && MemoryHelper.GetPreLevelAdsPlayTimes() < plan.max_count
        && IsItsTurn(plan, MemoryHelper.GetPreLevelAdsDetectTimes(), MemoryHelper.SetPreLevelAdsDetectTimes);

    /// <summary>Whether a film may take the place of coins for going on with a lost level. It does so once a level.</summary>
    public bool IsShowRebornAds(int level) => AdsSDKManager.instance.IsPreloadRewardAds()
        && TimedEvents.instance.Running<Activity_RebornAds>() is { } films
        && !(films.gold_enough_free && CanPayToGoOn())
        && PlanOf<Activity_RebornAds>(level) is { } plan
        && MemoryHelper.GetRebornAdsPlayTimes() < plan.max_count
        && BattleManager.instance is null or { GoldRebornCount: 0, AdsRebornCount: 0 }
        && IsItsTurn(plan, MemoryHelper.GetRebornAdsDetectTimes(), MemoryHelper.SetRebornAdsDetectTimes);

    /// <summary>Whether a film comes by itself after a level. Friends of the garden see none, nor does who has paid enough.</summary>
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
            // Who has watched one to go on has seen enough of them in this level.
            EAdsSundrys.插屏广告_关卡失败重试界面 => plan.trigger_level_failed && BattleManager.instance is null or { HasPlayRebornRewardAds: false },
            _ => false,
        }
        && IsItsTurn(plan, MemoryHelper.GetInterstitialAdsDetectTimes(), MemoryHelper.SetInterstitialAdsDetectTimes);

    /// <summary>Draws the prop that a film before a level brings; empty where there is none.</summary>
    /// <param name="hasGoldfish">Whether goldfish come along already: a second pair would do nothing.</param>
    public static string GetPreAdsAward(bool hasGoldfish)
    {
        ConfigPreLevelAdsAward[] gifts = [.. ConfigUtil.ConfigPreLevelAdsAwardData.Values
            .Where(gift => !hasGoldfish || !CommonHelper.IsGoldfish(gift.Id)).OrderBy(gift => gift.Weight)];
        int drawn = Util.Random.Next(gifts.Sum(gift => gift.Weight));
        return gifts.FirstOrDefault(gift => (drawn -= gift.Weight) < 0)?.Id ?? "";
    }

    static ActivityDetailInfo? PlanOf<T>(int level) where T : AdPlacement =>
        TimedEvents.instance.Running<T>()?.data_split_by_level.Find(plan => plan.min_level <= level && level <= plan.max_level);

    /// <summary>Counts the occasions of a day; the first of every so many has its film.</summary>
    static bool IsItsTurn(ActivityDetailInfo plan, int occasions, Action<int> count)
    {
        if (plan.cd_level <= 0) return false;
        count(occasions + 1);
        return occasions % plan.cd_level == 0;
    }

    static bool CanPayToGoOn() =>
        ConfigUtil.ConfigRebornData.TryGetValue((BattleManager.instance?.GoldRebornCount ?? 0) + 1, out ConfigReborn? row)
            && UserDataManager.instance.IsGoldEnough(row.SpendGold);
}
