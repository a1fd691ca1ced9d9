namespace Hedgerow;

/// <summary>Decides when to offer films. The server sets where, to whom and how often. Without its settings, or without a film, none are offered.</summary>
public sealed partial class HttpWrapper
{
    const string NoFilm = "no film is loaded";

    /// <summary>The latest reason for which something was not offered. Some offers are checked again and again, but logged once.</summary>
    readonly Dictionary<string, string> refusals = [];

    /// <summary>The films for lives in the store. No server sends them yet.</summary>
    public Activity_EnergyStoreAds? EnergyStoreAds { get; set; }

    /// <summary>The newer form of the free gifts. No server sends it yet.</summary>
    public Activity_FreeGift? FreeGiftAds { get; set; }

    /// <summary>Whether to offer a gift for watching a film before a level.</summary>
    public bool IsShowPreLevelAds(int level) => IsOffered("gift before a level",
        (AdsSDKManager.instance.IsPreloadRewardAds() ? null : NoFilm)
        ?? FindPlan<Activity_PreBattleAds>(level, out ActivityDetailInfo plan)
        ?? WhyUsedUp(plan, MemoryHelper.GetPreLevelAdsPlayTimes())
        ?? WhyNotDue(plan, MemoryHelper.GetPreLevelAdsDetectTimes(), MemoryHelper.SetPreLevelAdsDetectTimes));

    /// <summary>Whether the player can watch a film instead of paying coins to continue a lost level. Possible once per level.</summary>
    public bool IsShowRebornAds(int level) => IsOffered("film to continue",
        (AdsSDKManager.instance.IsPreloadRewardAds() ? null : NoFilm)
        ?? FindPlan<Activity_RebornAds>(level, out ActivityDetailInfo plan)
        ?? (TimedEvents.instance.Running<Activity_RebornAds>()!.gold_enough_free && CanPayToContinue() ? $"the player's {Player.Gold} coins are enough" : null)
        ?? WhyUsedUp(plan, MemoryHelper.GetRebornAdsPlayTimes())
        ?? (BattleManager.instance is { GoldRebornCount: > 0 } or { AdsRebornCount: > 0 } ? "the player has already continued this level" : null)
        ?? WhyNotDue(plan, MemoryHelper.GetRebornAdsDetectTimes(), MemoryHelper.SetRebornAdsDetectTimes));

    /// <summary>Whether to show an interstitial film after a level. VIPs never see one, nor do players who have spent enough money.</summary>
    public bool IsShowInterstitialAds(EAdsSundrys ads) => IsOffered($"film for {ads.Describe()}",
        (!AdsSDKManager.instance.IsPreloadInterstitialAds() ? NoFilm : IsVip ? "the player is a VIP" : null)
        ?? FindPlan<Activity_InterstitialAds>(Player.MaxPassLevelId, out ActivityDetailInfo plan)
        ?? (TimedEvents.instance.Running<Activity_InterstitialAds>()!.paid_free is > 0 and var enough && Player.Total_Paid >= enough
            ? $"the player has paid {Player.Total_Paid}, and {enough} is enough" : null)
        ?? WhyUsedUp(plan, MemoryHelper.GetInterstitialAdsPlayTimes())
        ?? (ads == EAdsSundrys.插屏广告_关卡失败重试界面 && BattleManager.instance is { HasPlayRebornRewardAds: true }
            ? "the player has watched a film to continue the level" : null)
        ?? (IsTrigger(plan, ads) ? null : "the server has switched it off")
        ?? WhyNotDue(plan, MemoryHelper.GetInterstitialAdsDetectTimes(), MemoryHelper.SetInterstitialAdsDetectTimes));

    /// <summary>Whether to offer films for lives in the store.</summary>
    public bool IsShowEnergyStoreAds(EAdsSundrys ads) => IsOffered($"film for {ads.Describe()}",
        !GameConfig.Current.EnableAds ? "this build has no ads"
        : EnergyStoreAds is not { } films ? "the server offers none"
        : Player.MaxPassLevelId < films.limit_level ? $"level {Player.MaxPassLevelId} is below {films.limit_level}"
        : null);

    /// <summary>Preloads a rewarded film.</summary>
    public static void LoadRewardVedio() => AdsSDKManager.instance.PreloadRewardAds();

    /// <summary>Draws the prop that the player gets for a film before a level; empty if there is none.</summary>
    /// <param name="hasGoldfish">Whether the player already takes goldfish into the level. A second pair would have no effect.</param>
    public static string GetPreAdsAward(bool hasGoldfish)
    {
        ConfigPreLevelAdsAward[] gifts = [.. ConfigUtil.ConfigPreLevelAdsAwardData.Values
            .Where(gift => !hasGoldfish || !CommonHelper.IsGoldfish(gift.Id)).OrderBy(gift => gift.Weight)];
        int drawn = Util.Random.Next(gifts.Sum(gift => gift.Weight));
        return gifts.FirstOrDefault(gift => (drawn -= gift.Weight) < 0)?.Id ?? "";
    }

    /// <summary>Whether something is offered. If not, logs the reason, unless it is the same as before.</summary>
    bool IsOffered(string offer, string? refusal)
    {
        if (refusal is null) refusals.Remove(offer);
        else if (refusals.GetValueOrDefault(offer) != refusal) LogUtil.Log($"No {offer}: {refusals[offer] = refusal}");
        return refusal is null;
    }

    /// <summary>Finds the server's plan for a level, or returns why there is none.</summary>
    static string? FindPlan<T>(int level, out ActivityDetailInfo plan) where T : AdPlacement
    {
        T? films = TimedEvents.instance.Running<T>();
        plan = films?.data_split_by_level.Find(plan => plan.min_level <= level && level <= plan.max_level)!;
        return films is null ? "the server offers none" : plan is null ? $"the server offers none at level {level}" : null;
    }

    static string? WhyUsedUp(ActivityDetailInfo plan, int seen) => seen < plan.max_count ? null : $"{seen} of {plan.max_count} have been shown today";

    /// <summary>Counts the opportunities of a day. The first in each group of <c>cd_level</c> gets a film.</summary>
    static string? WhyNotDue(ActivityDetailInfo plan, int occasions, Action<int> count)
    {
        if (plan.cd_level <= 0) return "the server has switched it off";
        count(occasions + 1);
        return occasions % plan.cd_level == 0 ? null : $"{occasions} occasions have passed today, and only one in {plan.cd_level} counts";
    }

    static bool IsTrigger(ActivityDetailInfo plan, EAdsSundrys ads) => ads switch
    {
        EAdsSundrys.插屏广告_关卡胜利 => plan.trigger_level_win,
        EAdsSundrys.插屏广告_关卡胜利_三星 => plan.trigger_three_star,
        EAdsSundrys.插屏广告_关卡失败重试界面 => plan.trigger_level_failed,
        _ => false,
    };

    static bool CanPayToContinue() =>
        ConfigUtil.ConfigRebornData.TryGetValue((BattleManager.instance?.GoldRebornCount ?? 0) + 1, out ConfigReborn? row)
            && UserDataManager.instance.IsGoldEnough(row.SpendGold);
}
