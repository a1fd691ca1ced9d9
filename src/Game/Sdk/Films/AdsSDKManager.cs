namespace Hedgerow;

/// <summary>The one place where the game asks for films: rewarded and other ads.
/// It keeps one of each kind ready, and looks after sounds, waiting and reports around them.</summary>
public sealed class AdsSDKManager : SingletonBehaviour<AdsSDKManager>
{
    const float PreloadRate = 5;

    float sincePreload;

    /// <summary>For which reward the latest film is.</summary>
    public EAdsSundrys Playing { get; private set; }

    static SDKBase? Films => SDKManager.instance.GetAdsSDK();

    /// <summary>Whether there may be films at all: the build has them, and no developer has switched them off.</summary>
    public bool IsAdsEnable => GameConfig.Current.EnableAds && MemoryHelper.GetAdsState() && Films is not null;

    /// <summary>Whether a film for a reward can begin now. Pages ask before they offer one.</summary>
    public bool IsPreloadRewardAds() => IsAdsEnable && Films!.IsPreloadRewardAds();

    public bool IsPreloadInterstitialAds() => IsAdsEnable && Films!.IsPreloadInterstitialAds();

    /// <summary>Fetches the next film for a reward, unless it is there.</summary>
    public void PreloadRewardAds()
    {
        if (IsAdsEnable) Films!.PreloadRewardAds(() => MessageDispatcher.SendMessage(DispatcherName.PRELOAD_REWARD_ADS_SUCCESS), null);
    }

    public void PreloadInterstitialAds()
    {
        if (IsAdsEnable) Films!.PreloadInterstitialAds(() => MessageDispatcher.SendMessage(DispatcherName.PRELOAD_INTERSTITIAL_ADS_SUCCESS), null);
    }

    /// <summary>Shows a film for a reward. Nobody is called back when none is ready.</summary>
    /// <param name="onClosed">Hears whether the reward is earned, and shows it.</param>
    /// <param name="onEarned">Gives the reward, as soon as the film has ended: the game may end before the film has closed.</param>
    public void PlayRewardAds(EAdsSundrys ads,
        Action? onShowSuccess = null, Action<string>? onShowFailed = null, Action<bool>? onClosed = null, Action? onEarned = null)
    {
        if (!IsPreloadRewardAds())
        {
            LogUtil.LogWarning($"No film is ready for {ads.Words()}: ask {nameof(IsPreloadRewardAds)} before it is offered");
            return;
        }
        Playing = ads;
        Records.RecordAdsBtnClick(ads);
        Permanent_CircleLoading.instance.Show();
        Films!.PlayRewardAds(() =>
        {
            GameManager.instance.Audio.StopAllAudio();
            Permanent_CircleLoading.instance.Close();
            onShowSuccess?.Invoke();
            Records.RecordAdsShow(ads, success: true, "");
            PreloadRewardAds();
        }, error =>
        {
            Permanent_CircleLoading.instance.Close();
            onShowFailed?.Invoke(error);
            Records.RecordAdsShow(ads, success: false, error);
            PreloadRewardAds();
        }, isEarned =>
        {
            MessageDispatcher.SendMessage(DispatcherName.REWARD_ADS_PLAYEDCOMPLETE);
            GameManager.instance.Audio.PlayCurrentSceneBgMusic();
            Permanent_CircleLoading.instance.Close();
            onClosed?.Invoke(isEarned);
            Records.OnAdsClosed(ads, isEarned, "");
            PreloadRewardAds();
        }, () => Records.RecordAdsClick(ads), () =>
        {
            UserDataManager.instance.OnRewardAdsSuccess();
            onEarned?.Invoke();
        });
    }

    /// <summary>Shows a film that comes in between. Nobody is called back when none is ready.</summary>
    public void PlayInterstitialAds(EAdsSundrys ads, Action? onShowSuccess = null, Action<string>? onShowFailed = null, Action? onClosed = null)
    {
        if (!IsPreloadInterstitialAds())
        {
            LogUtil.LogWarning($"No film is ready for {ads.Words()}: ask {nameof(IsPreloadInterstitialAds)} before it comes");
            return;
        }
        MemoryHelper.SetInterstitialAdsPlayTimes(MemoryHelper.GetInterstitialAdsPlayTimes() + 1);
        Films!.PlayInterstitialAds(() =>
        {
            GameManager.instance.Audio.StopAllAudio();
            onShowSuccess?.Invoke();
            Records.RecordAdsShow(ads, success: true, "");
            PreloadInterstitialAds();
        }, error =>
        {
            onShowFailed?.Invoke(error);
            Records.RecordAdsShow(ads, success: false, error);
            PreloadInterstitialAds();
        }, () =>
        {
            GameManager.instance.Audio.PlayCurrentSceneBgMusic();
            onClosed?.Invoke();
            Records.OnAdsClosed(ads, success: true, "");
            PreloadInterstitialAds();
        }, () => Records.RecordAdsClick(ads));
    }

    protected override void Update()
    {
        if ((sincePreload += World.StepTime) < PreloadRate) return;
        sincePreload = 0;
        PreloadRewardAds();
        PreloadInterstitialAds();
    }

    static RecordManager Records => RecordManager.instance;
}
