namespace Hedgerow;

/// <summary>The entry point for films: rewarded and interstitial ads.
/// Keeps one of each kind preloaded, and handles sound, loading indicators and analytics.</summary>
[AutoCreateOnGameStart(Priority = 40)]
public sealed class AdsSDKManager : SingletonBehaviour<AdsSDKManager>
{
    const float PreloadRate = 5;

    /// <summary>Seconds of the countdown that starts with each interstitial film.</summary>
    const int InterstitialPause = 60;

    float sincePreload;

    /// <summary>The placement of the latest rewarded film.</summary>
    public EAdsSundrys Playing { get; private set; }

    static SDKBase? Films => SDKManager.instance.GetAdsSDK();

    /// <summary>Whether films are enabled: the build has them, no developer has switched them off, and their service can be reached.</summary>
    public bool IsAdsEnable => GameConfig.Current.EnableAds && MemoryHelper.GetAdsState() && Films is { } films
        && (!films.NeedsNetwork || HttpWrapper.instance.HasNetwork());

    /// <summary>Whether a rewarded film is ready. Pages check this before they offer one.</summary>
    public bool IsPreloadRewardAds() => IsAdsEnable && Films!.IsPreloadRewardAds();

    public bool IsPreloadInterstitialAds() => IsAdsEnable && Films!.IsPreloadInterstitialAds();

    /// <summary>Preloads the next rewarded film, unless one is ready.</summary>
    public void PreloadRewardAds()
    {
        if (!IsAdsEnable) return;
        Films!.PreloadRewardAds(() =>
        {
            MessageDispatcher.SendMessage(DispatcherName.PRELOAD_REWARD_ADS_SUCCESS);
            Records.RecordPreloadAdsCallback(EAdsSundrys.激励广告, success: true, "");
        }, static error => Records.RecordPreloadAdsCallback(EAdsSundrys.激励广告, success: false, error));
        Records.RecordPreloadAds(EAdsSundrys.激励广告);
    }

    public void PreloadInterstitialAds()
    {
        if (!IsAdsEnable) return;
        Films!.PreloadInterstitialAds(() =>
        {
            Records.RecordPreloadAdsCallback(EAdsSundrys.插屏广告, success: true, "");
            MessageDispatcher.SendMessage(DispatcherName.PRELOAD_INTERSTITIAL_ADS_SUCCESS);
        }, static error => Records.RecordPreloadAdsCallback(EAdsSundrys.插屏广告, success: false, error));
        Records.RecordPreloadAds(EAdsSundrys.插屏广告);
    }

    /// <summary>Shows a rewarded film. If none is ready, no callback is called.</summary>
    /// <param name="onClosed">Receives whether the reward was earned, and shows it.</param>
    /// <param name="onEarned">Gives the reward as soon as the film has ended, because the game may be closed before the film is.</param>
    public void PlayRewardAds(EAdsSundrys ads,
        Action? onShowSuccess = null, Action<string>? onShowFailed = null, Action<bool>? onClosed = null, Action? onEarned = null)
    {
        if (!IsPreloadRewardAds())
        {
            LogUtil.LogWarning($"No ad is loaded for {ads.Describe()}: check {nameof(IsPreloadRewardAds)} before offering it");
            return;
        }
        Playing = ads;
        Records.RecordAdsBtnClick(ads);
        Permanent_CircleLoading.instance.ShowDelay();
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
            ResumeMusic();
            onClosed?.Invoke(isEarned);
            Records.OnAdsClosed(ads, isEarned, "");
            PreloadRewardAds();
        }, () => Records.RecordAdsClick(ads), () =>
        {
            UserDataManager.instance.OnRewardAdsSuccess();
            onEarned?.Invoke();
        });
    }

    /// <summary>Shows an interstitial film. If none is ready, no callback is called.</summary>
    public void PlayInterstitialAds(EAdsSundrys ads, Action? onShowSuccess = null, Action<string>? onShowFailed = null, Action? onClosed = null)
    {
        if (!IsPreloadInterstitialAds())
        {
            LogUtil.LogWarning($"No ad is loaded for {ads.Describe()}: check {nameof(IsPreloadInterstitialAds)} first");
            return;
        }
        MemoryHelper.SetInterstitialAdsPlayTimes(MemoryHelper.GetInterstitialAdsPlayTimes() + 1);
        Films!.PlayInterstitialAds(() =>
        {
            GameManager.instance.Audio.StopAllAudio();
            onShowSuccess?.Invoke();
            CustomTimer.instance.SetTimerListener("INTENSTITIAL_ADS_CD", InterstitialPause);
            Records.RecordAdsShow(ads, success: true, "");
            PreloadInterstitialAds();
        }, error =>
        {
            onShowFailed?.Invoke(error);
            Records.RecordAdsShow(ads, success: false, error);
            PreloadInterstitialAds();
        }, () =>
        {
            ResumeMusic();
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

    /// <summary>Plays the scene's music again. After a change of scenes, the new scene starts its music itself.</summary>
    static void ResumeMusic()
    {
        if (!GameManager.instance.Scene.IsLoadingScene) GameManager.instance.Audio.PlayCurrentSceneBgMusic();
    }

    static RecordManager Records => RecordManager.instance;
}
