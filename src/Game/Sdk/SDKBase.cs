namespace Hedgerow;

/// <summary>An outside service as the game sees it. A wrapper overrides what its service can do; all else does nothing.</summary>
public abstract partial class SDKBase : Component
{
    /// <summary>Some services report the reward a little after the film has closed.</summary>
    const float RewardWait = 0.5f;

    protected bool _isInitialized;

    Action? _handlePreloadRewardAdsSccuess, _handleShowRewardAdsSccuess, _handleOnRewardAdsClick;
    Action? _handlePreloadInterstitialAdsSccuess, _handleShowInterstitialAdsSccuess, _handleInterstitialAdsClosed, _handleOnInterstitialAdsClick;
    Action<string>? _handlePreloadRewardAdsFailed, _handleShowRewardAdsFailed, _handlePreloadInterstitialAdsFailed, _handleShowInterstitialAdsFailed;
    Action<bool>? _handleRewardAdsClosed;
    bool _hasReceivedRewardedVideoAward;

    /// <summary>Whether there are services on this machine at all. Where there are none, every film counts as watched.</summary>
    public static bool IsMobileDevice { get; internal set; } = OperatingSystem.IsAndroid() || OperatingSystem.IsIOS();

    public virtual bool IsInitialized() => _isInitialized;

    public virtual void UpdateLanguage(ELanguageType language) { }

    public virtual bool IsLogined() => false;

    public virtual void Login(Action<SDKLoginResult>? loginSuccess, Action<SDKLoginResult>? loginFailed) { }

    public virtual void Logout(Action<string>? logoutSuccess, Action<string>? logoutFailed, string playerId) { }

    /// <summary>Fetches a film for a reward, unless one is there.</summary>
    public void PreloadRewardAds(Action? success, Action<string>? failed)
    {
        if (!IsMobileDevice) return;
        if (IsPreloadRewardAds())
        {
            LogUtil.Log("已经成功加载激励广告，无需再次加载!!!");
            return;
        }
        (_handlePreloadRewardAdsSccuess, _handlePreloadRewardAdsFailed) = (success, failed);
        PreloadRewardAds();
    }

    public bool IsPreloadRewardAds() => !IsMobileDevice || CheckIsPreloadRewardAds();

    /// <summary>Shows a film for a reward.</summary>
    /// <param name="close">Hears whether the reward is earned.</param>
    public void PlayRewardAds(Action? showSuccess, Action<string>? showFailed, Action<bool>? close, Action? onAdsClick)
    {
        if (!IsMobileDevice)
        {
            showSuccess?.Invoke();
            close?.Invoke(true);
        }
        else if (IsPreloadRewardAds())
        {
            (_handleShowRewardAdsSccuess, _handleShowRewardAdsFailed, _handleRewardAdsClosed, _handleOnRewardAdsClick) = (showSuccess, showFailed, close, onAdsClick);
            PlayRewardAds();
        }
        else
        {
            LogUtil.LogError("PlayRewardAds failed!!! Has no Rewarded Video!");
            close?.Invoke(false);
        }
    }

    /// <summary>Fetches a film that comes in between, unless one is there.</summary>
    public void PreloadInterstitialAds(Action? success, Action<string>? failed)
    {
        if (!IsMobileDevice) return;
        if (IsPreloadInterstitialAds())
        {
            LogUtil.Log("已经成功加载插屏广告，无需再次加载!!!");
            return;
        }
        (_handlePreloadInterstitialAdsSccuess, _handlePreloadInterstitialAdsFailed) = (success, failed);
        PreloadInterstitialAds();
    }

    public bool IsPreloadInterstitialAds() => !IsMobileDevice || CheckIsPreloadInterstitialAds();

    /// <summary>Shows a film that comes in between.</summary>
    public void PlayInterstitialAds(Action? onShowSuccess, Action<string>? onShowFailed, Action? onClosed, Action? onClick)
    {
        if (!IsMobileDevice)
        {
            onShowSuccess?.Invoke();
            onClosed?.Invoke();
        }
        else if (IsPreloadInterstitialAds())
        {
            (_handleShowInterstitialAdsSccuess, _handleShowInterstitialAdsFailed, _handleInterstitialAdsClosed, _handleOnInterstitialAdsClick) = (onShowSuccess, onShowFailed, onClosed, onClick);
            PlayInterstitialAds();
        }
        else
        {
            LogUtil.LogError("PlayInterstitialAds failed!!! Has no Interstitial Video!");
            onShowFailed?.Invoke("Has not prepare");
        }
    }

    protected virtual void PreloadRewardAds() { }

    protected virtual bool CheckIsPreloadRewardAds() => true;

    protected virtual void PlayRewardAds() { }

    protected virtual void PreloadInterstitialAds() { }

    protected virtual bool CheckIsPreloadInterstitialAds() => true;

    protected virtual void PlayInterstitialAds() { }

    protected void HandlePreloadRewardAdsSccuess() => _handlePreloadRewardAdsSccuess?.Invoke();

    protected void HandlePreloadRewardAdsFailed(string errorMsg) => _handlePreloadRewardAdsFailed?.Invoke(errorMsg);

    protected void HandleShowRewardAdsSccuess() => _handleShowRewardAdsSccuess?.Invoke();

    protected void HandleShowRewardAdsFailed(string errorMsg) => _handleShowRewardAdsFailed?.Invoke(errorMsg);

    protected void HandleOnRewardAdsClick() => _handleOnRewardAdsClick?.Invoke();

    protected void HandlePreloadInterstitialAdsSccuess() => _handlePreloadInterstitialAdsSccuess?.Invoke();

    protected void HandlePreloadInterstitialAdsFailed(string errorMsg) => _handlePreloadInterstitialAdsFailed?.Invoke(errorMsg);

    protected void HandleShowInterstitialAdsSccuess() => _handleShowInterstitialAdsSccuess?.Invoke();

    protected void HandleShowInterstitialAdsFailed(string errorMsg) => _handleShowInterstitialAdsFailed?.Invoke(errorMsg);

    protected void HandleInterstitialAdsClosed() => _handleInterstitialAdsClosed?.Invoke();

    protected void HandleOnInterstitialAdsClick() => _handleOnInterstitialAdsClick?.Invoke();

    protected void OnRewardedVideoGetReward(bool couldReward) => _hasReceivedRewardedVideoAward = couldReward;

    protected void OnRewardedVideoClosed()
    {
        if (_hasReceivedRewardedVideoAward) InvokeRewardedVideoClose();
        else Delay(RewardWait, InvokeRewardedVideoClose);
    }

    void InvokeRewardedVideoClose()
    {
        bool isEarned = _hasReceivedRewardedVideoAward;
        _hasReceivedRewardedVideoAward = false;
        _handleRewardAdsClosed?.Invoke(isEarned);
    }
}
